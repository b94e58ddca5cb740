/*
 * Grants perks in a battle and checks what they change: damage, wall health, buffs, skills,
 * cooldowns, gold and spawns. Tests collect rows with AddPerk and write them to the table; SetUp
 * then starts a battle, AddBattleEffect grants perks by ID, and a hit, a kill or TriggerEffect
 * makes them act. The order matters, because units belong to the battle they were put in: after
 * SetUp, pointers such as hero have to be set again. Chances and shares are in parts of 10000, so
 * 2500 is a quarter.
 */
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/skills/StrikeScene.h"
#include "battle/skills/nodes/GraphNodes.h"
#include "battle/skills/perks/BattleEffect.h"
#include "battle/skills/phases/SkillField.h"
#include "tables/battle/BattleShop.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillFields.h"
#include "tables/growth/Collections.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/Gems.h"
#include "tables/growth/HeroSkins.h"
#include "tables/lobby/GlobalParameters.h"

namespace {

using enum BattleEffectType;
using enum BattleEffectTrigger;
using enum ResAttrType;
using Units = Ids::Units;

// A phase ID is the skill group times 1000 plus 10, whereas a skill ID is the group times 100 plus
// 1.
constexpr int kPhase = Ids::Skills::Spark * 1000 + 10;

struct PerkTest : StrikeScene {
    /// A value that a perk changes, and by how much.
    struct Change {
        BattleEffectType kind;
        std::initializer_list<int> params;
        // Called before the perk is granted and again after the hits, in a battle that does not
        // exist yet when the Change is written. It therefore has to look up its units at the time
        // of the call.
        std::function<int()> value;
        int change;
    };
    static constexpr int kBuff = 1;

    // The row at index i has ID i + 1. A row changed later needs another rows.Write to take
    // effect.
    std::vector<ResGemRandomGroupDescExport> perks;
    // Has to be set before Shop is called or a value from LayersOf(hero) is read.
    BattleActor* hero = nullptr;

