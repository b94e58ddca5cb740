/*
 * Checks when the conditions of the behaviour trees hold, and what they change in the AI as they
 * are evaluated. PutSoldier builds a scene with one soldier and one enemy, GiveOrder brings the
 * soldier into a fight with a chosen order, and IsMet creates a condition by its name and
 * evaluates it for the soldier. Many conditions also write the target or the parameters for the
 * action that follows, or drop an order that has become pointless, so the tests often evaluate a
 * condition first and then read the AI's records. The state lives in the unit and not in the
 * condition, and it therefore lasts from one IsMet to the next until a test resets it or builds a
 * new scene.
 */
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/orders/CmdParams.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/ai/tree/BevClasses.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/skills/CastScene.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/Ids.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"

namespace {

constexpr int kFlake = Ids::Units::Flake;

/// Checks the conditions of behaviour trees on a soldier.
struct ConditionsTest : CastScene {
    BattleActor* soldier = nullptr;  ///< of an AI team; casts farther than it attacks
    BattleActor* enemy = nullptr;
    // GiveOrder hands only the addresses of these two to the order system, so they must live until
    // the condition has been evaluated. Local variables of GiveOrder would be gone by then.
    CmdCastSkillParam cast;  ///< orders, which belong to the test
    CmdCastNormalSkillParam strike;

    // GiveOrder treats Defend just like None. The separate name only tells the table of range
    // checks that the condition is one that also holds for a stunned unit.
    enum Order { None, Attack, Defend, AttackOnTheWay, Cast, Strike };

    // Builds a new scene in which the enemy is the only opponent, 50000 in front of the soldier at
    // the origin. An ASSERT here leaves only this function, so the calling test goes on even after
    // a failure. Changed rows must be written before the call.
    void PutSoldier(int row) {
        SetUp();
        for (BattleActor* other : {lamp, crumb, neighbour, stray}) Kill(*other);
        soldier = Put(BattleTeamType::RED, row, {});
        enemy = Put(BattleTeamType::BLUE, kCrumb, {0, 0, 50000});
        ASSERT_TRUE(soldier && enemy);
        SkillsOf(*soldier).AddSkillByEvent(kGlint * 100 + 1, SkillType::SKILLTYPE_AUTO);
        AIOf(*soldier).EnableAutoAI(true);
    }
    /// Steps until the soldier's vision is updated. The start of the battle disables its automatic
    /// behaviour, so this enables it again.
    void UpdateVision() {
        Step(16);
        AIOf(*soldier).EnableAutoAI(true);
    }
    // This returns a copy, so a test can change it freely. The change takes effect through
    // rows.Write and a new scene.
    static ResSkillDescExport Glint() { return *BattleRowOf<ResSkillDescExport>(kGlint * 100 + 1); }
    /// Makes the soldier fight the enemy, and gives it an order for that target.
    void GiveOrder(Order order) {
        ActorAISystem& ai = AIOf(*soldier);
        // The update comes before the lock, because it may itself choose or end a target. Done
        // afterwards, it could undo what the next line sets up.
        ai.GetActorAIVision()->OnFixedUpate(0);
        ai.GetActorAIVision()->LockTarget(enemy, AILockTargetType::LOCK_NORMAL);
        ai.SetEnterBattle(true);
        // The target is recorded for every order, but the trigger in the next line decides whether
        // there is an order to attack it.
        ai.SetBevAttackParam(enemy);
        ai.SetBevAttackTrigger(order == Attack);
        ai.SetBevAFloorTrigger(order == AttackOnTheWay);
        // Setting null for the other orders removes the target of an earlier call, so GiveOrder
        // can be used repeatedly in one scene.
        ai.SetBevAFloorLockTarget(order == AttackOnTheWay ? enemy : nullptr);
        cast.mobaSkill = SkillsOf(*soldier).GetSkillByGroupID(kGlint);
        cast.lockTarget = enemy;
        strike.mobaSkill = SkillsOf(*soldier).GetNormalSkillByIndex(0);
        ActorAICmdSystem& orders = ai.m_ActorAICmdSystem;
        // A posted order lasts only until the next step, so the condition must be evaluated before
        // the battle is stepped again.
        if (order == Cast) orders.PostMessage(Bev_Command::BEVCMD_CASTSKILL, &cast);
        if (order == Strike) orders.PostMessage(Bev_Command::BEVCMD_CASTNORMALSKILL, &strike);
    }
    // A new condition object is made for each call, with its fields at their defaults. A name that
    // is not found fails the test and counts as not met, which avoids reading from a null pointer.
    // Tests may point soldier at another unit to evaluate conditions for that one.
    bool IsMet(const std::string& name) const {
        const BevConditionClass* condition = FindBevConditionClass("MOBA.Bev" + name);
        EXPECT_TRUE(condition) << name;
        return condition && condition->Make()->ExternalCondition({soldier, nullptr});
    }
};

// Each condition is checked four times: without its trigger, with it, held in a net, and with
// automatic behaviour switched off. Evaluating it does not use up the trigger, or the later checks
// of the same case could not hold.
TEST_F(ConditionsTest, OrderConditionsCheckTriggerMovementAndAutoMode) {
    enum Needs { Nothing, Movement, MovementAndAuto };  // auto: automatic behaviour
    const struct {
        const char* name;
        Needs needs;
        // Returning a reference lets the loop set the flag, whatever record it is in.
        bool& (*trigger)(AINodeInputParam& records);
    } cases[] = {
        {"DogfaceCondCmdMovePosRoot", Nothing,
         [](auto& records) -> bool& { return records.moveForwardParam.bTrigger; }},
        {"DogfaceCondCmdMovePos", Movement,
         [](auto& records) -> bool& { return records.moveForwardParam.bTrigger; }},
        {"DogfaceCondCmdAFloorRoot", Nothing,
         [](auto& records) -> bool& { return records.afloorParam.bTrigger; }},
        {"DogfaceCondCmdPickEquipment", Nothing,
         [](auto& records) -> bool& { return records.cmdPickItem.bTrigger; }},
        {"DogfaceCondCmdRefuedRoot", Nothing,
         [](auto& records) -> bool& { return records.refugeToSpring.bTrigger; }},
        {"DogfaceCondAISpwanBackTeam", Nothing,
         [](auto& records) -> bool& { return records.spawnBackTeam.bTrigger; }},
        {"DogfaceCondAutoMovePos", Movement,
         [](auto& records) -> bool& { return records.moveToBuildingParam.bTrigger; }},
        {"DogfaceCondMoveOut", Movement,
         [](auto& records) -> bool& { return records.moveOutParamParam.trigger; }},
        {"DogfaceCondBackFormation", MovementAndAuto,
         [](auto& records) -> bool& {
             // For this condition the trigger alone is not enough. It also needs a position to
             // return to that is away from the soldier, who stands at the origin.
             records.backFormationParam.targetPos = {10000, 0, 0};
             return records.backFormationParam.bTrigger;
         }},
        {"DogfaceCondEscape", MovementAndAuto,
         [](auto& records) -> bool& { return records.escapeParam.bTrigger; }},
        {"DogfaceCondKeepAtkDistance", MovementAndAuto,
         [](auto& records) -> bool& { return records.keepAtkDistanceParam.bTrigger; }},
        {"DogfaceCondAtkBackFormation", MovementAndAuto,
         [](auto& records) -> bool& { return records.atkBackFormationParam.bTrigger; }},
        {"HeroCondTp", Nothing, [](auto& records) -> bool& { return records.tpParam.bTrigger; }},
        {"HeroCondCmdRetreat", Movement,
         [](auto& records) -> bool& { return records.retreatParam.bTrigger; }},
        {"HeroCondBackTeamGroup", Movement,
         [](auto& records) -> bool& { return records.backFormationParam.bTrigger; }},
        {"HeroCondFollowSelfTeamGroup", Movement,
         [](auto& records) -> bool& { return records.followSelfTeamGroupParam.trigger; }},
        {"HeroCondEscape", MovementAndAuto,
         [](auto& records) -> bool& { return records.escapeParam.bTrigger; }},
    };
    for (const auto& [name, needs, trigger] : cases) {
        SCOPED_TRACE(name);
        PutSoldier(kFlake);  // some only apply to flyers
        EXPECT_FALSE(IsMet(name));
        trigger(*AIOf(*soldier).GetAINodeInputParam()) = true;
        EXPECT_TRUE(IsMet(name));
        BuffsOf(*soldier).SetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_NETTRAP, true);
        EXPECT_EQ(IsMet(name), needs == Nothing);
        // The net is taken off before the automatic behaviour is switched off, so that each check
        // has one obstacle only.
        BuffsOf(*soldier).SetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_NETTRAP, false);
        AIOf(*soldier).EnableAutoAI(false);
        EXPECT_EQ(IsMet(name), needs != MovementAndAuto);
    }
}

