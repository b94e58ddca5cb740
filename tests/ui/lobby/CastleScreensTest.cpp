/*
 * Drives the castle screens through taps on a client with a server behind it: wall upgrades, skins
 * and skills, the abyss and the monster handbook. A test usually opens a window, presses a button
 * and waits for the answer to reach the player's data or the screen. The fixture enters the lobby
 * with the wall unlocked and glass to spend, and tests add further unlocks or pearls themselves.
 * The paging test at the end needs none of this and calls its function directly.
 */
#include <gmock/gmock.h>

#include "Amounts.h"
#include "app/StagePlayer.h"
#include "battle/core/export/MobaSkillExport.h"
#include "display/effects/EffectClip.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Renderer.h"
#include "player/EquipDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/SkinDataMgr.h"
#include "tables/Ids.h"
#include "tables/growth/Economy.h"
#include "tables/growth/HeroSkins.h"
#include "tables/growth/SkillUpgrades.h"
#include "tables/lobby/MonsterBook.h"
#include "ui/lobby/book/UITujian.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

class CastleScreensTest : public StagePlayer {
  protected:
    CastleScreensTest() {
        proto::PlayerData player;
        player.handbook.Mutable().max_stage_id = 1;
        // The player record must be filled before this call receives it; the unlock and the glass
        // are added to the running lobby.
        EnterLobby(player);
        Unlock(SYSTEMTYPE_CASTER_WALL);
        SetCount(Ids::Items::Glass, 1000);
    }
    /// The health that this level of the wall adds.
    static int HealthAt(int level) {
        constexpr int kWall = static_cast<int>(MobaResDBMeta::SkinType::SKIN_WALL);
        return RowOf<ResSystemHeroSkinUpLvDescExport>(kWall, level)->GetSkinAttrs(0)->iAttrParam();
    }
    // Returns once the window object exists, which covers asynchronous loading. It has to return
    // void because ASSERT_TRUE leaves the function without a value.
    void Open(UIWindowName window, std::any param = {}) {
        UIManager::Instance()->ShowWindow(window, std::move(param));
        ASSERT_TRUE(
            WaitUntil([&] { return UIManager::Instance()->GetUIWindow(window) != nullptr; }));
    }
};

TEST_F(CastleScreensTest, WallUpgradeIsSavedAndAppliesInBattle) {
    constexpr char kHealth[] = "UIWallLevelUpWidget/HP/m_TxtWallHp";
    // The same number serves as the key of the price row and as the skill's id in battle, while
    // the level-up window takes the plain id.
    constexpr int kBreath = Ids::Skills::WallBreath * 100 + 1;
    Open("UICastleWall");
    const int health = std::stoi(TextAt("UICastleWall", kHealth));
    // The rows hold a level's full bonus, so the upgrade is worth the difference: with 100 at
    // level 1 and 150 at level 2 it adds 50.
    const int gain = HealthAt(2) - HealthAt(1);
    Press("UICastleWall/UIWallLevelUpWidget/liebiao/m_BtnReward");
    // Waiting for this tip gives the upgrade time to be answered before the texts are read.
    ASSERT_TRUE(WaitUntilShown("UIFightAttrUpTips"));
    // The tip shows the old health and the gain apart, whereas the castle window shows their sum.
    EXPECT_EQ(TextAt("UIFightAttrUpTips", "ani/m_TxtAttr"),
              engine::Format("<color=#ffdf7b>{0}</color><color=#5fff20><space=0.2em>+<space=0.2em>"
                             "{1}</color>",
                             health, gain));
    EXPECT_EQ(TextAt("UICastleWall", kHealth), std::to_string(health + gain));
    const auto* skills = engine::Object::FindActive("m_TransWallSkillParent");
    EXPECT_FALSE(skills->Child(1)->Find("m_GoLock")->IsOn()) << "level 2 opens it";
    Open("UICastleWallLevelUp", Ids::Skills::WallBreath);
    const auto* costs = engine::Object::FindActive("UICastleWallLevelUp")
                            ->Find("chuanngkou/m_TransRewardParent/UISystemItemResumeWidgetArray");
    const int price = PriceOf<ResSkillUpgradeDescExport>(Ids::Items::Glass, kBreath);
    // Only the part after the slash is compared, so the test does not depend on what stands before
    // it.
    EXPECT_THAT(costs->Child(0)->GetInChildren<engine::Text>()->GetText(),
                testing::EndsWith("/" + std::to_string(price)));
    // This upgrade has a single cost, so the second cell stays hidden.
    EXPECT_FALSE(costs->Child(1)->IsActive());

    // Restarting both sides proves that level 2 was stored and not merely kept in memory. Objects
    // fetched before this point must not be used after it.
    RestartClientAndServer();
    EnterLobby();
    EXPECT_EQ(PlayerDataMgr::GetDataMgr<SkinDataMgr>()->GetWallLv(), 2);
    StartLatestStage();
    EXPECT_TRUE(WaitUntil(
        [] {
            // The skill may not exist yet while the stage loads, so null means keep waiting.
            const MobaSkillExport* skill = Keeper().GetSkillByID(kBreath);
            return skill && skill->IsInCDing();  // it has been cast
        },
        60));
    // Compares battle health with the numbers read in the lobby, which ties the displayed upgrade
    // to its real effect.
    EXPECT_EQ(BattleExport::GetInstance()->GetControlBattleTeam()->GetBaseActor()->GetHPMax(),
              health + gain);
}

