/*
 * Covers the life of a buff: whether a unit accepts it, how it merges with others of its group,
 * when and how often it acts, and what remains when it ends. Tests write buff rows, call SetUp to
 * start a battle with them, attach buffs to the units of the scene and advance time with Step, one
 * frame of 100 ms. The lamp is on the blue team, the Crumb and its neighbour on the red one, so
 * the lamp stands for an enemy giver and the neighbour for a friendly one. Loops that change the
 * rows call SetUp again after each change.
 */
#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamBuffStorage.h"
#include "battle/actors/teams/TeamTypes.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/export/BuffExport.h"
#include "battle/skills/StrikeScene.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillFields.h"
#include "tables/battle/Skills.h"

namespace {

using BuffTest = StrikeScene;
using enum ResAttrType;
using enum BuffEffectType;
using enum BuffEventTrigType;
using enum BuffEventType;
using Skills = Ids::Skills;
using Units = Ids::Units;

// The five burns include the one that comes with the hit: 100 + 6 at once, then 6 at 500, 1000,
// 1500 and 2000 ms. The count is used up by then, so the buff ends at 2500 without another burn.
TEST_F(BuffTest, EmberFanBurnsItsTargetFiveTimes) {
    rows.Edit<ResBuffDescExport>([](ResBuffDescExport& row) {
        if (row.m_iBuffID != Ids::Buffs::Singed) return;
        row.m_iContinueTime = 2500;
        row.m_iInterTime = 500;
        row.m_iDoAmount = 5;
    });
    SetUp();
    Learn(Skills::EmberFan);
    // The wait below compares with this value, so that the timing starts at the frame of the hit.
    SetHealth(*crumb, 1000);
    ASSERT_TRUE(Cast(Skills::EmberFan));
    while (Health(*crumb) == 1000) Step();
    EXPECT_EQ(Health(*crumb), 1000 - 100 - 6);
    const auto burns = [this] { return BuffsOf(*crumb).IsHaveBuffId(Ids::Buffs::Singed); };
    std::string log;
    int last = Health(*crumb);
    // The bound lies past the expected end at 2500, so a buff that never ended would fail the
    // comparison instead of hanging the test.
    for (int time = 100; time <= 3000 && burns(); time += 100) {
        Step();
        if (Health(*crumb) != last)
            log += std::to_string(time) + ":" + std::to_string(last - Health(*crumb)) + " ";
        last = Health(*crumb);
        if (!burns()) log += "gone at " + std::to_string(time);
    }
    EXPECT_EQ(log, "500:6 1000:6 1500:6 2000:6 gone at 2500");
}

// 15 % of 3000 health is a shield of 450. Each blow is worth 20, so 22 blows use up 440 of it, and
// the 23rd finds 10 left and costs the wall the other 10.
TEST_F(BuffTest, WardAbsorbsDamageToTheWall) {
    rows.Edit<ResBuffDescExport>([](ResBuffDescExport& row) {
        constexpr int kHealthRatio = 1500;  // 15 % of the wall's health
        if (row.m_iBuffID == Ids::Buffs::Warded) row.m_EffectInfos[0].m_Params[2] = kHealthRatio;
    });
    SetUp();
    Learn(Skills::Ward);
    BattleActor* wall = Put(BattleTeamType::BLUE, Units::SeaWall, {0, 0, -3000});
    ASSERT_TRUE(wall);
    // The expected number of blows follows from this health, so there is no point in going on with
    // another value.
    ASSERT_EQ(Health(*wall), 3000);
    SkillTriggerParam aim;
    aim.targetActor = lamp;
    Skill(Skills::Ward)->CastSkill(aim, SkillInputCastType::AUTO);
    // The ward is cast rather than attached directly, so a step passes before the first blow.
    Step();
    std::string costs;
    for (int hit = 1; hit <= 23; ++hit) {
        const int before = Health(*wall);
        Strike(*crumb, *wall, Skills::Grind * 1000 + 10);
        if (Health(*wall) != before)
            costs += std::to_string(hit) + ":" + std::to_string(before - Health(*wall)) + " ";
    }
    EXPECT_EQ(costs, "23:10 ");
}

// Each attachment adds a layer worth 100 attack. The row allows four, so the fifth leaves the
// bonus at 400.
TEST_F(BuffTest, AttributeBuffStacksAndIsFullyRevertedOnRemoval) {
    auto row = BuffRow(1, BUFFEFFECTTYPE_ATTROPE, {static_cast<int>(EN_ATTR_ATK), 1, 100});
    row.m_iStackAmount = 4;
    rows.Write<ResBuffDescExport>({row});
    SetUp();
    const int attack = Get(*crumb, EN_ATTR_ATK);
    std::string added;
    for (int i = 0; i < 5; ++i) {
        Attach(*crumb, 1, *lamp);
        added += std::to_string(Get(*crumb, EN_ATTR_ATK) - attack) + " ";
    }
    EXPECT_EQ(added, "100 200 300 400 400 ");
    // Changes the base value while the buff is active. Removal has to take back just the 400 of
    // the buff; going back to a remembered value would lose these 7.
    AttrsOf(*crumb).AttrOpeAdd(EN_ATTR_ATK, 7, ATTRADDTYPE::ATTRADD_BASE);
    BuffsOf(*crumb).RemoveBuffByBuffID(1);
    EXPECT_EQ(Get(*crumb, EN_ATTR_ATK), attack + 7);
}

// The buff takes 1 health when it is attached and again after each interval. WatchHealth gives the
// time since its call and the health of the Crumb, the neighbour and the stray. An interval of 250
// takes effect at the next whole frame, and the following one counts from there: 300, 600, 900
// instead of 300, 500, 800.
TEST_F(BuffTest, IntervalsAndDelaysTakeEffectAtWholeFrames) {
    const auto damageBuff = [](int id, int interval) {
        auto row = BuffRow(id, BUFFEFFECTTYPE_SETATTR, {static_cast<int>(EN_ATTR_HP), 0, 1, -1});
        // With a limit of -1 the buff keeps acting until its time runs out.
        row.m_iDoAmount = -1;
        row.m_iInterTime = interval;
        row.m_iContinueTime = 1000;
        return row;
    };
    auto delayed = damageBuff(3, 500);
    delayed.m_iDelayTime = 300;
    rows.Write<ResBuffDescExport>({damageBuff(1, 250), damageBuff(2, 40), delayed});
    SetUp();
    Attach(*crumb, 1, *lamp);
    EXPECT_EQ(WatchHealth(20), "300: 198 200 200; 600: 197 200 200; 900: 196 200 200; ");
    // An interval of 40 fits twice into a frame. From 196 the Crumb drops to 195 at once, then to
    // 193 and 191; the 20 ms left in each frame are not carried over.
    Attach(*crumb, 2, *lamp);
    EXPECT_EQ(WatchHealth(2), "100: 193 200 200; 200: 191 200 200; ");
    Attach(*neighbour, 3, *lamp);
    // After the delay of 300, the stray's 500 ms end at 800 and the neighbour's 1000 ms at 1300.
    // An act that is due at that very moment still happens.
    Attach(*stray, 3, *lamp, 500);  // counts from the end of the delay
    // Keeps the Crumb at 191 in all the expectations that follow.
    BuffsOf(*crumb).RemoveAllBuff();
    EXPECT_EQ(WatchHealth(20), "300: 191 199 199; 800: 191 198 198; 1300: 191 197 198; ");
    Attach(*neighbour, 3, *lamp);
    Step(2);
    // Both layers now act together and take 2 at a time, from 197 to 195 and 193. There is no act
    // at 1300, because the time that began with the first attachment is over 1100 ms after the
    // second.
    Attach(*neighbour, 3, *lamp);  // restarts the delay, but does not last longer
    EXPECT_EQ(WatchHealth(20), "300: 191 195 198; 800: 191 193 198; ");
    // The stray falls from 198 to 197 here, and by 2 for its two layers at the first interval.
    for (int i = 0; i < 2; ++i) Attach(*stray, 1, *lamp);  // only the first layer acts at once
    EXPECT_EQ(WatchHealth(4), "300: 191 193 195; ");
}

// The attack value, starting from 0, counts how often the buff acted. With one hit per frame, hits
// 1, 4 and 7 count; those between them fall within the 300 ms interval, and those after the
// seventh meet the limit of three.
TEST_F(BuffTest, HitTriggerRespectsIntervalAndTriggerLimit) {
    auto row = BuffRow(1, BUFFEFFECTTYPE_FOEVERATTROPE, {static_cast<int>(EN_ATTR_ATK), 1, 1});
    row.m_chTrigType = static_cast<int8_t>(BuffEffectTrigType::BUFFTRIGTYPE_BEHIT);
    row.m_iDoAmount = 3;
    row.m_iInterTime = 300;
    rows.Write<ResBuffDescExport>({row});
    SetUp();
    Set(*crumb, EN_ATTR_ATK, 0);
    Attach(*crumb, 1, *crumb);
    std::string answers;
    for (int i = 0; i < 12; ++i) {
        BuffsOf(*crumb).OnTrigBuffEffect(BuffEffectTrigType::BUFFTRIGTYPE_BEHIT);
        answers += std::to_string(Get(*crumb, EN_ATTR_ATK));
        Step();
    }
    EXPECT_EQ(answers, "111222333333");
}

TEST_F(BuffTest, TriggersOnlyForEventsMatchingItsParameters) {
    using enum BuffEffectTrigType;
    constexpr int kHero = static_cast<int>(BattleActorType::HERO),
                  kDogface = static_cast<int>(BattleActorType::DOGFACE),
                  kAnyType = static_cast<int>(BattleActorType::ACTORTYPE_MAX);
    const struct {
        BuffEffectTrigType trigger;
        std::vector<int> params;
        // Parameters of the event. For hits, the row names the phase that is ignored.
        std::pair<int, int> answered, ignored;
    } cases[] = {{BUFFTRIGTYPE_BEHIT, {7001}, {7002, 0}, {7001, 0}},
                 {BUFFTRIGTYPE_KILLACTOR, {kDogface}, {kDogface, kGlint}, {kHero, kGlint}},
                 {BUFFTRIGTYPE_KILLACTOR, {kAnyType, kGlint}, {kHero, kGlint}, {kHero, 1}},
                 {BUFFTRIGTYPE_SPECQWERSKILLHIT, {kSmallLamp}, {kSmallLamp, 0}, {kCrumb, 0}},
                 {BUFFTRIGTYPE_SPECACTORNORMALSKILLHIT, {1, 2, 3, 4}, {2, 0}, {5, 0}}};
    std::vector<ResBuffDescExport> all;
    for (const auto& each : cases) {
        // The position in the table becomes the buff's ID, starting from 0, and the loop below
        // counts the same way.
        all.push_back(BuffRow(static_cast<int>(all.size()), BUFFEFFECTTYPE_FOEVERATTROPE,
                              {static_cast<int>(EN_ATTR_ATK), 1, 1}));
        all.back().m_chTrigType = static_cast<int8_t>(each.trigger);
        for (size_t i = 0; i < each.params.size(); ++i) all.back().m_TrigParams[i] = each.params[i];
    }
    rows.Write(all);
    SetUp();
    // Buffs of earlier rounds stay attached, so an event must not match an earlier row with the
    // same trigger. That is why the KILLACTOR row for any unit type comes after the one for
    // DOGFACE: both would answer the event of the latter, and the attack would be 2.
    for (int id = 0; const auto& [trigger, params, answered, ignored] : cases) {
        Attach(*crumb, id++, *crumb);
        // Clears what the rounds before have added.
        Set(*crumb, EN_ATTR_ATK, 0);
        BuffsOf(*crumb).OnTrigBuffEffect(trigger, ignored.first, ignored.second);
        EXPECT_EQ(Get(*crumb, EN_ATTR_ATK), 0) << NameOf(trigger);
        BuffsOf(*crumb).OnTrigBuffEffect(trigger, answered.first, answered.second);
        EXPECT_EQ(Get(*crumb, EN_ATTR_ATK), 1) << NameOf(trigger);
    }
}

TEST_F(BuffTest, TriggersAtThirdLayerAndStacksNoFurther) {
    auto row = BuffRow(1, BUFFEFFECTTYPE_FOEVERATTROPE, {static_cast<int>(EN_ATTR_ATK), 1, 1});
    row.m_chTrigType = static_cast<int8_t>(BuffEffectTrigType::BUFFTRIGTYPE_BUFFOVERLAY);
    // The layer that triggers is also the stack limit, so the step that reaches it acts and no
    // later one can.
    row.m_TrigParams[0] = row.m_iStackAmount = 3;
    rows.Write<ResBuffDescExport>({row});
    for (const bool isGiven : {true, false}) {
        SetUp();
        Set(*crumb, EN_ATTR_ATK, 0);
        Attach(*crumb, 1, *lamp);
        // Stays the same object while layers are added, so one reference serves the whole loop.
        Buff& buff = *BuffsOf(*crumb).GetBuffList()[0];
        std::string attack;
        // The first attachment already made one layer, so the rounds reach two, three and again
        // three layers. Only the second round acts, adding 3 at once.
        for (int i = 0; i < 3; ++i) {
            if (isGiven)
                Attach(*crumb, 1, *lamp);
            else
                buff.StackBuffBySelf();
            attack += std::to_string(Get(*crumb, EN_ATTR_ATK));
        }
        EXPECT_EQ(attack, "033") << "1 for each layer";
        EXPECT_EQ(buff.GetStackAmount(), 3);
        // A request beyond the stack limit is cut to three layers.
        buff.ChangeBuffLayer(9);
        EXPECT_EQ(buff.GetStackAmount(), 3);
    }
}

// The bonus is 100 times the counted hits times the layers. Two hits on one layer give 200. A
// second layer sets the count back to one hit, so 1 x 2 is still 200; the next hit makes it 2 x 2,
// and going down to one layer 2 x 1.
TEST_F(BuffTest, HitTriggeredBonusScalesWithCurrentLayers) {
    auto row = BuffRow(1, BUFFEFFECTTYPE_ATTROPE, {static_cast<int>(EN_ATTR_ATK), 1, 100});
    row.m_chTrigType = static_cast<int8_t>(BuffEffectTrigType::BUFFTRIGTYPE_BEHIT);
    row.m_iDoAmount = -1;
    rows.Write<ResBuffDescExport>({row});
    SetUp();
    Set(*crumb, EN_ATTR_ATK, 0);
    const auto isHit = [this] {
        BuffsOf(*crumb).OnTrigBuffEffect(BuffEffectTrigType::BUFFTRIGTYPE_BEHIT);
    };
    Attach(*crumb, 1, *lamp);
    for (int i = 0; i < 2; ++i) isHit();
    EXPECT_EQ(Get(*crumb, EN_ATTR_ATK), 200);
    Attach(*crumb, 1, *lamp);
    EXPECT_EQ(Get(*crumb, EN_ATTR_ATK), 200) << "the bonus of one hit, for both layers";
    isHit();
    EXPECT_EQ(Get(*crumb, EN_ATTR_ATK), 400);
    BuffsOf(*crumb).GetBuffList()[0]->ChangeBuffLayer(1);
    EXPECT_EQ(Get(*crumb, EN_ATTR_ATK), 200);
    // Removal takes back the bonus of all hits, not just that of one.
    BuffsOf(*crumb).RemoveAllBuff();
    EXPECT_EQ(Get(*crumb, EN_ATTR_ATK), 0);
}

// Of the 100 damage, the newer shield absorbs 80 and is gone, and the older one absorbs the
// remaining 20. No health is lost.
TEST_F(BuffTest, NewestShieldAbsorbsDamageFirst) {
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_DMGABSORB, {1, 1, 100}),
                                   BuffRow(2, BUFFEFFECTTYPE_DMGABSORB, {1, 1, 80})});
    SetUp();
    for (const int shield : {1, 2}) Attach(*crumb, shield, *crumb);
    Strike(*lamp, *crumb, Skills::Spark * 1000 + 10);
    EXPECT_EQ(Health(*crumb), 200);
    EXPECT_FALSE(BuffsOf(*crumb).IsHaveBuffId(2));
    // The 80 left would not prove the order by itself, since using up the older shield first would
    // leave 80 as well. The full size of 100 shows that it is the older one that remains.
    int left = 0, all = 0;
    BuffsOf(*crumb).GetAllBuffDmgAbsorbValue(SkillDmgType::SKILLDMGTYPE_PHY, left, all);
    EXPECT_EQ(std::pair(left, all), std::pair(80, 100));
}

