#pragma once

#include <array>
#include <string>
#include <vector>

#include "base/TMap.h"
#include "net_messages/EquipmentNames.h"
#include "net_messages/PlayerDataNames.h"
#include "net_messages/SharedNames.h"
#include "player/EquipData.h"
#include "player/IPlayerData.h"

/// Whether a piece can be raised.
enum class EquipUpgradeCode : int32_t {
    CODE_ERROR = 0,
    CODE_NOMONEY = 1,
    CODE_NOITEM = 2,
    CODE_MAXLV = 3,
    CODE_SUCCESS = 4
};

/// Whether, and how, a gem can be set into a piece.
enum class EquipGemCode : int32_t {
    CODE_FAIL = 0,
    CODE_LUCK = 1,
    CODE_HASEQUIP_SAMEEFFECT_AND_HIGHTLV_GM = 2,  // one as good as it is in already
    CODE_AUTO_USE = 3,
    CODE_HANDLE_USE = 4,  // the player chooses which one it replaces
    CODE_NOENOUGH_LEVEL = 5
};

/// The player's six pieces, his gems, and the three sets that he can change between.
class EquipDataMgr : public IPlayerData {
  public:
    static constexpr int MaxEquipCaseCnt = 3;
    static constexpr int MaxEquipCnt = 6;
    static constexpr int MaxEquipSoltCnt = 6;  // slots for gems in each piece

    using EquipType = MobaResDBMeta::EquipType;
    using Gem = std::shared_ptr<GemData>;
    using Gems = std::vector<Gem>;
    using EquipPage = std::array<EquipData, MaxEquipCnt>;  // by EquipType

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;
    void OnClean() override;

    // --- requests; a second tap while one is being answered does nothing ---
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
    /// With `bInit` no set has been in use before.
    void SetCurEquipCaseType(EquipCaseType caseType, bool bInit);
    /// None, and an error in the log, for a set or a type that does not exist.
    const EquipData* GetEquipedData(EquipCaseType caseType, EquipType equipType) const;
    const EquipData* GetEquipDataInBag(EquipCaseType caseType, EquipType equipType) const {
        return GetEquipedData(caseType, equipType);
    }
    static int GetMaxLevelByEquip(int equipID);
    /// `missing`: the name of the thing that CODE_NOITEM means.
    EquipUpgradeCode GetEquipUpgradeCode(const EquipData& equipData, std::string& missing) const;

    // --- gems; none where there is no such gem ---
    Gem GetGemData(EquipCaseType caseType, EquipType equipType, int slotIndex) const;
    Gem GetGemDataByObjID(int gemObjID) const;
    Gem GetGemDataInBag(int gemResId, int objId) const;
    /// All of one kind.
    const Gems& GetGemDatas(int gemId) const;
    void GetAllGemDatas(Gems& gemDataList) const;
    /// Those that the set can still take, for one piece or, with EQUIPTYPE_MAX, for all.
    void GetEquipableGemDatas(Gems& gemDataList, EquipType filterEquipType,
                              EquipCaseType filterEquipCaseType) const;
    static EquipType GetGemEquipType(int resGemId);
    EquipGemCode GetCanReplaceGemSlot(const GemData* bagGemData, EquipCaseType caseType,
                                      EquipType equipType, int& slotIndex) const;
    /// Those that can be made into better ones, a multiple of what one takes.
    int GetCanComposeGems(int gemId, Gems& canComposeGems) const;
    /// Whether the gem would make the set in use better.
    bool IsBetterGem(const GemData& bagGem) const;
    /// Whether the set in use has one that is as good.
    bool IsGemInUse(const GemData& bagGem) const;
    /// Whether it has one of its group, of which a piece holds one at most.
    bool IsGroupInUse(const GemData& bagGem) const;

    // --- red dots ---
    bool IsCanUpgradeEquip(EquipType equipType) const;
    bool IsHaveEquipCanUpgrade() const;
    bool IsHaveGemCanCompose() const;
    bool IsHaveLvHighGemCanMasic() const;

    // --- for the bag ---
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

    MOBA::TMap<int, Gems> m_GemBagDataDic;  // by ResGemDesc
    std::array<EquipPage, MaxEquipCaseCnt> m_EquippedDataDic;
    EquipCaseType m_curEquipCaseType = EquipCaseType::EquipCaseType_One;
};
