/*
 * Checks how skills choose their targets and when they may be cast. The first group of tests
 * passes units to the target type check and runs the phase search as the lamp, comparing the units
 * found by letters; it also covers the limit on hits. The second group gives a Flake a waiting
 * skill, asks for its cast status, lets something happen and asks again. There the skill's row
 * depends on the case, so it is written before the scene is set up, and targets are filled in
 * afterwards. Lengths are in 1/10000 m, and a step is 100 ms.
 */
#include "battle/skills/phases/SkillUtils.h"

#include <functional>

#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/core/Battle.h"
#include "battle/core/export/MobaSkillExport.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapAstarFind.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"
#include "battle/map/spawn/BattleNightDayMgr.h"
#include "battle/skills/StrikeScene.h"
#include "battle/skills/phases/PhaseTypes.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/Skills.h"

namespace {

using Units = Ids::Units;

struct SkillUtilsTest : StrikeScene {
    /// Returns the units that a phase of the lamp finds, by their letters.
    std::string Find(const ResSkillPhaseDescExport& phase, const PhaseSearch& search,
                     std::vector<std::pair<char, BattleActor*>> all) const {
        TList<BattleActor*> list;
        battle->GetSkillMgr()->GetSkillDamagePhaseMgr()->DoSearchTarget(
            Skill(kGlint)->GetSkillDataCopy(), phase, lamp, search, list);
        std::string names;
        // The letters come in the order of all, not in the order found, and a found unit that is
        // not listed goes unnoticed.
        for (const auto& [name, actor] : all)
            if (list.Contains(actor)) names += name;
        return names;
    }
};

/// Possible targets of a Crumb: itself, a Spitter and a hero of its group, its wall, a lamp and a
/// monster; in capitals the same units of the other side; and an ally's hero.
TEST_F(SkillUtilsTest, EachTargetTypeMatchesTheExpectedUnits) {
    using enum SkillTargetType;
    using enum TeamLegionType;
    // MYHERO takes the ally's hero as well and expects ha, while MYTEAMHERO stays within the team
    // and expects h. Fitting and searched are separate answers: ALLSELFNOBUILDUNDERCONSTRUCTION
    // fits units of both sides, yet its legion is the friendly one.
    const struct {
        SkillTargetType kind;
        const char* fitting;
        TeamLegionType searched;
        bool isCaster = false;  // refers to the caster, whatever the target
    } kinds[] = {
        {SKILL_TARGETTYPE_ALL, "cshwlmCSHWLMa", LEGION_ALLL},
        {SKILL_TARGETTYPE_SELF, "c", LEGION_FRIEND, true},
        {SKILL_TARGETTYPE_ALLENEMY, "CSHWLM", LEGION_ENEMY},
        {SKILL_TARGETTYPE_ALLSELF, "cshwlma", LEGION_FRIEND, true},
        {SKILL_TARGETTYPE_MYHERO, "ha", LEGION_FRIEND, true},
        {SKILL_TARGETTYPE_MYDOGFACE, "cs", LEGION_FRIEND, true},
        {SKILL_TARGETTYPE_MYBUILD, "wl", LEGION_FRIEND, true},
        {SKILL_TARGETTYPE_ENEMYHERO, "H", LEGION_ENEMY},
        {SKILL_TARGETTYPE_ENEMYDOGFACE, "CS", LEGION_ENEMY},
        {SKILL_TARGETTYPE_ENEMYBUILD, "WL", LEGION_ENEMY},
        {SKILL_TARGETTYPE_ENEMYBASE, "W", LEGION_ENEMY},
        {SKILL_TARGETTYPE_MYTEAMCALLER, "l", LEGION_FRIEND},
        {SKILL_TARGETTYPE_ENEMYCALLER, "L", LEGION_ENEMY},
        {SKILL_TARGETTYPE_MYALLNOTBUILD, "cshma", LEGION_FRIEND},
        {SKILL_TARGETTYPE_MYALLNOTBUILDANDME, "shma", LEGION_FRIEND},
        {SKILL_TARGETTYPE_ALLENEMTNOTBUILD, "CSHM", LEGION_ENEMY},
        {SKILL_TARGETTYPE_ALLENEMTNOTHEROANDBUILD, "CSM", LEGION_ENEMY},
        {SKILL_TARGETTYPE_MYLONGACTORNOTBUILD, "s", LEGION_FRIEND},
        {SKILL_TARGETTYPE_MYNEARACTORNOTBUILD, "chma", LEGION_FRIEND},
        {SKILL_TARGETTYPE_ALLENEMTNOTBUILDANDMONSTER, "CSH", LEGION_ENEMY},
        {SKILL_TARGETTYPE_MYTEAMALLNOTBUILD, "cshm", LEGION_FRIEND},
        {SKILL_TARGETTYPE_MYTEAMLONGACTORNOTBUILD, "s", LEGION_FRIEND},
        {SKILL_TARGETTYPE_ALLDOGFACEANDMONSTRENOTSUMM, "csmCSM", LEGION_ALLL},
        {SKILL_TARGETTYPE_ALLTARGETLEGIONACTOR, "cshwlma", LEGION_ENEMY},
        {SKILL_TARGETTYPE_ALLTARGETLEGIONHERO, "cshwlma", LEGION_ENEMY},
        {SKILL_TARGETTYPE_ALLTARGETLEGIONHERODOGFACE, "cshwlma", LEGION_ENEMY},
        {SKILL_TARGETTYPE_ALLTARGETTEAMHERO, "cshwlma", LEGION_ENEMY},
        {SKILL_TARGETTYPE_CASTERHOLEGIONALLHERO, "CSHWLM", LEGION_ENEMY},
        {SKILL_TARGETTYPE_ALLMONSTER, "M", LEGION_ENEMY},
        {SKILL_TARGETTYPE_MYTEAMHERO, "h", LEGION_FRIEND},
        {SKILL_TARGETTYPE_CASTERCURTEAMGROUPALLDOGFACENOTSUMM, "csh", LEGION_FRIEND, true},
        {SKILL_TARGETTYPE_ALLNOTSTATICSUMM, "cshwmCSHWMa", LEGION_ALLL},
        {SKILL_TARGETTYPE_MYALLNOTBUILDANDSUMM, "cshma", LEGION_FRIEND},
        {SKILL_TARGETTYPE_MYDOGFACENOTSUMM, "cs", LEGION_FRIEND},
        {SKILL_TARGETTYPE_ENEMYDOGDOGFACENOTSUMM, "CS", LEGION_ENEMY},
        {SKILL_TARGETTYPE_STASISTRAP, "", LEGION_ENEMY},
        {SKILL_TARGETTYPE_ALLENEMYTOWER, "L", LEGION_ENEMY},
        {SKILL_TARGETTYPE_ALLSELFNOBUILDUNDERCONSTRUCTION, "cshwlmCSHWLMa", LEGION_FRIEND},
        {SKILL_TARGETTYPE_CALLER, "", LEGION_FRIEND},
        {SKILL_TARGETTYPE_TARGETALLNOTBUILDANDSUMM, "CSHM", LEGION_ENEMY},
        {SKILL_TARGETTYPE_TARGETALLNOTBUILDANDSUMMANDHERO, "CSM", LEGION_ENEMY},
        {SKILL_TARGETTYPE_TARGETALLNOTMONSTORNOINBATTLE, "CSHWL", LEGION_ENEMY},
        {SKILL_TARGETTYPE_HERODOGFACENOTSUMMONER, "CSH", LEGION_ENEMY},
        {SKILL_TARGETTYPE_ALLNOTBUILDANDFRIEND, "cshm", LEGION_FRIEND},
        {SKILL_TARGETTYPE_ALLBUILDNOTFRIEND, "wl", LEGION_FRIEND},
        {SKILL_TARGETTYPE_MYBASEBUILD, "w", LEGION_FRIEND},
        {SKILL_TARGETTYPE_TARGETALLNOTBUILDANDSTILLSUMM, "CSHM", LEGION_ENEMY},
        {SKILL_TARGETTYPE_ALL_NOTBUILDING, "cshmCSHMa", LEGION_ALLL},
    };
    constexpr int kMonster = Units::Slab;
    // These rows are edited copies. The Slab must come first, since units[0] is turned into a
    // monster.
    std::vector<ResMobaMonsterDescExport> units;
    for (const int id : {kMonster, Units::Crumb, Units::Spitter, Units::SeaWall, Units::SmallLamp})
        units.push_back(*BattleRowOf<ResMobaMonsterDescExport>(id));
    units[0].m_chActorType = static_cast<int8_t>(BattleActorType::MONSTER);
    rows.Write(units);
    SetUp();
    std::vector<std::pair<char, BattleActor*>> all;
    for (const auto team : {BattleTeamType::RED, BattleTeamType::BLUE}) {
        // The pointer moves on with each unit, so the letters and the list of units must keep the
        // same order. In that list 0 stands for a hero, and the capitals mark the blue side.
        const char* name = team == BattleTeamType::RED ? "cshwlm" : "CSHWLM";
        for (const int unit :
             {Units::Crumb, Units::Spitter, 0, Units::SeaWall, Units::SmallLamp, kMonster})
            all.push_back({*name++, unit ? Put(team, unit, {}) : PutHero(team, {})});
    }
    // Green is in the same legion as red but is another team, which tells the types that go by
    // legion from those that go by team.
    AddTeam(LegionType::LEGION_EVIL, BattleTeamType::GREEN);
    all.push_back({'a', PutHero(BattleTeamType::GREEN, {})});
    BattleActor* caster = all[0].second;
    for (BattleActor* member : {caster, all[1].second})
        Team(BattleTeamType::RED)
            ->OnJoinBattleTeamGroup(BattleTeamGroupType::TEAMGROUP1, 0, member);
    for (const auto& [kind, fitting, searched, isCaster] : kinds) {
        SCOPED_TRACE(NameOf(kind));
        std::string fit;
        for (const auto& [name, actor] : all)
            if (SkillUtils::IsSkillTargetConditions(kind, caster, actor)) fit += name;
        EXPECT_EQ(fit, fitting);
        EXPECT_EQ(SkillUtils::GetLegionTypeFromSkillTargetType(kind), searched);
        // For some types the caster takes the place of whatever target is given. The fixture's
        // crumb is another unit than the caster, which tells the two apart.
        EXPECT_EQ(SkillUtils::GetSkillTargetByTargetType(kind, caster, crumb) == caster, isCaster);
    }
}

TEST_F(SkillUtilsTest, PhaseSearchIncludesStealthedUnitsAndTargetIfConfigured) {
    rows.Write<ResBuffDescExport>({BuffRow(1, BuffEffectType::BUFFEFFECTTYPE_STEALTH),
                                   BuffRow(2, BuffEffectType::BUFFEFFECTTYPE_ANTISTEALTH)});
    SetUp();
    Attach(*neighbour, 1, *neighbour);
    ResSkillPhaseDescExport phase;
    phase.m_chTargetType = static_cast<int8_t>(SkillTargetType::SKILL_TARGETTYPE_ALLENEMY);
    phase.m_chAreaType = static_cast<int8_t>(SkillPointAreaType::SKILLPOINTAREA_CIRCLE);
    // 1.2 m around the Crumb hold the neighbour at 1 m but not the stray.
    phase.m_AreaParam[0] = 12000;
    const auto found = [&] {
        PhaseSearch search;
        // The target is outside the circle and so shows up only once m_chHasContainTarget is set.
        search.target = stray;
        search.center = PositionOf(*crumb);
        search.dir = LogicVector3::forward;
        return Find(phase, search, {{'c', crumb}, {'n', neighbour}, {'s', stray}});
    };
    EXPECT_EQ(found(), "c");
    Attach(*neighbour, 2, *lamp, 100);
    EXPECT_EQ(found(), "cn") << "revealed";
    // Two steps outlast the 100 ms of the revealing buff, so what finds the neighbour next is
    // m_chStealth.
    Step(2);
    phase.m_chStealth = 1;
    EXPECT_EQ(found(), "cn");
    phase.m_chHasContainTarget = 1;
    EXPECT_EQ(found(), "cns");
}

/// Areas around the lamp. The Crumb is 5 m in front of it, and the neighbour 1 m beside the Crumb.
TEST_F(SkillUtilsTest, SearchAreaIsPlacedAndScaledByTheCast) {
    // A circle of 0.5 m around the Crumb misses the neighbour at 1 m. Adding 10000 makes it 1.5 m,
    // and a growth of 20000 does the same by tripling it, 5000 * (1 + 2). The offset of 5 m ahead
    // has to stay as it is there, or the circle would leave both units.
    constexpr auto kCircle = SkillPointAreaType::SKILLPOINTAREA_CIRCLE;
    // The angle is split over both sides: 20 degrees reach 10 to the side and miss the neighbour
    // at 11, while 30 degrees reach 15 and include it.
    constexpr auto kSector = SkillPointAreaType::SKILLPOINTAREA_CIRCULAR;
    // A rectangle is centred on its offset: 8 m of length reach 4 m ahead and miss the Crumb at 5
    // m, while 11 m reach 5.5 m. An added 30000 goes to the length and not to the width, or the
    // neighbour would be found too. A growth of 10000 doubles all four values, giving 2.4 m by 2.4
    // m, centred 1 m to the right and 4 m ahead, which covers both units.
    constexpr auto kRect = SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE;
    struct Cast {
        int added = 0, length = 0, growth = 0;  // growth in 1/10000
        LogicVector3 dir = LogicVector3::forward;
    };
    const struct {
        const char* name;
        SkillPointAreaType type;
        int params[4];
        Cast cast;
        const char* found;
    } cases[] = {
        // Radius, unused, offset to the right, offset ahead
        {"ahead", kCircle, {5000, 0, 0, 50000}, {}, "c"},
        {"ahead and to the right", kCircle, {5000, 0, 10000, 50000}, {}, "n"},
        {"ahead, when facing right",
         kCircle,
         {5000, 0, 0, 50000},
         {.dir = LogicVector3::right},
         ""},
        {"a wider circle", kCircle, {5000, 0, 0, 50000}, {.added = 10000}, "cn"},
        {"one that grows", kCircle, {5000, 0, 0, 50000}, {.growth = 20000}, "cn"},
        // Radius, angle in tenths of a degree; the neighbour stands 11 degrees to the side
        {"a narrow sector", kSector, {60000, 200}, {}, "c"},
        {"a sector", kSector, {60000, 300}, {}, "cn"},
        // Width, length, offset to the right, offset ahead
        {"4 m each way", kRect, {5000, 80000}, {}, ""},
        {"with the length of the search", kRect, {5000, 80000}, {.length = 110000}, "c"},
        {"a longer one", kRect, {5000, 80000}, {.added = 30000}, "c"},
        {"a wide one", kRect, {30000, 110000}, {}, "cn"},
        {"its size and place grow", kRect, {12000, 12000, 5000, 20000}, {.growth = 10000}, "cn"},
    };
    ResSkillPhaseDescExport phase;
    phase.m_chTargetType = static_cast<int8_t>(SkillTargetType::SKILL_TARGETTYPE_ALLENEMY);
    for (const auto& [name, type, params, cast, found] : cases) {
        phase.m_chAreaType = static_cast<int8_t>(type);
        // All four values are copied, with zeros for those a case omits, because the phase is
        // shared and would otherwise keep values of the case before.
        for (int i = 0; i < 4; ++i) phase.m_AreaParam[i] = params[i];
        PhaseSearch search;
        search.dir = cast.dir;
        search.offset_Radius = cast.added;
        search.param1 = cast.length;
        search.rangeCoefficient = cast.growth;
        EXPECT_EQ(Find(phase, search, {{'c', crumb}, {'n', neighbour}}), found) << name;
    }
}

/// An attack on the Crumb, whose team has a hero and a lamp, and whose ally has another hero.
TEST_F(SkillUtilsTest, SomeTargetTypesAreFoundAtAnyDistance) {
    using enum SkillTargetType;
    AddTeam(LegionType::LEGION_EVIL, BattleTeamType::GREEN);
    const LogicVector3 farAway(0, 0, 900000);
    const std::vector<std::pair<char, BattleActor*>> all{
        {'c', crumb},
        {'h', PutHero(BattleTeamType::RED, farAway)},
        {'l', Put(BattleTeamType::RED, kSmallLamp, farAway)},
        {'a', PutHero(BattleTeamType::GREEN, farAway)},
        {'H', PutHero(BattleTeamType::BLUE, farAway)}};
    PhaseSearch search;
    search.target = crumb;
    // The check by type alone is wider: in the first test ALLTARGETLEGIONHERO fits a wall and a
    // lamp as well, while the search here narrows it to heroes of the Crumb's legion. The blue
    // hero H must not turn up. The neighbour and the stray are not listed, so the letters say
    // nothing about them.
    for (const auto& [kind, found] : {std::pair(SKILL_TARGETTYPE_ALLTARGETLEGIONHERO, "ha"),
                                      {SKILL_TARGETTYPE_ALLTARGETLEGIONHERODOGFACE, "cha"},
                                      {SKILL_TARGETTYPE_ALLTARGETTEAMHERO, "h"},
                                      {SKILL_TARGETTYPE_CASTERHOLEGIONALLHERO, "ha"},
                                      {SKILL_TARGETTYPE_ALLENEMYTOWER, "l"},
                                      {SKILL_TARGETTYPE_ALLENEMY, "c"}}) {  // has no area here
        ResSkillPhaseDescExport phase;
        phase.m_chTargetType = static_cast<int8_t>(kind);
        EXPECT_EQ(Find(phase, search, all), found) << NameOf(kind);
    }
}

TEST_F(SkillUtilsTest, HeroesCountTowardTheHitLimitIfConfigured) {
    BattleActor* hero = PutHero(BattleTeamType::RED, {0, 0, 60000});
    ResSkillPhaseDescExport phase;
    phase.m_chHitNumMax = 2;
    for (const bool countsHeroes : {false, true}) {
        phase.m_chHitContainHero = countsHeroes;
        HitLimit limit(phase);
        std::string admitted;
        // The hero is offered twice. If heroes do not count, the two places go to the Crumb and
        // the neighbour, and both visits of the hero pass. If they count, the hero and the Crumb
        // use up the limit, and the hero is refused the second time.
        for (BattleActor* actor : {hero, crumb, neighbour, hero, stray})
            admitted += limit.Admit(*actor) ? "x" : "-";
        EXPECT_EQ(admitted, countsHeroes ? "xx---" : "xxxx-");
    }
}

/// A Flake's skill that can be cast at a Crumb as soon as its condition is met.
struct CastConditionTest : StrikeScene {
    static constexpr int kWaiting = 901, kRevival = 902;  // skill groups
    static constexpr int kMark = 1, kStun = 2;            // buffs