// The row's 1000 ms become 1500 through the giver's fixed bonus. The percentages are then added
// together, not multiplied: a freeze lasts 1500 x (1 + 0.1 + 0.2 + 0.4) = 2550.
TEST_F(BuffTest, AttributesExtendBuffDuration) {
    using enum BuffPropertySubType;
    using enum ResSkillAttrType;
    constexpr auto kKind = SkillDescType::SKILL_DESCATTRTYPE_FIREBALL;
    const struct {
        BuffPropertySubType subType;
        ResSkillAttrType giver;
        int time;  // 1500, plus 10 %, 30 % for negative buffs, and the owner's own attribute
    } kCases[] = {{BUFFPROPERTYSUBTYPE_DEFAULT, EN_SKILLATTR_MIN, 1650},
                  {BUFFPROPERTYSUBTYPE_SILENT, EN_SKILLATTR_MIN, 1950},
                  {BUFFPROPERTYSUBTYPE_SWIM, EN_SKILLATTR_SKILL_SWIM_TIME_ADD, 1950},
                  {BUFFPROPERTYSUBTYPE_DELSPEED, EN_SKILLATTR_SKILL_SPEEDREFUCE_TIME_ADD, 1950},
                  {BUFFPROPERTYSUBTYPE_BURN, EN_SKILLATTR_SKILL_BURN_TIME_ADD, 2250},
                  {BUFFPROPERTYSUBTYPE_PALSY, EN_SKILLATTR_SKILL_IMPRISON_TIME_ADD, 2400},
                  {BUFFPROPERTYSUBTYPE_FREEZE, EN_SKILLATTR_SKILL_FREEZE_TIME_ADD, 2550}};
    std::vector<ResBuffDescExport> all;
    for (const auto& [subType, giver, time] : kCases) {
        all.push_back(BuffRow(static_cast<int>(all.size()) + 1, BUFFEFFECTTYPE_TARGETVISION));
        all.back().m_iContinueTime = 1000;
        all.back().m_chSubBuffType = static_cast<int8_t>(subType);
        // The giver's bonuses are set for this kind of skill, so the rows have to carry the same
        // kind.
        all.back().m_chSkillDescType = static_cast<int8_t>(kKind);
        all.back().m_chMergeType =
            static_cast<int8_t>(BuffMergeType::BUFFERMERGRES_TIME_GROUPSTACK);
    }
    rows.Write(all);
    for (int i = 0; i < std::ssize(kCases); ++i) {
        // Starts afresh for each case, as the bonuses below are added to what the units already
        // have.
        SetUp();
        AttrsOf(*lamp).AttrOpeAdd(kKind, kCases[i].giver, 500, ATTRADDTYPE::ATTRADD_UPADD);
        AttrsOf(*lamp).AttrOpeAdd(kKind, kCases[i].giver, 1000, ATTRADDTYPE::ATTRADD_UPADDMUL);
        Set(*lamp, EN_ATTR_NEGATIVE_TIMEADD, 2000);
        Set(*crumb, EN_ATTR_BURN_TIME_ADD, 2000);
        Set(*crumb, EN_ATTR_IMPRISON_TIME_ADD, 3000);
        Set(*crumb, EN_ATTR_ICE_TIME_ADD, 4000);
        for (const int times : {1, 2}) {  // attaching it again doubles its time
            Attach(*crumb, i + 1, *lamp);
            EXPECT_EQ(BuffsOf(*crumb).GetBuffByBuffID(i + 1)->GetContinueTime(),
                      times * kCases[i].time)
                << i;
        }
    }
}

