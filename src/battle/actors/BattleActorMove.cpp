/*
 * Holds the parts of BattleActor that deal with position, switching between ground and air,
 * permission to move, being carried, visibility and size. Position changes go through SetPosition,
 * which updates the transform, then the map and AI bookkeeping, and last the display. Changing the
 * move type and being unloaded from a carrier both search for a legal spot first and then use that
 * same path. The questions about moving combine the buff manager's state with the skill phase
 * reported by the AI system.
 */
#include "base/MathUtils.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorCarrier.h"
#include "battle/actors/BattleActorHiding.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/Display.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/moves/ActorMoveAgent.h"
#include "battle/actors/orders/BattleTeamCmdSystem.h"
#include "battle/actors/orders/CmdRuntime.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleAuxSystem.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/GateMgr.h"
#include "battle/map/MapAstarFind.h"
#include "battle/map/QuadTreeNode.h"
#include "battle/protocol/ServerStates.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/SkillAttkRollBuff.h"
#include "battle/skills/damage/DamageCalculator.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillTypes.h"

using enum ResActorMoveType;

// --- position ---

void BattleActor::SetPosition(const LogicVector3& pos, BattleActorPosChangeReason reason) {
    const LogicVector3 last = m_Transform.position, cur = pos;
    // The new position is stored before OnPositionMove, because the map and the aux system get
    // only the actor and have to ask it where it is. The old one is saved first for the distance.
    m_Transform.position = cur;
    OnPositionMove(last, cur, reason);
    Display().SetPosition(GetBattleActorExport(), cur, reason);
}

void BattleActor::SetFaceDir(const LogicVector3& dir, BattleActorFaceChangeReason /*reason*/) {
    m_Transform.faceToD4 = dir;
}

void BattleActor::OnPositionMove(const LogicVector3& lastPos, const LogicVector3& curPos,
                                 BattleActorPosChangeReason /*reason*/) {
    if (BattleMapMgr* map = m_Battle->GetMapMgr()) map->OnUpdateInMapPos(this);
    if (BattleAuxSystem* aux = m_Battle->GetBattleAuxSystem()) aux->OnPositionMove(this);
    // The reason is not looked at, so jumps such as a carrier landing add to this distance and
    // break casts just as walking does.
    m_AISystem->AddBackSpawnMoveDistance(BattleUtils::GetPositionDistance(lastPos, curPos));
    OnBreakCastSkill(SkillAutoBreakBehaviType::SKILLAUTOBREAKBEHAVITYPE_MOVE);
}

void BattleActor::CleanMapTreeNode() {
    // Clearing the pointer after removal makes a second call do nothing.
    if (!m_InMapQuadTreeNode) return;
    m_InMapQuadTreeNode->RemoveObjects(this);
    m_InMapQuadTreeNode = nullptr;
}

// --- move types ---

void BattleActor::InitActorMoveAgent() {
    // Buildings other than mechine ones get no move agent here. Heroes get the crowd agent even if
    // IsFlying is true for them.
    if (IsBuilding() && !IsMechine()) return;
    const bool flies = !IsHero() && IsFlying();
    const auto type = flies ? ActorMoveType::FLIGHT : ActorMoveType::CROWD;
    m_ActorMoveAgent = m_ActorMoveAgentArray[static_cast<size_t>(type)].get();
    m_ActorMoveAgent->Init();
}

