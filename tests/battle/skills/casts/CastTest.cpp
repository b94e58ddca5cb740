/*
 * Casts skills in a simulated battle and compares the units' health, the log and the object pools
 * with expected values. A typical case writes a skill graph, casts, and then steps the battle 100
 * ms at a time. Inside a graph, links such as {3, "mReachTargetOutput", 4} pass control, while
 * data passes through named variables: one node stores a unit, list or point under a name and a
 * later node reads it. Table rows take effect at the next SetUp, so cases that change them call it
 * again, whereas a graph can be written into a running scene.
 */
#include <gmock/gmock.h>

#include "battle/skills/CastScene.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/phases/SkillField.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/SkillFields.h"

namespace {

constexpr int kSpark = 11011, kLampCall = 17011;

using CastTest = CastScene;

// No node here sets 'target'; the cast itself provides it. Numbering starts at 3 because
// WriteGraph supplies the nodes before it and leads node 2 to node 3 without being given a link.
const char* const kHitTarget = "<HitNode ID='3'><f name='mHitName' val='target'/></HitNode>";
// The bullet stores what it reached as 'reached', and the hit node reads that name. The text has
// no link between the two, so it is used together with {{3, "mReachTargetOutput", 4}}, which
// starts node 4.
const char* const kBullet =
    "<BulletNode ID='3'><f name='mStartName' val='attacker'/><f name='mTargetName' val='target'/>"
    "<f name='mSpeed' val='100000'/><f name='mBTraceTarget' val='true'/>"
    "<f name='mReachOutputName' val='reached'/></BulletNode>"
    "<HitNode ID='4'><f name='mHitName' val='reached'/></HitNode>";

TEST_F(CastTest, HitsAtTheGraphsHitTimeAndReturnsPooledObjects) {
    WriteGraph("Glint", kHitTarget);
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_FALSE(Cast(kGlint));
    // Lists the time of each change and then the healths of crumb, neighbour and stray: one hit
    // takes 70 from crumb's 200.
    EXPECT_EQ(WatchHealth(20), "300: 130 200 200; ");
    EXPECT_EQ(PoolObjectsInUse(), 0);
}

/// This includes hits after the shield has ended.
TEST_F(CastTest, SpellShieldBlocksAllHitsOfOneCast) {
    ResSkillPhaseDescExport phase;
    phase.m_iResID = kGlint * 1000 + 10;
    phase.m_chIMMSpell = 1;
    phase.m_SkillEffects[0].m_chEffectType = static_cast<int8_t>(SkillEffectType::SET_HURT);
    phase.m_SkillEffects[0].m_chDamageType = static_cast<int8_t>(SkillDmgType::SKILLDMGTYPE_PHY);
    phase.m_SkillEffects[0].m_iDamageAdd = 5000;
    rows.Write<ResSkillPhaseDescExport>({phase});
    // One cast hits twice, since node 2 starts both the hit in node 3 and the delay in node 4,
    // which leads to node 5.
    WriteGraph("Glint",
               std::string(kHitTarget) +
                   "<DelayNode ID='4'><f name='mDelayTime' val='200'/></DelayNode>"
                   "<HitNode ID='5'><f name='mHitName' val='target'/></HitNode>",
               {{2, "mOutputHit", 4}, {4, "mOutput", 5}});
    SetUp();
    const auto shield = [this](bool isOn) {
        BuffsOf(*crumb).SetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_SPELLSHIELD, isOn);
    };
    shield(true);
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(WatchHealth(3), "");
    // The second hit falls after this line and must still do nothing, so the block has to hold for
    // the cast as a whole, not for the moment of each hit.
    shield(false);
    EXPECT_EQ(WatchHealth(20), "");
    // A new cast is not covered by the earlier block: 200 - 35 = 165, then 130.
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(WatchHealth(20), "300: 165 200 200; 400: 130 200 200; ");
}

TEST_F(CastTest, ABulletHitsWhenItArrives) {
    WriteGraph("Glint", kBullet, {{3, "mReachTargetOutput", 4}});
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_EQ(WatchHealth(30), "700: 130 200 200; ");
    EXPECT_EQ(PoolObjectsInUse(), 0);
}

