/*
 * Checks how units under AI control see enemies, lock them as targets, choose skills and keep
 * track of orders and running casts. Each test places units through the CastScene fixture, drives
 * the AI by direct calls or by stepping the battle, and reads back the target, skill or state that
 * results. Where a rule depends on table data, a test copies a row, changes it, writes it to rows
 * and then calls SetUp again, so that the scene is built with the changed row. SetUp places the
 * units afresh, so references to their AI have to be taken after it. The timing checks count on a
 * step advancing the battle by 100 units of time.
 */
#include "battle/ai/ActorAISystem.h"

#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamBlackboard.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/skills/CastScene.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/BuffParams.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/Ids.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"

namespace {

struct ActorAISystemTest : CastScene {};

// Orders and skill mutexes end by different rules: a posted order is gone after the next step,
// whatever its kind of work, while a mutex lasts for the time given with it. Both are checked in
// the same loop, so that neither disturbs the other.
TEST_F(ActorAISystemTest, OrdersExpireAfterOneFrameAndSkillMutexesOnTime) {
    constexpr auto kStop = Bev_Command::BEVCMD_STOP_SEEKPATH;
    ActorAISystem& ai = AIOf(*crumb);
    ActorAICmdSystem& orders = ai.m_ActorAICmdSystem;
    ActorAISkillDecision& decision = ai.m_ActorAISkillDecision;
    ai.EnableAI(true);
    // With 100 per step, the entry for 7 is still there after step 1 and gone after step 2, and
    // the entry for 8 is gone after step 3. An entry has therefore ended once exactly its full
    // time has passed.
    decision.AddSkillMutexFilter(7, 200);
    decision.AddSkillMutexFilter(8, 300);
    for (const int frame : {1, 2, 3}) {
        // The order is posted anew in each pass, because the step of the previous pass has removed
        // it.
        orders.PostMessage(kStop);
        EXPECT_TRUE(orders.HasCurFrameCmd(kStop));
        Step();
        EXPECT_FALSE(orders.HasCurFrameCmd(kStop));
        EXPECT_EQ(decision.HasSkillMutexFilter(7), frame < 2);
        EXPECT_EQ(decision.HasSkillMutexFilter(8), frame < 3);
    }
}

// Several casts can overlap, but the cast state describes just one of them. Events carry the
// number of their cast, and those of an earlier or a passive cast must leave the state as it is.
TEST_F(ActorAISystemTest, CastStateFollowsOnlyTheLastActiveCast) {
    using enum Bev_SkillCastState;
    constexpr int kEarlier = 1, kLast = 2, kPassive = 3;
    const struct {
        bool attacksAutomatically;
        Bev_SkillCastState after;
        // A plain function pointer is enough because the lambdas capture nothing. The unit and the
        // cast number come in as arguments.
        void (*action)(ActorAISystem& ai, int cast);
    } cases[] = {
        {true, BEVSKILL_CAST_AFTERROCK,
         [](auto& ai, int cast) { ai.OnSkillBerforeAttkRoll(0, cast); }},
        {false, BEVSKILL_CAST_FINISHED,
         [](auto& ai, int cast) { ai.OnSkillBerforeAttkRoll(0, cast); }},
        {true, BEVSKILL_CAST_FINISHED,
         [](auto& ai, int cast) { ai.OnSkillAtttackTimeEnd(0, cast); }},
        {true, BEVSKILL_CAST_BEBREAKFINISHED,
         [](auto& ai, int cast) { ai.OnSkillBeBreak(nullptr, true, cast); }},
    };
    ActorAISystem& ai = AIOf(*lamp);
    for (const auto& [attacksAutomatically, after, action] : cases) {
        ai.EnableAutoAI(attacksAutomatically);
        // Starting this cast puts the state back to BEVSKILL_CAST_BEFOREROCK, which is why the
        // cases can share one unit although each of them ends in another state.
        ai.OnPreCastSkill(Skill(kGlint), true, SkillInputCastType::AUTO, nullptr, kLast);
        // The passive cast starts after the active one and has the higher number. If it counted,
        // it would replace kLast as the cast that is followed, and the event for kLast would then
        // be ignored.
        ai.OnPreCastSkill(Skill(kGlint), true, SkillInputCastType::PASSIVE, nullptr, kPassive);
        // kLast has to come last, since its event changes the state that the other two are
        // expected to leave alone. No event is ever sent for kEarlier's start, so its number is
        // simply unknown to the AI.
        for (const int cast : {kEarlier, kPassive, kLast}) {
            action(ai, cast);
            EXPECT_EQ(ai.GetCastSkillState(), cast == kLast ? after : BEVSKILL_CAST_BEFOREROCK);
        }
    }
}

// The crumb is moved to exactly the lamp's vision radius, which still counts as visible, and then
// to twice that distance. There the lamp no longer sees it, but the crumb still sees the lamp.
TEST_F(ActorAISystemTest, VisionRadiusLimitsOnlyThePlayersSide) {
    const auto sees = [this](BattleActor* viewer, BattleActor* other) {
        Step(16);  // until the vision is updated
        // The list is read straight after this direct update, with no step between them, so it
        // reflects the positions set by the latest Teleport.
        AIOf(*viewer).GetActorAIVision()->OnFixedUpate(0);
        TList<BattleActor*> seen;
        AIOf(*viewer).GetActorAIVision()->GetEnemyActorList(seen, BattleActorType::ACTORTYPE_MAX,
                                                            TeamLegionType::LEGION_ENEMY);
        return seen.Contains(other);
    };
    const int sight = AttrsOf(*lamp).GetAttr(ResAttrType::EN_ATTR_VISIONRADIUS);
    Teleport(*crumb, {0, 0, sight});
    EXPECT_TRUE(sees(lamp, crumb));
    Teleport(*crumb, {0, 0, 2 * sight});
    EXPECT_FALSE(sees(lamp, crumb));
    EXPECT_TRUE(sees(crumb, lamp));
}

// The lock is made for 200. One step takes 100 and leaves time over, three steps take 300 and
// exceed it. LOCK_NORMAL ends by distance alone, LOCK_DURALTIME by time alone, and LOCK_OUTVISUAL
// needs both, so it fails just in the fourth situation.
TEST_F(ActorAISystemTest, LockTypeDecidesWhetherTimeOrDistanceEndsTargetLock) {
    using enum AILockTargetType;
    for (const auto& [type, expected] :  // near, near after the time, far, far after the time
         {std::pair(LOCK_NORMAL, "yes yes no no"),
          {LOCK_DURALTIME, "yes no yes no"},
          {LOCK_OUTVISUAL, "yes yes yes no"}}) {
        std::string holds;
        // The distance varies in the outer loop and the frames in the inner one. This order must
        // match the order of the words in the expected strings.
        for (const int distance : {50000, 900000})
            for (const int frames : {1, 3}) {
                // Each combination needs a new scene, as a lock or a position left from the
                // previous one would falsify the result.
                SetUp();
                Step(16);  // until the vision is updated
                ActorAIVision& vision = *AIOf(*lamp).GetActorAIVision();
                // The target is locked while it is still near and moved away afterwards, so the
                // test is about keeping a lock and not about whether a distant unit can be locked
                // at all.
                vision.LockTargetByTime(crumb, 200, type);
                Teleport(*crumb, {0, 0, distance});
                Step(frames);
                vision.OnFixedUpate(0);
                holds += vision.IsLockTarget() ? " yes" : " no";
            }
        // Each result is added with a space before it, so the first character is cut off before
        // the comparison.
        EXPECT_EQ(holds.substr(1), expected) << static_cast<int>(type);
    }
}

/// A lamp is a long-range unit.
TEST_F(ActorAISystemTest, DoesNotLockTargetsHiddenBySmoke) {
    ActorAIVision& vision = *AIOf(*lamp).GetActorAIVision();
    // The hidden pass comes first, when no lock from the other pass can be left over.
    for (const bool isHidden : {true, false}) {
        BuffsOf(*crumb).SetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_SMOKE_SHELL, isHidden);
        vision.LockTarget(crumb, AILockTargetType::LOCK_NORMAL);
        EXPECT_EQ(vision.GetTarget() == crumb, !isHidden);
    }
}

