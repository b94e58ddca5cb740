/*
 * Runs whole battles in a simulated client: entering, fighting, pausing, replaying, watching,
 * reconnecting and leaving. Tests fill the static UIBattleContext first, then change the scene,
 * which creates the battle from that context. Battles between players start instead from a login
 * answer handed to the message handler; its contents are copied from a battle that was created
 * locally. The context, the clock and several managers are shared by the whole process, so the
 * order of these steps matters, and some tests set values back at their end.
 */
#include <algorithm>
#include <numeric>

#include "app/RunningClient.h"
#include "base/StateVisitor.h"
#include "battle/Wire.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/PVPBattleReplayer.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/protocol/BattleCreation.h"
#include "battle/protocol/Connection.h"
#include "battle/protocol/MessageIds.h"
#include "battle/protocol/PlayerMessages.h"
#include "battle/skills/flow/FlowTemplate.h"
#include "display/assets/ResourceMgr.h"
#include "display/scene/BattleSceneDisplay.h"
#include "display/scene/BattleSettleParam.h"
#include "display/scene/GameSpeedManager.h"
#include "display/scene/ProfilerBattleHelper.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "net/LogicNetMgr.h"
#include "net/NetMgr.h"
#include "net/NetRecvBattleMsgHandler.h"
#include "net_messages/BattleHistory.h"
#include "net_messages/Stage.h"
#include "player/MatchDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/BattleDebug.h"
#include "session/GameSceneCtrl.h"
#include "session/LogicCoreBehavior.h"
#include "session/UIBattleContext.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "tables/battle/SkillPhases.h"
#include "tables/battle/Stages.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

using enum LegionType;
using enum BattleProtocol::CS_SUB_MSGID_BATTLESVR;
using Context = UIBattleContext;

class EnterBattleTest : public RunningClient {
  protected:
    EnterBattleTest() {
        StartClient();
        EXPECT_TRUE(WaitUntil(IsAtLogin)) << Log();
    }

