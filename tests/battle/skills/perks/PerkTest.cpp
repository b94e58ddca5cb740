#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/skills/StrikeScene.h"
#include "battle/skills/perks/BattleEffect.h"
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
    for (const int adds : {1, 1, 0, 0}) {
        auto& row = Perk(BATLE_EFFECT_HIGHTHP_MONSTER_DAMAGE_ADD, {adds ? 1000 : 3000, 100});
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
    keeper->GetActorAuxSystem()->GetBattleActorUpgradeConfiguration()->AddGoodsGM(kPlaster);
    EXPECT_EQ(Health(*wall), 755);
}

}  // namespace