TEST_F(BuffTest, StunLastsUntilAllStunBuffsEnd) {
    auto byHits = BuffRow(3, BUFFEFFECTTYPE_SWIM);
    byHits.m_chTrigType = static_cast<int8_t>(BuffEffectTrigType::BUFFTRIGTYPE_BEHIT);
    byHits.m_iDoAmount = -1;
    auto inItsPlace = BuffRow(4, BUFFEFFECTTYPE_SWIM);
    // Sharing a group lets buff 4 replace buff 3 of the same giver although their IDs differ.
    inItsPlace.m_iGroupID = 3;
    inItsPlace.m_chMergeType = static_cast<int8_t>(BuffMergeType::BUFFERMERGRES_CASTERREPLACE);
    rows.Write<ResBuffDescExport>(
        {BuffRow(1, BUFFEFFECTTYPE_SWIM), BuffRow(2, BUFFEFFECTTYPE_SWIM), byHits, inItsPlace});
    SetUp();
    Attach(*crumb, 1, *lamp, 300);
    Attach(*crumb, 2, *lamp, 500);
    Attach(*crumb, 3, *lamp);
    // Three hits make buff 3 stun three times. Its replacement has to release all three, or the
    // Crumb would still be stunned after the other buffs have ended.
    for (int hit = 0; hit < 3; ++hit)
        BuffsOf(*crumb).OnTrigBuffEffect(BuffEffectTrigType::BUFFTRIGTYPE_BEHIT);
    Attach(*crumb, 4, *lamp, 100);  // ends once, though the previous buff stunned three times
    std::string stunned;
    for (int i = 0; i < 7; ++i) {
        // Read before each step. Buff 1 ends after 300 ms, but buff 2 keeps the unit stunned for
        // five readings.
        stunned += BuffsOf(*crumb).IsCanMove() ? "-" : "x";
        Step();
    }
    EXPECT_EQ(stunned, "xxxxx--");
    // This one stuns at once. Buff 3 then takes its place and has to release that stun, without
    // adding one of its own.
    Attach(*crumb, 4, *lamp);
    Attach(*crumb, 3, *lamp);
    EXPECT_TRUE(BuffsOf(*crumb).IsCanMove()) << "the buff that replaced it waits for a hit";
}

