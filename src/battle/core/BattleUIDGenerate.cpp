/*
 * Counts up one stored number per kind; `OnInit` sets where each count begins.
 */
#include "battle/core/BattleUIDGenerate.h"

#include "base/StateVisitor.h"
#include "battle/core/BattlePhases.h"

void BattleUIDGenerate::State(StateVisitor& visit) const {
    visit("m_UIDGenerateIndex", m_UIDGenerateIndex);
}

void BattleUIDGenerate::OnInit() {
    m_UIDGenerateIndex.fill(0);
    m_UIDGenerateIndex[static_cast<size_t>(UIDType::UID_BATTLEACTOR)] = 100;
}

int BattleUIDGenerate::GetUIDByType(UIDType type) {
    const auto kind = static_cast<size_t>(type);
    // An unknown kind gets 0 and moves no counter, which leaves the other sequences intact.
    if (kind >= m_UIDGenerateIndex.size()) return 0;
    int& last = m_UIDGenerateIndex[kind];
    ++last;
    if (type == UIDType::UID_SKILLSEQ) last &= 0xffff;
    return last;
}
