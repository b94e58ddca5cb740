#include <gtest/gtest.h>

#include "battle/BattleScene.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/AITypes.h"
#include "battle/core/Battle.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/core/export/MobaSkillExport.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/SkillTypes.h"

namespace {

constexpr int kCrumb = 20001, kSmallLamp = 20101, kChilled = 3002;

struct ExportTest : testing::Test, BattleScene {
    ~ExportTest() override { End(); }

    void Begin() {
        Start();
        StepToStart();
        crumb = Put(BattleTeamType::RED, kCrumb, {0, 0, 50000})->GetBattleActorExport();
        lamp = Put(BattleTeamType::BLUE, kSmallLamp, {0, 0, 0})->GetBattleActorExport();
        team = Team(BattleTeamType::BLUE)->GetBattleTeamExport();
    }

    BattleActorExport* crumb = nullptr;
    BattleActorExport* lamp = nullptr;
    BattleTeamExport* team = nullptr;
};

/// A server or a record says how such a battle goes on. A screen that changed it here would leave
/// this device alone with its own.
TEST_F(ExportTest, ScreensChangeOnlyBattlesThatAreDecidedHere) {
    using Deed = std::function<void()>;
    const std::vector<std::pair<const char*, Deed>> deeds{
        {"ChangePosition",
         [&] {
             crumb->ChangePosition({10000, 0, 0}, {0, 0, 10000});
         }},
        {"OnChangeHp", [&] { crumb->OnChangeHp(7); }},
        {"OnAddBuffID", [&] { crumb->OnAddBuffID(kChilled); }},
        {"EnableAI", [&] { crumb->EnableAI(!crumb->IsEnableAI()); }},
        {"EnableAutoAI", [&] { crumb->EnableAutoAI(false); }},
        {"SetEnterBattle", [&] { crumb->SetEnterBattle(true); }},
        {"EnableCmd", [&] { crumb->EnableCmd(false); }},
        {"LockAITarget", [&] { lamp->LockAITarget(crumb); }},
        {"AddSyncEventCmd",
         [&] {
             crumb->AddSyncEventCmd(BattleActorEventArgs_MoveForward{{10000, 0, 0}});
         }},
        {"KillSelf", [&] { crumb->KillSelf(); }},
        {"AddGold", [&] { team->AddGold(5); }},
        {"AddFood", [&] { team->AddFood(5); }},
        {"ChangeMaxFood", [&] { team->ChangeMaxFood(500); }},
        {"SetGodMode", [&] { team->SetGodMode(true); }},
    };
    for (const int mode : {0, 1, 2}) {
        isNetMode = mode == 1;
        isReplaysMode = mode == 2;
        Begin();
        for (const auto& [name, deed] : deeds) {
            const std::string before = State();
            deed();
            EXPECT_EQ(State() != before, mode == 0) << name << " in mode " << mode;
        }
        End();
    }
}

TEST_F(ExportTest, AKeptFacadeAnswersNothingOnceTheBattleIsGone) {
    Begin();
    const std::shared_ptr<BattleExport> kept = battle->GetBattleExport();
    const std::shared_ptr<BattleActorExport> unit = lamp->shared_from_this();
    ASSERT_EQ(kept->GetInst(crumb->GetObjectID()), crumb);
    ASSERT_GT(crumb->GetHP(), 0);
    ASSERT_GT(lamp->GetAllSkillsList().Count(), 0);
    EXPECT_EQ(lamp->GetAllSkillsList()[0]->GetSkillGroupID(), 21004);
    End();
    EXPECT_EQ(unit->GetHP(), 0);
    EXPECT_EQ(unit->GetAttackTarget(), nullptr);
    EXPECT_EQ(unit->GetBuffList().Count(), 0);
    EXPECT_FALSE(unit->IsALive());
    EXPECT_EQ(kept->GetInst(101), nullptr);
    EXPECT_EQ(kept->GetBattleAccuTime(), 0);
    EXPECT_EQ(kept->GetDeadBodyExport(), nullptr);
    EXPECT_FALSE(kept->IsPostionCanReach({}));
}

}  // namespace
