#include "battle/skills/CastScene.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/flow/NodeKinds.h"
#include "battle/skills/nodes/GraphNodes.h"

namespace {

struct EveryKindTest : CastScene {};

/// A graph may leave out any key: then speeds, counts and times are 0, and names are empty.
TEST_F(EveryKindTest, RunsInACastThatTellsItNothing) {
    for (const std::string aim : {"", "target"}) {
        std::string keys;
        for (const char* name : {"mVarName", "mInputName", "mFirstName", "mStartInputName",
                                 "mFlyTargetName", "m_InParam", "mTargetName", "mHitName",
                                 "graphicObjParent", "graphicObjParentTo", "mOutOneName"})
            if (!aim.empty()) keys += Key(name, aim);
#define NAME(Node, type) #Node,
        for (const std::string kind : {NODE_KINDS(NAME)}) {
#undef NAME
            if (kind == "StartNode") continue;
            Graph("Glint", Node(kind, 3, keys));
            SetUp();
            ASSERT_TRUE(Cast(kGlint));
            Step(15);
            Skill(kGlint)->StopSkill();
            Step(2);
            EXPECT_EQ(battle->GetSkillMgr()->GetActiveSkillRunTime().Count(), 0) << kind << aim;
            EXPECT_FALSE(lamp->IsInSkill()) << kind << aim;
        }
    }
}

}  // namespace
