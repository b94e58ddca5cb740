/*
 * Runs the capture of a battle's towers from the living units around them. OnInit makes one
 * WatchTowerRunConfig per configured tower, OnBattleCreateFinished assigns the owners, and
 * OnFixedUpdate drives the rest. A start step finds or creates the capture record of a tower, and
 * a progress step then moves its counters, both working from a Presence count. Normal towers keep
 * two counters of time still needed that add up to twice the capture time; skill towers keep two
 * counters that rise from zero and start a cooldown when one is full. Changes are passed on
 * through BattleWatchTowerExport.
 */
#include "battle/map/WatchTowerMgr.h"

#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamBuffStorage.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/actors/teams/TeamTypes.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleStatisticsMgr.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleWatchTowerExport.h"
#include "battle/map/MapConfig.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"

namespace {

// FinishSkillCapture puts this buff on the teams that oppose the legion that captured a scan
// tower.
constexpr int kScanBuff = 100013101;
constexpr int kScanBuffDelay = 2000;  ///< ms

/// The units around a tower. With several legions, the other fields describe the last one.
struct Presence {
    // 0 means that nobody is near, 1 that one legion is alone and may capture, and more than 1
    // that the tower is contested.
    int legions = 0;
    LegionType legion{};
    BattleTeamType team{};
    int group = 0;
};

// Compares squares, which needs no root. The square is taken in 64 bits because a range of 50000
// already gives 2500000000, more than an int holds.
bool IsNear(const BattleActor& actor, const LogicVector3& pos, int range) {
    return BattleUtils::GetPositionDistanceSq(actor.GetPosition(), pos, false) <=
           int64_t{range} * range;
}

// Stops at the first living unit in range, so a legion counts once however many units it has
// there. That unit's team and group stand for the whole legion, and the order of teams and groups
// decides which unit it is.
bool FindInLegion(const BattleLegion& legion, const LogicVector3& pos, int range,
                  Presence& presence) {
    for (const BattleTeam* team : legion.GetTeamList())
        for (int group = 0; group < 3; ++group)
            for (const BattleActor* actor :
                 team->GetBattleTeamGroup(static_cast<BattleTeamGroupType>(group))->GetActorList())
                if (!actor->IsDead() && IsNear(*actor, pos, range)) {
                    // The old count is read before the assignment replaces the other fields, so
                    // the count grows across legions while the rest describes the latest one.
                    presence = {presence.legions + 1, actor->GetLegionType(), team->GetTeamType(),
                                group};
                    return true;
                }
    return false;
}

// Does not stop at the first legion found, because callers must tell a lone legion from a contest.
Presence GetPresence(const Battle& battle, const LogicVector3& pos, int range) {
    Presence presence;
    for (const BattleLegion* legion : battle.GetLegionList())
        FindInLegion(*legion, pos, range, presence);
    return presence;
}

// Returns null when the battle has no such team.
BattleTeamGroup* GroupOf(const Battle& battle, BattleTeamType teamType, int group) {
    const BattleTeam* team = battle.GetTeam(teamType);
    return team ? team->GetBattleTeamGroup(static_cast<BattleTeamGroupType>(group)) : nullptr;
}

// Any legion other than LEGION_JUSTICE, neutral included, gives LEGION_JUSTICE.
LegionType Opponent(LegionType legion) {
    return legion == LegionType::LEGION_JUSTICE ? LegionType::LEGION_EVIL
                                                : LegionType::LEGION_JUSTICE;
}

// Returns a reference, so that callers can change the counter in place. The legion's enum value is
// the array index and must lie within the array. The counter is the time that this legion still
// needs, so a lower value means that it holds more of the tower.
int& CounterOf(CaptureWatchTowerInfo& info, LegionType legion) {
    return info.m_CaptureTimeDataArray[static_cast<size_t>(legion)];
}

/// Moves time from one legion's counter to its opponent's.
void Shift(CaptureWatchTowerInfo& info, LegionType from, int step) {
    // Both changes use the same step, which keeps the sum at twice m_TotalCaptureTime. With a
    // capture time of 5000, a neutral tower is 5000/5000, and one step of 100 makes it 4900/5100.
    CounterOf(info, from) -= step;
    CounterOf(info, Opponent(from)) += step;
}

/// Gives the whole tower to a legion: it needs no more time, and its opponent the full time.
void SetOwner(CaptureWatchTowerInfo& info, LegionType legion) {
    // Writes exact end values, which also drops what the last step overshot. RevertCapture and
    // StartCapture recognize a tower at rest by comparing with exactly these values.
    CounterOf(info, legion) = 0;
    CounterOf(info, Opponent(legion)) = 2 * info.m_TotalCaptureTime;
}

// Forgets who is capturing but keeps the counters, so the progress made so far is still there when
// a capture starts again.
void StopCapture(CaptureWatchTowerInfo& info) {
    info.m_CaptureTeamGroup = nullptr;
    info.m_CaptureLegionType = {};
    info.m_CaptureTeamType = {};
    info.m_Active = false;
}

// Takes a snapshot of the record as it is now, so call it after the counters and teams have been
// updated. Members that are not named here keep their defaults; AdvanceCapture and RevertCapture
// fill in some of them afterwards. Designated initializers must stay in the order in which the
// struct declares its members.
CaptureWatchTowerInfoValue ValueOf(const CaptureWatchTowerInfo& info, LegionType legion) {
    return {.m_LegionType = legion,
            .m_CaptureResultTeam = info.m_CaptureResultTeam,
            .m_CaptureTeamType = info.m_CaptureTeamType,
            .m_CaptureTimeDataArray = info.m_CaptureTimeDataArray,
            .m_WatchTowerParent = BattleActorExport::Of(info.m_WatchTowerParent),
            .m_SceneShowObj = BattleActorExport::Of(info.m_SceneShowObj),
            .m_WatchTowerPos = info.m_WatchTowerPos,
            .m_TotalCaptureTime = info.m_TotalCaptureTime,
            .m_CaptureSpeed = info.m_CaptureSpeed,
            .m_ReverseSpeed = info.m_ReverseSpeed,
            .m_CaptureRange = info.m_CaptureRange};
}

CaptureSkillWatchTowerInfoValue ValueOf(const CaptureSkillWatchTowerInfo& info) {
    return {.m_CaptureLegionType = info.m_CaptureLegionType,
            .m_CaptureTeamType = info.m_CaptureTeamType,
            .m_CaptureTimeJust = info.m_CaptureTimeJust,
            .m_CaptureTimeEvil = info.m_CaptureTimeEvil,
            .m_WatchTowerParent = BattleActorExport::Of(info.m_WatchTowerParent),
            .m_WatchTowerPos = info.m_WatchTowerPos,
            .m_TotalCaptureTime = info.m_TotalCaptureTime,
            .m_CaptureSpeed = info.m_CaptureSpeed,
            .m_ReverseSpeed = info.m_ReverseSpeed,
            .m_CaptureRange = info.m_CaptureRange,
            .m_OccupySucCallResId = info.m_OccupySucCallResId,
            .m_OccupySucCallCurvePathId = info.m_OccupySucCallCurvePathId};
}

// Leaves both counters alone: a contested skill tower pauses and does not lose its progress.
void StopCapture(CaptureSkillWatchTowerInfo& info) {
    info.m_CaptureTeamGroup = nullptr;
    info.m_CaptureLegionType = {};
    info.m_CaptureTeamType = {};
}

// Also drops the progress, for a tower that has been captured or has fallen back to nothing.
void ResetCapture(CaptureSkillWatchTowerInfo& info) {
    StopCapture(info);
    info.m_CaptureTimeJust = info.m_CaptureTimeEvil = 0;
}

// Finds a record by the identity of its tower unit. The list keeps ownership, so the result is
// valid only while the record stays in the list.
template <class Info>
Info* RecordOf(const TList<std::unique_ptr<Info>>& list, const BattleActor* tower) {
    for (const auto& info : list)
        if (info->m_WatchTowerParent == tower) return info.get();
    return nullptr;
}

/// Copies the tower's settings, for both kinds of record.
template <class Info>
void CopySettings(Info& info, const WatchTowerRunConfig& run) {
    // The configured self speed becomes the speed of capturing, and the enemy speed that of
    // reverting.
    info.m_WatchTowerPos = run.m_TowerPos;
    info.m_CaptureRange = run.m_CaptureRange;
    info.m_CaptureSpeed = run.m_SelfSpeed;
    info.m_ReverseSpeed = run.m_EnemySpeed;
    info.m_TotalCaptureTime = run.m_CostTime;
    info.m_OccupySucCallResId = run.m_OccupySucCallResId;
    info.m_OccupySucCallCurvePathId = run.m_OccupySucCallCurvePathId;
}

LogicVector3 PositionOf(const SpawnTransform& transform) {
    return {transform.stPosition.X, transform.stPosition.Y, transform.stPosition.Z};
}

}  // namespace

