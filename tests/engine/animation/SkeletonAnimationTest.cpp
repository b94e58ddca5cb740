/*
 * Plays named clips on a SkeletonAnimation and records which of them report completion. The
 * completion handler itself starts the looping "idle", as a game would, so playing a clip from
 * within the handler must work.
 */
#include "engine/animation/SkeletonAnimation.h"

#include "AnimationScene.h"
#include "engine/drawing/SpriteRenderer.h"

namespace engine {
namespace {

class SkeletonTest : public AnimationScene {
  protected:
    SkeletonTest() {
        m_Skeleton->clips = {MakeClip("idle", "pos.x", "0:1 1:1"),
                             MakeClip("run", "pos.x", "0:0 0.5:10"),
                             MakeClip("attack01", "pos.x", "0:0 0.5:20")};
        m_Skeleton->onComplete.Add([this](const std::string& name) {
            m_Completed += name + " ";
            m_Skeleton->Play("idle", true);
        });
    }
    // The base class has created m_Object by the time this initialiser runs, and the constructor
    // body can already use the component.
    SkeletonAnimation* m_Skeleton = m_Object->Add<SkeletonAnimation>();
    std::string m_Completed;
};

TEST_F(SkeletonTest, ReportsCompletionOnlyForNonLoopingAnimations) {
    EXPECT_EQ(m_Skeleton->Duration("run"), 0.5f);
    EXPECT_EQ(m_Skeleton->Duration("fly"), 0);
    m_Skeleton->Play("run", true);
    Frames(17);
    EXPECT_EQ(m_Completed, "");
    m_Skeleton->timeScale = 0.5f;
    m_Skeleton->Play("attack01", false);
    // At half speed nine frames of 0.1 s make 0.45 s of the clip: 20 * 0.45 / 0.5 = 18, just
    // before its end.
    Frames(9);
    EXPECT_NEAR(X(), 18, 1e-3f);
    EXPECT_EQ(m_Completed, "");
    Frames(30);
    EXPECT_EQ(m_Completed, "attack01 ");
    EXPECT_EQ(m_Skeleton->Current(), "idle");
}

TEST_F(SkeletonTest, SkippingShowsLastPoseAndReportsCompletionNextFrame) {
    m_Skeleton->unscaled = true;
    Clock::SetTimeScale(0);
    m_Skeleton->Play("attack01", false);
    // Goes far beyond the clip's 0.5 s. The last pose shows at once, but the handler waits for the
    // next frame, which comes through despite the paused clock.
    m_Skeleton->Advance(10);
    EXPECT_EQ(X(), 20);
    EXPECT_EQ(m_Completed, "");
    Frames(1);
    EXPECT_EQ(m_Completed, "attack01 ");
}

}  // namespace
}  // namespace engine