void BattleActor::ChangeActorMoveType(ResActorMoveType type) {
    if (type == GetActorMoveType() || (IsBuilding() && !IsMechine()) || IsHero()) return;
    LogicVector3 target = GetPosition();
    const bool flies = type == ACTORMOVETYPE_AIR;
    // Only a change to a ground type needs a free spot. The search runs before anything is
    // altered, so a failure leaves the actor with its old type, agent and position.
    if (!flies && !BattleMapUtils::GetMapAroundLegalPos(m_Battle, GetCrowdSize(), GetPosition(),
                                                        target, true))
        return LogUtils::LogError("ChangeActorMoveTypecannotfindlegalpositionpos:{0}",
                                  GetPosition().ToString());
    // The old agent has to stop while the pointer still refers to it; below, the pointer moves to
    // the other agent, which is cleared and initialized before use.
    m_ActorMoveAgent->StopMove();
    m_BattleActorResData.ChangeActorMoveType(type);
    ReadTypes();
    const auto agent = flies ? ActorMoveType::FLIGHT : ActorMoveType::CROWD;
    m_ActorMoveAgent = m_ActorMoveAgentArray[static_cast<size_t>(agent)].get();
    m_ActorMoveAgent->Clear();
    m_ActorMoveAgent->Init();
    // The height is rebuilt from the map at the new spot: with ground at 200 and a fight height of
    // 3000, an air unit gets 3200 and a ground unit 200.
    target.y = m_Battle->GetMapMgr()->GetCurrentMap()->GetPosY(target) + (flies ? GetFightY() : 0);
    SetPosition(target, BattleActorPosChangeReason::SPAWN);
    // The locked target was picked under the old move type, so the AI has to choose again.
    m_AISystem->GetActorAIVision()->UnLockTarget();
}

void BattleActor::ChangeActortWeaponType(ResWeaponType type) {
    if (type == GetWeaponType() || (IsBuilding() && !IsMechine()) || IsHero()) return;
    m_BattleActorResData.ChangeWeaponType(type);
    ReadTypes();
    m_AISystem->GetActorAIVision()->UnLockTarget();
}

void BattleActor::OnAITargetChange(BattleActor* newTarget, BattleActor* lastTarget) {
    m_AISystem->OnAITargetChange(newTarget, lastTarget);
    Display().OnAITargetChange(GetBattleActorExport(), BattleActorExport::Of(newTarget),
                               BattleActorExport::Of(lastTarget));
}

// --- team orders ---

CmdRuntime* BattleActor::GetExeCmdRuntime() {
    return m_Team->GetBattleTeamCmdSystem()->GetCmdRuntimeByCmdID(m_ExeCmdID);
}

bool BattleActor::IsCmdExecuting() {
    return GetExeCmdRuntime() != nullptr;
}

void BattleActor::SetExeCmdID(int iExeCmdID) {
    // The old order is looked up through m_ExeCmdID, so the actor must leave it before the id
    // changes. This does not add the actor to the new order; -1 is passed when it is loaded into a
    // carrier.
    if (CmdRuntime* order = GetExeCmdRuntime()) order->RemoveActor(this);
    m_ExeCmdID = iExeCmdID;
}

// --- whether it can move ---

bool BattleActor::IsSkillBeforeRollCanMove() {
    // During the phase before the roll, movement needs a buff status that allows it; outside that
    // phase this returns false.
    return m_AISystem->IsSkillBeforeRoll() && m_ActorBuffMgr->GetSkillAttkRollBuff()->GetBuffStatus(
                                                  SkillAttkRollBuffType::SKILLATKROLLBUFFTYPE_MOVE);
}

bool BattleActor::IsCanCmdMove() {
    if (!m_ActorBuffMgr->IsCanMove()) return false;
    if (m_AISystem->IsSkillBeforeRoll()) return IsSkillBeforeRollCanMove();
    // An ordered move is allowed while chatting if the skill permits it, and the phase after the
    // roll does not block it.
    return !m_AISystem->IsSkillChatting() || m_AISystem->IsSkillChatCanCmdMove();
}

bool BattleActor::IsCanAIMove() {
    if (!m_ActorBuffMgr->IsCanMove()) return false;
    if (m_AISystem->IsSkillBeforeRoll()) return IsSkillBeforeRollCanMove();
    // Stricter than IsCanCmdMove: chatting always blocks the AI's own moves, and the phase after
    // the roll blocks them for all but heroes.
    return !(m_AISystem->IsSkillAfterRoll() && !IsHero()) && !m_AISystem->IsSkillChatting();
}

bool BattleActor::IsCanDeBuffPassiveMove() {
    return !m_ActorBuffMgr->IsInDeBuff() && !m_ActorBuffMgr->IsInNetTrap();
}