WatchTowerMgr::WatchTowerMgr() = default;
WatchTowerMgr::~WatchTowerMgr() = default;

// Must run before the other methods, as they use m_Battle and the export object without checking
// them.
void WatchTowerMgr::OnInit(Battle* battle) {
    m_Battle = battle;
    m_BattleWatchTowerExport = std::make_shared<BattleWatchTowerExport>();
    m_BattleWatchTowerExport->OnInit(this);
    const MobaPvpConfig* config = battle->GetMobaPvpConfig();
    // Without a config the loop does not run, and the battle simply has no towers.
    for (int i = 0; config && i < config->stNeutralConfig.chWatchTowerCnt; ++i) {
        const WatchTowerConfig& tower = config->stNeutralConfig.astWatchTowerList[i];
        auto run = std::make_unique<WatchTowerRunConfig>();
        // Keeps a pointer into the battle's config, which therefore has to outlive this entry.
        run->m_WatchTowerConfig = &tower;
        // Each tower starts out neutral. OnBattleCreateFinished changes those that belong to a
        // team.
        run->m_WatchTowerType = 1;
        run->m_CurTeam = run->m_OrgTeam = BattleTeamType::WHITE;
        run->m_CaptureState = WatchTowerState::WaitCapture;
        run->m_TowerPos = PositionOf(tower.stWatchTowerSpawnTransform);
        run->m_TowerFaceDir =
            MathUtils::AngleD4ToDir(tower.stWatchTowerSpawnTransform.stRotation.Y);
        run->m_SceneTowerObjPos = PositionOf(tower.stShowWatchTowerSpawnTransform);
        run->m_SceneTowerObjDir =
            MathUtils::AngleD4ToDir(tower.stShowWatchTowerSpawnTransform.stRotation.Y);
        run->m_TowerResID = tower.iWatchTowerResID;
        run->m_SceneObjResID = tower.iSceneShowWatchTowerID;
        run->m_SelfSpeed = tower.iSelfSpeed;
        run->m_EnemySpeed = tower.iEnemySpeed;
        run->m_CostTime = tower.iCostTime;
        run->m_CaptureRange = tower.iCaptureRange;
        run->m_SkillWatchTowerCD.Init(battle, tower.iOccupyInitCD, tower.iOccupyCD);
        run->m_OccupySucCallResId = tower.iOccupySucCallResId;
        run->m_OccupySucCallCurvePathId = tower.iOccupySucCallCurvePathId;
        m_WatchTowerPosConfig.Add(std::move(run));
    }
}