    /// The result of the skill's check before and after an event.
    struct Case {
        SkillTrigCastCondType condition;
        // Copied to m_AutoTrigCastCondParams by Begin. Their meaning depends on the condition, and
        // omitted ones are 0.
        int params[3];
        SkillCastStatus before;
        std::function<void()> change;
        SkillCastStatus after;
        bool isCheckedByButtons = false;  // with the same result
    };
    // The whole skill table plus two copies of Glint, the waiting skill last, because Begin edits
    // the last row.
    std::vector<ResSkillDescExport> skills;
    BattleActor* flake = nullptr;

    // Prepares rows only. StrikeScene::SetUp is called by Begin, so flake is null and WaitingSkill
    // must not be used until a test has called Begin.
    void SetUp() override {
        GameDataMgr games;
        games.OnInit();
        for (const auto* row : games.GetGameDataList<ResSkillDescExport>()) skills.push_back(*row);
        for (const int group : {kRevival, kWaiting}) {
            skills.push_back(*games.GetGameData<ResSkillDescExport>(Id(kGlint)));
            skills.back().m_iGroupID = group;
            skills.back().m_iSkillID = Id(group);
        }
        // The second to last row is the revival skill. The reference stays valid because no row is
        // added after this.
        ResSkillDescExport& revival = *(skills.end() - 2);
        revival.m_chSubType = static_cast<int8_t>(SkillSubType::SKILLSUBTYPE_SELFREVIVAL);
        revival.m_chAutoTrigCastType = static_cast<int8_t>(SkillTrigCastType::SKILLTRIGTYPE_DEAD);
        revival.m_chSkillTargetType = static_cast<int8_t>(SkillTargetType::SKILL_TARGETTYPE_SELF);
        ResBuffDescExport stun = BuffRow(kStun, BuffEffectType::BUFFEFFECTTYPE_SWIM);
        stun.m_chSubBuffType = static_cast<int8_t>(BuffPropertySubType::BUFFPROPERTYSUBTYPE_SWIM);
        rows.Write<ResBuffDescExport>(
            {BuffRow(kMark, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION), stun});
    }
    static int Id(int group) { return group * 100 + 1; }
    void AddSkill(int group) const {
        SkillsOf(*flake).AddSkillByEvent(Id(group), SkillType::SKILLTYPE_AUTO);
    }
    // The order matters: the row must be in the tables before the scene is set up, and the Flake
    // must exist before it can be given the skill.
    void Begin(const Case& testCase, SkillTrigCastType castType) {
        ResSkillDescExport& row = skills.back();
        row.m_chAutoTrigCastType = static_cast<int8_t>(castType);
        row.m_chAutoTrigCastCondType = static_cast<int8_t>(testCase.condition);
        for (int i = 0; i < 3; ++i) row.m_AutoTrigCastCondParams[i] = testCase.params[i];
        rows.Write(skills);
        StrikeScene::SetUp();
        flake = Put(BattleTeamType::BLUE, Units::Flake, {});
        // With 1000 health, a limit of 100 and a ratio of 1000 in 10000 mean the same, so
        // weakening a unit to 100 meets both.
        for (BattleActor* actor : {flake, crumb}) SetHealth(*actor, 1000);
        AddSkill(kWaiting);
    }
    MobaSkill* WaitingSkill() const { return SkillsOf(*flake).GetSkillByGroupID(kWaiting); }
};

TEST_F(CastConditionTest, AutoCastConditionsDetermineTheCastStatus) {
    using enum SkillTrigCastCondType;
    using enum SkillCastStatus;
    constexpr int kAmount = 1, kRatio = 2;  // kinds of health limits
    constexpr auto kOwnBody = SKILLTRIGCONDTYPE_RANGEEXITTEAMDEADBODY;
    constexpr auto kBodyAndRoom = SKILLTRIGCONDTYPE_RANGEEXITANYDEADBODYANDACTORNUMLIMIT;
    constexpr auto kTargetInArea = SKILLTRIGCONDTYPE_RANGEEXITTARGET;
    SkillTriggerParam aim;
    const auto takeDamage = [this] { BlackboardOf(*flake).OnAddDamgeRecord(crumb, 5); };
    const auto attack = [&] {
        SkillsOf(*flake).GetNormalSkill(crumb)->CastSkill(aim, SkillInputCastType::AUTO);
    };
    const auto dealDamage = [this] { Strike(*flake, *crumb, Ids::Skills::Spark * 1000 + 10); };
    const auto weakenSelf = [this] { Set(*flake, ResAttrType::EN_ATTR_HP, 100); };
    const auto weakenTarget = [this] { Set(*crumb, ResAttrType::EN_ATTR_HP, 100); };
    const auto aimAtHero = [&] { aim.targetActor = PutHero(BattleTeamType::RED, {}); };
    // Blue is the Flake's team. The red Crumb does not count for the limit, so a single blue one
    // is enough to reach a maximum of 1.
    const auto addCrumb = [this] { Put(BattleTeamType::BLUE, kCrumb, {}); };
    const auto addBody = [this] {
        battle->GetBattleDeadBodyMgr()->AddUIDeadBody(PositionOf(*crumb), 5000);
    };
    // The unit dies at the target's position, and 1.5 s pass before the status is asked again, so
    // that its body is there to be found.
    const auto killCrumb = [this] {
        Kill(*Put(BattleTeamType::BLUE, kCrumb, PositionOf(*crumb)));
        Step(15);
    };
    // With a body present that part of the condition is met, and the living Crumb added afterwards
    // fills the limit of 1, so the answer becomes SPECACTORCNT_FULL and not OK.
    const auto killAndAddCrumb = [&] {
        killCrumb();
        addCrumb();
    };
    const auto carryBody = [this] {
        battle->GetBattleDeadBodyMgr()->AddCarryDeadBody(flake, 1, 1);
    };
    const auto leaveMap = [this] { Teleport(*flake, {0, 0, -900000}); };
    // The blocked cell is at 2.5 m, halfway on the straight line from the Flake at the origin to
    // the Crumb at 5 m.
    const auto blockPath = [this] {
        MapAstarFind& cells = *battle->GetMapMgr()->GetMapAstarFind();
        int x, z;
        cells.GetCellIndexByPos({0, 0, 25000}, x, z);
        cells.MarkMapCellStaticStatus(x, z, 1, 1);
    };
    const auto learnRevival = [this] { AddSkill(kRevival); };
    // The mark is 9 m from the Flake and 4 m from the Crumb, both more than the 3 m of its case.
    const auto markPosition = [this] { BlackboardOf(*flake).AddXPoMarksRecord({0, 0, 90000}); };
    const auto startNight = [this] {
        BattleNightDayMgr& day = *battle->GetBattleNightDayMgr();
        day.OnFixedUpdate(day.GetLightDayPeriod());
    };
    // The conditions on distance and area go by the target that the AI has locked: they answer
    // UNFIND_TARGET until then, although aim already holds the Crumb.
    const auto lockTarget = [this] {
        AIOf(*flake).GetActorAIVision()->LockTarget(crumb, AILockTargetType::LOCK_NORMAL);
    };
    const auto markTwice = [this] {
        for (int i = 0; i < 2; ++i) Attach(*flake, kMark, *flake);
    };
    // In the cases with 500 ms, that time has not passed again after the event, so OK turns into
    // PRAAM_ERROR. The body of a Crumb does not satisfy the case that asks for a Spitter. The
    // Crumb is exactly 50000 away, so LESSDISTANCE accepts 50000 and refuses 49999; the area
    // condition still accepts 49999, so the two do not measure alike.
    const Case cases[] = {
        {SKILLTRIGCONDTYPE_DURANOTDAMAGE, {500}, OK, takeDamage, PRAAM_ERROR},
        {SKILLTRIGCONDTYPE_DURANOTNORMALSKILL, {500}, OK, attack, PRAAM_ERROR},
        {SKILLTRIGCONDTYPE_DURANOTBEDAMAGEANDNORMALSKILL, {500}, OK, takeDamage, PRAAM_ERROR},
        {SKILLTRIGCONDTYPE_LESSHP, {kAmount, 100}, PRAAM_ERROR, weakenSelf, OK},
        {SKILLTRIGCONDTYPE_LESSHP, {kRatio, 1000}, PRAAM_ERROR, weakenSelf, OK},
        {kOwnBody, {}, DEADBODY_NOTFIND, killCrumb, OK, true},
        {kOwnBody, {kCrumb}, DEADBODY_NOTFIND, killCrumb, OK, true},
        {kOwnBody, {Units::Spitter}, DEADBODY_NOTFIND, killCrumb, DEADBODY_NOTFIND, true},
        {SKILLTRIGCONDTYPE_RANGEEXITANYDEADBODY, {}, DEADBODY_NOTFIND, addBody, OK, true},
        {kBodyAndRoom, {0, kCrumb, 1}, DEADBODY_NOTFIND, killAndAddCrumb, SPECACTORCNT_FULL, true},
        {SKILLTRIGCONDTYPE_TEAMACTORNUMMAXLIMIT, {kCrumb, 0, 1}, OK, addCrumb, SPECACTORCNT_FULL},
        {SKILLTRIGCONDTYPE_UDDEADBODYNOTFULL, {}, OK, carryBody, CARRYDEADBODYCNT_FULL},
        {SKILLTRIGCONDTYPE_CASTMOVETYPECHANGE, {}, OK, leaveMap, SELFSTATE_INAVALIABLE, true},
        {SKILLTRIGCONDTYPE_NOOBSTACLEBETWEEN, {}, OK, blockPath, DISTANCE_NOTENOUGH},
        {SKILLTRIGCONDTYPE_NOREVIVAL, {}, OK, learnRevival, PRAAM_ERROR},
        {SKILLTRIGCONDTYPE_SKILLXPOSMARKDIS, {30000}, OK, markPosition, DISTANCE_NOTENOUGH, true},
        {SKILLTRIGCONDTYPE_DURANOTDAMGEANDHURT, {500}, OK, dealDamage, PRAAM_ERROR},
        {SKILLTRIGCONDTYPE_RANGEEXITSPECIFICUNIT, {kCrumb}, OK, aimAtHero, PRAAM_ERROR},
        {SKILLTRIGCONDTYPE_NOTINNIGHT, {}, OK, startNight, CANNOTCASTINNIGHT, true},
        {SKILLTRIGCONDTYPE_TARGETLESSHP, {kAmount, 100}, TARGETHPOVER, weakenTarget, OK, true},
        {SKILLTRIGCONDTYPE_TARGETLESSHP, {kRatio, 1000}, TARGETHPOVER, weakenTarget, OK, true},
        {SKILLTRIGCONDTYPE_BIGGERBUFFSTACK, {kMark, 2}, SELFSTATE_INAVALIABLE, markTwice, OK},
        {SKILLTRIGCONDTYPE_LESSDISTANCE, {50000}, UNFIND_TARGET, lockTarget, OK},
        {SKILLTRIGCONDTYPE_LESSDISTANCE, {49999}, UNFIND_TARGET, lockTarget, DISTANCE_NOTENOUGH},
        {kTargetInArea, {0, 49999}, UNFIND_TARGET, lockTarget, OK},
        {kTargetInArea, {0, 10000}, UNFIND_TARGET, lockTarget, DISTANCE_NOTENOUGH},
        {kTargetInArea, {0, 10000, 110000}, UNFIND_TARGET, lockTarget, OK},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(NameOf(each.condition));
        Begin(each, SkillTrigCastType::SKILLTRIGTYPE_AUTOCAST);
        // Set again for each case: Begin has set up a new scene, and aimAtHero may have changed
        // the target.
        aim.targetActor = crumb;
        AIOf(*flake).SetBevAttackParam(crumb);  // the target that buttons assume
        const auto expect = [&](SkillCastStatus answer) {
            EXPECT_EQ(SkillUtils::CheckAutoSkillCastStatus(WaitingSkill(), aim), answer);
            if (each.isCheckedByButtons) {
                EXPECT_EQ(WaitingSkill()->GetMobaSkillExport()->GetSkillTrigCastCondtion(
                              PositionOf(*crumb)),
                          answer);
            }
        };
        expect(each.before);
        each.change();
        expect(each.after);
    }
}

/// The chance grows by one step with each failed draw, and is reset after a cast.
TEST_F(CastConditionTest, RandomCastChanceGrowsUntilTheSkillIsCast) {
    Begin({SkillTrigCastCondType::SKILLTRIGCONDTYPE_RANDOM, {2500}, {}, {}, {}},
          SkillTrigCastType::SKILLTRIGTYPE_AUTOCAST);
    SkillTriggerParam aim;
    aim.targetActor = crumb;
    const int step = random->GetPRD_C(25);
    std::string passed;
    // A draw passes up to the chance, which is one step, then two, then three. The first two draws
    // are 1 too high; the third is exactly the limit and passes. After it the chance is a single
    // step again, so the last draw fails, though it would pass if the chance had gone on growing.
    for (const int drawn : {step + 1, 2 * step + 1, 3 * step, step + 1}) {
        random->next = {drawn};
        const auto status = SkillUtils::CheckAutoSkillCastStatus(WaitingSkill(), aim);
        passed += status == SkillCastStatus::OK ? "x" : "-";
    }
    EXPECT_EQ(passed, "--x-");
}

TEST_F(CastConditionTest, EventTriggeredCastsCheckTheirConditions) {
    using enum SkillTrigCastCondType;
    using enum SkillCastStatus;
    constexpr int kDogface = static_cast<int>(BattleActorType::DOGFACE);
    constexpr int kStunned = static_cast<int>(BuffPropertySubType::BUFFPROPERTYSUBTYPE_SWIM);
    SkillEventTriggerParam event;  // initially with the Crumb and Glint
    const auto targetHero = [&] { event.targetActor = PutHero(BattleTeamType::RED, {}); };
    const auto usePeck = [&] {
        event.skillDataCopy = SkillsOf(*flake).GetNormalSkill(crumb)->GetSkillDataCopy();
    };
    const auto stun = [this] { Attach(*flake, kStun, *crumb); };
    // Glint's group is in the third slot, so the condition must look past the first two.
    const Case cases[] = {
        {SKILLTRIGCONDTYPE_SELECTSKILLGROUPID, {1, 2, kGlint}, OK, usePeck, PRAAM_ERROR},
        {SKILLTRIGCONDTYPE_SELECTACTORTYPE, {kDogface}, OK, targetHero, PRAAM_ERROR},
        {SKILLTRIGCONDTYPE_SELECTSUMMONRESID, {kCrumb}, OK, targetHero, PRAAM_ERROR},
        {SKILLTRIGCONDTYPE_APPOINT_STATE, {kStunned}, SELFSTATE_INAVALIABLE, stun, OK},
    };
    constexpr auto kEvent = SkillTrigCastType::SKILLTRIGTYPE_BEHIT;
    for (const Case& each : cases) {
        SCOPED_TRACE(NameOf(each.condition));
        Begin(each, kEvent);
        // Filled in after Begin, so that it holds the Crumb and the skill data of the current
        // scene and no change made by the case before.
        event = {crumb, Skill(kGlint)->GetSkillDataCopy()};
        // Stays without a target: the unit and the skill that the first three conditions look at
        // come from the event.
        SkillTriggerParam aim;
        EXPECT_EQ(SkillUtils::CheckSkillCastStatus(WaitingSkill(), aim, kEvent, event),
                  each.before);
        each.change();
        EXPECT_EQ(SkillUtils::CheckSkillCastStatus(WaitingSkill(), aim, kEvent, event), each.after);
    }
}

}  // namespace