bool BattleActor::GetSkillBeforeRollMoveCanTurnFace() {
    if (!m_AISystem->IsSkillBeforeRoll()) return true;
    // Outside the phase before the roll turning is always allowed; within it, only face type 0
    // allows it.
    return static_cast<int>(m_AISystem->GetAINodeOutputParam()->GetSkillBeforeRollMoveFaceType()) ==
           0;
}

bool BattleActor::IsBreakMove() {
    // Narrower than a negated IsCanAIMove: chatting or the phase after the roll stops the AI from
    // moving but does not break a move here.
    if (!m_ActorBuffMgr->IsCanMove()) return true;
    return m_AISystem->IsSkillBeforeRoll() && !IsSkillBeforeRollCanMove();
}

// --- carrying ---

void BattleActor::OnLoadCarryActor(BattleActor* actor) {
    m_ActorCarrier->OnLoadCarryActor(actor);
}

void BattleActor::OnUnLoadCarryAllActor(const LogicVector3& targetPos) {
    m_ActorCarrier->OnUnLoadCarryAllActor(targetPos, false, nullptr);
}

TList<BattleActor*>& BattleActor::GetCarrayActor() {
    return m_ActorCarrier->GetCarrayActor();
}

void BattleActor::OnBeLoadCarryActor(BattleActor* /*carryer*/) {
    // This state lasts until OnBeUnLoadCarryActor sets the actor back to alive. The order and both
    // AI triggers are dropped, so nothing from before the loading resumes after landing.
    m_State = BattleActorState::EN_ACTORSTATE_CARRIER;
    OnBreakCastSkill(SkillPassiveBreakType::SKILLPASSIVEBREAKTYPE_DEBUFF);
    SetExeCmdID(-1);
    m_AISystem->SetBevMoveForwardTrigger(false);
    m_AISystem->SetBevAttackTrigger(false);
    Display().OnBeLoadCarryActor(GetBattleActorExport());
}

namespace {

/// Moves `landingPos` out of an enemy gate, if it is in one.
LogicVector3 MoveOutOfGate(BattleActor& actor, const LogicVector3& landingPos) {
    constexpr int kRings = 50;
    const GateMgr* gates = actor.GetBattle()->GetGateMgr();
    BattleActor* gate = nullptr;
    const GateRunConfig* run = gates ? gates->GetNearestBattleActorGate(&actor, gate) : nullptr;
    const auto isInside = [&](const LogicVector3& pos) {
        // Reads gate and run without a check, so it may be called only once run is known not to be
        // null; the test below relies on its short circuit for that.
        return MathUtils::InRect(pos, gate->GetPosition(), gate->GetFaceDir(), run->m_GateWidth,
                                 run->m_GateHeight);
    };
    if (!run || !isInside(landingPos)) return landingPos;
    const MapAstarFind& grid = *actor.GetBattle()->GetMapMgr()->m_MapAstarFind;
    for (int ring = 0; ring < kRings; ++ring) {
        int x = 0, z = 0;
        // Rings 0 to 49 around the landing point are tried from the inside out, with one free cell
        // looked at per ring. The first one outside the gate wins; if there is none, the landing
        // point is returned unchanged.
        if (!grid.FindUnBlockPosByLayer(landingPos, actor.GetCrowdSize(), ring, x, z, true))
            continue;
        const LogicVector3 cell = grid.GetCellCenterPos(x, z);
        if (!isInside(cell)) return cell;
    }
    return landingPos;
}

}  // namespace