    template <class Record>
    static void ReceiveFromBattleServer(BattleProtocol::CS_SUB_MSGID_BATTLESVR id,
                                        const Record& record) {
        // The packed record goes straight to the message handler, so a test can play the battle
        // server without a connection.
        NetRecvBattleMsgHandler::OnMessage(static_cast<int>(id), Packed(record));
    }
    /// Sets up the context like the server's answer to a start.
    static void SetUpContext(int level) {
        // The level needs a row in the table, as the result is dereferenced at once.
        const auto& row = *RowOf<ResLevelBaseDescExport>(level);
        // The reset comes before the assignments, which it could otherwise undo. For the same
        // reason, tests change single fields of the context after calling this helper.
        Context::ResetData();
        Context::levelID = level;
        Context::baseID = UIMainContext::baseResId;
        Context::sceneID = row.GetMapID();
        Context::freshMonsterCfgGroupID = row.GetFreshMonsterCfgID();
        // GetSceneName takes no arguments and can go only by shared state, so it is called after
        // the ids are set.
        Context::strSceneName = Context::GetSceneName();
        proto::playerInfo player;
        player.player_id = 77;
        player.nick_name = "Anna";
        player.hero_id = UIMainContext::heroResId;
        Context::justicePlayerCnt = Context::evilPlayerCnt = 1;
        Context::SetBattleSelectTeamInfos(LEGION_JUSTICE, 0, &player,
                                          Context::justiceSelectTeamInfo);
        // Skins are set on the first entry of the list, which exists only after the call above has
        // filled it.
        MatchDataMgr::SetSkins(Context::justiceSelectTeamInfo.front());
        // The other side gets no player record; its team is later expected not to count as a
        // player.
        Context::SetBattleSelectTeamInfos(LEGION_EVIL, 0, nullptr, Context::evilSelectTeamInfo);
        Context::default_skill_id = 1101101;
    }
    // Waits for the end of loading but does not check that a battle exists, since some tests make
    // its creation fail. Callers that need one have to test CurBattle themselves.
    static void Enter(SceneType type = SceneType::PVCBATTLE) {
        GameSceneCtrl::Instance()->ChangeScene(type, Context::strSceneName);
        EXPECT_TRUE(WaitUntil([] { return !GameSceneCtrl::Instance()->IsLoadingScene(); }));
    }
    /// Returns the battle server's answer to a login, with the battle of the first stage.
    BattleProtocol::CSBattleLoginRsp MakeBattleLogin() const {
        // A battle is really entered here, as that is the simplest source of a complete set of
        // create parameters. It is still the current scene when this returns, and the login
        // message then replaces it. Because this resets the context, callers have to set fields
        // such as the audience list afterwards.
        SetUpContext(1);
        Enter();
        BattleProtocol::CSBattleLoginRsp login;
        const Battle* battle = BattleCore::CurBattle();
        EXPECT_TRUE(battle) << Log();
        // The parameters are copied by value, so the login stays usable after the battle they came
        // from has ended.
        if (battle) login.stCreateParams = *battle->GetCreateParams();
        return login;
    }
    struct FightResult {
        std::vector<uint64_t> states;  // after every frame
        double seconds = 0;            // without the pause and the end sequence
    };
    // Plays the battle to its end and hashes its state after every battle frame, so that two runs
    // can be compared frame by frame. The context must have been set up before; it is not changed
    // here, so a second call starts from the same one.
    static FightResult Fight(float speed) {
        // Both runs need the same value here, or their random numbers would differ.
        engine::Clock::SetRealTime(100);  // the seed
        Enter();
        // The coins in this window land in real time, and its shop would wait for a player.
        UIManager::Instance()->DestroyWindow("UIBattleMain");
        GameSpeedManager::Instance().SetSpeed(GameSpeedCtlType::BattleMain, speed);
        FightResult fought;
        std::vector<uint64_t>& states = fought.states;
        // The limit of 6000 frames ends the loop if a battle does not finish, so the caller has to
        // check IsFinished.
        while (BattleCore::Ins() && !BattleCore::Ins()->IsFinished() && states.size() < 6000) {
            engine::Loop::Step(engine::Clock::kFixedStep);
            if (BattleCore::CurBattle()->GetCurBattlePhase() == BATTLEPHASE::BATTLE_RUNNING) {
                // Counts loop steps, not battle frames, and stands before the `continue` so that
                // steps without a new frame count too. A fight of 60 seconds at speed 1 should
                // thus give about 30 at speed 2.
                fought.seconds += engine::Clock::kFixedStep;
            }
            // The number of stored hashes equals the last frame seen. With 5 hashes and the battle
            // still at frame 5, there is nothing new to store; at frame 6, the sixth hash is
            // added. Hashing on every step would store more entries in the slow run than in the
            // fast one.
            if (BattleCore::Ins()->GetCurrFrame() == std::ssize(states)) continue;
            StateHash hash;
            BattleCore::CurBattle()->State(hash);
            states.push_back(hash.Value());
            // Reached only after a new hash was added, so the pause happens once, at the 200th
            // frame.
            if (states.size() == 200) PauseForAMinute();
        }
        return fought;
    }
    // A paused battle must neither advance by a frame nor leave its running phase. The minute runs
    // outside the loop in Fight, so it does not add to the measured seconds.
    static void PauseForAMinute() {
        GameSpeedManager::Instance().Pause(GameSpeedCtlType::UIPause);
        const int64_t frame = BattleCore::Ins()->GetCurrFrame();
        engine::Loop::Run(60);
        EXPECT_EQ(BattleCore::Ins()->GetCurrFrame(), frame);
        EXPECT_EQ(BattleCore::CurBattle()->GetCurBattlePhase(), BATTLEPHASE::BATTLE_RUNNING);
        // Pause and resume use the same UIPause entry, apart from the BattleMain entry that holds
        // the chosen speed.
        GameSpeedManager::Instance().Resume(GameSpeedCtlType::UIPause);
    }
    // The lobby window can already be open beneath the loading window, so both are checked.
    static bool IsInLobby() { return IsShown("UIMainEnter") && !IsShown("UICommonLoading"); }
};

