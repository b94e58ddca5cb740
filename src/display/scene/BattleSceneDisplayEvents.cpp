/*
 * Passes events of the running battle on to windows, sounds, dead bodies, tower markers and the
 * displays of units. Several handlers first ask BattleCore::DecisionDisplay whether the team
 * concerned matters to the viewer, and drop the event if not. A signal or report made locally
 * leaves through BattleNetInterface in a networked battle and is handled at once otherwise. Either
 * way, what is shown goes through OnShortSignalEvent or OnBattleReportEvent, which filter by side.
 * Handlers use m_BattleExport without a test, so it has to be set before such events arrive.
 */
#include "battle/actors/ActorTypes.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleEventInput.h"
#include "battle/core/BattleNetInterface.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleDeadBodyExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/protocol/FrameCommands.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/scene/BattleDisplayLOD.h"
#include "display/scene/BattleReportHelper.h"
#include "display/scene/BattleSceneAudio.h"
#include "display/scene/BattleSceneDisplay.h"
#include "display/scene/BattleSceneTowerDisplay.h"
#include "display/scene/BattleUIHelper.h"
#include "display/scene/DeadBodyDisplay.h"
#include "engine/objects/Callbacks.h"
#include "session/UIBattleContext.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Battle.h"
#include "ui_framework/messages/UIMessager.h"

// Battle events about the battlefield and the players.

using engine::Guarded;
using UI::UIMessager;

// The actor must not be null, since its team is read at once. Callers that can receive null, such
// as OnBatteKillDogfaceEvent, test it first.
static bool IsViewersTeam(const BattleActorExport* actor) {
    return BattleCore::DecisionDisplay(actor->GetTeamType(), true, true);
}

// --- construction ---

void BattleSceneDisplay::HideDelayBuildTower(engine::Object* go) {
    Guarded([&] { m_BattleExportSceneTowerDisplay->HideDelayBuildTower(go); });
}

void BattleSceneDisplay::OnBuildWait(BattleActorExport* actor) {
    // The message carries the resource ID but no count, so a receiver has to find the new number
    // itself.
    if (IsViewersTeam(actor))
        UIMessager::Broadcast(UILogicMsgIDDef::LOGIC_GUIDE_CONSTRUCT_NUM_CHANGE, actor->GetResID());
}

void BattleSceneDisplay::OnBuildStart(BattleActorExport* actor, int /*iCostTime*/) {
    // Starting sends the same message as waiting. A building that first waits and then starts
    // therefore announces its resource ID twice.
    OnBuildWait(actor);
}

// Shared by the cancelling of a placed actor and of a team's order, which has only a resource ID.
// The cancellation is broadcast before the change in number.
static void NotifyCancelled(int resID) {
    UIMessager::Broadcast(UILogicMsgIDDef::LOGIC_CONSTRUCTOR_ACTOR_CANCELED, resID);
    UIMessager::Broadcast(UILogicMsgIDDef::LOGIC_GUIDE_CONSTRUCT_NUM_CHANGE, resID);
}

void BattleSceneDisplay::OnBuildCancel(BattleActorExport* actor) {
    if (IsViewersTeam(actor)) NotifyCancelled(actor->GetResID());
}

void BattleSceneDisplay::OnBuildFinished(BattleActorExport* actor, bool /*bBuild*/) {
    // No type is tested here, so the helper is called for each finished building of the viewer's
    // team, not just for gold mines.
    if (IsViewersTeam(actor)) Guarded([&] { BattleReportHelper::OnGoldMineFinished(actor); });
}

void BattleSceneDisplay::OnTeamConstructActorCancel(BattleTeamType /*teamType*/,
                                                    BattleTeamGroupType /*teamGroupType*/,
                                                    int /*index*/, int resId) {
    NotifyCancelled(resId);
}

// The three tech handlers differ only in the ActorDisplay method they pass as `change`. It is
// called on each living base of the team whose resource ID matches, so several equal bases all
// react.
void BattleSceneDisplay::NotifyBases(BattleTeamType teamType, int resID, BattleActorType actorType,
                                     void (ActorDisplay::*change)(BattleTeamType)) const {
    // For other actor types the team stays null and the method ends below, without searching the
    // actor list.
    const BattleTeamExport* team =
        actorType == BattleActorType::BASE ? m_BattleExport->GetTeam(teamType) : nullptr;
    if (!team) return;
    for (BattleActorExport* actor : team->GetAcotrList()) {
        if (!actor->IsALive() || actor->GetResID() != resID) continue;
        // An actor may have no display; it is then skipped and the remaining bases are still told.
        if (ActorDisplay* display = ActorDisplayMgr::GetActorDisplay(actor))
            Guarded([&] { (display->*change)(teamType); });
    }
}