    /// Adds a perk, by default in a group of its own.
    ResGemRandomGroupDescExport& AddPerk(BattleEffectType kind, std::initializer_list<int> params,
                                         BattleEffectTrigger trigger = EFFECT_TRIGGER_CUSTOM) {
        // The returned reference points into the vector and is valid until the next AddPerk, which
        // may move the rows.
        auto& row = perks.emplace_back();
        // IDs count from 1, which leaves 0 free for tests that want no perk.
        const int id = static_cast<int>(perks.size());
        row.m_iRandomID = id;
        row.m_iEffectGroupID = id;
        row.m_iReplaceGroupID = id;
        row.m_chEffectType = static_cast<int8_t>(kind);
        row.m_chEffectTriggerType = static_cast<int8_t>(trigger);
        int i = 0;
        for (const int param : params) row.m_EffectParamss[i++].m_iValue = param;
        return row;
    }
    BattleActorUpgradeConfiguration& Shop() const {
        return *hero->GetActorAuxSystem()->GetBattleActorUpgradeConfiguration();
    }
    /// Adds a wall 8 m below the Crumb and 5 m to its side, with 600 of 1000 health.
    BattleActor* PutWall() {
        BattleActor* wall = Put(BattleTeamType::BLUE, Units::SeaWall, {50000, 0, -30000});
        // Sets the full health first and then lowers the current one. The share of 6000 is what
        // perks that depend on the wall's health are measured against.
        SetHealth(*wall, 1000);
        Set(*wall, EN_ATTR_HP, 600);
        return wall;
    }
    /// Returns the health that a Crumb loses to one hit of the lamp, with these perks.
    int Damage(std::initializer_list<int32_t> ids, int health = 1000) {
        // Starts a new battle, so damage does not add up between calls.
        SetUp();
        BattleEffect::AddBattleEffect(ids);
        SetHealth(*crumb, 1000);
        Set(*crumb, EN_ATTR_HP, health);
        Strike(*lamp, *crumb, kPhase);
        return health - Health(*crumb);
    }
    // Takes the pointer by reference, because SetUp and PutHero replace it after this call; a copy
    // would still point to a unit of an earlier battle, or to none. The lambda refers to the
    // caller's own pointer, not to the parameter, and so may outlive this function. A missing buff
    // counts as 0 layers.
    std::function<int()> LayersOf(BattleActor*& actor) {
        return [&actor] {
            const Buff* buff = BuffsOf(*actor).GetBuffByBuffID(kBuff);
            return buff ? buff->GetStackAmount() : 0;
        };
    }
    /// Grants each perk in a battle of its own. The hero, whose Glint is cooling down, then hits
    /// the Crumb, and the Crumb hits the wall.
    void CheckPerks(BattleEffectTrigger trigger, std::span<const Change> changes) {
        // The rows get the IDs 1, 2, 3 and so on in the order of the changes, on which the counter
        // below relies.
        for (const Change& each : changes) AddPerk(each.kind, each.params, trigger);
        rows.Write(perks);
        rows.Write<ResBuffDescExport>(
            {BuffRow(kBuff, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION)});
        for (int id = 0; const Change& each : changes) {
            SetUp();
            hero = PutHero(BattleTeamType::BLUE, {});
            Set(*hero, EN_ATTR_ATK, 100);
            BattleActor* wall = PutWall();
            SetHealth(*crumb, 1000);
            SkillsOf(*hero).OnAddEquipSkill(kGlint * 100 + 1);
            // Starts a cooldown of 1000 by hand, without a cast, so that perks find one to shorten
            // or lengthen.
            SkillCDData& running = SkillsOf(*hero).GetSkillByGroupID(kGlint)->GetSkillCDData();
            running.OnChangeCd(battle->GetBattleAccuTime());
            running.onceSkillCD = 1000;
            // Read once the hero, the wall and the cooldown are in place, so that setting them up
            // is not part of the difference.
            const int before = each.value();
            BattleEffect::AddBattleEffect(std::array{++id});
            Strike(*hero, *crumb, kPhase);
            Strike(*crumb, *wall, Ids::Skills::Grind * 1000 + 10);
            EXPECT_EQ(each.value() - before, each.change) << id;
        }
    }
};

TEST_F(PerkTest, DamagePerksModifyHitsAndCombineByGroup) {
    // Adds a quarter to the lamp's damage of 100 while the target has more than 8000 of 10000 of
    // its health.
    AddPerk(BATLE_EFFECT_HIGHTHP_MONSTER_DAMAGE_ADD, {2500, 8000});
    AddPerk(BATLE_EFFECT_DAMAGE_CRI_TOFULLHP, {1});
    // A chance above 10000 makes the kill certain.
    AddPerk(BATLE_EFFECT_KILL_MONSTER_ADD, {10001, 0});
    AddPerk(SKILLDESCTYPE_CHANGE_SKILL_PHASE_EFFECT_PARAM, {kPhase, 15000});
    // Of several perks of a kind, one decides. Within a group their values are added, or the
    // largest counts.
    AddPerk(BATLE_EFFECT_HIGHTHP_MONSTER_DAMAGE_ADD, {1000, 8000});
    // Makes perks 6 to 9. The first two share group 101 and are additive: 1000 + 1000 raises the
    // damage by 20 %. The other two share group 100 and are not: the larger of 3000 and 2000
    // raises it by 30 %.
    for (const auto& [adds, value] : {std::pair(1, 1000), {1, 1000}, {0, 3000}, {0, 2000}}) {
        auto& row = AddPerk(BATLE_EFFECT_HIGHTHP_MONSTER_DAMAGE_ADD, {value, 100});
        row.m_iEffectGroupID = 100 + adds;
        row.m_EffectParamss[0].m_iIsAddtive = adds;
    }
    AddPerk(SKILLDESCTYPE_CHANGE_SKILL_PHASE_EFFECT_PARAM, {kPhase + 1, 15000});
    rows.Write(perks);
    EXPECT_EQ(Damage({}), 100);
    // IDs 0 and 77 have no row and are ignored, so perk 1 alone turns 100 into 125.
    EXPECT_EQ(Damage({0, 77, 1}), 125);
    // At 800 of 1000 the health is exactly at the limit, which is not enough.
    EXPECT_EQ(Damage({1}, 800), 100);
    EXPECT_EQ(Damage({2}), 200);
    EXPECT_EQ(Damage({2}, 999), 100);
    EXPECT_EQ(Damage({3}), 1000);
    EXPECT_EQ(Damage({4}), 150);
    // Perk 5 decides here: the damage grows by its 10 %, not by the 25 % of perk 1 or by both.
    EXPECT_EQ(Damage({1, 5}), 110);
    EXPECT_EQ(Damage({6, 7}), 120);
    EXPECT_EQ(Damage({8, 9}), 130);
    EXPECT_EQ(Damage({10}), 100) << "the perk is for another phase";
}

/// The Crumb belongs to wave 0, and the random number drawn is 2000.
TEST_F(PerkTest, DamagePerksDependOnWallWaveAndChance) {
    struct Case {
        BattleEffectType kind;
        std::initializer_list<int> params;
        int damage;
        BattleEffectTrigger trigger = EFFECT_TRIGGER_CUSTOM;
        // At 10000 the hit is certain to be critical, at 0 it is not.
        int criRate = 0;
    };
    // Wave 0 is below 1 but not below 0. The Crumb is 80000 in front of the wall, which is within
    // 85000 but not within 75000. The wall's share of 6000 still meets a limit of 6000, but not
    // one of 5999. In the random perk the draw of 2000 is itself the bonus, 20 %. As a chance to
    // kill, the parameter must be above the draw, so 2000 fails and 2001 kills.
    const Case cases[] = {
        {BATLE_EFFECT_WAVE_ADD, {1, 1500}, 115},
        {BATLE_EFFECT_WAVE_ADD, {0, 1500}, 100},
        {BATLE_EFFECT_BASEDISMONSTER_DAMAGE, {2000, 85000}, 120},
        {BATLE_EFFECT_BASEDISMONSTER_DAMAGE, {2000, 75000}, 100},
        {BATLE_EFFECT_BASELESSHP_EXTDAMAGE, {6000, 3000}, 130},
        {BATLE_EFFECT_BASELESSHP_EXTDAMAGE, {5999, 3000}, 100},
        {BATLE_EFFECT_DAMAGEADDRANDOM_EFFECT, {1000, 3000}, 120},
        {BATLE_EFFECT_KILL_MONSTER_ADD, {2000, 10001}, 100},  // the second parameter is for elites
        {BATLE_EFFECT_KILL_MONSTER_ADD, {2001}, 1000},
        {BATLE_EFFECT_EXT_DAMAGE_ADD, {1000, 5000}, 150, EFFECT_ANY_DAMAGE},
        {BATLE_EFFECT_EXT_DAMAGE_ADD, {200, 5000}, 120, EFFECT_ANY_DAMAGE},
        {BATLE_EFFECT_EXT_CRIDAMAGE_ADD, {1000, 5000}, 100, EFFECT_ANY_DAMAGE},
        {BATLE_EFFECT_EXT_CRIDAMAGE_ADD, {1000, 5000}, 250, EFFECT_ANY_DAMAGE, 10000},
    };
    for (const Case& each : cases) AddPerk(each.kind, each.params, each.trigger);
    rows.Write(perks);
    for (int id = 0; const Case& each : cases) {
        SetUp();
        BattleEffect::AddBattleEffect(std::array{++id});
        PutWall();
        SetHealth(*crumb, 1000);
        Set(*lamp, EN_ATTR_CRI_RATE, each.criRate);
        // Queued right before the hit, so that nothing in the set-up can use the number up.
        random->next = {2000};
        Strike(*lamp, *crumb, kPhase);
        // The extra damage is a share of the target's full health, limited by a share of the
        // attack: 10 % of 1000 is cut to 50, half of 100, while 2 % stays at 20. Added to a
        // critical hit of 200 it makes 250.
        EXPECT_EQ(1000 - Health(*crumb), each.damage) << id;
    }
}

TEST_F(PerkTest, GrantsGoldAtBattleStart) {
    AddPerk(BATLE_EFFECT_INIT_SKILL_SELECT, {1, 30}, EFFECT_TRIGGER_STARTGAME);
    rows.Write(perks);
    // Grants perk 1 as a gem of the battle's parameters instead of through AddBattleEffect. The
    // battle is ended and started again so that it begins with them.
    params.stSceneParams.InitGemAttrs[0] = 1;
    End();
    Start();
    ASSERT_TRUE(PutHero(BattleTeamType::BLUE, {}));
    const int before = Team(BattleTeamType::BLUE)->GetGold();
    StepToStart();
    EXPECT_EQ(Team(BattleTeamType::BLUE)->GetGold(), before + 30 * BattleTeam::kGold);
}

/// The second perk makes the hero hit nearby units while the perks are being granted.
TEST_F(PerkTest, PerksGrantedTogetherAffectEachOther) {
    constexpr int kBlast = 1;
    AddPerk(BATLE_EFFECT_KILL_MONSTER_ADD, {10001, 0});
    AddPerk(SKILLDESCTYPE_SELF_PROBABILITYADDBUFF_EFFECT, {kBlast, 10000}, EFFECT_TRIGGER_ATTACH);
    rows.Write(perks);
    // The phase does no damage of its own, so the two units at 0 must have been killed by perk 1,
    // which has to act while perk 2 is still being granted.
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 100000, 0);
    rows.Write<ResBuffDescExport>({BuffRow(
        kBlast, BuffEffectType::BUFFEFFECTTYPE_TRIGSKILLPHASE_SERACHEFFECT, {kGlint * 1000 + 10})});
    SetUp();
    PutHero(BattleTeamType::BLUE, {});
    BattleEffect::AddBattleEffect(std::array{1, 2});
    EXPECT_EQ(Healths(), " 0 0 200");
}