TEST_F(EnterBattleTest, FillsCreateParamsFromThePlayersLoadout) {
    engine::Screen::SetResolution(1080, 1920);
    SetUpContext(1);
    // The list is filled with 1 to 20, so slot i holds i + 1: the checks expect 1 in slot 0 and 15
    // in slot 14.
    Context::choose_skill_list.resize(20);
    std::iota(Context::choose_skill_list.begin(), Context::choose_skill_list.end(), 1);
    Context::equipid_List = {8020};
    Context::gemAttr_list = {7002};
    Context::halidomid_List = {8715};
    // The three collection lists belong together by index: item 8802 has level 3 and two stars.
    Context::collectionid_List = {8802};
    Context::collectionLv_List = {3};
    Context::collectionStar_List = {2};
    // A reference into the context, so these changes reach the battle only if they are made before
    // Enter.
    UIBattleSelectTeamInfo& keeper = Context::justiceSelectTeamInfo.front();
    keeper.mainSkinInfo = {9002, 5, 1};
    keeper.wallInfo.skinID = 9012;
    keeper.wallInfo.lv = 4;
    keeper.wallInfo.iCarrySkill = {6004};
    Enter();
    ASSERT_TRUE(BattleCore::CurBattle()) << Log();

    const BattleCreateParams& record = *BattleCore::CurBattle()->GetCreateParams();
    const BattleSceneParams& scene = record.stSceneParams;
    // Widths are in ten-thousandths of a unit. 75037 divided by 1080/1920 gives a view height of
    // about 133400.
    EXPECT_EQ(scene.iScreenWidth, 75037);
    EXPECT_EQ(scene.ChoseSkillIDs[0], 1);
    EXPECT_EQ(scene.ChoseSkillIDs[14], 15);
    EXPECT_EQ(scene.iInitSkillID, 1101101);
    EXPECT_EQ(scene.InitEquipIDs[0], 8020);
    EXPECT_EQ(scene.InitGemAttrs[0], 7002);
    // Slots beyond the end of a list stay 0.
    EXPECT_EQ(scene.InitGemAttrs[1], 0);
    EXPECT_EQ(scene.InitHalidomIDs[0], 8715);
    EXPECT_EQ(scene.InitCollectionIDs[0], 8802);
    EXPECT_EQ(scene.InitCollectionLvs[0], 3);
    EXPECT_EQ(scene.InitCollectionStars[0], 2);
    // Slot 2 holds the player's blue team; slot 1 is the opponent, and slot 3 is unused in a
    // battle with one team on each side.
    const BattleTeamCreateParams& player = record.astTeamStateParams[2];
    EXPECT_EQ(player.szPlayName, "Anna");
    EXPECT_EQ(player.iPlayerID, 77);
    EXPECT_TRUE(player.chBIsPlayer && player.chBControlPlayer);
    EXPECT_EQ(player.stHeroParams.stMainHero.iSkinID, 9002);
    EXPECT_EQ(player.stHeroParams.stMainHero.iSkinStarLv, 1);
    EXPECT_EQ(player.stWallParams.iResID, UIMainContext::baseResId);
    EXPECT_EQ(player.stWallParams.iSkinID, 9012);
    EXPECT_EQ(player.stWallParams.iLv, 4);
    EXPECT_EQ(player.stWallParams.iCarrySkill[0], 6004);
    EXPECT_FALSE(record.astTeamStateParams[1].chBIsPlayer);
    EXPECT_FALSE(record.astTeamStateParams[3].chBActive);
    EXPECT_EQ(BattleCore::GetControlBattleTeamType(), BattleTeamType::BLUE);
}

TEST_F(EnterBattleTest, LimitsTheBattleWidthInAWideWindowAndKeepsItInViewInANarrowOne) {
    engine::Screen::SetResolution(1600, 900);
    SetUpContext(1);
    Enter();
    ASSERT_TRUE(BattleCore::CurBattle()) << Log();
    const int width = BattleCore::CurBattle()->GetCreateParams()->stSceneParams.iScreenWidth;
    // This is 0.75 of the view height of 133400 that the previous test implies. The full ratio of
    // 1600/900 would give about 237155, so the width is capped.
    EXPECT_EQ(width, 100050);

    ASSERT_TRUE(WaitUntil([] { return IsShown("UIBattleMain"); })) << Log();
    // Half the view is doubled and scaled to the unit of iScreenWidth. As a lambda, it reads the
    // camera anew after the window has changed.
    const auto shownWidth = [] { return 2 * 10000 * UIManager::battleCamera->HalfViewAt(0).x; };
    EXPECT_GE(shownWidth(), width);
    // The width was fixed when the battle was created, so the camera has to show more to keep all
    // of it in view.
    engine::Screen::SetResolution(540, 1200);
    EXPECT_GE(shownWidth(), width);
}