TEST_F(CastTest, StoppedCastDoesNotHit) {
    WriteGraph("Glint", kBullet, {{3, "mReachTargetOutput", 4}});
    ASSERT_TRUE(Cast(kGlint));
    // After 400 ms the bullet is under way, between the hit time of 300 and its arrival at 700.
    // Stopping the cast has to end the bullet too, or the watch would show a hit.
    Step(4);
    Skill(kGlint)->StopSkill();
    EXPECT_EQ(WatchHealth(10), "");
    EXPECT_EQ(PoolObjectsInUse(), 0);
}

TEST_F(CastTest, WaitingCastKeepsItsTimerAndCanBeFinishedByTarget) {
    WriteGraph("Glint", kHitTarget);
    ASSERT_TRUE(Cast(kGlint));
    Step(9);  // the attack is over, the hit still displayed
    EXPECT_THAT(State(), testing::HasSubstr("mTimeCounter = 700\n"));
    // The count above 0 after this call matters as much as the 0 after the next: it proves that
    // the cast had not simply run out by then.
    battle->GetSkillMgr()->FinishCastsAt(neighbour);
    Step(3);
    EXPECT_NE(PoolObjectsInUse(), 0) << "the cast does not target the neighbour";
    battle->GetSkillMgr()->FinishCastsAt(crumb);
    Step(3);
    EXPECT_EQ(PoolObjectsInUse(), 0);
}

TEST_F(CastTest, UnreadableGraphIsLoggedAndSkillCanBeCastAgain) {
    // Cast reports success even with an empty file; the failure shows up in the log, with the path
    // in lower case.
    rows.WriteAsset("Assets/Res/data/Skill/Glint.xml", "");
    ASSERT_TRUE(Cast(kGlint));
    Step(3);
    EXPECT_EQ(PoolObjectsInUse(), 0);
    EXPECT_THAT(log.Text(), testing::HasSubstr("skill/glint.xml"));
    Step(10);
    EXPECT_TRUE(Cast(kGlint));
}

TEST_F(CastTest, SkillLevelsUpAndCanBeRemovedDuringItsCast) {
    WriteGraph("Spark", kHitTarget);
    BattleActorSkillMgr& skills = SkillsOf(*lamp);
    // A skill ID is the group ID times 100 plus the level, here 1101101. Levelling up takes the
    // current ID and leads to 1101102, which the removal below then names.
    ASSERT_TRUE(skills.AddSkillByEvent(kSpark * 100 + 1, SkillType::SKILLTYPE_AUTO));
    EXPECT_EQ(Skill(kSpark)->GetSkillLevel(), 1);
    skills.OnSkillLevelUp(kSpark * 100 + 1);
    EXPECT_EQ(Skill(kSpark)->GetSkillLevel(), 2);

    ASSERT_TRUE(Cast(kSpark));
    skills.RemoveSkillByEvent(kSpark * 100 + 2, SkillType::SKILLTYPE_AUTO);
    EXPECT_EQ(Skill(kSpark), nullptr);
    Step(20);
    EXPECT_EQ(PoolObjectsInUse(), 0);
}

TEST_F(CastTest, CastsAgainWhenChargesAndCooldownAllow) {
    WriteGraph("LampCall", kHitTarget);
    Learn(kLampCall);
    MakePermanent(*lamp);  // it would burn out after 10 s
    std::string times;
    // Tries a cast before each of 300 steps. The first two succeed 1 s apart, then one succeeds
    // every 12 s; the next would be due at 36000, after the loop has ended.
    for (const int start = battle->GetBattleAccuTime(); battle->GetBattleAccuTime() < start + 30000;
         Step())
        if (Cast(kLampCall)) times += std::to_string(battle->GetBattleAccuTime() - start) + " ";
    // The AI runs before cooldowns are updated, so it casts one frame later.
    EXPECT_EQ(times, "0 1000 12000 24000 ");
}

