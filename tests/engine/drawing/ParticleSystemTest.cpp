/*
 * Steps the loop by hand with fixed times, so that particle counts, ages and trail points can be
 * worked out exactly and compared. The particle tests share a fixture with one system on its own
 * object; the trail test builds its own object and moves it between steps.
 */
#include "engine/drawing/ParticleSystem.h"

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/drawing/TrailRenderer.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

class ParticleSystemTest : public testing::Test {
  protected:
    static void SetUpTestSuite() { Start({.headless = true}); }
    void TearDown() override { Loop::Reset(); }

    Object* m_Object = Object::Create("effect");
    ParticleSystem* m_System = m_Object->Add<ParticleSystem>();
};

TEST_F(ParticleSystemTest, EmitsUpToMaximumAndRestartsWhenReactivated) {
    m_System->rate = 10;
    m_System->bursts = {{0, 5}, {0.5f, 20}};
    m_System->maximum = 25;
    Loop::Step(0.1f);
    // The burst at time 0 gives 5 and the rate adds 10 * 0.1 = 1.
    EXPECT_EQ(m_System->ParticleCount(), 6);
    Loop::Run(0.6f);
    // By 0.7 s, 5 + 20 + 7 = 32 particles would have been emitted, so the maximum cuts in.
    EXPECT_EQ(m_System->ParticleCount(), 25);

    m_Object->SetActive(false);
    m_System->bursts[0].count = 1;
    m_System->emission = false;
    m_Object->SetActive(true);
    EXPECT_EQ(m_System->ParticleCount(), 0);
    // Time passes the burst at 0 while emission is off, so that burst is lost. Otherwise the last
    // count would be 2.
    Loop::Step(0.1f);
    EXPECT_EQ(m_System->ParticleCount(), 0);
    m_System->emission = true;
    Loop::Step(0.1f);
    EXPECT_EQ(m_System->ParticleCount(), 1);  // the burst is over
}

TEST_F(ParticleSystemTest, SpreadsABurstEvenlyOverACircle) {
    m_System->shape = EmitterShape::Circle;
    m_System->rate = 0;
    m_System->speedVariation = 0;
    m_System->bursts = {{0, 16}};
    Loop::Step(0.1f);
    Vec3 sum;
    for (const auto& particle : m_System->Particles()) sum += particle.velocity;
    EXPECT_EQ(m_System->ParticleCount(), 16);
    // Velocities at equal angles cancel out, but only if their speeds are equal, hence no
    // variation.
    EXPECT_NEAR(sum.SquaredLength(), 0, 1e-6f);
}

TEST_F(ParticleSystemTest, SimulateStopsAutomaticUpdatesUntilPlay) {
    auto* below = Object::Create("below", m_Object)->Add<ParticleSystem>();
    const auto ageAfterAFrame = [&] {
        Loop::Step(0.1f);
        return below->Particles().at(0).age;
    };
    for (ParticleSystem* system : {m_System, below}) {
        system->rate = 0;
        system->bursts = {{0, 1}};
    }
    Loop::Step(0.1f);
    const float age = below->Particles().at(0).age;
    m_System->Simulate(1);
    // The parent's call also advances the child by 1 and pauses it, so the following frame adds
    // nothing.
    EXPECT_NEAR(ageAfterAFrame(), age + 1, 1e-4f);
    below->Play();
    EXPECT_NEAR(ageAfterAFrame(), age + 1.1f, 1e-4f);
    m_System->Simulate(2, true, true);
    // The restart makes the age 2; going on from the earlier state would give more than 3.
    EXPECT_NEAR(ageAfterAFrame(), 2, 0.05f);
}

TEST_F(ParticleSystemTest, StopsEmittingAfterDurationButKeepsLiveParticles) {
    m_System->loop = false;
    m_System->duration = 0.5f;
    m_System->lifetime = 1;
    Loop::Run(0.6f);
    EXPECT_FALSE(m_System->IsPlaying());
    // Emission ends at 0.5 s: 10 * 0.5 = 5, with the default rate.
    EXPECT_EQ(m_System->ParticleCount(), 5);
    Loop::Run(1);
    EXPECT_EQ(m_System->ParticleCount(), 0);
}

TEST(TrailRenderer, KeepsOnlyRecentPointsUntilCleared) {
    Object* object = Object::Create("comet");
    auto* trail = object->Add<TrailRenderer>();
    trail->time = 0.45f;
    const auto fly = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            object->SetPosition(object->Position() + Vec3(1, 0, 0));
            Loop::Step(0.1f);
        }
    };
    fly(20);
    // Points aged 0, 0.1, 0.2, 0.3 and 0.4 are within 0.45.
    EXPECT_EQ(trail->PointCount(), 5);
    trail->Clear();
    object->SetPosition({100, 0, 0});
    fly(2);
    // The first step after clearing records x = 101. A point left from before would lie at 20 or
    // less.
    EXPECT_EQ(trail->WorldBounds().Min().x, 101 - 0.5f);
    trail->time = 0;
    fly(1);
    EXPECT_EQ(trail->PointCount(), 0);
}

}  // namespace
}  // namespace engine
