/*
 * Runs small battle scenes to check how buffs and attack rules change where units stand, whom they
 * can hit and whom they target. Tests that need a buff write its row first, then call SetUp again,
 * attach the buff by its id 1 and advance the battle with Step before reading positions or
 * targets. The framework has already run SetUp once before each body, so units are put and
 * pointers taken only after the explicit call.
 */
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/map/MapBaseInfo.h"
#include "battle/skills/StrikeScene.h"
#include "tables/Enumerations.h"
#include "tables/battle/Monsters.h"

namespace {

using enum BuffEffectType;
using Units = Ids::Units;

struct StatesTest : StrikeScene {};

TEST_F(StatesTest, NetKeepsFlyerOnTheGroundUntilRemoved) {
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_NETTRAP)});
    SetUp();
    // The flyer is put at y 0, so its height after the steps comes from the battle and not from
    // this position.
    BattleActor* flake = Put(BattleTeamType::RED, Units::Flake, {0, 0, 20000});
    const int ground = MapBaseInfo::kGroundY;
    Attach(*flake, 1, *lamp);
    Step(2);
    EXPECT_EQ(PositionOf(*flake).y, ground);
    BuffsOf(*flake).RemoveBuffByBuffID(1);
    Step();
    // One step after the net is gone the flyer is back at full height, which is read from its
    // monster row so that table changes don't break the test.
    EXPECT_EQ(PositionOf(*flake).y,
              ground + BattleRowOf<ResMobaMonsterDescExport>(Units::Flake)->m_iFightY);

    // No step runs between the net, the kill and the check, so the height must already be right
    // when Kill returns.
    Attach(*flake, 1, *lamp);
    Kill(*flake, lamp);
    EXPECT_EQ(PositionOf(*flake).y, ground) << "dead units stay on the ground";
}

TEST_F(StatesTest, AttackTypeDecidesWhichTargetsCanBeHit) {
    using enum SkillAtkActorType;
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_NETTRAP)});
    SetUp();
    Learn(kGlint);
    const BattleActor* wall = Put(BattleTeamType::RED, Units::SeaWall, {0, 0, 80000});
    const BattleActor* flake = Put(BattleTeamType::RED, Units::Flake, {0, 0, 20000});
    BattleActor* netted = Put(BattleTeamType::RED, Units::Flake, {0, 0, 30000});
    Attach(*netted, 1, *lamp);
    Step();
    // Each mask has one place per target, with '-' for one that can't be hit. A normal GROUND
    // attack gives "sw-n": the net brings a flyer into reach. With kGlint the same kind gives
    // "sw--".
    const struct {
        SkillAtkActorType kind;
        const MobaSkill* skill;  // null: a normal attack
        const char* reached;     // soldier, wall, flyer, netted flyer
    } cases[] = {{SKILLATKACTORTYPE_GROUND, nullptr, "sw-n"},
                 {SKILLATKACTORTYPE_GROUND, Skill(kGlint), "sw--"},
                 {SKILLATKACTORTYPE_GROUND_BUILDING, nullptr, "-w--"},
                 {SKILLATKACTORTYPE_GROUND_NOT_BUILDING, nullptr, "s--n"},
                 {SKILLATKACTORTYPE_AIR, nullptr, "--f-"},
                 {SKILLATKACTORTYPE_AIRANDGROUND, nullptr, "swfn"}};
    for (const auto& [kind, skill, expected] : cases) {
        std::string reached;
        // Only the first entry spells out the pair type; the list's element type is deduced from
        // it, and the braced entries convert to it.
        for (const auto& [target, name] : {std::pair<const BattleActor*, char>(crumb, 's'),
                                           {wall, 'w'},
                                           {flake, 'f'},
                                           {netted, 'n'}})
            reached += BattleActorUtils::IsCanAtkTargetByType(kind, target, skill) ? name : '-';
        EXPECT_EQ(reached, expected) << static_cast<int>(kind);
    }
}

