#pragma once

#include <memory>
#include <vector>

#include "base/TMap.h"
#include "net_messages/EquipmentNames.h"
#include "net_messages/PlayerDataNames.h"
#include "player/IPlayerData.h"
#include "tables/growth/SkillUpgrades.h"

/// A skill of the keeper or of the wall, and how far the player has raised it.
struct SkillGroupUpgradeData {
    MobaResDBMeta::SystemSkillType skillType{};
    int skillGroupID = 0;
    int curSkillLevel = 0;
    MobaResDBMeta::SkillUnLockConditionType curSkillUnLockType{};
    int curSkillUnLockParam = 0;  // the level that opens it
    int maxSkillLevel = 0;
    bool bUnLock = false;
    const ResSkillUpgradeDescExport* curSkillUpgradeDesc = nullptr;  // also the next level's price
    std::vector<const ResSkillUpgradeDescExport*> allSkillUpgradeDescs;
};

class SkillUpgradeDataMgr : public IPlayerData {
  public:
    using SkillGroup = std::shared_ptr<SkillGroupUpgradeData>;
    using SystemSkillType = MobaResDBMeta::SystemSkillType;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;
    void OnClean() override { m_SkillGroupUpgradeDataDic.Clear(); }

    /// None when there is no such group.
    SkillGroup GetSkillGroupUpgradeByGroupId(int groupId) const;
    const MOBA::TMap<int, SkillGroup>& GetSkillGroupUpgradeDic() const {
        return m_SkillGroupUpgradeDataDic;
    }
    /// Appends those of a type.
    void GetSkillGroupUpgrades(SystemSkillType skillType, std::vector<SkillGroup>& list) const;
    const ResSkillUpgradeDescExport* GetSkillGroupUpgradeDesc(int groupId, int lv) const;
    static int GetMaxSkillLvByGroup(int skillGroupId);

    /// What the levels of the player and of his wall open. With `bTips` he is told of new ones.
    void UpdateUnLockSkills(bool bTips);
    void PlaySkillUpTips(const SkillGroupUpgradeData& data) const;

    /// Raises a skill, or tells the player why he can't.
    bool OnClickSkillUp(int skillGroup);
    void OnC2sSkillUpReq(int skillGroup);

    bool IsCanSkillUpgrade(const SkillGroupUpgradeData& data) const;
    /// One of that type can be raised.
    bool IsCanSkillUpgrade(SystemSkillType skillType) const;

  private:
    void OnS2cSkillUpResp(const proto::S2cSkillUpResp& rsp);
    void OnInitAllSkillGroupInfos(const proto::PlayerData& data);
    void UpGradeSkillGroup(int skillGroupId, int skillLv);

    MOBA::TMap<int, SkillGroup> m_SkillGroupUpgradeDataDic;  // in the order of the table
};