TEST_F(EnterBattleTest, BattleBetweenPlayersKeepsItsSizeInANarrowerWindow) {
    auto login = MakeBattleLogin();
    // Stands for a width that the server chose, which differs from the one the local window gave.
    login.stCreateParams.stSceneParams.iScreenWidth = 57000;  // fits all phones
    engine::Screen::SetResolution(1000, 1334);
    ReceiveFromBattleServer(CS_SUB_MSGID_BATTLESVR_LOGIN_RSP, login);
    ASSERT_TRUE(WaitUntil([] { return !GameSceneCtrl::Instance()->IsLoadingScene(); })) << Log();
    const float size = UIManager::battleCamera->size;
    engine::Screen::SetResolution(600, 1334);
    // The comparison is exact: even a small adjustment to the new window would fail.
    EXPECT_EQ(UIManager::battleCamera->size, size);
}

/// In real time, as game time is paused then.
TEST_F(EnterBattleTest, ShowsTheResultAfterADelayInRealTime) {
    // A win leaves more time than a defeat, and a win in the guide battle the most.
    const struct {
        SceneType type;
        BattleRusult result;
        float seconds;
    } cases[] = {{SceneType::PVCBATTLE, BattleRusult::JUSTICE_WIN, 1.5f},
                 {SceneType::PVCBATTLE, BattleRusult::EVIL_WIN, 0.5f},
                 {SceneType::GUIDEPVCBATTLE, BattleRusult::JUSTICE_WIN, 6},
                 {SceneType::GUIDEPVCBATTLE, BattleRusult::EVIL_WIN, 0.5f}};
    for (const auto& [type, result, seconds] : cases) {
        SCOPED_TRACE(seconds);
        SetUpContext(1);
        Enter(type);
        ASSERT_TRUE(WaitUntil([] { return IsShown("UIBattleMain"); })) << Log();
        // The result is reported directly, so no fight has to be played. Time is measured only
        // once the battle window has gone.
        BattleCore::CurBattle()->OnBattleResult(result, false);
        ASSERT_TRUE(WaitUntil([] { return !IsShown("UIBattleMain"); })) << Log();
        // With game time stopped, a delay counted in game time would never pass, and the loop
        // below would run into its limit.
        engine::Clock::SetTimeScale(0);
        const double end = engine::Clock::RealTime();
        // Ten seconds exceed the longest expected delay of 6, so a missing window fails the check
        // below instead of hanging the test. A step of 1/30 second is well within the tolerance of
        // 0.2.
        while (!IsShown("UIBattleResult") && engine::Clock::RealTime() < end + 10)
            engine::Loop::Step(1 / 30.0f);
        EXPECT_NEAR(engine::Clock::RealTime() - end, seconds, 0.2);
        // The scale is global, so game time has to run again before the next scene change.
        engine::Clock::SetTimeScale(1);
        GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
        ASSERT_TRUE(WaitUntil(IsInLobby)) << Log();
    }
}

TEST_F(EnterBattleTest, ReturnsToTheLobbyWhenABattleCannotBeCreated) {
    SetUpContext(1);
    // Replaces the map that SetUpContext took from the stage, so it has to come after that call.
    Context::sceneID = 1;
    Enter();
    ASSERT_TRUE(IsDialogOpen()) << Log();
    // The dialog should name the table and the id that could not be found.
    EXPECT_NE(DialogText().find("MobaSceneDesc 1"), std::string::npos) << DialogText();
    EXPECT_TRUE(engine::Pointer::Tap("cancel"));
    EXPECT_TRUE(WaitUntil(IsInLobby)) << Log();
}