// Distance separates the conditions: at 6000 the normal attack reaches the enemy, at 50000 only
// the skill does, and at 120000 neither. So DogfaceCondNormalSkill gives yes once and
// DogfaceCondSkill twice, while DogfaceCondCmdAtkMove holds only at 120000, where the soldier has
// to walk before it can do anything.
TEST_F(ConditionsTest, AttacksTargetsInRangeAndApproachesOthers) {
    const struct {
        Order order;
        const char* name;
        const char* results;  // enemy in range, in skill range, far away, dead
    } cases[] = {
        {None, "DogfaceCondAtkAutoRoot", "yes yes yes no"},
        {None, "DogfaceCondCmdAtkRoot", "no no no no"},
        {None, "DogfaceCondCmdSkillRoot", "no no no no"},
        {None, "DogfaceCondNormalSkill", "yes no no no"},
        {None, "DogfaceCondSkill", "yes yes no no"},
        {None, "DogfaceCondNotBattleSkill", "yes yes no no"},
        {None, "DogfaceCondSeekTarget", "no yes yes no"},
        {None, "DogfaceCondSkillSeekTarget", "yes yes yes no"},
        {None, "HeroCondNormalSkill", "yes no no no"},
        {None, "HeroCondSkill", "yes yes no no"},
        {None, "HeroCondSeekTarget", "no yes yes no"},
        {None, "MonsterCondNormalSkill", "yes no no no"},
        {None, "MonsterCondSkill", "yes yes no no"},
        {None, "MonsterCondIntervalSkill", "yes yes no no"},
        {None, "MonsterCondSeekTarget", "no yes yes no"},
        {None, "MonsterCondBackSpawn", "no no no yes"},
        {None, "TowerCondNormalSkill", "yes no no no"},
        {None, "TowerCondSkill", "yes yes no no"},
        {Attack, "DogfaceCondCmdAtkRoot", "yes yes yes yes"},
        {Attack, "DogfaceCondCmdAtkAtk", "yes no no no"},
        {Attack, "DogfaceCondCmdAtkSkill", "yes yes no no"},
        {Attack, "DogfaceCondCmdAtkMove", "no no yes no"},
        {Attack, "DogfaceCondCmdNunAtkMove", "no yes yes no"},
        {Defend, "DogfaceCondAIAtack_Defend", "no no yes yes"},
        {AttackOnTheWay, "DogfaceCondCmdAFloorAtkRoot", "yes yes yes no"},
        {AttackOnTheWay, "DogfaceCondCmdAFloorAtkAtk", "yes no no no"},
        {AttackOnTheWay, "DogfaceCondCmdAFloorAtkSkill", "yes yes no no"},
        {AttackOnTheWay, "DogfaceCondCmdAFloorAtkMove", "no yes yes no"},
        {AttackOnTheWay, "DogfaceCondNunSkill", "yes yes no no"},
        {AttackOnTheWay, "DogfaceCondSkillNunSeekTarget", "yes yes yes no"},
        {Cast, "DogfaceCondCmdSkillRoot", "yes yes yes yes"},
        {Cast, "DogfaceCondCmdSkill", "yes yes no no"},
        {Cast, "DogfaceCondCmdSkillMove", "no no yes no"},
        {Cast, "HeroCondCmdSkill", "yes yes no no"},
        {Strike, "HeroCondCmdNormalSkill", "yes no no no"},
    };
    for (const auto& [order, name, expected] : cases) {
        PutSoldier(Ids::Units::Spitter);
        UpdateVision();
        ActorAISystem& ai = AIOf(*soldier);
        std::string results;
        // The 0 stands for the dead enemy. It has to be last, because the enemy stays dead until
        // the next case builds a new scene.
        for (const int distance : {6000, 50000, 120000, 0}) {
            Teleport(*enemy, {0, 0, distance});
            if (distance == 0) Kill(*enemy);
            // The order is given again for each distance, after the move, since evaluating a
            // condition can change or drop it.
            GiveOrder(order);
            const bool isMet = IsMet(name);
            results += isMet ? " yes" : " no";
            // The two further checks ask what makes a condition fail, so they make sense only
            // where it holds.
            if (!isMet) continue;
            // Conditions whose names end in Root only choose a branch of the tree, so they hold
            // without automatic behaviour and even for a stunned unit. Of the others, those that
            // follow an order do without automatic behaviour, but most need a unit that can act.
            const bool isRoot = std::string(name).ends_with("Root");
            ai.EnableAutoAI(false);
            EXPECT_EQ(IsMet(name), isRoot || order != None)
                << name << ", without automatic behaviour";
            ai.EnableAutoAI(true);
            BuffsOf(*soldier).SetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_SWIM, true);
            const bool isInAnyState =
                order == Defend || std::string(name).ends_with("NotBattleSkill");
            EXPECT_EQ(IsMet(name), isRoot || isInAnyState) << name << ", stunned";
            BuffsOf(*soldier).SetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_SWIM, false);
        }
        EXPECT_EQ(results.substr(1), expected) << name;
    }
}