// Needs a preceding OnInit, since it calls the export object before letting it go. m_Battle is
// null afterwards, so no update may follow.
void WatchTowerMgr::OnUnInit() {
    m_WatchTowerPosConfig.Release();
    m_CaptureWatchTowerChatInfoList.Release();
    m_CaptureSkillWatchTowerChatInfoList.Release();
    m_BattleWatchTowerExport->OnUnInit();
    m_BattleWatchTowerExport.reset();
    m_Battle = nullptr;
}

// Runs once the teams exist, which OnInit cannot rely on for the owners.
void WatchTowerMgr::OnBattleCreateFinished() {
    for (const BattleTeam* team : m_Battle->GetTeamList()) {
        if (team->GetTeamType() == BattleTeamType::WHITE) continue;
        for (const auto& run : m_WatchTowerPosConfig) {
            // chTeamType counts from 1 and the spawn index from 0: the team with spawn index 0
            // gets the towers with chTeamType 1. A tower that matches no team stays neutral.
            if (run->m_WatchTowerConfig->chTeamType != team->GetSpawnIndex() + 1) continue;
            run->m_WatchTowerType = 0;
            run->m_CurTeam = run->m_OrgTeam = team->GetTeamType();
            run->m_CaptureState = WatchTowerState::TeamOwn;
        }
    }
}

// The order matters. Starting comes before progress, so a new capture already advances in the same
// update. Cooldowns are updated after the skill captures, so a tower whose cooldown ends now can
// be captured from the next update on. The export comes last and shows the cooldown as it is after
// this update.
void WatchTowerMgr::OnFixedUpdate(int delayTime) {
    SpawnTowers();
    for (const auto& run : m_WatchTowerPosConfig)
        if (run->m_BattleActor && !IsSkillWatchTower(run->m_TowerResID)) StartCapture(*run);
    for (const auto& capture : m_CaptureWatchTowerChatInfoList)
        if (capture->m_Active) Capture(*capture, delayTime);
    for (const auto& run : m_WatchTowerPosConfig)
        if (run->m_BattleActor && IsSkillWatchTower(run->m_TowerResID) &&
            !run->m_SkillWatchTowerCD.IsInCDing())
            StartSkillCapture(*run);
    for (const auto& capture : m_CaptureSkillWatchTowerChatInfoList)
        CaptureSkill(*capture, delayTime);
    for (const auto& run : m_WatchTowerPosConfig) run->m_SkillWatchTowerCD.Update();
    for (const auto& run : m_WatchTowerPosConfig) ShowSkillTower(*run);
}

/// Units for towers are not created yet: logs that once.
void WatchTowerMgr::SpawnTowers() {
    if (m_bSpawnWatchTower) return;
    m_bSpawnWatchTower = true;
    for (const auto& run : m_WatchTowerPosConfig)
        LogUtils::LogError("OnBattleCreateFinishedWatchTowerisnull{0}", run->m_TowerResID);
}

// Runs on each update and not only on a change, because the remaining cooldown it passes on keeps
// falling.
void WatchTowerMgr::ShowSkillTower(const WatchTowerRunConfig& run) const {
    if (!IsSkillWatchTower(run.m_TowerResID)) return;
    const SkillWatchTowerCD& rest = run.m_SkillWatchTowerCD;
    m_BattleWatchTowerExport->UpdateSkillWatchTowerExportData(
        run.m_BattleActor,
        rest.IsInCDing() ? SkillWatchTowerCaptureState::CaptureCding
                         : SkillWatchTowerCaptureState::WaitForCapture,
        rest.GetCD(), rest.GetLeftCD());
}

