/*
 * Works out where the units of a group stand, from tables that OnInit loads. CalcFormationPos
 * builds a short-range block in front of a long-range one around the origin, then rotates and
 * moves the whole to its place. Flying units around a target instead pick, one after another, the
 * nearest free slot of a fixed list, with filters for the long-range ones. Lengths are integers,
 * and directions, sines and cosines are scaled by 10000.
 */
#include "battle/actors/orders/BattleFormationSystem.h"

#include "battle/actors/BattleActor.h"
#include "battle/actors/orders/MobaFormationSerializer.h"
#include "battle/ai/ActorAIUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "foundation/LogUtils.h"

namespace {

// Takes the first layer whose range includes count, ends included, so the order of the layers
// decides when ranges overlap. Null when none fits.
const BattleFormationLayer* FindLayer(const TList<BattleFormationLayer>& layers, int count) {
    for (const BattleFormationLayer& layer : layers)
        if (layer.minCnt <= count && count <= layer.maxCnt) return &layer;
    return nullptr;
}

// Rounds up: 7 units in rows of 3 need 3 rows.
int RowsFor(int count, int width) {
    return Div(count, width) + (Rem(count, width) > 0 ? 1 : 0);
}

/// The rows of all short-range or all long-range units.
struct Block {
    int count;
    int rows = 0;
    int columns = 0;

    Block(int count, const BattleFormationLayer* layer) : count(count) {
        // Without a layer the block keeps 0 rows and columns, and AddPositions adds nothing.
        if (!layer) return;
        rows = RowsFor(count, layer->width);
        // A single row that isn't full is only as wide as its units: 3 units in a layer of width 4
        // give 3 columns.
        columns = rows == 1 && layer->width > count ? count : layer->width;
    }

    /// Adds positions row by row, starting with the front row at `top`. The last row is spread over
    /// the whole width of the formation, and so are all rows when the other block is wider.
    void AddPositions(int top, int left, int grid, int otherColumns,
                      TList<LogicVector3>& positions) {
        if (columns < 1) return;
        int rest = count;
        for (int row = 0; row < rows && rest > 0; ++row) {
            const int units = MathUtils::Min(columns, rest);
            const bool isLast = row == rows - 1;
            // A lone unit in the last row stands in the middle.
            int x = isLast && rest == 1 ? 0 : left;
            int step = grid;
            // left is negative, so -2 * left is the full width. With left = -1500 and 3 units, the
            // step is 3000 / 2 = 1500, which gives x = -1500, 0 and 1500.
            if (isLast)
                step = Div(-2 * left, rest - 1);
            else if (columns > 1 && columns < otherColumns)
                step = Div(-2 * left, columns - 1);
            for (int i = 0; i < units; ++i, x += step) positions.Add({x, 0, top - row * grid});
            rest -= units;
        }
    }
};

/// Rotates positions that face +z towards `direction`, and moves them to `center`.
void TransformPositions(TList<LogicVector3>& positions, const LogicVector3& direction,
                        const LogicVector3& center) {
    // Gets the cosine from the direction's z and the sine from the rule that their squares add up
    // to 1, then restores the signs that Abs removed. For direction (6000, 0, 8000), dot is 8000
    // and rest is 6000, so the point (0, 0, 1000) turns to (600, 0, 800).
    const int64_t dot = MathUtils::Abs(LogicVector3::DotD4(LogicVector3::forward, direction));
    const int64_t rest = MathUtils::Abs(MathUtils::SqrtD4(10000 - dot * dot / 10000));
    const int64_t cosine = direction.z >= 1 ? dot : -dot;
    const int64_t sine = direction.x >= 1 ? rest : -rest;
    for (LogicVector3& position : positions) {
        const LogicVector3 rotated(
            static_cast<int>((position.x * cosine + position.z * sine) / 10000), 0,
            static_cast<int>((position.z * cosine - position.x * sine) / 10000));
        position = rotated + center;
    }
}

}  // namespace

void BattleFormationSystem::OnInit(Battle* battle) {
    m_Battle = battle;
    m_FormationConfig = {};
    // A failed load may have filled part of the configuration, so it is reset again and IsLoaded
    // stays false.
    if (!MobaFormationSerializer::LoadFormation(m_FormationConfig)) m_FormationConfig = {};
}

void BattleFormationSystem::CalcFormationPos(int shortCnt, int longCnt, bool isAir,
                                             BattleFormationRunInfo& info) {
    if (shortCnt == 0 && longCnt == 0) return;
    const auto& layers =
        shortCnt > 0 && longCnt > 0 ? m_FormationConfig.layersMultiple : m_FormationConfig.layers;
    const BattleFormationLayer* shortLayer = FindLayer(layers, shortCnt);
    if (!shortLayer && shortCnt > 0)
        return LogUtils::LogError(
            "BattleFormationSystem.CalcFormationPos_Groundcannotfindlayer,shortCnt:{0}", shortCnt);
    // Both lookups come before the first position is added, so a failure leaves the layout
    // untouched.
    const BattleFormationLayer* longLayer = FindLayer(layers, longCnt);
    if (!longLayer && longCnt > 0)
        return LogUtils::LogError(
            "BattleFormationSystem.CalcFormationPos_Groundcannotfindlayer,longCnt:{0}", longCnt);

    Block front(shortCnt, shortLayer);
    Block back(longCnt, longLayer);
    const int grid = m_FormationConfig.gridSize;
    // Centres the formation on the origin. With 5 short-range and 3 long-range units, layers of
    // width 4 and a grid of 1000, front has 2 rows of 4 columns and back 1 row of 3, so left is
    // -1500 and top is 1000. The rows lie at z = 1000, 0 and -1000.
    const int left = (1 - MathUtils::Max(front.columns, back.columns)) * grid / 2;
    const int top = (front.rows + back.rows) * grid / 2 - grid / 2;
    auto& layout = isAir ? info.layout_air : info.layout_ground;
    front.AddPositions(top, left, grid, back.columns, layout);
    back.AddPositions(top - front.rows * grid, left, grid, front.columns, layout);
    // Transforms everything in the list, so the layout must be empty on entry, or older positions
    // would be turned and moved again.
    TransformPositions(layout, isAir ? info.direction_air : info.direction_ground, info.center);
}