TEST_F(PerkTest, ProtectsAndRepairsTheWall) {
    // The parameters are the limit, half the wall's health, the buff and its duration of 1000 ms.
    AddPerk(BATLE_EFFECT_BASELESSHP_TIMEGOD, {5000, 1, 1000});
    AddPerk(BATLE_EFFECT_PROBABILITY_IMM_DAMAGE, {10001});
    AddPerk(BATLE_EFFECT_FINISHEDWAVE_EFFECT, {1500}, EFFECT_TRIGGER_WAVEFIN);
    constexpr int kShooter = static_cast<int>(ResWeaponType::RESWEAPONTYPE_LONGDISTANCE);
    AddPerk(BATLE_EFFECT_PROBABILITY_IMM_DAMAGE, {10001, kShooter});
    rows.Write(perks);
    rows.Write<ResBuffDescExport>({BuffRow(1, BuffEffectType::BUFFEFFECTTYPE_GOD)});
    // A call starts a new battle, so a wall returned earlier must not be used after the next one.
    const auto putWall = [this](std::initializer_list<int32_t> ids, int attack = 300) {
        SetUp();
        BattleEffect::AddBattleEffect(ids);
        BattleActor* wall = PutWall();
        Set(*crumb, EN_ATTR_ATK, attack);
        Strike(*crumb, *wall, Ids::Skills::Grind * 1000 + 10);
        return wall;
    };
    EXPECT_EQ(Health(*putWall({})), 300);
    // The hit of 300 would take the wall from 600 to 300, across the limit of 500.
    BattleActor* wall = putWall({1});
    EXPECT_EQ(Health(*wall), 500);  // stops at half its health, and is protected for 1 s
    EXPECT_TRUE(BuffsOf(*wall).IsGod());
    Step(11);
    EXPECT_FALSE(BuffsOf(*wall).IsGod());
    Strike(*crumb, *wall, Ids::Skills::Grind * 1000 + 10);
    EXPECT_EQ(Health(*wall), 200);
    EXPECT_FALSE(BuffsOf(*wall).IsGod()) << "once in a battle";
    wall = putWall({1}, 100);
    EXPECT_EQ(Health(*wall), 500);
    EXPECT_FALSE(BuffsOf(*wall).IsGod()) << "the damage ends exactly at the limit";

    EXPECT_EQ(Health(*putWall({4})), 300) << "only protects from ranged attackers";
    wall = putWall({2, 3});
    EXPECT_EQ(Health(*wall), 600);
    // Fires the trigger directly instead of playing a wave. Perk 3 repairs 1500 of 10000 of the
    // full health of 1000, which is 150.
    BattleEffect::TriggerEffect(EFFECT_TRIGGER_WAVEFIN, {});
    EXPECT_EQ(Health(*wall), 750);
}

