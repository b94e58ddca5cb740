/*
 * Plays stages through the client's windows and checks what they bring: gold, vigor, unlocks,
 * messages and the next screen. Tests log in or enter the lobby, then steer the battle with taps
 * and GMCmd commands, and frames must run before the effects of most steps can be seen. Deliver()
 * hands the client a server message directly, which allows late, repeated or invented answers.
 * Balances and settings such as UITap::ignoreDuration are static, so tests about hasty taps set
 * that duration after logging in, where it no longer disturbs the login.
 */
#include <gmock/gmock.h>

#include <set>

#include "app/StagePlayer.h"
#include "app/developer/GMCmd.h"
#include "battle/BattleScene.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/core/export/BattleSpawnExport.h"
#include "battle/skills/damage/ActorHealth.h"
#include "codec/TableFiles.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/camera/BattleCamera.h"
#include "display/scene/GameSpeedManager.h"
#include "engine/animation/Animation.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Outline.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine_core/Clock.h"
#include "player/AbyssDataMgr.h"
#include "player/BagDataMgr.h"
#include "player/LevelDataMgr.h"
#include "player/MatchDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/SavedRecord.h"
#include "session/LogicCoreBehavior.h"
#include "tables/Ids.h"
#include "tables/battle/BattleShop.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/Stages.h"
#include "tables/growth/Economy.h"
#include "tables/lobby/GlobalParameters.h"
#include "texts/Battle.h"
#include "ui/battle/UIBattleResultRows.h"
#include "ui/lobby/stages/UILevelHelper.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/controls/UITap.h"
#include "ui_framework/dialogs/UIMessageBox.h"
#include "ui_framework/messages/Battle.h"
#include "ui_framework/messages/UICommonFloatingInfo.h"

namespace {

using MobaResDBMeta::MoneyType;

int Money(MoneyType kind) {
    return UIMainContext::GetMoney(kind);
}

class StagePlayTest : public StagePlayer {
  protected:
    /// Returns the text of a label, or "" when it is not visible.
    static std::string Read(const char* label) {
        const engine::Object* found = engine::Object::FindActive(label);
        return found ? found->Get<engine::Text>()->GetText() : "";
    }
    // Looks the shop up anew at each call and returns an empty list while none is active, so it
    // can be polled before the shop has opened.
    static std::vector<engine::Object*> Offers() {
        const engine::Object* shop = engine::Object::FindActive("UIBattleShop");
        if (!shop) return {};
        auto offers = shop->Find("chuangkou/m_TransItemParent")->Children();
        // Inactive entries stay in the hierarchy, so without this step the number of children
        // would not tell how many offers the player can see.
        std::erase_if(offers, [](const engine::Object* offer) { return !offer->IsActive(); });
        return offers;
    }
    // Encodes the message and gives its id and bytes to the receive handler, past the socket. The
    // server takes no part in this, so what the client knows can differ from the server's accounts
    // afterwards.
    template <class Message>
    static void Deliver(const Message& message) {
        std::string data;
        proto::Encode(message, data);
        NetMgr::Instance()->GetNetRecvLogicMsgHandler()->OnMessage(Message::Info.id, data);
    }
    // Levels up the controlled actor by command instead of fighting. Callers must still wait for
    // UIBattleShop, as the window needs frames to appear.
    static void EndWave() {
        BattleActorExport* keeper = BattleExport::GetInstance()->GetControlBattleActor();
        GMCmd::ExecuteCmd("MyHeroLevelUp", {{keeper->GetBattleActor()}});
    }
    /// Buys the first offered skill and returns its price, drawing a second time if necessary.
    int BuyASkill() {
        // The free refresh is pressed only before the second draw. The wait in both rounds gives
        // the offers time to appear before they are read.
        for (int draw = 0; draw < 2; ++draw) {
            if (draw) Press("UIBattleShop/chuangkou/m_BtnFreeRefresh");
            Wait(1);
            for (const engine::Object* offer : Offers()) {
                const std::string face = "m_AniRefresh/";
                if (!offer->Find(face + "gr_biaoqian/m_TransNewSkill")->IsActive()) continue;
                const std::string button = face + "m_AniBuy/m_TransBuy/m_BtnBuy";
                EXPECT_TRUE(engine::Pointer::Tap(offer->Find(button)));
                // The price comes from the label inside the button that was just tapped. std::stoi
                // throws if that label does not begin with a number, which would end the test as a
                // failure.
                return std::stoi(
                    offer->Find(button + "/gr/m_TxtCost")->Get<engine::Text>()->GetText());
            }
        }
        // ADD_FAILURE records the failure without returning. The fatal macros cannot be used here,
        // because they need a function that returns void.
        ADD_FAILURE() << "no skill is offered";
        return 0;
    }
};

TEST_F(StagePlayTest, NewPlayerWinsTheFirstStageAndGetsRewards) {
    constexpr int kCoin = 3, kWaveReward = 30, kInterest = 1;  // on any amount
    TableFiles tables(content);
    // Replaces the sources of income with fixed amounts, so that earned() can predict the gold to
    // the coin. Units that drop nothing stay at 0. The weak attack set below keeps the wall nearly
    // whole, which leaves the loss of a box to the damage set by hand later.
    tables.Edit<ResMobaMonsterDescExport>([](auto& unit) {
        if (unit.m_iDropGold) unit.m_iDropGold = kCoin;
    });
    tables.Edit<MonsterBaseAttrDescExport>([](auto& unit) { unit.m_iAttack = 1; });
    tables.Edit<MonsterRefreshDescExport>([](auto& row) { row.m_iWaveGoldReward = kWaveReward; });
    tables.Edit<ResGlobalSystemParametersDescExport>([](auto& row) {
        using enum MobaResDBMeta::GlobalParameterType;
        if (row.m_iResID != static_cast<int>(GLOBALPARAMETERE_WAVE_GOLD_RATE)) return;
        row.m_ParameterValue[0] = 10000;
        row.m_ParameterValue[1] = kInterest;
    });
    // Drops what was read before the tables were edited. This has to happen before Begin(), or the
    // client could go on with the shipped values.
    engine::Assets::ClearCache();
    Begin();
    LogInAsNewPlayer();
    int price = 0;
    // Predicts the gold after the given number of finished waves. Interest is paid for each wave
    // but the first, and the price is captured by reference, so a later purchase is included. With
    // 10 kills, 2 waves and a price of 20, the result is 3 * 10 + 30 * 2 + 1 * 1 - 20 = 71.
    const auto earned = [&price](int waves) {
        const auto& spawns = *BattleExport::GetInstance()->GetBattleSpawnExport();
        return kCoin * spawns.GetTotleWaveDeadCnt() + kWaveReward * waves +
               kInterest * (waves - 1) - price;
    };
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_PASSCARD_VIGOR), 94);
    std::set<size_t> seen;
    // insert() returns the position of the number whether or not it is new, so this waits for 4
    // offers and collects the counts seen on the way. If the offers come singly, the set ends as
    // 0, 1, 2, 3 and 4, which are 5 entries.
    ASSERT_TRUE(WaitUntil([&] { return *seen.insert(Offers().size()).first == 4; }, 600));
    EXPECT_EQ(seen.size(), 5) << "the offers did not come one after another";
    ASSERT_TRUE(FightWave());
    BattleActor* wall =
        BattleExport::GetInstance()->GetControlBattleTeam()->GetBaseActor()->GetBattleActor();
    SetHP(wall, GetHPMax(wall) * 9 / 10);  // costs one of the three boxes
    const engine::Object* sparks = engine::Object::FindActive("UIBattleMain")->Child("sparks");
    EXPECT_GT(sparks->Get<engine::ParticleSystem>()->ParticleCount(), 0);
    EXPECT_TRUE(WaitUntil([&] { return CurrentGold() == earned(1); }))
        << CurrentGold();  // the last coins land
    price = BuyASkill();
    EXPECT_GT(price, 0);
    EXPECT_EQ(CurrentGold(), earned(1));
    Press("UIBattleShop/chuangkou/m_BtnBattle");
    ASSERT_TRUE(WaitUntilClosed("UIBattleShop"));
    EXPECT_FALSE(sparks->IsActive());
    Press("UIBattleMain/m_BtnPrompt");
    EXPECT_FALSE(engine::Object::FindActive("m_BtnPrompt"));
    ASSERT_TRUE(FightWave());
    EXPECT_TRUE(WaitUntil([&] { return CurrentGold() == earned(2); })) << CurrentGold();
    ASSERT_TRUE(FightToTheEnd()) << Log();
    const int waves = BattleExport::GetInstance()->GetBattleSpawnExport()->GetMaxLevel();
    // The last wave brings its coins but neither a wave reward nor interest, as the stage ends
    // with it. With 5 waves, that is 4 rewards and 3 payments of interest, while the kills of all
    // 5 waves are counted.
    EXPECT_EQ(CurrentGold(), earned(waves - 1)) << "the coin of the last kill counts, too";
    Wait(1);
    Press("UIBattleResult/Bg/m_GoNormalLevel/m_BtnBackHall");
    ASSERT_TRUE(WaitUntil(IsInLobby)) << Log();
    const auto& stages = *PlayerDataMgr::GetDataMgr<LevelDataMgr>();
    EXPECT_EQ(stages.GetMaxUnLockLevelID(), 2);
    // A new player has 200 gold, as the test about giving up shows, and the win adds 80. The two
    // boxes opened further down add another 250, which makes 530.
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_GOLD), 280);
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_EXP), 60);

    ASSERT_TRUE(WaitUntilShown("UIUnlock"));  // shows everything that was unlocked
    Press("UIUnlock/m_BtnClose");
    Press("UIHallSelectLevelNodeWidget/m_GoJumpAward/m_BtnJumpAward");
    Wait(0.5f);
    Press("UILevelTasklitemWidgetArray/win/m_BtnAwards");
    ASSERT_TRUE(WaitUntilShown("UICommonAwardTips")) << Log();
    Press("UICommonAwardTips/m_BtnClose");
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_GOLD), 530);  // two boxes, as the wall was damaged
    const auto& bag = *PlayerDataMgr::GetDataMgr<BagDataMgr>();
    EXPECT_EQ(bag.GetBagItemNum(Ids::Items::Pearl), 60);
    EXPECT_EQ(bag.GetBagItemNum(Ids::Items::CopperKey), 1) << "the one from the start";
}