TEST_F(EnterBattleTest, StaysAtLoginWhenAnOldErrorDialogIsClosed) {
    // Gives the second round its error: the battle exists there, but its window cannot load. In
    // the first round, the unknown map already prevents the battle.
    engine::Assets::FailOn(UIManager::PathOf("UIBattleMain"));
    for (const bool hasBattle : {false, true}) {
        SetUpContext(1);
        if (!hasBattle) Context::sceneID = 1;
        Enter();
        ASSERT_TRUE(WaitUntil(IsDialogOpen)) << Log();
        // The dialog is left open on purpose, so that its button is pressed when the scene it
        // belonged to is gone.
        GameSceneCtrl::Instance()->ChangeScene(SceneType::LOGIN, "login");
        ASSERT_TRUE(WaitUntil(IsAtLogin)) << Log();
        EXPECT_TRUE(engine::Pointer::Tap("cancel"));
        // Leaves a second for a wrongly started change to the lobby to show itself.
        engine::Loop::Run(1);
        EXPECT_TRUE(IsAtLogin()) << hasBattle;
    }
}

TEST_F(EnterBattleTest, ShowsAMessageWhenKickedWhileABattleLoads) {
    SetUpContext(1);
    // Enter would wait until loading is over, but the kick has to arrive during it, so the scene
    // is changed directly and run for a single step.
    GameSceneCtrl::Instance()->ChangeScene(SceneType::PVPBATTLE, Context::strSceneName);
    engine::Loop::Step(1 / 30.0f);
    PlayerDataMgr::Instance()->OnS2cKickLoginNotify();
    NetMgr::Instance()->GetLogicNetMgr()->DisconnectWithMessage("elsewhere");
    ASSERT_TRUE(WaitUntil([] { return !GameSceneCtrl::Instance()->IsLoadingScene(); })) << Log();
    engine::Loop::Run(3);
    // The client stays in the battle scene with the message on top, and the loading window must
    // not cover it.
    EXPECT_EQ(GameSceneCtrl::Instance()->GetCurrentScene(), SceneType::PVPBATTLE);
    EXPECT_TRUE(IsShown("UIMessageBox"));
    EXPECT_FALSE(IsShown("UICommonLoading"));
}