void BattleSceneDisplay::OnTeamUpdateActorTechStart(BattleTeamType teamType, int resID,
                                                    int /*techID*/, BattleActorType actorType,
                                                    int /*iNeedTime*/) {
    NotifyBases(teamType, resID, actorType, &ActorDisplay::OnBaseBuildStart);
}

void BattleSceneDisplay::OnTeamUpdateActorTechCancel(BattleTeamType teamType, int resID,
                                                     int /*techID*/, BattleActorType actorType) {
    NotifyBases(teamType, resID, actorType, &ActorDisplay::OnBaseBuildCancle);
}

void BattleSceneDisplay::OnTeamUpdateActorTechFinished(BattleTeamType teamType, int resID,
                                                       int /*techID*/, BattleActorType actorType) {
    NotifyBases(teamType, resID, actorType, &ActorDisplay::OnBaseBuildFinished);
}

// --- bodies, warnings and kills ---

void BattleSceneDisplay::OnSystemAudioEvent(SystemAudioEvent audioEvent, BattleTeamType team) {
    // The time passed along is the battle's own accumulated time, so the audio code must compare
    // it with battle time and not with real time.
    if (BattleCore::DecisionDisplay(team, true, true))
        m_BattleSceneAudio->OnSystemAudioEvent(audioEvent, m_BattleExport->GetBattleAccuTime());
}

/// Ordinary bodies are only shown to ghosts, who can use them, and in the tutorial about them.
void BattleSceneDisplay::OnShowActorDeadBody(const BattleDeadBodyInfoExport& data) {
    const BattleTeamExport* team = m_BattleExport->GetControlBattleTeam();
    // Without a controlled team there is no race to judge by, and without a source actor there is
    // no effect path.
    if (!team || !data.srcActor) return;
    // The tutorial needs both the scene type and the flag; the flag alone changes nothing in other
    // scenes.
    const bool isCommonShown = team->GetRaceType() == RaceType::RACE_GHOST ||
                               (UIBattleContext::sceneType == SceneType::GUIDEPVCBATTLE &&
                                UIBattleContext::isShowCommonDeadBody);
    // A special effect is shown to every controlled team, whatever its race. The ordinary one is
    // only a fallback for when the special path is empty and the viewer may see ordinary bodies.
    std::string path = data.srcActor->GetSpecialDeathBodyEffectPath();
    if (path.empty() && isCommonShown) path = data.srcActor->GeDeathBodyEffectPath();
    // Still empty means either that the actor has no effect or that this viewer is not shown
    // ordinary bodies.
    if (path.empty()) return;
    Guarded(
        [&] { m_BattleDeadBodyDisplayMgr->AllocItemDisplay(path, data.iObjectID, data.position); });
}

void BattleSceneDisplay::ResycleActorDeadBody(int iObjectID) {
    // The ID is the one given to AllocItemDisplay when the body appeared. Bodies that were
    // filtered out there are reported here too, so the ID may have no display.
    Guarded([&] { m_BattleDeadBodyDisplayMgr->UnitItemDisplay(iObjectID); });
}

void BattleSceneDisplay::OnBattleGankEvent(BattleActorExport* killer, BattleActorExport* beKiller,
                                           CSBattleGankKillEvent /*killEvent*/,
                                           int /*continueKillHeroCnt*/, int serieKillHeroCnt) {
    // The last argument tells whether the kill belongs to a series: a count of 1 gives false, 2 or
    // more gives true.
    Guarded([&] { BattleReportHelper::OnKillHero(killer, beKiller, serieKillHeroCnt > 1); });
}

