/*
 * Times three parts of a fight: stepping buffs, resolving a hit, and starting and stopping a cast.
 * These benchmarks build a Field, write their table rows or graph into it and then call Begin,
 * which starts the battle and places two units. The set-up is finished before an AllocationCounter
 * is created, so the loop measures steady work. The last benchmark has no battle: it only builds
 * and frees the objects of a cast, as the yardstick for CastFromPools.
 */
#include "../engine/Allocations.h"
#include "battle/BattleScene.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/damage/SkillEffect.h"
#include "battle/skills/flow/GraphFiles.h"
#include "battle/skills/flow/SkillRunTimeFlow.h"
#include "battle/skills/nodes/AllNodes.h"
#include "battle/skills/perks/BattleEffect.h"
#include "battle/skills/phases/SkillDamagePhaseMgr.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/Ids.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/SkillPhases.h"
#include "tables/growth/Gems.h"

// The cost of single parts of a fight. Limits in the comments compare two benchmarks of one run.

namespace {

// Construction starts nothing, which leaves room to write rows and assets first. lamp and crumb
// are null until Begin has run, so take them from the field only afterwards.
struct Field : BattleScene {
    BattleActor* lamp = nullptr;
    BattleActor* crumb = nullptr;

    // Ends the battle here, while the members of BattleScene still exist, and drops the flow
    // templates after it. The templates are cleaned through the class and not through this object,
    // so they do not go away with the field by themselves.
    ~Field() {
        End();
        FlowTemplateMgr::Clean();
    }
    void Begin() {
        Start();
        StepToStart();
        lamp = Put(BattleTeamType::BLUE, Ids::Units::SmallLamp, {0, 0, 0});
        crumb = Put(BattleTeamType::RED, Ids::Units::Crumb, {0, 0, 50000});
    }
};

/// Steps all buffs of some units, ten on each. 100 units take at most 15 times as long as 10.
void StepBuffs(benchmark::State& state) {
    constexpr int kBuffsPerUnit = 10;
    Field field;
    std::vector<ResBuffDescExport> buffs(kBuffsPerUnit);
    for (int i = 0; i < kBuffsPerUnit; ++i) {
        // Ids and groups run from 1 to 10, one group for each buff, and match the ids that are
        // attached below.
        buffs[i].m_iBuffID = i + 1;
        buffs[i].m_iGroupID = i + 1;
        buffs[i].m_iContinueTime = -1;
        buffs[i].m_iStackAmount = 1;
        buffs[i].m_iDoAmount = -1;
        buffs[i].m_iInterTime = 1000;
        buffs[i].m_EffectInfos[0].m_chType =
            static_cast<int8_t>(BuffEffectType::BUFFEFFECTTYPE_TARGETVISION);
    }
    field.rows.Write(buffs);
    field.Begin();
    std::vector<ActorBuffMgr*> managers;
    for (int i = 0; i < state.range(0); ++i) {
        // These units come on top of the two from Begin, which get no buffs here. With the
        // argument 10 the loop steps 100 buffs in an iteration, with 100 it steps 1,000: ten times
        // the work, so the limit of 15 leaves some slack.
        BattleActor* unit = field.Put(BattleTeamType::RED, Ids::Units::Crumb, {0, 0, i * 1000});
        managers.push_back(&field.BuffsOf(*unit));
        for (int id = 1; id <= kBuffsPerUnit; ++id)
            managers.back()->AttachBuff({.normalBuffId = id, .heroBuffId = id, .giver = unit});
    }
    AllocationCounter allocations(state);
    // Calls the managers directly instead of stepping the battle, so that movement, skills and the
    // like stay out of the time.
    for (auto _ : state)
        for (ActorBuffMgr* manager : managers) manager->OnFixedUpdate(100);
}
BENCHMARK(StepBuffs)->Arg(10)->Arg(100);

/// With 20 perks that do not affect hits, takes at most twice as long as without any.
void Hit(benchmark::State& state) {
    Field field;
    std::vector<ResGemRandomGroupDescExport> perks;
    std::vector<int32_t> ids;
    // There are 20 kinds, as many as the larger argument asks for. A larger argument would still
    // add only 20 perks.
    const auto kinds = {3,  4,  8,  10, 11, 12, 13, 18, 19, 20,
                        22, 23, 24, 25, 26, 27, 28, 29, 30, 31};
    for (const int kind : kinds) {
        // The kind doubles as row id, group and effect type, so the number pushed into ids is also
        // the key of its row.
        auto& row = perks.emplace_back();
        row.m_iRandomID = kind;
        row.m_iReplaceGroupID = kind;
        row.m_chEffectType = static_cast<int8_t>(kind);
        // Rows are written for all kinds in both runs and only the list of added ids differs. The
        // two runs therefore work with tables of the same size.
        if (std::ssize(ids) < state.range(0)) ids.push_back(kind);
    }
    field.rows.Write(perks);
    field.Begin();
    BattleEffect::AddBattleEffect(ids);
    BattleActorAttrMgr& attrs = field.AttrsOf(*field.crumb);
    // The id of a phase is the id of its skill followed by three digits: a skill 12 would give
    // 12010.
    constexpr int kPhase = Ids::Skills::Spark * 1000 + 10;
    // The input keeps a pointer to this copy, so it has to live as long as the loop.
    const SkillDataCopy skill;
    SkillEffectInParam input;
    input.skillPhaseDesc = BattleRowOf<ResSkillPhaseDescExport>(kPhase);
    input.castActor = field.lamp;
    input.targetActor = field.crumb;
    input.skillDataCopy = &skill;
    SkillDamagePhaseMgr& phases = *field.battle->GetSkillMgr()->GetSkillDamagePhaseMgr();
    AllocationCounter allocations(state);
    for (auto _ : state) {
        // Sets the health back before each hit. Otherwise the damage would add up over the
        // iterations, and later hits would meet a target in another state than the first. Both
        // arguments pay for this call alike.
        attrs.AttrOpeSet(ResAttrType::EN_ATTR_HP, 200, ATTRADDTYPE::ATTRADD_BASE);
        SkillEffectOutParam output;
        phases.DoEffect(input, output);
    }
}
BENCHMARK(Hit)->Arg(0)->Arg(20);

/// A cast of four nodes, from its start to its end.
void CastFromPools(benchmark::State& state) {
    Field field;
    // The start node leads to all three delays at once, so the four nodes are active together,
    // which the check below relies on.
    field.rows.WriteAsset(
        "Assets/Res/data/Skill/Glint.xml",
        GraphText("<StartNode ID='1'/><DelayNode ID='2'/><DelayNode ID='3'/><DelayNode ID='4'/>",
                  {{1, "mOutput", 2}, {1, "mOutput", 3}, {1, "mOutput", 4}}));
    field.Begin();
    MobaSkill* skill = field.SkillsOf(*field.lamp).GetSkillByGroupID(Ids::Skills::Glint);
    SkillTriggerParam aim;
    aim.targetActor = field.crumb;
    SkillMgr& casts = *field.battle->GetSkillMgr();
    // The delta of 0 lets no time pass, so it is StopAllSkill that ends the cast and not the
    // delays.
    const auto castOnce = [&] {
        casts.PlaySkill(skill, field.lamp, aim, 1);
        casts.StopAllSkill();
        casts.OnFrameTick(0);
    };
    // One full cast before the check and the loop, so that the measured casts find the pools
    // already filled.
    castOnce();
    casts.PlaySkill(skill, field.lamp, aim, 1);
    // Index 0 is the cast from the line above, as castOnce has stopped its own.
    const SkillRunTimeFlow* flow = casts.GetActiveSkillRunTime()[0]->GetRunTimeFlow();
    // Guards the comparison with CreateObjectsOfCast, which builds exactly one start node and
    // three delays. After SkipWithError the library does not run the loop and reports the message
    // instead of a time.
    if (!flow || flow->GetActiveNodeList().Count() != 4)
        state.SkipWithError("the cast does not have four nodes");
    casts.StopAllSkill();
    AllocationCounter allocations(state);
    for (auto _ : state) castOnce();
}
BENCHMARK(CastFromPools);

/// Fills a container as the start of a flow, or of a node in it, does.
struct Variables {
    // The container is given the addresses of these members. They are declared before it, so they
    // are built earlier and destroyed later than the container.
    VarBattleActor units[3];
    VarPosition places[2];
    VarContainer all;