TEST_F(BuffTest, ImmuneUnitsRejectMatchingBuffs) {
    using Buffs = Ids::Buffs;
    for (const auto& [immunity, buff] : {std::pair(ResAttrType::EN_ATTR_IMM_SWIM, Buffs::Held),
                                         {ResAttrType::EN_ATTR_IMM_BEATBACK, Buffs::Swept},
                                         {ResAttrType::EN_ATTR_IMM_FIRE_DAMAGE, Buffs::Singed}})
        for (const bool isImmune : {false, true}) {
            // A new unit for each attempt, so that no buff or immunity from an earlier one
            // interferes.
            BattleActor* victim = Put(BattleTeamType::RED, kCrumb, {0, 0, 60000});
            Set(*victim, immunity, isImmune);
            EXPECT_EQ(Attach(*victim, buff, *lamp), !isImmune) << buff;
        }
    // The other attributes, one at a time
    using enum SkillElementType;
    using enum BuffPropertySubType;
    // Each row sets either an element or a subtype and leaves the other at zero, so that only one
    // property of the buff can match the immunity.
    const std::tuple<ResAttrType, SkillElementType, BuffPropertySubType> others[] = {
        {EN_ATTR_IMM_ICE_DAMAGE, EN_SKILLELE_ICE, {}},
        {EN_ATTR_IMM_LIGHT_DAMAGE, EN_SKILLELE_LIGHT, {}},
        {EN_ATTR_IMM_DARK_DAMAGE, EN_SKILLELE_CHAOS, {}},
        {EN_ATTR_IMM_THUNDER_DAMAGE, EN_SKILLELE_RAY, {}},
        {EN_ATTR_IMM_GROUND_DAMAGE, EN_SKILLELE_LAND, {}},
        {EN_ATTR_IMM_BURN, {}, BUFFPROPERTYSUBTYPE_BURN},
        {EN_ATTR_IMM_IMPRISON, {}, BUFFPROPERTYSUBTYPE_PALSY},
        {EN_ATTR_IMM_FREEZE, {}, BUFFPROPERTYSUBTYPE_FREEZE}};
    std::vector<ResBuffDescExport> all;
    for (const auto& [immunity, element, subType] : others) {
        all.push_back(BuffRow(static_cast<int>(all.size()), BUFFEFFECTTYPE_TARGETVISION));
        all.back().m_chElementType = static_cast<int8_t>(element);
        all.back().m_chSubBuffType = static_cast<int8_t>(subType);
    }
    rows.Write(all);
    SetUp();
    for (int id = 0; const auto& [immunity, element, subType] : others) {
        // The same buff is rejected with the attribute at 1 and accepted at 0, so the attribute
        // alone makes the difference. Setting it back also keeps it out of the following rounds.
        Set(*crumb, immunity, 1);
        EXPECT_FALSE(Attach(*crumb, id, *lamp)) << id;
        Set(*crumb, immunity, 0);
        EXPECT_TRUE(Attach(*crumb, id, *lamp)) << id;
        ++id;
    }
}

TEST_F(BuffTest, TrapsAcceptOnlyStealthAndAntiStealthBuffs) {
    // Returns a copy, so that the trap's row can be altered apart from the table.
    const auto rowOf = [](int unit) { return *BattleRowOf<ResMobaMonsterDescExport>(unit); };
    auto trap = rowOf(kCrumb);
    // The Crumb keeps its ID and its place in the scene, but the next battle treats it as a trap.
    trap.m_chActorType = static_cast<int8_t>(BattleActorType::STASISTRAP);
    rows.Write<ResMobaMonsterDescExport>({rowOf(kSmallLamp), trap});
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_TARGETVISION),
                                   BuffRow(2, BUFFEFFECTTYPE_STEALTH),
                                   BuffRow(3, BUFFEFFECTTYPE_ANTISTEALTH)});
    SetUp();
    for (const int buff : {1, 2, 3}) EXPECT_EQ(Attach(*crumb, buff, *lamp), buff != 1) << buff;
}