void BattleFormationSystem::CalcFormationPos_Air(const LogicVector3& center,
                                                 BattleActor* targetActor,
                                                 const TList<BattleActor*>& shortActorList,
                                                 const TList<BattleActor*>& longActorList,
                                                 TList<LogicVector3>& shortPosList,
                                                 TList<LogicVector3>& longPosList) {
    const auto& slots = m_FormationConfig.AirPos;
    // Widened before multiplying, because squares from 46341 upwards overflow an int.
    const int64_t stayDistanceSq =
        int64_t{m_FormationConfig.ringRadius} * m_FormationConfig.ringRadius;
    m_AiFormationFlags.Clear();
    for (int i = 0; i < slots.Count(); ++i) m_AiFormationFlags.Add(false);
    shortPosList.Clear();
    longPosList.Clear();

    // Takes the nearest free slot for one unit and marks it, so the order of the units decides who
    // gets a contested slot. Slot centres are relative to the target, hence the offset.
    const auto choose = [&](BattleActor* actor, auto&& isExcluded) {
        if (slots.Count() == 0) return center;
        const LogicVector3 offset = actor->GetPosition() - center;
        int chosen = 0;
        int64_t nearest = -1;
        for (int i = 0; i < slots.Count(); ++i) {
            if (m_AiFormationFlags[i]) continue;
            const int64_t distance = BattleUtils::GetPositionDistanceSq(slots[i].center, offset);
            if ((nearest >= 0 && distance >= nearest) || isExcluded(slots[i].ring, distance))
                continue;
            chosen = i;
            nearest = distance;
        }
        m_AiFormationFlags[chosen] = true;
        const LogicVector3 position = slots[chosen].center + center;
        // A unit less than one ringRadius from its slot that can already hit the target stays
        // where it is, though the slot remains taken.
        const bool stays =
            BattleUtils::GetPositionDistanceSq(actor->GetPosition(), position) < stayDistanceSq &&
            ActorAIUtils::IsTargetInNormalAttackRange(actor, targetActor);
        return stays ? actor->GetPosition() : position;
    };

    // Short-range units choose first and without a filter.
    for (BattleActor* actor : shortActorList)
        shortPosList.Add(choose(actor, [](int, int64_t) { return false; }));

    constexpr int kDefaultReach = 160000;
    const int total = shortActorList.Count() + longActorList.Count();
    for (BattleActor* actor : longActorList) {
        const MobaSkill* skill = actor->GetActorSkillMgr()->GetNormalSkill(targetActor);
        const int reach = skill ? skill->GetAttackDistance(targetActor) : kDefaultReach;
        longPosList.Add(choose(actor, [&](int ring, int64_t distance) {
            return CalcFormationPos_Air_Filter(total, ring, distance, reach);
        }));
    }
}

bool BattleFormationSystem::CalcFormationPos_Air_Filter(int totalNum, int ring, int64_t distanceSqr,
                                                        int64_t attackDistance) const {
    // A row counts when the number of flying units and the slot's ring are both within its limits,
    // ends included. One such row is enough to exclude the slot.
    const auto applies = [&](const auto& row) {
        return row.minCnt <= totalNum && totalNum <= row.maxCnt && row.minCullRing <= ring &&
               ring <= row.maxCullRing;
    };
    for (const ConditionsActor& row : m_FormationConfig.conditionsActor)
        if (applies(row) && row.minActorRadius * m_FormationConfig.ringRadius < distanceSqr)
            return true;
    // With maxActorAtkRadius 3 and ringRadius 20000, units with a reach below 60000 are kept off
    // the row's rings.
    for (const ConditionsAttackDis& row : m_FormationConfig.conditionsAttackDis)
        if (applies(row) && attackDistance < row.maxActorAtkRadius * m_FormationConfig.ringRadius)
            return true;
    return false;
}

// Starts at the layer for the total and moves on to later ones until the rows of both blocks fit
// its height. With 4 long-range and 5 short-range units, width 4 gives 1 + 2 = 3 rows; if the
// height is 2, the next layer is tried. Logs an error and returns a single grid step when no layer
// fits.
int BattleFormationSystem::GetFormationRowLength(int shortCnt, int longCnt) const {
    const auto& layers = m_FormationConfig.layers;
    const int total = shortCnt + longCnt;
    const BattleFormationLayer* first = FindLayer(layers, total);
    if (!first) {
        LogUtils::LogError(
            "BattleFormationSystem.GetFormationRowLengthcannotfindlayer,totalCnt:{0}", total);
        return m_FormationConfig.gridSize;
    }
    // Walking by pointer relies on the list storing its layers contiguously.
    for (const BattleFormationLayer* layer = first; layer != &layers[0] + layers.Count(); ++layer) {
        const int rows = RowsFor(longCnt, layer->width) + RowsFor(shortCnt, layer->width);
        if (layer->height >= rows) return rows * m_FormationConfig.gridSize;
    }
    LogUtils::LogError("BattleFormationSystem.GetFormationRowLengthlayernotenough,totalCnt:{0}",
                       total);
    return m_FormationConfig.gridSize;
}