TEST_F(EnterBattleTest, ShowsBattleAndReplayFromThePlayersSide) {
    SetUpContext(1);
    Enter();
    ASSERT_TRUE(BattleCore::CurBattle()) << Log();
    // A copy, because the login below replaces the battle that owns the original.
    BattleCreateParams record = *BattleCore::CurBattle()->GetCreateParams();
    BattleTeamCreateParams &other = record.astTeamStateParams[2],
                           &player = record.astTeamStateParams[3];
    record.stSceneParams.iFreshMonsterCfgGroupID = 0;
    // The blue team is copied whole before its side and player id are overwritten. Both teams then
    // have a player with the same loadout, and only the id tells which one sits at this client.
    player = other;
    player.chTeamType = static_cast<int8_t>(BattleTeamType::PURPLE);
    player.chLegionType = static_cast<int8_t>(LEGION_EVIL);
    // The client's own id is set to 78 as well. Blue keeps 77, so the client must find itself in
    // the purple team.
    player.iPlayerID = UIMainContext::playerID = 78;
    Context::levelType = MobaResDBMeta::BattleLevelType::LEVEL_ABYSS;  // the previous battle
    BattleProtocol::CSBattleLoginRsp login;
    login.iRetCode = 1;  // no refusal, as the answer contains a battle
    login.stCreateParams = record;
    ReceiveFromBattleServer(CS_SUB_MSGID_BATTLESVR_LOGIN_RSP, login);
    ASSERT_TRUE(WaitUntil([] { return !GameSceneCtrl::Instance()->IsLoadingScene(); })) << Log();
    EXPECT_EQ(Context::levelType, MobaResDBMeta::BattleLevelType::LEVEL_MAIN);
    EXPECT_EQ(BattleCore::GetControlBattleTeamType(), BattleTeamType::PURPLE) << Log();
    // Blue, the opponent here, comes first: a box opened for purple could still be visible when
    // blue is checked.
    for (const BattleTeamType idle : {BattleTeamType::BLUE, BattleTeamType::PURPLE}) {
        BattleSceneDisplay::getInstance()->OnUnControlWarning(idle);
        engine::Loop::Run(1);
        EXPECT_EQ(IsShown("UIMessageBox"), idle == BattleTeamType::PURPLE);
    }
    EXPECT_TRUE(IsShown("UIBattleMain"));
    EXPECT_FALSE(engine::Object::FindActive("m_BtnPrompt")) << "taps select no enemy here";
    // Purple belongs to the evil legion, so this result is a victory for the player and has to
    // show the win title.
    BattleCore::CurBattle()->OnBattleResult(BattleRusult::EVIL_WIN, false);
    engine::Loop::Run(10);
    EXPECT_TRUE(engine::Object::FindActive("m_GoWinTitle")) << Log();
    EXPECT_TRUE(Context::bHasHoldBackTillEnd) << "the server sent no result";
    // The opposite outcome is given to the result window directly, without another battle: justice
    // wins while the player is evil, so the title must be the one for a defeat.
    auto lost = std::make_shared<BattleSettleParam>();
    lost->battleResult = BattleRusult::JUSTICE_WIN;
    lost->myLegionType = LEGION_EVIL;
    UIManager::Instance()->ShowWindow("UIBattleResult", lost);
    EXPECT_TRUE(engine::Object::FindActive("m_GoFailTitle")) << Log();
    EXPECT_FALSE(engine::Object::FindActive("m_TxtReached")) << "there was no wave";
    // The path comes from the battle's id, so this plays the recording of the battle that has just
    // ended.
    Context::replayFilePath = PVPBattleReplayUtils::GetReplayFilePath(record.ullBattleID);
    Enter(SceneType::PVPBATTLE_REPLAYS);
    EXPECT_TRUE(BattleCore::CurBattle()) << Log();
    EXPECT_EQ(BattleCore::GetControlBattleTeamType(), BattleTeamType::PURPLE);
    // In a recording, the viewer can change sides; until then it is shown from purple, as the
    // battle was.
    BattleSceneDisplay::getInstance()->OnChangeControlPlayer(BattleTeamType::BLUE);
    EXPECT_EQ(BattleCore::GetControlBattleTeamType(), BattleTeamType::BLUE);
    BattleSceneDisplay::getInstance()->SetGamePlayTimeScale(4);
    EXPECT_EQ(engine::Clock::TimeScale(), 4);
    // The score waits in the context until a battle ends. It has to move into the settlement of
    // this recording and leave 0 behind, or the next battle would show it again.
    Context::awardRankScore = 7;
    BattleCore::CurBattle()->OnBattleResult(BattleRusult::EVIL_WIN, false);
    engine::Loop::Run(10);
    EXPECT_EQ(Context::battleSettleParam->battleResultNotify->award_rank_score, 7);
    EXPECT_EQ(Context::awardRankScore, 0) << "it was for this recording";
    // The same login is sent once more, now as a reconnect, while the client is still in the
    // replay scene.
    login.chLoginType =
        static_cast<int8_t>(BattleProtocol::LoginConnectType::EN_LOGINRECONNECT_FLASH);
    ReceiveFromBattleServer(CS_SUB_MSGID_BATTLESVR_LOGIN_RSP, login);
    EXPECT_EQ(CountInLog("OnLoginRsp_ConnectFlash battle is null"), 1)
        << "asks for the frames that the recording has not shown yet";
    // The id is static, so it is set back for the tests that follow.
    UIMainContext::playerID = 0;
}

// The server can report the end of the battle when the client has loaded it or while it still
// loads. Each round starts the battle with a successful login, waits for one of these states and
// then sends the same record with the error code.
TEST_F(EnterBattleTest, ReconnectToAFinishedBattleLeadsToTheLobby) {
    auto login = MakeBattleLogin();
    const auto scenes = GameSceneCtrl::Instance();
    for (const bool isLoading : {false, true}) {
        SCOPED_TRACE(isLoading);
        // The previous round left the error code in the record.
        login.iRetCode = 0;
        ReceiveFromBattleServer(CS_SUB_MSGID_BATTLESVR_LOGIN_RSP, login);
        ASSERT_TRUE(WaitUntil([&] {
            // The scene is checked too: MakeBattleLogin leaves a loaded PVCBATTLE scene, which
            // must not pass for the new battle.
            return scenes->GetCurrentScene() == SceneType::PVPBATTLE &&
                   scenes->IsLoadingScene() == isLoading;
        })) << Log();
        login.iRetCode = static_cast<int>(
            BattleProtocol::ErrCodeDefine::ERR_BATTLESVR_LOGIN_FAILED_BATTLEFINISHED);
        ReceiveFromBattleServer(CS_SUB_MSGID_BATTLESVR_LOGIN_RSP, login);
        EXPECT_TRUE(WaitUntil(IsInLobby)) << Log();
    }
}

