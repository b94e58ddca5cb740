#pragma once

#include <array>
#include <initializer_list>

#include "battle/Fwd.h"

/// An offer. All fields but the row are for screens.
struct SkillSlotParam {
    bool bNew = false;
    int slotParam = 0;
    SkillSlotType slotType{};
    bool bHasBuyed = false;
    const BattleShopDescExport* shopDescExport = nullptr;

    void State(StateVisitor& visit) const;
};

struct LearnSkillRecord {
    int skillID = 0;
    int skillLearnTime = 0;

    void State(StateVisitor& visit) const;
};

/// A hero's upgrades in a battle: the goods offered at each new level, their prices, and what was
/// bought. Offers use the battle's random numbers, so all devices must draw them in the same frame.
class BattleActorUpgradeConfiguration {
  public:
    static constexpr int kGoodsTypes = 3;

    TList<SkillSlotParam> m_LevelUpSkillSlotParams;
    TList<SkillSlotParam> m_BossDeadRewardSkillSlotParams;
    int m_RefreshNum = 5;                ///< free redraws left
    TList<int> m_regionAutoSkillIDList;  ///< skills that this battle can offer
    TMap<int, int> m_ItemBuyCountDic;
    int m_BaseRateGold = 0;  ///< gold left when the shop closed; 10000: one gold
    int m_GoldRate = 0;
    int m_GoldInterestUpLimit = 0;

    void OnCreate(BattleActor* owner) { m_Owner = owner; }
    void OnInit();
    void Clear();
    void OnDestroy() { Clear(); }
    void OnEnterBattle() {}

    // Offers
    void OnLevelUp();
    void OnInitSkillSelect() { ShowLearnSkill(true); }
    void ShowLearnSkill(bool bOpenWin);
    void RefreshSkill();
    /// In whole gold, like all costs here.
    int GetRefreshCost() const;
    void SelectSkillFinish(SkillSlotParam slot);
    int GetGoldsCost(int price) const;
    void OnBossDead();
    /// May offer an extra purchase until the battle reaches `level`. `probability` is in 1/10000.
    void ProbabilityLearnSkill(int level, int probability);
    void LockGoods(int id, bool bLock);
    bool IsLock(int id) const { return m_LockGoods.Contains(id); }
    void AddDiscount(int val);
    void AddRefreshNum(int val);
    int GetHasBuyItemCount(int id) const;

    // Interest on the gold left when the shop closes
    void BuyFinish();
    int GetInterestGold() const;  ///< in 1/10000 gold

    // Learned skills and perks
    void OnAddEquipSkill(int skillID);
    void OnRemoveEquipSkill(int skillID) { m_learnAutoSkillIDList.Remove(skillID); }
    /// Does nothing in networked battles and in replays, which only orders may change.
    void LearnPassive(int buffID);
    void OnAddSkillPassive(int buffID) { m_LearnSkillPassiveList.Add(buffID); }
    void AddAutoSkillID(int skillID);
    void SetAutoSkillMaxNum(int num) { m_AutoSkillMaxNum = num; }
    int GetCurLearnAutoNum() const { return m_learnAutoSkillIDList.Count(); }
    bool IsLearnAutoSkill(int skillID) const { return m_learnAutoSkillIDList.Contains(skillID); }
    /// `bFilterCarrySkill`: only skills that this battle can offer, not those of skin and wall.
    void GetLearnSkillAuto(TList<int>& list, bool bFilterCarrySkill) const;
    void GetLearnSkillPassive(TList<int>& list) const;
    LearnSkillRecord GetLearnAutoSkilRecord(int skillID) const;

    // For developers
    void AddGoodsGM(int goodsId);
    void ReplaceAutoSkillId_GM(int skillId);

    void State(StateVisitor& visit) const;

  private:
    Battle* GetBattle() const;
    int GetBattleLevel() const;
    bool IsAllBuyed() const { return m_CurWaveBuyCount >= m_LevelUpSkillCnt; }
    bool Pay(int gold);
    void RandomOptionalGoods(TList<SkillSlotParam>& result, bool bBossReward);
    int OfferLockedGoods(TList<SkillSlotParam>& result, int slots, int& freeSkillSlots);
    int PickGoodsType(std::array<int, kGoodsTypes>& weights, int freeSkillSlots);
    bool CheckPrecondition(const BattleShopDescExport* row) const;
    bool IsMet(const PassivePreconditionExport& condition, int itemID) const;
    bool HasLearnedElement(int eleType) const;
    int FindRegionSkill(std::initializer_list<int> groups) const;
    void DoShopItemEffect(const BattleShopDescExport* row);
    void NotifyScreens() const;
    void NotifyObtained(const BattleShopDescExport* row) const;

    BattleActor* m_Owner = nullptr;
    int m_LevelUpNum = 0;
    TList<const BattleShopDescExport*> m_ShopDecList;
    std::array<TList<int>, kGoodsTypes> m_TempShopItemIdxs;  ///< rows that can still be drawn
    std::array<int, kGoodsTypes> m_GoodsWeights{};
    int m_LevelUpSkillCnt = 4;
    int m_DefaultRefreshNum = 5;
    int m_RefreshCost = 5;  ///< per level, in 1/10000 gold
    int m_Discount = 0;     ///< in 1/10000; 10000: free
    int m_AutoSkillMaxNum = 5;
    TList<int> m_learnAutoSkillIDList;
    TList<LearnSkillRecord> m_learnAutoSkillRecordList;
    TList<int> m_LockGoods;
    TList<int> m_LearnSkillPassiveList;
    bool bLearnSkillAgain = false;  ///< the next purchase is an extra one
    int m_HasRefreshCostCount = 0;  ///< redraws since the last level, beyond the free ones
    int m_CurWaveBuyCount = 0;      ///< purchases since the last level or redraw
    int m_NowLearnAddSkillCnt = 0;
};
