/*
 * Turns kills into display events for hero streaks and dogface streaks, with thresholds read from
 * battle setting rows. OnInit must run first, as it looks up the rows and stores the battle whose
 * time the dogface streak needs. Hero streak counts come ready-made from the blackboard of the
 * killer's team, whereas the dogface streak is worked out here and kept in a record on that
 * blackboard. The outer system owns the inner one and passes kills on while it exists.
 */
#include "battle/core/BattleAuxSystem.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamBlackboard.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/protocol/ServerStates.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/CombatConstants.h"

namespace {

const ResBattleSettingDescExport* Setting(BattleCongfigType type, const char* errorMessage) {
    const auto* row = BattleRowOf<ResBattleSettingDescExport>(static_cast<int>(type));
    if (!row) LogUtils::LogError(errorMessage);
    return row;
}

// A missing row reads as 0. For dogface kills that means a time limit of 0, so the streak goes on
// only between kills at the same battle time.
int Param(const ResBattleSettingDescExport* row, int index) {
    return row ? row->GetParam(index) : 0;
}

}  // namespace

void BattleAuxGankSystem::State(StateVisitor& visit) const {
    visit("m_bFristBlood", m_bFristBlood);
}

void BattleAuxGankSystem::OnInit(Battle* battle) {
    using enum BattleCongfigType;
    m_Battle = battle;
    m_bFristBlood = false;
    m_ResGankKillSettingDesc =
        Setting(BATTLECONFIGTYPE_GANKKILLEVENTPARAM,
                "resBattleSettingDesc is null ID: BATTLECONFIGTYPE_GANKKILLEVENTPARAM");
    m_ResKillDogfaceSettingDesc =
        Setting(BATTLECONFIGTYPE_KILLDOGFACEEVENTPARAM,
                "resBattleSettingDesc is null ID: BATTLECONFIGTYPE_KILLDOGFACEEVENTPARAM");
    m_ResKillHeroSettingDesc =
        Setting(BATTLECONFIGTYPE_KILLHEROEVENTPARAM,
                "m_ResKillHeroSettingDesc is null ID: BATTLECONFIGTYPE_KILLHEROEVENTPARAM");
    m_ResBattleHurtHeroSettingDesc =
        Setting(BATTLECONFIGTYPE_HURTHEROEVENTPARAM,
                "m_ResKillHeroSettingDesc is null ID: BATTLECONFIGTYPE_HURTHEROEVENTPARAM");
}

// Assigning a fresh object clears the rows, the battle and the first-blood flag together. A kill
// reported afterwards stops at the null check in OnKillTarget.
void BattleAuxGankSystem::OnUnInit() {
    *this = {};
}

void BattleAuxGankSystem::OnKillTarget(BattleActor* killer, BattleActor* beKiller) {
    // This row also gates dogface kills, although their thresholds come from another row.
    if (!m_ResGankKillSettingDesc) return;
    // A hero killed by the WHITE team leaves first blood open for a later kill.
    if (killer->GetBattleTeam()->GetTeamType() == BattleTeamType::WHITE) return;
    if (beKiller->IsHero())
        AnnounceHeroKill(killer, beKiller);
    else if (beKiller->IsDogface())
        AnnounceDogfaceKill(killer, beKiller);
}

void BattleAuxGankSystem::AnnounceHeroKill(BattleActor* killer, BattleActor* beKiller) {
    using enum CSBattleGankKillEvent;
    BattleTeamBlackboard& team = *killer->GetBattleTeam()->GetTeamBlackboard();
    // First blood is reported with 1 and 1, whatever the team's counters hold.
    int streak = 1, series = 1;
    CSBattleGankKillEvent kind = CS_GANK_KILLEVENT_FIRST_BLOOD;
    if (m_bFristBlood) {
        streak = team.GetContinueKillHeroCnt();
        series = team.GetSerieKillHeroCnt();
        const int legendary = Param(m_ResGankKillSettingDesc, 2);
        // The two exact matches are tested before the open-ended one. With parameters 3, 5 and 8,
        // a streak of 3 is dominating, 5 is unstoppable, 8 or more is legendary, and 2, 4, 6 and 7
        // are plain kills.
        if (streak == Param(m_ResGankKillSettingDesc, 0))
            kind = CS_GANK_KILLEVENT_DOMINATING;
        else if (streak == Param(m_ResGankKillSettingDesc, 1))
            kind = CS_GANK_KILLEVENT_UNSTOPPABLE;
        else if (streak >= legendary)
            kind = CS_GANK_KILLEVENT_LEGENDARY;
        else
            kind = CS_GANK_KILLEVENT_KILLENEMYHERO;
        // Equality counts a streak when it reaches the threshold: with 8, the kills at 9 and 10
        // are still announced as legendary but not counted again.
        if (kind == CS_GANK_KILLEVENT_LEGENDARY && streak == legendary) team.AddLegendaryCnt();
    }
    m_bFristBlood = true;
    BattleDisplayUtils::GetBattleDispayEvent().OnBattleGankEvent(
        killer->GetBattleActorExport(), beKiller->GetBattleActorExport(), kind, streak, series);
}

void BattleAuxGankSystem::AnnounceDogfaceKill(BattleActor* killer, BattleActor* beKiller) {
    TeamKillActorRecord& record =
        *killer->GetBattleTeam()->GetTeamBlackboard()->GetTeamKillActorRecord();
    const int now = m_Battle->GetBattleAccuTime();
    // The gap is measured from the previous dogface kill, not from the start of the streak, and
    // the limit itself still counts. With a limit of 1000, kills at 5000, 6000 and 6900 give 1, 2
    // and 3, and one at 7901 starts again at 1.
    if (now - record.lastKillDogfaceTime > Param(m_ResKillDogfaceSettingDesc, 1)) {
        record.curContinueKillDogfaceCnt = 1;
    } else {
        ++record.curContinueKillDogfaceCnt;
        // Tested only after an increment, so a streak adds to this counter once, on reaching the
        // threshold.
        if (record.curContinueKillDogfaceCnt == Param(m_ResKillDogfaceSettingDesc, 0))
            ++record.killDogfaceSarquinCnt;
    }
    record.lastKillDogfaceTime = now;
    BattleDisplayUtils::GetBattleDispayEvent().OnBatteKillDogfaceEvent(
        killer->GetBattleActorExport(), beKiller->GetBattleActorExport(),
        record.curContinueKillDogfaceCnt);
}

int BattleAuxGankSystem::GetKillHeroTimeSetting() const {
    return Param(m_ResKillHeroSettingDesc, 0);
}

int BattleAuxGankSystem::GetHurtHeroTimeSetting() const {
    return Param(m_ResBattleHurtHeroSettingDesc, 1);
}

void BattleAuxSystem::State(StateVisitor& visit) const {
    visit("m_BattleAuxGankSystem", m_BattleAuxGankSystem);
}

void BattleAuxSystem::OnInit(Battle* battle) {
    m_BattleAuxGankSystem = std::make_unique<BattleAuxGankSystem>();
    m_BattleAuxGankSystem->OnInit(battle);
}

void BattleAuxSystem::OnUnInit() {
    m_BattleAuxGankSystem.reset();
}

void BattleAuxSystem::OnKillTarget(BattleActor* killer, BattleActor* behiter) {
    // Kills reported before OnInit or after OnUnInit are dropped.
    if (m_BattleAuxGankSystem) m_BattleAuxGankSystem->OnKillTarget(killer, behiter);
}
