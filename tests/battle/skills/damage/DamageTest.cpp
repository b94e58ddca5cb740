/*
 * Checks how much health a strike takes under different attributes, buffs, skill phases and random
 * draws, and who is credited with the kill. Tests that need special table rows write them first
 * and then call SetUp again, so that the battle and its units are built on those rows. They then
 * set attributes, strike through the fixture and compare the damage or the health left. The usual
 * yardstick is a plain hit of 100 by the lamp, and rates are in ten-thousandths, so 3000 of
 * resistance turns 100 into 70. Fixture state such as the queue of random draws is shared by the
 * steps of a test, so order matters.
 */
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/skills/StrikeScene.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/Skills.h"
#include "tables/growth/Equipment.h"

namespace {

using DamageTest = StrikeScene;
using enum ResAttrType;
using Skills = Ids::Skills;
using Units = Ids::Units;

// Row ids of the phases that Phases() builds. An id is one more than the phase's index, hence the
// "- 1" wherever a phase is picked from the vector.
constexpr int kPlain = 1, kMagic = 2, kShot = 3, kKill = 4, kQuake = 5;

/// Phases that deal the whole attack as fire, as magic, and as a shot that can be dodged; one that
/// kills for certain; and a hit from the ground.
std::vector<ResSkillPhaseDescExport> Phases() {
    std::vector<ResSkillPhaseDescExport> phases(5);
    for (size_t i = 0; i < phases.size(); ++i) {
        phases[i].m_iResID = static_cast<int>(i) + 1;
        phases[i].m_chTargetType = static_cast<int8_t>(SkillTargetType::SKILL_TARGETTYPE_ALLENEMY);
        phases[i].m_chSkillElementType = static_cast<int8_t>(SkillElementType::EN_SKILLELE_FIRE);
        ResSkillEffectExport& effect = phases[i].m_SkillEffects[0];
        effect.m_chEffectType = static_cast<int8_t>(SkillEffectType::SET_HURT);
        effect.m_chDamageType = static_cast<int8_t>(SkillDmgType::SKILLDMGTYPE_PHY);
        // 10000 stands for the whole attack, so an attack of 100 deals 100 before other modifiers.
        effect.m_iDamageAdd = 10000;
    }
    phases[kMagic - 1].m_SkillEffects[0].m_chDamageType =
        static_cast<int8_t>(SkillDmgType::SKILLDMGTYPE_MGC);
    phases[kShot - 1].m_chIsTrajectoryDamage = 1;
    phases[kQuake - 1].m_chIsGroundDamage = 1;
    phases[kKill - 1].m_SkillEffects[0].m_chEffectType =
        static_cast<int8_t>(SkillEffectType::SET_KILLHURT);
    // The health that the killing phase takes. A unit with 200 health is left with 150 and is dead
    // all the same, as the last test checks.
    phases[kKill - 1].m_SkillEffects[0].m_ExtParam[0] = 50;
    return phases;
}

TEST_F(DamageTest, SparkKillsCrumbInTwoHitsAndArmourReducesItsDamage) {
    Learn(Skills::Spark);
    ASSERT_TRUE(Cast(Skills::Spark));
    // The hit does not land at the moment of the cast; the battle has to advance before health is
    // read.
    Step(8);
    EXPECT_EQ(Healths(), " 100 200 200");
    ASSERT_TRUE(Cast(Skills::Spark));
    Step(8);
    EXPECT_FALSE(IsAlive(*crumb));
    EXPECT_EQ(BlackboardOf(*lamp).GetKillDogfaceCntRecord(), 1);

    BattleActor* slab = Put(BattleTeamType::RED, Units::Slab, {0, 0, 60000});
    // Enough health for both strikes below, so that neither is a kill.
    SetHealth(*slab, 700);
    // With this armour the hit of 100 becomes 70. The critical hit then doubles the reduced value
    // to 140.
    Set(*slab, EN_ATTR_ARMOR, 300000);
    const int phase = Skills::Spark * 1000 + 10;
    EXPECT_EQ(Strike(*lamp, *slab, phase, Skill(Skills::Spark)).lastDmg, 70);
    Set(*lamp, EN_ATTR_CRI_RATE, 10000);
    EXPECT_EQ(Strike(*lamp, *slab, phase, Skill(Skills::Spark)).lastDmg, 140);
    EXPECT_EQ(Health(*slab), 700 - 70 - 140);
}

TEST_F(DamageTest, EachLevelOfBootsReducesTheDamageOfASlab) {
    constexpr int kBoots = 8200, kLevels = 20;
    BattleActor* wall = Put(BattleTeamType::BLUE, Units::SeaWall, {});
    // The Crumb strikes with the Slab's attack from the monster table, so the test follows the
    // table when its values are changed.
    Set(*crumb, EN_ATTR_ATK, BattleRowOf<MonsterBaseAttrDescExport>(Units::Slab)->iAttack());
    // Health is restored before each hit, so that damage does not add up over the levels and kill
    // the wall.
    const auto damage = [&] {
        SetHealth(*wall, 1000);
        return Strike(*crumb, *wall, Skills::Grind * 1000 + 10).lastDmg;
    };
    // The first value is measured without boots, so level 1 must already improve on it.
    int last = damage();
    for (int level = 1; level <= kLevels; ++level) {
        const auto* boots = BattleRowOf<ResEquipDescExport>(kBoots + level);
        // The row names both the attribute and its value. The value is set rather than added to
        // that of the level before, so a level is compared by its own worth.
        Set(*wall, ResAttrType{boots->chEquipAttrType()}, boots->iEquipAttrValue());
        const int lower = damage();
        // Damage is a whole number, so each level has to take off at least one more point; a tie
        // between two levels fails.
        EXPECT_LT(lower, last) << "level " << level;
        last = lower;
    }
}

TEST_F(DamageTest, KillBySummonedUnitIsCreditedToItsSummoner) {
    // The lamp is passed as the summoner, which is what moves the credit for the kill to it.
    BattleActor* summoned = BattleSpawnUtils::CreateBattleActor(
        battle, Units::SmallLamp, {0, 0, 0}, LogicVector3::forward, BattleTeamType::BLUE, lamp,
        false, nullptr);
    ASSERT_TRUE(summoned);
    // Enough attack to kill the Crumb, which has 200 health, with one hit.
    Set(*summoned, EN_ATTR_ATK, 1000);
    EXPECT_TRUE(Strike(*summoned, *crumb, Skills::Spark * 1000 + 10).killTargetActor);
    EXPECT_EQ(BlackboardOf(*summoned).GetKillDogfaceCntRecord(), 0);
    EXPECT_EQ(BlackboardOf(*lamp).GetKillDogfaceCntRecord(), 1);
}

TEST_F(DamageTest, AttributesModifyDamage) {
    rows.Write(Phases());
    SetUp();
    // One attribute, set on the attacker or on the victim, and the damage expected from a hit that
    // would otherwise deal 100.
    struct Case {
        bool isAttackers;
        ResAttrType attr;
        int value;
        int damage;
        int phase = kPlain;
        int victim = Units::Crumb;
    };
    for (const Case& test : {
             // Resistances and bonuses are shares of 10000: 3000 against fire gives 100 - 30 = 70,
             // and -3000 gives 130. Resistance to ice leaves the fire hit at 100, and immunity to
             // ground damage works only against kQuake. The kMagic case sets armour to the 0 it
             // already has, so its damage of 1 comes from the phase alone.
             Case{false, EN_ATTR_ARMOR, 300000, 70},
             Case{false, EN_ATTR_FIRE_ELE_RES, 3000, 70},
             Case{false, EN_ATTR_FIRE_ELE_RES, -3000, 130},
             Case{false, EN_ATTR_ICE_ELE_RES, 3000, 100},
             Case{false, EN_ATTR_ALL_ELE_RES, 1000, 90},
             Case{false, EN_ATTR_EASY_HURT_RADIO, 2000, 120},
             Case{false, EN_ATTR_ENEMY_DAMAGE_ADD, 1000, 110},
             Case{false, EN_ATTR_MAGIC_ATK_IMM, 30, 70},
             Case{false, EN_ATTR_IMM_GROUND_DAMAGE, 1, 100},
             Case{false, EN_ATTR_IMM_GROUND_DAMAGE, 1, 0, kQuake},
             Case{false, EN_ATTR_DAMAGE_IMM_RATE, 1, 0},
             Case{false, EN_ATTR_EVASION_RATE, 10000, 0},
             Case{false, EN_ATTR_TRAJECTORY_DAMAGE_ADD, 500, 105, kShot},
             Case{false, EN_ATTR_ARMOR, 0, 1, kMagic},
             Case{true, EN_ATTR_TRAJECTORY_DAMAGE_ADD, 500, 105, kShot},
             Case{true, EN_ATTR_ALL_ELE_DAMADD, 500, 105},
             Case{true, EN_ATTR_CRI_RATE, 10000, 200},
             Case{true, EN_ATTR_FIRST_DAMAGE_CRI, 1, 200},
             Case{true, EN_ATTR_ELITE_ADDDAM, 5000, 150, kPlain, Units::ShardCaptain},
             Case{true, EN_ATTR_PRINCES_ADDDAM, 5000, 150, kPlain, Units::OldReef},
         }) {
        // A fresh victim for each case keeps its attributes and lost health out of the next one.
        BattleActor* victim = Put(BattleTeamType::RED, test.victim, {0, 0, 60000});
        SetHealth(*victim, 10000);
        // Armour of the unit's own would distort the expected numbers. It is cleared before the
        // tested attribute is set, because that may be the armour itself.
        Set(*victim, EN_ATTR_ARMOR, 0);
        // A draw of 5000 fails against a rate of 0 and succeeds against 10000, so the evasion and
        // critical cases are certain either way.
        random->next = {5000};  // an average draw
        BattleActor& actor = test.isAttackers ? *lamp : *victim;
        // The lamp serves in all cases, so its old value must be put back or the bonuses would
        // pile up.
        const int before = Get(actor, test.attr);
        Set(actor, test.attr, test.value);
        Strike(*lamp, *victim, test.phase);
        Set(actor, test.attr, before);
        EXPECT_EQ(10000 - Health(*victim), test.damage)
            << static_cast<int>(test.attr) << " = " << test.value;
        random->next.clear();
    }
}

TEST_F(DamageTest, EachElementHasItsOwnAttributes) {
    using enum SkillElementType;
    const struct {
        SkillElementType element;
        // criRate stays EN_ATTR_MIN for elements that have no critical odds of their own listed
        // here, and their check is then skipped.
        ResAttrType immunity, add, resistance, criDamage, criRate = EN_ATTR_MIN;
    } elements[] = {
        {EN_SKILLELE_FIRE, EN_ATTR_IMM_FIRE_DAMAGE, EN_ATTR_FIRE_ELE_DAMADD, EN_ATTR_FIRE_ELE_RES,
         EN_ATTR_FIRE_SKILL_CRI_DAMAGE, EN_ATTR_FIRE_SKILL_CRI_ODDS},
        {EN_SKILLELE_ICE, EN_ATTR_IMM_ICE_DAMAGE, EN_ATTR_ICE_ELE_DAMADD, EN_ATTR_ICE_ELE_RES,
         EN_ATTR_ICE_DAM_ADD},
        {EN_SKILLELE_LIGHT, EN_ATTR_IMM_LIGHT_DAMAGE, EN_ATTR_LIGHT_ELE_DAMADD,
         EN_ATTR_LIGHT_ELE_RES, EN_ATTR_LIGHT_DAM_ADD, EN_ATTR_LIGHT_SKILL_CRI_ODDS},
        {EN_SKILLELE_CHAOS, EN_ATTR_IMM_DARK_DAMAGE, EN_ATTR_CHAOS_ELE_DAMADD,
         EN_ATTR_CHAOS_ELE_RES, EN_ATTR_DARK_DAM_ADD},
        {EN_SKILLELE_RAY, EN_ATTR_IMM_THUNDER_DAMAGE, EN_ATTR_RAY_ELE_DAMADD, EN_ATTR_RAY_ELE_RES,
         EN_ATTR_ELECT_DAM_ADD}};
    // Copies of the plain phase that differ only in id and element, so a difference in damage can
    // come only from the element.
    std::vector phases(std::size(elements), Phases()[kPlain - 1]);
    for (size_t i = 0; i < phases.size(); ++i) {
        phases[i].m_iResID = static_cast<int>(i) + 1;
        phases[i].m_chSkillElementType = static_cast<int8_t>(elements[i].element);
    }
    rows.Write(phases);
    SetUp();
    // The same Crumb takes the hits of all elements, about 2400 damage in total, and must survive
    // them.
    SetHealth(*crumb, 100000);
    for (int phase = 0; const auto& each : elements) {
        ++phase;
        // Strikes with one attribute set and returns it to 0 afterwards, so that the checks do not
        // affect each other.
        const auto damage = [&](BattleActor& actor, ResAttrType attr, int value) {
            Set(actor, attr, value);
            const int dealt = Strike(*lamp, *crumb, phase).lastDmg;
            Set(actor, attr, 0);
            return dealt;
        };
        SCOPED_TRACE(phase);
        EXPECT_EQ(damage(*lamp, each.add, 1500), 115);
        EXPECT_EQ(damage(*crumb, each.resistance, 3000), 70);
        EXPECT_EQ(damage(*crumb, each.immunity, 1), 0);
        if (each.criRate != EN_ATTR_MIN) {
            EXPECT_EQ(damage(*lamp, each.criRate, 10000), 200);
        }
        // The general critical rate makes the hit critical for every element, including those
        // without odds of their own. The bonus of 1000 then adds a tenth to the doubled hit: 200 +
        // 20 = 220. The rate must go back to 0, or the next element's first checks would be
        // doubled.
        Set(*lamp, EN_ATTR_CRI_RATE, 10000);
        EXPECT_EQ(damage(*lamp, each.criDamage, 1000), 220);
        Set(*lamp, EN_ATTR_CRI_RATE, 0);
    }
}

/// A keeper hits the Crumb, here a summoned monster. Both have 200 of 400 health. The Crumb is the
/// third of three targets, and the skill has level 1.
TEST_F(DamageTest, CoefficientsModifyDamage) {
    using enum SkillEffectDamageType;
    // Two layers of a mark show the difference. kSum adds 2 * 5 to get 110, kFactor multiplies by
    // 2 * 6000 / 10000 to get 120, and kRatio adds a share of 2 * 600 / 10000 to get 112.
    constexpr int kSum = 1, kFactor = 2, kRatio = 3;  // how the coefficient is applied
    // kNoLimit is larger than any bonus in these cases. With 15 in its place, a bonus of 20 is cut
    // to 15.
    constexpr int kMark = 1, kNoLimit = 10000;
    constexpr int kCalled =
        static_cast<int>(BattleActorSummonedType::BATTLEACTORSUMMONEDTYPE_CREATURES);
    // The distance cases count two steps of 10000: 2 * 2 adds 4, while 2 * 30 = 60 is capped at
    // 50. In the health cases a tenth of the full 400 adds 40, and a tenth of the present 200 adds
    // 20. For the hit index of 2, the first form adds (2 + 1) * 10 = 30, or (1 + 1) * 10 = 20 when
    // the index is limited to 1, and the second compounds: 1.1 * 1.1 gives 121.
    const struct {
        SkillEffectDamageType type;
        std::initializer_list<int> params;
        int damage;
    } cases[] = {
        {SKILLEFFECTDAMGETYPE_DEFAULT, {1, 1, 1, 1}, 100},
        {SKILLEFFECTDAMGETYPE_DISTANCE, {10000, kSum, 2, 50}, 104},  // from the cast's start
        {SKILLEFFECTDAMGETYPE_DISTANCE, {10000, kSum, 30, 50}, 150},
        {SKILLEFFECTDAMGETYPE_DISTANCE, {10000, kFactor, 6000, 20000}, 120},
        {SKILLEFFECTDAMGETYPE_HP, {0, 1, 0, 1000, kNoLimit}, 140},
        {SKILLEFFECTDAMGETYPE_HP, {1, 3, 0, 1000, kNoLimit}, 120},
        {SKILLEFFECTDAMGETYPE_HP, {1, 3, 0, 1000, 15}, 115},
        {SKILLEFFECTDAMGETYPE_HP, {2, 4, 0, 100, kNoLimit}, 150},
        {SKILLEFFECTDAMGETYPE_HP, {3, 4, 0, 100, kNoLimit}, 100},
        {SKILLEFFECTDAMGETYPE_SKILLENERGY, {100, 100}, 105},
        {SKILLEFFECTDAMGETYPE_HEROLEVEL, {100, 100}, 107},
        {SKILLEFFECTDAMGETYPE_BUFFLAYER, {kMark, kSum, 5, 0}, 100},
        {SKILLEFFECTDAMGETYPE_BUFFLAYER, {kMark, kSum, 5, 1}, 110},
        {SKILLEFFECTDAMGETYPE_BUFFLAYER, {kMark, kFactor, 6000, 1}, 120},
        {SKILLEFFECTDAMGETYPE_BUFFLAYER, {kMark, kRatio, 600, 1}, 112},
        {SKILLEFFECTDAMGETYPE_BUFFLAYER, {kMark, kSum, 5, 2}, 100},  // the keeper does not have it
        {SKILLEFFECTDAMGETYPE_ATTRARMOR, {10, 100}, 103},
        {SKILLEFFECTDAMGETYPE_HITINDEX, {1, 10, 9}, 130},
        {SKILLEFFECTDAMGETYPE_HITINDEX, {1, 10, 1}, 120},
        {SKILLEFFECTDAMGETYPE_HITINDEX, {2, 1000, 9}, 121},
        {SKILLEFFECTDAMGETYPE_HITTARGETCNT_OP, {kFactor, 4000}, 120},
        {SKILLEFFECTDAMGETYPE_HITTARGETCNT_ATTR, {1, kRatio, 50000}, 120},
        {SKILLEFFECTDAMGETYPE_HPANDBLOOM, {1, 2, 0, 1000, kNoLimit}, 120},
        {SKILLEFFECTDAMGETYPE_HPANDHITINDEX, {0, 1, 100, 200}, 120},
        {SKILLEFFECTDAMGETYPE_APPOINT_COEFFICIENT, {kCalled, kFactor, 12000, 1}, 120},
        {SKILLEFFECTDAMGETYPE_APPOINT_COEFFICIENT, {kCalled + 1, kSum, 9, 1}, 100},
        {SKILLEFFECTDAMGETYPE_APPOINT_COEFFICIENT, {kCalled, kSum, 9, 2}, 100},
        {SKILLEFFECTDAMGETYPE_USE_SKILL_DAMEGE_COEFFICIENT, {kRatio, kGlint}, 200},
    };
    auto phases = Phases();
    // Each case gets a phase of its own, a copy of the plain one with a coefficient. Their ids
    // follow those of Phases(), so the first case has id 6, and the order of the cases decides
    // which id belongs to which.
    for (const auto& each : cases) {
        phases.push_back(phases[0]);
        phases.back().m_iResID = static_cast<int>(phases.size());
        ResSkillEffectExport& effect = phases.back().m_SkillEffects[0];
        effect.m_chDamgeCoefType = static_cast<int8_t>(each.type);
        int i = 0;
        for (const int param : each.params) effect.m_DamgeCoefParam[i++] = param;
    }
    rows.Write(phases);
    // Returns a copy, so the Crumb's row can be changed before it is written.
    const auto rowOf = [](int unit) { return *BattleRowOf<ResMobaMonsterDescExport>(unit); };
    auto monster = rowOf(kCrumb);
    monster.m_chActorType = static_cast<int8_t>(BattleActorType::MONSTER);
    // The summoned type that the APPOINT_COEFFICIENT cases compare with: kCalled matches and gives
    // 120, kCalled + 1 does not and leaves 100.
    monster.m_chActorSummonedType = kCalled;
    rows.Write<ResMobaMonsterDescExport>({rowOf(kSmallLamp), monster});
    rows.Write<ResBuffDescExport>({BuffRow(kMark, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION)});
    // Starts at the last id of Phases() and is raised before each strike, so it keeps step with
    // the ids given above.
    for (int id = kQuake; const auto& [type, params, damage] : cases) {
        SetUp();
        BattleActor* hero = PutHero(BattleTeamType::BLUE, {});
        SkillsOf(*hero).OnAddEquipSkill(kGlint * 100 + 1);
        // The level and the skill energy of 5 set below feed their own cases: 107 and 105.
        SetLevel(*hero, 7);
        Set(*hero, EN_ATTR_ATK, 100);
        Set(*hero, EN_ATTR_CRI_RATE, 0);
        Set(*hero, EN_ATTR_ARMOR, 30);
        for (BattleActor* actor : {hero, crumb}) {
            SetHealth(*actor, 400);
            // Lowers the present health only, after SetHealth has given 400, so that cases based
            // on full health and on present health give different results.
            Set(*actor, EN_ATTR_HP, 200);
        }
        BlackboardOf(*hero).AddSkillEnergy(5);
        // Attached twice to give two layers.
        for (int i = 0; i < 2; ++i) Attach(*crumb, kMark, *neighbour);
        // The index counts from 0, so 2 is the third target. The cast position differs from the
        // hero's own, which shows that distance is measured from the cast.
        const SkillEffectOutParam hit =
            Strike(*hero, *crumb, ++id, Skill(kGlint),
                   {.castSkillPos = {0, 0, 30000}, .effectTargetCnt = 3, .effectIndex = 2});
        EXPECT_EQ(hit.lastDmg, damage) << static_cast<int>(type);
        // HPANDBLOOM also heals the attacker by the 20 it adds to the damage; the other types must
        // leave the hero's health alone.
        EXPECT_EQ(Health(*hero), type == SKILLEFFECTDAMGETYPE_HPANDBLOOM ? 220 : 200);
    }
}

TEST_F(DamageTest, SkillKindAttributesModifyDamage) {
    using enum ResSkillAttrType;
    constexpr auto kKind = SkillDescType::SKILL_DESCATTRTYPE_FIREBALL;
    auto phases = Phases();
    phases[kPlain - 1].m_chSkillLabelType = static_cast<int8_t>(kKind);
    // Ties the phase to the explosive damage attribute that is added to the lamp at the end of the
    // test.
    phases[kPlain - 1].m_chSkillPropertyType =
        static_cast<int8_t>(EN_SKILLATTR_SKILL_BULLET_EXPLOSIVE_DAMAGE);
    rows.Write(phases);
    constexpr std::pair<BuffPropertySubType, ResSkillAttrType> kStates[] = {
        {BuffPropertySubType::BUFFPROPERTYSUBTYPE_SWIM, EN_SKILLATTR_SKILL_VERTIGO_ATTR},
        {BuffPropertySubType::BUFFPROPERTYSUBTYPE_BURN, EN_SKILLATTR_SKILL_BURN_ATTR},
        {BuffPropertySubType::BUFFPROPERTYSUBTYPE_PALSY, EN_SKILLATTR_SKILL_PALSY_ATTR},
        {BuffPropertySubType::BUFFPROPERTYSUBTYPE_FREEZE, EN_SKILLATTR_SKILL_FREEZE_ATTR}};
    std::vector<ResBuffDescExport> buffs;
    for (const auto& [state, attr] : kStates) {
        // Ids run from 0 in the order of kStates, and the loop below counts in the same way.
        buffs.push_back(
            BuffRow(static_cast<int>(buffs.size()), BuffEffectType::BUFFEFFECTTYPE_TARGETVISION));
        buffs.back().m_chSubBuffType = static_cast<int8_t>(state);
    }
    rows.Write(buffs);
    const auto damage = [this] { return Strike(*lamp, *crumb, kPlain).lastDmg; };
    const auto add = [this](ResSkillAttrType attr, int value) {
        AttrsOf(*lamp).AttrOpeAdd(kKind, attr, value, ATTRADDTYPE::ATTRADD_UPADD);
    };
    for (int id = 0; const auto& [state, attr] : kStates) {
        // A new battle for each state, so that only one bonus and one buff are present at a time.
        SetUp();
        SetHealth(*crumb, 1000);
        add(attr, 2000);
        // The bonus has no effect until the target is in the matching state; the same hit then
        // deals 120.
        EXPECT_EQ(damage(), 100);
        Attach(*crumb, id++, *lamp);
        EXPECT_EQ(damage(), 120) << static_cast<int>(state);
    }
    SetUp();
    SetHealth(*crumb, 1000);
    add(EN_SKILLATTR_SKILL_BULLET_EXPLOSIVE_DAMAGE, 1000);
    EXPECT_EQ(damage(), 110);
    Set(*lamp, EN_ATTR_DAMAGE_EXPLOSION_ADD, 2000);
    // The two bonuses are added together before they are applied: 10% + 20% gives 130, whereas one
    // after the other would give 132. The critical hit then doubles that sum.
    EXPECT_EQ(damage(), 130);
    Set(*lamp, EN_ATTR_CRI_RATE, 10000);
    EXPECT_EQ(damage(), 260);
}

TEST_F(DamageTest, WeakenedTargetsTakeMoreDamage) {
    auto weakness = BuffRow(1, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION);
    // This mark is what makes the buff count as a weakness for the lamp's bonus of 2000. The
    // Crumb, without the buff, still takes 100.
    weakness.m_iBuffAttachEffectType =
        static_cast<int>(BuffAttachEffectType::BUFFATTACHEFFECTTYPE_REDUCE);
    rows.Write<ResBuffDescExport>({weakness});
    rows.Write(Phases());
    SetUp();
    Set(*lamp, EN_ATTR_NEGATIVE_EFFECT_ADD_RATIO, 2000);
    EXPECT_EQ(Strike(*lamp, *crumb, kPlain).lastDmg, 100);
    Attach(*neighbour, 1, *lamp);
    EXPECT_EQ(Strike(*lamp, *neighbour, kPlain).lastDmg, 120);
}

TEST_F(DamageTest, DarkSkillsIgnoreResistanceByChance) {
    GameDataMgr games;
    games.OnInit();
    // A copy of the loaded row, so the changes below reach the battle only through rows.Write.
    ResSkillDescExport glint = *games.GetGameData<ResSkillDescExport>(kGlint * 100 + 1);
    glint.m_chSkillElementType = static_cast<int8_t>(SkillElementType::EN_SKILLELE_CHAOS);
    glint.m_iDamageCoefficient = 20000;  // doubles the phase's damage
    rows.Write<ResSkillDescExport>({glint});
    rows.Write(Phases());
    SetUp();
    SetHealth(*crumb, 1000);
    Set(*crumb, EN_ATTR_ALL_ELE_RES, 4000);
    // A draw equal to the odds succeeds: 3000 ignores the resistance and deals 100 * 2 = 200,
    // while 3001 keeps it and deals 200 * 0.6 = 120. Odds of 0 fail even on a draw of 0. Without
    // the skill neither the doubling nor the chance applies, which leaves 100 * 0.6 = 60; the
    // phase itself is still fire.
    const struct {
        const MobaSkill* skill;  // null: not a dark skill
        int odds, drawn, damage;
    } cases[] = {{Skill(kGlint), 3000, 3000, 200},
                 {Skill(kGlint), 3000, 3001, 120},
                 {Skill(kGlint), 0, 0, 120},
                 {nullptr, 3000, 0, 60}};
    for (const auto& [skill, odds, drawn, damage] : cases) {
        Set(*lamp, EN_ATTR_DRAKSKILL_IGONRE_RES_ODDS, odds);
        random->next = {drawn};
        EXPECT_EQ(Strike(*lamp, *crumb, kPlain, skill).lastDmg, damage) << odds << " " << drawn;
    }
}

TEST_F(DamageTest, DarkSkillsKillTargetsAtLowHealth) {
    auto phases = Phases();
    phases[kPlain - 1].m_chSkillElementType =
        static_cast<int8_t>(SkillElementType::EN_SKILLELE_CHAOS);
    rows.Write(phases);
    // The limit is 3000 / 10000 of 1000, that is 300, and it is included. It is compared with the
    // health before the hit: 301 survives and drops to 201, although that is below the limit.
    for (const auto& [health, left] : {std::pair(301, 201), {300, 0}}) {
        SetUp();
        SetHealth(*crumb, 1000);
        Set(*crumb, EN_ATTR_HP, health);
        Set(*lamp, EN_ATTR_DARKSKILL_KILL, 3000);
        Strike(*lamp, *crumb, kPlain);
        EXPECT_EQ(Health(*crumb), left);
    }
}

TEST_F(DamageTest, RandomDrawsMatchDodgeAndCriticalChecks) {
    rows.Write(Phases());
    SetUp();
    // Queues the draws, strikes once and returns the log of ranges and values drawn, followed by
    // the health lost. A change in the number or the order of draws therefore fails the test too.
    const auto draws = [this](int phase, std::vector<int> next) {
        random->next = std::move(next);
        random->drawn.clear();
        const int before = Health(*crumb);
        Strike(*lamp, *crumb, phase);
        return random->drawn + std::to_string(before - Health(*crumb));
    };
    // With the evasion and critical rates at 0, a plain hit draws nothing.
    EXPECT_EQ(draws(kPlain, {}), "100");
    SetHealth(*crumb, 10000);
    Set(*lamp, EN_ATTR_CRI_RATE, 1000);
    // A shot draws for the dodge first and for the critical hit second. A draw equal to the rate
    // succeeds, so 1000 is critical and 5000 is not.
    EXPECT_EQ(draws(kShot, {5000, 5000}), "0..10000=5000 0..10000=5000 100");
    EXPECT_EQ(draws(kShot, {5000, 1000}), "0..10000=5000 0..10000=1000 200");
    EXPECT_EQ(draws(kShot, {0}), "0..10000=0 0");  // dodged, despite a dodge rate of 0
    Set(*crumb, EN_ATTR_EVASION_RATE, 100);
    Set(*crumb, EN_ATTR_TRAJECTORY_EVASION_RATE, 100);
    // With both evasion rates set there are three draws for dodging. 101 just misses the rate of
    // 100 twice, then 100 meets it; the hit is dodged and no critical draw follows.
    EXPECT_EQ(draws(kShot, {101, 101, 100}), "0..10000=101 0..10000=101 0..10000=100 0");
}

TEST_F(DamageTest, RecordedDamageExcludesOverkill) {
    rows.Write(Phases());
    SetUp();
    BattleActor* hero = PutHero(BattleTeamType::BLUE, {});
    Set(*hero, EN_ATTR_ATK, 150);
    Set(*hero, EN_ATTR_CRI_RATE, 0);
    // The second blow of 150 finds only 50 health, so 150 + 50 = 200 is recorded on both sides,
    // not 300.
    for (int i = 0; i < 2; ++i) Strike(*hero, *crumb, kPlain);  // the Crumb had 200 health
    EXPECT_FALSE(IsAlive(*crumb));
    EXPECT_EQ(BlackboardOf(*hero).GetTotalDps(), 200);
    EXPECT_EQ(BlackboardOf(*crumb).GetTotalHurt(), 200);
}

TEST_F(DamageTest, ProtectiveBuffsPreventLethalDamage) {
    using enum BuffEffectType;
    constexpr int kBlows = 1, kSpells = 2, kAll = 3, kAmount = 1, kRatio = 2;  // shield parameters
    constexpr int kBurying = 1, kRevival = 2, kGod = 3;
    auto godAtTheBlow = BuffRow(4, BUFFEFFECTTYPE_GOD);
    godAtTheBlow.m_chTrigType = static_cast<int8_t>(BuffEffectTrigType::BUFFTRIGTYPE_BECRITHIT);
    // The blow is 1000 against 200 health. A shield of 960 lets 40 through and leaves 160; the
    // ratio of 48000 is 4.8 times the 200 health, again 960. The shield against spells does not
    // stop this physical blow.
    const std::pair<ResBuffDescExport, int> guards[] = {
        // each with the health that remains of 200
        {BuffRow(kBurying, BUFFEFFECTTYPE_FLIMSYBURYING), 1},
        {BuffRow(kRevival, BUFFEFFECTTYPE_ATTRIBUTE_EFFECT), 100},
        {BuffRow(kGod, BUFFEFFECTTYPE_GOD), 200},
        {godAtTheBlow, 200},
        {BuffRow(5, BUFFEFFECTTYPE_PHYIMM), 200},
        {BuffRow(6, BUFFEFFECTTYPE_DIVINESHIELD), 200},
        {BuffRow(7, BUFFEFFECTTYPE_XSPACE), 200},
        {BuffRow(8, BUFFEFFECTTYPE_ATTRIBUTE_EFFECT, {5000}), 0},  // only enlarges the unit
        {BuffRow(9, BUFFEFFECTTYPE_DMGABSORB, {kAll, kAmount, 960}), 160},
        {BuffRow(10, BUFFEFFECTTYPE_DMGABSORB, {kSpells, kAmount, 960}), 0},
        {BuffRow(11, BUFFEFFECTTYPE_DMGABSORB, {kBlows, kRatio, 48000}), 160}};
    std::vector<ResBuffDescExport> buffs;
    for (const auto& [buff, left] : guards) buffs.push_back(buff);
    rows.Write(buffs);
    rows.Write(Phases());
    SetUp();
    Set(*lamp, EN_ATTR_ATK, 1000);
    // Puts up a new Crumb for each buff, so that one guard cannot help against the blow meant for
    // another.
    const auto guarded = [this](int buff) {
        BattleActor* victim = Put(BattleTeamType::RED, Units::Crumb, {0, 0, 60000});
        Attach(*victim, buff, *victim);
        return victim;
    };
    // Returns 0 for a dead unit whatever its health says, because a killed unit can keep some.
    const auto strike = [this](BattleActor* victim, int phase = kPlain) {
        Strike(*lamp, *victim, phase);
        Step();  // as a revival protects from all hits of its frame
        return IsAlive(*victim) ? Health(*victim) : 0;
    };
    for (const auto& [buff, left] : guards)
        EXPECT_EQ(strike(guarded(buff.m_iBuffID)), left) << "buff " << buff.m_iBuffID;
    BattleActor* risen = guarded(kRevival);
    // This blow uses up the revival, so the next one must kill.
    strike(risen);
    EXPECT_EQ(strike(risen), 0) << "only once";

    // A certain kill takes only part of the health, but the unit dies.
    EXPECT_EQ(strike(guarded(kBurying), kKill), 1);
    EXPECT_EQ(strike(guarded(kGod), kKill), 200);
    // Struck directly rather than through strike(), which would report 0 and hide the 150 health
    // that remains.
    const SkillEffectOutParam killed = Strike(*lamp, *neighbour, kKill);
    EXPECT_TRUE(killed.killTargetActor);
    EXPECT_FALSE(IsAlive(*neighbour));
    EXPECT_EQ(Health(*neighbour), 150);
}

}  // namespace