// A cast order on a target out of range is kept while another cast is running and dropped as soon
// as that has ended. Whether the soldier then goes for the target depends on bSeekTarget. The
// condition itself is false at every moment, so only its effects on the AI tell the cases apart.
TEST_F(ConditionsTest, HeroDropsOutOfRangeCastAndApproachesOnlyIfOrdered) {
    PutSoldier(Ids::Units::Spitter);
    Teleport(*enemy, {0, 0, 150000});
    ActorAISystem& ai = AIOf(*soldier);
    ai.EnableAutoAI(false);
    // The order is filled in by hand, because GiveOrder would also lock the enemy, and the check
    // that no target is set would then fail.
    cast.mobaSkill = SkillsOf(*soldier).GetSkillByGroupID(kGlint);
    cast.lockTarget = enemy;
    // The condition is evaluated first, since it is the evaluation that drops the order.
    const auto remembers = [&] {
        EXPECT_FALSE(IsMet("HeroCondCmdSkill"));
        return ai.m_ActorAICmdSystem.HasDelayFrameCmd(Bev_Command::BEVCMD_CASTSKILL);
    };
    // The pass without seeking comes first, while the unit still has no target. The other pass
    // locks the enemy, and that lock would spoil the check for null.
    for (const bool goesThere : {false, true}) {
        cast.bSeekTarget = goesThere;
        ai.m_ActorAICmdSystem.SendMessage(Bev_Command::BEVCMD_CASTSKILL, &cast);
        ai.SetCastSkillState(Bev_SkillCastState::BEVSKILL_CAST_BEFOREROCK);
        EXPECT_TRUE(remembers()) << "the order waits for the end of another cast";
        ai.SetCastSkillState(Bev_SkillCastState::BEVSKILL_CAST_FINISHED);
        EXPECT_FALSE(remembers());
        EXPECT_EQ(ai.GetActorAIVision()->GetTarget(), goesThere ? enemy : nullptr);
        EXPECT_EQ(ai.GetAutoFlag(Bev_AIAutoControlType::BEV_AUTO_SEEKTARGET), goesThere);
    }
}

TEST_F(ConditionsTest, DropsOrdersAgainstDeadTargets) {
    PutSoldier(Ids::Units::Spitter);
    ActorAISystem& ai = AIOf(*soldier);
    Kill(*enemy);
    for (const char* name : {"CmdAtkMove", "CmdNunAtkMove", "CmdAtkNoTarget"}) {
        // The order must be given anew for each name, because the condition before has withdrawn
        // it by clearing the trigger.
        GiveOrder(Attack);
        EXPECT_FALSE(IsMet(std::string("DogfaceCond") + name)) << name;
        EXPECT_FALSE(ai.IsBevAttackTrigger()) << name;
    }
    GiveOrder(AttackOnTheWay);
    ai.SetBevAFloorFreeTarget(enemy);
    EXPECT_FALSE(IsMet("DogfaceCondCmdAFloorAtkMove"));
    EXPECT_FALSE(ai.GetBevAFloorFreeTarget());
    // The cast order still holds the skill and the enemy that GiveOrder entered. Sent with
    // SendMessage, it is kept as a delayed order, and it is this kept order that the condition
    // must remove.
    ai.m_ActorAICmdSystem.SendMessage(Bev_Command::BEVCMD_CASTSKILL, &cast);
    EXPECT_FALSE(IsMet("DogfaceCondCmdSkillMove"));
    EXPECT_FALSE(ai.m_ActorAICmdSystem.HasDelayFrameCmd(Bev_Command::BEVCMD_CASTSKILL));
}

// The soldier has two enemies in range, one named by the order and one found by its vision. The
// condition must pass the right one on to the action, and the skill and the normal attack have
// separate parameters for that.
TEST_F(ConditionsTest, UsesOrderTargetIfOrderedAndFoundTargetOtherwise) {
    const struct {
        Order order;
        const char* name;
        bool isSkill, usesOrder;
    } cases[] = {
        {None, "HeroCondNormalSkill", false, false},
        {None, "HeroCondSkill", true, false},
        {None, "DogfaceCondSkill", true, false},
        {Attack, "DogfaceCondCmdAtkAtk", false, true},
        {Attack, "DogfaceCondCmdAtkSkill", true, true},
        {AttackOnTheWay, "DogfaceCondCmdAFloorAtkAtk", false, true},
        {AttackOnTheWay, "DogfaceCondCmdAFloorAtkSkill", true, true},
    };
    for (const auto& [order, name, isSkill, usesOrder] : cases) {
        PutSoldier(Ids::Units::Spitter);
        BattleActor* found = Put(BattleTeamType::BLUE, kCrumb, {5000, 0, 0});
        Teleport(*enemy, {0, 0, 6000});
        UpdateVision();
        ActorAISystem& ai = AIOf(*soldier);
        GiveOrder(order);
        // GiveOrder has locked the ordered enemy, so the lock has to be moved to the other unit
        // afterwards. Otherwise both would be the same and the test could not tell them apart.
        ai.GetActorAIVision()->LockTarget(found, AILockTargetType::LOCK_NORMAL);
        EXPECT_TRUE(IsMet(name)) << name;
        const AINodeInputParam& next = *ai.GetAINodeInputParam();
        EXPECT_EQ(
            isSkill ? next.cmdCastSkillParam->lockTarget : next.cmdCastNormalSkillParam->lockTarget,
            usesOrder ? enemy : found)
            << name;
    }
}

