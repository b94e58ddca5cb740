#include "battle/core/export/BattleActorExport.h"

#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/moves/ActorMoveAgent.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/states/BuffStatuses.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/MonsterDisplay.h"
#include "tables/growth/HeroSkins.h"

void BattleActorExport::Init() {
    m_ActorDescString = {};
    if (IsHero())
        ReadHeroRows();
    else
        ReadMonsterRows();
}

void BattleActorExport::ReadHeroRows() {
    const GameCoreDataMgr* tables = GameCoreDataMgr::Instance();
    if (const auto* row = tables->GetGameData<ResHeroDisplayDescExport>(GetResID()))
        m_ActorDescString.baseMoveAniSpeed = row->GetBaseMoveAniSpeed();
    const auto* skin = tables->GetGameData<ResSystemHeroSkinDescExport>(GetModelSkinID());
    if (!skin) return;
    m_ActorDescString.szModePath = skin->GetModePath();
    m_ActorDescString.szSpawnSoundPath = skin->GetHightModeBirthVoicePath();
    m_ActorDescString.szDeathSoundPath = skin->GetHightModeDeathVoicePath();
    m_ActorDescString.szTalkPath = skin->GetHightModeTalkVoicePath();
}

void BattleActorExport::ReadMonsterRows() {
    const GameCoreDataMgr* tables = GameCoreDataMgr::Instance();
    ActorDescString& desc = m_ActorDescString;
    if (const auto* row = tables->GetGameData<ResMonsterDisplayDescExport>(GetResID())) {
        desc.szDeathBodyModelPath = row->GetDeathBodyModelPath();
        desc.szSpecialDeathBodyModelPath = row->GetSpecialDeathBodyModelPath();
        desc.szWinDeathEffectPath = row->GetWinDeathEffectPath();
        desc.szBuildEffectPath = row->GetBuildEffectPath();
        desc.chBuildingAtkWarnning = row->chBuildingAtkWarnning();
        desc.chMinMapIsShow = row->chMinMapIsShow();
        desc.szMyHeadUI = row->GetMyHeadUI();
        desc.szFriendHeadUI = row->GetFriendHeadUI();
        desc.szEnemyHeadUI = row->GetEnemyHeadUI();
        desc.baseMoveAniSpeed = row->GetBaseMoveAniSpeed();
    }
    if (const auto* skin = tables->GetGameData<ResMobaMonsterSkinDescExport>(GetModelSkinID())) {
        desc.szSpawnSoundPath = skin->GetSpawnSoundPath();
        desc.szDeathSoundPath = skin->GetDeathSoundPath();
        desc.szMonsterCircleIcon = skin->GetCircleIcon();
        desc.szMonsterSquareIcon = skin->GetSquareIcon();
        desc.szMonsterHexagonIcon = skin->GetHexagonIcon();
        desc.szSpawnEffectPath = skin->GetSpawnEffectPath();
        desc.szDeathEffectPath = skin->GetDeathEffectPath();
        desc.szModePath = skin->GetModePath();
        desc.chIsDeathEffectAffectedByClone = skin->chIsDeathEffectAffectedByClone();
        desc.szBeginBuildingShieldEffeft = skin->GetBeginBuildingShieldEffeft();
        desc.szEndBuildingShieldEffeft = skin->GetEndBuildingShieldEffeft();
    }
    if (!IsBase()) return;
    // A wall wears one of the player's coats.
    if (const auto* skin = tables->GetGameData<ResSystemHeroSkinDescExport>(GetModelSkinID()))
        desc.szModePath = skin->GetModePath();
}

void BattleActorExport::OnUpdateActorResID(int iResID) {
    if (IsHero()) return;
    const GameCoreDataMgr* tables = GameCoreDataMgr::Instance();
    ActorDescString& desc = m_ActorDescString;
    if (const auto* row = tables->GetGameData<ResMonsterDisplayDescExport>(iResID)) {
        desc.szSpawnSoundPath = row->GetSpawnSoundPath();
        desc.szDeathSoundPath = row->GetDeathSoundPath();
        desc.szDeathBodyModelPath = row->GetDeathBodyModelPath();
        desc.szSpecialDeathBodyModelPath = row->GetSpecialDeathBodyModelPath();
        desc.szWinDeathEffectPath = row->GetWinDeathEffectPath();
        desc.szBuildEffectPath = row->GetBuildEffectPath();
        desc.chBuildingAtkWarnning = row->chBuildingAtkWarnning();
    }
    if (const auto* skin = tables->GetGameData<ResMobaMonsterSkinDescExport>(GetModelSkinID())) {
        desc.szMonsterCircleIcon = skin->GetCircleIcon();
        desc.szMonsterSquareIcon = skin->GetSquareIcon();
        desc.szSpawnEffectPath = skin->GetSpawnEffectPath();
        desc.szDeathEffectPath = skin->GetDeathEffectPath();
        desc.szModePath = skin->GetModePath();
        desc.chIsDeathEffectAffectedByClone = skin->chIsDeathEffectAffectedByClone();
    }
}

void BattleActorExport::OnDestroy() {
    m_BattleActor = nullptr;
    m_DisplayObjId = -1;
}

void BattleActorExport::OnActorDie() {
    m_BattleActor->GetBattle()->OnActorDie();
}

BattleExport* BattleActorExport::GetBattleExport() const {
    const Battle* battle = m_BattleActor ? m_BattleActor->GetBattle() : nullptr;
    return battle ? battle->GetBattleExport().get() : nullptr;
}

