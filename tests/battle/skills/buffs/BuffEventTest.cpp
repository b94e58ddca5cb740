/*
 * Checks what a buff does when one of its events fires, where an event pairs a trigger with an
 * action and its parameters. Write puts the event into a buff row and starts a battle; a test then
 * attaches the buff and causes the trigger by a strike, a change of health, the buff's expiry or a
 * direct call of OnBuffEvent. Results are packed into short strings, so that one comparison covers
 * a whole outcome. Rows must be written before SetUp, and extra units are put into the battle that
 * SetUp has just started.
 */
#include "battle/skills/StrikeScene.h"
#include "battle/skills/nodes/GraphNodes.h"

namespace {

using enum BuffEffectType;
using enum BuffEventTrigType;
using enum BuffEventType;
using enum ResAttrType;
using Skills = Ids::Skills;
using Units = Ids::Units;

// kBuff carries the event under test, kMark serves as a condition that some events ask for, and
// kOther is the buff that an event hands out.
constexpr int kBuff = 1, kMark = 2, kOther = 3;

struct BuffEventTest : StrikeScene {
    /// Starts a new battle, with this event in a buff.
    void Write(const ResBuffEventExport& event) {
        auto row = BuffRow(kBuff, BUFFEFFECTTYPE_TARGETVISION);
        row.m_BuffEvents[0] = event;
        rows.Write<ResBuffDescExport>({row, BuffRow(kMark, BUFFEFFECTTYPE_TARGETVISION),
                                       BuffRow(kOther, BUFFEFFECTTYPE_TARGETVISION)});
        SetUp();
    }
};

/// A Crumb with 1000 health has three layers of the buff from its marked neighbour, and loses 100
/// health to an enemy's attack.
TEST_F(BuffEventTest, EachEventTypeHasItsConfiguredEffect) {
    constexpr int kGrind = Skills::Grind, kHero = static_cast<int>(BattleActorType::HERO),
                  kDogface = static_cast<int>(BattleActorType::DOGFACE);
    // Each outcome names the layers left on the Crumb, then the units that received kOther, then
    // the health the attacker lost. Layer resets to 10 and 9 are one percent of the original 1000
    // health and of the 900 left after the hit. The last two cases return 30 as a fixed amount,
    // and 40 as 4000 ten-thousandths of the 100 damage.
    const struct {
        BuffEventType type;
        std::initializer_list<int> params;
        std::string outcome;
        BuffEventTrigType trigger = BUFFEVENTTRIGTYPE_BEDAMAGE;
    } cases[] = {
        {BUFFEVENTTYPE_REMOVESELF, {kDogface}, "layers 3"},  // not if this type of unit hits it
        {BUFFEVENTTYPE_REMOVESELF, {kHero}, "layers 0"},
        {BUFFEVENTTYPE_LAYERCHANGE, {0}, "layers 4"},
        {BUFFEVENTTYPE_LAYERCHANGE, {1}, "layers 2"},
        {BUFFEVENTTYPE_LAYERRESET, {1, 1, 100}, "layers 10"},
        {BUFFEVENTTYPE_LAYERRESET, {1, 2, 100}, "layers 9"},
        {BUFFEVENTTYPE_LAYERRESET, {1, 4, 200}, "layers 20"},
        {BUFFEVENTTYPE_LAYERRESET, {1, 3, 1}, "layers 1"},  // the minimum
        {BUFFEVENTTYPE_CASTBUFF, {0, kOther, 0}, "layers 3 crumb"},
        {BUFFEVENTTYPE_CASTBUFF, {1, kOther, 0}, "layers 3 enemy"},
        {BUFFEVENTTYPE_CASTBUFF, {2, kOther, 0}, "layers 3 crumb by neighbour"},
        {BUFFEVENTTYPE_CASTBUFF, {1, kOther, 0, kMark}, "layers 3 enemy"},
        {BUFFEVENTTYPE_CASTBUFF, {1, kOther, 0, 77}, "layers 3"},
        {BUFFEVENTTYPE_ATTACKERBUFF, {0, kOther}, "layers 3 enemy"},
        {BUFFEVENTTYPE_ATTACKERBUFF, {1, kOther, kMark}, "layers 3"},
        {BUFFEVENTTYPE_FEEDBACKCASTER, {2, kOther}, "layers 3 neighbour by neighbour"},
        {BUFFEVENTTYPE_APPOINT_LAYER_CASTBUFF, {3, kOther}, "layers 0 crumb"},
        {BUFFEVENTTYPE_APPOINT_LAYER_CASTBUFF, {4, kOther}, "layers 3"},
        {BUFFEVENTTYPE_REDAMAGE, {kGrind, 1, 30}, "layers 3 back 30"},
        {BUFFEVENTTYPE_REDAMAGE,
         {kGrind, 2, 4000},
         "layers 3 back 40",
         BUFFEVENTTRIGTYPE_NORMALSKILLREDAMGE},
    };
    for (const auto& [type, params, outcome, trigger] : cases) {
        Write(Event(trigger, type, params));
        BattleActor* enemy = Put(BattleTeamType::BLUE, Units::Crumb, {0, 0, 40000});
        SetHealth(*crumb, 1000);
        SetHealth(*enemy, 1000);
        Set(*enemy, EN_ATTR_ATK, 100);
        Attach(*neighbour, kMark, *neighbour);
        // Three attachments by one giver make one buff of three layers, the starting point of
        // every case.
        for (int i = 0; i < 3; ++i) Attach(*crumb, kBuff, *neighbour);
        // Passes the attacker's Grind skill, the same group that the REDAMAGE cases name in their
        // first parameter.
        Strike(*enemy, *crumb, Skills::Spark * 1000 + 10,
               SkillsOf(*enemy).GetSkillByGroupID(kGrind));

        const Buff* buff = BuffsOf(*crumb).GetBuffByBuffID(kBuff);
        std::string result = "layers " + std::to_string(buff ? buff->GetStackAmount() : 0);
        // A giver other than the Crumb is reported as the neighbour, so the text only tells
        // whether the Crumb gave the buff.
        for (const auto& [name, actor] :
             {std::pair(" crumb", crumb), {" neighbour", neighbour}, {" enemy", enemy}})
            if (const Buff* otherBuff = BuffsOf(*actor).GetBuffByBuffID(kOther))
                result += name + std::string(otherBuff->GetGiver() == crumb ? "" : " by neighbour");
        if (Health(*enemy) < 1000) result += " back " + std::to_string(1000 - Health(*enemy));
        EXPECT_EQ(result, outcome) << static_cast<int>(type);
    }
}

// Health of 100 out of 200 is 5000 ten-thousandths. The first number picks the comparison: 0 is
// below, 1 at most, 2 above, 3 at least and 4 equal to the limit. Each has one limit that just
// fails and one that holds: "below 5000" keeps the buff, "below 5001" ends it.
TEST_F(BuffEventTest, BuffEndsWhenHealthPercentageMeetsItsCondition) {
    std::string ended;
    for (const auto& [comparison, limit] : {std::pair(0, 5000),
                                            {0, 5001},
                                            {1, 4999},
                                            {1, 5000},
                                            {2, 5000},
                                            {2, 4999},
                                            {3, 5001},
                                            {3, 5000},
                                            {4, 4999},
                                            {4, 5000}}) {
        Write(Event(BUFFEVENTTRIGTYPE_ATTRHPCHANGE, BUFFEVENTTYPE_REMOVESELF, {comparison, limit}));
        // Done before the buff is attached, so that only the later drop to 100 can fire the event.
        SetHealth(*crumb, 200);
        Attach(*crumb, kBuff, *lamp);
        Set(*crumb, EN_ATTR_HP, 100);
        ended += BuffsOf(*crumb).IsHaveBuffId(kBuff) ? "-" : "x";
    }
    EXPECT_EQ(ended, "-x-x-x-x-x");
}

TEST_F(BuffEventTest, ExpiringBuffInfectsNearbyAlliesIfGiverIsMarked) {
    for (const bool isMarked : {false, true}) {
        Write(Event(BUFFEVENTTRIGTYPE_BUFFEND, BUFFEVENTTYPE_INFECT, {12000, kMark}));
        if (isMarked) Attach(*lamp, kMark, *lamp);
        BattleActor* enemy = Put(BattleTeamType::BLUE, Units::Crumb, {0, 0, 49000});
        BattleActor* ill = Put(BattleTeamType::RED, Units::Crumb, {0, 0, 51000});
        // An ally that already has the buff, from itself, and must still have a single one
        // afterwards.
        Attach(*ill, kBuff, *ill);
        // Lasts one step, so that Step ends it and the infection can spread. The Crumb itself
        // shows "-" because its own buff is the one that ended.
        Attach(*crumb, kBuff, *lamp, 100);
        Step();
        std::string infected;
        for (const BattleActor* actor : {crumb, neighbour, stray, enemy})
            infected += BuffsOf(*actor).IsHaveBuffId(kBuff) ? "x" : "-";
        EXPECT_EQ(infected, isMarked ? "-x--" : "----");
        EXPECT_EQ(CountBuffs(*ill), 1);
    }
}

/// The lamp's cast waits until its buff reports that the health of its owner has changed, and then
/// strikes.
TEST_F(BuffEventTest, BuffEventResumesTheWaitingCastOfItsGiver) {
    WriteGraph("Glint",
               Node("BuffEventFeedBackNode", 3, Key("iTimeout", 1000)) +
                   Node("HitNode", 4, Key("mHitName", "target")),
               {{3, "mOutput", 4}});
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 1000);
    const auto healthLost = [this](const ResBuffEventExport& event) {
        Write(event);
        SetHealth(*crumb, 1000);
        Attach(*crumb, kBuff, *lamp);
        Cast(kGlint);
        Step(4);
        Set(*crumb, EN_ATTR_HP, 900);
        // Eight steps since the cast make 800 ms, less than the node's timeout of 1000, so the
        // timeout cannot explain the strike.
        Step(4);
        return 900 - Health(*crumb);
    };
    EXPECT_EQ(healthLost({}), 0);
    EXPECT_EQ(healthLost(
                  Event(BUFFEVENTTRIGTYPE_ATTRHPCHANGE, BUFFEVENTTYPE_FEEDBACKCASTER, {3, kGlint})),
              50);
}