TEST_F(PerkTest, ReflectsTheFirstHitsOnTheWall) {
    // Covers the first two hits: the wall keeps its 600 and the Crumb loses 50, half of the hero's
    // attack of 100 and not of its own 300. The third hit goes through and is not reflected.
    AddPerk(BATLE_EFFECT_BASEGODNUM_MONSTERDAMAGE, {2, 5000});
    rows.Write(perks);
    SetUp();
    BattleEffect::AddBattleEffect(std::array{1});
    Set(*PutHero(BattleTeamType::BLUE, {}), EN_ATTR_ATK, 100);
    BattleActor* wall = PutWall();
    SetHealth(*crumb, 1000);
    Set(*crumb, EN_ATTR_ATK, 300);
    std::string healths;
    for (int i = 0; i < 3; ++i) {
        Strike(*crumb, *wall, Ids::Skills::Grind * 1000 + 10);
        healths += std::to_string(Health(*wall)) + "/" + std::to_string(Health(*crumb)) + " ";
    }
    EXPECT_EQ(healths, "600/950 600/900 300/900 ");
}

TEST_F(PerkTest, RepairsTheWallOnKillsAndOnPurchase) {
    AddPerk(BATLE_EFFECT_KILLMONSTER_EFFECT, {5}, EFFECT_TRIGGER_KILL);
    AddPerk(BATLE_EFFECT_KILLELITEBOSS_EFFECT, {1000}, EFFECT_TRIGGER_KILL);
    AddPerk(BATLE_EFFECT_FINISHEDWAVE_EFFECT, {1500}, EFFECT_TRIGGER_ATTACH);
    rows.Write(perks);
    BattleShopDescExport plaster;
    plaster.m_iItemID = 1;
    plaster.m_ItemEffectss[0].m_chType =
        static_cast<int8_t>(BattleShopGoodsEffectType::BATTLE_ITEM_EFFECT_ATTACH_GEM_EFFECT);
    // Names perk 3, which has not been granted before. Its ATTACH trigger makes it act on purchase
    // and repair 15 % of 1000, from 710 to 860.
    plaster.m_ItemEffectss[0].m_iParam1 = 3;
    rows.Write<BattleShopDescExport>({plaster});
    SetUp();
    BattleEffect::AddBattleEffect(std::array{1, 2});
    hero = PutHero(BattleTeamType::BLUE, {});
    const BattleActor* wall = PutWall();
    Kill(*crumb, lamp);
    EXPECT_EQ(Health(*wall), 605);
    Kill(*Put(BattleTeamType::RED, Units::ShardCaptain, {0, 0, 60000}), lamp);
    // The elite counts for both perks: 5 points from perk 1, as for the Crumb, and 10 % of the
    // full health, 100, from perk 2.
    EXPECT_EQ(Health(*wall), 710) << "an elite";
    Shop().AddGoodsGM(1);
    EXPECT_EQ(Health(*wall), 860);
}

TEST_F(PerkTest, HitTriggeredPerksTeleportBuffAndChangeCooldowns) {
    constexpr int kLight = static_cast<int>(SkillElementType::EN_SKILLELE_LIGHT);
    constexpr int kFire = static_cast<int>(SkillElementType::EN_SKILLELE_FIRE);
    constexpr int kJustice = static_cast<int>(LegionType::LEGION_JUSTICE);
    constexpr int kEvil = static_cast<int>(LegionType::LEGION_EVIL);
    constexpr int kShooter = static_cast<int>(ResWeaponType::RESWEAPONTYPE_LONGDISTANCE);
    const auto position = [this] { return PositionOf(*crumb).z; };
    const auto cooldownStart = [this] {
        return SkillsOf(*hero).GetSkillByGroupID(kGlint)->GetSkillCDData().skillCDStartTime;
    };
    // The Crumb is 80000 from the wall along z. With a distance of 90000 it is moved back by
    // 10000; with 70000 it is far enough away already. In the two cooldown rows 1000 matches a
    // tenth of the running cooldown of 1000: a start 100 later makes it end later, a start 100
    // earlier makes it end sooner.
    const Change changes[] = {
        // Teleports nearer units back to 9 m from the wall, except elites
        {BATLE_EFFECT_TPBIRTHPOS_EFFECT, {10000, 90000, 0, kJustice}, position, 10000},
        {BATLE_EFFECT_TPBIRTHPOS_EFFECT, {10000, 90000, 0, kEvil}, position, 10000},
        {BATLE_EFFECT_TPBIRTHPOS_EFFECT, {10000, 70000, 0, kJustice}, position, 0},
        {BATLE_EFFECT_TPBIRTHPOS_EFFECT, {10000, 90000, 1, kJustice}, position, 0},
        {BATLE_EFFECT_TPBIRTHPOS_EFFECT, {1, 90000, 0, kJustice}, position, 0},  // the draw fails
        {SKILLDESCTYPE_SELF_PROBABILITYADDBUFF_EFFECT, {kBuff, 10000, kLight}, LayersOf(hero), 1},
        {SKILLDESCTYPE_SELF_PROBABILITYADDBUFF_EFFECT, {kBuff, 10000, kFire}, LayersOf(hero), 0},
        {SKILLDESCTYPE_SELF_PROBABILITYADDBUFF_EFFECT, {kBuff, 0}, LayersOf(hero), 0},
        {SKILLDESCTYPE_TARGET_PROBABILITYADDBUFF_EFFECT,
         {kBuff, 0, -1, 0, 0, kJustice},
         LayersOf(crumb),
         0},
        {SKILLDESCTYPE_TARGET_PROBABILITYADDBUFF_EFFECT,
         {kBuff, 10000, -1, 0, kShooter, kJustice},
         LayersOf(crumb),
         0},
        {SKILLDESCTYPE_TARGET_PROBABILITYADDBUFF_EFFECT,
         {kBuff, 10000, -1, kLight, 0, kJustice},
         LayersOf(crumb),
         1},
        {SKILLDESCTYPE_TARGET_PROBABILITYADDBUFF_EFFECT,
         {kBuff, 10000, -1, kFire, 0, kJustice},
         LayersOf(crumb),
         0},
        {SKILLDESCTYPE_TARGET_PROBABILITYADDBUFF_EFFECT,
         {kBuff, 10000, -1, 0, 0, kEvil},
         LayersOf(crumb),
         1},
        {SKILLDESCTYPE_HIT_SETSKILLCD_EFFECT, {1000}, cooldownStart, 100},
        {BATLE_EFFECT_REDUCE_RUNNINGSKILLCD, {1000}, cooldownStart, -100},
    };
    CheckPerks(EFFECT_ANY_DAMAGE, changes);
}