TEST_F(StagePlayTest, StageTriedWithoutLoginEndsAtTheLoginScreen) {
    UIMainContext::playerUID = "7";  // someone has played before
    TryStage(1);
    ASSERT_TRUE(WaitUntil(IsFighting, 20)) << Log();
    GMCmd::ExecuteCmd("BattleResult", {{1}});
    ASSERT_TRUE(WaitUntilShown("UIBattleResult", 20)) << Log();
    Wait(1);
    Press("UIBattleResult/Bg/m_GoNormalLevel/m_BtnBackHall");
    ASSERT_TRUE(WaitUntil(IsAtLogin)) << Log();
    // A normal login must still work after a battle that was fought without one.
    LogInAsNewPlayer();
}

TEST_F(StagePlayTest, ShopIgnoresTapsRightAfterOpeningAndDoubleTaps) {
    LogInAsNewPlayer();
    // Taps that come within half a second of a window's opening or of the previous tap are to be
    // dropped. The waits of 0.6 s below are just long enough for the next tap to count again.
    UITap::ignoreDuration = 0.5f;
    Keeper().GetBattleTeamExport()->AddGold(100);
    EndWave();
    ASSERT_TRUE(WaitUntilShown("UIBattleShop"));
    const int gold = CurrentGold();
    engine::Pointer::Tap("UIBattleShop/chuangkou/m_BtnBattle");
    Wait(0.6f);
    EXPECT_TRUE(IsShown("UIBattleShop"));
    for (int free = Keeper().GetSkillChooseRefreshNum(); free > 0; --free) {
        Press("UIBattleShop/chuangkou/m_BtnFreeRefresh");
        // With 2 free redraws, the first round presses twice and may use only one of them, then
        // waits. The last round leaves without a second press and without the wait, because the
        // press after the loop has to follow closely.
        if (free == 1) break;
        Press("UIBattleShop/chuangkou/m_BtnFreeRefresh");
        EXPECT_EQ(Keeper().GetSkillChooseRefreshNum(), free - 1) << "a double tap redraws once";
        Wait(0.6f);
    }
    // The same spot now costs gold. This press still belongs to the double tap on the free button,
    // so it must not be charged; the next one, after the wait, must be.
    Press("UIBattleShop/chuangkou/m_BtnRefresh");
    EXPECT_EQ(CurrentGold(), gold) << "the redraw was free until a moment ago";
    Wait(0.6f);
    Press("UIBattleShop/chuangkou/m_BtnRefresh");
    EXPECT_LT(CurrentGold(), gold);
    // Removes exactly what is there, which leaves 0. The following redraw cannot be paid then and
    // has to explain itself with a tip.
    Keeper().GetBattleTeamExport()->AddGold(-CurrentGold());
    Wait(0.6f);
    Press("UIBattleShop/chuangkou/m_BtnRefresh");
    EXPECT_TRUE(WaitUntilShown("UICommonTips")) << "there is no gold left";
}

TEST_F(StagePlayTest, IncomeOfTheNextWaveIsHiddenInTheShop) {
    LogInAsNewPlayer();
    Press("UIBattleMain/ziyuan_hun/ziyuan/m_BtnShowTips");
    EXPECT_TRUE(engine::Object::FindActive("m_TransDropTips"));
    // The tips are still open at this point, so it is the opening of the shop that has to hide
    // them.
    EndWave();
    ASSERT_TRUE(WaitUntilShown("UIBattleShop"));
    EXPECT_FALSE(engine::Object::FindActive("m_TransDropTips"));
}

TEST_F(StagePlayTest, GivingUpAStageBringsNoReward) {
    LogInAsNewPlayer();
    Press("UIBattleMain/Top/m_BtnPause");
    ASSERT_TRUE(WaitUntilShown("UIBattlePasue"));
    const int frame = BattleExport::GetInstance()->GetCurrentFrame();
    Wait(5);
    EXPECT_EQ(BattleExport::GetInstance()->GetCurrentFrame(), frame) << "the battle is paused";
    // Opens one more window of the battle during the pause. Quitting must close it within 0.1 s,
    // well before the time allowed for the result window is over.
    UIManager::Instance()->ShowWindow("UIBattleBroadcast");
    Press("UIBattlePasue/Bg/m_BtnQuit");
    EXPECT_TRUE(WaitUntilClosed("UIBattleBroadcast", 0.1f)) << "it closes with the battle";
    ASSERT_TRUE(WaitUntilShown("UIBattleResult", 1.5f)) << Log();
    // The same layer is looked at twice. It must be off behind the result window and on again
    // after the return to the lobby, so whatever hides it also has to restore it.
    const engine::Object& bars = *UIManager::Instance()->GetLayerRoot(UICanvasLayer::BK);
    EXPECT_FALSE(bars.IsActive()) << "the bars of living monsters are hidden";
    auto* look = engine::Object::FindActive("UIBattleResult")->Get<engine::Animation>();
    EXPECT_TRUE(look && look->IsPlaying("Ani_battle_lose"));
    Press("UIBattleResult/Bg/m_GoNormalLevel/m_BtnBackHall");
    ASSERT_TRUE(WaitUntil(IsInLobby));
    EXPECT_TRUE(WaitUntil([&bars] { return bars.IsActive(); }));
    EXPECT_EQ(PlayerDataMgr::GetDataMgr<LevelDataMgr>()->GetMaxUnLockLevelID(), 1);
    // The gold is that of a new player. The vigor of 94 equals the value right after a stage was
    // started in the first test, so giving up does not refund the cost of the start.
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_GOLD), 200);
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_PASSCARD_VIGOR), 94);
}

