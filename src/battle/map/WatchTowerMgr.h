/*
 * Holds the state of the towers on a battle map that legions can capture, and declares the manager
 * that runs the captures. A run configuration describes a tower and carries its skill cooldown. A
 * capture has a record of its own, in one list for normal towers and in another for towers with a
 * skill, with position, speeds, range and total time held in the record itself. Separate value
 * types carry that state to the display. The manager owns configurations and records through
 * unique pointers, while the battle, actors and team groups are referenced by plain pointers.
 */
#pragma once

#include <array>
#include <memory>

#include "battle/Fwd.h"
#include "battle/map/PopulationTypes.h"

/// The cooldown of a tower with a skill, from the start and after each capture. Times are in ms.
class SkillWatchTowerCD {
  public:
    // A fresh object has no battle and two lengths of 0, and this call supplies all three, so it
    // comes before Play and Update.
    void Init(Battle* battle, int initCd, int cd);
    void Play(int time);
    void Update();
    // The first wait and the later ones have separate flags because GetCD must know which length
    // applies; for this question they count the same.
    bool IsInCDing() const { return m_bInInitCDing || m_bInCDing; }
    // Gives the full length, not what is left of it. With lengths of 60000 and 30000 it returns
    // 60000 during the first wait and 30000 at other times, even when no cooldown is running.
    int GetCD() const { return m_bInInitCDing ? m_SkillInitCD : m_SkillCD; }
    int GetLeftCD() const;

    void State(StateVisitor& visit) const;

  private:
    Battle* m_Battle = nullptr;
    int m_SkillInitCD = 0;
    int m_SkillCD = 0;
    int m_InitTime = 0;
    int m_LastUsingTime = 0;
    bool m_bNeedInitCD = false;
    bool m_bNeedCD = false;
    bool m_bInInitCDing = false;
    bool m_bInCDing = false;
};

/// A tower from the map's configuration.
struct WatchTowerRunConfig {
    const WatchTowerConfig* m_WatchTowerConfig = nullptr;
    BattleTeamType m_CurTeam{};
    BattleTeamType m_OrgTeam{};
    WatchTowerState m_CaptureState{};
    // The struct has no destructor, so destroying it leaves both actors alone; they must outlive
    // every use made through these pointers.
    BattleActor* m_BattleActor = nullptr;
    BattleActor* m_ShowSceneObj = nullptr;
    LogicVector3 m_TowerPos;
    LogicVector3 m_TowerFaceDir;
    LogicVector3 m_SceneTowerObjPos;
    LogicVector3 m_SceneTowerObjDir;
    int8_t m_WatchTowerType = 0;
    int m_OccupyCnt = 0;
    int m_TowerResID = 0;
    int m_SceneObjResID = 0;
    int m_SelfSpeed = 0;
    int m_EnemySpeed = 0;
    int m_CostTime = 0;
    int m_CaptureRange = 0;
    // Held by value: a copy of the struct gets a cooldown that no longer follows the tower's, so
    // pass the struct by pointer or reference where the cooldown matters.
    SkillWatchTowerCD m_SkillWatchTowerCD;
    int m_OccupySucCallResId = 0;
    int m_OccupySucCallCurvePathId = 0;

    LogicVector3 GetTowerPos() const { return m_TowerPos; }
    void State(StateVisitor& visit) const;
};

/// A normal tower whose capture has begun. Each legion's counter is the time that it still needs:
/// m_TotalCaptureTime on a fresh tower, 0 for the owner, 2 * m_TotalCaptureTime for its opponent.
struct CaptureWatchTowerInfo {
    BattleTeamType m_OrgTeam{};
    // With a total of 5000, two legions start at 5000 each; after a capture the owner stands at 0
    // and the opponent at 10000. The pair adds up to twice the total in both states.
    std::array<int, 3> m_CaptureTimeDataArray{};  ///< by LegionType
    // A team value serves directly as the index, so it must lie between 0 and 6.
    std::array<BattleActor*, 7> m_TeamSpyObj{};   ///< by BattleTeamType
    BattleActor* m_WatchTowerParent = nullptr;
    BattleActor* m_SceneShowObj = nullptr;
    LegionType m_LastCaptureLegionType{};
    LegionType m_CurCaptureLegionType{};
    LegionType m_CaptureLegionType{};
    BattleTeamType m_CaptureTeamType{};
    BattleTeamType m_CaptureResultTeam{};  ///< the owner
    BattleTeamGroup* m_CaptureTeamGroup = nullptr;
    LogicVector3 m_WatchTowerPos;
    int m_TotalCaptureTime = 0;
    int m_CaptureSpeed = 0;
    int m_ReverseSpeed = 0;
    int m_CaptureRange = 0;
    bool m_Active = false;
    int m_OccupySucCallResId = 0;
    int m_OccupySucCallCurvePathId = 0;

    void State(StateVisitor& visit) const;
};

/// A tower with a skill whose capture has begun.
struct CaptureSkillWatchTowerInfo {
    BattleTeamType m_OrgTeam{};
    // Two named counters take the place of the array in CaptureWatchTowerInfo, so code must pick
    // the field by legion instead of indexing.
    int m_CaptureTimeJust = 0;
    int m_CaptureTimeEvil = 0;
    BattleActor* m_WatchTowerParent = nullptr;
    LegionType m_CaptureLegionType{};
    BattleTeamType m_CaptureTeamType{};
    BattleTeamGroup* m_CaptureTeamGroup = nullptr;
    LogicVector3 m_WatchTowerPos;
    int m_TotalCaptureTime = 0;
    int m_CaptureSpeed = 0;
    int m_ReverseSpeed = 0;
    int m_CaptureRange = 0;
    int m_OccupySucCallResId = 0;
    int m_OccupySucCallCurvePathId = 0;

