/*
 * Creates skill fields in a small battle scene and checks which units they affect, when, and what
 * ends them. The fixture keeps one field row that each test edits; Begin writes it to the tables
 * and sets the scene up anew, so edits must come before Begin and changes to units after it.
 * CreateField then places the field, Step passes battle time in steps of 100 ms, and lost health
 * or a marking buff shows the result. Lengths are in 1/10000 m.
 */
#include "battle/skills/phases/SkillField.h"

#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/skills/StrikeScene.h"
#include "battle/skills/damage/ActorHealth.h"
#include "tables/battle/SkillFields.h"

namespace {

using enum BuffEffectType;
using Units = Ids::Units;

/// A field of the lamp around the Crumb and its neighbour: 10 damage on entry, 1 per search.
struct SkillFieldTest : StrikeScene {
    // The first three are ids of buffs, not amounts. kMark does no damage, so it shows who was
    // reached without changing health.
    static constexpr int kOnEntry = 1, kPerSearch = 2, kMark = 3, kRadius = 20000;
    static constexpr int kField = 5, kOther = 6;

    ResMobaSkillFieldExport row;

    SkillFieldTest() {
        row.m_iSkillFieldID = kField;
        row.m_iTimeLength = 2000;
        row.m_iCheckPeriod = 100;
        row.m_iTargetType = static_cast<int>(SkillTargetType::SKILL_TARGETTYPE_ALLENEMY);
        row.m_ShapeParam[0] = kRadius;
        row.m_TriggerEffects[0] = Buffs(kOnEntry, kPerSearch);
        const auto damageBuff = [](int id, int health) {
            auto buff = BuffRow(id, BUFFEFFECTTYPE_SETATTR,
                                {static_cast<int>(ResAttrType::EN_ATTR_HP), 0, 1, -health});
            buff.m_chMergeType = static_cast<int8_t>(BuffMergeType::BUFFERMERGRES_NONE);
            return buff;
        };
        rows.Write<ResBuffDescExport>({damageBuff(kOnEntry, 10), damageBuff(kPerSearch, 1),
                                       BuffRow(kMark, BUFFEFFECTTYPE_TARGETVISION)});
    }
    // Slot 0 holds the buff given on entry and slot 2 the one given at each search, with 0 for
    // none. Slot 1 is not set here; the last test puts a duration there.
    static SkillFieldTriggerEffectExport Buffs(int onEntry, int perSearch = 0) {
        SkillFieldTriggerEffectExport effect;
        effect.m_chSkillFieldParamType =
            static_cast<int8_t>(SkillFieldParamType::SKILLFIELD_PARAM_TYPE_BUFF);
        effect.m_TriggerParam[0] = onEntry;
        effect.m_TriggerParam[2] = perSearch;
        return effect;
    }
    void SetType(SkillFieldType type) { row.m_chSkillFieldType = static_cast<int8_t>(type); }
    // GoogleTest has already called SetUp before the test body. Calling it again builds a scene
    // from the rows written here, with healths and places restored, so a loop can call Begin for
    // each case.
    void Begin() {
        ResMobaSkillFieldExport other = row;
        other.m_iSkillFieldID = kOther;
        other.m_ShapeParam[0] = 100000;
        other.m_TriggerEffects[0] = {};
        rows.Write<ResMobaSkillFieldExport>({row, other});
        SetUp();
    }
    // Without a unit the field lies where the Crumb stands at the time of the call, so moving the
    // Crumb first moves the field. With a unit it is tied to that unit instead.
    void CreateField(BattleActor* at = nullptr, int field = kField) {
        battle->GetSkillMgr()->CreateSkillField(battle, lamp, Skill(kGlint)->GetSkillDataCopy(),
                                                field, at ? LogicVector3() : PositionOf(*crumb), at,
                                                -1);
    }
};

TEST_F(SkillFieldTest, EachFieldTypeTriggersAtItsOwnTimes) {
    using enum SkillFieldType;
    row.m_iCheckPeriod = 400;
    row.m_iDelayTime = 300;
    row.m_iEffectDelayTime = 600;
    // The first search comes at 300 + 400 = 700 ms and the last at 300 + 2000 = 2300 ms. The first
    // costs 10 + 1, leaving 189, and the later ones 1 each. A field that triggers once costs only
    // the 10.
    const std::string often =
        "700: 189 189 200; 1100: 188 188 200; 1500: 187 187 200; "
        "1900: 186 186 200; 2300: 185 185 200; ";
    for (const auto& [type, expected] :
         {std::pair(SKILLFIELD_TYPE_TRIGGER_ONCE, std::string("700: 190 190 200; ")),
          {SKILLFIELD_TYPE_COMMON_FIELD, often},
          {SKILLFIELD_ONLY_ADD, often},
          {SKILLFIELD_TRIGGER_HP, ""},
          {SKILLFIELD_TRIGGER_DELAY_ONCE, "1500: 190 190 200; "}}) {
        SetType(type);
        Begin();
        CreateField();
        EXPECT_EQ(WatchHealth(30), expected) << static_cast<int>(type);
    }
    SetType(SKILLFIELD_TRIGGER_HP);
    Begin();
    SetHP(crumb, 150);
    CreateField();
    EXPECT_EQ(WatchHealth(30), "700: 140 190 200; ") << "one unit is hurt";
}

TEST_F(SkillFieldTest, IgnoresStealthedUnits) {
    constexpr int kStealth = 11;
    rows.Write<ResBuffDescExport>(
        {BuffRow(kMark, BUFFEFFECTTYPE_TARGETVISION), BuffRow(kStealth, BUFFEFFECTTYPE_STEALTH)});
    row.m_TriggerEffects[0] = Buffs(kMark);
    SetType(SkillFieldType::SKILLFIELD_TYPE_COMMON_FIELD);
    Begin();
    Attach(*neighbour, kStealth, *neighbour);
    CreateField();
    // No step is needed: without a delay the field searches as it is created.
    EXPECT_TRUE(BuffsOf(*crumb).IsHaveBuffId(kMark));
    EXPECT_FALSE(BuffsOf(*neighbour).IsHaveBuffId(kMark));
}

/// All are inside. The neighbour is marked and has just hit a unit; the stray has just been hit.
TEST_F(SkillFieldTest, TargetFilterDecidesWhichUnitsAreHit) {
    using enum SkillFieldTargetFilterType;
    constexpr int kFriends = static_cast<int>(SkillTargetType::SKILL_TARGETTYPE_ALLSELF);
    row.m_ShapeParam[0] = 200000;
    // The letters of hurt stand for the Crumb, the neighbour and the stray. For DURADAMAGEORATTACK
    // the first time limit leaves out the stray, which was just hit, and the second the neighbour,
    // which just attacked. NEAR takes a range and a number of units, nearest first.
    const struct {
        SkillFieldTargetFilterType type;
        int first, second;
        const char* hurt;
    } cases[] = {{SKILLFIELD_FILTER_DURADAMAGE, 1000, 0, "xx-"},
                 {SKILLFIELD_FILTER_DURADAMAGEORATTACK, 1000, 0, "xx-"},
                 {SKILLFIELD_FILTER_DURADAMAGEORATTACK, 0, 1000, "x-x"},
                 {SKILLFIELD_FILTER_DURANOTDAMAGEANDHURT, 1000, 0, "x--"},
                 {SKILLFIELD_FILTER_NEAR, 20000, 5, "xx-"},
                 {SKILLFIELD_FILTER_NEAR, 200000, 1, "x--"},
                 {SKILLFIELD_FILTER_NOBUFF, kMark, 0, "x-x"},
                 {SKILLFIELD_FILTER_TRIGERRECTACTOR, kRadius, kFriends, "xx-"}};
    for (const auto& [type, first, second, hurt] : cases) {
        row.m_chTargetFilterType = static_cast<int8_t>(type);
        row.m_TargetFilterParam[0] = first;
        row.m_TargetFilterParam[1] = second;
        Begin();
        Attach(*neighbour, kMark, *neighbour);
        Step(20);
        Strike(*lamp, *stray, Ids::Skills::Spark * 1000 + 10);
        Strike(*neighbour, *PutHero(BattleTeamType::BLUE, {}), Ids::Skills::Grind * 1000 + 10);
        // The strike took health from the stray. Restoring it leaves only the record of the hit,
        // so that health below 200 later means damage by the field.
        SetHP(stray, 200);
        CreateField();
        std::string result;
        for (const BattleActor* actor : {crumb, neighbour, stray})
            result += Health(*actor) < 200 ? "x" : "-";
        EXPECT_EQ(result, hurt) << static_cast<int>(type);
    }
}

/// The units found by the first search, after 200 ms: the Crumb in the middle, a unit 0.9 m farther
/// up the field, one 1.4 m to the right, and one 3.5 m farther up.
TEST_F(SkillFieldTest, ShapeGrowsOrShrinksAsConfigured) {
    using enum SkillFieldShapeChangeType;
    SetType(SkillFieldType::SKILLFIELD_TYPE_COMMON_FIELD);
    row.m_ShapeParam[1] = 30000;
    const struct {
        SkillFieldShape shape;
        SkillFieldShapeChangeType change;
        // Change per second, applied over the 200 ms before the search: the circle of 2 m shrinks
        // by 8 m/s to 0.4 m, which holds just the Crumb, or grows by 10 m/s to 4 m, which reaches
        // the unit at 3.5 m.
        int speed;
        // A changing rectangle does not simply cover more or less: at -20000 the width case finds
        // only the unit farther up and the height case only the one to the right, and both miss
        // the Crumb in the middle.
        const char* inside;
    } cases[] = {
        {SkillFieldShape::SKILLFIELD_SHAPE_CIRCLE, SKILLFIELDSHAPECHANGETYPE_NONE, 0, "xxx-"},
        {SkillFieldShape::SKILLFIELD_SHAPE_CIRCLE, SKILLFIELDSHAPECHANGETYPE_CIRCLE, -80000,
         "x---"},
        {SkillFieldShape::SKILLFIELD_SHAPE_CIRCLE, SKILLFIELDSHAPECHANGETYPE_CIRCLE, 100000,
         "xxxx"},
        {SkillFieldShape::SKILLFIELD_SHAPE_RECT, SKILLFIELDSHAPECHANGETYPE_NONE, 0, "xxx-"},
        {SkillFieldShape::SKILLFIELD_SHAPE_RECT, SKILLFIELDSHAPECHANGETYPE_RECTWIDTH, 20000,
         "----"},
        {SkillFieldShape::SKILLFIELD_SHAPE_RECT, SKILLFIELDSHAPECHANGETYPE_RECTWIDTH, -20000,
         "-x--"},
        {SkillFieldShape::SKILLFIELD_SHAPE_RECT, SKILLFIELDSHAPECHANGETYPE_RECTWIDTH, 300000,
         "xxx-"},  // no longer than without a change
        {SkillFieldShape::SKILLFIELD_SHAPE_RECT, SKILLFIELDSHAPECHANGETYPE_RECTHEIGHT, 20000,
         "----"},
        {SkillFieldShape::SKILLFIELD_SHAPE_RECT, SKILLFIELDSHAPECHANGETYPE_RECTHEIGHT, -20000,
         "--x-"}};
    for (const auto& [shape, change, speed, inside] : cases) {
        row.m_chSkillFieldShape = static_cast<int8_t>(shape);
        row.m_chShapeChangeType = static_cast<int8_t>(change);
        row.m_ShapeChangeParams[0] = speed;
        row.m_iDelayTime = 100;
        Begin();
        Turn(*lamp, LogicVector3::forward);
        std::vector<BattleActor*> actors{crumb};
        for (const LogicVector3& place :
             {LogicVector3(0, 0, 59000), {14000, 0, 50000}, {0, 0, 85000}})
            actors.push_back(Put(BattleTeamType::RED, Units::Crumb, place));
        CreateField();
        Step(2);
        std::string result;
        for (const BattleActor* actor : actors) result += Health(*actor) < 200 ? "x" : "-";
        EXPECT_EQ(result, inside) << static_cast<int>(change) << " " << speed;
    }
}

TEST_F(SkillFieldTest, FollowsItsTargetAndEndsWhenItDies) {
    SetType(SkillFieldType::SKILLFIELD_TYPE_COMMON_FIELD);
    row.m_iTimeLength = -1;
    row.m_chFollowType = 1;
    row.m_TriggerEffects[0] = Buffs(kMark);
    Begin();
    CreateField(crumb);
    EXPECT_TRUE(BuffsOf(*neighbour).IsHaveBuffId(kMark));
    Teleport(*crumb, strayPos);
    Step(3);
    EXPECT_FALSE(BuffsOf(*neighbour).IsHaveBuffId(kMark));
    EXPECT_TRUE(BuffsOf(*stray).IsHaveBuffId(kMark));
    // The stray stays where it is, so losing the mark shows that the field is gone, not that the
    // unit left it.
    Kill(*crumb, lamp);
    Step(3);
    EXPECT_FALSE(BuffsOf(*stray).IsHaveBuffId(kMark));
}

TEST_F(SkillFieldTest, PullsHarderNearItsMiddle) {
    SetType(SkillFieldType::SKILLFIELD_TYPE_COMMON_FIELD);
    row.m_TriggerEffects[0].m_chSkillFieldParamType =
        static_cast<int8_t>(SkillFieldParamType::SKILLFIELD_PARAM_TYPE_BACKHOLD);
    row.m_TriggerEffects[0].m_TriggerParam[0] = kRadius;
    row.m_TriggerEffects[0].m_TriggerParam[1] = 20000;
    Begin();
    // In 1/10000, so 2000 is the extra fifth: 15000 per second over 0.1 s is 1500, and with a
    // fifth more 1800.
    Set(*neighbour, ResAttrType::EN_ATTR_ATTRACTION_EFFECT_ADD, 2000);
    CreateField();
    // At half the radius: three quarters of 2 m/s for 0.1 s, and a fifth more for this unit.
    EXPECT_EQ(PositionOf(*neighbour).x, 10000 - 1800);
    EXPECT_TRUE(neighbour->IsBeAttractionImpact());
    Step(25);
    EXPECT_FALSE(neighbour->IsBeAttractionImpact());
}

/// The neighbour stands in two fields of the same kind, leaves the first and then the second, and
/// stays in one of another kind.
TEST_F(SkillFieldTest, BuffIsRemovedAfterLeavingAllFieldsOfItsKind) {
    using enum SkillFieldType;
    for (const auto& [type, marks, isKept] :
         {std::tuple(SKILLFIELD_TYPE_COMMON_FIELD, Buffs(kMark), false),
          {SKILLFIELD_TYPE_COMMON_FIELD, Buffs(0, kMark), false},
          {SKILLFIELD_ONLY_ADD, Buffs(kMark), true}}) {
        row.m_TriggerEffects[0] = marks;
        SetType(type);
        Begin();
        CreateField(nullptr, kOther);
        CreateField();
        // The second field of the kind lies 3 m to the right of the first. The neighbour at 1 m is
        // within 2 m of both centres; at 4.5 m it is only in the second.
        Teleport(*crumb, {30000, 0, 50000});
        CreateField();
        Teleport(*neighbour, {45000, 0, 50000});
        Step(3);
        EXPECT_TRUE(BuffsOf(*neighbour).IsHaveBuffId(kMark));
        // Outside both small fields but inside the wide one, which must not keep the mark. A field
        // of type ONLY_ADD does not take its buff back, so there the mark stays.
        Teleport(*neighbour, strayPos);
        Step(3);
        EXPECT_EQ(BuffsOf(*neighbour).IsHaveBuffId(kMark), isKept);
    }
}

TEST_F(SkillFieldTest, EndsWhenItsCasterCasts) {
    SetType(SkillFieldType::SKILLFIELD_TYPE_COMMON_FIELD);
    row.m_TriggerEffects[0] = {};
    // An event and its effect belong together by index, so both use slot 1 here. The usual effect
    // is cleared to make sure that the 10 damage comes from the removal.
    row.m_RemoveEventss[1].m_chEventType =
        static_cast<int8_t>(SkillFieldRemoveEventType::SKILLFIELDREMOVEEVENTTYPE_CASTERCASTSKILL);
    row.m_RemoveTriggerEffects[1] = Buffs(kOnEntry);
    Begin();
    CreateField();
    EXPECT_EQ(WatchHealth(3), "");
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(Healths(), " 190 190 200");
    Step();
    EXPECT_EQ(battle->GetSkillMgr()->GetActiveSkillField().Count(), 0);
}

TEST_F(SkillFieldTest, GivesItsCasterATimedBuffWhenItTriggers) {
    row.m_SelfTriggerEffect = Buffs(kMark);
    row.m_SelfTriggerEffect.m_TriggerParam[1] = 300;  // ms
    Begin();
    CreateField();
    EXPECT_TRUE(BuffsOf(*lamp).IsHaveBuffId(kMark));
    Step(3);
    EXPECT_FALSE(BuffsOf(*lamp).IsHaveBuffId(kMark));
}

}  // namespace
