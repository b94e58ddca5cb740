// Queries about a unit that take more than reading one value.
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/BattleActorHiding.h"
#include "battle/actors/BattleActorSummonedAttr.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/moves/ActorMoveAgent.h"
#include "battle/actors/orders/BattleTeamCmdSystem.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/states/BuffStatuses.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/GoldMineMgr.h"
#include "battle/map/GroundTypes.h"
#include "battle/map/MapFogMgr.h"
#include "battle/map/PopulationTypes.h"
#include "battle/map/spawn/BattleRevivalMgr.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/buffs/BuffTypes.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Skills.h"

// --- attributes ---

int BattleActorExport::GetBaseAttr(ResAttrType attrType) const {
    // A wrapper without a unit answers 0, so a screen needs no null check of its own, but it
    // cannot tell a missing unit from a real value of 0.
    return m_BattleActor ? m_BattleActor->GetActorAttrMgr()->GetBaseAttr(attrType) : 0;
}

int BattleActorExport::GetUpAttr(ResAttrType attrType) const {
    return m_BattleActor ? m_BattleActor->GetActorAttrMgr()->GetUpAttr(attrType) : 0;
}

int BattleActorExport::GetSkillAttr(SkillDescType type, ResSkillAttrType attrType) const {
    return m_BattleActor ? m_BattleActor->GetSkillDescTypeAttr(type, attrType) : 0;
}

// The first argument picks the overload: an int is taken as a skill group and resolved by
// AttrAuxUtils, while a SkillDescType goes to the unit's own lookup above.
int BattleActorExport::GetSkillAttr(int skillGroupID, ResSkillAttrType type) const {
    return m_BattleActor ? AttrAuxUtils::GetSkillAttr(m_BattleActor, skillGroupID, type) : 0;
}

// IsSummoned() is the only guard before m_BattleActor is used, so it has to stay false for a
// wrapper without a unit. The same holds for GetSummonedLifeTime().
int BattleActorExport::GetSummonedRemainTime() const {
    return IsSummoned() ? m_BattleActor->GetActorSummonedAttr()->GetRemainTime() : 0;
}

int BattleActorExport::GetSummonedLifeTime() const {
    return IsSummoned() ? m_BattleActor->GetActorSummonedAttr()->GetLifeTime() : 0;
}

// Summoned units report 0 whatever their own food value is, so a sum over a group counts only the
// units that were not summoned.
int BattleActorExport::GetFood() const {
    return m_BattleActor && !IsSummoned() ? m_BattleActor->GetFood() : 0;
}

// The speed held by the move agent wins; a unit without an agent falls back to GetMoveSpeed().
int BattleActorExport::GetMoveAgentSpeed() const {
    const ActorMoveAgent* agent = m_BattleActor ? m_BattleActor->GetActorMoveAgent() : nullptr;
    return agent ? agent->GetMoveAgentSpeed() : GetMoveSpeed();
}

int BattleActorExport::GetDamageFromHero(BattleTeamType teamType) const {
    return m_BattleActor ? m_BattleActor->GetActorBlackboard()->GetDamageFromHero(teamType) : 0;
}

bool BattleActorExport::GetIsCanBeHeadKill(BattleTeamType battleTeamType) const {
    return m_BattleActor && m_BattleActor->GetIsCanBeHeadKill(battleTeamType);
}

// An answer of 0 covers both a missing unit and a unit without a grass component.
int BattleActorExport::GetActorGrassID() const {
    const BattleActorGrass* grass = m_BattleActor ? m_BattleActor->GetActorGrass() : nullptr;
    return grass ? grass->GetCurGrassId() : 0;
}

// Fills info only for a full actor that has a mine configuration. In the other cases it returns
// false and leaves info untouched, so the caller must test the result before reading it.
bool BattleActorExport::GetCreateGoldMinerInfo(CreateMinerInfo& info) const {
    const FullBattleActor* actor = AsFullActor(m_BattleActor);
    const GoldMineRunConfig* mine = actor ? actor->GetGoldMineRunConfig() : nullptr;
    if (!mine) return false;
    info.maxNum = mine->m_GoldMiners.Count();
    // Reset first because the loop only adds, and info may still hold the count of an earlier
    // call. A miner counts when it is alive, or regardless of that once the remaining gold is
    // below 1. With 5 miners of which 3 live, curNum is 3 while gold is left and 5 when it has run
    // out.
    info.curNum = 0;
    for (const GoldMiner& miner : mine->m_GoldMiners)
        if (miner.m_Alive || GetGoldRemainGold() < 1) ++info.curNum;
    info.createInterval = mine->m_iMinerPawnInterval;
    info.lastCreateTime = actor->GetLastCreateGoldMinerTime();
    return true;
}

bool BattleActorExport::GetCreateCopperMinerInfo(CreateMinerInfo& info) const {
    if (!m_BattleActor || m_BattleActor->GetActorType() != BattleActorType::BASE) return false;
    info = {};
    return true;
}