/// The crumb is the nearest unit, and the stray is out of range.
TEST_F(ActorAISystemTest, ReplacesUnsuitableTargetOnlyIfSkillAllowsIt) {
    const struct {
        // onlyNearest sets the distance filter of the skill, and takesOthers sets
        // m_chIsCanCastNotTarget, which permits another target in place of the requested one.
        bool onlyNearest, takesOthers;
        // Pointers to members are used because SetUp places the units anew for each case. The
        // member is read through them after SetUp, where a unit's address stored in this table
        // could be out of date.
        BattleActor* CastScene::*requested;
        BattleActor* CastScene::*aim;  // null: no target
    } cases[] = {{false, false, &CastScene::neighbour, &CastScene::neighbour},
                 {false, false, &CastScene::stray, nullptr},
                 {false, true, &CastScene::stray, &CastScene::crumb},
                 {true, false, &CastScene::neighbour, nullptr},
                 {true, true, &CastScene::neighbour, &CastScene::crumb}};
    for (const auto& [onlyNearest, takesOthers, requested, aim] : cases) {
        // The ID of a skill row is the ID of its group times 100, plus 1 here. Both fields changed
        // below are set in every pass, so a value written by an earlier case cannot slip into a
        // later one.
        ResSkillDescExport row = *BattleRowOf<ResSkillDescExport>(kGlint * 100 + 1);
        row.m_TargetFilters[0].m_chType =
            onlyNearest ? static_cast<int8_t>(SkillTargetFilterType::SKILLTARGETFILTERTYPE_DISTANCE)
                        : 0;
        row.m_chIsCanCastNotTarget = takesOthers;
        rows.Write<ResSkillDescExport>({row});
        SetUp();
        Step(10);  // until the vision is updated
        AIOf(*lamp).GetActorAIVision()->OnFixedUpate(0);
        ActorAISkillFilter filter;
        filter.OnCreate(lamp);
        // The neighbour is accepted as long as the distance filter is off. With the filter on,
        // only the nearest unit passes, so the request fails, or falls back to the crumb if others
        // are allowed. The stray fails in the same way because of its range.
        EXPECT_EQ(filter.DoFilterSkillTarget(Skill(kGlint), false, this->*requested),
                  aim ? this->*aim : nullptr)
            << onlyNearest << takesOthers;
    }
}

