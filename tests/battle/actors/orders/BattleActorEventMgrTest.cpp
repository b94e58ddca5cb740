/*
 * Tests how a unit handles cast and move orders given through its event manager. The fixture
 * builds three skills out of one existing row, writes them to the tables, sets up the scene and
 * teaches them to the lamp. Tests then give an order, step the battle and read the result from the
 * lamp's AI. Some tests change a fixture field and call SetUp again, because the fields take
 * effect only while the rows are being written.
 */
#include "battle/actors/orders/BattleActorEventMgr.h"

#include "battle/actors/BattleActor.h"
#include "battle/core/BattleNetInterface.h"
#include "battle/skills/StrikeScene.h"
#include "tables/Enumerations.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"

namespace {

// Must stay consecutive: SetUp derives the groups by counting up from kSlow.
constexpr int kSlow = 900, kOther = 901, kAttack = 902;

/// A lamp whose slow skills wind up for a second.
struct UnitOrders : StrikeScene {
    // Applies to kOther alone, and only from the next SetUp.
    SkillCtrCastType otherCastType{};
    SkillPointType otherPointType = SkillPointType::SKILLPOINTTYPE_TARGET;

    void SetUp() override {
        GameDataMgr games;
        games.OnInit();
        std::vector<ResSkillDescExport> skills;
        for (const auto* row : games.GetGameDataList<ResSkillDescExport>())
            for (int i = 0; i < 4 && row->iSkillID() == kGlint * 100 + 1; ++i)
                skills.push_back(*row);
        // The code below indexes up to skills[3], so a missing or repeated source row has to stop
        // here.
        ASSERT_EQ(skills.size(), 4u);
        for (int i = 1; i < 4; ++i) {
            // Copy 0 keeps the source row as it is. For i = 2 the group is 901, which is kOther,
            // and the skill ID is 90101.
            const int group = kSlow + i - 1;
            skills[i].m_iSkillID = group * 100 + 1;
            skills[i].m_iGroupID = group;
            skills[i].m_chHasAtkRoll = 1;
            skills[i].m_iSkillBeforeRollTime = skills[i].m_iSkillAtkTime = 1000;
        }
        skills[2].m_chSkillCtrCastType = static_cast<int8_t>(otherCastType);
        skills[2].m_chSkillPointType = static_cast<int8_t>(otherPointType);
        skills[3].m_chAutoType = static_cast<int8_t>(SkillType::SKILLTYPE_NORMAL);
        rows.Write(skills);
        // The hit and finish times match the 1000 set in the rows.
        rows.WriteAsset(
            "Assets/Res/data/Skill/Glint.xml",
            GraphText("<StartNode ID='1'/><AttackNode ID='2'>"
                      "<f name='mHitTime' val='1000'/><f name='mFinishTime' val='1000'/>"
                      "</AttackNode>",
                      {{1, "mOutput", 2}}));
        // Runs after the rows and the graph are written and before Learn, which needs the lamp.
        StrikeScene::SetUp();
        for (const int group : {kSlow, kOther, kAttack}) Learn(group);
    }
    /// True when a delayed cast is pending.
    bool IsCastPending() const {
        return AIOf(*lamp).GetActorAICmdSystem()->HasDelayFrameCmd(Bev_Command::BEVCMD_CASTSKILL);
    }
    // Steps once after queuing, so the order has been handled when this returns. That step also
    // moves any running wind-up forward.
    void OrderCast(int group) {
        BattleActorEventArgs_CastSkill order;
        order.skillGroupID = group;
        order.target = crumb;
        lamp->GetActorEventMgr()->AddSyncEventCmd(order);
        Step();
    }
    bool IsQueued(int group) {
        OrderCast(group);
        return IsCastPending();
    }
};

TEST_F(UnitOrders, QueuesAnotherCastNearTheEndOfWindUp) {
    ASSERT_TRUE(Cast(kSlow));
    ASSERT_TRUE(AIOf(*lamp).IsSkillBeforeRoll());
    // The checks below add their own steps to these, so adding or removing one shifts the timing
    // of those after it.
    Step(3);
    EXPECT_FALSE(IsQueued(kOther)) << "too early";
    Step(2);
    EXPECT_FALSE(IsQueued(kSlow)) << "this skill is already winding up";
    EXPECT_TRUE(IsQueued(kOther));
    lamp->GetActorEventMgr()->AddSyncEventCmd(BattleActorEventArgs_MoveForward{});
    Step();
    EXPECT_FALSE(IsCastPending()) << "the move order replaces the cast";

    // Starts again with a fresh scene, so neither the first cast nor the move order carries over.
    SetUp();
    ASSERT_TRUE(Cast(kAttack));
    Step(6);
    EXPECT_TRUE(IsQueued(kOther)) << "attacks wind up, too";
}

TEST_F(UnitOrders, PlayerCastsRunLocallyOnlyInOfflineBattles) {
    struct : BattleNetInterface {
        int orders = 0;
        void OnFrameCmdActor(BattleTeamType, int, const BattleActorEventInput&) override {
            ++orders;
        }
    } server;
    // The server is a local object, so it is uninstalled at the end of the test, before it goes
    // out of scope.
    BattleNetInterface::Install(&server);
    otherCastType = SkillCtrCastType::SKILLCTRCASTTYPE_DIRECT;
    BattleActorEventArgs_CastSkill cast;
    cast.skillGroupID = kOther;
    const struct {
        const char* where;
        bool isNet, isRecorded, isCast;
        // Two orders are given in each case, yet at most one is expected here: the cast counts and
        // the move does not.
        int sent;
    } cases[] = {{"alone", false, false, true, 0},
                 {"together", true, false, false, 1},
                 {"in a recording", false, true, false, 0}};
    for (const auto& c : cases) {
        SetUp();
        server.orders = 0;
        isNetMode = c.isNet;
        isReplaysMode = c.isRecorded;
        cast.target = crumb;
        lamp->GetActorEventMgr()->AddAsynEventCmd(cast);
        lamp->GetActorEventMgr()->AddAsynEventCmd(BattleActorEventArgs_MoveForward{});
        // Cleared before stepping, so the modes are set only while the orders are being added.
        isNetMode = isReplaysMode = false;
        Step();
        EXPECT_EQ(AIOf(*lamp).IsSkillBeforeRoll(), c.isCast) << c.where;
        EXPECT_EQ(server.orders, c.sent) << c.where;
        EXPECT_FALSE(AIOf(*lamp).IsBevMoveForwardTrigger()) << "moves are ordered through the team";
    }
    BattleNetInterface::Install(nullptr);
}

TEST_F(UnitOrders, MovingUnitStopsOnlyForTargetedCasts) {
    using enum SkillPointType;
    for (const auto& [where, goesOn] : {std::pair(SKILLPOINTTYPE_SLFE, true),
                                        {SKILLPOINTTYPE_SLFEPOS, true},
                                        {SKILLPOINTTYPE_DIRECTION, true},
                                        {SKILLPOINTTYPE_TARGET, false}}) {
        otherPointType = where;
        SetUp();
        // Set by hand, so that a false value afterwards can only come from handling the cast
        // order.
        AIOf(*lamp).SetBevMoveForwardTrigger(true);
        OrderCast(kOther);
        EXPECT_EQ(AIOf(*lamp).IsBevMoveForwardTrigger(), goesOn) << static_cast<int>(where);
    }
}

TEST_F(UnitOrders, DirectSkillsCastImmediatelyAndGodSkillsIgnoreSilence) {
    using enum SkillCtrCastType;
    const struct {
        SkillCtrCastType castType;
        bool isSilenced, isCast;
    } cases[] = {{SKILLCTRCASTTYPE_AIATKROLLCAST, false, false},
                 {SKILLCTRCASTTYPE_DIRECT, false, true},
                 {SKILLCTRCASTTYPE_DIRECT, true, false},
                 {SKILLCTRCASTTYPE_GOD, true, true}};
    for (const auto& [castType, isSilenced, isCast] : cases) {
        otherCastType = castType;
        SetUp();
        // Comes after SetUp, which rebuilds the scene, and before the order that it may block.
        BuffsOf(*lamp).SetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_SILENT, isSilenced);
        OrderCast(kOther);
        // Only one step has run since the order, so a wind-up seen here means the cast began at
        // once.
        EXPECT_EQ(AIOf(*lamp).IsSkillBeforeRoll(), isCast)
            << static_cast<int>(castType) << isSilenced;
    }
}

}  // namespace
