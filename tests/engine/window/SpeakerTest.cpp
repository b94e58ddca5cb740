#include "engine/window/Speaker.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/assets/Content.h"

namespace engine {
namespace {

/// A hundredth of a second of silence.
std::string WavFile() {
    constexpr uint32_t kBytes = 882;
    const auto number = [](uint32_t value, int bytes) {
        std::string text;
        for (int i = 0; i < bytes; ++i) text += static_cast<char>(value >> (8 * i) & 255);
        return text;
    };
    return "RIFF" + number(36 + kBytes, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) +
           number(1, 2) + number(44100, 4) + number(88200, 4) + number(2, 2) + number(16, 2) +
           "data" + number(kBytes, 4) + std::string(kBytes, '\0');
}

TEST(Speaker, PlaysFilesWhileThereIsADeviceAndKeepsQuietOtherwise) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Content content;
    content.Add("good.wav", WavFile());
    content.Add("damaged.wav", "RIFF");
    EXPECT_EQ(Speaker::Play("good.wav"), 0);
    ASSERT_TRUE(Speaker::Open());
    const int first = Speaker::Play("good.wav"), second = Speaker::Play("good.wav", 0, true);
    EXPECT_GT(first, 0);
    EXPECT_GT(second, first);
    EXPECT_EQ(Speaker::Play("damaged.wav"), 0);
    EXPECT_EQ(Speaker::Play("missing.wav"), 0);
    Speaker::Stop(second);
    Speaker::Close();
    EXPECT_EQ(Speaker::Play("good.wav"), 0);
}

}  // namespace
}  // namespace engine