TEST_F(ConditionsTest, SoldierApproachesOrderedTargetItCannotHit) {
    using enum SkillAtkActorType;
    ResSkillDescExport row = Glint();
    // The enemy stands on the ground. A skill that hits only units in the air is useless against
    // it, so the condition for a missing target holds in the second pass alone.
    for (const auto hits : {SKILLATKACTORTYPE_GROUND, SKILLATKACTORTYPE_AIR}) {
        row.m_chSkillAtkActorType = static_cast<int8_t>(hits);
        rows.Write<ResSkillDescExport>({row});
        PutSoldier(Ids::Units::Spitter);
        GiveOrder(Attack);
        EXPECT_EQ(IsMet("DogfaceCondCmdAtkNoTarget"), hits == SKILLATKACTORTYPE_AIR);
    }
}

// The ordered target and the locked enemy are both 6000 away, in different directions, so distance
// gives neither an advantage. If the ordered one cannot be attacked, the soldier must still
// attack, but choose the locked one.
TEST_F(ConditionsTest, SoldierPrefersOrderedTargetUnlessItCannotAttackIt) {
    using enum BuffEffectType;
    const struct {
        const char* name;
        bool attacksOrdered;
        void (*action)(BattleActor& soldier, BattleActor& ordered);
    } cases[] = {
        {"can attack it", true, [](auto&, auto&) {}},
        {"taunted", false,
         [](auto& soldier, auto&) {
             BuffsOf(soldier).SetBuffCtrlEffect(BUFFEFFECTTYPE_SNEER, true);
         }},
        {"target invulnerable", false,
         [](auto&, auto& ordered) {
             BuffsOf(ordered).SetBuffCtrlEffect(BUFFEFFECTTYPE_GOD, true);
         }},
        {"target dead", false, [](auto&, auto& ordered) { Kill(ordered); }},
    };
    for (const auto& [name, attacksOrdered, action] : cases) {
        PutSoldier(Ids::Units::Spitter);
        BattleActor* ordered = Put(BattleTeamType::BLUE, kCrumb, {6000, 0, 0});
        Teleport(*enemy, {0, 0, 6000});
        GiveOrder(None);
        ActorAISystem& ai = AIOf(*soldier);
        // This must follow GiveOrder(None), which sets the same target to null.
        ai.SetBevAFloorLockTarget(ordered);
        action(*soldier, *ordered);
        EXPECT_TRUE(IsMet("DogfaceCondNormalSkill")) << name;
        EXPECT_EQ(ai.GetAINodeInputParam()->cmdCastNormalSkillParam->lockTarget,
                  attacksOrdered ? ordered : enemy)
            << name;
    }
}

// The wall is 100000 away and the enemy only 50000, and GiveOrder has even locked the enemy. The
// condition still goes over to the wall and enters it both as the free target and as the target of
// the vision.
TEST_F(ConditionsTest, AttackMovingSoldiersTargetTheWall) {
    for (const char* name : {"DogfaceCondCmdAFloorAtkRoot", "DogfaceCondCantNotAtkTarget"}) {
        PutSoldier(Ids::Units::Spitter);
        BattleActor* wall = Put(BattleTeamType::BLUE, Ids::Units::SeaWall, {0, 0, 100000});
        UpdateVision();
        GiveOrder(AttackOnTheWay);
        EXPECT_TRUE(IsMet(name)) << name;
        EXPECT_EQ(AIOf(*soldier).GetBevAFloorFreeTarget(), wall) << name;
        EXPECT_EQ(AIOf(*soldier).GetActorAIVision()->GetTarget(), wall) << name;
    }
}

TEST_F(ConditionsTest, AttackMovingSoldiersLookForWallOncePerSecond) {
    PutSoldier(Ids::Units::Spitter);
    BattleActor* wall = Put(BattleTeamType::BLUE, Ids::Units::SeaWall, {0, 0, 100000});
    BattleActor* comrade = Put(BattleTeamType::RED, kCrumb, {});
    // Sets the target the soldier has met on its way and returns what the condition has made of
    // it.
    const auto aim = [&](BattleActor* met) {
        AIOf(*soldier).SetBevAFloorFreeTarget(met);
        EXPECT_TRUE(IsMet("DogfaceCondCmdAFloorAtkRoot"));
        return AIOf(*soldier).GetBevAFloorFreeTarget();
    };
    EXPECT_EQ(aim(nullptr), wall);
    // Ten steps make exactly one second, which is still too early for a new search, so the enemy
    // stays. The search is due after the eleventh step and then replaces the enemy with the wall.
    Step(10);
    EXPECT_EQ(aim(enemy), enemy);
    // A target on the soldier's own side is dropped at any time. As no search is due yet, nothing
    // takes its place.
    EXPECT_EQ(aim(comrade), nullptr) << "the target has changed sides";
    Step();
    EXPECT_EQ(aim(enemy), wall);
}

TEST_F(ConditionsTest, SoldiersEnterCombatNearTheirOrderedTarget) {
    for (const auto& [order, name] : {std::pair(Attack, "DogfaceCondCmdAtkRoot"),
                                      {AttackOnTheWay, "DogfaceCondCmdAFloorAtkRoot"}}) {
        PutSoldier(Ids::Units::Spitter);
        // The radius of the enemy counts as well, so the distance is measured to its edge. At
        // exactly this distance combat begins, and one unit of length farther it does not.
        const int reach = RowsOf(*soldier).GetEnterBattleDistance() + enemy->GetRadius();
        for (const int distance : {reach + 1, reach}) {
            Teleport(*enemy, {0, 0, distance});
            GiveOrder(order);
            // GiveOrder has already brought the soldier into combat. That is undone here, so the
            // state checked below can come only from the condition.
            AIOf(*soldier).SetEnterBattle(false);
            EXPECT_TRUE(IsMet(name)) << name;
            EXPECT_EQ(AIOf(*soldier).IsInBattle(), distance == reach) << name;
        }
    }
}