/// The player chose Beam for this battle, and starts with Glint.
TEST_F(PerkTest, GrantTriggeredPerksChangeSkillsSpawnsAndGold) {
    using Skills = Ids::Skills;
    params.stSceneParams.ChoseSkillIDs[0] = Skills::Beam * 100 + 1;
    params.stSceneParams.iInitSkillID = kGlint * 100 + 1;
    ResGlobalSystemParametersDescExport skillLimit;
    skillLimit.m_iResID =
        static_cast<int>(GlobalParameterType::GLOBALPARAMETERE_ACTIVE_SKILL_LIMIT);
    skillLimit.m_ParameterValue[0] = 5;
    rows.Write<ResGlobalSystemParametersDescExport>({skillLimit});
    // Counts a known skill as 1, so a learned one gives a change of 1 and a lost one a change of
    // -1.
    const auto knows = [this](int group) {
        return [this, group] { return int{SkillsOf(*hero).GetSkillByGroupID(group) != nullptr}; };
    };
    const auto field = [this](const std::string& name) {
        // Reads the number behind the last "name = " in the printed state of the battle; the name
        // has to occur there.
        return [this, line = name + " = "] {
            const std::string state = State();
            return std::stoi(state.substr(state.rfind(line) + line.size()));
        };
    };
    const auto gold = [this] { return Team(BattleTeamType::BLUE)->GetGold() / BattleTeam::kGold; };
    // The perk that swaps skills appears twice, since a Change follows one value: it brings Beam
    // and takes Glint away. The skill limit written above is lowered from 5 to 3, which gives -2.
    const Change changes[] = {
        {SKILLDESCTYPE_EQUIPSKILL_EFFECT, {Skills::Arc * 100 + 1}, knows(Skills::Arc), 1},
        {BATLE_EFFECT_INITLEARNSKILL_DAMAGEREDUCE, {Skills::Beam}, knows(Skills::Beam), 1},
        {BATLE_EFFECT_LIGHTREPACESKILLEFFECT, {Skills::Beam}, knows(Skills::Beam), 1},
        {BATLE_EFFECT_LIGHTREPACESKILLEFFECT, {Skills::Beam}, knows(kGlint), -1},
        {BATLE_EFFECT_CHANGE_SPAWN_DATA, {0, 5000}, field("m_SpawnCountAdd"), 5000},
        {BATLE_EFFECT_LEARNSKILLLIMIT_NOSELECT, {3}, field("m_AutoSkillMaxNum"), -2},  // from 5
        {BATLE_EFFECT_INIT_SKILL_SELECT, {1, 50}, gold, 50},
    };
    CheckPerks(EFFECT_TRIGGER_ATTACH, changes);
}

TEST_F(PerkTest, AddsItsBuffLayersEachTimeItIsGranted) {
    AddPerk(BATLE_EFFECT_CHANGE_BUFF_LAYER, {kBuff, 3}, EFFECT_TRIGGER_ATTACH);
    rows.Write(perks);
    rows.Write<ResBuffDescExport>({BuffRow(kBuff, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION)});
    SetUp();
    hero = PutHero(BattleTeamType::BLUE, {});
    // The second grant adds to the layers instead of setting them: 3 and then 3 + 3.
    for (const int layers : {3, 6}) {
        BattleEffect::AddBattleEffect(std::array{1});
        EXPECT_EQ(LayersOf(hero)(), layers);
    }
}

