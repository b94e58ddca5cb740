#pragma once

#include <array>
#include <memory>
#include <vector>

#include "net_messages/HeroesFwd.h"
#include "net_messages/SharedFwd.h"
#include "net_messages/StageFwd.h"
#include "player/EquipData.h"
#include "player/IPlayerData.h"
#include "tables/growth/HeroSkins.h"

/// The keeper's coats, and the wall: its level, its skins and the skills it takes into battle.
class SkinDataMgr : public IPlayerData {
  public:
    using SkinType = MobaResDBMeta::SkinType;

    /// A coat. The default coat is owned from the start and has no levels or stars.
    struct SkinData {
        int resID = 0;  // the hero
        SkinType skinType = SkinType::SKIN_HERO;
        int skinID = 0;
        int curLv = 0, maxLv = 0;
        int curStarLv = 0, maxStarLv = 0;
        bool bUnLock = false;
        bool bDefaultSkin = false;
    };
    struct WallSkinData {
        int resID = 0;  // the wall
        int skinID = 0;
        int curStarLv = 0, maxStarLv = 0;
        bool bUnLock = false;
        bool bDefaultSkin = false;
    };
    using Skin = std::shared_ptr<SkinData>;
    using WallSkin = std::shared_ptr<WallSkinData>;
    using LevelRow = ResSystemHeroSkinUpLvDescExport;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;
    void OnClean() override;

    // --- requests; a repeated tap does nothing while the same request is pending ---
    void OnC2sSkinLevelUpReq(int skinId);
    void OnC2sSkinStarReq(int skinId);                                // also for wall skins
    void OnC2sSkinEquipReq(EquipCaseType equipCaseType, int skinId);  // also for wall skins
    void OnC2sWallLevelUpReq();
    void OnC2sWallChooseSkillReq(int page, int solt, int skinId);

    // --- coats; null when there is no such coat ---
    Skin GetSkinData(int skinId) const;
    static SkinType GetSkinType(int skinID);
    const std::vector<Skin>& GetSkinDatas(int resId) const;
    /// Appends to `list`.
    void GetHeroSkinDatas(int resId, bool bContainDefeault, std::vector<Skin>& list) const;
    Skin GetUsingHeroSkinData(EquipCaseType caseType) const;
    std::vector<Skin> GetCurUnLockSkinDatas() const;
    bool IsUsing(EquipCaseType caseType, const SkinData& heroSkinData) const {
        return IsHaveEquipSkin(caseType, heroSkinData.skinID);
    }
    bool IsHaveEquipSkin(EquipCaseType equipCaseType, int skinId) const;
    int GetDefeaultSkinID(int resId) const;
    bool IsFullLvSkinData(int skinId) const;
    bool IsFullStarSkinData(int skinId) const;
    bool IsCanUpLvHeroSkin(const SkinData& data) const;
    bool IsHaveCanUpLvHeroSkin() const;
    bool IsCanUpStarLvHeroSkin(const SkinData& data) const;
    bool IsHaveCanUpStarLvHeroSkin() const;

    // --- the wall ---
    int GetWallLv() const { return m_WallLv; }
    int GetWallMaxLv() const { return m_MaxWallLv; }
    const std::vector<WallSkin>& GetWallSkinDatas(int resId) const;
    WallSkin GetWallSkinData(int skinId) const;
    int GetDefeaultWallSkinID(int resId) const;
    WallSkin GetUsingWallSkinData(EquipCaseType caseType) const;
    /// The skin whose skill is in this slot of the set; 0 = empty slot.
    int GetWallEquipSkillSkinData(EquipCaseType caseType, int slot) const;
    bool IsUsingByOtherSlot(EquipCaseType caseType, int slot, int skinId) const;
    /// Appends the skins whose skill can be put into the slot.
    void GetWallUnLockStarSkilSkinPool(EquipCaseType caseType, int slot,
                                       std::vector<int>& skinIDList) const;
    /// Appends the wall levels that unlock a skill; with `bFilterLock`, only those already reached.
    void GetWallUpLvSkill(bool bFilterLock, std::vector<const LevelRow*>& descList) const;
    /// The skills that the wall takes into battle with the current set.
    std::vector<int> GetWallCarrySkills() const;
    bool IsCanUpLvWall() const;
    bool IsCanUpStarLvWallSkin(const WallSkinData& data) const;
    bool IsHaveCanUpStarLvWallSkin() const;

  private:
    static constexpr int kSets = 3;

    void OnS2cSkinLevelUpRsp(const proto::S2cSkinLevelUpRsp& rsp);
    void OnS2cSkinStarUpRsp(const proto::S2cSkinStarUpRsp& rsp);
    void OnS2cSkinEquipRsp(const proto::S2cSkinEquipRsp& rsp);
    void OnS2cWallLevelUpRsp(const proto::S2cWallLevelUpRsp& rsp);
    void OnS2cWallSkillEquipRsp(const proto::S2cWallSkillEquipRsp& rsp);

    void LoadTables();
    void Apply(const proto::SkinData& skin);

    std::vector<Skin> m_HeroSkinDatas;  // both lists are in table order
    std::vector<WallSkin> m_WallSkinDatas;
    int m_WallLv = 0;
    int m_MaxWallLv = 0;

    // For each set: the coat, the wall skin, and the skins in the slots for wall skills.
    std::array<int, kSets> m_FightHeroSkinDatas{};
    std::array<int, kSets> m_FightWallSkinInfos{};
    std::array<std::array<int, 3>, kSets> m_FightWallSkillSkinInfos{};
};
