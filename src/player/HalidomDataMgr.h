#pragma once

#include <array>
#include <memory>
#include <vector>

#include "base/TMap.h"
#include "net_messages/EquipmentFwd.h"
#include "player/EquipData.h"
#include "player/IPlayerData.h"
#include "tables/growth/Relics.h"

namespace MobaResDBMeta {
enum class SkillUnLockConditionType : int32_t;
}

/// A relic. The server and its messages identify a relic by the table row of its current level.
struct HalidomData {
    int halidomGroupID = 0;
    int curHalidomLevel = 0;
    MobaResDBMeta::SkillUnLockConditionType curUnLockType{};
    int curUnLockParam = 0;  // the player level that unlocks it
    int maxLevel = 0;
    bool bUnLock = false;
    const ResHalidomUpgradeDescExport* curHalidomUpgradeDesc = nullptr;
    std::vector<const ResHalidomUpgradeDescExport*> allHalidomUpgradeDescs;
};

/// Relics. Each equipment set holds at most one, and only the current set's relic has an effect.
class HalidomDataMgr : public IPlayerData {
  public:
    using Halidom = std::shared_ptr<HalidomData>;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;
    void OnClean() override;

    void OnC2sHalidomEquipReq(EquipCaseType equipCaseType, int halidomID);
    void OnC2sHalidomLevelUpReq(int halidomID);

    /// The group and the level of a table row; -1, with an error in the log, for an unknown row.
    static int GetHalidomGroupIDByID(int id);
    static int GetHalidomLevelByID(int id);

    /// Null when there is no such relic.
    Halidom GetHalidomGroupUpgradeByGroupId(int groupId) const;
    const MOBA::TMap<int, Halidom>& GetHalidomGroupUpgradeDic() const { return m_HalidomDataDic; }
    /// Null when the set has no relic.
    Halidom GetEquipedHalidomDataByCaseType(EquipCaseType equipCaseType) const;
    /// The relic of the current set; when it has none, a number that matches no relic.
    int GetCurEquipedHalidomGroupID() const;

    /// Unlocks relics according to the player's level.
    void UpdateUnLockHalidoms();
    /// Switches sets. `bInit`: true at login, when there is no previous set.
    void SetCurEquipCaseType(EquipCaseType oldCaseType, EquipCaseType newCaseType, bool bInit);

  private:
    void OnS2cHalidomEquipResp(const proto::S2cHalidomEquipResp& rsp);
    void OnS2cHalidomLevelUpResp(const proto::S2cHalidomLevelUpResp& rsp);
    void UpGradeHalidomGroup(int halidomGroupId, int halidomLevel);
    /// The row of the relic's current level; -1 when the set has no relic.
    int GetEquipedHalidomID(EquipCaseType equipCaseType) const;

    std::array<int, 3> m_EquipHalidomGroupIDs{};
    MOBA::TMap<int, Halidom> m_HalidomDataDic;  // in table order
};