TEST_F(StagePlayTest, TapMeantForAnEnemyDoesNotGiveUpWhenThePauseMenuOpensLate) {
    LogInAsNewPlayer();
    UITap::ignoreDuration = 0.5f;
    for (const bool isLate : {true, false}) {
        // After a delay of 40 frames, a tap at the place of the quit button may have been meant
        // for the fight, so the menu has to stay open. Without a delay, the same tap counts and
        // closes the menu. The late case must come first, because quitting ends the stage.
        engine::Assets::SetDelay(isLate ? 40 : 0);  // frames
        Press("UIBattleMain/Top/m_BtnPause");
        ASSERT_TRUE(WaitUntilShown("UIBattlePasue"));
        const engine::Object* quit = Node("UIBattlePasue", "Bg/m_BtnQuit");
        // Taps a point on the screen, as a finger would, so the client itself has to find out what
        // lies there.
        engine::Pointer::Tap(
            engine::Vec2(UIManager::Instance()->GetCamera()->WorldToScreen(quit->Position())));
        EXPECT_EQ(IsShown("UIBattlePasue"), isLate);
        Wait(0.6f);
        if (isLate) Press("UIBattlePasue/Bg/m_BtnContinue");
    }
}

TEST_F(StagePlayTest, DefeatShowsReachedWaveAndWhereTheWallBroke) {
    constexpr int kOnTheLeft = -20000, kAtTheWall = 5000;
    LogInAsNewPlayer();
    TList<BattleActorExport*> enemies;
    const BattleExport& battle = *BattleExport::GetInstance();
    const int waves = battle.GetBattleSpawnExport()->GetMaxLevel();
    const LogicVector3 keeper = battle.GetControlBattleActor()->GetPosition();
    // Repeats the search until an enemy remains for which IsDogface() is true. A successful wait
    // therefore guarantees that enemies[0] exists below.
    ASSERT_TRUE(WaitUntil([&] {
        battle.GetFindRangeActors(enemies, keeper, 200000, true,
                                  static_cast<int>(BattleTeamType::BLUE),
                                  static_cast<int>(TeamLegionType::LEGION_ENEMY));
        enemies.Retain([](const BattleActorExport* enemy) { return enemy->IsDogface(); });
        return enemies.Count() > 0;
    }));
    // Moves the enemy before the wall falls, because the result tells where the wall broke. The
    // negative x lies on the left, and z is counted from the keeper's own position.
    BattleScene::Teleport(*enemies[0]->GetBattleActor(), {kOnTheLeft, 0, keeper.z + kAtTheWall});
    GMCmd::ExecuteCmd("Suicide",
                      {{battle.GetControlBattleTeam()->GetBaseActor()->GetBattleActor()}});
    SavedRecord<proto::KeptReports> saved;
    // Opens the record again at each check, as the report is written only after the battle has
    // ended. A single look right after the command would come too early.
    ASSERT_TRUE(WaitUntil([&saved] {
        saved.Open();
        return !!saved.report;
    }));
    EXPECT_EQ(saved.report->player_data->cur_hp, 0);
    EXPECT_EQ(saved.report->player_data->max_hp, 1);
    ASSERT_TRUE(WaitUntilShown("UIBattleResult", 20)) << Log();
    const UIManager& ui = *UIManager::Instance();
    EXPECT_EQ(Read("m_TxtReached"), ui.GetLanguageByKey(Texts::ReachedWave, 1, waves));
    EXPECT_EQ(Read("m_TxtBroken"), ui.GetLanguageByKey(Texts::BrokeAt));
    EXPECT_EQ(Read("m_TxtBest"), "") << "the player has only one skill";
    EXPECT_EQ(Read("m_TxtStronger"), "") << "nothing is unlocked yet";
}

TEST_F(StagePlayTest, TapsMeantForEnemiesOrTheResultPressNoButtonOfTheNextScreen) {
    LogInAsNewPlayer();
    UITap::ignoreDuration = 0.5f;
    GMCmd::ExecuteCmd("BattleResult", {{static_cast<int>(BattleRusult::EVIL_WIN)}});
    ASSERT_TRUE(WaitUntilShown("UIBattleResult", 20)) << Log();
    // This press follows the opening of the result window at once, so it must have no effect. The
    // same press counts after the wait.
    Press("UIBattleResult/Bg/m_GoNormalLevel/m_BtnBackHall");
    Wait(0.6f);
    ASSERT_TRUE(IsShown("UIBattleResult"));
    Press("UIBattleResult/Bg/m_GoNormalLevel/m_BtnBackHall");
    ASSERT_TRUE(WaitUntil([] { return IsShown("UIHallLevelMain") && !IsShown("UICommonLoading"); }))
        << Log();
    // The first press comes just after the loading window has gone and must be ignored. Its check
    // then waits in vain for 0.6 s, which is longer than the ignored half second, so the second
    // press starts the stage.
    for (const bool hasLooked : {false, true}) {
        Press("UIHallSelectLevelNodeWidget/m_BtnStartGame");
        EXPECT_EQ(WaitUntilShown("UICommonLoading", 0.6f), hasLooked);
    }
}

// The pieces of advice have an order of precedence: gold left in the battle, skills that can grow,
// unopened boxes, other rewards. Several reasons hold at once at first, and each defeat removes or
// avoids the one named before. Changing the order of these steps would therefore change the
// expected texts.
TEST_F(StagePlayTest, DefeatSuggestsHowToGetStronger) {
    std::string advice;
    // Ends the running battle and returns to a lobby without open announcements, ready for the
    // next stage. The advice is read before the button is pressed, because Read() finds active
    // labels only. A failed ASSERT leaves just this lambda, and the test goes on.
    const auto end = [&](BattleRusult result) {
        GMCmd::ExecuteCmd("BattleResult", {{static_cast<int>(result)}});
        ASSERT_TRUE(WaitUntilShown("UIBattleResult", 20)) << Log();
        advice = Read("m_TxtStronger");
        Press("UIBattleResult/Bg/m_GoNormalLevel/m_BtnBackHall");
        ASSERT_TRUE(WaitUntil(IsInLobby)) << Log();
        Wait(1);
        CloseAnnouncements();
    };
    LogInAsNewPlayer();
    // The win supplies the unopened boxes that a later defeat points to. They already wait during
    // the first two defeats, where other advice has to take precedence.
    end(BattleRusult::JUSTICE_WIN);
    for (const int money : {Ids::Items::Gold, Ids::Items::Glass}) SetCount(money, 1000);
    StartLatestStage();
    BattleActorExport* keeper = BattleExport::GetInstance()->GetControlBattleActor();
    keeper->OnLevelUp();  // fills the shop
    keeper->GetBattleTeamExport()->AddGold(300);
    for (const SkillSlotParam& offer : keeper->GetLevelUpSkillSlotParams())
        keeper->SelectSkillFinish(offer);
    keeper->BuyFinish();  // without a refresh
    end(BattleRusult::EVIL_WIN);
    EXPECT_EQ(advice, UIManager::Instance()->GetLanguageByKey(Texts::GoldWasLeft));
    StartLatestStage();
    keeper = BattleExport::GetInstance()->GetControlBattleActor();
    keeper->OnLevelUp();
    while (keeper->GetSkillChooseRefreshNum() > 0) keeper->RefreshSkillChoose();  // free
    // Finds the cheapest offer, starting from a number above the expected prices. The gold is then
    // set to that price: with offers at 30 and 40 and 5 gold at hand, 25 are added; with 50 at
    // hand, 20 are taken away.
    int price = 1000;
    for (const SkillSlotParam& offer : keeper->GetLevelUpSkillSlotParams())
        price = std::min(price, offer.shopDescExport->iPrice());
    keeper->GetBattleTeamExport()->AddGold(price - CurrentGold());  // too little to refresh again
    keeper->BuyFinish();
    end(BattleRusult::EVIL_WIN);
    EXPECT_EQ(advice, UIManager::Instance()->GetLanguageByKey(Texts::SkillsCanGrow));
    SetCount(Ids::Items::Gold, 0);
    StartLatestStage();
    end(BattleRusult::EVIL_WIN);
    EXPECT_EQ(advice, UIManager::Instance()->GetLanguageByKey(Texts::BoxesWait));
    Press("UIHallSelectLevelNodeWidget/m_BtnLeftLevel");
    Press("UILevelTasklitemWidgetArray/win/m_BtnAwards");  // opens all three
    CloseAnnouncements();
    Press("UIHallSelectLevelNodeWidget/m_BtnLeftRight");
    // The boxes have paid out gold, which would bring back the advice about growing skills. The 6
    // units of oil below are used up by the start of the stage, so no sweep can be suggested
    // afterwards.
    SetCount(Ids::Items::Gold, 0);
    SetCount(Ids::Items::Oil, 6);  // none is left for a sweep
    StartLatestStage();
    end(BattleRusult::EVIL_WIN);
    EXPECT_EQ(advice, UIManager::Instance()->GetLanguageByKey(Texts::RewardsWait));
}

