/*
 * Heals a team's units near its recovery point by casting a skill from the point whenever it is
 * off cooldown. Init reads range, skill and stages from the battle settings. Each update first
 * applies the stages that are due, which change the skill's cooldown as the battle goes on, and
 * then looks for a unit to heal.
 */
#include "battle/actors/kinds/BattleActorRecoverPoint.h"

#include "base/StateVisitor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/skills/casts/CastTypes.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillTriggerParam.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/CombatConstants.h"

void BattleActorRecoverPoint::RecoverCdConfig::State(StateVisitor& visit) const {
    // The times are left out because Init reads them from the tables; only the flag changes during
    // the battle.
    visit("bActive", bActive);
}

void BattleActorRecoverPoint::State(StateVisitor& visit) const {
    BattleActor::State(visit);
    visit("m_RecoverCdConfigs", m_RecoverCdConfigs);
}

void BattleActorRecoverPoint::Init(BattleTeam* team, const ResActorCommonData& commonData,
                                   int iObjectID, int level, const LogicVector3& pos,
                                   const LogicVector3& dir, BattleActor* callerActor) {
    BattleActor::Init(team, commonData, iObjectID, level, pos, dir, callerActor);
    using enum BattleCongfigType;
    const auto setting = [](BattleCongfigType type) {
        return BattleRowOf<ResBattleSettingDescExport>(static_cast<int>(type));
    };
    if (const auto* row = setting(BATTLECONFIGTYPE_RESPAWNPOINT_RECOVER_RUNE)) {
        m_Distance = row->GetParam(0);
        m_SkillID = row->GetParam(1);
        m_ItemID = row->GetParam(2);
        m_AutoReleaseLine = row->GetParam(3);
        m_AutoReleaseCheckDistance = row->GetParam(4);
    }
    // Every scene type other than COMMON2V2 uses the 1v1 rows.
    const bool is2v2 = m_Battle->GetBattleSceneType() == BattleSceneType::BATTLESCENETYPE_COMMON2V2;
    const auto* startTimes =
        setting(is2v2 ? BATTLECONFIGTYPE_RECOVERTIME2V2 : BATTLECONFIGTYPE_RECOVERTIME1V1);
    const auto* cooldowns =
        setting(is2v2 ? BATTLECONFIGTYPE_RECOVERCD2V2 : BATTLECONFIGTYPE_RECOVERCD1V1);
    // Emptied first, so if a row is missing the stages keep a start time of 0, which
    // UpdateConfigCd ignores.
    m_RecoverCdConfigs = {};
    if (!startTimes || !cooldowns) return;
    // Start time and cooldown belong together by index: parameter 0 of both rows forms the first
    // stage.
    for (int i = 0; i < std::ssize(m_RecoverCdConfigs); ++i)
        m_RecoverCdConfigs[i] = {false, startTimes->GetParam(i), cooldowns->GetParam(i)};
}

void BattleActorRecoverPoint::OnFixedUpdate(int elaspedTime) {
    BattleActor::OnFixedUpdate(elaspedTime);
    // Runs before the heal, so a new cooldown is in place for a cast in the same update. Stages
    // also advance while the point is dead.
    UpdateConfigCd();
    if (IsALive()) Heal();
}

void BattleActorRecoverPoint::UpdateConfigCd() {
    const int now = m_Battle->GetBattleAccuTime();
    for (RecoverCdConfig& stage : m_RecoverCdConfigs) {
        // A stage starts once, on the first update later than its start time: 60000 is not yet due
        // at exactly 60000. If several fall due together, the last one in the array sets the
        // cooldown.
        if (stage.bActive || stage.startTime <= 0 || stage.startTime >= now) continue;
        stage.bActive = true;
        if (MobaSkill* skill = GetSkillByID(m_SkillID))
            skill->GetSkillCDData().SetRealSkillCD(stage.cdTime);
    }
}

void BattleActorRecoverPoint::Heal() {
    MobaSkill* skill = GetSkillByID(m_SkillID);
    if (!skill) return LogUtils::LogError("OnUseItemmobaSkillisnull,skillID:{0}", m_SkillID);
    if (skill->IsInCDing()) return;
    // One living hero or soldier within m_Distance is enough. The cast targets the point itself
    // and not the unit found, and the loop ends there, so there is at most one cast per update.
    for (const BattleActor* actor : m_Team->GetActorList()) {
        const BattleActorType kind = actor->GetActorType();
        if (!actor->IsALive() ||
            (kind != BattleActorType::DOGFACE && kind != BattleActorType::HERO) ||
            BattleUtils::GetBattleActorDistance(this, actor) > m_Distance)
            continue;
        SkillTriggerParam param;
        param.skillCastPos = GetPosition();
        param.targetActor = this;
        return skill->CastSkill(param, SkillInputCastType::AUTO);
    }
}