    void State(StateVisitor& visit) const;
};

/// What the display receives about a normal tower.
struct CaptureWatchTowerInfoValue {
    LegionType m_LastCaptureLegionType{};
    LegionType m_CurrentCaptureLegionType{};
    LegionType m_LegionType{};
    BattleTeamType m_CaptureResultTeam{};
    BattleTeamType m_CaptureTeamType{};
    // Copied by value, so the display keeps these numbers until it is sent a new value, whatever
    // happens to the record meanwhile.
    std::array<int, 3> m_CaptureTimeDataArray{};
    // An export pointer, where the record holds a BattleActor; this field and the next need a
    // conversion and not a plain copy.
    BattleActorExport* m_WatchTowerParent = nullptr;
    BattleActorExport* m_SceneShowObj = nullptr;
    LogicVector3 m_WatchTowerPos;
    int m_TotalCaptureTime = 0;
    int m_CaptureSpeed = 0;
    int m_ReverseSpeed = 0;
    int m_CaptureRange = 0;
    int m_OccupySucCallResId = 0;
    int m_OccupySucCallCurvePathId = 0;
    // CaptureWatchTowerInfo has no such field, so whoever fills this value must take the count
    // from elsewhere.
    int m_PlayBornEffectCnt = 0;
};

/// What the display receives about a tower with a skill.
struct CaptureSkillWatchTowerInfoValue {
    LegionType m_CaptureLegionType{};
    BattleTeamType m_CaptureTeamType{};
    int m_CaptureTimeJust = 0;
    int m_CaptureTimeEvil = 0;
    BattleActorExport* m_WatchTowerParent = nullptr;
    LogicVector3 m_WatchTowerPos;
    int m_TotalCaptureTime = 0;
    int m_CaptureSpeed = 0;
    int m_ReverseSpeed = 0;
    int m_CaptureRange = 0;
    int m_OccupySucCallResId = 0;
    int m_OccupySucCallCurvePathId = 0;
    // Not part of CaptureSkillWatchTowerInfo either; it has to be supplied in addition to the
    // copied fields.
    SkillWatchTowerCaptureState m_SkillWatchTowerCaptureState{};
};

/// Towers that a legion captures while no other legion is near. Their units are not created yet,
/// and without its unit a tower cannot be captured.
class WatchTowerMgr {
  public:
    WatchTowerMgr();
    ~WatchTowerMgr();

    void OnInit(Battle* battle);
    void OnUnInit();
    void OnBattleCreateFinished();
    void OnFixedUpdate(int delayTime);

    bool IsSkillWatchTower(int iResID) const;
    bool IsWatchTowerInCding(const BattleActor* battleActor) const;
    // The method is const but its result can be modified. The manager keeps ownership: the pointer
    // survives growth of the list, because the entries are allocated one by one, and ends with its
    // entry.
    WatchTowerRunConfig* GetOneWatchTowerRunConfig(const BattleActor* battleActor) const;
    const TList<std::unique_ptr<WatchTowerRunConfig>>& GetWatchTowerRunConfig() const {
        return m_WatchTowerPosConfig;
    }
    const TList<std::unique_ptr<CaptureWatchTowerInfo>>& GetCaptureWatchTowerInfoList() const {
        return m_CaptureWatchTowerChatInfoList;
    }
    // Does not share ownership, so the pointer must not be kept beyond the life of the export
    // object; it is null while none is set.
    BattleWatchTowerExport* GetBattleWatchTowerExport() const {
        return m_BattleWatchTowerExport.get();
    }
    int GetCaptureRemainTime(int sceneObjID, LegionType legionType) const;
    bool GetNormalWatchTowerIDByTargetPosInVisionRadius(const LogicVector3& pos, int& sceneObjID,
                                                        LogicVector3& watchTowerPos) const;
    void GetOrgData(const WatchTowerRunConfig& cfg, BattleTeamType& battleTeamType,
                    int& battleTeamGroupType) const;
    bool isBeValidArea(BattleTeamGroup* battleTeamGroup, const LogicVector3& towerPos,
                       int captureRange) const;

    void State(StateVisitor& visit) const;

  private:
    void SpawnTowers();
    void ShowSkillTower(const WatchTowerRunConfig& run) const;
    int UpdateCaptureState(const BattleActor* tower, WatchTowerState state, BattleTeamType team);
    void StartCapture(const WatchTowerRunConfig& run);
    void Capture(CaptureWatchTowerInfo& info, int delayTime);
    void AdvanceCapture(CaptureWatchTowerInfo& info, LegionType legion, int step);
    void RevertCapture(CaptureWatchTowerInfo& info, int step);
    void StartSkillCapture(const WatchTowerRunConfig& run);
    void CaptureSkill(CaptureSkillWatchTowerInfo& info, int delayTime);
    void FinishSkillCapture(CaptureSkillWatchTowerInfo& info);

    Battle* m_Battle = nullptr;
    std::shared_ptr<BattleWatchTowerExport> m_BattleWatchTowerExport;
    TList<std::unique_ptr<WatchTowerRunConfig>> m_WatchTowerPosConfig;
    TList<std::unique_ptr<CaptureWatchTowerInfo>> m_CaptureWatchTowerChatInfoList;
    TList<std::unique_ptr<CaptureSkillWatchTowerInfo>> m_CaptureSkillWatchTowerChatInfoList;
    bool m_bSpawnWatchTower = false;
};