TEST_F(BuffEventTest, MarkedGiverCastsAtBuffOwnerWhenSkillIsReady) {
    WriteGraph("Spark",
               Node("HitNode", 3, Key("mHitName", "target")));  // the lamp does not know it yet
    Write(Event(BUFFEVENTTRIGTYPE_ATTRHPCHANGE, BUFFEVENTTYPE_CASTSKILL,
                {Skills::Spark * 100 + 1, kMark}));
    SetHealth(*crumb, 1000);
    Attach(*crumb, kBuff, *lamp);
    Set(*crumb, EN_ATTR_HP, 950);  // the lamp is not marked yet
    Step(4);
    EXPECT_EQ(Health(*crumb), 950);
    Attach(*lamp, kMark, *lamp);
    // Two changes without a step between them ask for two casts, but the skill is ready for only
    // one: the result is 800 - 100, not 800 - 200.
    Set(*crumb, EN_ATTR_HP, 900);
    Set(*crumb, EN_ATTR_HP, 800);
    Step(4);
    EXPECT_EQ(Health(*crumb), 800 - 100);
}

/// The first two of the events that do not end the buff depend on the number of casts and on the
/// unit's health.
TEST_F(BuffEventTest, RemoveSelfEventEndsBuffForMostTriggers) {
    constexpr int kEvents = 18;
    std::vector<ResBuffDescExport> buffs;
    // Buff i listens to trigger i only, so a buff left over from an earlier round does not react
    // to later triggers.
    for (int i = 1; i <= kEvents; ++i) {
        buffs.push_back(BuffRow(i, BUFFEFFECTTYPE_TARGETVISION));
        buffs.back().m_BuffEvents[0] =
            Event(static_cast<BuffEventTrigType>(i), BUFFEVENTTYPE_REMOVESELF);
    }
    rows.Write(buffs);
    SetUp();
    std::string remaining;
    for (int i = 1; i <= kEvents; ++i) {
        Attach(*lamp, i, *lamp);
        BuffsOf(*lamp).OnBuffEvent(static_cast<BuffEventTrigType>(i), {.attacker = crumb});
        if (BuffsOf(*lamp).IsHaveBuffId(i)) remaining += NameOf(static_cast<BuffEventTrigType>(i));
    }
    EXPECT_EQ(remaining,
              "SKILLCASTCNT ATTRHPCHANGE NORMALSKILLREDAMGE CASTQWERSKILL BUFFTRIG BUFFEND "
              "LAYER_CHANGE ");
}

}  // namespace