TEST_F(EnterBattleTest, ShowsUpdateNoticeOnlyAfterABattleBetweenPlayers) {
    auto login = MakeBattleLogin();
    ReceiveFromBattleServer(CS_SUB_MSGID_BATTLESVR_LOGIN_RSP, login);
    ASSERT_TRUE(WaitUntil([] { return !GameSceneCtrl::Instance()->IsLoadingScene(); })) << Log();
    // The notice is raised during the battle but has to be kept until the lobby is open.
    PlayerDataMgr::GetDataMgr<MatchDataMgr>()->ShowErrClientVersionOld("ErrClientVersionOld");
    engine::Loop::Run(1);
    EXPECT_FALSE(IsShown("UIMessageBox")) << "either answer would end the battle";
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
    EXPECT_TRUE(WaitUntil([] { return IsShown("UIMessageBox"); })) << Log();
}

TEST_F(EnterBattleTest, ViewerReturnsToTheLobbyWhenTheServerEndsWatching) {
    auto login = MakeBattleLogin();
    // The client's own id in the audience list makes it a viewer, so the audience window opens in
    // place of the player's. It is set after MakeBattleLogin, whose reset could clear it.
    Context::audiencelist = {UIMainContext::playerID};
    Context::battleWatchType = BattleProtocol::LoginWatchType::EN_LOGINREWATCHTYPE_DEFAULT;
    ReceiveFromBattleServer(CS_SUB_MSGID_BATTLESVR_LOGIN_RSP, login);
    ASSERT_TRUE(WaitUntil([] { return IsShown("UIBattleAudienceMain"); })) << Log();
    ReceiveFromBattleServer(CS_SUB_MSGID_PLAYER_QUIT_WATCH_RSP,
                            BattleProtocol::CSQuitWatchGameRsp());
    EXPECT_TRUE(WaitUntil(IsInLobby)) << Log();
}

TEST_F(EnterBattleTest, ViewerCanLogOutWhileLeavingABattle) {
    auto login = MakeBattleLogin();
    Context::audiencelist = {UIMainContext::playerID};
    ReceiveFromBattleServer(CS_SUB_MSGID_BATTLESVR_LOGIN_RSP, login);
    ASSERT_TRUE(WaitUntil([] { return IsShown("UIBattleAudienceMain"); })) << Log();
    EXPECT_TRUE(engine::Pointer::Tap("UIBattleAudienceMain/BattleWatched/m_BtnLeave"));
    ASSERT_TRUE(WaitUntil([] { return !IsShown("UIBattleAudienceMain"); })) << Log();
    // Half a second lets the leaving get under way, so that the logout meets a scene change in
    // progress.
    engine::Loop::Run(0.5f);
    engine::Assets::SetDelay(60);  // the battle ends before the loading window is open
    LogicCoreBehavior::instance->ReBackSceneToLogin();
    engine::Loop::Run(1);
    // Assets load at once again, so the pending change can finish and must end at the login
    // screen, not in the lobby.
    engine::Assets::SetDelay(0);
    EXPECT_TRUE(WaitUntil(IsAtLogin)) << Log();
}