TEST_F(CastleScreensTest, LobbyStaysOpenWhenScreenFailsToLoad) {
    // The failure must be armed before the tap that starts loading the window.
    engine::Assets::FailOn(UIManager::PathOf("UICastleWall"));
    Press("CityPage/m_BtnCity");
    ASSERT_TRUE(WaitUntilShown("UICastleList"));
    PressCell("UICastleItemWidgetArray", 0, "m_BtnForward");
    EXPECT_TRUE(WaitUntilShown("UICommonTips"));
    // The tip alone is not enough: the screens underneath must not have been closed in favour of
    // one that never came.
    EXPECT_TRUE(IsShown("UICastleList") && IsShown("UIMainEnter"));
}

TEST_F(CastleScreensTest, TwoQuickTapsOpenOnlyOneScreen) {
    const auto goTo = [](int index) {
        PressCell("UICastleItemWidgetArray", index, "m_BtnForward");
    };
    Unlock(SYSTEMTYPE_CASTER_ABYSS);
    Press("CityPage/m_BtnCity");
    ASSERT_TRUE(WaitUntilShown("UICastleList"));
    // The delay keeps the first window loading while the next tap arrives; without it the wall
    // could open before the equipment button is pressed.
    engine::Assets::SetDelay(6);  // frames
    goTo(0);
    // Choosing another page while the wall loads must cancel the wall, even though its loading
    // started first.
    Press("EquipPage/m_BtnEquip");
    Wait(0.5f);
    EXPECT_TRUE(IsShown("UIEquipMain") && IsShown("UIMainEnter"));
    EXPECT_FALSE(IsShown("UICastleWall"));

    Press("CityPage/m_BtnCity");
    // Both taps hit the same cell within the loading delay, and the result must be the abyss
    // opened once with the main screen hidden.
    for (int tap = 0; tap < 2; ++tap) goTo(1);
    Wait(0.5f);
    EXPECT_TRUE(IsShown("UIAbyssMain") && !IsShown("UIMainEnter"));
}

TEST_F(CastleScreensTest, DoubleTapThatOpensTheAbyssStartsNoFloor) {
    Unlock(SYSTEMTYPE_CASTER_ABYSS);
    Press("CityPage/m_BtnCity");
    ASSERT_TRUE(WaitUntilShown("UICastleList"));
    // Sets how long taps are ignored after a window opens. The wait of 0.6 seconds below is
    // longer, so the second press counts.
    UITap::ignoreDuration = 0.5f;
    PressCell("UICastleItemWidgetArray", 1, "m_BtnForward");
    ASSERT_TRUE(WaitUntilShown("UIAbyssMain"));
    // The first press follows the opening at once and must be swallowed, so the log holds 0
    // responses. The second comes after the pause and brings it to 1. The bool stands for these
    // counts.
    for (const bool hasLooked : {false, true}) {
        Press("m_BtnChange");
        Wait(0.6f);
        EXPECT_EQ(CountInLog("OnS2cZelVoStartGameRsp"), hasLooked) << "it uses an attempt";
    }
}

TEST_F(CastleScreensTest, MonstersOfTheAbyssFitIntoTheirListWhenTheScreenChanges) {
    Open("UIAbyssMain");
    const engine::Object* window = UIManager::Instance()->GetInterface("UIAbyssMain");
    const EffectClip* clip = nullptr;
    // The assignment is intended: it keeps the clip for later and ends the wait once the pointer
    // is not null.
    ASSERT_TRUE(WaitUntil([&] { return clip = window->GetInChildren<EffectClip>(); }));
    // The resolution changes only after the clip exists, so limits computed once at creation would
    // now be wrong.
    engine::Screen::SetResolution(750, 1000);
    Wait(0.1f);
    const auto material = clip->Owner()->Get<engine::Renderer>()->SharedMaterial();
    EXPECT_EQ(material->Float("_MaxX"), clip->mask->Box()->WorldCorners()[2].x);
}