TEST_F(StagePlayTest, AllowsFiveSweepsPerDayAndThreeMoreForAds) {
    LogInAsNewPlayer();
    GMCmd::ExecuteCmd("BattleResult", {{1}});
    ASSERT_TRUE(WaitUntilShown("UIBattleResult", 20)) << Log();
    Press("UIBattleResult/Bg/m_GoNormalLevel/m_BtnBackHall");
    ASSERT_TRUE(WaitUntil(IsInLobby)) << Log();
    Wait(1);
    CloseAnnouncements();
    Press("UIHallSelectLevelNodeWidget/m_BtnMopup");
    ASSERT_TRUE(WaitUntilShown("UIMopupMain")) << Log();
    // Sweeps 0 to 4 use the daily allowance and 5 to 7 the button for ads. Both kinds cost the
    // same oil and bring the same gold; the ninth attempt after the loop gets only a tip.
    for (int sweep = 0; sweep < 8; ++sweep) {
        const int oil = Money(MoneyType::MONEYTYPE_PASSCARD_VIGOR);
        const int gold = Money(MoneyType::MONEYTYPE_GOLD);
        Press(sweep < 5 ? "UIMopupMain/m_BtnQuickMopup" : "UIMopupMain/m_BtnAvMopup");
        EXPECT_TRUE(WaitUntil([&] { return Money(MoneyType::MONEYTYPE_GOLD) == gold + 80; }))
            << sweep;
        EXPECT_EQ(Money(MoneyType::MONEYTYPE_PASSCARD_VIGOR), oil - 6);
        Wait(0.5f);
        CloseAnnouncements();
        // The experience from a sweep can raise the player's level, and that window would cover
        // the button for the next round. Announcements may wait both before and behind it, so they
        // are closed twice.
        if (IsShown("UILevelUp")) Press("UILevelUp/m_BtnClose");
        CloseAnnouncements();
    }
    Press("UIMopupMain/m_BtnAvMopup");
    EXPECT_TRUE(WaitUntilShown("UICommonTips"));
    // One day in seconds. The count of sweeps for ads must return to 0 without the window being
    // opened anew.
    AdvanceClock(86400);  // the window stays open
    const auto& counts = *PlayerDataMgr::GetDataMgr<AccountDataMgr>();
    EXPECT_EQ(counts.GetCurAdMopUpCnt(MobaResDBMeta::BattleLevelType::LEVEL_MAIN), 0);
    UITap::ignoreDuration = 0.5f;
    const int gold = Money(MoneyType::MONEYTYPE_GOLD);
    engine::Assets::SetDelay(10);  // a slow device shows rewards late
    for (int tap = 0; tap < 2; ++tap) {
        Press("UIMopupMain/m_BtnQuickMopup");
        // Lets the server work between the two taps. If the second tap sent a request as well, it
        // would be carried out and the gold would rise by 160 instead of 80.
        StepServer();
    }
    EXPECT_TRUE(WaitUntilShown("UICommonAwardTips"));
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_GOLD), gold + 80) << "a double tap sweeps once";
}

TEST_F(StagePlayTest, StageRewardCanBeDoubled) {
    LogInAsNewPlayer();
    const int before = Money(MoneyType::MONEYTYPE_GOLD);
    GMCmd::ExecuteCmd("BattleResult", {{1}});
    ASSERT_TRUE(WaitUntilShown("UIBattleResult", 20)) << Log();
    ASSERT_TRUE(WaitUntil([&] { return Money(MoneyType::MONEYTYPE_GOLD) > before; }));
    // Measures the reward instead of assuming an amount. Doubling has to add the same sum once
    // more: if 80 came in, the balance must end at the old one plus 160.
    const int brought = Money(MoneyType::MONEYTYPE_GOLD) - before;
    const auto& shown = PlayerDataMgr::GetDataMgr<MatchDataMgr>()->GetLevelAwardDataList();
    const int once = shown.at(0).awardNum;
    Wait(1);
    Press("UIBattleResult/Bg/m_GoNormalLevel/m_BtnDouble");
    EXPECT_TRUE(
        WaitUntil([&] { return Money(MoneyType::MONEYTYPE_GOLD) == before + 2 * brought; }));
    // Repeats the answer that has already been handled. The reference `shown` follows the live
    // list while `once` keeps the old amount, so a second doubling would show as 4 * once.
    proto::S2cDoubleStageAwardResp repeated;
    repeated.ok = true;
    Deliver(repeated);
    EXPECT_EQ(shown.at(0).awardNum, 2 * once);
    const auto& stages = *PlayerDataMgr::GetDataMgr<LevelDataMgr>();
    EXPECT_EQ(stages.GetLeftLevelDoubleRewardCnt(), stages.GetMaxLevelDoubleRewardCnt() - 1);
}

TEST_F(StagePlayTest, LateRewardsDoNotPutAnotherButtonUnderTheFinger) {
    LogInAsNewPlayer();
    UITap::ignoreDuration = 0.5f;
    GMCmd::ExecuteCmd("BattleResult", {{1}});
    engine::Loop::Run(10);  // without an answer from the server
    const engine::Object* back = Node("UIBattleResult", "Bg/m_GoNormalLevel/m_BtnBackHall");
    ASSERT_TRUE(back) << Log();
    const engine::Vec2 lowerLeftPart{-60, -26};
    const engine::Vec2 finger =
        engine::Vec2(UIManager::Instance()->GetCamera()->WorldToScreen(back->Position())) +
        lowerLeftPart;
    ASSERT_TRUE(WaitUntil([] { return Node("UIBattleResult", "Bg/m_GoNormalLevel/m_BtnDouble"); }));
    // The point was fixed before the rewards moved the buttons. The first tap follows the
    // appearance of the double button at once and must not use it up. The second tap at the same
    // point does, which proves that the finger really lies on that button.
    engine::Pointer::Tap(finger);
    Wait(1);
    const auto& stages = *PlayerDataMgr::GetDataMgr<LevelDataMgr>();
    EXPECT_EQ(stages.GetLeftLevelDoubleRewardCnt(), stages.GetMaxLevelDoubleRewardCnt());
    engine::Pointer::Tap(finger);
    Wait(1);
    EXPECT_LT(stages.GetLeftLevelDoubleRewardCnt(), stages.GetMaxLevelDoubleRewardCnt());
}

TEST_F(StagePlayTest, BattleNotStartedByTheServerIsNotReported) {
    LogInAsNewPlayer();
    // Leaves the stage that the server started, then enters a battle by changing the scene
    // directly. No request is sent for it, so there is no started stage that a report could belong
    // to.
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
    ASSERT_TRUE(WaitUntil([] { return !GameSceneCtrl::Instance()->IsLoadingScene(); })) << Log();
    GameSceneCtrl::Instance()->ChangeScene(SceneType::PVCBATTLE, UIBattleContext::strSceneName);
    ASSERT_TRUE(WaitUntil(IsFighting, 20)) << Log();
    GMCmd::ExecuteCmd("BattleResult", {{1}});
    SavedRecord<proto::KeptReports> saved;
    ASSERT_TRUE(WaitUntil(
        [&saved] {
            saved.Open();
            // Stops at whichever comes first. A report means failure, while the result window
            // shows that the battle has ended without one; waiting for the report alone would
            // always take the full time.
            return saved.report || IsShown("UIBattleResult");
        },
        20));
    EXPECT_FALSE(saved.report);
}

