/*
 * Plays a real stage and operates its windows as a player would, then compares the interface with
 * the state of the battle. StagePlayer supplies the login, the running stage and helpers such as
 * Press, Wait and WaitUntilShown. Input and interface changes take effect over time, so most steps
 * wait before they check. Gold, buffs and skills are often given to the hero directly, to reach a
 * situation without playing up to it. Some panels are built from bare objects or a template
 * written by the test, without their usual window.
 */
#include <gmock/gmock.h>

#include "app/StagePlayer.h"
#include "app/developer/UIBattleGM.h"
#include "app/developer/UIBattleInspector.h"
#include "battle/BattleScene.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/TeamTypes.h"
#include "battle/ai/ActorAIParams.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleOrderTypes.h"
#include "battle/core/export/MobaSkillExport.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapAstarFind.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "display/batch/DynMeshRenderMgr.h"
#include "display/input/UISkillOpMode.h"
#include "display/scene/BattleUIHelper.h"
#include "display/scene/GameSpeedManager.h"
#include "engine/animation/Tween.h"
#include "engine/assets/Assets.h"
#include "engine/canvas/RectTransform.h"
#include "engine/controls/Toggle.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "player/ShopDataMgr.h"
#include "tables/GameDataMgr.h"
#include "tables/Ids.h"
#include "tables/RowOf.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleShop.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Stages.h"
#include "ui/battle/UIBattleMain.h"
#include "ui/battle/UIBattleRecoverInfo.h"
#include "ui/battle/UIBattleSkillChoose.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/messages/Battle.h"
#include "ui_framework/messages/UIBattleShopData.h"
#include "ui_framework/messages/UICommonFloatingInfo.h"

