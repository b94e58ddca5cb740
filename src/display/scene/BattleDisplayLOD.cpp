/*
 * Hides figures beyond the limits of the current settings. OnActorVisiableChanged puts units that
 * come into view into three heaps, for own, friendly and enemy units. OnUpdate then takes them out
 * by distance to the camera, draws them while the limits allow it and hides the others. Heroes,
 * buildings and neutral units enter no heap and are not limited here. The heaps are emptied at the
 * end of each update, so a unit is judged again only after it is reported as visible again.
 */
#include "display/scene/BattleDisplayLOD.h"

#include <utility>

#include "battle/core/BattleCore.h"
#include "battle/core/export/BattleActorExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/camera/BattleCamera.h"
#include "display/lod/LODMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/lobby/LevelOfDetail.h"

namespace {

/// Positive when `left` is farther away. 0 also when a unit has no figure.
int CompareFunc_Distance(const BattleActorExport* left, const BattleActorExport* right,
                         engine::Vec3 camera) {
    const ActorDisplay* a = ActorDisplayMgr::GetActorDisplay(left);
    const ActorDisplay* b = ActorDisplayMgr::GetActorDisplay(right);
    if (!a || !b) return 0;
    const float toA = (a->GetPosition() - camera).SquaredLength();
    const float toB = (b->GetPosition() - camera).SquaredLength();
    // Gives 1, 0 or -1. Squared lengths have the same order as the lengths themselves and need no
    // square root.
    return (toA > toB) - (toA < toB);
}

}  // namespace

void BattleDisplayLOD::Heap::PushActor(BattleActorExport* actor, engine::Vec3 camera) {
    m_Actors.push_back(actor);
    size_t at = m_Actors.size() - 1;
    // Moves farther parents down until the new unit has its place, so that no unit is nearer than
    // its parent. From index 5 the path goes to 2 and then to 0.
    for (; at > 0 && CompareFunc_Distance(m_Actors[(at - 1) / 2], actor, camera) > 0;
         at = (at - 1) / 2)
        m_Actors[at] = m_Actors[(at - 1) / 2];
    m_Actors[at] = actor;
}

BattleActorExport* BattleDisplayLOD::Heap::PopActor(engine::Vec3 camera) {
    if (m_Actors.empty()) return nullptr;
    BattleActorExport* const nearest = m_Actors.front();
    BattleActorExport* const moved = m_Actors.back();
    m_Actors.pop_back();
    if (m_Actors.empty()) return nearest;
    size_t at = 0;
    // The gap left at the root moves down: the nearer child moves up until the former last unit
    // fits in. The children of index 1 are 3 and 4; the check of the size covers a parent with a
    // single child.
    for (size_t child = 1; child < m_Actors.size(); child = 2 * at + 1) {
        if (child + 1 < m_Actors.size() &&
            CompareFunc_Distance(m_Actors[child + 1], m_Actors[child], camera) < 0)
            ++child;
        if (CompareFunc_Distance(moved, m_Actors[child], camera) <= 0) break;
        m_Actors[at] = m_Actors[child];
        at = child;
    }
    m_Actors[at] = moved;
    return nearest;
}

void BattleDisplayLOD::OnActorVisiableChanged(BattleActorExport* actor, bool visable) {
    if (!visable || actor->IsHero() || actor->IsBuilding()) return;
    if (actor->GetLegionType() == LegionType::LEGION_NEUTRAL) return;
    // The legion is tested before the team, because a unit of another legion could otherwise end
    // up among the friends.
    if (!BattleCore::DecisionDisplay(actor->GetLegionType(), true, true))
        return m_EnemyActoList.PushActor(actor, m_vCameraPos);
    if (!BattleCore::DecisionDisplay(actor->GetTeamType(), true, true))
        return m_FriendActoList.PushActor(actor, m_vCameraPos);
    const LODMgr* detail = LODMgr::Ins();
    const ResLODSetDescExport* limits = detail ? detail->GetCurrentResLODSetDesc() : nullptr;
    // Own units are queued only if the settings limit them. Otherwise their figures are left as
    // they are.
    if (limits && limits->GetMeLOD() >= 1) m_MyActorList.PushActor(actor, m_vCameraPos);
}

void BattleDisplayLOD::OnUpdate() {
    const BattleCamera* camera = BattleCamera::Ins();
    const LODMgr* detail = LODMgr::Ins();
    if (camera) m_vCameraPos = camera->GetPostion();
    // Without a camera, a manager or a row of limits nothing is hidden, but the heaps are still
    // emptied below.
    if (const auto* limits = camera && detail ? detail->GetCurrentResLODSetDesc() : nullptr)
        ApplyLimits(*limits);
    // The units may be gone in the next frame.
    m_MyActorList.Clear();
    m_FriendActoList.Clear();
    m_EnemyActoList.Clear();
}

bool BattleDisplayLOD::Cull(const BattleActorExport* actor, bool isCulled) {
    ActorDisplay* display = actor->IsALive() ? ActorDisplayMgr::GetActorDisplay(actor) : nullptr;
    if (display) display->SetLodVisableCull(isCulled);
    // Callers add or subtract this as 1 or 0, so a unit that cannot be drawn uses up no place.
    return display;
}

void BattleDisplayLOD::ApplyLimits(const ResLODSetDescExport& limits) {
    // Own units have a limit of their own and leave the shared budget alone. With a limit of 20,
    // the first 20 that have a figure are drawn and later ones are hidden.
    if (limits.GetMeLOD() > 0)
        for (int drawn = 0; const auto* actor = m_MyActorList.PopActor(m_vCameraPos);)
            drawn += Cull(actor, drawn < limits.GetMeCnt() ? m_DebugCullEnable : true);

    int budget = limits.GetMaxCnt();
    // A maximum of 0 or less means no limit: friends and enemies keep the state they have.
    if (budget <= 0) return;
    // Some friends go first, so that enemies cannot take every place. With a maximum of 30 and a
    // minimum of 10, ten drawn friends leave 20 places for enemies, and further friends get what
    // remains.
    for (int i = 0; i < limits.GetFriendMinCnt() && !m_FriendActoList.IsEmpty(); ++i)
        budget -= Cull(m_FriendActoList.PopActor(m_vCameraPos), m_DebugCullEnable);
    const LegionType viewer = BattleCore::GetControlLegionType();
    while (budget > 0 && !m_EnemyActoList.IsEmpty()) {
        const BattleActorExport* enemy = m_EnemyActoList.PopActor(m_vCameraPos);
        // An enemy in stealth is hidden without a charge to the budget, so its place goes to the
        // next one.
        if (enemy->IsInStealthByView(viewer))
            Cull(enemy, true);
        else
            budget -= Cull(enemy, m_DebugCullEnable);
    }
    while (budget > 0 && !m_FriendActoList.IsEmpty())
        budget -= Cull(m_FriendActoList.PopActor(m_vCameraPos), m_DebugCullEnable);
    // The budget is used up or both heaps are empty, so the units still queued are hidden.
    for (Heap* rest : {&m_FriendActoList, &m_EnemyActoList})
        while (const BattleActorExport* actor = rest->PopActor(m_vCameraPos)) Cull(actor, true);
}