// The first evaluation notes the soldier's position as the place to return to. Later ones measure
// from there to the enemy, not from the soldier, so a chase in many small steps cannot exceed the
// radius.
TEST_F(ConditionsTest, SoldiersDoNotChaseBeyondTheirTraceRadius) {
    for (const char* name : {"DogfaceCondSeekTarget", "DogfaceCondSkillSeekTarget"}) {
        PutSoldier(Ids::Units::Spitter);
        UpdateVision();
        ActorAISystem& ai = AIOf(*soldier);
        GiveOrder(None);
        EXPECT_TRUE(IsMet(name)) << name;
        EXPECT_TRUE(ai.IsBackFormationTrigger());
        EXPECT_EQ(ai.GetBackFormationPos(), PositionOf(*soldier));
        const int tooFar = RowsOf(*soldier).GetTraceRadius();
        // The noted place is moved so that the enemy is exactly one trace radius away from it,
        // which already counts as too far. The soldier and the enemy stay where they are.
        ai.SetBackFormationParam(true, PositionOf(*enemy) - LogicVector3(0, 0, tooFar));
        EXPECT_FALSE(IsMet(name)) << name;
    }
}

TEST_F(ConditionsTest, StealthedUnitFightsOnlyWhenTaunted) {
    using enum BuffEffectType;
    PutSoldier(Ids::Units::Spitter);
    ActorBuffMgr& buffs = BuffsOf(*soldier);
    // The enemy is placed where the condition would hold for a visible soldier: in range for the
    // attack, and beyond it for the approach. The first check of each pass confirms this.
    for (const auto& [name, distance] :
         {std::pair("DogfaceCondNormalSkill", 6000), {"DogfaceCondSeekTarget", 50000}}) {
        Teleport(*enemy, {0, 0, distance});
        AIOf(*soldier).GetActorAIVision()->LockTarget(enemy, AILockTargetType::LOCK_NORMAL);
        EXPECT_TRUE(IsMet(name)) << name;
        buffs.SetBuffCtrlEffect(BUFFEFFECTTYPE_STEALTH, true);
        EXPECT_FALSE(IsMet(name)) << name;
        buffs.SetBuffCtrlEffect(BUFFEFFECTTYPE_SNEER, true);
        EXPECT_TRUE(IsMet(name)) << name;
        // The soldier is used for both conditions, so both effects are removed before the next
        // pass.
        for (const BuffEffectType effect : {BUFFEFFECTTYPE_STEALTH, BUFFEFFECTTYPE_SNEER})
            buffs.SetBuffCtrlEffect(effect, false);
    }
}

TEST_F(ConditionsTest, ComputerUnitsStopAttackingNearlyDeadHero) {
    for (const auto& [order, name] : {std::pair(None, "AtkAutoRoot"),
                                      {None, "NormalSkill"},
                                      {None, "NotBattleSkill"},
                                      {Attack, "CmdAtkRoot"},
                                      {Attack, "CmdAtkAtk"},
                                      {Attack, "CmdAtkSkill"},
                                      {AttackOnTheWay, "CmdAFloorAtkRoot"},
                                      {AttackOnTheWay, "CmdAFloorAtkAtk"},
                                      {AttackOnTheWay, "CmdAFloorAtkSkill"},
                                      {Cast, "CmdSkill"}}) {
        PutSoldier(Ids::Units::Spitter);
        UpdateVision();
        enemy = PutHero(BattleTeamType::BLUE, {0, 0, 6000});
        AttrsOf(*enemy).AttrOpeSet(ResAttrType::EN_ATTR_MAX_HP, 1000, ATTRADDTYPE::ATTRADD_BASE);
        // With a maximum of 1000, a hero with 200 is left alone and one with 201 is still
        // attacked. The limit itself therefore belongs to the health that is too low.
        for (const int health : {201, 200}) {
            AttrsOf(*enemy).AttrOpeSet(ResAttrType::EN_ATTR_HP, health, ATTRADDTYPE::ATTRADD_BASE);
            // The order is repeated for each value, because a condition that fails may have
            // dropped it.
            GiveOrder(order);
            EXPECT_EQ(IsMet(std::string("DogfaceCond") + name), health > 200) << name << health;
        }
    }
}

TEST_F(ConditionsTest, CombatSkillsAreCastOnlyInCombat) {
    ResSkillDescExport row = Glint();
    row.m_chSkillBattleCastType = static_cast<int8_t>(SkillBattleCastType::SKILLBATTLECASTTYPE_IN);
    rows.Write<ResSkillDescExport>({row});
    for (const auto& [order, name] : {std::pair(None, "Skill"),
                                      {Attack, "CmdAtkSkill"},
                                      {AttackOnTheWay, "CmdAFloorAtkSkill"},
                                      {AttackOnTheWay, "NunSkill"}}) {
        PutSoldier(Ids::Units::Spitter);
        UpdateVision();
        for (const bool fights : {true, false}) {
            GiveOrder(order);
            // GiveOrder always starts combat, so the state of this pass has to be set after it.
            AIOf(*soldier).SetEnterBattle(fights);
            EXPECT_EQ(IsMet(std::string("DogfaceCond") + name), fights) << name;
            EXPECT_FALSE(IsMet("DogfaceCondNotBattleSkill"))
                << "only for skills that can be cast at any time";
        }
    }
}