// The filter object remembers the target it chose last, so one object is used for the whole test.
// A new one for each choice would have nothing to keep.
TEST_F(ActorAISystemTest, SkillKeepsItsLastTargetUntilThatUnitIsGone) {
    ResSkillDescExport row = *BattleRowOf<ResSkillDescExport>(kGlint * 100 + 1);
    row.m_chLastTargetCondType =
        static_cast<int8_t>(SkillLastTargetCondType::SKILLLASTTARGETCONDTYPE_SKLLAREA);
    rows.Write<ResSkillDescExport>({row});
    SetUp();
    ActorAISkillFilter filter;
    filter.OnCreate(lamp);
    const auto choose = [&] {
        Step(16);  // until the vision is updated
        AIOf(*lamp).GetActorAIVision()->OnFixedUpate(0);
        // No target is requested, so the choice rests on the remembered target and on what the
        // vision has found.
        return filter.DoFilterSkillTarget(Skill(kGlint), false, nullptr);
    };
    EXPECT_EQ(choose(), crumb);
    // The crumb was chosen at first for being nearest. Moving it behind its neighbour separates
    // the two reasons: a choice by distance alone would now give the neighbour.
    Teleport(*crumb, {0, 0, 55000});
    EXPECT_EQ(choose(), crumb) << "although its neighbour is nearer now";
    Kill(*crumb);
    // The dead unit needs time to be cleared away before its object can be used for a new unit.
    Step(100);
    // The new unit has the same address as the remembered one, so comparing pointers is not enough
    // to notice that the old target is gone. The test stops here if the object is not reused,
    // because the last check would then prove nothing about this case.
    ASSERT_EQ(Put(BattleTeamType::RED, kCrumb, {0, 0, 55000}), crumb) << "reuses the object";
    EXPECT_EQ(choose(), neighbour);
}

