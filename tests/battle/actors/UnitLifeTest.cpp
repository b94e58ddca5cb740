#include <gtest/gtest.h>

#include "LogCapture.h"
#include "base/Inst.h"
#include "base/StateVisitor.h"
#include "battle/BattleScene.h"
#include "battle/actors/ActorMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/protocol/ServerStates.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/Ids.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillTypes.h"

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
    bool CreateFromRecord() {
        core = std::make_unique<LocalBattleCore>();
        core->OnInit();
        auto newBattle = BattleCreateUtils::CreatePVCBattle(&map, params);
        battle = newBattle.get();
        if (newBattle) core->AddBattle(std::move(newBattle));
        return battle;
    }
};

TEST_F(UnitLife, DeadSoldierIsRemovedAfterTwoSecondsAndItsMemoryReused) {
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
    EXPECT_FALSE(next->IsEnterTransferDoor()) << "otherwise the nearest door would teleport it";
    EXPECT_FALSE(next->GetIsCanBeHeadKill(BattleTeamType::BLUE));
}

TEST_F(UnitLife, ReusedUnitMemoryKeepsNoStateOfTheDeadUnit) {
    std::string states[2];
    for (const bool isUsed : {false, true}) {
        Start();
        StepToStart();
        BattleActor* lamp = Put(BattleTeamType::BLUE, kSmallLamp, {});
        const auto call = [&] {
            BattleActor* crumb = BattleSpawnUtils::CreateBattleActor(
                battle, kCrumb, {0, 0, 50000}, LogicVector3::forward, BattleTeamType::RED, lamp,
                false, nullptr);
            AIOf(*crumb).EnableAI(false);
            return crumb;
        };
        BattleActor* dead = call();
        Team(BattleTeamType::RED)
            ->OnJoinBattleTeamGroup(BattleTeamGroupType::TEAMGROUP2, kCrumb, dead);
        dead->SetCallSkillGroupID(7);
        dead->SetEnableGMGod(true);
        dead->SetMoveSpeedDir(LogicVector3::forward);
        dead->SetCurveLeftMove(false);
        AttrsOf(*dead).AttrOpeAdd(ResAttrType::EN_ATTR_ATK, 7, ATTRADDTYPE::ATTRADD_ALLMUL);
        BuffsOf(*dead).SetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_SILENT, true);
        SkillsOf(*dead).AddSkillByEvent(Ids::Skills::Glint * 100 + 1, SkillType::SKILLTYPE_AUTO);
        BlackboardOf(*dead).OnAddDamgeRecord(lamp, 7);
        BlackboardOf(*dead).AddNormalAtk_Cri_N();
        BlackboardOf(*dead).AddExorcismNum();
        BlackboardOf(*dead).AddInBattleTime(7);
        BlackboardOf(*dead).SetEnterTransferTime(7);
        dead->GetActorEventMgr()->AddSyncEventCmd(BattleActorEventArgs_MoveForward{});
        if (isUsed) Kill(*dead);
        Step(25);
        const BattleActor* next = call();
        ASSERT_EQ(next == dead, isUsed);
        Step();
        MOBA::StateText text;
        next->State(text);
        states[isUsed] = text.Value();
    }
    EXPECT_EQ(states[0], states[1]);
}

TEST_F(UnitLife, SummonedUnitActsAccordingToItsAttackType) {
    using enum AIAttackType;
    Start();
    auto row = *BattleRowOf<ResMobaMonsterDescExport>(kCrumb);
    for (const auto& [type, acts, looksAround] : {std::tuple(AIATKTYPE_AUTO, true, true),
                                                  {AIATKTYPE_STATICAUTO, false, true},
                                                  {AIATKTYPE_PASSIVE, false, false}}) {
        row.m_chAIAttackType = static_cast<int8_t>(type);
        rows.Write<ResMobaMonsterDescExport>({row});
        Start();
        const BattleActor* called =
            BattleSpawnUtils::CreateBattleActor(battle, kCrumb, {}, LogicVector3::forward,
                                                BattleTeamType::BLUE, nullptr, false, nullptr);
        ASSERT_TRUE(called);
        EXPECT_EQ(AIOf(*called).IsEnableBevTree(), acts) << static_cast<int>(type);
        EXPECT_EQ(AIOf(*called).IsEnableCmdVisual(), looksAround) << static_cast<int>(type);
    }
}