TEST_F(BuffTest, EachProtectionBlocksItsKindsOfBuffs) {
    using enum BuffPropertyType;
    const std::tuple<BuffPropertyType, BuffEffectType, bool> kinds[] = {
        {BUFFPROPERTYTYPE_USEFUL, BUFFEFFECTTYPE_SETATTR, false},
        {BUFFPROPERTYTYPE_USEFUL, BUFFEFFECTTYPE_TARGETVISION, false},
        {BUFFPROPERTYTYPE_UNUSEFUL, BUFFEFFECTTYPE_SETATTR, false},
        {BUFFPROPERTYTYPE_HARMFUL, BUFFEFFECTTYPE_TARGETVISION, false},
        {BUFFPROPERTYTYPE_HARMFUL, BUFFEFFECTTYPE_TARGETVISION, true},  // ignores magic immunity
        {BUFFPROPERTYTYPE_GODBUFF, BUFFEFFECTTYPE_TARGETVISION, false}};
    // The six kinds take the IDs 0 to 5 and the guards those from 6 on, which is where the loop
    // over the guards starts to count.
    std::vector<ResBuffDescExport> all;
    for (const auto& [type, effect, passes] : kinds) {
        all.push_back(BuffRow(static_cast<int>(all.size()), effect));
        all.back().m_chBuffType = static_cast<int8_t>(type);
        all.back().m_chIsIgnoreImm = passes;
    }
    // The buffs that can be attached by an enemy and by a friend.
    const std::pair<BuffEffectType, const char*> guards[] = {
        {BUFFEFFECTTYPE_TARGETVISION, "xxxxxx xxxxxx"},
        {BUFFEFFECTTYPE_MGCIMM, "x---xx xxx-xx"},
        {BUFFEFFECTTYPE_GOD, "x----- xxx---"},
        {BUFFEFFECTTYPE_DIVINESHIELD, "x----x xxx--x"},
        {BUFFEFFECTTYPE_SUPERBODY, "xxx--x xxx--x"},
        {BUFFEFFECTTYPE_IMMDELBUFF, "xx---x xx---x"},
        {BUFFEFFECTTYPE_XSPACE, "------ ------"}};
    for (const auto& [guard, arriving] : guards)
        all.push_back(BuffRow(static_cast<int>(all.size()), guard));
    rows.Write(all);
    // The result has one mark per kind, in table order, first for the lamp and then for the
    // neighbour. Under MGCIMM a harmful buff from the enemy gets through only if it ignores the
    // immunity, while the friend is refused nothing but the plain harmful one. The TARGETVISION
    // guard blocks nothing, which shows that every kind can be attached at all.
    for (int id = std::size(kinds); const auto& [guard, arriving] : guards) {
        SetUp();
        // Attached by the unit to itself and before the other buffs, so that it already protects
        // when they arrive.
        Attach(*crumb, id++, *crumb);
        std::string result;
        for (BattleActor* giver : {lamp, neighbour}) {
            if (giver == neighbour) result += " ";
            for (int i = 0; i < std::ssize(kinds); ++i)
                result += Attach(*crumb, i, *giver) ? "x" : "-";
        }
        EXPECT_EQ(result, arriving) << static_cast<int>(guard);
    }
}

/// The Crumb's immunities, and the buffs that it accepts from an enemy and from a friend: a stun, a
/// taunt, a drag, a fear, a harmless buff, and a buff that only gods are immune to.
TEST_F(BuffTest, ForeSwingGrantsTheImmunitiesOfItsSkill) {
    using enum SkillAttkRollBuffType;
    // A guard against a single effect works on enemy and friend alike, and PASSIVEMOVE covers both
    // drag and fear. Immunity to magic and to everything refuses buffs from the enemy only. The
    // PHYIMM guard shows in the Crumb's state but refuses none of these buffs.
    const struct {
        SkillAttkRollBuffType guard;
        const char *immunities, *arriving;
    } swings[] = {{SKILLATKROLLBUFFTYPE_NONE, "", "xxxxxx xxxxxx"},
                  {SKILLATKROLLBUFFTYPE_SWIM, "", "-xxxxx -xxxxx"},
                  {SKILLATKROLLBUFFTYPE_SNEER, "", "x-xxxx x-xxxx"},
                  {SKILLATKROLLBUFFTYPE_PASSIVEMOVE, "", "xx--xx xx--xx"},
                  {SKILLATKROLLBUFFTYPE_PHYIMM, "blows ", "xxxxxx xxxxxx"},
                  {SKILLATKROLLBUFFTYPE_MGCIMM, "magic ", "-----x xxxxxx"},
                  {SKILLATKROLLBUFFTYPE_GOD, "all blows magic ", "------ xxxxxx"}};
    std::vector<ResBuffDescExport> all;
    for (const auto kind :
         {BUFFEFFECTTYPE_SWIM, BUFFEFFECTTYPE_SNEER, BUFFEFFECTTYPE_DRAG, BUFFEFFECTTYPE_FEAR,
          BUFFEFFECTTYPE_TARGETVISION, BUFFEFFECTTYPE_TARGETVISION})
        all.push_back(BuffRow(static_cast<int>(all.size()), kind));
    // The last two rows have the same effect and differ only in this type, so the last mark shows
    // what the type alone changes: only the GOD guard refuses it.
    all.back().m_chBuffType = static_cast<int8_t>(BuffPropertyType::BUFFPROPERTYTYPE_GODBUFF);
    rows.Write(all);
    GameDataMgr games;
    games.OnInit();
    // Copied before the table is written, since each round changes just the guard and writes the
    // row again.
    ResSkillDescExport swing = *games.GetGameData<ResSkillDescExport>(kGlint * 100 + 1);
    for (const auto& [guard, immunities, arriving] : swings) {
        swing.m_szSkillAttkRollBuffType[0] = static_cast<int8_t>(guard);
        rows.Write<ResSkillDescExport>({swing});
        SetUp();
        // Gives the Crumb the immunities of the lamp's skill directly, without a cast.
        BuffsOf(*crumb).SetSkillAttkRollBuff(Skill(kGlint)->GetSkillData());
        std::string immuneTo, result;
        if (crumb->IsGod()) immuneTo += "all ";
        if (crumb->IsPhyImm()) immuneTo += "blows ";
        if (crumb->IsMagicImm()) immuneTo += "magic ";
        EXPECT_EQ(immuneTo, immunities) << NameOf(guard);
        for (BattleActor* giver : {lamp, neighbour}) {
            if (giver == neighbour) result += " ";
            for (int i = 0; i < std::ssize(all); ++i)
                result += Attach(*crumb, i, *giver) ? "x" : "-";
        }
        EXPECT_EQ(result, arriving) << NameOf(guard);
    }
}

