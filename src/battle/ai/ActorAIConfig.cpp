/*
 * Holds a team's settings for automatic behaviour and the rules for changing them. OnInit resets
 * everything to the defaults, then reads the follow distances from the settings table. Retreat
 * thresholds are stored per hero for player teams, while other teams share one value. OnInit must
 * run before GetRefudeMinHpValue, which reads the team.
 */
#include "battle/ai/ActorAIConfig.h"

#include "base/StateVisitor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/CombatConstants.h"

namespace {

constexpr int kMinRegion = 150000;
constexpr int kMaxRegion = 250000;
constexpr int kDefaultRefugePercent = 50;  ///< for heroes without a setting

}  // namespace

void ActorAIConfig::OnInit(BattleTeam* battleTeam, int /*chAiModeType*/) {
    *this = {};
    // Has to follow the reset above, which would set the pointer back to null.
    m_BattleTeam = battleTeam;
    const auto* row = BattleRowOf<ResBattleSettingDescExport>(
        static_cast<int>(BattleCongfigType::BATTLECONFIGTYPE_AIFLLOWPARAM));
    // Without the row the default distances of 40000 and 250000 stay in force.
    if (!row) {
        LogUtils::LogError("ResBattleSettingDesc is null: BATTLECONFIGTYPE_AIFLLOWPARAM");
        return;
    }
    m_FollowDistanceMin = row->GetParam(0);
    m_FollowDistanceMax = row->GetParam(1);
}

void ActorAIConfig::OnUnInit() {
    m_BattleTeam = nullptr;
    m_ActorRefudeSettings = {};
}

void ActorAIConfig::SetTeamGroupRegionMax(int val) {
    // Values outside the range move to its nearer end: 100000 becomes 150000, and 300000 becomes
    // 250000.
    m_TeamGroupRegionMax = MathUtils::Clamp(val, kMinRegion, kMaxRegion);
}

void ActorAIConfig::SetRefudeMinHpValue(int resId, int minHPPercent) {
    // The first pass looks for the hero's own entry, the second for an unused one, whose resId is
    // 0. Searching in this order keeps a hero from getting two entries. When all ten belong to
    // others, both passes find nothing and the call changes nothing.
    for (const int slotResId : {resId, 0})
        for (ActorRefudeSetting& setting : m_ActorRefudeSettings)
            if (setting.resId == slotResId) {
                setting = {resId, minHPPercent};
                return;
            }
}

int ActorAIConfig::GetRefudeMinHpValue(int resId) const {
    // The team pointer isn't checked, so don't call this after OnUnInit, which clears it.
    if (!m_BattleTeam->IsPlayer()) return m_RobotRefudeHpValue;
    for (const ActorRefudeSetting& setting : m_ActorRefudeSettings)
        if (setting.resId == resId) return setting.minHPPercent;
    return kDefaultRefugePercent;
}

void ActorAIConfig::State(StateVisitor& visit) const {
    visit("m_bCastSkillMutexReHp", m_bCastSkillMutexReHp);
    visit("m_TeamGroupRegionMax", m_TeamGroupRegionMax);
    visit("m_bAFloorNearActorFirst", m_bAFloorNearActorFirst);
    visit("m_AutoSkill", m_AutoSkill);
    visit("m_RobotRefudeHpValue", m_RobotRefudeHpValue);
    visit("m_RefugeMode", m_RefugeMode);
    visit("m_CureTargetPriority", m_CureTargetPriority);
    visit("BattleConFigtypeAFloorDistance", BattleConFigtypeAFloorDistance);
    // All ten entries are visited, used or not, so the number of visited values doesn't depend on
    // the settings.
    for (const ActorRefudeSetting& setting : m_ActorRefudeSettings) {
        visit("resId", setting.resId);
        visit("minHPPercent", setting.minHPPercent);
    }
}
