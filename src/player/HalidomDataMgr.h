#pragma once

#include <array>
#include <memory>
#include <vector>

#include "base/TMap.h"
#include "net_messages/EquipmentNames.h"
#include "player/EquipData.h"
#include "player/IPlayerData.h"
#include "tables/growth/Relics.h"

namespace MobaResDBMeta {
enum class SkillUnLockConditionType : int32_t;
}

/// A relic. The server names it by the row of its level, and so do its messages.
struct HalidomData {
    int halidomGroupID = 0;
    int curHalidomLevel = 0;
    MobaResDBMeta::SkillUnLockConditionType curUnLockType{};
    int curUnLockParam = 0;  // the level that opens it
    int maxLevel = 0;
    bool bUnLock = false;
    const ResHalidomUpgradeDescExport* curHalidomUpgradeDesc = nullptr;
    std::vector<const ResHalidomUpgradeDescExport*> allHalidomUpgradeDescs;
};

/// Relics. Each set wears one at most, and only the set in use counts.
class HalidomDataMgr : public IPlayerData {
  public:
    using Halidom = std::shared_ptr<HalidomData>;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;
    void OnClean() override;

    void OnC2sHalidomEquipReq(EquipCaseType equipCaseType, int halidomID);
    void OnC2sHalidomLevelUpReq(int halidomID);

    /// Of a row; -1, and an error in the log, when the table does not know it.
    static int GetHalidomGroupIDByID(int id);
    static int GetHalidomLevelByID(int id);

    /// None when there is no such relic.
    Halidom GetHalidomGroupUpgradeByGroupId(int groupId) const;
    const MOBA::TMap<int, Halidom>& GetHalidomGroupUpgradeDic() const { return m_HalidomDataDic; }
    /// None when the set wears none.
    Halidom GetEquipedHalidomDataByCaseType(EquipCaseType equipCaseType) const;
    /// Of the set in use; a number that no relic has when it wears none.
    int GetCurEquipedHalidomGroupID() const;

    /// What the player's level opens.
    void UpdateUnLockHalidoms();
    /// Another set comes into use. With `bInit` none was before.
    void SetCurEquipCaseType(EquipCaseType oldCaseType, EquipCaseType newCaseType, bool bInit);

  private:
    void OnS2cHalidomEquipResp(const proto::S2cHalidomEquipResp& rsp);
    void OnS2cHalidomLevelUpResp(const proto::S2cHalidomLevelUpResp& rsp);
    void UpGradeHalidomGroup(int halidomGroupId, int halidomLevel);
    /// The row of its present level, -1 for none.
    int GetEquipedHalidomID(EquipCaseType equipCaseType) const;

    std::array<int, 3> m_EquipHalidomGroupIDs{};
    MOBA::TMap<int, Halidom> m_HalidomDataDic;  // in the order of the table
};