TEST_F(StagePlayTest, HoldingASkillShowsItsRange) {
    LogInAsNewPlayer();
    const engine::Object* slot = engine::Object::FindActive("UIBattleMainSkillItem");
    ASSERT_TRUE(slot);
    const engine::Vec2 at = UIManager::Instance()->GetCamera()->WorldToScreen(slot->Position());
    // Accepts either indicator, since the shape of the range depends on the skill in the slot.
    const auto isShown = [] {
        return engine::Object::FindActive("circularSkillIndicator") ||
               engine::Object::FindActive("lineSkillIndicator");
    };
    engine::Input::FeedPointer(at, true);
    EXPECT_TRUE(WaitUntil(isShown, 0.1f)) << Log();
    engine::Input::FeedPointer(at, false);
    EXPECT_TRUE(WaitUntil([&] { return !isShown(); }, 0.1f));
}

TEST_F(StagePlayTest, CoinsCountWhileTheirWindowIsStillLoading) {
    LogInAsNewPlayer();
    // Three messages of 4 coins make 12. They are posted before another frame runs, so the balance
    // is still 0 directly afterwards, and none of them may get lost while the window loads.
    for (int kill = 0; kill < 3; ++kill)
        UIManager::PostMessage(UIMsgIDDef::ON_BATTLE_DIE_DROP_GOLD,
                               UCommonFloatingInfo{.startPos = {}, .endPos = {}, .count = 4});
    EXPECT_EQ(CurrentGold(), 0);
    EXPECT_TRUE(WaitUntil([] { return CurrentGold() == 12; }, 2)) << CurrentGold();
}

TEST_F(StagePlayTest, BattleTimeStopsInTheShopAndDuringAPause) {
    LogInAsNewPlayer();
    ASSERT_TRUE(FightWave());
    constexpr int kBeam = 6004;
    EXPECT_EQ(Read("m_TxtEnergy"), "") << "no skill uses energy yet";
    BattleExport::GetInstance()->GetControlBattleActor()->AddGoodsGM(kBeam);
    EXPECT_TRUE(WaitUntil([] { return Read("m_TxtEnergy") != ""; }));
    // The shop has been open since the wave ended. The frame counter of the battle must stand
    // still for the whole minute and move again only after the shop is left.
    const int frame = BattleExport::GetInstance()->GetCurrentFrame();
    Wait(60);
    EXPECT_EQ(BattleExport::GetInstance()->GetCurrentFrame(), frame);
    Press("UIBattleShop/chuangkou/m_BtnBattle");
    Wait(1);
    EXPECT_GT(BattleExport::GetInstance()->GetCurrentFrame(), frame);
    Press("UIBattleMain/Top/m_BtnPause");
    ASSERT_TRUE(WaitUntilShown("UIBattlePasue"));
    const int paused = BattleExport::GetInstance()->GetCurrentFrame();
    // Read during the pause as the speed to return to. After the pause, the engine's time scale
    // has to equal it rather than a fixed 1, or the chosen battle speed would be lost.
    const float speed = GameSpeedManager::Instance().GetSpeed(GameSpeedCtlType::BattleMain);
    Wait(60);
    EXPECT_EQ(BattleExport::GetInstance()->GetCurrentFrame(), paused);
    Press("UIBattlePasue/Bg/Toggle/skillDmgToggle/m_BtnSkillDmg");
    Wait(0.1f);
    const engine::Object* skills = engine::Object::FindActive("m_TransAutoSkillContent");
    ASSERT_TRUE(skills && skills->ChildCount() == 2);
    EXPECT_LE(skills->Box()->Size().y, skills->Parent()->Box()->Size().y) << "cut off";
    Press("UIBattlePasue/Bg/m_BtnContinue");
    Wait(1);
    EXPECT_GT(BattleExport::GetInstance()->GetCurrentFrame(), paused);
    EXPECT_EQ(engine::Clock::TimeScale(), speed);
}

TEST_F(StagePlayTest, RecoversFromDamagedHudAndResultWindows) {
    const std::string hud = content + "/" + UIManager::PathOf("UIBattleMain");
    const std::string result = content + "/" + UIManager::PathOf("UIBattleResult");
    engine::Files::Write(hud, "nonsense");
    engine::Files::Write(result, "nonsense");
    // Logs in step by step, because a dialog interrupts the way into the fight here.
    Press("UILoginMain/account/m_BtnLogin");
    ASSERT_TRUE(WaitUntilShown("UILoginCreateRole"));
    Press("UILoginCreateRole/m_BtnCreateRole");
    ASSERT_TRUE(WaitUntil(IsDialogOpen, 20)) << Log();
    const int frame = BattleExport::GetInstance()->GetCurrentFrame();
    Wait(5);
    EXPECT_EQ(BattleExport::GetInstance()->GetCurrentFrame(), frame)
        << "the battle waits for its window";
    // Written files take the place of the shipped ones, so deleting this one brings the intact
    // window back. Confirming the dialog can then load it and the waiting battle starts.
    engine::Files::Delete(hud);
    Press("confirm");
    ASSERT_TRUE(WaitUntil(IsFighting)) << Log();

    GMCmd::ExecuteCmd("BattleResult", {{1}});
    ASSERT_TRUE(WaitUntil(IsDialogOpen, 20)) << Log();
    // The result window is still damaged, so trying again would not help. Cancelling must lead to
    // the lobby, and the time scale has to be back at 1 there.
    Press("cancel");
    EXPECT_TRUE(WaitUntil(IsInLobby)) << Log();
    EXPECT_EQ(engine::Clock::TimeScale(), 1);
}

TEST_F(StagePlayTest, OfflineWinCountsAfterReconnect) {
    LogInAsNewPlayer();
    const int port = server.Port();
    // Ends the life of the server object but keeps its memory, so a new one can be built in the
    // same place. Until then nothing may use it. It must be rebuilt before the fixture goes away,
    // since its destructor would otherwise run a second time on a dead object.
    std::destroy_at(&server);  // saves its players and disconnects
    GMCmd::ExecuteCmd("BattleResult", {{1}});
    engine::Loop::Run(60);  // on any other screen, the client would already ask the player
    EXPECT_FALSE(IsShown("UIMessageBox")) << "it would cover the fight";
    // Uses the same database and the same port, so the client finds its player again when it
    // reconnects by itself.
    std::construct_at(&server, m_Folder / "players.db", port);
    ASSERT_TRUE(IsShown("UIBattleResult")) << Log();
    const auto& stages = *PlayerDataMgr::GetDataMgr<LevelDataMgr>();
    EXPECT_TRUE(WaitUntil([&] { return stages.GetMaxUnLockLevelID() == 2; }, 60)) << Log();
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_GOLD), 280);
    // After the restart, the values come from the stored account. Unchanged numbers show that the
    // win was saved on the server, and that it was credited once only.
    RestartClientAndServer();
    EnterLobby();
    EXPECT_EQ(PlayerDataMgr::GetDataMgr<LevelDataMgr>()->GetMaxUnLockLevelID(), 2);
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_GOLD), 280);
}