/// Each hit takes 100 of the wall's 1000 health, and is only counted at the next one.
TEST_F(PerkTest, HeroCastsASkillForEveryFifthOfWallHealthLost) {
    constexpr int kSpark = Ids::Skills::Spark;
    // The parameters are the skill, a certain chance and the share of health to lose, 2000 of
    // 10000 or 200 points.
    AddPerk(SKILLDESCTYPE_HERO_CAST_SKILL_EFFECT, {kSpark * 100 + 1, 10000, 2000},
            EFFECT_BASE_BE_DAMAGE);
    rows.Write(perks);
    SetUp();
    BattleEffect::AddBattleEffect(std::array{1});
    hero = PutHero(BattleTeamType::BLUE, {});
    Set(*hero, EN_ATTR_CRI_RATE, 0);
    BattleActor* wall = PutWall();
    Set(*crumb, EN_ATTR_ATK, 100);
    // Forgets what was drawn during the set-up, so the last check covers just the hits and steps
    // below.
    random->drawn.clear();
    std::string answers;
    for (int hit = 0; hit < 5; ++hit) {
        Strike(*crumb, *wall, Ids::Skills::Grind * 1000 + 10);
        SkillCDData& cooldown = SkillsOf(*hero).GetSkillByGroupID(kSpark)->GetSkillCDData();
        answers += cooldown.isInCD ? "x" : "-";
        Step(10);  // until the skill is ready again
    }
    // The first hit finds no loss, the second 100, and the third 200, which brings the first cast.
    // The fourth finds 300 and the fifth 400, which brings the second.
    EXPECT_EQ(answers, "--x-x");
    EXPECT_EQ(random->drawn, "") << "a certain chance draws no random number";
}

TEST_F(PerkTest, GemsAndRelicsGrantPerks) {
    AddPerk(BATLE_EFFECT_HIGHTHP_MONSTER_DAMAGE_ADD, {2500, 8000});
    rows.Write(perks);
    params.stSceneParams.InitGemAttrs[0] = 1;
    EXPECT_EQ(Damage({}), 125);
    // Without the gem, the 125 can come only from the relic.
    params.stSceneParams.InitGemAttrs[0] = 0;
    params.stSceneParams.InitHalidomIDs[0] = 1;
    EXPECT_EQ(Damage({}), 125);
}

/// Each part adds a different value to the hero's attack or the wall's health.
TEST_F(PerkTest, PlayerProgressIsAppliedAtBattleStart) {
    using Skills = Ids::Skills;
    constexpr auto kAttack = static_cast<int8_t>(EN_ATTR_ATK);
    constexpr auto kHealth = static_cast<int8_t>(EN_ATTR_MAX_HP);
    constexpr auto kKind = SkillDescType::SKILL_DESCATTRTYPE_FIREBALL;
    constexpr auto kPierce = ResSkillAttrType::EN_SKILLATTR_PENETRATION;
    BattleSceneParams& scene = params.stSceneParams;
    scene.InitCollectionIDs[0] = 1;
    scene.InitCollectionLvs[0] = 2;
    ResCollectionUpLevelDescExport shell;
    shell.m_iID = 1;
    shell.m_iLevel = 2;
    shell.m_chAttrType = kAttack;
    shell.m_chAttrOpType = 1;
    // The bonuses on the attack are 1, 10 and 100, so the digits of the sum 111 tell which of them
    // were applied.
    shell.m_iAttrParam = 1;
    rows.Write<ResCollectionUpLevelDescExport>({shell});

    scene.InitEquipIDs[0] = 3;
    ResEquipDescExport hammer;
    hammer.m_iEquipID = 3;
    hammer.m_chEquipAttrType = kAttack;
    hammer.m_iEquipAttrValue = 10;
    rows.Write<ResEquipDescExport>({hammer});

    // These numbers must match the rows below: hero skin level 4 the coat, wall level 7 the
    // stones, and skin 5 with star level 6 the star, which brings the skill Arc. Beam comes with
    // the wall itself.
    TeamCreateDataParam team;
    team.unLockHeroAvatarData[0].heroSkinLv = 4;
    team.mainHeroAvatarData = {.heroModelSkin = 5, .heroSkinStarLv = 6};
    team.wallAvatarData = {.wallLv = 7, .wallICarrySkills = {Skills::Beam * 100 + 1}};
    ResSystemHeroSkinUpLvDescExport coat, stones;
    coat.m_iSkinType = 1;
    coat.m_iLv = 4;
    coat.m_SkinAttrss[0].m_chAttrType = kAttack;
    coat.m_SkinAttrss[0].m_chAttrOpType = 1;
    coat.m_SkinAttrss[0].m_iAttrParam = 100;
    stones = coat;
    stones.m_iSkinType = 2;
    stones.m_iLv = 7;
    stones.m_SkinAttrss[0].m_chAttrType = kHealth;
    rows.Write<ResSystemHeroSkinUpLvDescExport>({coat, stones});
    ResSystemHeroSkinUpStarLvDescExport star;
    star.m_iSkinID = 5;
    star.m_iStarLv = 6;
    star.m_iCarrySkillID = Skills::Arc * 100 + 1;
    rows.Write<ResSystemHeroSkinUpStarLvDescExport>({star});

    scene.InitGemAttrs[0] = 1;
    // Has no effect of its own, just attributes: 1000 health and 100 % more, and for fireballs 3
    // penetration and 100 % more.
    auto& gem = AddPerk(BATLE_EFFECT_NONE, {});
    gem.m_Attrss[0].m_szAttrTypeParam[0] = kHealth;
    gem.m_Attrss[0].m_iAttrValue = 1000;
    gem.m_Attrss[0].m_iAttrPercent = 10000;
    gem.m_Attrss[1].m_chUseTargetType = static_cast<int8_t>(GemUseTargetType::GEM_ATTR_SKILL);
    gem.m_Attrss[1].m_szAttrTypeParam[0] = static_cast<int8_t>(kKind);
    gem.m_Attrss[1].m_szAttrTypeParam[1] = static_cast<int8_t>(kPierce);
    gem.m_Attrss[1].m_iAttrValue = 3;
    gem.m_Attrss[1].m_iAttrPercent = 10000;
    rows.Write(perks);

    Start();
    AddTeam(LegionType::LEGION_JUSTICE, BattleTeamType::GREEN, team);
    hero = PutHero(BattleTeamType::GREEN, {});
    const BattleActor* wall = Put(BattleTeamType::GREEN, Units::SeaWall, {0, 0, -30000});
    // Taken before StepToStart, which applies the player's progress.
    const int attack = Get(*hero, EN_ATTR_ATK), health = Get(*wall, EN_ATTR_MAX_HP);
    StepToStart();
    EXPECT_EQ(Get(*hero, EN_ATTR_ATK) - attack, 111);
    // The percentage covers the base health and the 100 of the wall skin, but not the gem's own
    // 1000.
    EXPECT_EQ(Get(*wall, EN_ATTR_MAX_HP), 2 * (health + 100) + 1000) << "doubled by the gem";
    // For the skill attribute the gem's own value is doubled too, from 3 to 6.
    EXPECT_EQ(AttrsOf(*hero).GetAttr(kKind, kPierce), 6);
    for (const int skill : {Skills::Arc, Skills::Beam})
        EXPECT_TRUE(SkillsOf(*hero).GetSkillByGroupID(skill)) << skill;
}