/// One kind of double copies a unit; the other replaces a unit that changes sides.
TEST_F(UnitLife, CopiedAndCharmedFlyersActOnTheirOwnAndFly) {
    constexpr int kFlyer = Ids::Units::Flake, kAI = 1, kLife = 3000;
    constexpr auto kTeam = BattleTeamType::BLUE;
    constexpr auto kGroup = BattleTeamGroupType::TEAMGROUP2;
    Start();
    StepToStart();
    const BattleActor* copy = BattleSpawnUtils::CreateBattleActor(
        battle, kFlyer, {}, LogicVector3::forward, kTeam, kGroup, 1, kLife, 0);
    const BattleActor* charmed = BattleSpawnUtils::CreateBattleActor(
        battle, kFlyer, {}, LogicVector3::forward, kTeam, nullptr, kAI, kLife, 0);
    for (const BattleActor* each : {copy, charmed}) {
        EXPECT_TRUE(AIOf(*each).IsEnableBevTree());
        EXPECT_EQ(PositionOf(*each).y, each->GetFightY());
    }
    EXPECT_EQ(copy->GetBattleTeamGroup(), Team(kTeam)->GetBattleTeamGroup(kGroup));
    EXPECT_EQ(charmed->GetInitAIID(), kAI);
}

TEST_F(UnitLife, BattleParametersCreateHeroWallAndSummoners) {
    AddTeam(0, LegionType::LEGION_NEUTRAL, BattleTeamType::WHITE);
    AddTeam(1, LegionType::LEGION_EVIL, BattleTeamType::RED);
    AddPlayer(2);

    ASSERT_TRUE(CreateFromRecord());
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
    const int fall = display.FrameOf("OnBattleResult EVIL_WIN");  // not because time is up
    EXPECT_GT(fall, 7);
    EXPECT_EQ(display.FrameOf("OnBattleFinishing"), fall);
    EXPECT_EQ(display.FrameOf("OnBattleFinished"), fall + 80);
}

TEST_F(UnitLife, TeamTakesItsSettingsFromBattleParameters) {
    BattleTeamCreateParams& record = AddPlayer(2);
    record.iPlayerID = 21;
    record.szPlayName = "Ann";
    record.iPlayerLevel = 22;
    record.chHeadIcon = 23;
    record.chTeamPlayers = 24;
    record.iInitGold = 25;
    record.stHeroParams.stMainHero.iSkinID = 26;
    record.stWallParams.iSkinID = 27;
    record.stWallParams.iLv = 28;
    record.stWallParams.iCarrySkill[1] = 29;
    auto& spawn = map.astPlayerConfigs[0].astActorSpawnTransformList[0];
    spawn.stPosition.Z = 3000;
    spawn.stRotation.Y = 900'000;

    ASSERT_TRUE(CreateFromRecord());
    const BattleTeam& team = *Team(BattleTeamType::BLUE);
    EXPECT_EQ(team.GetPlayerID(), 21);
    EXPECT_EQ(team.GetPlayerName(), "Ann");
    EXPECT_EQ(team.GetPlayerLevel(), 22);
    EXPECT_EQ(team.GetPlayerHeadIcon(), 23);
    EXPECT_EQ(team.GetRankType(), 24);
    EXPECT_EQ(team.GetGold(), 25 * BattleTeam::kGold);
    const BattleActor &hero = *team.GetHero(), &wall = *team.GetBase();
    EXPECT_EQ(hero.GetModelSkinID(), 26);
    EXPECT_EQ(hero.GetPosition().z, 3000);
    EXPECT_GT(hero.GetFaceDir().x, 9900) << "to the right";
    EXPECT_TRUE(hero.GetBuffMgr()->GetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_GOD))
        << "until the battle begins";
    for (const BattleActor* actor : {&hero, &wall}) {
        const ActorAISystem& ai = *actor->GetAISystem();
        EXPECT_EQ(ai.IsEnabelAI(), actor == &hero) << "the AI of walls is off";
        EXPECT_EQ(ai.IsEnableBevTree(), actor == &hero);
        EXPECT_NE(BattleActorExport::Of(actor)->GetModePath(), "")
            << "the default skin replaces unknown ones";
    }
    EXPECT_EQ(wall.GetModelSkinID(), 27);
    EXPECT_EQ(wall.GetLevel(), 28);
    EXPECT_EQ(team.GetCreateDataParam()->wallAvatarData.wallICarrySkills, std::vector{29});
}

TEST_F(UnitLife, InvalidBattleParametersLogOneErrorLine) {
    core = std::make_unique<LocalBattleCore>();
    core->OnInit();
    const BattleCreateParams validParams = params;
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
        params = validParams;
        spoil(AddPlayer(1));
        const LogCapture log;
        EXPECT_EQ(BattleCreateUtils::CreatePVCBattle(field, params), nullptr) << what;
        const std::string lines = log.Text();
        EXPECT_EQ(std::ranges::count(lines, '\n'), 1) << what << ": " << lines;
    }
}

}  // namespace
