#include "battle/skills/phases/SkillUtils.h"

#include <functional>

#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"
#include "battle/skills/StrikeScene.h"
#include "battle/skills/phases/PhaseTypes.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/Skills.h"

namespace {

using Units = Ids::Units;

struct SkillUtilsTest : StrikeScene {};

/// Whom a Crumb may aim at: itself, a Spitter of its group, its hero, its wall and a lamp, and in
/// capitals the same of the other side. Then among whom a search looks, and whether the caster
/// stands for the target.
TEST_F(SkillUtilsTest, EachKindOfTargetIsSomebodyElse) {
    const char* const kKinds[] = {
        "cshwlCSHWL all", "c friends o",   "CSHWL enemies",      "cshwl friends o", "h friends o",
        "cs friends o",   "wl friends o",  "H enemies",          "CS enemies",      "WL enemies",
        "W enemies",      "l friends",     "L enemies",          "csh friends",     "sh friends",
        "CSH enemies",    "CS enemies",    "s friends",          "ch friends",      "CSH enemies",
        "csh friends",    "s friends",     "csCS all",           "cshwl enemies",   "cshwl enemies",
        "cshwl enemies",  "cshwl enemies", "CSHWL enemies",      " enemies",        "h friends",
        "csh friends o",  "cshwCSHW all",  "csh friends",        "cs friends",      "CS enemies",
        " enemies",       "L enemies",     "cshwlCSHWL friends", " friends",        "CSH enemies",
        "CS enemies",     "CSHWL enemies", "CSH enemies",        "csh friends",     "wl friends",
        "w friends",      "CSH enemies",   "cshCSH all",
    };
    std::vector<std::pair<char, BattleActor*>> all;
    for (const auto team : {BattleTeamType::RED, BattleTeamType::BLUE}) {
        const char* name = team == BattleTeamType::RED ? "cshwl" : "CSHWL";
        for (const int unit : {Units::Crumb, Units::Spitter, 0, Units::SeaWall, Units::SmallLamp})
            all.push_back({*name++, unit ? Put(team, unit, {}) : PutHero(team, {})});
    }
    BattleActor* owner = all[0].second;
    for (BattleActor* member : {owner, all[1].second})
        Team(BattleTeamType::RED)
            ->OnJoinBattleTeamGroup(BattleTeamGroupType::TEAMGROUP1, 0, member);
    for (int i = 0; const char* expected : kKinds) {
        const auto kind = static_cast<SkillTargetType>(i++);
        std::string result;
        for (const auto& [name, actor] : all)
            if (SkillUtils::IsSkillTargetConditions(kind, owner, actor)) result += name;
        const char* const kSearched[] = {" friends", " enemies", " all"};
        result += kSearched[static_cast<int>(SkillUtils::GetLegionTypeFromSkillTargetType(kind))];
        if (SkillUtils::GetSkillTargetByTargetType(kind, owner, crumb) == owner) result += " o";
        EXPECT_EQ(result, expected) << static_cast<int>(kind);
    }
}

TEST_F(SkillUtilsTest, APhaseFindsTheHiddenOnlyIfItSaysSo) {
    rows.Write<ResBuffDescExport>({BuffRow(1, BuffEffectType::BUFFEFFECTTYPE_STEALTH)});
    SetUp();
    Attach(*neighbour, 1, *neighbour);
    ResSkillPhaseDescExport phase;
    phase.m_chTargetType = static_cast<int8_t>(SkillTargetType::SKILL_TARGETTYPE_ALLENEMY);
    phase.m_chAreaType = static_cast<int8_t>(SkillPointAreaType::SKILLPOINTAREA_CIRCLE);
    phase.m_AreaParam[0] = 12000;
    const auto found = [&] {
        PhaseSearch search;
        search.target = stray;
        search.center = PlaceOf(*crumb);
        search.dir = LogicVector3::forward;
        TList<BattleActor*> list;
        battle->GetSkillMgr()->GetSkillDamagePhaseMgr()->DoSearchTarget(
            Skill(kGlint)->GetSkillDataCopy(), phase, lamp, search, list);
        std::string names;
        for (const auto& [name, actor] : {std::pair('c', crumb), {'n', neighbour}, {'s', stray}})
            if (list.Contains(actor)) names += name;
        return names;
    };
    EXPECT_EQ(found(), "c");
    phase.m_chStealth = 1;
    EXPECT_EQ(found(), "cn");
    phase.m_chHasContainTarget = 1;
    EXPECT_EQ(found(), "cns");
}

TEST_F(SkillUtilsTest, HeroesCountAmongTheHitIfThePhaseSaysSo) {
    BattleActor* hero = PutHero(BattleTeamType::RED, {0, 0, 60000});
    ResSkillPhaseDescExport phase;
    phase.m_chHitNumMax = 2;
    for (const bool countsHeroes : {false, true}) {
        phase.m_chHitContainHero = countsHeroes;
        HitLimit limit(phase);
        std::string admitted;
        for (BattleActor* actor : {hero, crumb, neighbour, hero, stray})
            admitted += limit.Admit(*actor) ? "x" : "-";
        EXPECT_EQ(admitted, countsHeroes ? "xx---" : "xxxx-");
    }
}

/// Whether the lamp's skill may be cast at the Crumb, before something happens and after it.
TEST_F(SkillUtilsTest, WhatASkillWaitsFor) {
    using enum SkillTrigCastCondType;
    constexpr int kMark = 1;
    const auto hurt = [this] { BlackboardOf(*lamp).OnAddDamgeRecord(crumb, 5); };
    const auto weaken = [this] { Set(*lamp, ResAttrType::EN_ATTR_HP, 100); };
    const struct {
        SkillTrigCastCondType type;
        std::vector<int> params;
        std::function<void()> act;
        const char* passes;
    } cases[] = {
        {SKILLTRIGCONDTYPE_DURANOTDAMAGE, {500}, hurt, "x-"},
        {SKILLTRIGCONDTYPE_DURANOTBEDAMAGEANDNORMALSKILL, {500}, hurt, "x-"},
        {SKILLTRIGCONDTYPE_DURANOTDAMGEANDHURT,
         {500},
         [this] { Strike(*lamp, *crumb, Ids::Skills::Spark * 1000 + 10); },
         "x-"},
        {SKILLTRIGCONDTYPE_LESSHP, {1, 100}, weaken, "-x"},
        {SKILLTRIGCONDTYPE_LESSHP, {2, 5000}, weaken, "-x"},
        {SKILLTRIGCONDTYPE_TARGETLESSHP,
         {2, 5000},
         [this] { Set(*crumb, ResAttrType::EN_ATTR_HP, 100); },
         "-x"},
        {SKILLTRIGCONDTYPE_TEAMACTORNUMMAXLIMIT,
         {Units::Crumb, 0, 1},
         [this] {
             Put(BattleTeamType::BLUE, Units::Crumb, {0, 0, 5000});
         },
         "x-"},
        {SKILLTRIGCONDTYPE_RANGEEXITANYDEADBODY,
         {},
         [this] { battle->GetBattleDeadBodyMgr()->AddUIDeadBody(PlaceOf(*crumb), 5000); },
         "-x"},
        {SKILLTRIGCONDTYPE_UDDEADBODYNOTFULL,
         {},
         [this] {
             for (int i = 0; i < 2; ++i)
                 battle->GetBattleDeadBodyMgr()->AddCarryDeadBody(lamp, 1, 1);
         },
         "x-"},
        {SKILLTRIGCONDTYPE_SKILLXPOSMARKDIS,
         {30000},
         [this] {
             BlackboardOf(*lamp).AddXPoMarksRecord({0, 0, 90000});
         },
         "x-"},
        {SKILLTRIGCONDTYPE_RANGEEXITSPECIFICUNIT, {Units::Crumb}, [] {}, "xx"},
        {SKILLTRIGCONDTYPE_RANGEEXITSPECIFICUNIT, {Units::Chip}, [] {}, "--"},
        {SKILLTRIGCONDTYPE_BIGGERBUFFSTACK,
         {kMark, 2},
         [this] {
             for (int i = 0; i < 2; ++i) Attach(*lamp, kMark, *lamp);
         },
         "-x"},
    };
    GameDataMgr games;
    games.OnInit();
    std::vector<ResSkillDescExport> skills{
        *games.GetGameData<ResSkillDescExport>(kGlint * 100 + 1)};
    for (const auto& each : cases) {
        ResSkillDescExport& row = skills.emplace_back(skills[0]);
        row.m_iGroupID = 900 + static_cast<int>(skills.size()) - 1;
        row.m_iSkillID = row.m_iGroupID * 100 + 1;
        row.m_chAutoTrigCastCondType = static_cast<int8_t>(each.type);
        for (size_t i = 0; i < each.params.size(); ++i)
            row.m_AutoTrigCastCondParams[i] = each.params[i];
    }
    rows.Write(skills);
    rows.Write<ResBuffDescExport>({BuffRow(kMark, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION)});
    for (int group = 901; const auto& [type, params, act, passes] : cases) {
        SetUp();
        SetHealth(*lamp, 1000);
        SetHealth(*crumb, 1000);
        Learn(group);
        std::string result;
        for (int i = 0; i < 2; ++i) {
            SkillTriggerParam aim;
            aim.inputTargetType = SkillCastInputMode::EN_SKILLINPUT_ACTOR;
            aim.targetActor = crumb;
            result += SkillUtils::CheckAutoSkillCastStatus(Skill(group), aim) == SkillCastStatus::OK
                          ? "x"
                          : "-";
            if (i == 0) act();
        }
        EXPECT_EQ(result, passes) << static_cast<int>(type);
        ++group;
    }
}

}  // namespace