// The tapped enemy is farther away than the locked one, at 30000 against 6000, so it can be chosen
// only for being tapped. After its death lockTrget still points to it, and the condition has to
// notice that and use the locked enemy.
TEST_F(ConditionsTest, KeeperSkillsTargetTheTappedEnemyWhileItLives) {
    PutSoldier(Ids::Units::Spitter);
    SkillsOf(*soldier).AddSkillByEvent(Ids::Skills::Spark * 100 + 1, SkillType::SKILLTYPE_AUTO);
    BattleActor* tapped = Put(BattleTeamType::BLUE, kCrumb, {0, 0, 30000});
    Teleport(*enemy, {0, 0, 6000});
    UpdateVision();
    ActorAISystem& ai = AIOf(*soldier);
    GiveOrder(None);
    ai.lockTrget = tapped;
    const auto aim = [&] {
        EXPECT_TRUE(IsMet("DogfaceCondNotBattleSkill"));
        // The condition writes this parameter, so it is read only after the evaluation above.
        return ai.GetBevCmdCastSkillParam()->lockTarget;
    };
    EXPECT_EQ(aim(), tapped);
    Kill(*tapped);
    EXPECT_EQ(aim(), enemy);
}

// Two reasons to take off are checked one after the other. A march counts as long from 900000 on,
// and 899999 is still walked. Against an enemy the unit takes off only if its attacks cannot reach
// that enemy from the ground.
TEST_F(ConditionsTest, ComputerUnitsTakeOffForLongPathsAndAgainstFlyers) {
    constexpr int kRise = 130801109;
    ResSkillDescExport glint = Glint();
    // Both skills are limited to targets on the ground, since rise is copied from glint after
    // this. That makes the flying unit one that the soldier cannot hit.
    glint.m_chSkillAtkActorType = static_cast<int8_t>(SkillAtkActorType::SKILLATKACTORTYPE_GROUND);
    ResSkillDescExport rise = glint;
    rise.m_iSkillID = kRise;
    // Dividing by 100 cuts off the last two digits of the ID, which leaves 1308011 as the group.
    rise.m_iGroupID = kRise / 100;
    rise.m_chAutoTrigCastCondType = rise.m_chHandlerTrigCastCondType =
        static_cast<int8_t>(SkillTrigCastCondType::SKILLTRIGCONDTYPE_CASTMOVETYPECHANGE);
    rows.Write<ResSkillDescExport>({glint, rise});
    PutSoldier(Ids::Units::Spitter);
    SkillsOf(*soldier).AddSkillByEvent(kRise, SkillType::SKILLTYPE_AUTO);
    ActorAISystem& ai = AIOf(*soldier);
    ai.SetBevMoveForwardTrigger(true);
    for (const int way : {899999, 900000}) {
        ai.SetBevMoveForwardParam({0, 0, way});
        EXPECT_EQ(IsMet("DogfaceCondSwitchActorMoveTypeToAir"), way == 900000);
    }
    ai.SetBevAttackTrigger(true);
    for (const int unit : {kCrumb, kFlake}) {
        ai.SetBevAttackParam(Put(BattleTeamType::BLUE, unit, {0, 0, 6000}));
        EXPECT_EQ(IsMet("DogfaceCondSwitchActorMoveTypeToCanAttackTarget"), unit == kFlake);
    }
}

// MonsterCondSeekEnemyBase needs a unit without a target, and DogfaceCondDirectionalMove is
// checked with the wall locked. Both end once the unit is close to the wall, but the second starts
// again when the wall is dead.
TEST_F(ConditionsTest, AdvancingUnitStopsBeforeTheWall) {
    PutSoldier(Ids::Units::Spitter);
    BattleActor* wall = Put(BattleTeamType::BLUE, Ids::Units::SeaWall, {0, 0, -300000});
    EXPECT_TRUE(IsMet("MonsterCondSeekEnemyBase"));
    ActorAIVision& vision = *AIOf(*soldier).GetActorAIVision();
    vision.LockTarget(enemy, AILockTargetType::LOCK_NORMAL);
    EXPECT_FALSE(IsMet("MonsterCondSeekEnemyBase")) << "it has a target";
    vision.LockTarget(wall, AILockTargetType::LOCK_NORMAL);
    EXPECT_TRUE(IsMet("DogfaceCondDirectionalMove"));
    // The unit is now 200000 to the side of the wall but only 1000 from it along z. The condition
    // ends all the same, so the distance to the side does not count here.
    Teleport(*soldier, {200000, 0, -299000});
    EXPECT_FALSE(IsMet("DogfaceCondDirectionalMove"));
    Teleport(*soldier, {0, 0, -299000});
    // The target has to go first, since any target would make the next condition false and hide
    // whether the unit has arrived.
    vision.UnLockTarget();
    EXPECT_FALSE(IsMet("MonsterCondSeekEnemyBase")) << "it has arrived";
    vision.LockTarget(wall, AILockTargetType::LOCK_NORMAL);
    Kill(*wall);
    EXPECT_TRUE(IsMet("DogfaceCondDirectionalMove"));
}

TEST_F(ConditionsTest, MonstersCastAgainAfterTheConfiguredInterval) {
    ResSkillDescExport row = Glint();
    row.m_chSkillBarType =
        static_cast<int8_t>(SkillBarType::SKILLBARTYPE_Q);  // other skills do not count
    rows.Write<ResSkillDescExport>({row});
    PutSoldier(Ids::Units::Spitter);
    UpdateVision();
    // The cast is recorded after UpdateVision, so the 16 steps taken there do not count towards
    // the interval.
    BlackboardOf(*soldier).OnAddCastSkillRecord(SkillsOf(*soldier).GetSkillByGroupID(kGlint));
    const BevConditionClass& type = *FindBevConditionClass("MOBA.BevMonsterCondIntervalSkill");
    const BevCondPtr mayCastAgain = type.Make();
    // The interval is a field of the condition, set from text as for a tree. IsMet would create a
    // new object with the default value each time, so this test makes one itself and keeps it.
    type.fields[0].Set(*mayCastAgain, "300");
    // The condition holds from exactly 300 on, not only after it.
    for (const int ms : {100, 200, 300}) {
        Step();
        GiveOrder(None);
        EXPECT_EQ(mayCastAgain->ExternalCondition({soldier, nullptr}), ms == 300) << ms;
    }
}

