/*
 * Checks the export objects that give screens access to a battle: which calls may change it, what
 * they return once it is gone, and which values replace missing settings. The fixture is also the
 * battle scene; a test prepares table rows and mode flags first, then calls Begin, which starts
 * the battle and fetches the exports of two opposing units and the blue team. The controlled team
 * and the registered display are shared beyond a single battle, so the tests that change them put
 * them back.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "LogCapture.h"
#include "battle/BattleScene.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/TeamTypes.h"
#include "battle/ai/AITypes.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleStatisticsMgr.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleGodMineExport.h"
#include "battle/core/export/BattleSpawnExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/core/export/MobaSkillExport.h"
#include "battle/core/export/SkillFieldExport.h"
#include "battle/map/GoldMineMgr.h"
#include "battle/map/MapObjects.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillMgr.h"
#include "foundation/Text.h"
#include "tables/Enumerations.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleShop.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/SkillFields.h"
#include "tables/battle/SkillTypes.h"

namespace {

constexpr int kChilled = 3002, kKeeper = 10000003, kGlint = 21004, kGoodTrade = 6206;

struct ExportTest : testing::Test, BattleScene {
    // Some tests have already ended the battle themselves, so End has to accept being called
    // again.
    ~ExportTest() override { End(); }

    // Not part of the constructor, because tests have to set the mode or replace table rows before
    // the battle starts.
    void Begin() {
        Start();
        StepToStart();
        crumb = BattleActorExport::Of(Put(BattleTeamType::RED, kCrumb, {0, 0, 50000}));
        lamp = BattleActorExport::Of(Put(BattleTeamType::BLUE, kSmallLamp, {0, 0, 0}));
        team = Team(BattleTeamType::BLUE)->GetBattleTeamExport();
    }

    // These pointers own nothing. Calling Begin again replaces them, and a test that needs an
    // export after End has to hold a shared pointer to it.
    BattleActorExport* crumb = nullptr;
    BattleActorExport* lamp = nullptr;
    BattleTeamExport* team = nullptr;
};

/// A server or a recording decides all other battles: a change by a screen would put this device
/// out of sync.
TEST_F(ExportTest, ScreensCanChangeOnlyLocalBattles) {
    using Action = std::function<void()>;
    // The actions capture this variable and the fixture by reference, so the list is built once
    // and still reaches the units of the current battle in each mode.
    BattleActorExport* keeper = nullptr;
    // The order matters, since all actions run on the same battle one after the other and each
    // must find something left to change. For example, KillSelf comes after the other calls that
    // need the red unit.
    const std::vector<std::pair<const char*, Action>> actions{
        {"LockTargetByPos",
         [&] {
             // The screen marks the unit that is returned.
             const bool isDecidedHere = !isNetMode && !isReplaysMode;
             EXPECT_EQ(battle->GetBattleExport()->LockTargetByPos(crumb->GetPosition()),
                       isDecidedHere ? crumb : nullptr);
         }},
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
        {"AddGoodsGM", [&] { keeper->AddGoodsGM(kGoodTrade); }},
        {"LockGoods", [&] { keeper->LockGoods(kGoodTrade, true); }},
        {"SelectSkillFinish",
         [&] {
             SkillSlotParam offer;
             offer.shopDescExport = BattleRowOf<BattleShopDescExport>(kGoodTrade);
             keeper->SelectSkillFinish(offer);
         }},
        {"RefreshSkillChoose", [&] { keeper->RefreshSkillChoose(); }},
        {"BuyFinish", [&] { keeper->BuyFinish(); }},
        {"TestChange", [&] { battle->GetBattleExport()->TestChange(); }},
        {"AddGold", [&] { team->AddGold(5); }},
        {"AddFood", [&] { team->AddFood(5); }},
        {"ChangeMaxFood", [&] { team->ChangeMaxFood(500); }},
        {"SetGodMode", [&] { team->SetGodMode(true); }},
        {"SetAFloorDistance", [&] { team->SetAFloorDistance(7); }},
        {"MapSpawnHeroBattleActor",
         [&] {
             battle->GetBattleExport()->GetBattleSpawnExport()->MapSpawnHeroBattleActor(
                 kKeeper, BattleTeamType::BLUE, BattleTeamGroupType::TEAMGROUP1, {}, {});
         }},
    };
    // Applies to all three battles below. It is not part of a battle, so it is reset after the
    // loop and not by End.
    BattleCore::SetControlBattleTeam(0, BattleTeamType::BLUE, {}, false, false);
    // Mode 0 is a local battle, 1 one run by a server and 2 a recording.
    for (const int mode : {0, 1, 2}) {
        isNetMode = mode == 1;
        isReplaysMode = mode == 2;
        Begin();
        keeper = BattleActorExport::Of(PutHero(BattleTeamType::BLUE, {}));
        Team(BattleTeamType::BLUE)->AddGold(100, ResMoneyAddType::RESMONEYADDTYPE_REPLAIRCOST);
        for (const auto& [name, action] : actions) {
            const std::string before = State();
            action();
            // Works in both directions: a local battle must change with each action, otherwise an
            // action without any effect would pass in the other two modes and prove nothing.
            EXPECT_EQ(State() != before, mode == 0) << name << " in mode " << mode;
        }
        End();
    }
    BattleCore::SetControlBattleTeam(0, {}, {}, false, false);  // as before
}

TEST_F(ExportTest, FogHidesAttacksByNeutralUnitsUnlessTheyHitTheViewersSide) {
    Begin();
    AddTeam(LegionType::LEGION_NEUTRAL, BattleTeamType::WHITE);
    // The attacker belongs to neither side, so only its target can decide whether the viewer sees
    // the attack.
    const BattleActor* stray = Put(BattleTeamType::WHITE, kCrumb, {});
    for (const auto viewer : {LegionType::LEGION_JUSTICE, LegionType::LEGION_EVIL}) {
        BattleCore::SetControlBattleTeam(0, {}, viewer, false, false);
        // For a viewer of LEGION_JUSTICE, for instance, the attack on the unit of that side is
        // shown and the one on the other side's unit is hidden. The second viewer sees it the
        // other way round.
        for (const BattleActorExport* target : {crumb, lamp})
            EXPECT_EQ(BattleUtils::IsHideInFog(stray, target->GetBattleActor()),
                      target->GetLegionType() != viewer);
        // An attack between the two sides is visible to both viewers, even if it hits the other
        // side.
        EXPECT_FALSE(BattleUtils::IsHideInFog(crumb->GetBattleActor(), lamp->GetBattleActor()));
    }
    BattleCore::SetControlBattleTeam(0, {}, {}, false, false);  // as before
}

TEST_F(ExportTest, ExportReturnsDefaultsAfterTheBattleIsDestroyed) {
    Begin();
    const std::shared_ptr<BattleExport> battleExport = battle->GetBattleExport();
    // Shares ownership of the unit's export, so that it can still be called after the battle has
    // been destroyed.
    const std::shared_ptr<BattleActorExport> unit = lamp->shared_from_this();
    ASSERT_EQ(battleExport->GetInst(crumb->GetObjectID()), crumb);
    // These checks show that the values are not zero or empty while the battle exists. Without
    // them, the defaults expected after End could be mistaken for ordinary values.
    ASSERT_GT(crumb->GetHP(), 0);
    ASSERT_GT(lamp->GetAllSkillsList().Count(), 0);
    lamp->OnAddBuffID(kChilled);
    EXPECT_EQ(lamp->GetBuffList().Count(), 1);
    EXPECT_EQ(lamp->GetAllSkillsList()[0]->GetSkillGroupID(), kGlint);
    End();
    // From here on, numbers are zero, objects are null, lists are empty and questions are answered
    // with false, without access to the destroyed battle.
    EXPECT_EQ(unit->GetHP(), 0);
    EXPECT_EQ(unit->GetAttackTarget(), nullptr);
    EXPECT_EQ(unit->GetBuffList().Count(), 0);
    EXPECT_FALSE(unit->IsALive());
    EXPECT_EQ(unit->GetRefreshCost(), 0);
    EXPECT_EQ(battleExport->GetInst(101), nullptr);
    EXPECT_EQ(battleExport->GetBattleAccuTime(), 0);
    EXPECT_EQ(battleExport->GetDeadBodyExport(), nullptr);
    EXPECT_FALSE(battleExport->IsPostionCanReach({}));
    EXPECT_EQ(battleExport->GetCSStatisticsBattle(), nullptr);
    EXPECT_EQ(battleExport->GetAllSkillField().Count(), 0);
}

TEST_F(ExportTest, MissingSettingsFallBackToDefaults) {
    // Leaves the settings table empty. This has to happen before Begin, like the log capture, so
    // that nothing read or logged during the start is missed.
    rows.Write<ResBattleSettingDescExport>({});
    const LogCapture log;
    Begin();
    const BattleExport& facade = *battle->GetBattleExport();
    EXPECT_EQ(facade.GetMySyncPosDistance(), 60000);
    EXPECT_EQ(facade.GetOtherSyncPosDistance(), 30000);
    EXPECT_EQ(facade.GetHideInFogDelayTime(), 0);
    // Falling back is not silent: the log has to name each missing row.
    for (const char* row :
         {"BATTLECONFIGTYPE_NETPARAM", "BATTLECONFIG_HIDE_IN_FOG_DELAY_TIMEPARARM"})
        EXPECT_THAT(log.Text(), testing::HasSubstr(
                                    Format("ResBattleSettingDescExport is null ID: {0}\n", row)));
}

/// A display that counts how often a field is shown.
struct FieldLog : BattleDispayEventDispatcher {
    int shown = 0, last = 0;

    int ExecuteBattleDispayFlow(const std::string& flow, const RuntimeFlowParam&) override {
        // Adds 1 only for the flow named in the field's row, so other effects of the battle do not
        // disturb the count.
        shown += flow == "start";
        return ++last;
    }
    bool GetLodEffectVisable(LODEffectType, BattleActorExport*, BattleActorExport*) override {
        return true;
    }
};

TEST_F(ExportTest, StartEffectsOfActiveSkillFieldsCanBeReplayed) {
    ResMobaSkillFieldExport field;
    field.m_iSkillFieldID = 5;
    field.m_iTimeLength = 1000;
    field.m_iCheckPeriod = 500;
    field.m_chSkillFieldType = static_cast<int8_t>(SkillFieldType::SKILLFIELD_TYPE_COMMON_FIELD);
    field.m_szStartDisplay = "start";
    rows.Write<ResMobaSkillFieldExport>({field});
    Begin();
    FieldLog screen;
    // Replaces the scene's display until the end of the test. It has to be put back there, because
    // this local object is gone before the fixture's destructor ends the battle.
    BattleDisplayUtils::Register(nullptr, &screen);
    BattleActor* caster = lamp->GetBattleActor();
    battle->GetSkillMgr()->CreateSkillField(
        battle, caster, SkillsOf(*caster).GetSkillByGroupID(kGlint)->GetSkillDataCopy(), 5, {},
        nullptr, -1);
    EXPECT_EQ(screen.shown, 1);
    BattleExport& facade = *battle->GetBattleExport();
    // Creating the field has shown the effect once; playing it again for the one active field
    // makes it two.
    for (SkillFieldExport* each : facade.GetAllSkillField()) each->PlayStartFlow();
    EXPECT_EQ(screen.shown, 2);
    // Twenty frames of 100 ms last 2000 ms, twice the field's length, so it must have left the
    // list.
    Step(20);
    EXPECT_EQ(facade.GetAllSkillField().Count(), 0);
    BattleDisplayUtils::Register(nullptr, &display);
}

TEST_F(ExportTest, FindsGoldMinesByIndex) {
    Begin();
    GoldMineConfig row;
    row.RaceResID[1] = 77;
    GoldMineRunConfig mine;
    // Differs from the mine's position in the list, which is 0, so a lookup by position instead of
    // index would fail.
    mine.index = 4;
    mine.goldMineConfig = &row;
    mine.m_nLeftGold = 300;
    mine.minePos = {1, 2, 3};
    mine.captureState = GoldMineState::egmsWaitCapture;
    mine.actorGoldMine = crumb->GetBattleActor();
    TList<GoldMineRunConfig*> mines;
    mines.Add(&mine);
    // The export gets a pointer to this list, and the list holds pointers to the mine. Both are
    // declared before the export and outlive it.
    BattleGodMineExport facade;
    facade.OnInit(&mines);
    EXPECT_EQ(facade.GetGoldMineRunConfigList()[0].minePos, mine.minePos);
    EXPECT_EQ(facade.GetGoldMineStateByIndex(4), GoldMineState::egmsWaitCapture);
    EXPECT_EQ(facade.GetGoldMineRemainGold(4), 300);
    EXPECT_EQ(facade.GetGoldMineResID(4, static_cast<RaceType>(1)), 77);
    // A race outside the table gives 0 instead of reading before the start of the array.
    EXPECT_EQ(facade.GetGoldMineResID(4, static_cast<RaceType>(-1)), 0);
    EXPECT_EQ(facade.GetNeturalGoldMine(4), crumb);
    // No mine has index 5. The position starts with recognisable values to show that a failed
    // search leaves it untouched.
    LogicVector3 pos(7, 7, 7), dir;
    GoldMineType type{};
    facade.GetGoldMinePos(5, pos, dir, type);
    EXPECT_EQ(pos, LogicVector3(7, 7, 7));
    EXPECT_EQ(facade.GetGoldMineType(5), GoldMineType::GOLDMINETYPE_MAX);
    // The list still exists here, but the export must have let go of it and find nothing.
    facade.OnUnInit();
    EXPECT_EQ(facade.GetNeturalGoldMine(4), nullptr);
}

TEST(BattleStatisticsMgr, EqualValuesGetTheSameScore) {
    std::vector<DateRankType> ranks(4);
    for (size_t i = 0; const int64_t value : {900, 500, 500, 100}) ranks[i++].value = value;
    // Scores go by place, and the values are sorted from high to low. Both 500s share second place
    // and get 75, which uses up third place and its 50. The 100 comes fourth, for which there is
    // no score, so it gets 0.
    const int scores[] = {100, 75, 50};
    BattleStatisticsMgr::SetRankScore(ranks, scores);
    std::vector<int> assigned;
    for (const DateRankType& rank : ranks) assigned.push_back(rank.score);
    EXPECT_EQ(assigned, (std::vector{100, 75, 75, 0}));
}

}  // namespace
