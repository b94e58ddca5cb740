/*
 * Plays a generated tone and checks the samples that come out. SDL's disk driver stands in for a
 * loudspeaker and writes the sound to a file, which Sounds() reads again and again until the
 * expected value turns up. The tone holds one constant value, so its volume can be told from any
 * single sample.
 */
#include "engine/window/SoundOutput.h"

#include <gtest/gtest.h>
#include <stdlib.h>

#include <algorithm>
#include <cstring>
#include <thread>

#include "TemporaryFolder.h"
#include "engine/core/TextAssets.h"

namespace engine {
namespace {

constexpr int kLoudest = 8000;

/// Half a second that stays at one value; the mixer passes it on as it is.
std::string Wave() {
    // At 2 bytes a sample, one second takes 48000 * 2 * 2 = 192000 bytes, so 96000 are half a
    // second.
    const uint32_t rate = 48000, channels = 2, bytes = rate * channels;
    const auto text = [](uint32_t number, size_t size) {
        return std::string(reinterpret_cast<const char*>(&number), size);
    };
    std::string wave = "RIFF" + text(36 + bytes, 4) + "WAVEfmt " + text(16, 4) + text(1, 2) +
                       text(channels, 2) + text(rate, 4) + text(rate * channels * 2, 4) +
                       text(channels * 2, 2) + text(16, 2) + "data" + text(bytes, 4);
    for (uint32_t i = 0; i < bytes / 2; ++i) wave += text(kLoudest, 2);
    return wave;
}

/// What has come out of the loudspeaker, once it holds that value.
bool Sounds(const std::string& recording, int16_t value) {
    const auto giveUp = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (std::chrono::steady_clock::now() < giveUp) {
        const std::string bytes = Files::Read(recording).value_or("");
        // An odd byte at the end, from a sample that is still being written, is dropped.
        std::vector<int16_t> samples(bytes.size() / 2);
        if (!samples.empty()) std::memcpy(samples.data(), bytes.data(), samples.size() * 2);
        if (std::find(samples.begin(), samples.end(), value) != samples.end()) return true;
        std::this_thread::yield();
    }
    return false;
}

TEST(SoundOutputTest, PlaysFilesAtTheirVolume) {
    const TemporaryFolder folder;
    const std::string recording = folder / "recording";
    // SDL reads these variables when it opens the device, so they are set before the first sound.
    setenv("SDL_AUDIODRIVER", "disk", 1);  // writes the samples to a file
    setenv("SDL_DISKAUDIOFILE", recording.c_str(), 1);
    TextAssets::SetRoots({folder.Path()});
    Files::Write(folder / "tone.wav", Wave());
    Files::Write(folder / "damaged.wav", "RIFF");

    EXPECT_EQ(SoundOutput::Play("missing.wav", 1, false), 0);
    EXPECT_EQ(SoundOutput::Play("damaged.wav", 1, false), 0);
    const int voice = SoundOutput::Play("tone.wav", 1, true);
    EXPECT_TRUE(Sounds(recording, kLoudest));
    SoundOutput::SetVolume(voice, 0.5f);
    // 8000 * 0.5 is exactly 4000, so the search needs no tolerance.
    EXPECT_TRUE(Sounds(recording, kLoudest / 2));
    SoundOutput::Stop(voice);
    TextAssets::SetRoots({});
}

}  // namespace
}  // namespace engine