TEST_F(BuffTest, CaptainsGetTheHeroBuffAndPermanentBuffsSurviveDeath) {
    auto lasting = BuffRow(2, BUFFEFFECTTYPE_TARGETVISION);
    lasting.m_chRemoveType = static_cast<int8_t>(BuffRemoveType::BUFFREMOVETYPE_GOD);
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_TARGETVISION), lasting});
    SetUp();
    BattleActor* captain = Put(BattleTeamType::RED, Units::ShardCaptain, {0, 0, 60000});
    for (BattleActor* actor : {crumb, captain}) {
        // Both IDs are offered, and the kind of unit decides which one is attached.
        BuffsOf(*actor).AttachBuff({.normalBuffId = 1, .heroBuffId = 2, .giver = lamp});
        EXPECT_TRUE(BuffsOf(*actor).IsHaveBuffId(actor == captain ? 2 : 1));
        Kill(*actor, lamp);
        // Only the buff with the GOD remove type outlives its owner, so the count is 1 for the
        // captain and 0 for the Crumb.
        EXPECT_EQ(CountBuffs(*actor), actor == captain);
    }
}

TEST_F(BuffTest, UnitControlledTwiceReturnsToItsTeamOnce) {
    using enum BattleTeamGroupType;
    auto row = BuffRow(1, BUFFEFFECTTYPE_MINDCTR);
    row.m_iDoAmount = 2;
    rows.Write<ResBuffDescExport>({row});
    SetUp();
    BattleTeam& red = *Team(BattleTeamType::RED);
    // The Crumb needs a group before it is taken over, so that its return to a group can be
    // checked.
    red.OnJoinBattleTeamGroup(TEAMGROUP1, 0, crumb);
    BattleActor* other = Put(BattleTeamType::BLUE, Units::Crumb, {0, 0, 40000});
    Attach(*crumb, 1, *lamp, 200);
    // Another blue giver takes control for longer. The Crumb stays blue for the four readings up
    // to 400 ms and does not go back at 200, when the first giver's time would be over.
    Attach(*crumb, 1, *other, 400);
    EXPECT_FALSE(AIOf(*crumb).IsEnableCmd());
    std::string teams;
    for (int i = 0; i < 5; ++i) {
        teams += Team(BattleTeamType::BLUE)->GetActorList().Contains(crumb) ? "b" : "r";
        Step();
        // Moves the group while the Crumb is away. On its return it has to join the second group,
        // not the one it was taken from.
        if (i == 0) red.OnSwitchMemberTeamGroup(true, TEAMGROUP1, TEAMGROUP2, 0, 0, false, nullptr);
    }
    EXPECT_EQ(teams, "bbbbr");
    EXPECT_TRUE(AIOf(*crumb).IsEnableCmd());
    EXPECT_EQ(crumb->GetBattleTeamGroup(), red.GetBattleTeamGroup(TEAMGROUP2));

    Attach(*crumb, 1, *lamp, 200);
    // The neighbour is red, so the Crumb is back on its team at once. When the time runs out
    // later, its team and group must stay as they are.
    Attach(*crumb, 1, *neighbour, 400);  // regains control
    EXPECT_EQ(crumb->GetBattleTeam(), &red);
    Step(5);
    EXPECT_EQ(crumb->GetBattleTeamGroup(), red.GetBattleTeamGroup(TEAMGROUP2));
}

TEST_F(BuffTest, BattleCanEndWhileTeamBuffControlsUnits) {
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_MINDCTR)});
    SetUp();
    Attach(*crumb, 1, *lamp);
    BattleTeam& blue = *Team(BattleTeamType::BLUE);
    ASSERT_EQ(crumb->GetBattleTeam(), &blue);
    // The blue team, which has the Crumb by now, gets the same mind control as a team buff.
    blue.GetBattleTeamBuffStorage()->AddTeamBuff(1, 1, BattleTeamBuffTargetType::DOGFACE, 0);
    // No check follows, because the point is that the battle can be taken down while the control
    // is still active.
    End();
}

TEST_F(BuffTest, MergeTypeDecidesStackingReplacementAndRejection) {
    using enum BuffMergeType;
    constexpr int kWeak = 1, kStrong = 2;  // of one group; the weak one never ends
    // The lamp attaches the strong buff for 100 and 200 ms, the neighbour for 300, and the lamp
    // the weak one for 400. With CASTERSTACK the lamp's buff thus has three layers beside the
    // neighbour's own, while GROUPSTACK puts all four into one. Being accepted does not mean
    // taking effect: GROUPIDREPLACE accepts all four, yet the neighbour's 300 ms buff remains, as
    // the weak one does not displace it.
    const struct {
        BuffMergeType merge;
        const char* accepted;     // of the four attached below
        int count, layers, time;  // number of buffs; layers and time of the first
    } merges[] = {{BUFFERMERGRES_NONE, "++++", 4, 1, 100},
                  {BUFFERMERGRES_CASTERSTACK, "++++", 2, 3, 400},
                  {BUFFERMERGRES_GROUPSTACK, "++++", 1, 4, 400},
                  {BUFFERMERGRES_CASTERREPLACE, "++++", 2, 1, 200},  // never by a weaker buff
                  {BUFFERMERGRES_CASTERMUTEX, "+-+-", 2, 1, 100},
                  {BUFFERMERGRES_GROUPIDMUTEX, "+---", 1, 1, 100},
                  {BUFFERMERGRES_GROUPIDREPLACE, "++++", 1, 1, 300},
                  {BUFFERMERGRES_TIME_GROUPSTACK, "++++", 2, 1, Buff::m_MaxBuffVal},
                  {BUFFERMERGRES_UNCASTERREPLACE, "++++", 3, 1, 200},
                  {BuffMergeType{9}, "+-+-", 2, 1, 100}};  // unknown type
    for (const auto& [merge, accepted, count, layers, time] : merges) {
        auto weak = BuffRow(kWeak, BUFFEFFECTTYPE_TARGETVISION);
        weak.m_chMergeType = static_cast<int8_t>(merge);
        // Copied from the weak row, so both are in the same group and have the same merge type.
        auto strong = weak;
        strong.m_iBuffID = kStrong;
        strong.m_iContinueTime = 1000;
        rows.Write<ResBuffDescExport>({weak, strong});
        SetUp();
        std::string answers;
        for (const auto& [id, giver, dura] : {std::tuple(kStrong, lamp, 100),
                                              {kStrong, lamp, 200},
                                              {kStrong, neighbour, 300},
                                              {kWeak, lamp, 400}})
            answers += Attach(*crumb, id, *giver, dura) ? "+" : "-";
        SCOPED_TRACE(NameOf(merge));
        EXPECT_EQ(answers, accepted);
        EXPECT_EQ(CountBuffs(*crumb), count);
        const Buff& first = *BuffsOf(*crumb).GetBuffList()[0];
        EXPECT_EQ(first.GetStackAmount(), layers);
        EXPECT_EQ(first.GetContinueTime(), time);
        // Only replacement across the whole group lets the first buff pass to another giver.
        EXPECT_EQ(first.GetGiver(), merge == BUFFERMERGRES_GROUPIDREPLACE ? neighbour : lamp);
    }
}