TEST_F(CastTest, FieldDamagesUnitsInsideAtEachCheck) {
    ResMobaSkillFieldExport field;
    field.m_iSkillFieldID = 5;
    field.m_iTimeLength = 1000;
    field.m_iCheckPeriod = 500;
    field.m_iTargetType = static_cast<int>(SkillTargetType::SKILL_TARGETTYPE_ALLENEMY);
    field.m_chSkillFieldType = static_cast<int8_t>(SkillFieldType::SKILLFIELD_TYPE_COMMON_FIELD);
    field.m_ShapeParam[0] = 20000;
    // The field runs the skill's phase on the units inside, so the WritePhase call further down
    // changes the field's damage.
    field.m_TriggerEffects[0].m_chSkillFieldParamType =
        static_cast<int8_t>(SkillFieldParamType::SKILLFIELD_PARAM_TYPE_SKILL_PHASE);
    rows.Write<ResMobaSkillFieldExport>({field});
    // SetUp comes first so that each call loads the rows written so far and starts with full
    // health. The result is read before any step and shows the check made at creation.
    const auto lay = [this] {
        SetUp();
        battle->GetSkillMgr()->CreateSkillField(battle, lamp, Skill(kGlint)->GetSkillDataCopy(), 5,
                                                PositionOf(*crumb), nullptr, -1);
        return Healths();
    };
    EXPECT_EQ(lay(), " 130 130 200");
    // Just one more check does damage, 130 - 70 = 60; none follows when the 1000 ms are over.
    EXPECT_EQ(WatchHealth(20), "600: 60 60 200; ");
    EXPECT_EQ(PoolObjectsInUse(), 0);
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 20000, 5000, 1);
    EXPECT_EQ(lay(), " 165 200 200");
}

TEST_F(CastTest, HitOnEmptyGroundCanCreateAField) {
    constexpr int kField = 5;
    ResMobaSkillFieldExport field;
    field.m_iSkillFieldID = kField;
    field.m_iTimeLength = 1000;
    field.m_chSkillFieldType = static_cast<int8_t>(SkillFieldType::SKILLFIELD_TYPE_COMMON_FIELD);
    rows.Write<ResMobaSkillFieldExport>({field});
    ResSkillPhaseDescExport phase;
    phase.m_iResID = kGlint * 1000 + 10;
    phase.m_SkillEffects[0].m_chEffectType = static_cast<int8_t>(SkillEffectType::SKILL_ADDFIELD);
    phase.m_SkillEffects[0].m_ExtParam[0] = kField;
    rows.Write<ResSkillPhaseDescExport>({phase});
    WriteGraph(
        "Glint",
        "<ActorFaceDirSeekPointNode ID='3'><f name='m_InParam' val='attacker'/>"
        "<f name='m_OutPointParamName' val='place'/><f name='m_SeekLength' val='30000'/>"
        "</ActorFaceDirSeekPointNode><HitNode ID='4'><f name='mHitName' val='place'/></HitNode>",
        {{3, "mOutput", 4}});
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    // Four steps go past the hit at 300 but stay within the field's 1000 ms, so it is still in the
    // list.
    Step(4);
    const TList<SkillField*>& fields = battle->GetSkillMgr()->GetActiveSkillField();
    ASSERT_EQ(fields.Count(), 1);
    EXPECT_EQ(fields[0]->GetStartPos(), LogicVector3(0, 0, 30000));
}

TEST_F(CastTest, RangeSearchFindsAllInAreaUpToTheTargetLimit) {
    WriteGraph("Glint",
               "<RangeSearchNode ID='3'><f name='mOutListName' val='found'/></RangeSearchNode>"
               "<HitNode ID='4'><f name='mHitName' val='found'/></HitNode>",
               {{3, "mOutput", 4}});
    // A limit of 0 means no limit: it hits the same two units as 2, while 1 hits crumb alone.
    for (const int most : {0, 1, 2}) {
        WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 60000, 5000, most);
        SetUp();
        ASSERT_TRUE(Cast(kGlint));
        EXPECT_EQ(WatchHealth(10), most == 1 ? "300: 165 200 200; " : "300: 165 165 200; ");
    }
}