TEST_F(StagePlayTest, UnlocksOfAWinAreShownOnceAfterReconnect) {
    EnterLobby();
    proto::S2cLoginRsp back;
    back.playerID = UIMainContext::playerID;
    back.ReConnect = 1;
    proto::PlayerData& player = back.Data.Mutable();
    // Starts from a copy of the stored account, so the answer differs from what the client knows
    // only in the stage added below. The account on the server is not changed.
    player = *server.accounts.Find(UIMainContext::AccountID);
    proto::all_level_info& stages = player.game_level.emplace_back();
    stages.stage_type = 1;
    proto::level_info& won = stages.level_info.emplace_back();
    won.cur_level_id = won.starts_num = 1;
    // Delivers the same answer twice. The win is news the first time; the second time the client
    // knows it already, so no window may open.
    for (const bool isNew : {true, false}) {
        Deliver(back);
        EXPECT_EQ(WaitUntilShown("UIUnlock", 1), isNew);
        UIManager::Instance()->DisableWindow("UIUnlock");
    }
}

TEST_F(StagePlayTest, LongAbsenceBeforeOrDuringAStageNeitherEndsNorCoversIt) {
    EnterLobby();
    // The first round begins in the lobby and starts the stage after the absence. The second finds
    // that fight still running, so its absence falls into the middle of the stage.
    for (const char* absence : {"before it", "in it"}) {
        if (IsFighting()) Wait(5.1f);  // after the first ping, an absence breaks the connection
        ComeBackAfter(400);
        if (!IsFighting()) Press("UIHallSelectLevelNodeWidget/m_BtnStartGame");
        engine::Loop::Run(1.1f);  // the answer is on its way
        ASSERT_TRUE(WaitUntil(IsFighting)) << Log();
        EXPECT_FALSE(WaitUntil([] { return !IsFighting(); }, 2)) << absence;
        EXPECT_FALSE(engine::Object::FindActive("m_GoCircle")) << absence;
    }
}

TEST_F(StagePlayTest, UnlocksAreShownAfterALongAbsenceAtTheResult) {
    LogInAsNewPlayer();
    GMCmd::ExecuteCmd("BattleResult", {{1}});
    ASSERT_TRUE(WaitUntilShown("UIBattleResult"));
    Wait(1);
    // An absence of 400 s is longer than the five minutes after which the client asks for a login
    // elsewhere. At the result it must neither lose the unlocks nor close their window shortly
    // after it opens, hence the check that it stays for 2 more seconds.
    ComeBackAfter(400);
    Press("UIBattleResult/Bg/m_GoNormalLevel/m_BtnBackHall");
    ASSERT_TRUE(WaitUntilShown("UIUnlock"));
    EXPECT_FALSE(WaitUntilClosed("UIUnlock", 2));
}

TEST_F(StagePlayTest, WinCountsWhenTheFirstStageStartsLate) {
    Press("UILoginMain/account/m_BtnLogin");
    ASSERT_TRUE(WaitUntilShown("UILoginCreateRole"));
    Press("UILoginCreateRole/m_BtnCreateRole");
    ASSERT_TRUE(WaitUntil([] { return UIMainContext::playerID != 0; }));
    // Steps the client alone, so the server's answer is held back for up to 400 * 0.02 = 8 s. The
    // loop ends early if the client reaches the lobby in the meantime, and the stage has to start
    // from there, too.
    for (int frame = 0; frame < 400 && !IsInLobby(); ++frame) engine::Loop::Step(0.02f);
    ASSERT_TRUE(WaitUntil(IsFighting, 20)) << Log();
    GMCmd::ExecuteCmd("BattleResult", {{1}});
    EXPECT_TRUE(WaitUntil([] { return Money(MoneyType::MONEYTYPE_EXP) == 60; })) << Log();
}

TEST_F(StagePlayTest, UnsentWinIsCreditedAfterAClientRestart) {
    LogInAsNewPlayer();
    std::destroy_at(&server);
    GMCmd::ExecuteCmd("BattleResult", {{1}});
    engine::Loop::Run(1);
    // The win was never sent, because no server existed when the battle ended. It is now kept only
    // on the client's side and has to survive the restart.
    std::construct_at(&server, m_Folder / "players.db");
    RestartClientAndServer();
    // Another player logs in first on the same client. The kept win must neither be credited to
    // this account nor be thrown away by the login.
    UIMainContext::AccountID = "tove";
    EnterLobby();
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_EXP), 0) << "the win belongs to another player";
    // The first login of the winner credits the win and shows the award. The second must find
    // nothing left to send, so the experience stays at 60 instead of reaching 120.
    for (int login = 0; login < 2; ++login) {
        RestartClientAndServer();
        EnterLobby();
        EXPECT_EQ(WaitUntilShown("UICommonAwardTips", 1), login == 0);
        EXPECT_EQ(Money(MoneyType::MONEYTYPE_EXP), 60);
    }
}

TEST_F(StagePlayTest, TellsOnceThatAnInterruptedBattleIsOver) {
    LogInAsNewPlayer();
    // The first restart cuts the battle off. The login after it tells the player, and that has to
    // settle the matter, so the second login stays silent.
    for (int login = 0; login < 2; ++login) {
        RestartClientAndServer();
        EnterLobby();
        EXPECT_EQ(WaitUntilShown("UICommonTips", 1), login == 0);
    }
}

TEST_F(StagePlayTest, ShowsOutdatedClientErrorOnlyAfterTheBattle) {
    const auto isMessageBoxShown = [this] { return WaitUntilShown("UIMessageBox", 1); };
    LogInAsNewPlayer();
    proto::S2cLoginRsp refusal;  // from a server that restarted with a new version
    refusal.RetCode = 1;
    refusal.reason = "ErrClientVersionOld";
    Deliver(refusal);
    EXPECT_FALSE(isMessageBoxShown()) << "either answer would end the battle";
    GMCmd::ExecuteCmd("BattleResult", {{1}});
    ASSERT_TRUE(WaitUntilShown("UIBattleResult", 20)) << Log();
    // The refusal is not delivered again, so the client must have kept it during the fight and
    // show it now.
    EXPECT_TRUE(isMessageBoxShown());
}

TEST_F(StagePlayTest, ShowsUpdateNoticeUntilAnsweredButNotDuringAStage) {
    const auto isMessageBoxShown = [this] { return WaitUntilShown("UIMessageBox", 1); };
    const proto::S2cVersionCheckNotify notify;
    LogInAsNewPlayer();
    Deliver(notify);
    EXPECT_FALSE(isMessageBoxShown()) << "either answer would end the stage";
    LogicCoreBehavior::instance->ReBackSceneToLogin();
    ASSERT_TRUE(WaitUntil(IsAtLogin)) << Log();
    // At the login screen the notice may appear at once. The player then dismisses it, and it must
    // not come back after entering the lobby.
    Deliver(notify);
    EXPECT_TRUE(isMessageBoxShown());
    Press("UIMessageBox/chuangkou/gr/m_BtnCancle");
    EnterLobby();
    EXPECT_FALSE(isMessageBoxShown()) << "it was another server";

    // Now the notice arrives during a stage and is held back. Leaving for the lobby has to bring
    // it up without a second delivery.
    StartLatestStage();
    Deliver(notify);
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
    EXPECT_TRUE(isMessageBoxShown());

    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
    Deliver(notify);
    // An unanswered notice has to return after each change of scene, not just after the first. The
    // last round starts one more change, which the wait behind the loop completes.
    for (int change = 0; change < 2; ++change) {
        ASSERT_TRUE(WaitUntil([] { return !GameSceneCtrl::Instance()->IsLoadingScene(); }))
            << Log();
        EXPECT_TRUE(isMessageBoxShown()) << "a change of scene closes all windows";
        GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
    }
    ASSERT_TRUE(WaitUntil([] { return !GameSceneCtrl::Instance()->IsLoadingScene(); })) << Log();
    // Both questions share one message box, so this one takes the place of the notice. Answering
    // it does not answer the notice, which has to come back.
    UIMessageBox::Show({.content = "another question"});
    ASSERT_TRUE(isMessageBoxShown());
    Press("UIMessageBox/chuangkou/gr/m_BtnSure");
    EXPECT_TRUE(isMessageBoxShown()) << "another question has replaced it";
    // Reports a socket error by hand, so the connection counts as lost while the notice is open.
    // Cancelling has to lead to the login screen then.
    NetMgr::Instance()->ProcessLogicSocketError(0);  // the server is being updated
    Wait(1);
    Press("UIMessageBox/chuangkou/gr/m_BtnCancle");
    EXPECT_TRUE(WaitUntil(IsAtLogin)) << Log();
}

