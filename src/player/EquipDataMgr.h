#pragma once

#include <array>
#include <string>
#include <vector>

#include "base/TMap.h"
#include "net_messages/EquipmentFwd.h"
#include "net_messages/PlayerDataFwd.h"
#include "net_messages/SharedFwd.h"
#include "player/EquipData.h"
#include "player/IPlayerData.h"

/// Whether a piece of gear can be upgraded.
enum class EquipUpgradeCode : int32_t {
    CODE_ERROR = 0,
    CODE_NOMONEY = 1,
    CODE_NOITEM = 2,
    CODE_MAXLV = 3,
    CODE_SUCCESS = 4
};

/// Whether a gem can be set into a piece of gear, and how.
enum class EquipGemCode : int32_t {
    CODE_FAIL = 0,
    CODE_LUCK = 1,
    CODE_HASEQUIP_SAMEEFFECT_AND_HIGHTLV_GM = 2,  // the piece already has an equal or better gem
    CODE_AUTO_USE = 3,
    CODE_HANDLE_USE = 4,  // the player chooses the gem to replace
    CODE_NOENOUGH_LEVEL = 5
};

/// The player's six pieces of gear, their gems, and the three sets to switch between.
class EquipDataMgr : public IPlayerData {
  public:
    static constexpr int MaxEquipCaseCnt = 3;
    static constexpr int MaxEquipCnt = 6;
    static constexpr int MaxEquipSoltCnt = 6;  // gem slots in each piece

    using EquipType = MobaResDBMeta::EquipType;
    using Gem = std::shared_ptr<GemData>;
    using Gems = std::vector<Gem>;
    using EquipPage = std::array<EquipData, MaxEquipCnt>;  // by EquipType

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;
    void OnClean() override;

    // --- requests; a repeated tap does nothing while the same request is pending ---
    void OnC2sLockGemReq(int gemObjId, bool lockState);
    void OnC2sUseGemReq(int equip_page, int equip_slot, int gemObjId);
    void OnC2sUnloadGemReq(int equip_type, int equip_page, int equip_slot);
    void OnC2sGemUpOfAllReq(std::vector<int> gemObjIds);
    void OnC2sEquipIndexReq(int caseType);
    void OnC2sEquipUpReq(int equip_type);
    void OnC2sEquipUpReq();  // all pieces
    void OnC2sGemWashReq(int gemObjId);

    // --- the sets ---
    EquipCaseType GetCurEquipCaseType() const { return m_curEquipCaseType; }
    /// `bInit`: true at login, when there is no previous set.
    void SetCurEquipCaseType(EquipCaseType caseType, bool bInit);
    /// Null, with an error in the log, for an unknown set or type.
    const EquipData* GetEquipedData(EquipCaseType caseType, EquipType equipType) const;
    const EquipData* GetEquipDataInBag(EquipCaseType caseType, EquipType equipType) const {
        return GetEquipedData(caseType, equipType);
    }
    static int GetMaxLevelByEquip(int equipID);
    bool IsAllEquipAtMaxLevel() const;
    /// `missing`: set to the name of the missing item for CODE_NOITEM.
    EquipUpgradeCode GetEquipUpgradeCode(const EquipData& equipData, std::string& missing) const;

    // --- gems; null when there is no such gem ---
    Gem GetGemData(EquipCaseType caseType, EquipType equipType, int slotIndex) const;
    Gem GetGemDataByObjID(int gemObjID) const;
    Gem GetGemDataInBag(int gemResId, int objId) const;
    /// All gems of one kind.
    const Gems& GetGemDatas(int gemId) const;
    void GetAllGemDatas(Gems& gemDataList) const;
    /// Gems that are not in the set yet, for one piece of gear or, with EQUIPTYPE_MAX, for all.
    void GetEquipableGemDatas(Gems& gemDataList, EquipType filterEquipType,
                              EquipCaseType filterEquipCaseType) const;
    static EquipType GetGemEquipType(int resGemId);
    /// `slotIndex`: set to the slot to use, or to that of an equal or better gem; -1 for neither.
    EquipGemCode GetCanReplaceGemSlot(const GemData* bagGemData, EquipCaseType caseType,
                                      EquipType equipType, int& slotIndex) const;
    /// Gems that can be combined into better ones, rounded down to complete groups.
    int GetCanComposeGems(int gemId, Gems& canComposeGems) const;
    /// True when the gem would improve the current set.
    bool IsBetterGem(const GemData& bagGem) const;
    /// True when the current set has an equal or better gem with this effect.
    bool IsGemInUse(const GemData& bagGem) const;
    /// True when the current set has a gem of the same group. A piece holds one gem per group.
    bool IsGroupInUse(const GemData& bagGem) const;

    // --- red dots ---
    bool IsCanUpgradeEquip(EquipType equipType) const;
    bool IsHaveEquipCanUpgrade() const;
    bool IsHaveGemCanCompose() const;
    bool IsHaveLvHighGemCanMasic() const;

    // --- called by BagDataMgr ---
    void AddGem(const proto::ItemData& gemstoneInfo, bool bNew);
    void RemoveGem(int gemObjId);

  private:
    void OnS2cUseGemResp(const proto::S2cUseGemResp& rsp);
    void OnS2cUnloadGemResp(const proto::S2cUnloadGemResp& rsp);
    void OnS2cLockGemResp(const proto::S2cLockGemResp& rsp);
    void OnS2cEquipUpResp(const proto::S2cEquipUpResp& rsp);
    void OnS2cEquipIndexResp(const proto::S2cEquipIndexResp& rsp);
    void OnS2cEquipUpOfAllResp(const proto::S2cEquipUpOfAllResp& rsp);
    void OnS2cGemUpOfAllResp(const proto::S2cGemUpOfAllResp& rsp);
    void OnS2cGemWashResp(const proto::S2cGemWashResp& rsp);

    void FillPages(const proto::PlayerData& data);
    EquipData* Find(EquipCaseType caseType, EquipType equipType);
    Gem* FindSocket(EquipCaseType caseType, EquipType equipType, int slotIndex);
    void LoadGem(const Gem& gem, EquipCaseType caseType, EquipType equipType, int slotIndex);
    void UnLoadGem(EquipCaseType caseType, EquipType equipType, int slotIndex);
    void UpdateEquip(EquipType equipType, int equipID);
    void Upgrade(const proto::EquipLevelInfo& info);

    MOBA::TMap<int, Gems> m_GemBagDataDic;  // by row of ResGemDesc
    std::array<EquipPage, MaxEquipCaseCnt> m_EquippedDataDic;
    EquipCaseType m_curEquipCaseType = EquipCaseType::EquipCaseType_One;
};