    Variables() {
        constexpr const char* kNames[] = {"attacker", "target", "owner", "transportPos",
                                          "skilldir"};
        for (int i = 0; i < 3; ++i) all.SetVar(kNames[i], &units[i]);
        // Names 0 to 2 belong to the units and names 3 and 4 to the places, so skilldir ends up at
        // places[1].
        for (int i = 0; i < 2; ++i) all.SetVar(kNames[3 + i], &places[i]);
    }
};

/// Only creates and deletes the objects of a cast with four nodes. Takes at least twice as long as
/// CastFromPools.
void CreateObjectsOfCast(benchmark::State& state) {
    for (auto _ : state) {
        const auto cast = std::make_unique<SkillRuntime>();
        const auto flow = std::make_unique<SkillRunTimeFlow>();
        const auto start = std::make_unique<StartNode>();
        std::unique_ptr<DelayNode> delays[3];
        for (auto& delay : delays) delay = std::make_unique<DelayNode>();
        std::unique_ptr<Variables> variables[4];
        for (auto& each : variables) each = std::make_unique<Variables>();
        // Makes the compiler assume that memory is read here, so it cannot drop the writes to
        // objects that nobody uses. The objects are deleted at the end of each iteration, within
        // the measured time.
        benchmark::ClobberMemory();
    }
}
BENCHMARK(CreateObjectsOfCast);

}  // namespace