TEST_F(ConditionsTest, MonstersReturnHomeWhenLedTooFarOrTheFightEnds) {
    PutSoldier(Ids::Units::Spitter);
    ActorAISystem& ai = AIOf(*soldier);
    GiveOrder(None);
    // The distance adds up over the calls. One less than the trace radius is still allowed, and
    // the 1 added below reaches the radius and sends the monster home.
    ai.AddBackSpawnMoveDistance(RowsOf(*soldier).GetTraceRadius() - 1);
    EXPECT_FALSE(IsMet("MonsterCondBackSpawn"));
    ai.AddBackSpawnMoveDistance(1);
    EXPECT_TRUE(IsMet("MonsterCondBackSpawn"));
    ai.ClearBackSpawnMoveDistance();
    EXPECT_FALSE(IsMet("MonsterCondBackSpawn"));
    // The trigger works without any distance, which has just been cleared.
    ai.SetBackSpwanTrigger(true);
    EXPECT_TRUE(IsMet("MonsterCondBackSpawn"));
}

TEST_F(ConditionsTest, TowersIgnoreMonstersThatAreNotInCombat) {
    std::vector<ResMobaMonsterDescExport> units;
    for (const int id : {Ids::Units::Spitter, kSmallLamp, kCrumb})
        units.push_back(*BattleRowOf<ResMobaMonsterDescExport>(id));
    // The crumb is last in the list, and the enemy is a crumb. Its row makes it a monster, and the
    // condition for towers looks at that type and not at the kind of unit that evaluates it.
    units.back().m_chActorType = static_cast<int8_t>(BattleActorType::MONSTER);
    rows.Write(units);
    PutSoldier(Ids::Units::Spitter);
    Teleport(*enemy, {0, 0, 6000});
    GiveOrder(None);
    for (const bool fights : {false, true}) {
        // This is the state of the enemy. The soldier is in combat in both passes through
        // GiveOrder.
        AIOf(*enemy).SetEnterBattle(fights);
        EXPECT_EQ(IsMet("TowerCondNormalSkill"), fights);
    }
}

TEST_F(ConditionsTest, HealersReactOnlyToVisibleInjuredAllies) {
    PutSoldier(Ids::Units::Spitter);
    // The soldier is replaced by a unit on the enemy's side, so what was the enemy is now an ally
    // to be healed.
    soldier = Put(BattleTeamType::BLUE, Ids::Units::Spitter, {});
    SkillsOf(*soldier).AddSkillByEvent(kGlint * 100 + 1, SkillType::SKILLTYPE_AUTO);
    BattleActor* ally = enemy;
    const auto reactsAt = [&](int distance) {
        Teleport(*ally, {0, 0, distance});
        Step(20);  // until the vision is updated
        AIOf(*soldier).GetActorAIVision()->OnFixedUpate(0);
        return IsMet("DogfaceCondCmdAFloorNunRoot");
    };
    // An ally with full health gives no reason to react. The loss of a single point is enough, as
    // long as the ally can be seen.
    EXPECT_FALSE(reactsAt(6000));
    AttrsOf(*ally).AttrOpeAdd(ResAttrType::EN_ATTR_HP, -1, ATTRADDTYPE::ATTRADD_BASE);
    EXPECT_TRUE(reactsAt(6000));
    EXPECT_FALSE(reactsAt(600000));
}

TEST_F(ConditionsTest, FollowsEnemyGroupAtADistance) {
    // Both units are placed far from the middle, so that the group with the enemy is the nearest
    // one.
    constexpr int kFarAway = 2000000;  // empty groups count as in the middle of the map
    const struct {
        const char *name, *results;  // group at 3.9 m, at 4 m, out of sight
    } cases[] = {{"CommonCondSearchAndFollowNearstTeamGroup", "yes yes yes"},
                 {"CommonCondSearchAndFollowOneTeamGroup", "no yes no"}};
    for (const auto& [name, expected] : cases) {
        std::string results;
        for (const int distance : {39000, 40000, 900000}) {
            // A new scene is needed for every distance, because a soldier that already follows a
            // group does not look for another.
            PutSoldier(Ids::Units::Spitter);
            BattleTeam& team = *Team(BattleTeamType::BLUE);
            team.OnJoinBattleTeamGroup(BattleTeamGroupType::TEAMGROUP2, kCrumb, enemy);
            Teleport(*soldier, {0, 0, kFarAway});
            Teleport(*enemy, {0, 0, kFarAway + distance});
            const bool isMet = IsMet(name);
            results += isMet ? " yes" : " no";
            // The condition itself enters the group to follow, and it must leave the entry null if
            // it does not hold. The second evaluation is false in either case.
            EXPECT_EQ(AIOf(*soldier).GetFollowOneTeamGroupParam().teamGroup,
                      isMet ? team.GetBattleTeamGroup(BattleTeamGroupType::TEAMGROUP2) : nullptr);
            EXPECT_FALSE(IsMet(name)) << "it already follows the group";
        }
        EXPECT_EQ(results.substr(1), expected) << name;
    }
}

TEST_F(ConditionsTest, OrdersCanBeDisabledForAUnit) {
    PutSoldier(kFlake);
    // The unit has no order here, so the condition asks only whether orders are allowed and not
    // whether there is one.
    EXPECT_TRUE(IsMet("CmdRoot"));
    AIOf(*soldier).EnableCmd(false);
    EXPECT_FALSE(IsMet("CmdRoot"));
}

TEST_F(ConditionsTest, CrowdControlConditionHoldsWhileStunnedOrFeared) {
    using enum BuffEffectType;
    PutSoldier(kFlake);
    for (const auto& [effect, name] :
         {std::pair(BUFFEFFECTTYPE_SWIM, "CondDeBuff"), {BUFFEFFECTTYPE_FEAR, "CondSoftBuff"}})
        for (const std::string kind : {"Dogface", "Hero", "Monster", "Tower"}) {
            EXPECT_FALSE(IsMet(kind + name)) << kind << name;
            BuffsOf(*soldier).SetBuffCtrlEffect(effect, true);
            EXPECT_TRUE(IsMet(kind + name)) << kind << name;
            BuffsOf(*soldier).SetBuffCtrlEffect(effect, false);
        }
}