TEST_F(PerkTest, CollectionPerkReplacesWeakerPerkOfItsGroup) {
    ResCollectionUpStarDescExport star;
    star.m_iID = star.m_iLevel = 1;
    star.m_iEffectID = 2;
    rows.Write<ResCollectionUpStarDescExport>({star});
    // Collection 1 with star level 1 leads to perk 2 through the row above.
    params.stSceneParams.InitCollectionIDs[0] = params.stSceneParams.InitCollectionStars[0] = 1;
    for (const int percent : {2500, 5000})
        AddPerk(BATLE_EFFECT_HIGHTHP_MONSTER_DAMAGE_ADD, {percent, 8000}).m_iReplaceGroupID = 9;
    perks[1].m_iReplaceGroupLevel = 2;
    rows.Write(perks);
    EXPECT_EQ(Damage({}), 100) << "the collection's perk itself has no effect";
    // Both perks are in replace group 9, and the collection's perk 2 has level 2 there. A granted
    // perk 1 of level 1 gives way to it, which adds 50 %. At level 2 it is not weaker and keeps
    // its own 25 %.
    for (const auto& [level, damage] : {std::pair(1, 150), {2, 125}}) {
        perks[0].m_iReplaceGroupLevel = level;
        rows.Write(perks);
        EXPECT_EQ(Damage({1}), damage);
    }
}

TEST_F(PerkTest, ExtraDamageFromPerksCanKill) {
    AddPerk(BATLE_EFFECT_EXT_DAMAGE_ADD, {1000, 5000}, EFFECT_ANY_DAMAGE);
    rows.Write(perks);
    // The hit takes 100 and leaves 50. The extra damage, limited to half the attack, takes exactly
    // the rest.
    EXPECT_EQ(Damage({1}, 150), 150);
    EXPECT_FALSE(IsAlive(*crumb));
}

TEST_F(PerkTest, AppliesOnlyToItsSkillKind) {
    constexpr auto kKind = SkillDescType::SKILL_DESCATTRTYPE_FIREBALL;
    // For a perk bound to a kind of skill, the first parameter is that kind and the usual ones
    // follow one place later.
    AddPerk(BATLE_EFFECT_EXT_DAMAGE_ADD, {static_cast<int>(kKind), 1000, 5000}, EFFECT_ANY_DAMAGE)
        .m_chTargetType = static_cast<int8_t>(GemUseTargetType::GEM_ATTR_SKILL);
    rows.Write(perks);
    SetUp();
    BattleEffect::AddBattleEffect(std::array{1});
    SetHealth(*crumb, 1000);
    // Triggered without a hit, so any loss of health is the perk's extra damage alone. No skill
    // kind is given here, and the perk does not act.
    BattleEffect::TriggerEffect(EFFECT_ANY_DAMAGE, {.attacker = lamp, .hitActor = crumb});
    EXPECT_EQ(Health(*crumb), 1000);
    BattleEffect::TriggerEffect(EFFECT_ANY_DAMAGE,
                                {.attacker = lamp, .hitActor = crumb, .skillDescType = kKind});
    EXPECT_EQ(Health(*crumb), 950);
}

TEST_F(PerkTest, GraphHitCreatesAFieldOnlyIfPerkEffectsAreEnabled) {
    AddPerk(SKILLDESCTYPE_HIT_CREATESKILLFIELD_EFFECT, {5, 9000}, EFFECT_TRIGGER_HIT);
    rows.Write(perks);
    ResMobaSkillFieldExport field;
    field.m_iSkillFieldID = 5;
    field.m_chSkillFieldType = static_cast<int8_t>(SkillFieldType::SKILLFIELD_TYPE_COMMON_FIELD);
    rows.Write<ResMobaSkillFieldExport>({field});
    for (const std::string tells : {"false", "true"}) {
        WriteGraph("Glint", Node("HitNode", 3,
                                 Key("mHitName", "target") + Key("mTriggerGemExtEffect", tells)));
        SetUp();
        BattleEffect::AddBattleEffect(std::array{1});
        ASSERT_TRUE(Cast(kGlint));
        Step(4);
        const TList<SkillField*>& fields = battle->GetSkillMgr()->GetActiveSkillField();
        // The count is compared with a bool: no field without the flag, one with it.
        EXPECT_EQ(fields.Count(), tells == "true");
        for (const SkillField* each : fields) EXPECT_EQ(each->GetStartPos(), PositionOf(*crumb));
    }
}