// One of three conditions is enough: the fog is fully open, the building has been spied on, or it
// belongs to the legion under control. A map without a fog manager skips the first test and relies
// on the other two.
bool BattleActorExport::GetBuildActorShowInMap() const {
    if (!m_BattleActor) return false;
    const MapFogMgr* fog = m_BattleActor->GetBattle()->GetMapMgr()->m_MapFogMgr.get();
    return (fog && fog->GetMapFogViewType() == MapFogViewType::ALLOPEN) ||
           m_BattleActor->IsBuildingBeSpy() ||
           GetLegionType() == BattleCore::GetControlLegionType();
}

// --- buffs ---

bool BattleActorExport::GetBuffCtrlEffectByLeginType(BuffEffectType type,
                                                     LegionType legionType) const {
    return m_BattleActor &&
           m_BattleActor->GetBuffMgr()->GetBuffCtrlEffectByLeginType(type, legionType);
}

// Looks for a running buff of the given property type that has an effect slot of the given type
// whose first parameter equals kFirstKind.
bool BattleActorExport::GetBuffByPropertyAndEffectType(BuffPropertyType buffPropertyType,
                                                       BuffEffectType type) const {
    constexpr int kFirstKind = 1;
    // Leaves early when the effect is not in force. It also stands in for the null check, since
    // m_BattleActor is used right below without one.
    if (!GetBuffCtrlEffect(type)) return false;
    for (const Buff* buff : m_BattleActor->GetBuffMgr()->GetBuffList()) {
        // Ended buffs can still be in the list, so they are passed over together with buffs of
        // another property type.
        if (buff->GetBuffStatus() == BUFFSTATUS::STATUS_END ||
            buff->GetBuffType() != buffPropertyType)
            continue;
        const ResBuffDescExport& row = buff->GetBuffResData();
        // Type and parameter must match in the same slot. With slots (type, 2) and (type, 1) the
        // first is rejected and the second gives true.
        for (int slot = 0; slot < row.GetEffectInfo_Length(); ++slot)
            if (row.GetEffectInfo(slot)->chType() == static_cast<int>(type) &&
                row.GetEffectInfo(slot)->GetParams(0) == kFirstKind)
                return true;
    }
    return false;
}

bool BattleActorExport::IsContainBufffByBuffID(int buffID) const {
    return m_BattleActor && m_BattleActor->GetBuffMgr()->IsContainBufffByBuffID(buffID);
}

bool BattleActorExport::GetBuffAIAutoFlag(Bev_AIAutoControlType type) const {
    return m_BattleActor &&
           m_BattleActor->GetBuffMgr()->GetBuffAIAutoStatusSet()->GetAutoFlag(type);
}

bool BattleActorExport::IsInStealthByView(LegionType viewLegionType) const {
    return m_BattleActor && m_BattleActor->IsInStealthByView(viewLegionType);
}

// Both outputs are set to 0 before the null check, so a caller never reads stale ids when there is
// no unit.
void BattleActorExport::GetBehavioPolyMorphResID(int& groundResID, int& flyResID) const {
    groundResID = flyResID = 0;
    if (!m_BattleActor) return;
    const auto* status =
        m_BattleActor->GetActorBehaviorMgr()->GetBehaviorStatu<BehaviorStatusPolyMorph>(
            ActorBehaviorType::PolyMorph);
    groundResID = status->GetGroundResID();
    flyResID = status->GetFlyResID();
}

// --- revival ---

const BattleRevivalMgr* BattleActorExport::Revival() const {
    return m_BattleActor ? m_BattleActor->GetBattle()->GetMobaRevivalMgr() : nullptr;
}

int BattleActorExport::GetRemainRevivalTime() const {
    return Revival() ? Revival()->GetRemainRevivalTime(m_BattleActor) : 0;
}

int BattleActorExport::GetRevivalNeedTime() const {
    return Revival() ? Revival()->GetRevivalNeedTime(m_BattleActor) : 0;
}

int BattleActorExport::GetActureRevivalRemainTime() const {
    return Revival() ? Revival()->GetRevivalActureRemainTime(m_BattleActor) : 0;
}

// The braces convert the manager's value to RevivaState; without a manager the result is the
// value-initialised state.
RevivaState BattleActorExport::GetRevivalState() const {
    return Revival() ? RevivaState{Revival()->GetRevivalState(m_BattleActor)} : RevivaState{};
}

// --- AI ---

bool BattleActorExport::IsHasAI() const {
    // Only ids above 0 count as an AI, and the test uses the initial id, not the present state of
    // the AI system.
    return m_BattleActor && m_BattleActor->GetInitAIID() > 0;
}

bool BattleActorExport::GetAIAutoFlag(Bev_AIAutoControlType type) const {
    return m_BattleActor && m_BattleActor->GetAISystem()->GetAutoFlag(type);
}