/// Updates the tower's state. Returns how often it has been captured if this captures it, else 0.
int WatchTowerMgr::UpdateCaptureState(const BattleActor* tower, WatchTowerState state,
                                      BattleTeamType team) {
    // An entry that already has this state and team is passed over and gives 0, so repeated
    // reports are harmless and m_OccupyCnt does not count one capture twice.
    for (const auto& run : m_WatchTowerPosConfig) {
        if (run->m_BattleActor != tower || (run->m_CaptureState == state && run->m_CurTeam == team))
            continue;
        run->m_CaptureState = state;
        run->m_CurTeam = team;
        return state == WatchTowerState::TeamOwn && team != BattleTeamType::WHITE
                   ? ++run->m_OccupyCnt
                   : 0;
    }
    return 0;
}

// Creates or redirects the record of a normal tower; the counters themselves are moved by Capture.
// It runs on each update, so it has to return early whenever nothing about the capturing side has
// changed.
void WatchTowerMgr::StartCapture(const WatchTowerRunConfig& run) {
    Presence presence = GetPresence(*m_Battle, run.m_TowerPos, run.m_CaptureRange);
    // Nothing starts during a contest. If a capture is already active, Capture sees the same
    // contest and stops it.
    if (presence.legions > 1) return;
    CaptureWatchTowerInfo* info = RecordOf(m_CaptureWatchTowerChatInfoList, run.m_BattleActor);
    if (presence.legions == 0) {  // a half-captured tower without units around it reverts
        if (!info) return;
        const int justice = CounterOf(*info, LegionType::LEGION_JUSTICE);
        const int evil = CounterOf(*info, LegionType::LEGION_EVIL);
        const int all = 2 * info->m_TotalCaptureTime;
        const bool isOwned = info->m_CaptureResultTeam != BattleTeamType::WHITE;
        // Already at rest: an owned tower has one counter at the full sum, a neutral one has equal
        // counters. With a capture time of 5000 these are 0/10000 and 5000/5000, while 3000/7000
        // still has to revert.
        if (isOwned ? justice == all || evil == all : justice == evil) return;
        // The present holder takes the place of the capturing side, and the record is made active
        // below, so that Capture goes on to call RevertCapture. This matters after a contest,
        // which leaves the record inactive with its counters part of the way.
        presence.team = info->m_CaptureResultTeam;
        presence.legion = isOwned ? info->m_CurCaptureLegionType : LegionType::LEGION_NEUTRAL;
    }
    // A legion that is already recorded as capturing is not started again, which would send the
    // export the same start on every update.
    if ((info && info->m_CaptureLegionType == presence.legion) || !m_Battle->GetTeam(presence.team))
        return;

    if (!info) {
        auto made = std::make_unique<CaptureWatchTowerInfo>();
        // The plain pointer stays valid after the move below, since only the ownership passes to
        // the list and the record stays where it is.
        info = made.get();
        CopySettings(*info, run);
        // Half of the full sum for each legion, which is the neutral middle.
        for (const BattleTeam* team : m_Battle->GetTeamList())
            if (team->GetLegionType() != LegionType::LEGION_NEUTRAL)
                CounterOf(*info, team->GetLegionType()) = info->m_TotalCaptureTime;
        m_CaptureWatchTowerChatInfoList.Add(std::move(made));
    }
    info->m_OrgTeam = run.m_OrgTeam;
    info->m_CaptureTeamGroup = GroupOf(*m_Battle, presence.team, presence.group);
    info->m_WatchTowerParent = run.m_BattleActor;
    info->m_SceneShowObj = run.m_ShowSceneObj;
    info->m_Active = true;
    info->m_CaptureLegionType = presence.legion;
    info->m_CaptureTeamType = presence.team;
    UpdateCaptureState(run.m_BattleActor, WatchTowerState::WaitCapture, presence.team);
    m_BattleWatchTowerExport->OnCaptureWTDataChange(ValueOf(*info, presence.legion), true, false,
                                                    false);
}

// Chooses by who is near: a contest stops the capture, an empty area reverts it, units of the
// holding team repair it, and others advance it. Steps are the elapsed time multiplied by a speed,
// so at speed 2 a counter of 5000 is used up in 2500 of update time.
void WatchTowerMgr::Capture(CaptureWatchTowerInfo& info, int delayTime) {
    const Presence presence = GetPresence(*m_Battle, info.m_WatchTowerPos, info.m_CaptureRange);
    if (presence.legions > 1) {
        StopCapture(info);
        UpdateCaptureState(info.m_WatchTowerParent, WatchTowerState::WaitCapture,
                           BattleTeamType::WHITE);
        m_BattleWatchTowerExport->OnCaptureWTDataChange(ValueOf(info, presence.legion), false,
                                                        false, true);
    } else if (presence.legions == 0) {
        RevertCapture(info, delayTime * info.m_ReverseSpeed);
    } else if (presence.team == info.m_CaptureResultTeam) {
        // The holder needs no more time, so there is nothing to win back.
        if (CounterOf(info, info.m_CaptureLegionType) < 1) return;
        Shift(info, info.m_CaptureLegionType, delayTime * info.m_CaptureSpeed);
        // Limiting both counters to the same range keeps their sum. With a capture time of 5000
        // and a step of 100, a holder at 50 gets -50/10050, which becomes 0/10000.
        for (const LegionType legion : {LegionType::LEGION_JUSTICE, LegionType::LEGION_EVIL})
            CounterOf(info, legion) =
                MathUtils::Clamp(CounterOf(info, legion), 0, 2 * info.m_TotalCaptureTime);
    } else {
        AdvanceCapture(info, presence.legion, delayTime * info.m_CaptureSpeed);
    }
}