void BattleActor::OnBeUnLoadCarryActor(BattleActor* carryer, const LogicVector3& targetPos,
                                       bool bBreak, BattleActor* attacker) {
    if (!IsInCarrier()) return;
    LogicVector3 landingPos = targetPos;
    // The search around the target comes first, and the air crash position is tried only if it
    // fails. If both fail, the actor dies with no killer instead of landing.
    if (!BattleMapUtils::GetMapAroundLegalPos(m_Battle, GetCrowdSize(), targetPos, landingPos,
                                              true) &&
        !BattleMapUtils::GetNearestMapAirCrashPos(m_Battle, targetPos, landingPos)) {
        OnDie(nullptr);
        return;
    }
    landingPos = MoveOutOfGate(*this, landingPos);
    if (bBreak) m_Battle->GetDamageCalculator()->OnCalDmgCarryDead(this, attacker);
    // The damage above applies only when bBreak is set. An actor that did not survive it must stop
    // here, or the next line would set it back to alive.
    if (!IsALive()) return;
    m_State = BattleActorState::EN_ACTORSTATE_ALIVE;
    // The height is read after the gate check, which may have moved the landing point to another
    // cell.
    landingPos.y = m_Battle->GetMapMgr()->GetCurrentMap()->GetPosY(landingPos);
    SetPosition(landingPos, BattleActorPosChangeReason::CARRIER);
    SetFaceDir(carryer->GetFaceDir(), BattleActorFaceChangeReason::SPAWN);
    Display().OnBeUnLoadCarryActor(GetBattleActorExport());
}

// --- visibility ---

bool BattleActor::CanBeSelect() {
    // Actors without a monster row, such as heroes, get 1 from GetCanBeSelect and pass that part.
    // The buffs are asked only if m_HasEffect is set.
    return !m_bSpwanLock && !IsInCarrier() && m_BattleActorResData.GetCanBeSelect() >= 1 &&
           !(m_HasEffect && m_ActorBuffMgr->IsUntargetable());
}

bool BattleActor::IsInStealthByView(LegionType legionType) {
    // A unit is never in stealth to its own legion, and anti-stealth cancels the stealth for all
    // others.
    return m_HasEffect && m_ActorBuffMgr->IsInStealth() && !m_ActorBuffMgr->IsInAntiStealth() &&
           m_ActorGrass && legionType != GetLegionType();
}

bool BattleActor::GetFogVisibleByLegionType(LegionType legionType) const {
    return m_BattleActorFog->GetFogVisibleByLegionType(legionType);
}

bool BattleActor::IsInSkill() const {
    return m_ActorBehaviorMgr->HasBehaviorStatuRun(ActorBehaviorType::SKill);
}

bool BattleActor::IsControlPlayerLegion() const {
    // Compares legions, so allies of the controlled team also match, while IsControlPlayer needs
    // the very same team.
    return BattleCreateUtils::IsSameLegion(GetTeamType(), BattleCore::GetControlBattleTeamType());
}

bool BattleActor::IsControlPlayer() const {
    return GetTeamType() == BattleCore::GetControlBattleTeamType();
}

bool BattleActor::IsCanTpCondition(BattleActor* tpTarget) {
    if (!IsALive() || IsStillSummoned()) return false;
    // The only target refused is a gold mine, and only while the actor is in its refuge-to-spring
    // state. Without a target that state is not read.
    return !(tpTarget && AsFullActor(this)->GetRefugeToSpringState() &&
             tpTarget->GetActorType() == BattleActorType::GOLDMINE);
}

// --- size ---

int BattleActor::GetColliderRadius() const {
    const auto* row = BattleRowOf<MonsterBaseAttrDescExport>(GetResID());
    if (row) return row->iColliderRadius();
    // A missing row is logged and gives a radius of 0, so callers always get a number.
    LogUtils::LogError("BattleActorAttrMgrm_pMobaMonsterAttrDescisnull,resid:{0}", GetResID());
    return 0;
}

int BattleActor::GetCanBuildRadius() const {
    // Non-heroes get a fixed radius without a table lookup; the hero rows are keyed by both the id
    // and the scene type.
    if (!IsHero()) return 10000;
    const auto* row = BattleRowOf<HeroBaseAttrDescExport>(
        GetResID(), static_cast<int>(m_Battle->GetBattleSceneType()));
    if (row) return row->iCanBuildRadius();
    LogUtils::LogError("BattleActorAttrMgrheroBaseAttrDescExportisnull,resid:{0}", GetResID());
    return 0;
}