// The second round repeats everything with another stage in the same client, which works only if
// the first battle was fully removed.
TEST_F(EnterBattleTest, LeavingTheSceneEndsTheBattleSoAnotherCanStart) {
    for (const int level : {1, 4}) {
        SetUpContext(level);
        Enter();
        ASSERT_TRUE(BattleCore::CurBattle()) << Log();
        EXPECT_EQ(BattleCore::CurBattle()->GetBattleSceneID(), Context::sceneID);
        std::vector<FlowPreLoadResInfo> shown;
        // Asks for the graph's assets without loading it here: a filled list shows that entering
        // the battle has already done so.
        FlowTemplateMgr::GetAssetList("Assets/Res/data/Skill/EmberFan.xml", shown);
        EXPECT_FALSE(shown.empty()) << "its graph would be loaded during the fight";
        engine::Loop::Run(2);
        EXPECT_EQ(BattleCore::CurBattle()->GetCurBattlePhase(), BATTLEPHASE::BATTLE_RUNNING);
        GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
        EXPECT_TRUE(WaitUntil(IsInLobby)) << Log();
        EXPECT_FALSE(BattleCore::Ins());
    }
}

TEST_F(EnterBattleTest, LoadsTheBehaviourTreesOfCharmedUnits) {
    constexpr int kTree = 909;  // of no unit in the tables
    const std::string path = engine::Format("Assets/Res/data/AI/{0}.xml", kTree);
    // The file has to exist before the battle loads.
    engine::Files::Write(content + "/" + path, "<bevTree/>");
    const auto* phase = GameDataMgr::Instance()->GetGameDataList<ResSkillPhaseDescExport>()[0];
    // The table row is shared and is changed in place, so the battle reads the altered effect. The
    // effect type makes the first extra parameter, 909, the id of a behaviour tree, which leads to
    // the file written above.
    auto& charm = const_cast<ResSkillEffectExport&>(*phase->GetSkillEffect(1));
    charm.m_chEffectType = static_cast<int8_t>(SkillEffectType::SKILL_CHARM);
    charm.m_ExtParam[0] = kTree;
    SetUpContext(1);
    Enter();
    EXPECT_TRUE(ResourceMgr::instance()->HasCacheObject(path)) << Log();
}

TEST_F(EnterBattleTest, GoldFromKillsCountsWithoutCameraOrGoldIcon) {
    SetUpContext(1);
    Enter();
    ASSERT_TRUE(WaitUntil([] { return IsShown("UIBattleMain"); })) << Log();
    const BattleTeamExport& team = *BattleExport::GetInstance()->GetControlBattleTeam();
    const int gold = team.GetGold();
    // The parts are removed one after another and not put back, so the last drop happens without
    // any of them. Three drops of 1 have to add 3.
    for (const char* part : {"Camera", "BattleCamera", "m_ImgGoldIcon"}) {
        // Destroyed at once, so that the part is already gone when the gold drops.
        engine::DestroyNow(engine::Object::FindActive(part));
        BattleSceneDisplay::getInstance()->DropGold(1, {});
    }
    engine::Loop::Run(1);
    EXPECT_EQ(team.GetGold(), gold + 3);
}

TEST_F(EnterBattleTest, WritesAProfileWithALineForEachFrame) {
    using Profiler = ProfilerBattleHelper;
    // Switched on before the battle is entered and off after it has been left, since both flags
    // are static.
    Profiler::enable = Profiler::enableCustomData = true;
    SetUpContext(1);
    Enter();
    engine::Loop::Run(2);
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
    EXPECT_TRUE(WaitUntil(IsInLobby)) << Log();
    Profiler::enable = Profiler::enableCustomData = false;
    const auto profile = engine::Files::Read(m_Folder / "profilerData.txt");
    ASSERT_TRUE(profile);
    // Two seconds at 30 frames each give 60 lines; the scene change adds some more.
    EXPECT_GT(std::ranges::count(*profile, '\n'), 2 * 30);
}

TEST_F(EnterBattleTest, BattleIsIdenticalAtNormalAndDoubleSpeed) {
    SetUpContext(1);
    const FightResult slow = Fight(1);
    // Without this check, two battles cut off at the frame limit could count as equal.
    ASSERT_TRUE(BattleCore::Ins() && BattleCore::Ins()->IsFinished()) << Log();
    const FightResult fast = Fight(2);
    // Compared as a plain condition, so that a failure does not print thousands of hashes.
    EXPECT_TRUE(fast.states == slow.states);
    EXPECT_NEAR(fast.seconds, slow.seconds / 2, 0.1);
}

}  // namespace
