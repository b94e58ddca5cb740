#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/skills/StrikeScene.h"
#include "battle/skills/nodes/GraphNodes.h"
#include "battle/skills/perks/BattleEffect.h"
#include "tables/battle/BattleShop.h"
#include "tables/battle/SkillFields.h"
#include "tables/growth/Gems.h"

namespace {

using enum BattleEffectType;
using enum BattleEffectTrigger;
using enum ResAttrType;
using Units = Ids::Units;

constexpr int kPhase = Ids::Skills::Spark * 1000 + 10;

struct PerkTest : StrikeScene {
    std::vector<ResGemRandomGroupDescExport> perks;

    /// Each in a group of its own, until the test says otherwise.
    ResGemRandomGroupDescExport& Perk(BattleEffectType kind, std::initializer_list<int> params,
                                      BattleEffectTrigger trigger = EFFECT_TRIGGER_CUSTOM) {
        auto& row = perks.emplace_back();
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
    static BattleActorUpgradeConfiguration& ShopOf(BattleActor& hero) {
        return *hero.GetActorAuxSystem()->GetBattleActorUpgradeConfiguration();
    }
    /// What a Crumb loses by one hit of the lamp, with these perks.
    int Damage(std::initializer_list<int32_t> ids, int health = 1000) {
        SetUp();
        BattleEffect::AddBattleEffect(ids);
        SetHealth(*crumb, 1000);
        Set(*crumb, EN_ATTR_HP, health);
        Strike(*lamp, *crumb, kPhase);
        return health - Health(*crumb);
    }
};

TEST_F(PerkTest, ChangesWhatAHitOfAHundredDoes) {
    Perk(BATLE_EFFECT_HIGHTHP_MONSTER_DAMAGE_ADD, {2500, 8000});
    Perk(BATLE_EFFECT_DAMAGE_CRI_TOFULLHP, {1});
    Perk(BATLE_EFFECT_KILL_MONSTER_ADD, {10001, 0});
    Perk(SKILLDESCTYPE_CHANGE_SKILL_PHASE_EFFECT_PARAM, {kPhase, 15000});
    // One of a kind decides; those of one group add up, or the largest counts.
    Perk(BATLE_EFFECT_HIGHTHP_MONSTER_DAMAGE_ADD, {1000, 8000});
    for (const auto& [adds, value] : {std::pair(1, 1000), {1, 1000}, {0, 3000}, {0, 2000}}) {
        auto& row = Perk(BATLE_EFFECT_HIGHTHP_MONSTER_DAMAGE_ADD, {value, 100});
        row.m_iEffectGroupID = 100 + adds;
        row.m_EffectParamss[0].m_iIsAddtive = adds;
    }
    rows.Write(perks);
    EXPECT_EQ(Damage({}), 100);
    EXPECT_EQ(Damage({0, 77, 1}), 125);
    EXPECT_EQ(Damage({1}, 800), 100);
    EXPECT_EQ(Damage({2}), 200);
    EXPECT_EQ(Damage({2}, 999), 100);
    EXPECT_EQ(Damage({3}), 1000);
    EXPECT_EQ(Damage({4}), 150);
    EXPECT_EQ(Damage({1, 5}), 110);
    EXPECT_EQ(Damage({6, 7}), 120);
    EXPECT_EQ(Damage({8, 9}), 130);
}

/// Crumbs are not proof against fire at all, stand 8 m before the wall and carry no wave.
TEST_F(PerkTest, GoesByTheWallTheWaveAndChance) {
    struct Case {
        BattleEffectType kind;
        std::initializer_list<int> params;
        int damage;
        BattleEffectTrigger trigger = EFFECT_TRIGGER_CUSTOM;
        int criRate = 0;
    };
    const Case cases[] = {
        {BATLE_EFFECT_WAVE_ADD, {1, 1500}, 115},
        {BATLE_EFFECT_WAVE_ADD, {0, 1500}, 100},
        {BATLE_EFFECT_BASEDISMONSTER_DAMAGE, {2000, 85000}, 120},
        {BATLE_EFFECT_BASEDISMONSTER_DAMAGE, {2000, 75000}, 100},
        {BATLE_EFFECT_BASELESSHP_EXTDAMAGE, {6000, 3000}, 130},
        {BATLE_EFFECT_BASELESSHP_EXTDAMAGE, {5999, 3000}, 100},
        {BATLE_EFFECT_DAMAGEADDRANDOM_EFFECT, {1000, 3000}, 120},
        {BATLE_EFFECT_EXT_DAMAGE_ADD, {1000, 5000}, 150, EFFECT_ANY_DAMAGE},
        {BATLE_EFFECT_EXT_DAMAGE_ADD, {200, 5000}, 120, EFFECT_ANY_DAMAGE},
        {BATLE_EFFECT_EXT_CRIDAMAGE_ADD, {1000, 5000}, 100, EFFECT_ANY_DAMAGE},
        {BATLE_EFFECT_EXT_CRIDAMAGE_ADD, {1000, 5000}, 250, EFFECT_ANY_DAMAGE, 10000},
    };
    for (const Case& each : cases) Perk(each.kind, each.params, each.trigger);
    rows.Write(perks);
    for (int id = 0; const Case& each : cases) {
        SetUp();
        BattleEffect::AddBattleEffect(std::array{++id});
        BattleActor* wall = Put(BattleTeamType::BLUE, Units::SeaWall, {50000, 0, -30000});
        SetHealth(*wall, 1000);
        Set(*wall, EN_ATTR_HP, 600);
        SetHealth(*crumb, 1000);
        Set(*lamp, EN_ATTR_CRI_RATE, each.criRate);
        chance->next = {2000};
        Strike(*lamp, *crumb, kPhase);
        EXPECT_EQ(1000 - Health(*crumb), each.damage) << id;
    }
}

TEST_F(PerkTest, PaysWhenTheBattleBegins) {
    constexpr int kCoin = 10000;
    Perk(BATLE_EFFECT_INIT_SKILL_SELECT, {1, 30}, EFFECT_TRIGGER_STARTGAME);
    rows.Write(perks);
    params.stSceneParams.InitGemAttrs[0] = 1;
    End();
    Start();
    ASSERT_TRUE(PutHero(BattleTeamType::BLUE, {}));
    const int before = Team(BattleTeamType::BLUE)->GetGold();
    StepToStart();
    EXPECT_EQ(Team(BattleTeamType::BLUE)->GetGold(), before + 30 * kCoin);
}

/// The second perk lets the hero strike around him while they are granted.
TEST_F(PerkTest, AnswersThoseThatAreGrantedWithIt) {
    constexpr int kBlast = 1;
    Perk(BATLE_EFFECT_KILL_MONSTER_ADD, {10001, 0});
    Perk(SKILLDESCTYPE_SELF_PROBABILITYADDBUFF_EFFECT, {kBlast, 10000}, EFFECT_TRIGGER_ATTACH);
    rows.Write(perks);
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 100000, 0);
    rows.Write<ResBuffDescExport>({BuffRow(
        kBlast, BuffEffectType::BUFFEFFECTTYPE_TRIGSKILLPHASE_SERACHEFFECT, {kGlint * 1000 + 10})});
    SetUp();
    PutHero(BattleTeamType::BLUE, {});
    BattleEffect::AddBattleEffect(std::array{1, 2});
    EXPECT_EQ(Healths(), " 0 0 200");
}

TEST_F(PerkTest, GuardsTheWall) {
    Perk(BATLE_EFFECT_BASELESSHP_TIMEGOD, {5000, 1, 1000});
    Perk(BATLE_EFFECT_PROBABILITY_IMM_DAMAGE, {10001});
    Perk(BATLE_EFFECT_FINISHEDWAVE_EFFECT, {1500}, EFFECT_TRIGGER_WAVEFIN);
    rows.Write(perks);
    rows.Write<ResBuffDescExport>({BuffRow(1, BuffEffectType::BUFFEFFECTTYPE_GOD)});
    const auto putWall = [this](std::initializer_list<int32_t> ids) {
        SetUp();
        BattleEffect::AddBattleEffect(ids);
        BattleActor* wall = Put(BattleTeamType::BLUE, Units::SeaWall, {0, 0, -30000});
        SetHealth(*wall, 1000);
        Set(*wall, EN_ATTR_HP, 600);
        Set(*crumb, EN_ATTR_ATK, 300);
        Strike(*crumb, *wall, Ids::Skills::Grind * 1000 + 10);
        return wall;
    };
    EXPECT_EQ(Health(*putWall({})), 300);
    BattleActor* wall = putWall({1});
    EXPECT_EQ(Health(*wall), 500);  // stops at half of its health, and is safe for a second
    EXPECT_TRUE(BuffsOf(*wall).IsGod());
    Step(11);
    EXPECT_FALSE(BuffsOf(*wall).IsGod());
    Strike(*crumb, *wall, Ids::Skills::Grind * 1000 + 10);
    EXPECT_EQ(Health(*wall), 200);

    wall = putWall({2, 3});
    EXPECT_EQ(Health(*wall), 600);
    BattleEffect::TriggerEffect(EFFECT_TRIGGER_WAVEFIN, {});
    EXPECT_EQ(Health(*wall), 750);
}

TEST_F(PerkTest, ThrowsTheFirstBlowsOnTheWallBack) {
    Perk(BATLE_EFFECT_BASEGODNUM_MONSTERDAMAGE, {2, 5000});
    rows.Write(perks);
    SetUp();
    BattleEffect::AddBattleEffect(std::array{1});
    Set(*PutHero(BattleTeamType::BLUE, {}), EN_ATTR_ATK, 100);
    BattleActor* wall = Put(BattleTeamType::BLUE, Units::SeaWall, {0, 0, -30000});
    SetHealth(*wall, 1000);
    SetHealth(*crumb, 1000);
    Set(*crumb, EN_ATTR_ATK, 300);
    std::string healths;
    for (int i = 0; i < 3; ++i) {
        Strike(*crumb, *wall, Ids::Skills::Grind * 1000 + 10);
        healths += std::to_string(Health(*wall)) + "/" + std::to_string(Health(*crumb)) + " ";
    }
    EXPECT_EQ(healths, "1000/950 1000/900 700/900 ");
}

TEST_F(PerkTest, MendsTheWallForAKillAndForWhatTheShopSells) {
    constexpr int kForKills = 7007, kPlaster = 6204;  // the game's own: 5 points, and 15 %
    BattleActor* wall = Put(BattleTeamType::BLUE, Units::SeaWall, {0, 0, -30000});
    BattleActor* keeper = PutHero(BattleTeamType::BLUE, {});
    ASSERT_TRUE(wall && keeper);
    SetHealth(*wall, 1000);
    Set(*wall, EN_ATTR_HP, 600);
    BattleEffect::AddBattleEffect(std::array{kForKills});
    Kill(*crumb, lamp);
    EXPECT_EQ(Health(*wall), 605);
    ShopOf(*keeper).AddGoodsGM(kPlaster);
    EXPECT_EQ(Health(*wall), 755);
}

/// The keeper strikes a Crumb, and it strikes the wall. The skill that he struck with cools down.
TEST_F(PerkTest, DoesWhatItsKindSays) {
    constexpr int kBuff = 1, kLight = static_cast<int>(SkillElementType::EN_SKILLELE_LIGHT);
    constexpr int kJustice = static_cast<int>(LegionType::LEGION_JUSTICE);
    BattleActor *hero = nullptr, *wall = nullptr;
    const auto layers = [&](BattleActor*& of) {
        return [&] {
            const Buff* buff = BuffsOf(*of).GetBuffByBuffID(kBuff);
            return buff ? buff->GetStackAmount() : 0;
        };
    };
    const auto has = [&](int group) {
        return [&, group] { return int{SkillsOf(*hero).GetSkillByGroupID(group) != nullptr}; };
    };
    const auto said = [this](const std::string& name) {
        return [this, line = name + " = "] {
            const std::string state = State();
            const size_t at = state.rfind(line);
            return at == std::string::npos ? -1 : std::stoi(state.substr(at + line.size()));
        };
    };
    const auto cooldown = [&] {
        return SkillsOf(*hero).GetSkillByGroupID(kGlint)->GetSkillCDData().skillCDStartTime;
    };
    struct Case {
        BattleEffectType kind;
        BattleEffectTrigger trigger;
        std::initializer_list<int> params;
        std::function<int()> figure;
        int change;
    };
    const Case cases[] = {
        {BATLE_EFFECT_TPBIRTHPOS_EFFECT,
         EFFECT_ANY_DAMAGE,
         {10000, 90000, 0, kJustice},
         [this] { return PlaceOf(*crumb).z; },
         10000},
        {BATLE_EFFECT_TPBIRTHPOS_EFFECT,
         EFFECT_ANY_DAMAGE,
         {10000, 70000, 0, kJustice},
         [this] { return PlaceOf(*crumb).z; },
         0},
        {BATLE_EFFECT_TPBIRTHPOS_EFFECT,
         EFFECT_ANY_DAMAGE,
         {10000, 90000, 1, kJustice},
         [this] { return PlaceOf(*crumb).z; },
         0},
        {SKILLDESCTYPE_TARGET_PROBABILITYADDBUFF_EFFECT,
         EFFECT_ANY_DAMAGE,
         {kBuff, 10000, -1, 0, 0, kJustice},
         layers(crumb),
         1},
        {SKILLDESCTYPE_TARGET_PROBABILITYADDBUFF_EFFECT,
         EFFECT_ANY_DAMAGE,
         {kBuff, 10000, -1, kLight + 1, 0, kJustice},
         layers(crumb),
         0},
        {SKILLDESCTYPE_HIT_SETSKILLCD_EFFECT, EFFECT_ANY_DAMAGE, {1000}, cooldown, 100},
        {BATLE_EFFECT_REDUCE_RUNNINGSKILLCD, EFFECT_ANY_DAMAGE, {1000}, cooldown, -100},
        {SKILLDESCTYPE_EQUIPSKILL_EFFECT,
         EFFECT_TRIGGER_ATTACH,
         {Ids::Skills::Arc * 100 + 1},
         has(Ids::Skills::Arc),
         1},
        {BATLE_EFFECT_INITLEARNSKILL_DAMAGEREDUCE,
         EFFECT_TRIGGER_ATTACH,
         {Ids::Skills::Beam},
         has(Ids::Skills::Beam),
         1},
        {BATLE_EFFECT_LIGHTREPACESKILLEFFECT,
         EFFECT_TRIGGER_ATTACH,
         {Ids::Skills::Beam},
         has(kGlint),
         -1},
        {BATLE_EFFECT_CHANGE_BUFF_LAYER, EFFECT_TRIGGER_ATTACH, {kBuff, 3}, layers(hero), 3},
        {BATLE_EFFECT_CHANGE_SPAWN_DATA,
         EFFECT_TRIGGER_ATTACH,
         {0, 5000},
         said("m_SpawnCountAdd"),
         5000},
        {BATLE_EFFECT_LEARNSKILLLIMIT_NOSELECT,
         EFFECT_TRIGGER_ATTACH,
         {3},
         said("m_AutoSkillMaxNum"),
         -2},
        {BATLE_EFFECT_INIT_SKILL_SELECT,
         EFFECT_TRIGGER_ATTACH,
         {1, 50},
         [this] { return Team(BattleTeamType::BLUE)->GetGold() / BattleTeam::kGold; },
         50},
        {SKILLDESCTYPE_HERO_CAST_SKILL_EFFECT,
         EFFECT_BASE_BE_DAMAGE,
         {Ids::Skills::Spark * 100 + 1, 10000},
         has(Ids::Skills::Spark),
         1},
    };
    for (const Case& each : cases) Perk(each.kind, each.params, each.trigger);
    rows.Write(perks);
    rows.Write<ResBuffDescExport>({BuffRow(kBuff, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION)});
    params.stSceneParams.ChoseSkillIDs[0] = Ids::Skills::Beam * 100 + 1;
    params.stSceneParams.iInitSkillID = kGlint * 100 + 1;
    for (int id = 0; const Case& each : cases) {
        SetUp();
        hero = PutHero(BattleTeamType::BLUE, {});
        wall = Put(BattleTeamType::BLUE, Units::SeaWall, {0, 0, -30000});
        SetHealth(*crumb, 1000);
        SkillsOf(*hero).OnAddEquipSkill(kGlint * 100 + 1);
        SkillCDData& running = SkillsOf(*hero).GetSkillByGroupID(kGlint)->GetSkillCDData();
        running.OnChangeCd(battle->GetBattleAccuTime());
        running.onceSkillCD = 1000;
        const int before = each.figure();
        BattleEffect::AddBattleEffect(std::array{++id});
        Strike(*hero, *crumb, kPhase, Skill(kGlint));
        Strike(*crumb, *wall, Ids::Skills::Grind * 1000 + 10);
        EXPECT_EQ(each.figure() - before, each.change) << id;
    }
}

TEST_F(PerkTest, ComesWithGemsAndRelics) {
    Perk(BATLE_EFFECT_HIGHTHP_MONSTER_DAMAGE_ADD, {2500, 8000});
    rows.Write(perks);
    params.stSceneParams.InitGemAttrs[0] = 1;
    EXPECT_EQ(Damage({}), 125);
    params.stSceneParams.InitGemAttrs[0] = 0;
    params.stSceneParams.InitHalidomIDs[0] = 1;
    EXPECT_EQ(Damage({}), 125);
}

TEST_F(PerkTest, KillsWhoeverHasNoHealthLeft) {
    Perk(BATLE_EFFECT_EXT_DAMAGE_ADD, {1000, 5000}, EFFECT_ANY_DAMAGE);
    rows.Write(perks);
    EXPECT_EQ(Damage({1}, 150), 150);
    EXPECT_FALSE(IsAlive(*crumb));
}

TEST_F(PerkTest, BelongsToOneKindOfSkills) {
    constexpr auto kKind = SkillDescType::SKILL_DESCATTRTYPE_FIREBALL;
    Perk(BATLE_EFFECT_EXT_DAMAGE_ADD, {static_cast<int>(kKind), 1000, 5000}, EFFECT_ANY_DAMAGE)
        .m_chTargetType = static_cast<int8_t>(GemUseTargetType::GEM_ATTR_SKILL);
    rows.Write(perks);
    SetUp();
    BattleEffect::AddBattleEffect(std::array{1});
    SetHealth(*crumb, 1000);
    BattleEffect::TriggerEffect(EFFECT_ANY_DAMAGE, {.attacker = lamp, .hitActor = crumb});
    EXPECT_EQ(Health(*crumb), 1000);
    BattleEffect::TriggerEffect(EFFECT_ANY_DAMAGE,
                                {.attacker = lamp, .hitActor = crumb, .skillDescType = kKind});
    EXPECT_EQ(Health(*crumb), 950);
}

TEST_F(PerkTest, MendsTheWallForLeadersAlone) {
    Perk(BATLE_EFFECT_KILLELITEBOSS_EFFECT, {1500}, EFFECT_TRIGGER_KILL);
    rows.Write(perks);
    SetUp();
    BattleEffect::AddBattleEffect(std::array{1});
    BattleActor* wall = Put(BattleTeamType::BLUE, Units::SeaWall, {0, 0, -30000});
    SetHealth(*wall, 1000);
    Set(*wall, EN_ATTR_HP, 600);
    Kill(*crumb, lamp);
    EXPECT_EQ(Health(*wall), 600);
    Kill(*Put(BattleTeamType::RED, Units::ShardCaptain, {0, 0, 60000}), lamp);
    EXPECT_EQ(Health(*wall), 750);
}

TEST_F(PerkTest, AHitOfAGraphLaysAFieldWhereItSaysSo) {
    Perk(SKILLDESCTYPE_HIT_CREATESKILLFIELD_EFFECT, {5, 9000}, EFFECT_TRIGGER_HIT);
    rows.Write(perks);
    ResMobaSkillFieldExport field;
    field.m_iSkillFieldID = 5;
    field.m_chSkillFieldType = static_cast<int8_t>(SkillFieldType::SKILLFIELD_TYPE_COMMON_FIELD);
    rows.Write<ResMobaSkillFieldExport>({field});
    for (const std::string tells : {"false", "true"}) {
        Graph("Glint",
              Node("HitNode", 3, Key("mHitName", "target") + Key("mTriggerGemExtEffect", tells)));
        SetUp();
        BattleEffect::AddBattleEffect(std::array{1});
        ASSERT_TRUE(Cast(kGlint));
        Step(4);
        EXPECT_EQ(battle->GetSkillMgr()->GetActiveSkillField().Count(), tells == "true");
    }
}

/// A Crumb that half withstands all elements.
TEST_F(PerkTest, GoesThroughResistance) {
    Perk(BATLE_EFFECT_IGNORE_DAMAGE_REDUCE, {10000});
    rows.Write(perks);
    for (const int id : {0, 1}) {
        SetUp();
        BattleEffect::AddBattleEffect(std::array{id});
        SetHealth(*crumb, 1000);
        Set(*crumb, EN_ATTR_ALL_ELE_RES, 5000);
        Strike(*lamp, *crumb, kPhase);
        EXPECT_EQ(1000 - Health(*crumb), id ? 100 : 50);
    }
}

TEST_F(PerkTest, StrikesHarderForEachLearnedSkillUpToALimit) {
    Perk(BATLE_EFFECT_LEARNSKILL_DAMAGE_ADD, {1000, 2});
    rows.Write(perks);
    SetUp();
    BattleEffect::AddBattleEffect(std::array{1});
    SetHealth(*crumb, 1000);
    BattleActor* hero = PutHero(BattleTeamType::BLUE, {});
    Set(*hero, EN_ATTR_ATK, 100);
    Set(*hero, EN_ATTR_CRI_RATE, 0);
    std::vector<int> damages;
    for (const int learned : {Ids::Skills::Spark, Ids::Skills::Arc, Ids::Skills::Beam, kGlint}) {
        damages.push_back(Strike(*hero, *crumb, kPhase).lastDmg);
        SkillsOf(*hero).OnAddEquipSkill(learned * 100 + 1);
    }
    EXPECT_THAT(damages, testing::ElementsAre(100, 110, 120, 120));
}

/// The level is 0: a perk up to level 1 is in time.
TEST_F(PerkTest, OffersAnotherSkillByChance) {
    Perk(SKILLDESCTYPE_PROBABILITY_LEARN_SKILL_EFFECT, {1, 3000}, EFFECT_AFTER_LEARN_SKILL);
    Perk(SKILLDESCTYPE_PROBABILITY_LEARN_SKILL_EFFECT, {0, 3000}, EFFECT_AFTER_LEARN_SKILL);
    rows.Write(perks);
    BattleShopDescExport gift;
    gift.m_iItemID = 1;
    rows.Write<BattleShopDescExport>({gift});
    for (const auto& [perk, drawn, isOffered] :
         {std::tuple(1, 3000, true), {1, 3001, false}, {2, 0, false}}) {
        SetUp();
        BattleEffect::AddBattleEffect(std::array{perk});
        BattleActor* hero = PutHero(BattleTeamType::BLUE, {});
        chance->next = {drawn};
        ShopOf(*hero).SelectSkillFinish(
            {.shopDescExport = GameCoreDataMgr::Instance()->GetGameData<BattleShopDescExport>(1)});
        EXPECT_EQ(State().find("bLearnSkillAgain = 1") != std::string::npos, isOffered)
            << perk << " " << drawn;
    }
}

/// A shot each 200 ms for 500 ms, and the one that is due then. The second one kills the Crumb, the
/// others strike its neighbour.
TEST_F(PerkTest, AKillLengthensItsSkill) {
    Perk(SKILLDESCTYPE_KILL_CHANGE_SKILL_DURATION, {400}, EFFECT_HIT_NODE_TRIGGER_KILL);
    rows.Write(perks);
    strayPos = {0, 0, 70000};
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 200000, 10000);
    Graph("Glint",
          Node("ScatterAttackNode", 3,
               Key("m_ScatterMode", "Serch_Target") + Key("mSName", "target") +
                   Key("m_EndOutputName", "shot") + Key("mInterVal", 200) +
                   Key("mOnceFireCount", 1) + Key("mDuration", 500)) +
              Node("HitNode", 4, Key("mHitName", "shot") + Key("mTriggerGemExtEffect", "true")),
          {{3, "mOutput", 4}});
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
