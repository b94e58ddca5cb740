/*
 * Casts the keeper's skills with the game's own graphs and compares what they do with a table of
 * short texts. The constructor replaces strengths and times in the rows before the first battle
 * starts, so the results don't change with the game's balance. PutAll() swaps the Small Lamp for a
 * keeper, adds the wall and teaches the keeper the current `skill`. A test must therefore set
 * `skill` before it calls SetUp(). Outcome() then casts it, watches the units for 125 frames and
 * sums up the result.
 */
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/BattlePhases.h"
#include "battle/skills/CastScene.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/damage/ActorHealth.h"
#include "battle/skills/perks/BattleEffect.h"
#include "tables/Ids.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Skills.h"

namespace {

using Ids::Skills;
using Ids::Units;

/// The keeper's own skills, with the game's graphs and rows, but with strengths and times of the
/// test. The keeper stands in front of the wall, and the Crumbs 3 m in front of the keeper.
struct GameSkillsTest : CastScene {
    static constexpr int kWallHealth = 1000, kHealth = 3000;
    static constexpr int kEnergy = 50;  // the cost of Beam

    BattleActor* wall = nullptr;

    GameSkillsTest() {
        params.stSceneParams.iScreenWidth = 200000;
        params.stSceneParams.iScreenHight = 180000;
        params.stSceneParams.stScreenCenter.z = 10000;
        rows.Edit<ResSkillDescExport>([](ResSkillDescExport& row) {
            // Costs exactly the energy that PutAll() hands out, so Beam can be cast once and its
            // expected result is "energy -50".
            if (row.m_iGroupID == Skills::Beam) row.m_SkillCostss[0].m_iParam2 = kEnergy;
        });
        rows.Edit<ResSkillPhaseDescExport>([](ResSkillPhaseDescExport& row) {
            for (ResSkillEffectExport& effect : row.m_SkillEffects) {
                if (effect.m_chEffectType == SkillEffectType::RESETHP) {
                    // Heals 50 plus 10000/10000 of the attack of 100, which gives the 150 expected
                    // of Mend.
                    effect.m_iDamage = 50;
                    effect.m_iDamageAdd = 10000;
                } else if (effect.m_chEffectType == SkillEffectType::CHANGESKILLENERGY) {
                    // Shows up as the "energy 10" of Spark.
                    effect.m_ExtParam[1] = 10;
                }
            }
        });
        rows.Edit<ResBuffDescExport>([](ResBuffDescExport& row) {
            auto& effect = row.m_EffectInfos[0];
            row.m_iContinueTime = 2000;
            if (effect.m_chType == BuffEffectType::BUFFEFFECTTYPE_BURNING) {
                row.m_iInterTime = 500;
                row.m_iDoAmount = 3;
            } else if (effect.m_chType == BuffEffectType::BUFFEFFECTTYPE_BEATBACK) {
                effect.m_Params[1] = 10000;
            } else if (effect.m_chType == BuffEffectType::BUFFEFFECTTYPE_DMGABSORB) {
                effect.m_Params[2] = 1000;  // 10 % of the wall's health
            }
        });
    }
    void PutAll() override {
        // Has to come first, as it creates the units that are moved and replaced below.
        CastScene::PutAll();
        const auto put = [](BattleActor* actor, int x) {
            Teleport(*actor, {x, 0, 30000});
            AttrsOf(*actor).AttrOpeSet(ResAttrType::EN_ATTR_MAX_HP, kHealth,
                                       ATTRADDTYPE::ATTRADD_BASE);
            // Health is filled up after the maximum has changed, because Outcome() measures losses
            // from kHealth.
            AttrsOf(*actor).FillHpMpMax();
        };
        put(crumb, 0);
        put(neighbour, 12000);
        put(stray, 70000);
        // The Small Lamp leaves the team before the pointer is reused; otherwise Outcome() would
        // count it as a summoned lamp.
        Team(BattleTeamType::BLUE)->RemoveActor(lamp);
        wall = Put(BattleTeamType::BLUE, Units::SeaWall, {0, 0, -3000});
        SetHP(wall, kWallHealth);
        lamp = PutHero(BattleTeamType::BLUE, {});
        AttrsOf(*lamp).AttrOpeSet(ResAttrType::EN_ATTR_ATK, 100, ATTRADDTYPE::ATTRADD_BASE);
        // Without critical hits, the damage is the same in every run.
        AttrsOf(*lamp).AttrOpeSet(ResAttrType::EN_ATTR_CRI_RATE, 0, ATTRADDTYPE::ATTRADD_BASE);
        BlackboardOf(*lamp).AddSkillEnergy(kEnergy);
        // Comes last because it also counts the pooled objects again, now including the keeper and
        // the wall.
        Learn(skill);
    }
    BattleActor* GetCastTarget(int group) const override {
        // These skills help the own side, so they are aimed at the caster. The others need an
        // enemy.
        const bool isForTheWall =
            group == Skills::Ward || group == Skills::CoralWard || group == Skills::Mend;
        return isForTheWall ? lamp : crumb;
    }
    std::string Outcome() {
        EXPECT_TRUE(Cast(skill));
        int slow = 0, held = 0, moved = 0, lamps = 0, shield = 0, total = 0;
        const int speed = AttrsOf(*crumb).GetMoveSpeed();
        for (int i = 0; i < 125; ++i) {
            Step();
            // `slow` and `held` count frames: a Crumb that is slowed in 20 of the 125 frames gives
            // "slow 20".
            slow += AttrsOf(*crumb).GetMoveSpeed() < speed;
            held += !BuffsOf(*crumb).IsCanMove();
            // Keeps the largest distance pushed away from the keeper: from z = 30000 to 50000 is
            // 20000. A move towards the keeper stays 0.
            moved = std::max(moved, PositionOf(*crumb).z - 30000);
            // Adds up living lamps over all frames, so one lamp that lives for 99 frames gives
            // "lamp 99", as would three that live for 33.
            for (BattleActor* actor : Team(BattleTeamType::BLUE)->GetActorList())
                lamps += actor != lamp && actor != wall && IsAlive(*actor);
            int now = 0;
            BuffsOf(*wall).GetAllBuffDmgAbsorbValue(SkillDmgType::SKILLDMGTYPE_ALL, now, total);
            // Keeps the peak, because the shield may be gone by the last frame.
            shield = std::max(shield, now);
        }
        std::string text = "lost";
        for (BattleActor* actor : {crumb, neighbour, stray})
            text += " " + std::to_string(kHealth - AttrsOf(*actor).GetHP());
        const auto add = [&text](const char* name, int value) {
            // Zero values are left out, so the table only names effects that occur, and an
            // unexpected one makes the texts differ.
            if (value != 0) text += std::string(" ") + name + " " + std::to_string(value);
        };
        add("slow", slow);
        add("held", held);
        add("moved", moved);
        add("lamp", lamps);
        add("shield", shield);
        add("healed", AttrsOf(*wall).GetHP() - kWallHealth);
        add("energy", BlackboardOf(*lamp).GetSkillEnergy() - kEnergy);
        // The keeper starts at z = 0. HookRush expects no "away", so the keeper must be back there
        // at the end.
        add("away", PositionOf(*lamp).z);
        return text;
    }
};

/// Expected results with an attack of 100. Times are in frames.
const struct {
    int group;
    // Compared as a whole, so the entries must be in the order of the add() calls in Outcome().
    const char* outcome;
} kSkills[] = {{Skills::Spark, "lost 100 0 0 energy 10"},
               {Skills::EmberFan, "lost 118 118 0"},
               {Skills::Arc, "lost 100 100 0"},
               {Skills::Beam, "lost 300 0 0 energy -50"},
               {Skills::FrostLob, "lost 100 100 0 slow 20"},
               {Skills::Undertow, "lost 100 100 0 held 20"},
               {Skills::HookRush, "lost 100 0 0"},
               {Skills::Sweep, "lost 100 100 0 moved 20000"},
               {Skills::StormSweep, "lost 100 100 0 moved 20000"},
               {Skills::TarPool, "lost 1000 1000 0 slow 65"},
               {Skills::LampCall, "lost 0 1120 0 lamp 99"},
               {Skills::Ward, "lost 0 0 0 shield 300"},
               {Skills::CoralWard, "lost 0 0 0 shield 300"},
               {Skills::Mend, "lost 0 0 0 healed 150"}};

TEST_F(GameSkillsTest, EachSkillHasItsExpectedOutcome) {
    for (const auto& [group, outcome] : kSkills) {
        skill = group;
        SetUp();
        EXPECT_EQ(Outcome(), outcome) << group;
        // Without any interruption, 125 frames must be enough for a cast to return all it took.
        EXPECT_EQ(PoolObjectsInUse(), 0) << group;
    }
}

TEST_F(GameSkillsTest, FreezingPerksAffectEnemiesButNotTheWall) {
    const std::vector<int32_t> gems(100, 7046);  // so many that every hit freezes
    for (const int group : {Skills::Spark, Skills::Ward, Skills::Mend}) {
        skill = group;
        SetUp();
        // Added after SetUp(), since perks belong to the running battle and a new one would start
        // without them.
        BattleEffect::AddBattleEffect(gems);
        EXPECT_TRUE(Cast(skill));
        bool isFrozen = false;
        for (int i = 0; i < 20; ++i) {
            Step();
            // Looks at both units in every frame, as a freeze may end before the loop does. Ward
            // and Mend must freeze neither the wall nor the Crumb.
            for (BattleActor* actor : {crumb, wall})
                isFrozen |= BuffsOf(*actor).IsHaveBuffId(Ids::Buffs::Frozen);
        }
        EXPECT_EQ(isFrozen, group == Skills::Spark) << group;
    }
}

TEST_F(GameSkillsTest, CleanUpWhenInterruptedAndActTheSameWithoutDisplay) {
    for (const auto& [group, outcome] : kSkills) {
        // The messages of CheckCleanup() only name the frame and the ending, so the trace adds the
        // skill.
        SCOPED_TRACE(group);
        skill = group;
        // A Small Lamp burns for 10 s, and a revived keeper lights another one.
        framesToCleanUp = group == Skills::LampCall ? 250 : 70;
        // Starts 30 battles for each of the 14 skills, plus the runs with and without display.
        CheckCleanup(10);
    }
}

}  // namespace