void BattleSceneDisplay::OnBatteKillDogfaceEvent(BattleActorExport* killer,
                                                 BattleActorExport* beKiller,
                                                 int continueKillDogfaceCnt) {
    // The killer's team decides, not the victim's: the viewer sees the kills of the own side.
    if (!killer || !beKiller || !IsViewersTeam(killer)) return;
    ActorDisplay* victim = ActorDisplayMgr::GetActorDisplay(beKiller);
    // The hit is shown through the victim's display, so a victim without one, or without a head
    // display, is passed over.
    if (!victim || !victim->GetActorHeadDisplay()) return;
    ActorDisplayHitInfo hit;
    hit.attaker = killer;
    hit.behit = beKiller;
    Guarded([&] { victim->OnDogfaceBeKill(hit, continueKillDogfaceCnt); });
}

void BattleSceneDisplay::OnActorVisiableChanged(BattleActorExport* actor, bool visable) {
    // The LOD object is optional here; without it, changes of visibility need no work.
    if (m_BattleDisplayLOD)
        Guarded([&] { m_BattleDisplayLOD->OnActorVisiableChanged(actor, visable); });
}

// --- between players ---

bool BattleSceneDisplay::IsFromOwnSide(BattleTeamType teamType) const {
    // Without a BattleUIHelper the team stays null and the answer is false, so signals and reports
    // are dropped while it does not exist.
    const BattleTeamExport* team =
        BattleUIHelper::Ins() ? m_BattleExport->GetTeam(teamType) : nullptr;
    // Asks by legion, unlike IsViewersTeam, which asks by team type.
    return team && BattleCore::DecisionDisplay(team->GetLegionType(), true, true);
}

void BattleSceneDisplay::OnNetEventMinimapEvent(BattleTeamType teamType, CSMiniMapEvent eventType,
                                                const LogicVector3& pos, bool bReplay,
                                                int replyCode, bool bPlayEffect) {
    OnMinimapEvent(teamType, eventType, pos, bReplay, replyCode, bPlayEffect);
}

void BattleSceneDisplay::OnLocalEventShortSignalEvent(int eventId, const std::string& extraStr,
                                                      const std::string& iconPath,
                                                      const LogicVector3& position, bool bReplay) {
    // The return keeps a networked signal from also being shown directly. It is shown when it
    // arrives through OnNetEventShortSignalEvent.
    if (m_BattleExport->IsNetMode())
        return BattleNetInterface::Instance().OnShortSignalEvent(eventId, extraStr, iconPath,
                                                                 position, bReplay);
    // A local signal has no team argument, so the controlled team is filled in as its sender
    // before the common path filters it.
    OnShortSignalEvent(eventId, BattleCore::GetControlBattleTeamType(), extraStr, iconPath,
                       position, bReplay);
}

void BattleSceneDisplay::OnNetEventShortSignalEvent(int eventId, BattleTeamType teamType,
                                                    const std::string& extraStr,
                                                    const std::string& iconPath,
                                                    const LogicVector3& position, bool bReplay) {
    OnShortSignalEvent(eventId, teamType, extraStr, iconPath, position, bReplay);
}

void BattleSceneDisplay::OnShortSignalEvent(int eventId, BattleTeamType teamType,
                                            const std::string& extraStr,
                                            const std::string& iconPath,
                                            const LogicVector3& position, bool bReplay) {
    if (IsFromOwnSide(teamType))
        UIManager::PostMessage(UIMsgIDDef::ON_SHORT_SIGNAL_EVENT, eventId, teamType, extraStr,
                               iconPath, position, bReplay);
}

void BattleSceneDisplay::OnLocalBattleReportEvent(BattleTeamType teamType, int reportID, int reply,
                                                  CSBattleEventType eventType) {
    // Offline the report is handled at once and eventType is not needed; it only matters for the
    // command built below.
    if (!m_BattleExport->IsNetMode()) return OnBattleReportEvent(teamType, reportID, reply);
    // The report travels as a frame command: param1 holds the report ID and param2 the reply, so
    // the receiving side must read them in that order.
    BattleEventArgs_EventNotify order;
    order.eventType = eventType;
    order.param1 = reportID;
    order.param2 = reply;
    BattleNetInterface::Instance().OnFrameCmdBattle({teamType, order});
}

void BattleSceneDisplay::OnNetBattleReportEvent(BattleTeamType teamType, int reportID, int reply) {
    OnBattleReportEvent(teamType, reportID, reply);
}

void BattleSceneDisplay::OnBattleReportEvent(BattleTeamType teamType, int reportID, int reply) {
    if (IsFromOwnSide(teamType))
        UIManager::PostMessage(UIMsgIDDef::UI_BATTLE_REPORT_REPLY, teamType, reportID, reply);
}