// A filter works on a list of candidates in place. Some kinds only reorder it, others remove
// units, and the expected string covers both, as it holds the letters of the remaining units in
// their final order.
TEST_F(ActorAISystemTest, SkillTargetFiltersSelectAndOrderTargets) {
    using enum SkillTargetFilterType;
    using Kind = SkillTargetFilterActorType;
    using Dispelled = SkillTargetFilterDispelMagicType;
    constexpr int kBlessing = 1, kSlowness = 2;
    ResBuffDescExport blessing;
    // Each buff forms a group of its own, so the two do not share one. Both can be stolen and
    // dispelled, and they differ in being useful or harmful and in the subtype that marks a loss
    // of speed.
    blessing.m_iBuffID = blessing.m_iGroupID = kBlessing;
    blessing.m_iContinueTime = 60000;
    blessing.m_iStackAmount = 1;
    blessing.m_chSpellSteal = blessing.m_chDispel = 1;
    blessing.m_chBuffType = static_cast<int8_t>(BuffPropertyType::BUFFPROPERTYTYPE_USEFUL);
    ResBuffDescExport slowness = blessing;
    slowness.m_iBuffID = slowness.m_iGroupID = kSlowness;
    slowness.m_chBuffType = static_cast<int8_t>(BuffPropertyType::BUFFPROPERTYTYPE_HARMFUL);
    slowness.m_chSubBuffType =
        static_cast<int8_t>(BuffPropertySubType::BUFFPROPERTYSUBTYPE_DELSPEED);
    rows.Write<ResBuffDescExport>({blessing, slowness});

    const struct {
        SkillTargetFilterType filter;
        int param;
        // The input order is STHF. The filters for the type of a unit keep all four and only move
        // the matching ones to the front, as in TSHF for buildings. The filters for dispelling put
        // the matching unit first and leave out the hero. Those for health and distance keep a
        // single unit, the lowest for 0 and the highest for 1.
        const char* remaining;  // the Soldier, the summoned Tower, the Hero and a Friend
    } cases[] = {
        {SKILLTARGETFILTERTYPE_ACTORTYPE, static_cast<int>(Kind::SKILLTARGETFILTERACTORTYPE_HERO),
         "HSTF"},
        {SKILLTARGETFILTERTYPE_ACTORTYPE,
         static_cast<int>(Kind::SKILLTARGETFILTERACTORTYPE_DOGFACE), "SFTH"},
        {SKILLTARGETFILTERTYPE_ACTORTYPE, static_cast<int>(Kind::SKILLTARGETFILTERACTORTYPE_BUILD),
         "TSHF"},
        {SKILLTARGETFILTERTYPE_HP, 0, "T"},
        {SKILLTARGETFILTERTYPE_HP, 1, "H"},
        {SKILLTARGETFILTERTYPE_DISTANCE, 0, "F"},
        {SKILLTARGETFILTERTYPE_DISTANCE, 1, "H"},
        {SKILLTARGETFILTERTYPE_SPELLSTEAL, 0, "F"},
        {SKILLTARGETFILTERTYPE_DISPELMAGIC,
         static_cast<int>(Dispelled::SKILLTARGETFILTERDISPELMAGICTYPE_ENEMYUSEFULBUFF), "SFT"},
        {SKILLTARGETFILTERTYPE_DISPELMAGIC,
         static_cast<int>(Dispelled::SKILLTARGETFILTERDISPELMAGICTYPE_MYUNUSEFUL), "FST"},
        {SKILLTARGETFILTERTYPE_DISPELMAGIC,
         static_cast<int>(Dispelled::SKILLTARGETFILTERDISPELMAGICTYPE_SUMMONED), "TSF"},
        {SKILLTARGETFILTERTYPE_CYCLONE, 3, "STHF"},               // more than three
        {SKILLTARGETFILTERTYPE_CYCLONE, 4, ""},                   // but not more than four
        {SKILLTARGETFILTERTYPE_RELEASESPECIFICTYPEMAGIC, 0, ""},  // no unit is casting
        {SKILLTARGETFILTERTYPE_NOREDUCEPROFIT_BUFF, 0, "STH"},
    };
    for (const auto& [filter, param, remaining] : cases) {
        ResSkillDescExport row = *BattleRowOf<ResSkillDescExport>(kGlint * 100 + 1);
        // Only the first filter of the skill is set, so each case shows the effect of one kind.
        // Type and parameter are both overwritten in every pass.
        row.m_TargetFilters[0].m_chType = static_cast<int8_t>(filter);
        row.m_TargetFilters[0].m_iParam = param;
        rows.Write<ResSkillDescExport>({row});
        SetUp();
        // Every filter needs a clear winner. The Friend is nearest at 40000 and the Hero farthest
        // at 70000, with the Soldier and the Tower between them. The Tower has the least health
        // with 100 and the Hero the most with 400.
        const struct {
            char letter;
            BattleActor* actor;
            int health;
        } candidates[] = {{'S', crumb, 200},
                          {'T', Put(BattleTeamType::RED, kSmallLamp, {0, 0, 60000}), 100},
                          {'H', PutHero(BattleTeamType::RED, {0, 0, 70000}), 400},
                          {'F', Put(BattleTeamType::BLUE, kCrumb, {0, 0, 40000}), 200}};
        TList<BattleActor*> targets;
        for (const auto& [letter, actor, health] : candidates) {
            targets.Add(actor);
            // The maximum is raised first, so that the health values set next fit below it for
            // every kind of unit.
            AttrsOf(*actor).AttrOpeAdd(ResAttrType::EN_ATTR_MAX_HP, 1000,
                                       ATTRADDTYPE::ATTRADD_BASE);
            AttrsOf(*actor).AttrOpeSet(ResAttrType::EN_ATTR_HP, health, ATTRADDTYPE::ATTRADD_BASE);
        }
        // The Soldier gets the useful buff and the Friend the harmful one. Index 3 is the Friend,
        // because the list was filled in the order of the candidates.
        BuffsOf(*crumb).AttachBuff(
            {.normalBuffId = kBlessing, .heroBuffId = kBlessing, .giver = lamp});
        BuffsOf(*targets[3])
            .AttachBuff({.normalBuffId = kSlowness, .heroBuffId = kSlowness, .giver = lamp});
        ActorAISkillFilter choice;
        choice.OnCreate(lamp);
        choice.DoSkillTargetFilter(Skill(kGlint), targets);
        std::string letters;
        // The filter returns units, so each is looked up among the candidates to get its letter.
        // An empty list gives an empty string, as expected when a filter rejects everyone.
        for (const BattleActor* target : targets)
            for (const auto& candidate : candidates)
                if (candidate.actor == target) letters += candidate.letter;
        EXPECT_EQ(letters, remaining) << static_cast<int>(filter) << " " << param;
    }
}

