/*
 * Checks that sounds reach the audio device and that a device which blocks or disappears does not
 * stop the program. SDL's disk driver writes the sound to a path: an ordinary file to look for
 * sample values in, or a named pipe, which blocks its writer when it is full or nobody reads it.
 * Opening can take longer than Open() waits, so FinishOpening() is asked until the device is
 * there, and ResumeLoops() then brings the music back.
 */
#include "engine/window/Speaker.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <thread>

#include "engine/assets/TemporaryContent.h"
#include "engine/device/Audio.h"

namespace engine {
namespace {

constexpr int16_t kLoudest = 8000;

/// Half a second of a constant value, which the mixer does not change.
std::string WavFile(uint32_t headerRate = 44100) {
    constexpr uint32_t kRate = 44100, kChannels = 2, kBytes = kRate * kChannels;
    const auto number = [](uint32_t value, size_t bytes) {
        return std::string(reinterpret_cast<const char*>(&value), bytes);
    };
    // Only the rate field follows headerRate. The samples and the bytes per second stay those of
    // 44100 Hz, so WavFile(100) has a header that contradicts itself.
    std::string wave = "RIFF" + number(36 + kBytes, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) +
                       number(kChannels, 2) + number(headerRate, 4) +
                       number(kRate * kChannels * 2, 4) + number(kChannels * 2, 2) + number(16, 2) +
                       "data" + number(kBytes, 4);
    for (uint32_t i = 0; i < kBytes / 2; ++i) wave += number(kLoudest, 2);
    return wave;
}

/// Waits until this value was played.
bool WaitForSample(const std::string& recording, int16_t value) {
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (std::chrono::steady_clock::now() < deadline) {
        const std::string bytes = Files::Read(recording).value_or("");
        std::vector<int16_t> samples(bytes.size() / 2);
        if (!samples.empty()) std::memcpy(samples.data(), bytes.data(), samples.size() * 2);
        // The recording grows from the start of the test and is read whole each time, so a value
        // counts even if it has already stopped sounding.
        if (std::ranges::find(samples, value) != samples.end()) return true;
        std::this_thread::yield();
    }
    return false;
}

TEST(SpeakerTest, PlaysFilesOnlyWhileDeviceIsOpen) {
    const TemporaryFolder folder;
    const std::string recording = folder / "recording";
    setenv("SDL_AUDIODRIVER", "disk", 1);  // writes the sound to a file
    setenv("SDL_DISKAUDIOFILE", recording.c_str(), 1);
    TemporaryContent content;
    content.Add("good.wav", WavFile());
    content.Add("damaged.wav", "RIFF");
    content.Add("slow.wav", WavFile(100));
    EXPECT_EQ(Speaker::Play("good.wav"), 0);
    ASSERT_TRUE(Speaker::Open());
    for (const char* silent : {"damaged.wav", "slow.wav", "missing.wav"})
        for (const bool isMusic : {false, true})
            EXPECT_EQ(Speaker::Play(silent, 1, isMusic), 0) << silent;

    const int sound = Speaker::Play("good.wav", 0.25f, true);
    // 8000 * 0.25 = 2000.
    EXPECT_TRUE(WaitForSample(recording, kLoudest / 4));
    Speaker::SetVolume(sound, 1);
    EXPECT_TRUE(WaitForSample(recording, kLoudest));
    Speaker::Stop(sound);
    EXPECT_TRUE(Audio::LoadBank(R"({"event:/good": {"seconds": 0.5, "file": "good.wav"}})"));
    content.Add("good.wav", "");  // it is not read again
    // Numbers are not used again at once: the new sound gets a higher one than the stopped music.
    EXPECT_GT(Speaker::Play("good.wav", 0.5f), sound);
    // If the music still played at full volume, the two would add up to 8000 + 4000 = 12000.
    EXPECT_TRUE(WaitForSample(recording, kLoudest / 2));  // the sound without the music
    Speaker::Close();
    EXPECT_EQ(Speaker::Play("good.wav"), 0);
}

TEST(SpeakerTest, CloseDoesNotHangWhenDeviceIsBlocked) {
    constexpr int kPipe = 4096;
    const TemporaryFolder folder;
    const std::string path = folder / "device";
    mkfifo(path.c_str(), 0600);
    // Without O_NONBLOCK this would wait for a writer, which only comes with Speaker::Open()
    // below.
    const int device = open(path.c_str(), O_RDONLY | O_NONBLOCK);
    // A Linux pipe normally holds 64 KiB, about 370 ms of this sound, and would not be full after
    // the sleep.
    fcntl(device, F_SETPIPE_SZ, kPipe);
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", path.c_str(), 1);
    ASSERT_TRUE(Speaker::Open());
    std::this_thread::sleep_for(std::chrono::milliseconds(200));  // the pipe is full after 23 ms

    const auto begin = std::chrono::steady_clock::now();
    Speaker::Close();
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(10));

    // Reads have to wait from now on. Otherwise the loop would end at the first empty moment,
    // before the writer has closed its end.
    fcntl(device, F_SETFL, 0);
    for (char bytes[kPipe]; read(device, bytes, kPipe) > 0;) continue;  // until it is closed
    close(device);
}

TEST(SpeakerTest, MusicGoesOnWhenHangingOrLostDeviceIsBack) {
    // Closing the reading end below makes the next write raise SIGPIPE, which would end the test
    // program.
    std::signal(SIGPIPE, SIG_IGN);
    const TemporaryFolder folder;
    const std::string path = folder / "device";
    mkfifo(path.c_str(), 0600);  // opening it blocks until it is read
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", path.c_str(), 1);
    TemporaryContent content;
    content.Add("good.wav", WavFile());
    Audio::LoadBank(R"({"event:/music": {"seconds": 0.5, "loop": true, "file": "good.wav"}})");
    const std::unique_ptr<SoundInstance> music = Audio::Create("event:/music");

    EXPECT_FALSE(Speaker::Open());
    // Started while no device is open, so it can be heard only after ResumeLoops().
    music->Start();
    // The first round has a device that hangs while it is opened, the second one that was lost
    // after it had worked.
    for (const bool isLost : {false, true}) {
        if (isLost) Speaker::Reopen();
        EXPECT_FALSE(Speaker::FinishOpening());
        // Lets the blocked opening go on, as the pipe now has a reader.
        const int device = open(path.c_str(), O_RDONLY);
        while (!Speaker::FinishOpening()) std::this_thread::yield();
        Audio::ResumeLoops();
        // Silence may come before the music, so samples are read until the tone begins or the pipe
        // ends.
        int16_t sample = 0;
        while (sample != kLoudest && read(device, &sample, sizeof sample) > 0) continue;
        EXPECT_EQ(sample, kLoudest) << isLost;
        close(device);
    }
    Speaker::Close();
}

}  // namespace
}  // namespace engine
