/*
 * Checks sounds without a device: a bank of events is loaded from JSON, and a sound's state
 * follows from the clock, which the tests move by hand.
 */
#include "engine/device/Audio.h"

#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine_core/Clock.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class AudioTest : public testing::Test {
  protected:
    AudioTest() {
        Start({.headless = true});
        Clock::SetRealTime(100);
    }
    ~AudioTest() override { Clock::Reset(); }
};

TEST_F(AudioTest, SoundsPlayForTheirDurationInRealTime) {
    ASSERT_TRUE(Audio::LoadBank(R"({"event:/a": {"seconds": 1.5, "file": "a.ogg"},
                                    "event:/b": {"seconds": 1, "loop": true}})"));
    const auto hit = Audio::Create("event:/a");
    auto music = Audio::Create("event:/b");
    EXPECT_EQ(hit->State(), SoundState::Stopped);
    music->Start();
    hit->Start();
    // Stops game time, which must not hold up the sounds.
    Clock::SetTimeScale(0);
    Clock::BeginFrame(1.49);
    EXPECT_EQ(hit->State(), SoundState::Playing);
    EXPECT_THAT(Audio::Playing(), ElementsAre("event:/b", "event:/a"));
    // Completes the 1.5 seconds of the hit. The music is longer than its 1 second already and goes
    // on, as it loops.
    Clock::BeginFrame(0.01);
    EXPECT_EQ(hit->State(), SoundState::Stopped);
    EXPECT_THAT(Audio::Playing(), ElementsAre("event:/b"));

    hit->Start();
    EXPECT_EQ(hit->State(), SoundState::Playing);
    hit->Stop();
    EXPECT_EQ(hit->State(), SoundState::Stopped);
    // Destroying a sound also stops it.
    music.reset();
    EXPECT_THAT(Audio::Playing(), IsEmpty());
}

TEST_F(AudioTest, RejectsDamagedBanks) {
    // The last bank has a valid first event. It must not remain either, as Create shows below.
    for (const char* bank : {"", "RIFF\1\2", "[]", R"({"event:/c": {}})", R"({"event:/c": 1})",
                             R"({"event:/c": {"seconds": 1}, "event:/d": {"seconds": "2"}})"})
        EXPECT_FALSE(Audio::LoadBank(bank)) << bank;
    EXPECT_FALSE(Audio::Create("event:/c"));
}

}  // namespace
}  // namespace engine
