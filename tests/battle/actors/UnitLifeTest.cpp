#include <gtest/gtest.h>

#include "WrittenLog.h"
#include "base/Inst.h"
#include "battle/BattleScene.h"
#include "battle/actors/ActorMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/protocol/ServerStates.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"

namespace {

struct UnitLife : testing::Test, BattleScene {
    BattleTeamCreateParams& AddTeam(int index, LegionType legion, BattleTeamType type) {
        auto& team = params.astTeamStateParams[index];
        team.chBActive = 1;
        team.chLegionType = static_cast<int8_t>(legion);
        team.chTeamType = static_cast<int8_t>(type);
        return team;
    }
    BattleTeamCreateParams& AddPlayer(int index) {
        auto& blue = AddTeam(index, LegionType::LEGION_JUSTICE, BattleTeamType::BLUE);
        blue.chBIsPlayer = 1;
        blue.stHeroParams.stMainHero.iResID = 10000003;
        blue.stWallParams.iResID = 10001001;
        blue.stWallParams.iLv = 1;
        return blue;
    }
};

TEST_F(UnitLife, ADeadSoldierStaysForTwoSecondsAndHisMemoryServesTheNext) {
    Start();
    StepToStart();
    BattleActor* crumb = Put(BattleTeamType::RED, kCrumb, {0, 0, 50000});
    ASSERT_NE(crumb, nullptr);
    const int id = crumb->GetObjectID();
    const MOBA::InstHandle<BattleActor> handle(crumb);
    Step();
    crumb->SetEnterTransferDoor(true);
    crumb->SetIsCanBeHeadKill(BattleTeamType::BLUE, true);
    crumb->OnDie(nullptr);
    Step(9);
    EXPECT_EQ(crumb->GetState(), BattleActorState::EN_ACTORSTATE_DEATH);
    Step();
    EXPECT_EQ(crumb->GetState(), BattleActorState::EN_ACTORSTATE_RECYCLE);
    Step(9);
    EXPECT_EQ(battle->GetActorMgr()->GetInst(id), crumb);
    Step();
    EXPECT_EQ(battle->GetActorMgr()->GetInst(id), nullptr);
    const BattleTeam& team = *Team(BattleTeamType::RED);
    EXPECT_EQ(team.GetMember(BattleActorType::DOGFACE).Count(), 0);
    EXPECT_EQ(team.GetBattleTeamExport()->GetMember(BattleActorType::DOGFACE).Count(), 0);
    EXPECT_EQ(crumb->GetInMapQuadTreeNode(), nullptr);

    BattleActor* next = Put(BattleTeamType::RED, kCrumb, {});
    EXPECT_EQ(next, crumb);
    EXPECT_NE(next->GetObjectID(), id);
    EXPECT_FALSE(handle.IsVaild());
    EXPECT_FALSE(next->IsEnterTransferDoor()) << "the nearest door would carry it off";
    EXPECT_FALSE(next->GetIsCanBeHeadKill(BattleTeamType::BLUE));
}

TEST_F(UnitLife, ARecordPutsHeroWallAndSummonersOnTheField) {
    AddTeam(0, LegionType::LEGION_NEUTRAL, BattleTeamType::WHITE);
    AddTeam(1, LegionType::LEGION_EVIL, BattleTeamType::RED);
    AddPlayer(2);

    core = std::make_unique<LocalBattleCore>();
    core->OnInit();
    auto made = BattleCreateUtils::CreatePVCBattle(&map, params);
    ASSERT_NE(made, nullptr);
    battle = made.get();
    core->AddBattle(std::move(made));
    const auto kindOf = [this](int id) {
        const BattleActor* actor = battle->GetActorMgr()->GetInst(id);
        return actor ? actor->GetActorType() : BattleActorType::ACTORTYPE_MAX;
    };
    EXPECT_EQ(kindOf(2), BattleActorType::HERO);
    for (const int id : {101, 102, 104}) EXPECT_EQ(kindOf(id), BattleActorType::SUMMONER) << id;
    ASSERT_EQ(kindOf(103), BattleActorType::BASE);
    EXPECT_EQ(battle->GetActorMgr()->GetInst(103)->GetPosition(), LogicVector3(0, 0, -39000));

    core->OnStart();
    StepToStart();
    BattleActor& wall = *battle->GetActorMgr()->GetInst(103);
    wall.GetActorAttrMgr()->AttrOpeSet(ResAttrType::EN_ATTR_HP, 1, ATTRADDTYPE::ATTRADD_BASE);
    Put(BattleTeamType::RED, kCrumb, wall.GetPosition())->GetAISystem()->EnableAI(true);
    Step(200);
    const int fall = display.FrameOf("OnBattleResult EVIL_WIN");  // and not by time
    EXPECT_GT(fall, 7);
    EXPECT_EQ(display.FrameOf("OnBattleFinishing"), fall);
    EXPECT_EQ(display.FrameOf("OnBattleFinished"), fall + 80);
}

TEST_F(UnitLife, ARecordThatMakesNoBattleSaysWhyInOneLine) {
    core = std::make_unique<LocalBattleCore>();
    core->OnInit();
    const BattleCreateParams sound = params;
    const MobaPvpConfig* field = &map;
    const std::pair<const char*, std::function<void(BattleTeamCreateParams&)>> faults[] = {
        {"scene", [&](auto&) { params.stSceneParams.iSceneID = 1; }},
        {"legion", [](auto& team) { team.chLegionType = 7; }},
        {"team", [](auto& team) { team.chTeamType = 9; }},
        {"twin", [&](auto& team) { params.astTeamStateParams[3] = team; }},
        {"hero", [](auto& team) { team.stHeroParams.stMainHero.iResID = 5; }},
        {"map", [&](auto&) { field = nullptr; }},
    };
    for (const auto& [what, spoil] : faults) {
        params = sound;
        spoil(AddPlayer(1));
        const WrittenLog log;
        EXPECT_EQ(BattleCreateUtils::CreatePVCBattle(field, params), nullptr) << what;
        const std::string lines = log.Text();
        EXPECT_EQ(std::count(lines.begin(), lines.end(), '\n'), 1) << what << ": " << lines;
    }
}

}  // namespace
