/*
 * Presents the dead bodies of a battle to screens, both on request and as display events. List
 * queries read BattleDeadBodyMgr and filter its entries, while the On... methods send straight to
 * the display events and need no manager. ToExport() builds the view for both paths, so they
 * describe a body in the same way.
 */
#include "battle/core/export/BattleDeadBodyExport.h"

#include "battle/actors/BattleActor.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"

namespace {

BattleDeadBodyInfoExport ToExport(const DeadBodyInfo& body) {
    BattleDeadBodyInfoExport view;
    view.iObjectID = body.iObjectID;
    view.legionType = body.legionType;
    view.teamType = body.teamType;
    view.position = body.position;
    // A body with a source actor takes its position from that actor, replacing the stored one.
    // Without an actor the stored position stands, and level, iObjectIDSrcActor and srcActor keep
    // their defaults of 0 and null.
    if (const BattleActor* actor = body.srcActor) {
        view.position = actor->GetPosition();
        view.level = actor->GetLevel();
        view.iObjectIDSrcActor = actor->GetObjectID();
        view.srcActor = actor->GetBattleActorExport();
    }
    return view;
}

}  // namespace

TList<BattleDeadBodyInfoExport> BattleDeadBodyExport::GetDeadBodyList() const {
    TList<BattleDeadBodyInfoExport> list;
    if (!m_DeadBodyMgr) return list;
    for (const DeadBodyInfo& body : m_DeadBodyMgr->GetDeadBodyInfoList())
        if (body.bActive && body.deadBodyType == BattleDeadBodyType::BATTLEDEADBODYTYOE_ACTOR)
            list.Add(ToExport(body));
    return list;
}

TList<BattleDeadBodyInfoExport> BattleDeadBodyExport::GetDeadBodyListByLegionType(
    LegionType legionType) const {
    TList<BattleDeadBodyInfoExport> list;
    // Built on GetDeadBodyList(), so the filters for active bodies and for units apply here too.
    for (const BattleDeadBodyInfoExport& body : GetDeadBodyList())
        if (body.legionType == legionType) list.Add(body);
    return list;
}

// Converts the body without testing bActive or its type; the caller decides what is shown.
void BattleDeadBodyExport::OnShowActorBody(const DeadBodyInfo& body) const {
    BattleDisplayUtils::GetBattleDispayEvent().OnShowActorDeadBody(ToExport(body));
}

void BattleDeadBodyExport::OnHideActorBody(int iObjectID) const {
    BattleDisplayUtils::GetBattleDispayEvent().ResycleActorDeadBody(iObjectID);
}

void BattleDeadBodyExport::OnCarryDeadBodyChange(BattleActorExport* actor, int lastCnt,
                                                 int iMaxCnt) const {
    BattleDisplayUtils::GetActorDispayEvent().OnCarryDeadBodyChange(actor, lastCnt, iMaxCnt);
}