TEST_F(StagePlayTest, LateStageResultMarksNewMonstersInTheBestiary) {
    EnterLobby();
    Command("unlock_game_level 2");
    const auto isMarked = [] {
        // A missing parent or dot counts as unmarked, just like a hidden dot. That way the check
        // works before the dot has ever been created.
        const engine::Object* parent = engine::Object::FindActive("m_TransTujianRedParent");
        const engine::Object* dot = parent ? parent->Child("UIRedPoint") : nullptr;
        return dot && dot->IsActive();
    };
    EXPECT_FALSE(isMarked());
    proto::S2cZelvoGameOverResp end;
    end.stage_type = end.cur_level.Mutable().cur_level_id = 1;
    Deliver(end);
    EXPECT_TRUE(WaitUntil(isMarked, 1));
}

TEST_F(StagePlayTest, RepeatedAnswerDoesNotStartTheStageAgain) {
    LogInAsNewPlayer();
    proto::S2cZelvoStartGameRsp start;
    start.ok = true;
    start.stage_type = start.cur_level_id = 1;
    // The same answer arrives twice, once during the fight and once in the lobby. Neither has an
    // open request behind it, so the log may contain only the change from the login.
    Deliver(start);
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
    ASSERT_TRUE(WaitUntil(IsInLobby));
    Deliver(start);
    EXPECT_EQ(CountInLog("ChangeSceneto:PVCBATTLE"), 1);

    constexpr auto kAbyss = MatchDataMgr::BattleLevelType::LEVEL_ABYSS;
    // Opens a request for the first abyss floor. The old answer for the main stage and the refusal
    // that follow must not use it up: the server's real answer arrives during the wait, and the
    // floor has to start then.
    PlayerDataMgr::GetDataMgr<MatchDataMgr>()->OnC2sZelvoStartGameReq(1, kAbyss);
    proto::S2cZelvoStartGameRsp refusal;
    refusal.stage_type = static_cast<int32_t>(kAbyss);
    refusal.cur_level_id = 1;
    Deliver(start);
    Deliver(refusal);
    EXPECT_TRUE(WaitUntil([=] { return UIBattleContext::levelType == kAbyss; }))
        << "paid for nothing";
}

TEST_F(StagePlayTest, LateStageResultIsNotThatOfTheNextStage) {
    LogInAsNewPlayer();
    proto::S2cZelvoGameOverResp end;
    end.items.emplace_back().tid = Ids::Items::Glass;
    // The result arrives while a new stage is running. Its item belongs to an earlier one, so it
    // must not turn up in the list that this stage will show at its end.
    Deliver(end);
    EXPECT_TRUE(PlayerDataMgr::GetDataMgr<MatchDataMgr>()->GetLevelAwardDataList().empty());
}

TEST_F(StagePlayTest, LateStageResultUpdatesThePriceOfASweep) {
    constexpr char kPrice[] = "m_BtnQuickMopup/gr/m_TxtFreeCost";
    EnterLobby();
    UIManager::Instance()->ShowWindow("UIMopupMain");
    ASSERT_TRUE(WaitUntilShown("UIMopupMain"));
    EXPECT_EQ(TextAt("UIMopupMain", kPrice), "0") << "no stage has been won";
    proto::S2cZelvoGameOverResp end;
    end.win = true;
    proto::level_info& won = end.cur_level.Mutable();
    end.stage_type = won.cur_level_id = won.starts_num = 1;
    // The window is already open with a price of 0. The result has to update the label in place,
    // because the window is not opened again before the check.
    Deliver(end);
    EXPECT_EQ(TextAt("UIMopupMain", kPrice),
              std::to_string(LevelDataMgr::GetResumeVigorByLevel(1)));
}

TEST_F(StagePlayTest, GMButtonWorksOnlyInGMMode) {
    LogInAsNewPlayer();
    EXPECT_FALSE(engine::Pointer::Tap("UIBattleMain/Top/m_BtnGM"));
    // The setting is changed before the restart, so the test does not depend on a running battle
    // noticing it. The same button then opens the window it did not react to before.
    engine::Settings::SetInt("Developer.GmMode", 1);
    RestartClientAndServer();
    EnterLobby();
    Press("UIHallSelectLevelNodeWidget/m_BtnStartGame");
    ASSERT_TRUE(WaitUntil(IsFighting, 20)) << Log();
    Press("UIBattleMain/Top/m_BtnGM");
    EXPECT_TRUE(WaitUntilShown("UIBattleGM"));
}

TEST_F(StagePlayTest, TwoQuickTapsStartOneBattle) {
    proto::PlayerData player;
    player.name = "Mira";
    proto::MoneyData& oil = player.wallet.emplace_back();
    oil.money_type = static_cast<int32_t>(MoneyType::MONEYTYPE_PASSCARD_VIGOR);
    // Exactly enough for one start, which leaves 0. If the second tap sent a request, the log
    // would contain a second answer even if the server refused it for lack of oil.
    oil.num = 6;
    EnterLobby(player);
    for (int tap = 0; tap < 2; ++tap) Press("UIHallSelectLevelNodeWidget/m_BtnStartGame");
    ASSERT_TRUE(WaitUntil(IsFighting, 20)) << Log();
    EXPECT_EQ(CountInLog("OnS2cZelVoStartGameRsp"), 1);
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_PASSCARD_VIGOR), 0);
}

TEST_F(StagePlayTest, AbyssLeadsToTheNextFloorUntilDailyTriesAreUsed) {
    EnterLobby();
    // Lets an hour pass before any floor has been cleared. The last check relies on it: idle time
    // counted from before the first win would be an hour or more.
    AdvanceClock(3600);
    engine::Screen::SetResolution(750, 1000);  // the lowest screen: two rows do not fit
    UIManager::Instance()->ShowWindow("UIAbyssMain");
    Wait(0.5f);
    Press("m_BtnChange");
    engine::Screen::Reset();
    // Each round ends with the button for the next floor, so the floors follow one another without
    // a visit to the lobby. After the third, the daily tries are used up and the same button
    // brings only a tip, which leaves the result window open.
    for (int floor = 1; floor <= 3; ++floor) {
        ASSERT_TRUE(WaitUntil(IsShopOpen, 30)) << floor << Log();
        EXPECT_EQ(BattleExport::GetInstance()->GetBattleLevelID(), floor);
        EXPECT_EQ(CurrentGold(), 40);
        Press("UIBattleShop/chuangkou/m_BtnBattle");
        Wait(0.5f);
        Press("UIBattleMain/Top/m_BtnPause");
        ASSERT_TRUE(WaitUntilShown("UIBattlePasue"));
        const engine::Object* rewards = engine::Object::FindActive("m_TransResoultRewardContent");
        ASSERT_TRUE(rewards && rewards->ChildCount() > 0);
        EXPECT_EQ(rewards->Child(0)->Find("m_TxtRewardCnt")->Get<engine::Text>()->GetText(),
                  engine::Format("x{0}", UILevelHelper::GetFloorAwardData(floor)[0].awardNum));
        Press("UIBattlePasue/Bg/m_BtnContinue");
        GMCmd::ExecuteCmd("BattleResult", {{1}});
        ASSERT_TRUE(WaitUntilShown("UIBattleResult", 20)) << Log();
        Wait(1);
        Press("UIBattleResult/Bg/m_GoAbyssLevel/m_BtnAbyssAgain");
        // An answer that arrived while the scene was loading.
        proto::S2cPingRsp late;
        // The ping time is in milliseconds and lies one second back: at a real time of 50 s it is
        // 49000. The next floor must start in spite of this old answer.
        late.PingTime = static_cast<int32_t>((engine::Clock::RealTime() - 1) * 1000);
        Deliver(late);
    }
    EXPECT_TRUE(WaitUntilShown("UICommonTips"));
    EXPECT_TRUE(IsShown("UIBattleResult"));
    const AbyssDataMgr& abyss = *PlayerDataMgr::GetDataMgr<AbyssDataMgr>();
    EXPECT_EQ(abyss.GetMaxPassFloorID(), 3);
    EXPECT_LT(UIMainContext::GetServerTime() - abyss.GetAbyssHangupTime(), 3600)
        << "the time before the first floor was cleared earns nothing";
}