// Takes time off the capturing legion's counter. An opponent's tower passes through neutral first:
// with a capture time of 5000 and a step of 100, the counter starts at 10000, reaches the middle
// after 50 updates and 0 after 100, and the next update captures the tower. From neutral it takes
// 51 updates.
void WatchTowerMgr::AdvanceCapture(CaptureWatchTowerInfo& info, LegionType legion, int step) {
    Shift(info, info.m_CaptureLegionType, step);
    const int left = CounterOf(info, info.m_CaptureLegionType);
    // True when this step reached or crossed the middle, where the former holder loses the tower.
    // It compares the values before and after the step, because a step need not land on the middle
    // exactly. From 5100 to 5000 it is true, and again from 5000 to 4900, where setting the same
    // values does no harm.
    if (left <= info.m_TotalCaptureTime && left + step >= info.m_TotalCaptureTime) {
        info.m_CaptureResultTeam = BattleTeamType::WHITE;
        UpdateCaptureState(info.m_WatchTowerParent, WatchTowerState::WaitCapture,
                           BattleTeamType::WHITE);
    }
    // Reaching exactly 0 is not enough; the capture ends once the counter is below it.
    if (left >= 0) return;

    info.m_Active = false;
    info.m_CaptureResultTeam = info.m_CaptureTeamType;
    // Save the former legion before the next line replaces it.
    info.m_LastCaptureLegionType = info.m_CurCaptureLegionType;
    info.m_CurCaptureLegionType = legion;
    SetOwner(info, info.m_CaptureLegionType);
    if (info.m_OrgTeam != info.m_CaptureTeamType)
        UpdateCaptureState(info.m_WatchTowerParent, WatchTowerState::TeamOwn,
                           info.m_CaptureTeamType);
    // Taken after SetOwner, so that the value carries the final counters and not the overshoot.
    CaptureWatchTowerInfoValue value = ValueOf(info, legion);
    value.m_LastCaptureLegionType = info.m_LastCaptureLegionType;
    value.m_CurrentCaptureLegionType = legion;
    value.m_OccupySucCallResId = info.m_OccupySucCallResId;
    value.m_OccupySucCallCurvePathId = info.m_OccupySucCallCurvePathId;
    value.m_PlayBornEffectCnt = 1;
    m_BattleWatchTowerExport->UpdateWatchTowerExportData(value);
    m_BattleWatchTowerExport->OnCaptureWTDataChange(value, true, true, false);
    m_Battle->GetBattleStatisticsMgr()->OnOccupyWatchToweruccess(info.m_CaptureTeamType);
}

/// Reverts an abandoned capture: an owned tower to its owner, any other to neutral.
void WatchTowerMgr::RevertCapture(CaptureWatchTowerInfo& info, int step) {
    // Call it only when nobody is near the tower. Each call moves the counters one step, and the
    // last one sets exact values and ends the capture.
    const int justice = CounterOf(info, LegionType::LEGION_JUSTICE);
    const int evil = CounterOf(info, LegionType::LEGION_EVIL);
    // needs more time, as it holds less of the tower
    const LegionType behind =
        justice >= evil ? LegionType::LEGION_JUSTICE : LegionType::LEGION_EVIL;
    if (info.m_CaptureResultTeam == BattleTeamType::WHITE) {
        if (justice == evil) return;
        // Goes back toward the middle. With a capture time of 5000, counters of 3000/7000 and a
        // step of 100, the larger one needs 20 updates to come down to 5000.
        Shift(info, behind, step);
        if (CounterOf(info, behind) > info.m_TotalCaptureTime) return;
        CounterOf(info, LegionType::LEGION_JUSTICE) = info.m_TotalCaptureTime;
        CounterOf(info, LegionType::LEGION_EVIL) = info.m_TotalCaptureTime;
        StopCapture(info);
        UpdateCaptureState(info.m_WatchTowerParent, WatchTowerState::WaitCapture,
                           BattleTeamType::WHITE);
        m_BattleWatchTowerExport->OnCaptureWTDataChange(ValueOf(info, {}), false, true, false);
        return;
    }
    // One counter at 0 means that the owner already has the whole tower.
    if (justice == 0 || evil == 0) return;
    // An owned tower has not crossed the middle, or AdvanceCapture would have made it neutral. The
    // owner is therefore the one with the smaller counter, the opponent of the one behind.
    const LegionType owner = Opponent(behind);
    Shift(info, owner, step);
    if (CounterOf(info, behind) < 2 * info.m_TotalCaptureTime) return;
    SetOwner(info, owner);
    info.m_Active = false;
    // The owner is recorded as the capturing side again, so StartCapture does nothing while only
    // its units are near and reacts when another legion comes.
    info.m_CaptureLegionType = info.m_CurCaptureLegionType;
    info.m_CaptureTeamType = info.m_CaptureResultTeam;
    UpdateCaptureState(info.m_WatchTowerParent, WatchTowerState::TeamOwn, info.m_CaptureResultTeam);
    CaptureWatchTowerInfoValue value = ValueOf(info, owner);
    value.m_CurrentCaptureLegionType = info.m_CurCaptureLegionType;
    if (info.m_LastCaptureLegionType != info.m_CurCaptureLegionType)
        value.m_LastCaptureLegionType = info.m_CurCaptureLegionType;
    value.m_PlayBornEffectCnt = 1;
    m_BattleWatchTowerExport->OnCaptureWTDataChange(value, true, true, false);
}

