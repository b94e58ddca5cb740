#pragma once

#include "battle/Fwd.h"
#include "battle/map/WatchTowerMgr.h"

/// A tower with a skill as screens see it.
struct CaptureSkillWatchTowerInfoExport {
    SkillWatchTowerCaptureState m_SkillWatchTowerCaptureState{};
    int m_CDTotleTime = 0;  ///< in ms, like the next
    int m_CDLeftTime = 0;
    int m_ObjectID = 0;
    BattleActorExport* m_BattleActor = nullptr;
};

/// Facade of a map's watch towers for screens. Keeps the latest reports, for screens that open
/// while the battle runs.
class BattleWatchTowerExport {
  public:
    void OnInit(WatchTowerMgr* watchTowerMgr) { m_WatchTowerMgr = watchTowerMgr; }
    void OnUnInit();

    void UpdateWatchTowerExportData(const CaptureWatchTowerInfoValue& data);
    void UpdateSkillWatchTowerExportData(const BattleActor* actor,
                                         SkillWatchTowerCaptureState state, int cdTime,
                                         int cdLeftTime);

    const TList<CaptureWatchTowerInfoValue>& GetTowerExportData() const {
        return m_WatchTowerrConfigExportList;
    }
    const TList<CaptureSkillWatchTowerInfoExport>& GetSkillTowerExportData() const {
        return m_SkillWatchTowerrConfigExportList;
    }
    /// False, with outputs unchanged, for a tower without a report.
    bool GetSkillWatchTowerState(int ObjID, SkillWatchTowerCaptureState& state, int& cdTotle,
                                 int& leftTime) const;
    bool GetWatchTowerShowSlider(int ObjID) const;
    /// When the viewer of a recorded battle changes sides, shows captured towers as the new side's.
    void OnChangeControlTeam(LegionType oldBattleTeam, LegionType newBattleTeam);

    void OnCaptureWTDataChange(const CaptureWatchTowerInfoValue& info, bool bShow, bool bSuccess,
                               bool bStop) const;
    void OnCaptureWTDataChange(const CaptureSkillWatchTowerInfoValue& info, bool bStop) const;
    void OnScanWatchTowerCapSuccess(const CaptureSkillWatchTowerInfoValue& info) const;
    void OnDragonWatchTowerCapSuccess(const CaptureSkillWatchTowerInfoValue& info) const;

  private:
    WatchTowerMgr* m_WatchTowerMgr = nullptr;
    TList<CaptureWatchTowerInfoValue> m_WatchTowerrConfigExportList;
    TList<CaptureSkillWatchTowerInfoExport> m_SkillWatchTowerrConfigExportList;
};