// Without a target the result is a default-constructed vector, which a caller cannot tell from a
// target standing at that very position.
LogicVector3 BattleActorExport::GetAiAttackTargetPos() const {
    const BattleActor* target =
        m_BattleActor ? m_BattleActor->GetAISystem()->GetAttackTarget() : nullptr;
    return target ? target->GetPosition() : LogicVector3();
}

// True when the AI has already been triggered, or when an opposing team group is within the AI's
// visual range of the unit. The distance search runs only if the first test fails.
bool BattleActorExport::IsFollowOneTeamGroupTrigger() const {
    if (!m_BattleActor) return false;
    const ActorAISystem& ai = *m_BattleActor->GetAISystem();
    return ai.IsFollowOneTeamGroupTrigger() ||
           BattleUtils::GetOppTeamGroupByDistance(
               m_BattleActor->GetBattle(), GetLegionType(), GetPosition(),
               ai.GetActorAIVision()->GetVisualRange()) != nullptr;
}

// The wait is tracked by the order system of the team, so the unit is looked up there by its
// object id. A unit without a team is not waiting.
bool BattleActorExport::IsInLongWaponAfloorWaitToMove() const {
    const BattleTeam* team = m_BattleActor ? m_BattleActor->GetBattleTeam() : nullptr;
    return team && team->GetBattleTeamCmdSystem()->IsInLongWaponAfloorWaitToMove(GetObjectID());
}

// --- mines ---

GoldMineRunConfigExport BattleActorExport::GetGoldGoldMineRunConfigExport() const {
    GoldMineRunConfigExport view;
    // Has to come before the next line, which follows two pointers without checking them. A unit
    // without a mine gets a view with its default values.
    if (!HaveGoldMineRunConfig()) return view;
    const GoldMineRunConfig& mine = *AsFullActor(m_BattleActor)->GetGoldMineRunConfig();
    view.index = mine.index;
    view.spawnGroudID = mine.spawnGroudID;
    view.spawnGroudIndex = mine.spawnGroudIndex;
    view.miningState = mine.miningState;
    return view;
}

// Looks the type up by mine index through the battle's facade, and returns the value-initialised
// type if the battle or its mine facade is absent.
GoldMineType BattleActorExport::GetGoldMineType() const {
    const BattleExport* battle = GetBattleExport();
    const BattleGodMineExport* mines = battle ? battle->GetBattleGodMineExport() : nullptr;
    return mines ? mines->GetGoldMineType(GetGoldMineIndex()) : GoldMineType{};
}

// --- growth ---

void BattleActorExport::OnLevelUp() {
    // ShopIfAllowed() may return null, and the event is then dropped silently. OnBossDead() and
    // the two GM calls at the end behave the same way.
    if (auto* shop = ShopIfAllowed()) shop->OnLevelUp();
}

void BattleActorExport::OnBossDead() {
    if (auto* shop = ShopIfAllowed()) shop->OnBossDead();
}

void BattleActorExport::OnAddEquipSkill(int skillID) {
    if (m_BattleActor) m_BattleActor->GetActorSkillMgr()->OnAddEquipSkill(skillID);
}

// Ids without a row in the skill table are ignored, so the unit is only asked to remove skills
// that the tables know. OnSkillLevelUp() applies the same filter, OnAddEquipSkill() does not.
void BattleActorExport::RemoveSkill(int skillID) {
    if (m_BattleActor && BattleRowOf<ResSkillDescExport>(skillID))
        m_BattleActor->RemoveSkill(skillID);
}

void BattleActorExport::OnSkillLevelUp(int skillID) {
    if (m_BattleActor && BattleRowOf<ResSkillDescExport>(skillID))
        m_BattleActor->OnSKillLevelUp(skillID);
}

// Leaves outList as it was when the unit has no upgrade configuration, so a caller that reuses a
// list should empty it first.
void BattleActorExport::GetLearnSkillPassive(TList<int>& outList) const {
    if (Upgrades()) Upgrades()->GetLearnSkillPassive(outList);
}

int BattleActorExport::GetBaseRateGold() const {
    return Upgrades() ? Upgrades()->m_BaseRateGold : 0;
}

int BattleActorExport::GetGoldRate() const {
    return Upgrades() ? Upgrades()->m_GoldRate : 0;
}

void BattleActorExport::SetEnableGMGodMode(bool isEnable) {
    if (m_BattleActor) m_BattleActor->SetEnableGMGod(isEnable);
}

const TList<int>& BattleActorExport::GetAutoSkillList_GM() const {
    // Static because the method returns a reference: a local list would be gone by the time the
    // caller reads it. In the other case the caller sees the configuration's own list, not a copy.
    static const TList<int> none;
    return Upgrades() ? Upgrades()->m_regionAutoSkillIDList : none;
}

void BattleActorExport::ReplaceAutoSkillId_GM(int skillId) {
    if (auto* shop = ShopIfAllowed()) shop->ReplaceAutoSkillId_GM(skillId);
}

void BattleActorExport::AddGoodsGM(int goodsId) {
    if (auto* shop = ShopIfAllowed()) shop->AddGoodsGM(goodsId);
}