TEST_F(BuffTest, EndlessBuffRecursionIsCutOffAndLogged) {
    // Each of these buffs attaches itself to its owner again: when it triggers, as an effect of its
    // own, when it gains a layer, and when it is replaced. The last ones branch: each attaches the
    // next one twice.
    auto byActing = BuffRow(1, BUFFEFFECTTYPE_TARGETVISION);
    byActing.m_chMergeType = 0;
    byActing.m_BuffEvents[0] = Event(BUFFEVENTTRIGTYPE_BUFFTRIG, BUFFEVENTTYPE_CASTBUFF, {0, 1, 1});
    auto byLayers = BuffRow(3, BUFFEFFECTTYPE_TARGETVISION);
    byLayers.m_BuffEvents[0] =
        Event(BUFFEVENTTRIGTYPE_LAYER_CHANGE, BUFFEVENTTYPE_CASTBUFF, {0, 3, 3});
    auto byReplacing = BuffRow(4, BUFFEFFE_ADD_BUFF, {4, 1});
    byReplacing.m_chMergeType = static_cast<int8_t>(BuffMergeType::BUFFERMERGRES_GROUPIDREPLACE);
    std::vector<ResBuffDescExport> all{byActing, BuffRow(2, BUFFEFFE_ADD_BUFF, {2, 1}), byLayers,
                                       byReplacing, BuffRow(30, BUFFEFFECTTYPE_TARGETVISION)};
    // The number of buffs doubles with each ID: without a limit, attaching buff 10 once would lead
    // to 2 to the power of 20, over a million, attachments of buff 30.
    for (int id = 10; id < 30; ++id) {
        all.push_back(BuffRow(id, BUFFEFFE_ADD_BUFF, {id + 1, 2}));
        all.back().m_chMergeType = 0;
    }
    rows.Write(all);
    SetUp();
    for (const int id : {1, 2, 3, 4, 10}) {
        // The log grows during the test, so only the text added in this round is examined. It must
        // be a single line, however many branches were cut off, and name the buff that started it.
        const std::string before = log.Text();
        Attach(*crumb, id, *crumb);
        // The first attachment creates the buff; the second adds the layer that sets off its
        // event.
        if (id == 3) Attach(*crumb, id, *crumb);
        const std::string logged = log.Text().substr(before.size());
        EXPECT_EQ(std::ranges::count(logged, '\n'), 1) << logged;
        EXPECT_THAT(logged, testing::HasSubstr("without end: buff " + std::to_string(id)));
        BuffsOf(*crumb).RemoveAllBuff();
        Step();
    }
    EXPECT_TRUE(Attach(*crumb, 29, *crumb));  // later buffs work again
    // Buff 29 itself, and buff 30, whose two attachments stack into one buff.
    EXPECT_EQ(CountBuffs(*crumb), 2);
}

TEST_F(BuffTest, BuffRemovingItselfOnExpiryStillEnds) {
    auto row = BuffRow(1, BUFFEFFECTTYPE_SWIM);
    // The buff has one layer when it expires, so its own end event uses it up and attaches buff 2.
    // It is therefore removed while it is already ending, and its stun still has to be lifted.
    row.m_BuffEvents[0] =
        Event(BUFFEVENTTRIGTYPE_BUFFEND, BUFFEVENTTYPE_APPOINT_LAYER_CASTBUFF, {1, 2});
    rows.Write<ResBuffDescExport>({row, BuffRow(2, BUFFEFFECTTYPE_TARGETVISION)});
    SetUp();
    Attach(*crumb, 1, *lamp, 100);
    Step(2);
    EXPECT_TRUE(BuffsOf(*crumb).IsCanMove());
    EXPECT_TRUE(BuffsOf(*crumb).IsHaveBuffId(2));
    EXPECT_EQ(CountBuffs(*crumb), 1);
}

/// Both buffs use the same pooled object.
TEST_F(BuffTest, ReusedPooledBuffKeepsNoDisplayState) {
    // Records every display flow that is played while it is registered.
    struct : EverythingShown {
        std::string flows;
        int ExecuteBattleDispayFlow(const std::string& flow, const RuntimeFlowParam&) override {
            flows += flow;
            return 0;
        }
    } shown;
    auto sparkling = BuffRow(1, BUFFEFFECTTYPE_SWIM);
    sparkling.m_szTrigEffectDataFile = "sparks";
    rows.Write<ResBuffDescExport>({sparkling, BuffRow(2, BUFFEFFECTTYPE_SWIM)});
    SetUp();
    BattleDisplayUtils::Register(nullptr, &shown);
    Attach(*crumb, 1, *lamp, 100);
    // Leaves a setting on the pooled object that the next buff must not inherit.
    BuffsOf(*crumb).GetBuffList()[0]->GetBuffExport()->SetShowTips(false);
    // Ends the 100 ms buff, so that its object is free for the next one.
    Step(2);
    Attach(*crumb, 2, *lamp);
    // The record is not cleared between the two buffs, so neither of them may have played a flow.
    EXPECT_EQ(shown.flows, "");
    EXPECT_TRUE(BuffsOf(*crumb).GetBuffList()[0]->GetBuffExport()->GetShowTips());
    // The recorder is a local object, so the scene's own display must be registered again before
    // the test returns. No step in between may leave the test early.
    BattleDisplayUtils::Register(nullptr, &display);
}