// The skill tower counterpart of StartCapture. It changes who is capturing but not the two
// counters, so a legion that takes over finds its opponent's progress and has to wear it down in
// CaptureSkill first.
void WatchTowerMgr::StartSkillCapture(const WatchTowerRunConfig& run) {
    const Presence presence = GetPresence(*m_Battle, run.m_TowerPos, run.m_CaptureRange);
    CaptureSkillWatchTowerInfo* info =
        RecordOf(m_CaptureSkillWatchTowerChatInfoList, run.m_BattleActor);
    if (presence.legions > 1 || (info && info->m_CaptureLegionType == presence.legion) ||
        !m_Battle->GetTeam(presence.team))
        return;
    if (!info) {
        m_CaptureSkillWatchTowerChatInfoList.Add(std::make_unique<CaptureSkillWatchTowerInfo>());
        info =
            m_CaptureSkillWatchTowerChatInfoList[m_CaptureSkillWatchTowerChatInfoList.Count() - 1]
                .get();
    }
    // Unlike for normal towers, the settings are copied at each start and not only when the record
    // is made.
    CopySettings(*info, run);
    info->m_OrgTeam = run.m_OrgTeam;
    info->m_CaptureTeamGroup = GroupOf(*m_Battle, presence.team, presence.group);
    info->m_WatchTowerParent = run.m_BattleActor;
    info->m_CaptureLegionType = presence.legion;
    info->m_CaptureTeamType = presence.team;
    m_BattleWatchTowerExport->OnCaptureWTDataChange(ValueOf(*info), false);
}

// Here the counters hold the time gained, the reverse of a normal tower: they start at 0 and rise
// toward m_TotalCaptureTime.
void WatchTowerMgr::CaptureSkill(CaptureSkillWatchTowerInfo& info, int delayTime) {
    // The record outlives a capture, so it has to be left alone until the cooldown has passed.
    if (IsWatchTowerInCding(info.m_WatchTowerParent)) return;
    const Presence presence = GetPresence(*m_Battle, info.m_WatchTowerPos, info.m_CaptureRange);
    const int step = delayTime * info.m_ReverseSpeed;
    if (presence.legions > 1) {
        // The counters are kept, so the contest only pauses the tower.
        StopCapture(info);
        m_BattleWatchTowerExport->OnCaptureWTDataChange(ValueOf(info), true);
        return;
    }
    int& justice = info.m_CaptureTimeJust;
    int& evil = info.m_CaptureTimeEvil;
    if (presence.legions == 0) {
        if (justice == 0 && evil == 0) return;
        for (int* counter : {&justice, &evil})
            if (*counter > 0) *counter -= step;
        // Waits until both are used up. The last step may take a counter below 0, which
        // ResetCapture corrects.
        if (justice > 0 || evil > 0) return;
        ResetCapture(info);
        m_BattleWatchTowerExport->OnCaptureWTDataChange(ValueOf(info), false);
        return;
    }
    if (presence.legion != LegionType::LEGION_NEUTRAL) {
        const bool isJustice = presence.legion == LegionType::LEGION_JUSTICE;
        int& own = isJustice ? justice : evil;
        int& other = isJustice ? evil : justice;
        // The opponent's progress has to go before the own counter may rise. With a step of 100,
        // an opponent at 250 falls to 150, then to 50; the third update sets it to 0 and already
        // adds 100 to the own counter.
        if (other > step) {
            other -= step;
            return;
        }
        other = 0;
        // The counter may go one step past the end before the capture is finished. With a capture
        // time of 5000 and a step of 100, it rises to 5100 in 51 updates, and the 52nd sets it to
        // 5000 and finishes.
        if (own < info.m_TotalCaptureTime + step) {
            own += step;
            return;
        }
        own = info.m_TotalCaptureTime;
    }
    FinishSkillCapture(info);
}

