#pragma once

#include <memory>
#include <vector>

#include "base/TMap.h"
#include "net_messages/EquipmentFwd.h"
#include "net_messages/PlayerDataFwd.h"
#include "player/IPlayerData.h"
#include "tables/growth/SkillUpgrades.h"

/// A skill of the keeper or of the wall, and its current level.
struct SkillGroupUpgradeData {
    MobaResDBMeta::SystemSkillType skillType{};
    int skillGroupID = 0;
    int curSkillLevel = 0;
    MobaResDBMeta::SkillUnLockConditionType curSkillUnLockType{};
    int curSkillUnLockParam = 0;  // the level that unlocks it
    int maxSkillLevel = 0;
    bool bUnLock = false;
    const ResSkillUpgradeDescExport* curSkillUpgradeDesc = nullptr;  // also the next level's price
    std::vector<const ResSkillUpgradeDescExport*> allSkillUpgradeDescs;
};

/// The skills that the player can unlock and upgrade.
class SkillUpgradeDataMgr : public IPlayerData {
  public:
    using SkillGroup = std::shared_ptr<SkillGroupUpgradeData>;
    using SystemSkillType = MobaResDBMeta::SystemSkillType;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;
    void OnClean() override { m_SkillGroupUpgradeDataDic.Clear(); }

    /// Null when there is no such group.
    SkillGroup GetSkillGroupUpgradeByGroupId(int groupId) const;
    const MOBA::TMap<int, SkillGroup>& GetSkillGroupUpgradeDic() const {
        return m_SkillGroupUpgradeDataDic;
    }
    /// Appends the skills of one type.
    void GetSkillGroupUpgrades(SystemSkillType skillType, std::vector<SkillGroup>& list) const;
    const ResSkillUpgradeDescExport* GetSkillGroupUpgradeDesc(int groupId, int lv) const;
    static int GetMaxSkillLvByGroup(int skillGroupId);

    /// Unlocks skills according to the levels of the player and the wall. With `bTips`, announces
    /// those that the player's level has just unlocked.
    void UpdateUnLockSkills(bool bTips);
    void PlaySkillUpTips(const SkillGroupUpgradeData& data) const;

    /// Upgrades a skill, or tells the player why it cannot be upgraded.
    bool OnClickSkillUp(int skillGroup);
    void OnC2sSkillUpReq(int skillGroup);

    bool IsCanSkillUpgrade(const SkillGroupUpgradeData& data) const;
    /// True when any skill of this type can be upgraded.
    bool IsCanSkillUpgrade(SystemSkillType skillType) const;

  private:
    void OnS2cSkillUpResp(const proto::S2cSkillUpResp& rsp);
    void OnInitAllSkillGroupInfos(const proto::PlayerData& data);
    void UpGradeSkillGroup(int skillGroupId, int skillLv);

    MOBA::TMap<int, SkillGroup> m_SkillGroupUpgradeDataDic;  // in table order
};