// All three skills are learned and could be used against the crumb, so only the priority decides.
TEST_F(ActorAISystemTest, CastsTheSkillWithTheHighestPriority) {
    using Skills = Ids::Skills;
    std::vector<ResSkillDescExport> skills;
    // The highest priority is in the middle of the list. A decision that just took the first or
    // the last skill learned would fail.
    for (const auto& [group, priority] :
         {std::pair(Skills::FrostLob, 2), {Skills::EmberFan, 3}, {Skills::Spark, 1}}) {
        skills.push_back(*BattleRowOf<ResSkillDescExport>(group * 100 + 1));
        skills.back().m_chSkillPriority = static_cast<int8_t>(priority);
    }
    rows.Write(skills);
    SetUp();
    for (const auto& row : skills) Learn(row.m_iGroupID);
    const MobaSkill* chosen = AIOf(*lamp).m_ActorAISkillDecision.DecisionSkill(false, crumb, 0);
    // This ends the test if no skill was chosen, since the next line reads from the pointer.
    ASSERT_TRUE(chosen);
    EXPECT_EQ(chosen->GetSkillGroupID(), Skills::EmberFan);
}

/// The crumb is 5 m away.
TEST_F(ActorAISystemTest, SkipsSkillsUnsuitableForTargetOrSituation) {
    using Row = ResSkillDescExport;
    const struct {
        // The first case changes nothing and must choose the skill. It shows that the other cases
        // fail because of their one change and not because of the scene.
        const char* name;
        bool isChosen;
        // A case can act at two moments: write changes the row before the scene is built, and
        // action changes the units in the finished scene. Each case needs at most one of them.
        void (*write)(Row& row);
        void (*action)(ActorAISystemTest& test);
    } cases[] = {
        {"suitable", true, [](Row&) {}, [](auto&) {}},
        {"teleports home", false,
         [](Row& row) { row.m_chSubType = static_cast<int8_t>(SkillSubType::SKILLSUBTYPE_TP); },
         [](auto&) {}},
        {"never cast by the AI", false,
         [](Row& row) {
             // The automatic and the ordered variant of this setting get the same value, so the
             // result does not depend on which of them is consulted.
             row.m_chAutoAIControlType = row.m_chHandlerAIControlType =
                 static_cast<int8_t>(SkillAIControlType::SKILLAICONTROLTYPE_NEVER);
         },
         [](auto&) {}},
        {"target too near", false, [](Row& row) { row.m_iAttackDistanceMin = 60000; },
         [](auto&) {}},
        {"target too far away for the AI", false,
         [](Row& row) { row.m_iAICastMinDistance = 49999; }, [](auto&) {}},
        {"only for flying targets", false,
         [](Row& row) {
             row.m_chSkillAtkActorType =
                 static_cast<int8_t>(SkillAtkActorType::SKILLATKACTORTYPE_AIR);
         },
         [](auto&) {}},
        {"only for allies", false,
         [](Row& row) {
             row.m_chSkillTargetType =
                 static_cast<int8_t>(SkillTargetType::SKILL_TARGETTYPE_ALLSELF);
         },
         [](auto&) {}},
        {"needs a dead body, but there is none", false,
         [](Row& row) {
             row.m_chAutoTrigCastCondType = row.m_chHandlerTrigCastCondType =
                 static_cast<int8_t>(SkillTrigCastCondType::SKILLTRIGCONDTYPE_RANGEEXITANYDEADBODY);
         },
         [](auto&) {}},
        {"automatic casts disabled", false, [](Row&) {},
         [](auto& test) {
             AIOf(*test.lamp)
                 .m_ActorAISkillDecision.BanAutoCastSkill(test.Skill(kGlint)->GetSkillBarType(),
                                                          true);
         }},
        {"already being cast", false, [](Row&) {},
         [](auto& test) {
             // The skill itself is marked as running, without a real cast, so no time has to pass
             // in the test.
             test.Skill(kGlint)->SetCastState(Bev_SkillCastState::BEVSKILL_CAST_BEFOREROCK);
         }},
        {"being cast by a teammate", false,
         [](Row& row) {
             row.m_chCastMutexType =
                 static_cast<int8_t>(SkillCastMutexType::SKILLCASTMUTEX_SAMETEAM);
         },
         [](auto& test) {
             test.Team(BattleTeamType::BLUE)->GetTeamBlackboard()->OnAddCastSkillMutex(kGlint, 100);
         }},
    };
    // The original row is read once, before the loop. The cases change different fields, and a row
    // read again after a Write could still contain the change of an earlier case.
    const ResSkillDescExport glint = *BattleRowOf<ResSkillDescExport>(kGlint * 100 + 1);
    for (const auto& [name, isChosen, write, action] : cases) {
        ResSkillDescExport row = glint;
        write(row);
        rows.Write<ResSkillDescExport>({row});
        SetUp();
        action(*this);
        const MobaSkill* chosen = AIOf(*lamp).m_ActorAISkillDecision.DecisionSkill(false, crumb, 0);
        EXPECT_EQ(chosen, isChosen ? Skill(kGlint) : nullptr) << name;
    }
}

