/*
 * Takes a running client from the login screen into a battle through BattleDebug, with static
 * switches leaving out models, windows, the battle or the battle core. Each test sets its
 * switches, calls Enter, which waits until the scene has loaded, and then inspects the client's
 * singletons. The switches outlive a test's client, so the fixture's destructor turns them off
 * again.
 */
#include "session/BattleDebug.h"

#include <gmock/gmock.h>

#include "app/RunningClient.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/export/BattleActorExport.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/lod/LODMgr.h"
#include "session/GameSceneCtrl.h"
#include "tables/battle/BattleTypes.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

/// A battle started by a developer, with parts of it switched off.
struct BattleDebugTest : RunningClient {
    BattleDebugTest() {
        StartClient();
        EXPECT_TRUE(WaitUntil(IsAtLogin)) << Log();
    }
    ~BattleDebugTest() override {
        for (bool* isLeftOut : {&BattleDebug::bNoModel, &BattleDebug::bNoUseUI,
                                &BattleDebug::bNoBattle, &BattleDebug::bNoBattleCore})
            *isLeftOut = false;
    }
    static void Enter() {
        // A fresh object enters the battle on each call, so a test can enter again with other
        // switches.
        engine::Object::Create("debug")->Add<BattleDebug>()->EnterBattle();
        EXPECT_TRUE(WaitUntil([] { return !GameSceneCtrl::Instance()->IsLoadingScene(); }));
    }
    /// True when the player's hero has a model.
    static bool HasFigure() {
        const BattleTeam* team = BattleCore::CurBattle()->GetTeam(BattleTeamType::BLUE);
        return ActorDisplayMgr::GetActorDisplay(BattleActorExport::Of(team->GetHero()));
    }
};

TEST_F(BattleDebugTest, BattleRunsWithoutModelsAndWindows) {
    Enter();
    ASSERT_TRUE(WaitUntil([] { return IsShown("UIBattleMain"); })) << Log();
    EXPECT_TRUE(HasFigure());
    EXPECT_EQ(LODMgr::Ins()->GetLOD(), LODType::LODTYPE_HIGHT);
    // The entry above, with nothing switched off, shows that HasFigure can be true; otherwise the
    // false below would prove nothing.
    BattleDebug::bNoModel = BattleDebug::bNoUseUI = true;
    Enter();
    // No window will appear to wait for, so the frame count shows that the battle itself is
    // running.
    ASSERT_TRUE(WaitUntil([] { return BattleCore::Ins()->GetCurrFrame() > 30; })) << Log();
    EXPECT_THAT(UIManager::Instance()->GetAllActiveWindow(), testing::IsEmpty());
    EXPECT_FALSE(HasFigure());
    // The switch must not block a window that is asked for explicitly.
    UIManager::Instance()->ShowWindow("UILoginMain");
    EXPECT_TRUE(WaitUntil([] { return IsShown("UILoginMain"); }));
}

TEST_F(BattleDebugTest, SceneLoadsWithoutABattleOrBattleCore) {
    BattleDebug::bNoBattle = true;
    Enter();
    engine::Loop::Run(1);
    EXPECT_TRUE(BattleCore::Ins());
    EXPECT_FALSE(BattleCore::CurBattle());
    // bNoBattle is still set here, so this entry leaves out both.
    BattleDebug::bNoBattleCore = true;
    Enter();
    engine::Loop::Run(1);
    EXPECT_FALSE(BattleCore::Ins());
}

}  // namespace