namespace {

/// Windows and panels of a running stage.
struct BattlePanelsTest : StagePlayer {
    void SetUp() override { LogInAsNewPlayer(); }
    static BattleActorExport* Hero() {
        return BattleExport::GetInstance()->GetControlBattleActor();
    }
};

TEST_F(BattlePanelsTest, ShopShowsWaveRewardWithGoldBonus) {
    constexpr int kBuff = Ids::Buffs::LuckyGlass, kFirstWave = 10001;
    const int more = RowOf<ResBuffDescExport>(kBuff)->GetEffectInfo(0)->GetParams(0);  // 1/10000
    // Integer arithmetic rounds down. With a bonus of 1500, for example, a reward of 30 becomes 30
    // * 11500 / 10000 = 34.
    const int gold =
        RowOf<MonsterRefreshDescExport>(kFirstWave)->iWaveGoldReward() * (10000 + more) / 10000;
    // The buff has to be there before the wave is fought, as the shop shows the reward right after
    // it.
    Hero()->OnAddBuffID(kBuff);
    ASSERT_TRUE(FightWave());
    const engine::Object* label = engine::Object::FindActive("m_TxtWaveReward");
    ASSERT_TRUE(label);
    EXPECT_THAT(label->Get<engine::Text>()->GetText(),
                testing::EndsWith("+" + std::to_string(gold)));
}

TEST_F(BattlePanelsTest, ShopStatisticsShowOnePageAtATime) {
    ASSERT_TRUE(FightWave());
    Press("UIBattleShop/chuangkou/m_BtnStatistics");
    ASSERT_TRUE(WaitUntilShown("UIBattleShopStatistics"));
    const std::pair<const char*, std::string> pages[] = {{"m_BtnPassive", "m_GoPassiveSkillView"},
                                                         {"m_BtnDrop", "m_GoDropSkillView"},
                                                         {"m_BtnDamage", "m_GoAutoSkillView"}};
    for (const auto& [button, opened] : pages) {
        Press(button);
        // All three pages are checked after each press, so a page that stays open behind the new
        // one is noticed too.
        for (const auto& [other, page] : pages)
            EXPECT_EQ(Node("UIBattleShopStatistics", "chuangkou/" + page) != nullptr,
                      page == opened);
    }
}

TEST_F(BattlePanelsTest, SpeedUpRequiresWonStageAndBonusCard) {
    constexpr int kBonusCard = 1202;
    // Returns the message shown after a tap on the speed button, or an empty text when none
    // appears within half a second. The window is destroyed afterwards, so that the next call
    // cannot read an old message.
    const auto tipAfterTap = [this] {
        Press("UIBattleMain/Top/m_BtnSpeed");
        if (!WaitUntilShown("UICommonTips", 0.5f)) return std::string();
        const std::string message =
            TextAt("UICommonTips", "m_TransNode/m_TransTipsContent/m_TxtMsg");
        UIManager::Instance()->DestroyWindow("UICommonTips");
        return message;
    };
    // Neither condition is met yet, and the stage is reported first. Once it is won, the same tap
    // asks for the card.
    EXPECT_EQ(tipAfterTap(), "关卡未通关,不能加速");
    Command("unlock_game_level 2");
    EXPECT_EQ(tipAfterTap(), "请购买福利月卡进行加速");
    ShopDataMgr::OnC2sRechargeReq(kBonusCard);
    AdvanceClock(2);
    // An announcement may lie over the speed button and would catch the next tap.
    CloseAnnouncements();
    EXPECT_EQ(tipAfterTap(), "");
    EXPECT_EQ(TextAt("UIBattleMain", "Top/m_BtnSpeed/m_GoTimeScaleLight/m_TxtScale"), "x2");
}

TEST_F(BattlePanelsTest, RefreshCostsNothingWhenTheOnlyOfferIsLocked) {
    Hero()->GetBattleTeamExport()->AddGold(100);
    // Uses up the free refreshes, so that the shop offers the one that costs gold. The count is
    // read once, before the loop changes it.
    for (int free = Hero()->GetSkillChooseRefreshNum(); free > 0; --free)
        Hero()->RefreshSkillChoose();
    UIBattleShopData last;
    last.skillSlotParams.push_back(
        {.shopDescExport = GameDataMgr::Instance()->GetGameDataList<BattleShopDescExport>()[0]});
    UIManager::Instance()->ShowWindow("UIBattleShop", last);
    ASSERT_TRUE(WaitUntil([] { return engine::Object::FindActive("m_BtnLock"); }));
    Wait(1);
    // Read before locking, so that neither the lock nor the refresh may cost anything.
    const int gold = CurrentGold();
    ASSERT_TRUE(engine::Pointer::Tap(engine::Object::FindActive("m_BtnLock")));
    Press("UIBattleShop/chuangkou/m_BtnRefresh");
    EXPECT_EQ(CurrentGold(), gold);
}

TEST_F(BattlePanelsTest, RefreshedOfferAppearsWhileItsCardIsTurnedAndCanThenBeBought) {
    Hero()->GetBattleTeamExport()->AddGold(1000);
    UIBattleShopData offer;
    offer.skillSlotParams.push_back(
        {.shopDescExport = GameDataMgr::Instance()->GetGameDataList<BattleShopDescExport>()[0]});
    UIManager::Instance()->ShowWindow("UIBattleShop", offer);
    ASSERT_TRUE(WaitUntil([] { return engine::Object::FindActive("m_BtnBuy"); }));
    Wait(1);
    const engine::Object* card = engine::Object::FindActive("m_AniRefresh");
    auto* name = card->Find("shuoming/m_TxtName")->Get<engine::Text>();
    name->SetText("before");  // the same offer may be drawn again
    const int gold = CurrentGold();
    Press("UIBattleShop/chuangkou/m_BtnFreeRefresh");
    auto* turn = card->Get<engine::Animator>();
    // Stops the card in the middle of its turn, to make the moment between the refresh and the new
    // offer last long enough for a tap.
    turn->speed = 0;
    ASSERT_TRUE(engine::Pointer::Tap("m_BtnBuy"));
    EXPECT_EQ(CurrentGold(), gold) << "the player has not seen the new offer";
    turn->speed = 1;
    ASSERT_TRUE(WaitUntil([&] { return name->GetText() != "before"; }));
    // The wait ends as soon as the text changes, so this is the width at that moment. The card
    // must be turned more than halfway to its edge, where the change is hard to see.
    EXPECT_LT(card->LocalScale().x, 0.5f);
    Wait(1);
    ASSERT_TRUE(engine::Pointer::Tap("m_BtnBuy"));
    EXPECT_LT(CurrentGold(), gold);
}

TEST_F(BattlePanelsTest, RefreshFillsEmptyCardsInFullSize) {
    ASSERT_TRUE(FightWave());
    Hero()->GetBattleTeamExport()->AddGold(1000);
    // Presses whichever of the two refresh buttons applies, depending on the free refreshes left,
    // and waits until the cards have turned. The gold added above pays for the others.
    const auto refresh = [this] {
        const bool isFree = Hero()->GetSkillChooseRefreshNum() > 0;
        EXPECT_TRUE(engine::Pointer::Tap(isFree ? "m_BtnFreeRefresh" : "m_BtnRefresh"));
        Wait(1);
    };
    refresh();
    // Opens the shop again without any offers. The next refresh thus has to fill cards that were
    // empty, and their parent must be back at a scale of 1.
    UIManager::Instance()->ShowWindow("UIBattleShop", UIBattleShopData());
    Wait(1);
    refresh();
    const engine::Object* card = engine::Object::FindActive("m_AniRefresh");
    ASSERT_TRUE(card);
    EXPECT_EQ(card->Parent()->LocalScale().x, 1);
}

TEST_F(BattlePanelsTest, OpenShopStaysAboveTheWallWhenThePhoneIsUnfolded) {
    UIManager::Instance()->ShowWindow("UIBattleShop", UIBattleShopData());
    Wait(1);
    const engine::Object* button = engine::Object::FindActive("m_BtnBattle");
    ASSERT_TRUE(button);
    // Goes back to the first height at the end, so the layout must follow a change in both
    // directions. The limit is 260 pixels for a height of 1000 and about 422 for 1624.
    for (const int height : {1000, 1624, 1000}) {
        engine::Screen::SetResolution(750, height);
        Wait(0.1f);
        const engine::Vec3 corner = button->Box()->WorldCorners()[0];
        EXPECT_GT(UIManager::Instance()->GetCamera()->WorldToScreen(corner).y, 0.26f * height);
    }
}

TEST_F(BattlePanelsTest, HealthBarOfTheWallSpansTheScreenAfterItChanges) {
    for (const int width : {1300, 600}) {
        engine::Screen::SetResolution(width, 1334);
        // Checked without a wait after the change of size, and looked up again for each width. The
        // right end of the bar is compared with half the width that the battle camera sees.
        const engine::Object* bar = engine::Object::FindActive("HPMyTeam_Wall");
        ASSERT_TRUE(bar);
        const float end = bar->Find("node/hpBg")->Box()->WorldCorners()[2].x;
        EXPECT_NEAR(end, UIManager::battleCamera->HalfViewAt(0).x, 0.4f) << width;
    }
}

TEST_F(BattlePanelsTest, EdgesOfTheGroundFollowThoseOfTheScreen) {
    const engine::Object* surf = engine::Object::FindActive("surf");
    ASSERT_TRUE(surf);
    for (const int width : {1300, 600, 1000}) {
        engine::Screen::SetResolution(width, 1334);
        Wait(0.1f);
        // Half of the visible width equals the x of the right edge, as the view is centred on x =
        // 0. A wide, a narrow and a medium screen make the edge move inwards and outwards.
        const float edge = surf->Parent()->Child("Right")->Position().x;
        EXPECT_NEAR(edge, UIManager::battleCamera->HalfViewAt(0).x, 0.1f) << width;
    }
}

TEST_F(BattlePanelsTest, UnaffordableOfferStaysInShop) {
    engine::Screen::SetResolution(750, 1000);  // a tablet, on which the shop is smaller
    Wait(0.1f);
    UIBattleShopData offer;
    offer.skillSlotParams.push_back(
        {.shopDescExport = GameDataMgr::Instance()->GetGameDataList<BattleShopDescExport>()[0]});
    UIManager::Instance()->ShowWindow("UIBattleShop", offer);
    // Looks the button up on every call. It gives null once the offer is gone, which is how the
    // checks below recognise a purchase.
    const auto button = [] { return engine::Object::FindActive("m_BtnBuy"); };
    ASSERT_TRUE(WaitUntil(button));
    Wait(1);
    ASSERT_EQ(CurrentGold(), 0);
    ASSERT_TRUE(engine::Pointer::Tap(button()));
    EXPECT_TRUE(button());
    // Adds exactly the price. The purchase must therefore succeed with no gold to spare and leave
    // 0.
    Hero()->GetBattleTeamExport()->AddGold(offer.skillSlotParams[0].shopDescExport->GetPrice());
    ASSERT_TRUE(engine::Pointer::Tap(button()));
    EXPECT_FALSE(button());
    EXPECT_EQ(CurrentGold(), 0);
    Wait(0.3f);
    EXPECT_TRUE(IsShown("UIBattleShopTips"));
    // Tap fails when something else lies on top of the button, so this also checks that the notice
    // lets the player close the shop.
    EXPECT_TRUE(engine::Pointer::Tap("UIBattleShop/chuangkou/m_BtnClose"))
        << "the notice of the purchase covers it";
}

TEST_F(BattlePanelsTest, BoughtItemFliesToItsSlot) {
    constexpr int kBrightWick = 6201;
    // The hero must own the item first, because the flight ends at the cell that shows it.
    Hero()->AddGoodsGM(kBrightWick);
    UCommonFloatingInfo bought;
    bought.itemType = UICommonFloatingType::BattleShopProp;
    bought.shopDescExport = RowOf<BattleShopDescExport>(kBrightWick);
    UIManager::PostMessage(UIMsgIDDef::ON_BATTLE_BUY_SHOP_ITEM_FLOATING, bought);
    ASSERT_TRUE(WaitUntilShown("UICommonFloating"));
    const auto* flight =
        engine::Object::FindActive("UICommonFloating")->GetInChildren<engine::TweenPosition>();
    const engine::Object* cell = engine::Object::FindActive("UIBattleMainItemWidget");
    ASSERT_TRUE(flight && cell);
    // Only x and y are compared; the flight may take place at another depth.
    EXPECT_EQ(engine::Vec2(flight->to), engine::Vec2(cell->Position()));
}

TEST_F(BattlePanelsTest, ChosenSkillIsLearnedAndBattleResumes) {
    constexpr int kSkill = Ids::Skills::Beam * 100 + 1;
    UIBattleSkillChoose::SkillChooseData data;
    data.skillSlotParams.push_back({.bNew = true, .slotParam = kSkill});
    // Taps within the first half second are ignored, as the window may open under a finger that is
    // busy fighting. The first press below falls into this time and the second, a second later,
    // does not.
    UITap::ignoreDuration = 0.5f;
    UIManager::Instance()->ShowWindow("UIBattleSkillChoose", data);
    ASSERT_TRUE(WaitUntilShown("UIBattleSkillChoose"));
    const int frame = BattleExport::GetInstance()->GetCurrentFrame();
    Press("UIBattleSkillChooseItem/m_BtnSelect");
    EXPECT_FALSE(Hero()->GetSkillByID(kSkill)) << "that tap was meant for an enemy";
    Wait(1);
    // The frame number has not changed although a second has passed, so the battle stands still
    // while the player chooses.
    EXPECT_EQ(BattleExport::GetInstance()->GetCurrentFrame(), frame);
    Press("UIBattleSkillChooseItem/m_BtnSelect");
    EXPECT_TRUE(Hero()->GetSkillByID(kSkill));
    Wait(0.5f);
    EXPECT_FALSE(IsShown("UIBattleSkillChoose"));
    EXPECT_GT(BattleExport::GetInstance()->GetCurrentFrame(), frame);

    // The second skill still lacks energy.
    std::vector<bool> areGray;
    // An icon is gray when it has a material. The result lists the slots in their order within the
    // window, and only the second may be gray.
    for (const auto* slot : UIManager::Instance()
                                ->GetUIWindow("UIBattleMain")
                                ->Owner()
                                ->GetAllInChildren<UIBattleMainSkillItem>())
        areGray.push_back(
            slot->Owner()->Find("m_ImgSkillIIcon")->Get<engine::Image>()->GetMaterial() != nullptr);
    EXPECT_THAT(areGray, testing::ElementsAre(false, true, false, false, false));
}

TEST_F(BattlePanelsTest, SkillIconShowsNumberOfItsPerks) {
    constexpr int kMoreFromLamps = 6110;
    Hero()->GetBattleActor()->GetActorSkillMgr()->OnAddEquipSkill(Ids::Skills::LampCall * 100 + 1);
    Wait(0.1f);
    // The hero already has one skill, so the added one is found in the second slot, at index 1.
    const auto skills =
        engine::Object::FindActive("m_TransSkillRect")->GetAllInChildren<UIBattleMainSkillItem>();
    const engine::Object* count = skills[1]->Owner()->Find("m_TxtLV");
    EXPECT_FALSE(count->IsOn());
    Hero()->AddGoodsGM(kMoreFromLamps);
    // There is no wait here: the number has to appear as soon as the perk is added.
    EXPECT_TRUE(count->IsOn());
    EXPECT_EQ(count->Get<engine::Text>()->GetText(), "1");
}

TEST_F(BattlePanelsTest, CoatSkillDoesNotUseASkillSlot) {
    using Skills = Ids::Skills;
    // LampCall is added last and must still get the last slot. If the coat skill took a slot as
    // well, the lamp would be pushed out and another icon would be found there.
    for (const int skill :
         {Skills::Sweep * 100 + 2, Skills::EmberFan * 100 + 1, Skills::Arc * 100 + 1,
          Skills::Beam * 100 + 1, Skills::LampCall * 100 + 1})
        Hero()->GetBattleActor()->GetActorSkillMgr()->OnAddEquipSkill(skill);
    Wait(0.1f);
    const auto skillItems =
        engine::Object::FindActive("m_TransSkillRect")->GetAllInChildren<UIBattleMainSkillItem>();
    const auto* last = skillItems.back()->Owner()->Find("m_ImgSkillIIcon")->Get<engine::Image>();
    EXPECT_THAT(last->GetSprite()->Path(), testing::EndsWith("skill_small_lamp.png"));
}

TEST_F(BattlePanelsTest, BossRewardClosesOnThirdTapAndBattleResumes) {
    const float speed = engine::Clock::TimeScale();
    UIBattleSkillChoose::SkillChooseData data;
    data.bBossReward = true;
    data.skillSlotParams.push_back({.slotParam = Ids::Skills::Beam * 100 + 1});
    UIManager::Instance()->ShowWindow("UIBattleSkillChoose", data);
    ASSERT_TRUE(WaitUntilShown("UIBattleSkillChoose"));
    // The window is checked before each tap, so the first two must leave it open. Only after the
    // third is it expected to be gone and the battle to run at its earlier speed.
    for (int tap = 0; tap < 3; ++tap) {
        EXPECT_TRUE(IsShown("UIBattleSkillChoose")) << tap;
        Press("UIBattleSkillChoose/m_BtnBossRewardClose");
    }
    Wait(0.1f);
    EXPECT_FALSE(IsShown("UIBattleSkillChoose"));
    EXPECT_EQ(engine::Clock::TimeScale(), speed);
}

TEST_F(BattlePanelsTest, BattleWaitsForStartButtonAndReadyGoHidesHud) {
    UIManager& ui = *UIManager::Instance();
    const float speed = engine::Clock::TimeScale();
    ui.ShowWindow("UIBattleWelcome");
    ASSERT_TRUE(WaitUntilShown("UIBattleWelcome"));
    EXPECT_EQ(engine::Clock::TimeScale(), 0);
    Press("UIBattleWelcome/m_BtnStartBattle");
    EXPECT_EQ(engine::Clock::TimeScale(), speed);

    ui.ShowWindow("UIBattleReadyGo");
    const engine::Object* hud = ui.GetLayerRoot(UICanvasLayer::Mainmenu);
    ASSERT_TRUE(WaitUntil([hud] { return !hud->IsActive(); }));
    // The pause in the display is measured in game time, so the waits are divided by the speed: at
    // speed 2 they are 0.7 and 0.1 seconds. The HUD must be hidden after 1.4 seconds of game time
    // and back after 1.6.
    Wait(1.4f / speed);
    EXPECT_FALSE(hud->IsActive());
    Wait(0.2f / speed);
    EXPECT_TRUE(hud->IsActive());
}

TEST_F(BattlePanelsTest, ProfileShowsAverageAndLowestFrameRate) {
    engine::Object* panel = engine::Object::Create("panel");
    auto* profile = panel->Add<UIBattleProfile>();
    profile->m_FpsText = panel->Add<engine::Text>();
    // The average is (30 + 20 + 40) / 3 = 30. The lowest value comes second, so the result is not
    // simply the first or the last one.
    for (const int fps : {30, 20, 40}) profile->Record(fps);
    EXPECT_EQ(profile->m_FpsText->GetText(), "平均帧率：30　最低帧率：20");
    engine::Destroy(panel);
}

TEST_F(BattlePanelsTest, ProfileShowsCurrentAndMaximumUpdateTimes) {
    EXPECT_EQ(BattleExport::GetInstance()->GetBattleVisualTime(),
              static_cast<int>(engine::Clock::Time() * 1000));
    engine::Object* panel = engine::Object::Create("panel");
    auto* profile = panel->Add<UIBattleProfile>();
    profile->m_DebugText = panel->Add<engine::Text>();
    profile->m_FpsControlText = engine::Object::Create("record", panel)->Add<engine::Text>();
    for (const int time : {17, 3}) {
        BattleCore::m_LastLogicElaspedTime = time;
        // This time is in seconds. The small addition keeps a value such as 0.017 from becoming 16
        // milliseconds when it is multiplied by 1000 and cut off.
        DynGroundRenderMgr::m_LastElaspedTime = static_cast<float>(time) / 1000 + 0.0001f;
        profile->Frame();
    }
    // After 17 and then 3, the current time is 3, while the maximum stays at 17 and the previous
    // time is also 17. The line breaks make sure that whole lines match.
    EXPECT_THAT(profile->m_DebugText->GetText(),
                testing::AllOf(testing::HasSubstr("\n逻辑耗时:3, 最高:17,上次:17\n"),
                               testing::HasSubstr("\nDynGround耗时::3, 最高:17\n")));
    engine::Destroy(panel);
}

TEST_F(BattlePanelsTest, ButtonsOfTheirTemplateWorkProfileAndNumberField) {
    // A reference such as "@debug" names a node, and "@" alone means the root, which carries the
    // profile component. The last three buttons all call the number editor on the node "angle",
    // whose camera is switched off and only serves as the owner of a number.
    engine::Files::Write(content + "/Assets/Res/panels.prefab", R"(<node name="panels" rect="fill">
        <UIBattleProfile m_DebugText="@debug" m_FpsText="@fps" m_FpsControlText="@state"/>
        <node name="debug"><Text/></node>
        <node name="fps"><Text/></node>
        <node name="state"><Text/></node>
        <node name="record"><Button receiver="@" callWhenClicked="StartFpsRecord"/></node>
        <node name="angle"><Camera fieldOfView="40" on="false"/>
          <UICameraTransEditor InputField="@number" Step="0.5" receiver="@angle" field="Camera.fieldOfView"/>
        </node>
        <node name="number"><InputField/></node>
        <node name="less"><Button receiver="@angle" callWhenClicked="OnSub"/></node>
        <node name="more"><Button receiver="@angle" callWhenClicked="OnAdd"/></node>
        <node name="reset"><Button receiver="@angle" callWhenClicked="ResetValue"/></node>
      </node>)");
    const auto drawn = engine::Assets::LoadNow<engine::Template>("Assets/Res/panels.prefab");
    engine::Object* panels =
        engine::Copy(drawn->Root(), UIManager::Instance()->GetLayerRoot(UICanvasLayer::Special));
    Wait(0.1f);
    // Calls the click handler directly, so the buttons need neither a size nor a place on the
    // screen. The wait lets the result reach the texts and the camera.
    const auto press = [&](const char* button) {
        engine::PointerEvent event;
        panels->Child(button)->Get<engine::Button>()->PointerClick(event);
        Wait(0.1f);
    };
    press("record");
    EXPECT_EQ(panels->Child("state")->Get<engine::Text>()->GetText(), "停止录制");

    const auto* camera = panels->Child("angle")->Get<engine::Camera>();
    auto* number = panels->Child("number")->Get<engine::InputField>();
    EXPECT_EQ(number->GetText(), "40");
    // Each press changes the angle by the step of 0.5: 40.5, 40, 39.5. The reset returns to 40,
    // the value from the template.
    for (const auto& [button, angle] :
         {std::pair("more", 40.5f), {"less", 40}, {"less", 39.5f}, {"reset", 40}}) {
        press(button);
        EXPECT_EQ(camera->fieldOfView, angle) << button;
    }
    number->SetText("wide");
    press("more");
    // The editor starts from the text in the field, not from the camera's 40. A text that is no
    // number counts as 0, and one step gives 0.5.
    EXPECT_EQ(camera->fieldOfView, 0.5f);
    engine::Destroy(panels);
}

// Performs a whole touch with one way of aiming. All three steps get the same arguments, so a
// cancelled touch is marked as such from its beginning.
template <class Mode>
void AimAndRelease(const MobaSkillExport* skill, BattleActorExport* hero,
                   const UISkillOpArgs& args) {
    Mode mode;
    mode.OnInit(hero, skill);
    mode.OnTouchBegin(args);
    mode.OnTouchMove(args);
    mode.OnTouchEnd(args);
}

TEST_F(BattlePanelsTest, ManuallyAimedSkillIsCastUnlessCancelled) {
    BattleUIHelper::Ins()->OnInitSkill(Hero());
    TList<int> skills;
    Hero()->GetLearnSkillAuto(skills, true);
    const MobaSkillExport* skill = Hero()->GetSkillByID(skills[0]);
    // A cooldown starting by itself shows that the hero has cast the skill. Only then is the AI
    // switched off, and the skill has to become ready again before it can be cast by hand.
    ASSERT_TRUE(WaitUntil([skill] { return skill->IsInCDing(); }, 30));  // an enemy is in reach
    Hero()->EnableAI(false);  // without AI, the latest command is kept
    ASSERT_TRUE(WaitUntil([skill] { return !skill->IsInCDing(); }));
    const AINodeInputParam& aiInput =
        *BattleScene::AIOf(*Hero()->GetBattleActor()).GetAINodeInputParam();
    UISkillOpArgs args{.worldLogicPos = {0, 0, 3}, .worldDisplayPos = {0, 0, 3}};
    for (const auto aimAndRelease :
         {&AimAndRelease<UISkillOpMode_Normal>, &AimAndRelease<UISkillOpMode_Arrow>,
          &AimAndRelease<UISkillOpMode_AreaRect>})
        for (const bool isCancelled : {true, false}) {
            // Cleared before every touch, so that the command of an earlier one cannot be taken
            // for a new one. It must stay null after a cancelled touch and be set after any other.
            aiInput.cmdCastSkillParam->mobaSkill = nullptr;
            args.bCancel = isCancelled;
            aimAndRelease(skill, Hero(), args);
            Wait(0.3f);
            EXPECT_EQ(aiInput.cmdCastSkillParam->mobaSkill == nullptr, isCancelled);
        }
}

TEST_F(BattlePanelsTest, RecoverPanelShowsAndCastsItsSkill) {
    Wait(3);
    Hero()->EnableAI(false);
    engine::Object* panel = engine::Object::Create("panel");
    auto* recover = panel->Add<UIBattleRecoverInfo>();
    recover->m_Root = engine::Object::Create("root", panel);
    recover->OnInit(Hero()->GetBattleTeamExport());
    // OnInit leaves the panel hidden, and it appears only through the update below.
    EXPECT_FALSE(recover->m_Root->IsOn());
    recover->OnUpdateUI(true);
    EXPECT_TRUE(recover->m_Root->IsOn());
    // The handler has to accept missing actor and skill pointers, and must return without an
    // effect.
    recover->OnHandleRecover();  // there is no skill yet
    TList<int> skills;
    Hero()->GetLearnSkillAuto(skills, true);
    recover->m_RecoverActor = Hero();
    recover->m_MobaSkill = Hero()->GetSkillByID(skills[0]);
    ASSERT_TRUE(WaitUntil([recover] { return !recover->m_MobaSkill->IsInCDing(); }));
    const AINodeInputParam& aiInput =
        *BattleScene::AIOf(*Hero()->GetBattleActor()).GetAINodeInputParam();
    // Removes any earlier command, so that a value found below can only come from the recover
    // button.
    aiInput.cmdCastSkillParam->mobaSkill = nullptr;
    recover->OnHandleRecover();
    Wait(0.3f);
    EXPECT_TRUE(aiInput.cmdCastSkillParam->mobaSkill);
    engine::Destroy(panel);
}

TEST_F(BattlePanelsTest, DeveloperPanelControlsBattle) {
    UIManager::Instance()->ShowWindow("UIBattleGM");
    ASSERT_TRUE(WaitUntilShown("UIBattleGM"));
    Press("UIBattleGM/m_BtnAddGold");
    EXPECT_GE(CurrentGold(), 5000);
    const BattleTeam* enemies = BattleCore::CurBattle()->GetTeam(BattleTeamType::RED);
    // Two presses of the same toggle: the first must protect the enemies and the second must end
    // this again.
    for (const bool isOn : {true, false}) {
        Press("UIBattleGM/grid/enmyGod/m_ToggleEnmyGod");
        EXPECT_EQ(enemies->IsEnableGMGod(), isOn);
    }
    Press("UIBattleGM/m_BtnTeamAI");
    const engine::Object* debugText = engine::Object::FindActive("m_TxtTeamAI");
    ASSERT_TRUE(debugText);
    EXPECT_THAT(debugText->Get<engine::Text>()->GetText(), testing::HasSubstr("队伍：RED\t敌人"));
    Press("UIBattleGM/m_BtnTeamAI");
    Press("UIBattleGM/GameSpeedGroup/m_ToggleSpeed4");
    EXPECT_EQ(engine::Clock::TimeScale(), 4);
    // Set now and checked after the window has been closed and opened again. The new window must
    // show the state of the battle and not start with an empty toggle.
    Press("UIBattleGM/grid/selfGod/m_ToggleSelfGod");
    Press("UIBattleGM/m_BtnSkillOp");
    // The skill list halts the battle. Closing the window has to bring back the speed of 4 chosen
    // above, not the normal speed.
    EXPECT_EQ(engine::Clock::TimeScale(), 0);
    const engine::Object* fan = engine::Object::FindActive("m_TransSkillUpItemParent")->Child(1);
    EXPECT_EQ(fan->Child("m_TxtSkillLv")->Get<engine::Text>()->GetText(), "1级")
        << "owned, but not learned in this battle yet";
    Press("UIBattleGM/m_BtnColse");
    EXPECT_EQ(engine::Clock::TimeScale(), 4)
        << "closing also resumes the battle when the skill list is open";
    UIManager::Instance()->ShowWindow("UIBattleGM");
    ASSERT_TRUE(WaitUntilShown("UIBattleGM"));
    EXPECT_TRUE(engine::Object::FindActive("m_ToggleSelfGod")->Get<engine::Toggle>()->IsChecked());

    // One unit of the typed text is 10000 in a logic position, so 1.5 becomes 15000, and spaces
    // are allowed. Reading ends at the first part that is no number: after "x" the 3 is not used
    // either, and the rest stays 0.
    EXPECT_EQ(UIBattleGM::PositionOf("1.5, 2,3"), LogicVector3(15000, 20000, 30000));
    EXPECT_EQ(UIBattleGM::PositionOf("1.5, x,3"), LogicVector3(15000, 0, 0));
    EXPECT_EQ(UIBattleGM::PositionOf(""), LogicVector3());
    EXPECT_EQ(UIBattleInspector::GetActorName(*Hero()), "");
}

TEST_F(BattlePanelsTest, HeroMovesWithJoystickAndSlidesAlongObstacles) {
    const auto hasCommand = [](BattleInputCmd order) {
        return BattleExport::GetInstance()->IsContainCmd(Hero()->GetTeamType(), order);
    };
    const auto shown = engine::Assets::LoadNow<engine::Template>(
        "Assets/Res/UI/Prefab/MoveJoystickScrollCircle.prefab");
    engine::Object* stick =
        engine::Copy(shown->Root(), UIManager::Instance()->GetLayerRoot(UICanvasLayer::Info));
    Wait(0.1f);
    const engine::Vec2 middle =
        UIManager::Instance()->GetCamera()->WorldToScreen(stick->Position());
    const engine::RectTransform& knob = *stick->Child("area")->Box();
    // Puts the finger down in the middle and then moves it by `distance`. It stays down
    // afterwards, until a test step feeds a released pointer.
    const auto drag = [&](engine::Vec2 distance) {
        for (const engine::Vec2 moved : {engine::Vec2(), distance}) {
            engine::Input::FeedPointer(middle + moved, true);
            Wait(0.05f);
        }
    };
    drag({5, 0});
    EXPECT_TRUE(stick->Child("hit")->IsActive()) << "the hero walks as soon as the finger moves";
    drag({300, 0});
    for (const bool isDown : {true, false}) {
        // The last argument is another finger, which goes down and up while the first one holds
        // the stick. The knob must keep following the first.
        engine::Input::FeedPointer(middle + engine::Vec2{100, 50}, isDown, 1);
        Wait(0.05f);
    }
    EXPECT_NEAR(knob.AnchoredPosition().x, 72, 1)
        << "the knob stays within the joystick's area, and ignores a second finger";
    EXPECT_TRUE(WaitUntil([&] { return hasCommand(BattleInputCmd::MOVE_FORWARD); }, 0.5f));
    engine::Input::FeedPointer(middle, false);
    EXPECT_TRUE(WaitUntil([&] { return hasCommand(BattleInputCmd::MOVE_END); }, 0.5f));
    Wait(0.05f);
    EXPECT_EQ(knob.AnchoredPosition(), engine::Vec2());
    EXPECT_FALSE(stick->Child("hit")->IsActive());

    drag({300, 0});
    // Hidden while the finger is down, and the finger is lifted before the stick comes back. The
    // end of the movement must still be sent, or the hero would walk on with nobody touching the
    // screen.
    stick->SetActive(false);
    engine::Input::FeedPointer(middle, false);
    Wait(0.05f);
    stick->SetActive(true);
    EXPECT_TRUE(WaitUntil([&] { return hasCommand(BattleInputCmd::MOVE_END); }, 0.5f));

    // Walk along an obstacle. The keeper cannot walk without these changes.
    BattleActor& hero = *Hero()->GetBattleActor();
    BattleScene::AttrsOf(hero).AttrOpeAdd(ResAttrType::EN_ATTR_MOVE_SPEED, 120000,
                                          ATTRADDTYPE::ATTRADD_BASE);
    BattleScene::RowsOf(hero).SetCanTeamCtr(true);
    MapAstarFind& cells = *BattleCore::CurBattle()->GetMapMgr()->GetMapAstarFind();
    // Taken before the hero starts to walk, as both the obstacle and the expected direction are
    // measured from here.
    const LogicVector3 begin = Hero()->GetPosition();
    int x = 0, z = 0;
    ASSERT_TRUE(cells.GetCellIndexByPos(begin, x, z));
    // Builds a wall of 19 cells directly beside the hero on the side of larger x, from 9 cells
    // below to 9 above, long enough that the way around it is not the nearest one.
    for (int along = -9; along <= 9; ++along) cells.MarkMapCellStaticStatus(x + 1, z + along, 1, 1);
    drag({300, 300});
    Wait(0.2f);
    const LogicVector3 direction =
        BattleScene::AIOf(hero).GetAINodeInputParam()->moveForwardParam.targetPos - begin;
    // The finger points diagonally, but the wall blocks x. The target must therefore keep the x of
    // the start and lie more than 5000, half a unit, further along z.
    EXPECT_EQ(direction.x, 0);
    EXPECT_GT(direction.z, 5000);
}

}  // namespace