// The tower's subtype decides the reward. Needs a record with a tower unit, since the subtype is
// read from it without a check.
void WatchTowerMgr::FinishSkillCapture(CaptureSkillWatchTowerInfo& info) {
    const auto kind = static_cast<BattleActorSubType>(info.m_WatchTowerParent->GetActorSubType());
    if (kind == BattleActorSubType::SUBTYPE_WATCHTOWER_DRAGON) {
        m_BattleWatchTowerExport->OnDragonWatchTowerCapSuccess(ValueOf(info));
    } else if (kind == BattleActorSubType::SUBTYPE_WATCHTOWER_SCAN) {
        for (BattleTeam* team : m_Battle->GetTeamList())
            if (team->GetLegionType() == Opponent(info.m_CaptureLegionType))
                team->GetBattleTeamBuffStorage()->AddTeamBuff(
                    kScanBuff, 1, BattleTeamBuffTargetType::HER0ANDDOGFACE, kScanBuffDelay);
        m_BattleWatchTowerExport->OnScanWatchTowerCapSuccess(ValueOf(info));
    }
    // Only now, because the reward and the success messages above still need the capturing legion
    // and team that this clears.
    ResetCapture(info);
    // Starts the cooldown that makes OnFixedUpdate and CaptureSkill pass this tower over.
    if (WatchTowerRunConfig* run = GetOneWatchTowerRunConfig(info.m_WatchTowerParent))
        run->m_SkillWatchTowerCD.Play(m_Battle->GetBattleAccuTime());
    m_BattleWatchTowerExport->OnCaptureWTDataChange(ValueOf(info), false);
}

// A tower without a table row counts as a normal one, and the error is logged on each call.
bool WatchTowerMgr::IsSkillWatchTower(int iResID) const {
    const auto* row = BattleRowOf<ResMobaMonsterDescExport>(iResID);
    if (!row) {
        LogUtils::LogError("mobaMonsterDescisnull,id:{0}", iResID);
        return false;
    }
    return row->chActorSubType() == BattleActorSubType::SUBTYPE_WATCHTOWER_DRAGON ||
           row->chActorSubType() == BattleActorSubType::SUBTYPE_WATCHTOWER_SCAN;
}

// False also for a unit that is not a tower of this battle.
bool WatchTowerMgr::IsWatchTowerInCding(const BattleActor* battleActor) const {
    const WatchTowerRunConfig* run = GetOneWatchTowerRunConfig(battleActor);
    return run && run->m_SkillWatchTowerCD.IsInCDing();
}

WatchTowerRunConfig* WatchTowerMgr::GetOneWatchTowerRunConfig(
    const BattleActor* battleActor) const {
    // The null check keeps a null unit from matching an entry whose own unit is not set.
    for (const auto& run : m_WatchTowerPosConfig)
        if (battleActor && run->m_BattleActor == battleActor) return run.get();
    return nullptr;
}

// Gives the legion's counter, which is time multiplied by the capture speed. 0 means that the
// legion holds the whole tower, but also that no record has this scene object. The search runs
// backward, so of several matches the newest record counts.
int WatchTowerMgr::GetCaptureRemainTime(int sceneObjID, LegionType legionType) const {
    for (int i = m_CaptureWatchTowerChatInfoList.Count() - 1; i >= 0; --i) {
        CaptureWatchTowerInfo& info = *m_CaptureWatchTowerChatInfoList[i];
        if (info.m_SceneShowObj && info.m_SceneShowObj->GetObjectID() == sceneObjID)
            return CounterOf(info, legionType);
    }
    return 0;
}

/// Checks only as many towers as captures have been started.
bool WatchTowerMgr::GetNormalWatchTowerIDByTargetPosInVisionRadius(
    const LogicVector3& pos, int& sceneObjID, LogicVector3& watchTowerPos) const {
    // Cleared first, so that both outputs are defined when nothing is found.
    sceneObjID = 0;
    watchTowerPos = {};
    for (int i = 0; i < m_CaptureWatchTowerChatInfoList.Count(); ++i) {
        const WatchTowerRunConfig& run = *m_WatchTowerPosConfig[i];
        const auto* row = BattleRowOf<MonsterBaseAttrDescExport>(run.m_TowerResID);
        if (!row || !run.m_ShowSceneObj || IsSkillWatchTower(run.m_TowerResID)) continue;
        const int64_t vision = row->iVisionRadius();
        // Uses the vision radius from the tower's table row, not its capture range. The first
        // tower in range is returned, which need not be the nearest.
        if (BattleUtils::GetPositionDistanceSq(pos, run.m_TowerPos, false) > vision * vision)
            continue;
        sceneObjID = run.m_ShowSceneObj->GetObjectID();
        watchTowerPos = run.m_TowerPos;
        return true;
    }
    return false;
}

