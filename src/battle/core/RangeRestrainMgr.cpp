/*
 * Keeps a list of rings, each tied to two legions, and tells whether a position lies near the edge
 * of one. Adding a ring yields the id that removes it later, and State() shows the fields to a
 * visitor.
 */
#include "battle/core/RangeRestrainMgr.h"

#include "base/StateVisitor.h"
#include "battle/core/BattleUtils.h"

void RangeRestrain::State(StateVisitor& visit) const {
    visit("m_RestrainId", m_RestrainId);
    visit("m_RestrainLegionType1", m_RestrainLegionType1);
    visit("m_RestrainLegionType2", m_RestrainLegionType2);
    visit("m_RestrainCenter", m_RestrainCenter);
    visit("m_RestrainRadio", m_RestrainRadio);
}

void RangeRestrainMgr::State(StateVisitor& visit) const {
    visit("m_CurRestrainId", m_CurRestrainId);
    visit("m_RangeRestrainList", m_RangeRestrainList);
}

void RangeRestrainMgr::OnUnInit() {
    // Back to -1, so that the first ring afterwards gets id 0. Ids from before the reset can
    // therefore occur again.
    m_CurRestrainId = -1;
    m_RangeRestrainList.Clear();
}

int RangeRestrainMgr::AddCircleRangeRestrain(const LogicVector3& center, int radius,
                                             LegionType legion1, LegionType legion2) {
    m_RangeRestrainList.Add({++m_CurRestrainId, legion1, legion2, center, radius});
    return m_CurRestrainId;
}

void RangeRestrainMgr::RemoveRangeRestrainById(int id) {
    // Returns right after the removal, so the loop does not go on over shifted indices. An unknown
    // id changes nothing.
    for (int i = 0; i < m_RangeRestrainList.Count(); ++i)
        if (m_RangeRestrainList[i].m_RestrainId == id) return m_RangeRestrainList.RemoveAt(i);
}

bool RangeRestrainMgr::IsNearMinRangeRestrain(LegionType legionType, const LogicVector3& pos,
                                              int border) const {
    for (const RangeRestrain& ring : m_RangeRestrainList) {
        if (ring.m_RestrainLegionType1 != legionType && ring.m_RestrainLegionType2 != legionType)
            continue;
        const int distance = BattleUtils::GetPositionDistance(pos, ring.m_RestrainCenter, false);
        // Measures to the edge, from inside or outside: with radius 100 and border 10, distance 95
        // gives 5 and matches, while 90 gives 10 and does not.
        if (std::abs(distance - ring.m_RestrainRadio) < border) return true;
    }
    return false;
}
