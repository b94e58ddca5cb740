/*
 * Tests a manager that plays sounds described by small XML files through a limited number of
 * players. The fixture writes such a file to a temporary folder and loads a bank that gives each
 * event a length in seconds. Playing is asynchronous: PlayAudio hands out a player at once, the
 * file is loaded in later frames, and the player becomes free when its tracks end or loading
 * fails. The tests therefore run the loop before looking at what is heard.
 */
#include "audio/AudioManager.h"

#include <gmock/gmock.h>

#include "LogCapture.h"
#include "TemporaryFolder.h"
#include "engine/Engine.h"
#include "engine/framework/ResourceComponent.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "engine_core/Files.h"
#include "engine_core/TextAssets.h"

namespace {

using engine::Audio;
using testing::ElementsAre, testing::IsEmpty, testing::HasSubstr;

class AudioManagerTest : public testing::Test {
  protected:
    AudioManagerTest() {
        engine::Start({.headless = true});
        engine::Clock::SetRealTime(0);
        // Lets names such as storm.audio resolve to the temporary folder. The destructor clears
        // the roots, because they are shared by all tests.
        engine::TextAssets::SetRoots({folder.Path()});
        Audio::LoadBank(R"({"event:/wave": {"seconds": 1}, "event:/wind": {"seconds": 2}})");
        // Two tracks of different length, 1 and 2 seconds, show whether they start together and
        // end separately.
        engine::Files::Write(folder / "storm.audio",
                             R"(<audio volume="0.5"><audioTracks><clips>event:/wave</clips>
                                </audioTracks><audioTracks volume="0.5"><clips>event:/wind</clips>
                                </audioTracks></audio>)");
        engine::Object::Create("resources")->Add<engine::ResourceComponent>();
        mgr = engine::Object::Create("sounds")->Add<AudioManager>();
    }
    ~AudioManagerTest() override {
        engine::Loop::Reset();
        engine::TextAssets::SetRoots({});
    }

    TemporaryFolder folder;
    AudioManager* mgr;
};

TEST_F(AudioManagerTest, PlaysAllTracksTogetherAndFreesPlayer) {
    AudioPlayer* player = mgr->PlayAudio("storm.audio", {}, nullptr, false);
    AudioPlayer* second = mgr->PlayAudio("storm.audio", {}, nullptr, false);
    ASSERT_TRUE(player && second);
    engine::Loop::Run(0.2f);
    EXPECT_EQ(Audio::Playing().size(), 4u) << "both players start when the file is loaded";
    // About 1.4 seconds have passed now: both waves of 1 second are over, and both winds of 2
    // seconds go on. One more second ends those too.
    engine::Loop::Run(1.2f);
    EXPECT_THAT(Audio::Playing(), ElementsAre("event:/wind", "event:/wind"));
    engine::Loop::Run(1);
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_THAT(Audio::Playing(), IsEmpty());
}

TEST_F(AudioManagerTest, LoopPlaysUntilStopped) {
    engine::Files::Write(folder / "surf.audio", R"(<audio isLoop="true"><audioTracks>
                         <clips>event:/wave</clips></audioTracks></audio>)");
    mgr->PlayBGMusic("surf.audio");
    // The clip lasts 1 second, so it has restarted several times by now, yet only one copy may
    // sound.
    engine::Loop::Run(3.5f);
    EXPECT_THAT(Audio::Playing(), ElementsAre("event:/wave"));
    mgr->StopBGMusic();
    // Stopping takes effect immediately, without another frame.
    EXPECT_THAT(Audio::Playing(), IsEmpty());
}

TEST_F(AudioManagerTest, MissingSoundIsLoggedAndFreesPlayer) {
    LogCapture log;
    // A missing file is noticed only when it is loaded, so each of these calls still gets a player
    // and together they occupy all of them.
    for (int i = 0; i < mgr->audioPlayerMax; ++i)
        EXPECT_TRUE(mgr->PlayAudio("nothing.audio", {}, nullptr, false));
    EXPECT_FALSE(mgr->PlayAudio("storm.audio", {}, nullptr, false)) << "all players are busy";
    // With true as the last argument, a player is returned even though none is free.
    EXPECT_TRUE(mgr->PlayAudio("storm.audio", {}, nullptr, true));
    engine::Loop::Run(0.2f);
    EXPECT_THAT(log.Text(), HasSubstr("nothing.audio"));
    // The failed loads have given their players back, so an ordinary call succeeds again.
    EXPECT_TRUE(mgr->PlayAudio("storm.audio", {}, nullptr, false));
}

TEST_F(AudioManagerTest, DisablingUIAudioSilencesItAndClipsDoNotRepeat) {
    mgr->PlayUIAudio("storm.audio");
    engine::Loop::Run(0.2f);
    EXPECT_EQ(Audio::Playing().size(), 2u);
    mgr->SetUIAudioEnable(false);
    mgr->StopUIAudio();
    // A sound requested after disabling must stay silent as well, not only the one that was
    // already playing.
    mgr->PlayUIAudio("storm.audio");
    engine::Loop::Run(0.2f);
    EXPECT_THAT(Audio::Playing(), IsEmpty());

    AudioAsset asset;
    AudioTrack track;
    track.clips = {"a", "b", "c"};
    // No clip has index -1, so the first draw passes; after that no index may come twice in a row.
    int last = -1;
    for (int i = 0; i < 20; ++i) {
        const int clip = asset.GetAudioClipIndex(track);
        EXPECT_NE(clip, last);
        last = clip;
    }
}

}  // namespace