// A chase ends after 600000 from where it began, and the next may begin only 4000 later. The
// soldier must also stay within 800000 of its group, unless it is near the destination of its
// order.
TEST_F(ConditionsTest, ComputerSoldiersGiveUpLongChases) {
    PutSoldier(Ids::Units::Spitter);
    Team(BattleTeamType::RED)
        ->OnJoinBattleTeamGroup(BattleTeamGroupType::TEAMGROUP1, Ids::Units::Spitter, soldier);
    ActorAISystem& ai = AIOf(*soldier);
    ai.SetBevAFloorParam({0, 0, 2000000}, false);
    // Moves both units, so the enemy stays 50000 in front of the soldier at every position. Only
    // the position on the map can then make a difference.
    const auto chases = [&](int z) {
        Teleport(*soldier, {0, 0, z});
        Teleport(*enemy, {0, 0, z + 50000});
        ai.SetBevAFloorLockTarget(enemy);
        return IsMet("DogfaceCondCmdAFloorAtkRoot");
    };
    while (battle->GetBattleAccuTime() < 4000) Step();
    EXPECT_TRUE(chases(0));
    EXPECT_TRUE(chases(600000));
    EXPECT_FALSE(chases(600001));
    Teleport(*soldier, {});  // its group is there as well, a second later
    // 39 steps take 3900, just short of the pause. One more step completes the 4000.
    Step(39);
    EXPECT_FALSE(chases(0)) << "not again so soon";
    Step();
    // A new chase begins here, so its own length is zero. The group is still noted at the origin,
    // as its position follows its members only with a delay, and 800000 is just within the limit.
    EXPECT_TRUE(chases(800000));
    EXPECT_FALSE(chases(800001)) << "too far from its group";
    // The destination is 600000 away from here. That is near enough to allow the chase, although
    // the group is much farther off.
    EXPECT_TRUE(chases(1400000)) << "near the ordered destination";
}

TEST_F(ConditionsTest, SummonsFollowTheirSummonerAndAircraftDieWithIt) {
    const struct {
        const char *name, *results;  // next to the summoner, behind it, out of its sight
    } cases[] = {
        {"CommonCondSummonFollowTarget", "no yes yes"},
        {"CommonCondSummonFollowBlink", "no no yes"},
        {"HeroCondFollowTarget", "no yes yes"},
        {"DogfaceCondBackMotherShip", "yes yes yes"},
    };
    PutSoldier(kFlake);
    // The flyer from PutSoldier becomes the summoner, and soldier now points to the unit it
    // summons, so IsMet evaluates the conditions for the summoned one.
    BattleActor* caller = soldier;
    soldier = BattleSpawnUtils::CreateBattleActor(battle, kFlake, {}, LogicVector3::forward,
                                                  BattleTeamType::RED, caller, false, nullptr);
    ASSERT_TRUE(soldier);
    AIOf(*soldier).EnableAI(false);
    AIOf(*soldier).EnableAutoAI(true);
    for (const auto& [name, expected] : cases) {
        std::string results;
        // The summoner is moved, and the summoned unit stays at the origin. The conditions change
        // between 39000 and 41000, where following starts, and between 41000 and 251000, where
        // DogfaceCondSummonFollowBlink joins in under its own name in the table.
        for (const int distance : {39000, 41000, 251000}) {
            Teleport(*caller, {0, 0, distance});
            // The conditions enter the unit to follow, so the entry of the previous pass has to be
            // removed first.
            AIOf(*soldier).SetFollowParamTarget(nullptr);
            const bool isMet = IsMet(name);
            results += isMet ? " yes" : " no";
            if (!isMet) continue;
            // DogfaceCondBackMotherShip is the exception among the four. It holds without
            // automatic behaviour and does not enter a unit to follow.
            const bool isAutomatic = std::string(name) != "DogfaceCondBackMotherShip";
            EXPECT_EQ(AIOf(*soldier).GetFollowParamTarget(), isAutomatic ? caller : nullptr)
                << name;
            AIOf(*soldier).EnableAutoAI(false);
            EXPECT_EQ(IsMet(name), !isAutomatic) << name;
            AIOf(*soldier).EnableAutoAI(true);
            BuffsOf(*soldier).SetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_NETTRAP, true);
            EXPECT_FALSE(IsMet(name)) << name << ", held in a net";
            BuffsOf(*soldier).SetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_NETTRAP, false);
        }
        EXPECT_EQ(results.substr(1), expected) << name;
    }
    // The summoner is still at 251000 from the last pass. At that distance the summoned unit
    // breaks off its fight to follow, but at 249000 it does not.
    AIOf(*soldier).SetEnterBattle(true);
    EXPECT_TRUE(IsMet("HeroCondFollowTarget"));
    Teleport(*caller, {0, 0, 249000});
    EXPECT_FALSE(IsMet("HeroCondFollowTarget")) << "it keeps fighting";

    SkillsOf(*soldier).AddSkillByEvent(kGlint * 100 + 1, SkillType::SKILLTYPE_AUTO);
    Teleport(*enemy, {0, 0, 6000});
    // The enemy is in range, but that is not enough for an aircraft. It waits for its summoner's
    // order and takes the target from there.
    EXPECT_FALSE(IsMet("DogfaceCondAircraftNormalSkill"));
    AIOf(*caller).SetBevAttackParam(enemy);
    AIOf(*caller).SetBevAttackTrigger(true);
    EXPECT_TRUE(IsMet("DogfaceCondAircraftNormalSkill")) << "its summoner has an order to attack";
    EXPECT_FALSE(IsMet("DogfaceCondAircraftSeekTarget"));
    Teleport(*enemy, {0, 0, 150000});
    EXPECT_TRUE(IsMet("DogfaceCondAircraftSeekTarget"));

    // This is the position of the summoner, so returning to it would lead straight to the locked
    // enemy.
    Teleport(*enemy, {0, 0, 249000});
    AIOf(*soldier).GetActorAIVision()->LockTarget(enemy, AILockTargetType::LOCK_NORMAL);
    EXPECT_FALSE(IsMet("DogfaceCondBackMotherShip")) << "an enemy is next to its summoner";

    Kill(*caller);
    for (const auto& [name, expected] : cases) EXPECT_FALSE(IsMet(name)) << name;
    // No step lies between the death of the summoner and this check, so the summoned unit does not
    // live on until a later frame.
    EXPECT_FALSE(IsAlive(*soldier));
}

}  // namespace