// The enemies arrive one by one and stay, and each newcomer must become the best target at once.
// Thus the Crumb at 20000 wins by being nearest, the Spitter at 40000 beats it by its range, and
// the ShardCaptain at 50000 beats both as an elite below 60000.
TEST_F(ActorAISystemTest, KeeperPrefersNearbyElitesThenRangedUnitsThenNearest) {
    using Units = Ids::Units;
    const struct {
        int unit, distance;
    } enemies[] = {{Units::ShardCaptain, 80000},  // an elite, but not nearer than 60000
                   {Units::Spitter, 70000},       // long-range, but not near enough
                   {Units::Crumb, 20000},
                   {Units::Spitter, 40000},
                   {Units::ShardCaptain, 50000}};
    // The enemies of the standard scene would compete with those of the table, so they have to go
    // first.
    for (BattleActor* actor : {crumb, neighbour, stray}) Kill(*actor);
    BattleActor* keeper = PutHero(BattleTeamType::BLUE, {});
    ASSERT_TRUE(keeper);
    SkillsOf(*keeper).OnAddEquipSkill(Ids::Skills::Spark * 100 + 1);
    ActorAIVision& vision = *AIOf(*keeper).GetActorAIVision();
    for (const auto& [unit, distance] : enemies) {
        const BattleActor* next = Put(BattleTeamType::RED, unit, {0, 0, distance});
        Step(15);  // until the vision is updated
        vision.OnFixedUpate(0);
        EXPECT_EQ(vision.GetSuitableTarget(), next) << unit << " at " << distance;
    }
}

/// The crumbs have a normal attack.
struct CrumbsTest : CastScene {
    // The base class has to place the crumbs before they can be given a skill. As this is part of
    // placing the units, the skill is there again after each rebuilding of the scene.
    void PutAll() override {
        CastScene::PutAll();
        for (BattleActor* each : {crumb, neighbour, stray})
            SkillsOf(*each).AddSkillByEvent(kGlint * 100 + 1, SkillType::SKILLTYPE_AUTO);
    }
    /// Starts a battle with a changed row of the crumbs.
    void Begin(const std::function<void(ResMobaMonsterDescExport&)>& change) {
        std::vector<ResMobaMonsterDescExport> units;
        // The crumb must stay first, because change is applied to units[0]. The other two rows are
        // written along with it unchanged.
        for (const int id : {kCrumb, kSmallLamp, Ids::Units::SeaWall})
            units.push_back(*BattleRowOf<ResMobaMonsterDescExport>(id));
        change(units[0]);
        rows.Write(units);
        SetUp();
    }
    // The result is null while the unit has no target.
    static BattleActor* TargetOf(const BattleActor& actor) {
        return AIOf(actor).GetActorAIVision()->GetTarget();
    }
};