// Leaves both outputs unchanged when the battle lacks the original team, so the caller should set
// them beforehand.
void WatchTowerMgr::GetOrgData(const WatchTowerRunConfig& cfg, BattleTeamType& battleTeamType,
                               int& battleTeamGroupType) const {
    if (!m_Battle->GetTeam(cfg.m_OrgTeam)) return;
    battleTeamType = cfg.m_OrgTeam;
    battleTeamGroupType = 0;
}

/// Dead units count, too.
bool WatchTowerMgr::isBeValidArea(BattleTeamGroup* battleTeamGroup, const LogicVector3& towerPos,
                                  int captureRange) const {
    // The group must not be null, as it is used unchecked.
    for (const BattleActor* actor : battleTeamGroup->GetActorList())
        if (IsNear(*actor, towerPos, captureRange)) return true;
    return false;
}

// A length of 0 or less turns that cooldown off. The initial one counts from this call, the other
// from each Play.
void SkillWatchTowerCD::Init(Battle* battle, int initCd, int cd) {
    m_Battle = battle;
    m_SkillInitCD = initCd;
    m_SkillCD = cd;
    m_bNeedInitCD = m_bInInitCDing = initCd > 0;
    m_bNeedCD = cd > 0;
    m_InitTime = battle->GetBattleAccuTime();
}

// Without a cooldown length only the time is noted, and the tower can be captured again at once.
void SkillWatchTowerCD::Play(int time) {
    m_LastUsingTime = time;
    if (m_bNeedCD) m_bInCDing = true;
}

// Ends a cooldown only when more time than its length has passed. One of 60000 started at 10000 is
// still on at exactly 70000, with 0 left, and ends at the first update after that.
void SkillWatchTowerCD::Update() {
    const int now = m_Battle->GetBattleAccuTime();
    if (now - m_InitTime > m_SkillInitCD) m_bInInitCDing = false;
    if (now - m_LastUsingTime > m_SkillCD) m_bInCDing = false;
}

// The initial cooldown goes before the other. The result relies on flags that Update has brought
// up to the present time; ShowSkillTower reads it right after that, so it does not get a negative
// rest.
int SkillWatchTowerCD::GetLeftCD() const {
    const int now = m_Battle->GetBattleAccuTime();
    if (m_bInInitCDing) return m_SkillInitCD + m_InitTime - now;
    return m_bInCDing ? m_SkillCD + m_LastUsingTime - now : 0;
}

// Visits the start times and flags that change. The lengths are left out, as Init sets them once.
void SkillWatchTowerCD::State(StateVisitor& visit) const {
    visit("m_InitTime", m_InitTime);
    visit("m_LastUsingTime", m_LastUsingTime);
    visit("m_bInInitCDing", m_bInInitCDing);
    visit("m_bInCDing", m_bInCDing);
}

// Positions, speeds and the other settings that OnInit copies from the config are not visited.
void WatchTowerRunConfig::State(StateVisitor& visit) const {
    visit("m_CurTeam", m_CurTeam);
    visit("m_OrgTeam", m_OrgTeam);
    visit("m_CaptureState", m_CaptureState);
    visit("m_BattleActor", m_BattleActor);
    visit("m_ShowSceneObj", m_ShowSceneObj);
    visit("m_OccupyCnt", m_OccupyCnt);
    visit("m_SkillWatchTowerCD", m_SkillWatchTowerCD);
}

// Both counters and the teams are visited, but not the settings from CopySettings or the capturing
// group.
void CaptureWatchTowerInfo::State(StateVisitor& visit) const {
    visit("m_OrgTeam", m_OrgTeam);
    visit("m_CaptureTimeDataArray", m_CaptureTimeDataArray);
    visit("m_WatchTowerParent", m_WatchTowerParent);
    visit("m_SceneShowObj", m_SceneShowObj);
    visit("m_LastCaptureLegionType", m_LastCaptureLegionType);
    visit("m_CurCaptureLegionType", m_CurCaptureLegionType);
    visit("m_CaptureLegionType", m_CaptureLegionType);
    visit("m_CaptureTeamType", m_CaptureTeamType);
    visit("m_CaptureResultTeam", m_CaptureResultTeam);
    visit("m_Active", m_Active);
}

void CaptureSkillWatchTowerInfo::State(StateVisitor& visit) const {
    visit("m_CaptureTimeJust", m_CaptureTimeJust);
    visit("m_CaptureTimeEvil", m_CaptureTimeEvil);
    visit("m_WatchTowerParent", m_WatchTowerParent);
    visit("m_CaptureLegionType", m_CaptureLegionType);
    visit("m_CaptureTeamType", m_CaptureTeamType);
}

// Reaches the nested records through the three lists, so a new field that changes during the
// battle has to be added to the State method of its own type.
void WatchTowerMgr::State(StateVisitor& visit) const {
    visit("m_WatchTowerPosConfig", m_WatchTowerPosConfig);
    visit("m_CaptureWatchTowerChatInfoList", m_CaptureWatchTowerChatInfoList);
    visit("m_CaptureSkillWatchTowerChatInfoList", m_CaptureSkillWatchTowerChatInfoList);
    visit("m_bSpawnWatchTower", m_bSpawnWatchTower);
}