/// The Crumb resists half the damage of all elements.
TEST_F(PerkTest, IgnoresResistanceByChance) {
    // With a draw of 2000, perk 1 acts and perk 2 does not. This chance includes its limit, unlike
    // the chance to kill tested above, where 2000 against 2000 fails. ID 0 stands for no perk and
    // shows the damage halved by the resistance.
    for (const int percent : {2000, 1999}) AddPerk(BATLE_EFFECT_IGNORE_DAMAGE_REDUCE, {percent});
    rows.Write(perks);
    for (const auto& [id, damage] : {std::pair(0, 50), {1, 100}, {2, 50}}) {
        SetUp();
        BattleEffect::AddBattleEffect(std::array{id});
        SetHealth(*crumb, 1000);
        Set(*crumb, EN_ATTR_ALL_ELE_RES, 5000);
        random->next = {2000};
        Strike(*lamp, *crumb, kPhase);
        EXPECT_EQ(1000 - Health(*crumb), damage);
    }
}

TEST_F(PerkTest, DamageGrowsWithLearnedSkillsUpToALimit) {
    AddPerk(BATLE_EFFECT_LEARNSKILL_DAMAGE_ADD, {1000, 2});
    rows.Write(perks);
    SetUp();
    BattleEffect::AddBattleEffect(std::array{1});
    SetHealth(*crumb, 1000);
    hero = PutHero(BattleTeamType::BLUE, {});
    Set(*hero, EN_ATTR_ATK, 100);
    Set(*hero, EN_ATTR_CRI_RATE, 0);
    std::vector<int> damages;
    for (const int learned : {Ids::Skills::Spark, Ids::Skills::Arc, Ids::Skills::Beam, kGlint}) {
        // Hits before it adds the skill, so the four values belong to 0, 1, 2 and 3 added skills.
        // At 10 % for each and a limit of 2 the damage stays at 120. Glint comes after the last
        // hit and is not measured.
        damages.push_back(Strike(*hero, *crumb, kPhase).lastDmg);
        SkillsOf(*hero).OnAddEquipSkill(learned * 100 + 1);
    }
    EXPECT_THAT(damages, testing::ElementsAre(100, 110, 120, 120));
}

/// The battle's level is 0. A perk acts while that is below the perk's own level.
TEST_F(PerkTest, OffersAnotherSkillByChance) {
    AddPerk(SKILLDESCTYPE_PROBABILITY_LEARN_SKILL_EFFECT, {1, 3000}, EFFECT_AFTER_LEARN_SKILL);
    AddPerk(SKILLDESCTYPE_PROBABILITY_LEARN_SKILL_EFFECT, {0, 3000}, EFFECT_AFTER_LEARN_SKILL);
    rows.Write(perks);
    BattleShopDescExport gift;
    gift.m_iItemID = 1;
    rows.Write<BattleShopDescExport>({gift});
    for (const auto& [perk, drawn, isOffered] :
         {std::tuple(1, 3000, true), {1, 3001, false}, {2, 0, false}}) {
        SetUp();
        BattleEffect::AddBattleEffect(std::array{perk});
        hero = PutHero(BattleTeamType::BLUE, {});
        random->next = {drawn};
        // Finishing the choice of a skill fires EFFECT_AFTER_LEARN_SKILL. A draw of 3000 still
        // meets the chance of 3000, while perk 2 fails because of its level although 0 is drawn.
        Shop().SelectSkillFinish({.shopDescExport = BattleRowOf<BattleShopDescExport>(1)});
        EXPECT_EQ(State().find("bLearnSkillAgain = 1") != std::string::npos, isOffered)
            << perk << " " << drawn;
    }
}

/// Fires every 200 ms for 500 ms, plus the shot that is due then. The second shot kills the Crumb,
/// the others hit its neighbour.
TEST_F(PerkTest, KillExtendsTheSkillsDuration) {
    AddPerk(SKILLDESCTYPE_KILL_CHANGE_SKILL_DURATION, {400}, EFFECT_HIT_NODE_TRIGGER_KILL);
    rows.Write(perks);
    strayPos = {0, 0, 70000};
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 200000, 10000);
    // The graph's hits trigger perks because mTriggerGemExtEffect is set on the HitNode.
    WriteGraph(
        "Glint",
        Node("ScatterAttackNode", 3,
             Key("m_ScatterMode", "Serch_Target") + Key("mSName", "target") +
                 Key("m_EndOutputName", "shot") + Key("mInterVal", 200) + Key("mOnceFireCount", 1) +
                 Key("mDuration", 500)) +
            Node("HitNode", 4, Key("mHitName", "shot") + Key("mTriggerGemExtEffect", "true")),
        {{3, "mOutput", 4}});
    // The Crumb takes two shots to die, so one of three is left for the neighbour. The kill adds
    // 400 ms, enough for two more shots, and the neighbour then loses 300.
    for (const auto& [perk, damage] : {std::pair(0, 100), {1, 300}}) {
        SetUp();
        BattleEffect::AddBattleEffect(std::array{perk});
        SetHealth(*neighbour, 1000);
        ASSERT_TRUE(Cast(kGlint));
        Step(30);
        EXPECT_FALSE(IsAlive(*crumb));
        EXPECT_EQ(1000 - Health(*neighbour), damage);
    }
}

}  // namespace
