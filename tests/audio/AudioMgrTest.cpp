/*
 * Tests a manager that plays named events as effects or music and returns a shared handle for each
 * sound. Most tests use a small bank with known lengths, so running the loop decides which sounds
 * have ended. The last ones load the game's own banks and a dummy audio device, and check that the
 * sounds named in the source code can really be played. The manager is a component, so the engine
 * must be started before it is created.
 */
#include "audio/AudioMgr.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <set>

#include "LogCapture.h"
#include "audio/AudioPath.h"
#include "engine/Engine.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine/window/Speaker.h"
#include "engine_core/Clock.h"
#include "engine_core/Files.h"
#include "engine_core/Json.h"
#include "engine_core/TextAssets.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
constexpr auto kEffect = AudioMgr::AudioType::AUDIO_EFFECT;
constexpr auto kMusic = AudioMgr::AudioType::AUDIO_MUSIC;

class AudioMgrTest : public testing::Test {
  protected:
    AudioMgrTest() {
        engine::Start({.headless = true});
        engine::Clock::SetRealTime(0);
        // The lengths differ so that after 1 second the hit is over while the long sound and the
        // music continue.
        engine::Audio::LoadBank(R"({"event:/music": {"seconds": 60, "loop": true},
                                    "event:/long": {"seconds": 2}, "event:/hit": {"seconds": 0.5}})");
        mgr = engine::Object::Create("sounds")->Add<AudioMgr>();
    }
    ~AudioMgrTest() override { engine::Loop::Reset(); }

    AudioMgr* mgr;
};

TEST_F(AudioMgrTest, DisabledEffectsDoNotPlayAndMusicIsMuted) {
    EXPECT_EQ(AudioMgr::Ins(), mgr);
    mgr->SetAudioEnable(kEffect, false);
    mgr->SetAudioEnable(kMusic, false);
    // A disabled effect returns no handle at all, whereas disabled music starts with volume 0 so
    // that it can become audible later.
    EXPECT_EQ(mgr->PlayAudio("event:/hit", kEffect), nullptr);
    const auto music = mgr->PlayAudio("event:/music", kMusic);
    EXPECT_EQ(music->Volume(), 0);
    // The new volume is remembered while music is off and applies to the running sound as soon as
    // music is enabled.
    mgr->SetAudioVolumn(kMusic, 0.6f);
    EXPECT_EQ(music->Volume(), 0);
    mgr->SetAudioEnable(kMusic, true);
    EXPECT_EQ(music->Volume(), 0.6f);
    EXPECT_THAT(engine::Audio::Playing(), ElementsAre("event:/music"));
}

TEST_F(AudioMgrTest, MissingSoundIsLoggedOnce) {
    LogCapture log;
    // Even an unknown event gives a handle, so callers need no null check for it.
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(mgr->PlayAudio("event:/nowhere", kEffect));
    const std::string text = log.Text();
    EXPECT_NE(text.find("event:/nowhere"), std::string::npos);
    // The first and last occurrence are at the same place, so the name was logged exactly once in
    // three attempts.
    EXPECT_EQ(text.find("event:/nowhere"), text.rfind("event:/nowhere"));
}

TEST_F(AudioMgrTest, StopsSoundsByType) {
    const auto hit = mgr->PlayAudio("event:/hit", kEffect);
    mgr->PlayAudio("event:/long", kEffect);
    mgr->PlayAudio("event:/music", kMusic);
    // Stopping a type leaves the other type alone, and stopping through a handle ends just that
    // one sound.
    mgr->StopAudio(kMusic);
    EXPECT_THAT(engine::Audio::Playing(), ElementsAre("event:/hit", "event:/long"));
    hit->Stop();
    EXPECT_THAT(engine::Audio::Playing(), ElementsAre("event:/long"));
    mgr->StopAllAudio();
    EXPECT_THAT(engine::Audio::Playing(), IsEmpty());
}

TEST_F(AudioMgrTest, ReleasesFinishedSounds) {
    const auto hits = {mgr->PlayAudio("event:/hit", kEffect),
                       mgr->PlayAudio("event:/hit", kEffect)};
    const auto longer = mgr->PlayAudio("event:/long", kEffect);
    const auto unknown = mgr->PlayAudio("event:/nothing", kEffect);
    // The handle for an unknown event exists but is invalid from the start.
    EXPECT_FALSE(unknown->IsValid());
    engine::Loop::Run(1);
    for (const auto& hit : hits) {
        EXPECT_FALSE(hit->IsValid());
        // The list in this test holds the last reference, so the manager has let go of the
        // finished sound. The loop uses references to avoid raising the count itself.
        EXPECT_EQ(hit.use_count(), 1);
    }
    EXPECT_TRUE(longer->IsValid());
}

/// Uses the game's own sounds, and a dummy audio device.
class GameSoundsTest : public AudioMgrTest {
  protected:
    GameSoundsTest() {
        // Has to be set before the speaker is opened, because SDL chooses its audio driver at that
        // time. The dummy driver needs no sound hardware.
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        EXPECT_TRUE(engine::Speaker::Open());
        for (const std::string_view path : AudioPath::Banks) {
            const std::string bank = engine::TextAssets::Read(path).value_or("");
            EXPECT_TRUE(engine::Audio::LoadBank(bank)) << path;
            // The banks are merged into one object, so PlaySound can look up an event without
            // knowing its bank.
            events.update(engine::ReadJson(bank));
        }
    }
    ~GameSoundsTest() override { engine::Speaker::Close(); }

    /// Plays a sound and returns its number, or 0 if it cannot be heard.
    int PlaySound(std::string_view path) const {
        // An unknown event becomes an empty object and thus an empty file name.
        const engine::Json event = events.value(std::string(path), engine::Json::object());
        return engine::Speaker::Play(event.value("file", ""), 1, event.value("loop", false));
    }

    engine::Json events;
};

TEST_F(GameSoundsTest, EverySoundNamedInCodeExists) {
    std::set<std::string> named;
    // The path is relative, so the test must run in the directory that contains src.
    for (const auto& file : std::filesystem::recursive_directory_iterator("src")) {
        const std::string path = file.path();
        if (file.is_directory() || path.starts_with("src/engine/")) continue;  // contains examples
        const std::string code = engine::Files::Read(path).value_or("");
        // Each match starts at the opening quote. Moving one character on skips it, and the name
        // then runs to the closing quote: "event:/hit" yields event:/hit. The search continues
        // inside that name and ends when find returns npos.
        for (size_t at = 0; (at = code.find("\"event:/", at)) != code.npos;) {
            ++at;
            named.insert(code.substr(at, code.find('"', at) - at));
        }
    }
    // Guards against a scan that finds nothing, which would otherwise pass without testing a
    // sound.
    EXPECT_GE(named.size(), 14u);
    for (const std::string& event : named) EXPECT_GT(PlaySound(event), 0) << event;
}

TEST_F(GameSoundsTest, SimultaneousCoinSoundsPlayOnce) {
    // Sounds are numbered in sequence, so the difference between two numbers tells how many were
    // started in between.
    const int before = PlaySound(AudioPath::DropCoin);
    for (int moment = 0; moment < 2; ++moment) {
        for (int coin = 0; coin < 10; ++coin)
            EXPECT_TRUE(mgr->PlayAudio(AudioPath::DropCoin, kEffect)->IsValid());
        // Separates the two moments; coins within one moment share a sound, though each call
        // returns a valid handle.
        engine::Loop::Step(0.1f);
    }
    // One sound for each of the two moments, and this call itself as the third.
    EXPECT_EQ(PlaySound(AudioPath::DropCoin), before + 3);
}

}  // namespace