TEST_F(StatesTest, KnockbackPushesUnitAwayFromAttacker) {
    constexpr auto kKind = SkillDescType::SKILL_DESCATTRTYPE_FIREBALL;
    constexpr int kFixed =
        static_cast<int>(BuffEftBeatBackType::BUFFBEATBACKTYPE_CASTERFIXEDDISTANCE);
    auto knock = BuffRow(1, BUFFEFFECTTYPE_BEATBACK, {kFixed, 25000});
    // The row carries the same skill kind that the giver's attribute is raised for below, so that
    // bonus can apply to this knockback.
    knock.m_chSkillDescType = static_cast<int8_t>(kKind);
    rows.Write<ResBuffDescExport>({knock});
    SetUp();
    const int before = PositionOf(*crumb).z;
    Attach(*crumb, 1, *lamp);
    Step(3);
    EXPECT_EQ(PositionOf(*crumb), LogicVector3(0, 0, before + 3 * 2500));
    BuffsOf(*crumb).RemoveBuffByBuffID(1);
    Step(5);
    // Three steps moved the unit 7500. Five more after the removal add just 2500, so it slides one
    // last step and then stops at 10000.
    EXPECT_EQ(PositionOf(*crumb).z, before + 4 * 2500);

    // 50 % farther, through the giver's skills and the unit's own attribute
    Set(*crumb, ResAttrType::EN_ATTR_BEATBACK_EFFECT_ADD, 2000);
    // 2000 on the unit and 3000 on the giver add up to 5000 in ten-thousandths, so a step grows
    // from 2500 to 3750.
    AttrsOf(*lamp).AttrOpeAdd(kKind, ResSkillAttrType::EN_SKILLATTR_SKILL_REPEL_ATTR, 3000,
                              ATTRADDTYPE::ATTRADD_UPADD);
    Attach(*crumb, 1, *lamp);
    Step();
    EXPECT_EQ(PositionOf(*crumb).z, before + 4 * 2500 + 3750);
}

TEST_F(StatesTest, FearMakesUnitRunAwayFromCaster) {
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_FEAR)});
    SetUp();
    Set(*crumb, ResAttrType::EN_ATTR_MOVE_SPEED, 20000);
    // The caster stands at a higher z than the unit, so running away means a falling z: 2000 a
    // step at speed 20000, from 50000 to 40000 in five steps.
    Teleport(*lamp, {0, 0, 90000});
    Attach(*crumb, 1, *lamp);
    Step(5);
    EXPECT_EQ(PositionOf(*crumb), LogicVector3(0, 0, 50000 - 5 * 2000));
}

TEST_F(StatesTest, KnockbackFromBehindNeverPushesUnitThroughWall) {
    constexpr int kFixed =
        static_cast<int>(BuffEftBeatBackType::BUFFBEATBACKTYPE_CASTERFIXEDDISTANCE);
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_BEATBACK, {kFixed, 25000})});
    SetUp();
    const int before = PositionOf(*crumb).z;
    Put(BattleTeamType::BLUE, Units::SeaWall, {0, 0, -5000});
    // With the giver on the far side, a plain push away from it sends the unit towards the wall at
    // -5000.
    Teleport(*lamp, {0, 0, before + 20000});
    Attach(*crumb, 1, *lamp, 300);
    Step(5);
    const int nearer = PositionOf(*crumb).z;
    EXPECT_LT(nearer, before) << "far from the wall, knockback works in any direction";
    // The giver hasn't moved, yet this second push must raise z: close to the wall the unit goes
    // back from it instead of through it.
    Attach(*crumb, 1, *lamp);
    Step(3);
    EXPECT_GT(PositionOf(*crumb).z, nearer);
}

/// The unit can walk between two hits.
TEST_F(StatesTest, KnockedBackUnitStopsAtTheWallAgain) {
    constexpr int kWall = -39000, kReach = 7000;
    const BattleActor* wall = Put(BattleTeamType::BLUE, Units::SeaWall, {0, 0, kWall});
    BattleActor* enemy = Put(BattleTeamType::RED, Units::Skitter, {0, 0, kWall + kReach});
    Set(*enemy, ResAttrType::EN_ATTR_MOVE_SPEED, 15000);
    AIOf(*enemy).EnableAI(true);
    // Stepping until the wall first loses health puts the teleport after one hit and before the
    // next.
    const int fullHealth = Health(*wall);
    while (Health(*wall) == fullHealth) Step();
    Teleport(*enemy, {0, 0, kWall + kReach + 1000});
    Step(100);
    // The allowed band is -33100 to -30900. A unit that kept walking for 100 steps would leave it.
    EXPECT_NEAR(PositionOf(*enemy).z, kWall + kReach, 1100);
}

TEST_F(StatesTest, TauntedUnitTargetsOnlyTheTaunter) {
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_SNEER)});
    SetUp();
    Learn(kGlint);
    BattleActor* other = Put(BattleTeamType::RED, Units::Crumb, {0, 0, 10000});
    ActorAIVision& vision = *AIOf(*lamp).GetActorAIVision();
    Attach(*lamp, 1, *crumb);
    // The lock on the other unit is asked for while the taunt is active, and after a step the
    // target must still be the taunter.
    vision.LockTarget(other, AILockTargetType::LOCK_NORMAL);
    Step();
    EXPECT_EQ(vision.GetTarget(), crumb);
    BuffsOf(*lamp).RemoveBuffByBuffID(1);
    Step();
    // The same call now has to stick, which shows that the taunt alone overrode it before.
    vision.LockTarget(other, AILockTargetType::LOCK_NORMAL);
    Step();
    EXPECT_EQ(vision.GetTarget(), other);
}

}  // namespace