TEST_F(StagePlayTest, PassedAbyssFloorsEarnIdleRewards) {
    proto::PlayerData player;
    proto::all_level_info& floors = player.game_level.emplace_back();
    floors.stage_type = static_cast<int32_t>(MobaResDBMeta::BattleLevelType::LEVEL_ABYSS);
    // Floor 3 is the highest unlocked one, which means that floors 1 and 2 have been passed.
    // Without a passed floor, the two hours below would earn nothing.
    floors.unlock_max_level_id = 3;
    EnterLobby(player);
    AdvanceClock(2 * 3600);
    UIManager::Instance()->ShowWindow("UIAbyssGuaji");
    ASSERT_TRUE(WaitUntilShown("UIAbyssGuaji"));
    Press("UIAbyssGuaji/chuangkou/m_BtnQuickMopup");
    EXPECT_TRUE(WaitUntilShown("UICommonAwardTips"));
    EXPECT_TRUE(PlayerDataMgr::GetDataMgr<AbyssDataMgr>()->GetHookUpAward().empty());
}

TEST_F(StagePlayTest, LastPassedAbyssFloorCanBeSweptThreeTimesADay) {
    constexpr int kPassed = 2, kSweepsADay = 3;
    proto::PlayerData player;
    proto::all_level_info& abyss = player.game_level.emplace_back();
    abyss.stage_type = static_cast<int32_t>(MobaResDBMeta::BattleLevelType::LEVEL_ABYSS);
    // The highest unlocked floor is one above the last passed one, so floor 3 is unlocked when
    // floor 2 has been passed.
    abyss.unlock_max_level_id = kPassed + 1;
    EnterLobby(player);
    CloseAnnouncements();
    UIManager::Instance()->ShowWindow("UIAbyssMain");
    ASSERT_TRUE(WaitUntil([] { return engine::Object::FindActive("m_GoIsPassed"); }));
    const UICommonAwardTipsData reward = UILevelHelper::GetFloorAwardData(kPassed).at(0);
    const int before = ItemCount(reward.awardID);
    // Makes one attempt more than the day allows. In round 4, `swept` stays at 3, so the label
    // must still read 3/3 and the bag must hold three rewards, while a tip explains the refusal.
    for (int sweep = 1; sweep <= kSweepsADay + 1; ++sweep) {
        const engine::Object* passed = engine::Object::FindActive("m_GoIsPassed");
        ASSERT_TRUE(passed) << "the tap started the floor instead of a sweep";
        engine::Pointer::Tap(passed->Parent());
        Wait(0.5f);
        EXPECT_EQ(IsShown("UICommonTips"), sweep > kSweepsADay);
        const int swept = std::min(sweep, kSweepsADay);
        EXPECT_THAT(passed->Parent()->Child("m_TxtMouup")->Get<engine::Text>()->GetText(),
                    testing::HasSubstr(engine::Format("{0}/{1}", swept, kSweepsADay)));
        EXPECT_EQ(ItemCount(reward.awardID), before + swept * reward.awardNum);
        CloseAnnouncements();
    }
}

TEST_F(StagePlayTest, TargetMarkerDisappearsWhenTheTargetDies) {
    LogInAsNewPlayer();
    // The second round shows that the marker and the outline work again for a new target after
    // they were removed with the first.
    for (int target = 0; target < 2; ++target) {
        TList<BattleActorExport*> enemies;
        ASSERT_TRUE(WaitUntil([&enemies] {
            constexpr int kBelowTheSurf = 40000;
            BattleExport::GetInstance()->GetFindRangeActors(
                enemies, {0, 0, 0}, kBelowTheSurf, true, static_cast<int>(BattleTeamType::BLUE),
                static_cast<int>(TeamLegionType::LEGION_ENEMY));
            enemies.Retain([](const BattleActorExport* enemy) { return enemy->IsDogface(); });
            return enemies.Count() > 0;
        }));
        engine::Pointer::Tap(
            BattleCamera::Ins()->WorldLogicPosToScreenPoint(enemies[0]->GetPosition()));
        EXPECT_TRUE(engine::Object::FindActive("ui_attack"));
        // Fetched while the enemy is alive and looked at again after its death. Hiding the marker
        // alone is not enough; the outline of the dying enemy has to go as well.
        const engine::Ref<engine::Outline> outline =
            ActorDisplayMgr::GetActorDisplay(enemies[0])->Owner()->GetInChildren<engine::Outline>();
        ASSERT_TRUE(outline && outline->IsOn());
        GMCmd::ExecuteCmd("Suicide", {{enemies[0]->GetBattleActor()}});
        Wait(0.05f);
        EXPECT_FALSE(engine::Object::FindActive("ui_attack"));
        EXPECT_FALSE(outline->IsOn());
    }
}

TEST_F(StagePlayTest, DamageOfASummonedLampCountsForItsSkill) {
    constexpr int kSkill = Ids::Skills::LampCall * 100 + 1;
    LogInAsNewPlayer();
    BattleActorExport* hero = BattleExport::GetInstance()->GetControlBattleActor();
    hero->OnAddEquipSkill(kSkill);
    // The lamp deals its damage as a unit of its own, but the total is looked up at the hero under
    // the skill that called it. It stays at 0 if the damage is not passed on.
    EXPECT_TRUE(WaitUntil([&] { return SkillStats(*hero, kSkill).damage > 0; }, 30)) << Log();
}

TEST_F(StagePlayTest, ShowsTheDropsOfABoss) {
    constexpr int kStage = 5;
    proto::PlayerData player;
    player.name = "Mira";
    proto::MoneyData& oil = player.wallet.emplace_back();
    oil.money_type = static_cast<int32_t>(MoneyType::MONEYTYPE_PASSCARD_VIGOR);
    oil.num = 60;
    proto::all_level_info& main = player.game_level.emplace_back();
    main.stage_type = static_cast<int32_t>(MobaResDBMeta::BattleLevelType::LEVEL_MAIN);
    // Stages 1 to 4 get three stars and stage 5 none, so the player stands right before the fifth.
    // The flags mark the boxes as taken.
    for (int stage = 1; stage <= kStage; ++stage) {
        proto::level_info& info = main.level_info.emplace_back();
        info.cur_level_id = stage;
        info.starts_num = stage < kStage ? 3 : 0;
        info.reward_request_index_flag = {1, 1, 1};
    }
    main.unlock_max_level_id = kStage;
    EnterLobby(player);
    PlayerDataMgr::GetDataMgr<MatchDataMgr>()->OnC2sZelvoStartGameReq(
        kStage, MobaResDBMeta::BattleLevelType::LEVEL_MAIN);
    ASSERT_TRUE(WaitUntil(IsFighting, 20)) << Log();
    // Runs for at most 600 rounds, which are 300 s of waiting plus the presses. Each round leaves
    // an open shop and kills the enemies present, so the waves pass quickly until the drops
    // appear. They must come before the result window. Units may still be dying when the next
    // command arrives, which is why the log is checked for second deaths afterwards.
    for (int i = 0; i < 600 && !IsShown("UIBattleDrop"); ++i) {
        Wait(0.5f);
        if (IsShopOpen()) Press("UIBattleShop/chuangkou/m_BtnBattle");
        ASSERT_FALSE(IsShown("UIBattleResult"));
        GMCmd::ExecuteCmd("KillAllArm", {{static_cast<int>(BattleTeamType::RED)}});
    }
    EXPECT_TRUE(IsShown("UIBattleDrop"));
    EXPECT_EQ(CountInLog("BattleActorDeadcurLiveCnt"), 0) << "dead units died again";
}

}  // namespace