// A soldier that has locked another soldier goes over to the wall in two cases: if only buildings
// are on its list of preferred targets, or if the locked unit is out of reach. If its list names
// neither of the two, it keeps what it has.
TEST_F(CrumbsTest, SoldiersSwitchToWallIfPreferredOrTargetOutOfReach) {
    using enum ResActrorAITargetType;
    const struct {
        const char* name;
        // A case that names one type leaves the second entry zero.
        ResActrorAITargetType preferred[2];
        int distance;
        bool stays;
    } cases[] = {{"both preferred",
                  {ACTORAITARGETTYPE_ENEMYDOGFACE, ACTORAITARGETTYPE_ENEMYBUILD},
                  5000,
                  true},
                 {"neither preferred", {ACTORAITARGETTYPE_ENEMYHERO}, 5000, true},
                 {"only the wall preferred", {ACTORAITARGETTYPE_ENEMYBUILD}, 5000, false},
                 {"target out of range", {ACTORAITARGETTYPE_ENEMYDOGFACE}, 200000, false}};
    for (const auto& [name, preferred, distance, stays] : cases) {
        // The init-capture gives the lambda a reference to the array, since before C++20 a
        // structured binding could not be captured by name.
        Begin([&preferred = preferred](auto& row) {
            for (int i : {0, 1}) row.m_szAITargetType[i] = static_cast<int8_t>(preferred[i]);
        });
        BattleActor* wall = Put(BattleTeamType::BLUE, Ids::Units::SeaWall, {0, 0, -300000});
        // The crumb stands at 50000, so this places the other unit exactly the given distance away
        // from it. Even at 200000 that unit is nearer than the wall, which is 350000 away, so the
        // switch is not a matter of choosing the nearest.
        BattleActor* other = Put(BattleTeamType::BLUE, kCrumb, {0, 0, 50000 - distance});
        ActorAIVision& vision = *AIOf(*crumb).GetActorAIVision();
        vision.LockTarget(other, AILockTargetType::LOCK_NONE);
        vision.OnFixedUpate(0);
        EXPECT_EQ(vision.GetTarget(), stays ? other : wall) << name;
    }
}

TEST_F(CrumbsTest, MonstersOfAGroupHelpEachOther) {
    Begin([](auto& row) { row.m_chActorType = static_cast<int8_t>(BattleActorType::MONSTER); });
    // The second argument is the group: the crumb and its neighbour share 1, and the stray has 2.
    // Only the crumb is attacked, and the attacker must become the target of the neighbour but not
    // of the stray.
    crumb->SetSpawnBatchInfo(nullptr, 1);
    neighbour->SetSpawnBatchInfo(nullptr, 1);
    stray->SetSpawnBatchInfo(nullptr, 2);
    AIOf(*crumb).OnBeAttacked(lamp, nullptr, 1);
    EXPECT_EQ(TargetOf(*neighbour), lamp);
    EXPECT_EQ(TargetOf(*stray), nullptr);
}

// Locking a target brings every type into battle and switches its behaviour tree on. After the
// return, the tree stays on only for AIATKTYPE_AUTO, while AIATKTYPE_STATICAUTO at least goes on
// looking for enemies.
TEST_F(CrumbsTest, PassiveMonstersStopActingAfterReturningHome) {
    using enum AIAttackType;
    const struct {
        AIAttackType type;
        bool isEager, looksAround;
    } cases[] = {{AIATKTYPE_AUTO, true, true},
                 {AIATKTYPE_PASSIVE, false, false},
                 {AIATKTYPE_STATICAUTO, false, true},
                 {AIATKTYPE_GUARD_MINE_AUTO, false, false}};
    for (const auto& [type, isEager, looksAround] : cases) {
        SCOPED_TRACE(static_cast<int>(type));
        Begin([](auto& row) { row.m_chActorType = static_cast<int8_t>(BattleActorType::MONSTER); });
        crumb->SetSpawnTransform({{}, LogicVector3::right});
        ActorAISystem& ai = AIOf(*crumb);
        crumb->SetAIAttackType(type);
        // The tree starts in the state that is expected again at the end, so the check before the
        // return shows that the lock has switched it on for the types that begin without it.
        ai.EnableBevTree(isEager);
        ai.GetActorAIVision()->LockTarget(lamp, AILockTargetType::LOCK_NORMAL);
        EXPECT_TRUE(ai.IsInBattle());
        EXPECT_TRUE(ai.IsEnableBevTree());
        ai.OnBackSpawnFinished();
        EXPECT_FALSE(ai.IsInBattle());
        EXPECT_EQ(ai.IsEnableBevTree(), isEager);
        EXPECT_EQ(ai.IsEnableCmdVisual(), looksAround);
        EXPECT_EQ(DirectionOf(*crumb), LogicVector3::right) << "the direction in which it spawned";
    }
}