TEST_F(BuffTest, OverlappingFieldsShareTheirBuffUntilTheLastEnds) {
    ResMobaSkillFieldExport field;
    field.m_iSkillFieldID = 5;
    field.m_iCheckPeriod = 100;
    field.m_iTargetType = static_cast<int>(SkillTargetType::SKILL_TARGETTYPE_ALLENEMY);
    field.m_chSkillFieldType = static_cast<int8_t>(SkillFieldType::SKILLFIELD_TYPE_COMMON_FIELD);
    field.m_ShapeParam[0] = 20000;
    field.m_TriggerEffects[0].m_chSkillFieldParamType =
        static_cast<int8_t>(SkillFieldParamType::SKILLFIELD_PARAM_TYPE_BUFF);
    field.m_TriggerEffects[0].m_TriggerParam[0] = 1;
    field.m_TriggerEffects[0].m_TriggerParam[1] = -1;
    field.m_chIMMSpell = 1;
    rows.Write<ResMobaSkillFieldExport>({field});
    rows.Write<ResBuffDescExport>(
        {BuffRow(1, BUFFEFFECTTYPE_SWIM), BuffRow(2, BUFFEFFECTTYPE_SPELLSHIELD)});
    SetUp();
    Attach(*neighbour, 2, *neighbour, 100);  // protects it until the first search
    // The shorter field ends first. That must not lift the stun which the longer one still
    // upholds, so the Crumb is stunned for 600 ms, not 300.
    for (const int time : {300, 600})
        battle->GetSkillMgr()->CreateSkillField(battle, lamp, Skill(kGlint)->GetSkillDataCopy(), 5,
                                                PositionOf(*crumb), nullptr, time);
    std::string stunned, shielded;
    // The first reading comes before any step, and the Crumb is stunned by then: a field looks for
    // targets as soon as it is created. The neighbour is shielded at that moment and is caught
    // later, for the rest of the 600 ms.
    for (int i = 0; i < 8; ++i) {
        stunned += BuffsOf(*crumb).IsCanMove() ? "-" : "x";
        shielded += BuffsOf(*neighbour).IsCanMove() ? "-" : "x";
        Step();
    }
    EXPECT_EQ(stunned, "xxxxxx--");
    EXPECT_EQ(shielded, "--xxxx--");
    // By now both fields are over and must have returned their pooled objects.
    EXPECT_EQ(PoolObjectsInUse(), 0);
}

TEST_F(BuffTest, LearnedSkillIsKeptWhenBuffGrantingItEnds) {
    constexpr int kSpark = Skills::Spark * 100 + 1, kArc = Skills::Arc * 100 + 1;
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_ADDSKILL, {kSpark}),
                                   BuffRow(2, BUFFEFFECTTYPE_ADDSKILL, {kArc}),
                                   BuffRow(3, BUFFEFFECTTYPE_ADDSKILL, {kArc})});
    SetUp();
    BattleActorSkillMgr& bank = SkillsOf(*lamp);
    // Spark is learned before a buff grants it as well, so the end of that buff must not take it
    // away.
    bank.OnAddEquipSkill(kSpark);
    for (const int buff : {1, 2, 3}) Attach(*lamp, buff, *lamp);
    BuffsOf(*lamp).RemoveBuffByBuffID(1);
    EXPECT_TRUE(Skill(Skills::Spark));
    BuffsOf(*lamp).RemoveBuffByBuffID(2);
    EXPECT_TRUE(Skill(Skills::Arc)) << "the other buff still grants it";
    BuffsOf(*lamp).RemoveBuffByBuffID(3);
    EXPECT_FALSE(Skill(Skills::Arc));
    // The reverse order: the buff grants Arc first, and it is learned while the buff is active.
    Attach(*lamp, 2, *lamp);
    bank.OnAddEquipSkill(kArc);
    BuffsOf(*lamp).RemoveBuffByBuffID(2);
    EXPECT_TRUE(Skill(Skills::Arc)) << "learned meanwhile";
}

/// A buff lends the lamp a skill with a fore-swing, and ends in the middle of it.
TEST_F(BuffTest, BuffGrantedSkillIsRemovedCleanlyDuringItsCast) {
    constexpr int kLent = 900;
    GameDataMgr games;
    games.OnInit();
    std::vector<ResSkillDescExport> skills;
    // Takes Glint's row twice. The first copy stays as it is, and the second becomes the lent
    // skill.
    for (const auto* row : games.GetGameDataList<ResSkillDescExport>())
        for (int i = 0; i < 2 && row->iSkillID() == kGlint * 100 + 1; ++i) skills.push_back(*row);
    // Stops the test here, because the second element is accessed next.
    ASSERT_EQ(skills.size(), 2u);
    skills[1].m_iSkillID = kLent * 100 + 1;
    skills[1].m_iGroupID = kLent;
    skills[1].m_chHasAtkRoll = 1;
    skills[1].m_iSkillBeforeRollTime = 400;
    skills[1].m_iSkillAtkTime = 500;
    rows.Write(skills);
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_ADDSKILL, {kLent * 100 + 1})});
    WriteGraph("Glint", "<HitNode ID='3'><f name='mHitName' val='target'/></HitNode>");
    SetUp();
    BattleActorSkillMgr& bank = SkillsOf(*lamp);
    // Measured before the buff adds its skill, to show later that the list is as long as it was.
    const int length = bank.GetSkillLength(SkillType::SKILLTYPE_AUTO);
    Attach(*lamp, 1, *lamp);
    ASSERT_TRUE(Cast(kLent));
    EXPECT_TRUE(AIOf(*lamp).IsSkillBeforeRoll());
    // 200 ms into a fore-swing of 400, so the buff is removed in the middle of the cast.
    Step(2);
    // Leaves the AI with an order for the same skill, a further reference that the removal has to
    // clear.
    AIOf(*lamp).SetInputParamCmdSkill(Skill(kLent), SkillCastInputMode{}, {}, crumb);

    BuffsOf(*lamp).RemoveBuffByBuffID(1);
    EXPECT_EQ(Skill(kLent), nullptr);
    EXPECT_EQ(AIOf(*lamp).GetBevCmdCastSkillParam()->mobaSkill, nullptr);
    EXPECT_EQ(bank.GetSkillLength(SkillType::SKILLTYPE_AUTO), length);
    // Goes well past the 500 ms of the attack, so that anything still left of the cast would have
    // had its turn.
    Step(20);
    EXPECT_FALSE(AIOf(*lamp).IsSkillBeforeRoll());
    EXPECT_EQ(PoolObjectsInUse(), 0);
    EXPECT_THAT(log.Text(), testing::Not(testing::HasSubstr("SkillRuntime")));
}

}  // namespace