TEST_F(CastleScreensTest, ChosenWallSkinAppliesOnlyToActiveSet) {
    using enum EquipCaseType;
    const auto& walls = *PlayerDataMgr::GetDataMgr<SkinDataMgr>();
    const int grey = walls.GetUsingWallSkinData(EquipCaseType_One)->skinID;
    SetCount(Ids::Items::Pearl, 5000);
    // Index 1 makes the second set active, the one read as EquipCaseType_Two below.
    PlayerDataMgr::GetDataMgr<EquipDataMgr>()->OnC2sEquipIndexReq(1);
    Press("CityPage/m_BtnCity");
    ASSERT_TRUE(WaitUntilShown("UICastleList"));
    PressCell("UICastleItemWidgetArray", 0, "m_BtnForward");
    ASSERT_TRUE(WaitUntilShown("UICastleWall"));
    Press("UICastleWall/down/gr/m_Gobt2/m_BtnWallBuild");
    Press("UIWallEquipWidget/bt_jiantou/m_BtnRight");
    Press("UIWallEquipWidget/btnGroup/m_BtnUpStar");
    const auto* putOn = UIManager::Instance()
                            ->GetInterface("UICastleWall")
                            ->Find("UIWallEquipWidget/btnGroup/m_BtnEquip");
    // The equip button appears only once the skin is owned, so pressing it earlier would find it
    // inactive.
    ASSERT_TRUE(WaitUntil([&] { return putOn->IsActive(); }));
    Press("UIWallEquipWidget/btnGroup/m_BtnEquip");
    // The second set is awaited first; checking the first set before the answer arrived would
    // prove nothing.
    EXPECT_TRUE(
        WaitUntil([&] { return walls.GetUsingWallSkinData(EquipCaseType_Two)->skinID != grey; }));
    EXPECT_EQ(walls.GetUsingWallSkinData(EquipCaseType_One)->skinID, grey);
}

TEST_F(CastleScreensTest, ChosenSkillIsEquippedOnWall) {
    constexpr int kSkin = 9012;
    SetCount(Ids::Items::Pearl, 5000);
    SkinDataMgr& walls = *PlayerDataMgr::GetDataMgr<SkinDataMgr>();
    walls.OnC2sSkinStarReq(kSkin);
    ASSERT_TRUE(WaitUntil([&] { return walls.GetWallSkinData(kSkin)->bUnLock; }));
    // The 1 is the slot, counted from zero: the same index is used for the equipped skill and for
    // the second child of the slot list.
    Open("UICastleWallSkillChoose", 1);
    CloseAnnouncements();
    const auto* offered = engine::Object::FindActive("UIWallSkillChooseItemWidget");
    ASSERT_TRUE(offered);
    EXPECT_TRUE(engine::Pointer::Tap(offered->Find("m_BtnEquipUp")));
    EXPECT_TRUE(WaitUntil([&] {
        return walls.GetWallEquipSkillSkinData(EquipCaseType::EquipCaseType_One, 1) == kSkin;
    }));
    Open("UICastleWall");
    const engine::Object* slots = engine::Object::FindActive("UIWallAddSkillItemWidgetArray");
    ASSERT_TRUE(slots);
    EXPECT_TRUE(slots->Child(1)->Find("m_ImgSkillIcon")->IsActive());
}

TEST_F(CastleScreensTest, HandbookRewardForMonsterCanBeClaimedOnce) {
    Open("UITujian");
    Press("UITujian/chuangkou/m_TransItemSmallParent/UITujianItemWidget/m_BtnMonster");
    ASSERT_TRUE(WaitUntilShown("UITujianD"));
    // Both values are read before the claim, since the count changes with it.
    const int pearls = ItemCount(Ids::Items::Pearl),
              reward = RewardOf<ResTuJianDescExport>(Ids::Items::Pearl, Ids::Units::Crumb);
    Press("UITujianD/chuangkou/m_BtnReward");
    const auto* claimed =
        UIManager::Instance()->GetInterface("UITujianD")->Find("chuangkou/m_BtnRewardGry");
    // Button and pearls are awaited together, so the order in which they change does not matter.
    EXPECT_TRUE(WaitUntil(
        [&] { return claimed->IsActive() && ItemCount(Ids::Items::Pearl) == pearls + reward; }));
}

TEST(UITujianTest, PagesHoldSixteenMonstersOrNineBosses) {
    using enum MobaResDBMeta::TuJianType;
    // Seventeen entries fill one page of 16 and leave 1, or one page of 9 and leave 8. A page past
    // the end is empty instead of an error.
    const UITujian::Entries book(17);
    EXPECT_EQ(UITujian::GetSubTabData(book, TUJIAN_LITTLE, 0).size(), 16u);
    EXPECT_EQ(UITujian::GetSubTabData(book, TUJIAN_LITTLE, 1).size(), 1u);
    EXPECT_EQ(UITujian::GetSubTabData(book, TUJIAN_BOSS, 1).size(), 8u);
    EXPECT_TRUE(UITujian::GetSubTabData(book, TUJIAN_LITTLE, 2).empty());
}

}  // namespace
