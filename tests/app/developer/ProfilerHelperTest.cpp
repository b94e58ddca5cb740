/*
 * Saves profiler output from a simulated clock, so that the timings in the file can be predicted
 * exactly.
 */
#include "app/developer/ProfilerHelper.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "TemporaryFolder.h"
#include "engine/Engine.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

namespace {

// Moves the real-time clock forward by 250 ms during the late phase, which makes that phase look
// slow without any actual waiting.
class Slow : public engine::Component {
  public:
    void LateFrame() override { engine::Clock::SetRealTime(engine::Clock::RealTime() + 0.25); }
};

TEST(ProfilerHelperTest, WritesTheTimingsOfEachFrame) {
    const TemporaryFolder folder;
    engine::Start({.headless = true});
    engine::Classes::Get().Add<InternalBehaviour>("InternalBehaviour");
    engine::Classes::Get().Add<Slow>("Slow");
    engine::Clock::SetRealTime(0);
    engine::Object::Create("slow")->Add<Slow>();
    ProfilerHelper::SaveProfilerLogFile();
    // The second call must not produce a second file.
    ProfilerHelper::SaveProfilerLogFile();
    const auto files = [&folder] { return engine::Files::List(folder.Path()); };
    // The file appears only after enough frames, so the loop steps until it exists, with 60 frames
    // as the limit.
    for (int frame = 0; frame < 60 && files().empty(); ++frame) engine::Loop::Step(0.25f);
    ASSERT_EQ(files().size(), 1u);
    const std::string text = engine::Files::Read(folder / files().front()).value();
    EXPECT_EQ(std::ranges::count(text, '\n'), 21) << "a title, and 20 frames of half a second";
    // The 250 ms belong to the late phase alone; the neighbouring phases take no time on the
    // simulated clock.
    EXPECT_NE(text.find(" 0.000 250.000 0.000 "), std::string::npos) << text;
    engine::Loop::Reset();
    engine::Clock::Reset();
}

}  // namespace
