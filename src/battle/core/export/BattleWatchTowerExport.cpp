/*
 * Keeps the latest report of each watch tower and passes capture events on to the display. Plain
 * towers and towers with a skill have separate lists; an update overwrites the entry with the same
 * key or appends a new one, so each tower has at most one entry. The event methods leave both
 * lists alone, so a change that later screens should see also needs an update call.
 */
#include "battle/core/export/BattleWatchTowerExport.h"

#include "battle/actors/BattleActor.h"
#include "battle/core/BattleDisplayUtils.h"

// Assigning a fresh object empties both lists and drops the manager, so slider queries give false
// until OnInit is called again.
void BattleWatchTowerExport::OnUnInit() {
    *this = {};
}

void BattleWatchTowerExport::UpdateWatchTowerExportData(const CaptureWatchTowerInfoValue& data) {
    for (CaptureWatchTowerInfoValue& view : m_WatchTowerrConfigExportList) {
        // The parent identifies a plain tower, so a repeated report replaces the old one in its
        // place and the list order stays stable.
        if (view.m_WatchTowerParent != data.m_WatchTowerParent) continue;
        view = data;
        return;
    }
    m_WatchTowerrConfigExportList.Add(data);
}

void BattleWatchTowerExport::UpdateSkillWatchTowerExportData(const BattleActor* actor,
                                                             SkillWatchTowerCaptureState state,
                                                             int cdTime, int cdLeftTime) {
    if (!actor) return;
    // The whole entry is built first, so an update replaces state, times and facade together and
    // never mixes two reports.
    const CaptureSkillWatchTowerInfoExport now{state, cdTime, cdLeftTime, actor->GetObjectID(),
                                               actor->GetBattleActorExport()};
    for (CaptureSkillWatchTowerInfoExport& view : m_SkillWatchTowerrConfigExportList) {
        if (view.m_ObjectID != now.m_ObjectID) continue;
        view = now;
        return;
    }
    m_SkillWatchTowerrConfigExportList.Add(now);
}

bool BattleWatchTowerExport::GetSkillWatchTowerState(int ObjID, SkillWatchTowerCaptureState& state,
                                                     int& cdTotle, int& leftTime) const {
    for (const CaptureSkillWatchTowerInfoExport& view : m_SkillWatchTowerrConfigExportList) {
        if (view.m_ObjectID != ObjID) continue;
        state = view.m_SkillWatchTowerCaptureState;
        cdTotle = view.m_CDTotleTime;
        leftTime = view.m_CDLeftTime;
        return true;
    }
    return false;
}

bool BattleWatchTowerExport::GetWatchTowerShowSlider(int ObjID) const {
    // This asks the manager's run configs and not the stored reports, so a tower can give true
    // before its first update.
    if (!m_WatchTowerMgr) return false;
    for (const auto& run : m_WatchTowerMgr->GetWatchTowerRunConfig())
        if (run->m_BattleActor && run->m_BattleActor->GetObjectID() == ObjID) return true;
    return false;
}

void BattleWatchTowerExport::OnChangeControlTeam(LegionType oldBattleTeam,
                                                 LegionType newBattleTeam) {
    // Both the last and the current side are rewritten, since either may name the old team. With
    // old A and new B, an entry with last A and current C becomes last B and current C.
    for (CaptureWatchTowerInfoValue& view : m_WatchTowerrConfigExportList)
        for (LegionType* side : {&view.m_LastCaptureLegionType, &view.m_CurrentCaptureLegionType})
            if (*side == oldBattleTeam) *side = newBattleTeam;
}

void BattleWatchTowerExport::OnCaptureWTDataChange(const CaptureWatchTowerInfoValue& info,
                                                   bool bShow, bool bSuccess, bool bStop) const {
    BattleDisplayUtils::GetBattleDispayEvent().OnCaptureWTDataChange(info, bShow, bSuccess, bStop);
}

void BattleWatchTowerExport::OnCaptureWTDataChange(const CaptureSkillWatchTowerInfoValue& info,
                                                   bool bStop) const {
    BattleDisplayUtils::GetBattleDispayEvent().OnCaptureWTDataChange(info, bStop);
}

void BattleWatchTowerExport::OnScanWatchTowerCapSuccess(
    const CaptureSkillWatchTowerInfoValue& info) const {
    BattleDisplayUtils::GetBattleDispayEvent().OnScanWatchTowerCapSuccess(info);
}

void BattleWatchTowerExport::OnDragonWatchTowerCapSuccess(
    const CaptureSkillWatchTowerInfoValue& info) const {
    BattleDisplayUtils::GetBattleDispayEvent().OnDragonWatchTowerCapSuccess(info);
}
