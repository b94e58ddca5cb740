/*
 * Checks that bonuses on the caster's attributes raise the parameters of skill nodes. For counts,
 * speeds, durations and sizes it casts twice: once with the raised value written into the node,
 * once with the plain value and keys that tie it to the bonus. NodeStates records the node's state
 * through 12 frames of each cast, and both records must be equal. The search radius is tested by
 * its effect instead, through the health of the units around the target.
 */
#include "battle/core/Battle.h"
#include "battle/skills/CastScene.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/BaseNode.h"
#include "battle/skills/flow/SkillRunTimeFlow.h"
#include "battle/skills/nodes/GraphNodes.h"

namespace {

/// Tests how attributes of the caster's skills improve nodes.
struct NodeGrowthTest : CastScene {
    // Has to be the same kind that AttributeKeys writes as text, or the nodes would look for a
    // bonus under another label.
    static constexpr auto kKind = SkillDescType::SKILL_DESCATTRTYPE_FIREBALL;

    void AddBonus(ResSkillAttrType attribute, int value, ATTRADDTYPE addType) {
        AttrsOf(*lamp).AttrOpeAdd(kKind, attribute, value, addType);
    }
    // The stem is the start of both key names: mSpeedSkill gives mSpeedSkillLabelType and
    // mSpeedSkillAttrType. Which stem belongs to a parameter differs from node to node.
    static std::string AttributeKeys(const std::string& stem, const std::string& attribute) {
        return Key(stem + "LabelType", "SKILL_DESCATTRTYPE_FIREBALL") +
               Key(stem + "AttrType", attribute);
    }
    /// Returns everything that happens to node 4, which gets a path to the Crumb. The lamp's skills
    /// have a bonus of 10000 to one attribute.
    std::string NodeStates(const std::string& kind, const std::string& keys, ATTRADDTYPE addType) {
        // Node 3 runs first and its output starts node 4, the one under test.
        WriteGraph("Glint",
                   Node("AllocSerialFlyNode", 3, Key("mTarget", "target")) + Node(kind, 4, keys),
                   {{3, "mOutput", 4}});
        SetUp();
        AddBonus(ResSkillAttrType::EN_SKILLATTR_SKILL_ATTRACTION, 10000, addType);
        EXPECT_TRUE(Cast(kGlint));
        // One text collects all frames. A node that has ended is no longer in the active list and
        // adds nothing, so a different lifetime shows as well as a different value.
        MOBA::StateText life;
        for (int frame = 0; frame < 12; ++frame) {
            Step();
            for (const SkillRuntime* cast : battle->GetSkillMgr()->GetActiveSkillRunTime())
                for (const BaseNode* node : cast->GetRunTimeFlow()->GetActiveNodeList())
                    if (node->GetNodeId() == 4) node->State(life);
        }
        return life.Value();
    }
};

/// A bonus of 10000 adds 1 to counts and 10 s to durations, and doubles everything else.
TEST_F(NodeGrowthTest, SkillAttributesIncreaseNodeParameters) {
    constexpr auto kSum = ATTRADDTYPE::ATTRADD_UPADD, kRatio = ATTRADDTYPE::ATTRADD_UPADDMUL;
    // The kinds take their start and target under different key names. This one string sets them
    // all, so that each row of the table needs only what is special to it.
    std::string aims;
    for (const char* name : {"mStartName", "mInputStartName", "mInputDirStartName"})
        aims += Key(name, "attacker");
    for (const char* name : {"mTargetName", "mInputName", "mInputDirEndName", "mSName", "mTarget"})
        aims += Key(name, "target");
    aims += Key("mFlyInfoName", "flyInfo") + Key("mSegmentLength", 50000) +
            Key("mFirstSpeed", 100000) + Key("mFlyMaxDistance", 90000) +
            Key("m_ScatterMode", "Serch_Target");
    params.stSceneParams.iScreenWidth = 200000;
    params.stSceneParams.iScreenHight = 200000;
    // The last two members have defaults, so most rows leave them out. The black hole's duration
    // needs an empty string for keys to reach addType. There the bonus of 10000 works as a ratio
    // and turns 400 into 800, while as a sum it turns the other durations of 400 into 10400.
    const struct {
        const char *kind, *value, *attribute;
        int plain, raised;
        std::string keys{};
        ATTRADDTYPE addType = kSum;
    } cases[] = {
        {"BulletNode", "mSpeed", "mSpeedSkill", 40000, 80000},
        {"BulletNode", "mPenetrationBaseCount", "mPenetrationSkill", 1, 2,
         Key("mBPenetration", "true")},
        {"BulletNode", "mReboundBaseCount", "mReboundSkill", 1, 2, Key("mBRebound", "true")},
        {"BulletNode", "mBaseCatapultCount", "mCatapultSkill", 1, 2, Key("mBCatapult", "true")},
        {"FlySearchNode", "mFlypeed", "mSpeedSkill", 40000, 80000},
        {"FlySearchNode", "mBasePenetrationCount", "mSkill", 1, 2, Key("bPenetrate", "true")},
        {"AllocSerialFlyNode", "mCount", "mSkill", 2, 3},
        {"MultiSegmentFlyNode", "mBaseSegmentCount", "mSkill", 2, 3},
        {"RangeSearchNode", "mBaseCnt", "mSkill", 2, 3,
         Key("mBDynamicTrajectory", "true") + Key("mOutputOneInterval", 500)},
        {"ScatterAttackNode", "m_ScatterBaseNum", "mSkill", 2, 3},
        {"ScatterAttackNode", "mDuration", "mSkillDuration", 400, 10400},
        {"BlackHoleNode", "mDuration", "mSkillDuration", 400, 800, "", kRatio},
        {"BlackHoleNode", "mMoveSpeed", "mSkillMoveSpeed", 10000, 20000},
        {"BlackHoleNode", "mAttackRadius", "mSkillAttackRadius", 7000, 14000},
        {"BlackHoleNode", "mAttractionStrength", "mSkillAttraction", 9000, 18000},
        {"MultiSegmentLaserNode", "mDuration", "mSkillDuration", 400, 10400},
        {"MultiSegmentLaserNode", "mWidth", "mSkillWidth", 5000, 10000},
        {"MultiSegmentLaserNode", "mRefractedCount", "mSkillRefracted", 1, 2},
        {"MultiSegmentLaserNode", "mBaseCount", "mSkill", 1, 2},
    };
    for (const auto& [kind, value, attribute, plain, raised, keys, addType] : cases) {
        const std::string grown = AttributeKeys(attribute, "EN_SKILLATTR_SKILL_ATTRACTION");
        // This cast has the bonus too, but no keys that refer to it, so the raised value is used
        // as written.
        const std::string life = NodeStates(kind, aims + keys + Key(value, raised), addType);
        // If node 4 never became active, both texts would be empty and the comparison below would
        // pass without testing anything.
        EXPECT_NE(life, "") << kind;
        EXPECT_EQ(NodeStates(kind, aims + keys + grown + Key(value, plain), addType), life)
            << kind << " " << value;
    }
}

/// The radius grows from 0.6 m to reach the neighbour, 1 m beside the Crumb. The attribute for
/// explosions only applies to the last two.
TEST_F(NodeGrowthTest, SkillAttributesEnlargeTheSearchRadius) {
    // Doubling takes the radius from 6000 to 12000, past the neighbour at 10000. The first row is
    // the counter-check: with the general attribute, a bonus for explosions alone must strike
    // nobody.
    for (const auto& [attribute, own, ofExplosions, struck] :
         {std::tuple("EN_SKILLATTR_SKILL_ATTRACTION", 0, 10000, ""),
          {"EN_SKILLATTR_SKILL_ATTRACTION", 10000, 0, "300: 200 165 200; "},
          {"EN_SKILLATTR_SKILL_BULLET_EXPLOSION_RADIUS", 0, 10000, "300: 200 165 200; "},
          {"EN_SKILLATTR_SKILL_SCATTER_BULLET_EXPLOSION_RADIUS", 0, 10000, "300: 200 165 200; "}}) {
        WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 6000);
        WriteGraph("Glint",
                   Node("RangeSearchNode", 3,
                        Key("mCenterPosName", "target") + Key("mTargetRadius", "false") +
                            Key("mOutOneName", "one") + AttributeKeys("mRangeSkill", attribute)) +
                       Node("HitNode", 4, Key("mHitName", "one")),
                   {{3, "mOutputOne", 4}});
        SetUp();
        // Only one of the two bonuses is above zero in a row, so a hit shows which of them the
        // node used.
        AddBonus(ResSkillAttrType::EN_SKILLATTR_SKILL_ATTRACTION, own, ATTRADDTYPE::ATTRADD_UPADD);
        AttrsOf(*lamp).AttrOpeAdd(ResAttrType::EN_ATTR_EXPLOSION_RANGE_ADD, ofExplosions,
                                  ATTRADDTYPE::ATTRADD_BASE);
        ASSERT_TRUE(Cast(kGlint));
        // The neighbour is struck in the third frame. The Crumb, the centre of the search, keeps
        // its 200.
        EXPECT_EQ(WatchHealth(10), struck) << attribute;
    }
}

}  // namespace