BattleTeamExport* BattleActorExport::GetBattleTeamExport() const {
    const BattleTeam* team = m_BattleActor ? m_BattleActor->GetBattleTeam() : nullptr;
    return team ? team->GetBattleTeamExport() : nullptr;
}

#define FORWARD(Type, Name, value)                                               \
    Type BattleActorExport::Name() const {                                       \
        return m_BattleActor ? static_cast<Type>(m_BattleActor->value) : Type{}; \
    }
FORWARD(int, GetObjectID, GetObjectID())
FORWARD(int, GetResID, GetResID())
FORWARD(int, GetLevel, GetLevel())
FORWARD(int, GetModelSkinID, GetModelSkinID())
FORWARD(BattleActorType, GetBattleActorType, GetActorType())
FORWARD(BattleActorSubType, GetActorSubType, GetActorSubType())
FORWARD(BattleTeamType, GetTeamType, GetTeamType())
FORWARD(LegionType, GetLegionType, GetLegionType())
FORWARD(MonsterLevel, GetMonsterLevel, GetMonsterLevel())
FORWARD(int, GetGoldMineIndex, GetGoldMineIndex())
FORWARD(bool, IsHero, IsHero())
FORWARD(bool, IsDogface, IsDogface())
FORWARD(bool, IsBuilding, IsBuilding())
FORWARD(bool, IsTower, IsTower())
FORWARD(bool, IsBase, IsBase())
FORWARD(bool, IsSummoned, IsSummoned())
FORWARD(bool, IsALive, IsALive())
FORWARD(bool, IsDead, IsDead())
FORWARD(LogicVector3, GetPosition, GetPosition())
FORWARD(LogicVector3, GetFaceDir, GetFaceDir())
FORWARD(ResActorMoveType, GetActorMoveType, GetActorMoveType())
FORWARD(int, GetMoveSpeed, GetActorAttrMgr()->GetMoveSpeed())
FORWARD(int, GetSkillEnergy, GetActorBlackboard()->GetSkillEnergy())
FORWARD(int, GetMaxSkillEnergy, GetMaxSkillEnergy())
FORWARD(int, GetDeadTime, GetDeadTime())
FORWARD(int, GetDeadDisplayTime, GetDeadDisplayTime())
FORWARD(bool, IsInDeBuff, IsInDeBuff())
FORWARD(bool, IsSkillBeforeRoll, GetAISystem()->IsSkillBeforeRoll())
FORWARD(bool, IsSkillAfterRoll, GetAISystem()->IsSkillAfterRoll())
FORWARD(bool, HasBevNodeRun, GetAISystem()->HasBevNodeRun())
#undef FORWARD

float BattleActorExport::GetMoveAnimSpeed() const {
    const int itsOwn = m_ActorDescString.baseMoveAniSpeed;
    const auto speed = static_cast<float>(GetAttr(ResAttrType::EN_ATTR_MOVE_SPEED));
    return speed / (itsOwn == 0 ? 120.0f : static_cast<float>(itsOwn));
}

ActorMoveType BattleActorExport::GetActorAgentMoveType() const {
    const ActorMoveAgent* agent = m_BattleActor ? m_BattleActor->GetActorMoveAgent() : nullptr;
    return agent ? agent->GetActorMoveType() : ActorMoveType::MAX;
}

int BattleActorExport::GetAttr(ResAttrType attrType) const {
    return m_BattleActor ? m_BattleActor->GetActorAttrMgr()->GetAttr(attrType) : 0;
}

bool BattleActorExport::HasBehaviorStatuRun(ActorBehaviorType type) const {
    return m_BattleActor && m_BattleActor->GetActorBehaviorMgr()->HasBehaviorStatuRun(type);
}

int BattleActorExport::GetBehavioAvatarResID() const {
    if (!m_BattleActor) return 0;
    return m_BattleActor->GetActorBehaviorMgr()
        ->GetBehaviorStatu<BehaviorStatusAvatar>(ActorBehaviorType::Avatar)
        ->GetAvatarResID();
}

BuffExport* BattleActorExport::GetBuffByGroupID(int groupID) const {
    const Buff* buff =
        m_BattleActor ? m_BattleActor->GetBuffMgr()->GetBuffByGroupID(groupID) : nullptr;
    return buff ? buff->GetBuffExport() : nullptr;
}

bool BattleActorExport::GetBuffCtrlEffect(BuffEffectType type) const {
    return m_BattleActor && m_BattleActor->GetBuffMgr()->GetBuffCtrlEffect(type);
}

void BattleActorExport::GetAllBuffDmgAbsorbValue(SkillDmgType type, int& allBuffRealDmgAbs,
                                                 int& allBuffTotalDmgAbs) const {
    allBuffRealDmgAbs = allBuffTotalDmgAbs = 0;
    if (m_BattleActor)
        m_BattleActor->GetBuffMgr()->GetAllBuffDmgAbsorbValue(type, allBuffRealDmgAbs,
                                                              allBuffTotalDmgAbs);
}

bool BattleActorExport::GetSkillAttkRollBuff(SkillAttkRollBuffType type) const {
    return m_BattleActor &&
           m_BattleActor->GetBuffMgr()->GetSkillAttkRollBuff()->GetBuffStatus(type);
}

Bev_SkillCastState BattleActorExport::GetAICastSkillState() const {
    return m_BattleActor ? m_BattleActor->GetAISystem()->GetCastSkillState()
                         : Bev_SkillCastState::BEVSKILL_CAST_FINISHED;
}