// When a soldier is hurt, an idle ally takes the attacker as its target. An ally keeps to what it
// is doing if it has a marching order, a nearer target or a fight already begun, and it does not
// react if the attacker is out of its sight.
TEST_F(CrumbsTest, IdlePlayerSoldiersTargetVisibleAttackersOfAllies) {
    BattleActor *hurt, *idle, *ordered, *busy, *fighting, *distant;
    for (BattleActor** each : {&hurt, &idle, &ordered, &busy, &fighting, &distant}) {
        *each = Put(BattleTeamType::BLUE, kCrumb, {0, 0, 20000});
        SkillsOf(**each).AddSkillByEvent(kGlint * 100 + 1, SkillType::SKILLTYPE_AUTO);
    }
    const int sight = AttrsOf(*distant).GetAttr(ResAttrType::EN_ATTR_VISIONRADIUS);
    // This is one unit of length more than the soldier can see, measured from the attacker.
    Teleport(*distant, {neighbourPos.x, 0, neighbourPos.z - sight - 1});
    Step(20);  // until the vision is updated
    Team(BattleTeamType::BLUE)
        ->OnJoinBattleTeamGroup(BattleTeamGroupType::TEAMGROUP1, kCrumb, hurt);
    AIOf(*ordered).SetBevMoveForwardTrigger(true);
    AIOf(*busy).GetActorAIVision()->LockTarget(crumb, AILockTargetType::LOCK_NORMAL);
    AIOf(*fighting).GetActorAIVision()->LockTarget(stray, AILockTargetType::LOCK_NORMAL);
    // This flag is what separates the fighting soldier from the busy one. Its target is farther
    // away than the attacker, so distance alone would not keep it.
    AIOf(*fighting).SetEnterBattle(true);
    AIOf(*hurt).GetActorAIVision()->OnFixedUpate(0);
    AIOf(*hurt).OnBeAttacked(neighbour, nullptr, 1);
    EXPECT_EQ(TargetOf(*idle), neighbour);
    EXPECT_EQ(TargetOf(*ordered), nullptr);
    EXPECT_EQ(TargetOf(*busy), crumb) << "nearer than the attacker";
    EXPECT_EQ(TargetOf(*fighting), stray) << "farther away, but already fought";
    EXPECT_EQ(TargetOf(*distant), nullptr);
}

TEST_F(CrumbsTest, RangedUnitStepsBackOnlyAfterCooldown) {
    Begin([](auto& row) {
        row.m_iKeepAtkDis = 60000;
        row.m_iKeepAtkDisCD = 1000;
    });
    ActorAISystem& ai = AIOf(*crumb);
    ai.GetActorAIVision()->LockTarget(lamp, AILockTargetType::LOCK_NORMAL);
    ai.SetEnterBattle(true);
    // Reports whether a target event at this distance makes the unit step back. Passing the lamp
    // as both targets means that the target itself does not change.
    const auto stepsBack = [&](int distance) {
        Teleport(*crumb, {0, 0, distance});
        ai.OnAITargetChange(lamp, lamp);
        // The trigger is read and cleared in one go, so that each call reports only its own
        // result.
        return std::exchange(ai.GetAINodeInputParam()->keepAtkDistanceParam.bTrigger, false);
    };
    // Ten steps take exactly the 1000 of the cooldown, which is not enough yet. The eleventh step
    // exceeds it.
    Step(10);
    EXPECT_FALSE(stepsBack(59999)) << "too soon";
    Step();
    // A distance equal to m_iKeepAtkDis needs no step back. This attempt does not use up the
    // cooldown either, or the next line would fail.
    EXPECT_FALSE(stepsBack(60000));
    EXPECT_TRUE(stepsBack(59999));
}

// The mutex is noted where the type says: with the target itself for SKILLCASTMUTEX_SAMETARGET, on
// the blackboard of the target's team for SKILLCASTMUTEX_SAMETEAM, and in neither place for
// SKILLCASTMUTEX_NONE. Both places are checked for every type, so a note in the wrong one is found
// as well.
TEST_F(CrumbsTest, CastMutexBlocksSkillForTargetOrTeam) {
    using enum SkillCastMutexType;
    for (const auto type :
         {SKILLCASTMUTEX_NONE, SKILLCASTMUTEX_SAMETARGET, SKILLCASTMUTEX_SAMETEAM}) {
        ResSkillDescExport row = *BattleRowOf<ResSkillDescExport>(kGlint * 100 + 1);
        row.m_chCastMutexType = static_cast<int8_t>(type);
        rows.Write<ResSkillDescExport>({row});
        SetUp();
        AIOf(*lamp).OnPreCastSkill(Skill(kGlint), false, SkillInputCastType::AUTO, crumb, 0);
        EXPECT_EQ(AIOf(*crumb).m_ActorAISkillDecision.HasSkillMutexFilter(kGlint),
                  type == SKILLCASTMUTEX_SAMETARGET);
        EXPECT_EQ(Team(BattleTeamType::RED)->GetTeamBlackboard()->HasAddCastSkillMutex(kGlint),
                  type == SKILLCASTMUTEX_SAMETEAM);
    }
}

}  // namespace