TEST_F(CastTest, BulletPiercesBouncesAndJumpsBetweenTargets) {
    // Puts the other two units behind crumb in the line of flight; the SetUp inside shoot()
    // applies the positions.
    neighbourPos = {0, 0, 65000};
    strayPos = {0, 0, 80000};
    // The name 'next' belongs to mMainHitOutput and node 4, 'struck' to mRealTimeSearchHitOutput
    // and node 5. The pairs must stay matched, or a hit node would read the other path's variable.
    const auto shoot = [this](SkillPointAreaType area, int size, const std::string& keys) {
        WritePhase(area, size);
        WriteGraph(
            "Glint",
            "<BulletNode ID='3'><f name='mStartName' val='attacker'/>"
            "<f name='mTargetName' val='target'/><f name='mSpeed' val='100000'/>"
            "<f name='mHitOutputName' val='struck'/><f name='mFirstHitOutPutName' val='next'/>" +
                keys +
                "</BulletNode><HitNode ID='4'><f name='mHitName' val='next'/></HitNode>"
                "<HitNode ID='5'><f name='mHitName' val='struck'/></HitNode>",
            {{3, "mMainHitOutput", 4}, {3, "mRealTimeSearchHitOutput", 5}});
        SetUp();
        Cast(kGlint);
        const std::string changes = WatchHealth(50);
        EXPECT_EQ(PoolObjectsInUse(), 0);
        return changes;
    };
    // Reaching the target uses up one of the three pierces.
    EXPECT_EQ(shoot(SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE, 5000,
                    "<f name='mBPenetration' val='true'/><f name='mPenetrationBaseCount' val='3'/>"
                    "<f name='mBNodeActorUnique' val='true'/>"),
              "800: 165 200 200; 900: 165 165 200; ");
    const std::string jumps =
        "<f name='mBTraceTarget' val='true'/><f name='mBCatapult' val='true'/>"
        "<f name='mBaseCatapultCount' val='1'/>";
    EXPECT_EQ(shoot(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 18000, jumps),
              "700: 165 200 200; 800: 165 165 200; ");
    // With a phase that the skill does not have, it finds no further target.
    EXPECT_EQ(shoot(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 18000,
                    jumps + "<f name='mSerachPhase' val='7'/>"),
              "700: 165 200 200; ");
    const std::string through =
        "<f name='mBPenetration' val='true'/><f name='mPenetrationBaseCount' val='9'/>"
        "<f name='mBNodeActorUnique' val='true'/>";
    // It only flies on past its target if it has not reached its maximum distance.
    EXPECT_EQ(shoot(SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE, 5000,
                    through + "<f name='mFlyMaxDis' val='50000'/>"),
              "");
    // After it bounces back at 10 m, it can hit them again.
    const std::string back =
        "<f name='mBRebound' val='true'/><f name='mReboundBaseCount' val='1'/>";
    // The far edge lies at 10000 + 180000 / 2 = 100000, the 10 m named above, beyond all three
    // units. The settings also apply to the last shot.
    params.stSceneParams.iScreenWidth = 200000;
    params.stSceneParams.iScreenHight = 180000;
    params.stSceneParams.stScreenCenter.z = 10000;
    // On the way back the units are met in reverse order, stray at 1600, neighbour at 1800 and
    // crumb at 1900, and each loses another 35.
    EXPECT_EQ(shoot(SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE, 5000, through + back),
              "800: 165 200 200; 900: 165 165 200; 1000: 165 165 165; 1600: 165 165 130; "
              "1800: 165 130 130; 1900: 130 130 130; ");
    EXPECT_EQ(shoot(SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE, 5000,
                    through + back + "<f name='mBActorUnique' val='true'/>"),
              "800: 165 200 200; 900: 165 165 200; 1000: 165 165 165; ")
        << "no second hit if a cast hits each unit once";
}

TEST_F(CastTest, RepeatedCastsAreDeterministic) {
    WriteGraph("Glint", kBullet, {{3, "mReachTargetOutput", 4}});
    EXPECT_EQ(CompareRuns(30,
                          [&](int) {
                              // Each run places the units and casts by itself, from the same
                              // starting point; an empty result means that the runs did not
                              // differ.
                              StepToStart();
                              PutAll();
                              Cast(kGlint);
                          }),
              "");
}

}  // namespace
