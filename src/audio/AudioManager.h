#pragma once

// Not used by the game yet.

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/device/Audio.h"
#include "engine/objects/Component.h"
#include "engine_core/Callback.h"
#include "engine_core/Vector.h"
#include "foundation/PoolNode.h"

class AudioManager;

/// The volume setting that a player obeys.
enum class AudioPlayerType : int32_t { EffECT = 0, BGM = 1, UI = 2 };

struct AudioTrack {
    static void Describe(engine::Fields& f);
    float volume = 1;
    std::vector<std::string> clips;  // sound events; one of them is played at random
};

/// A sound of several tracks that play together:
///
///     <audio volume="0.8" is3D="false">
///       <audioTracks><clips>event:/Battle/wave</clips><clips>event:/Battle/wind</clips></audioTracks>
///     </audio>
class AudioAsset {
  public:
    static void Describe(engine::Fields& f);

    /// Returns the index of a random clip. With several clips, it differs from the index that the
    /// previous call returned, even if that was for another track.
    int GetAudioClipIndex(const AudioTrack& track);
    int GetInUsedNum() const { return inUsedCnt; }

    std::string name;
    bool is3D = true;     // has a position in the world
    bool isLoop = false;  // repeats until it is stopped
    float volume = 1;
    float vacancyRate = 0;  // probability of silence, 0 to 1
    std::vector<AudioTrack> audioTracks;

  private:
    friend class AudioPlayer;
    int inUsedCnt = 0;
    int clipIndex = 0;
};

/// Plays one AudioAsset at a time.
class AudioPlayer : public engine::Component {
  public:
    using Done = engine::Callback<void(AudioPlayer*)>;

    /// Returns false, and logs the reason, when nothing is played.
    bool PlayAudioAsset(const std::shared_ptr<AudioAsset>& audioAsset, float volumn,
                        engine::Vec3 position, engine::Object* followTrans);
    void Stop();
    void SetVolumn(float volumn);
    /// Fades from one volume to the other over `time` seconds.
    void SetVolumnFade(float time, float startVolumn, float endVolumn);
    void SetVolumnFadeQuiet(float time) { SetVolumnFade(time, mVolumn, 0); }
    void Replay();
    bool IsPlaying() const { return mAudioAsset != nullptr; }

    void LateFrame() override;

    AudioPlayerType m_AudioType = AudioPlayerType::EffECT;
    Done mEndPlaying;

  private:
    struct Source {
        std::unique_ptr<engine::SoundInstance> sound;
        float volume;  // volume of the asset times that of the track
    };

    std::shared_ptr<AudioAsset> mAudioAsset;
    std::vector<Source> mAudioSource;
    engine::Ref<engine::Object> mFollowTrans;
    float mVolumn = 1;
    float mFadeingTimeCnt = 0, mFadeTotalTime = 0;  // remaining seconds, and their total
    float mVolumnFadeStart = 1, mVolumnFadeEnd = 1;
};

/// Loads sounds by path, and caches them.
class AudioAssetMgr {
  public:
    using Success = engine::Callback<void(const std::shared_ptr<AudioAsset>&)>;
    using Fail = engine::Callback<void()>;

    void LoadAudioAsset(const std::string& assetName, Success success, Fail fail);
    void CleanAll() { mAudioAssets.clear(); }

  private:
    struct LoadRequest {
        Success success;
        Fail fail;
    };
    void FinishLoading(const std::string& name, const std::shared_ptr<AudioAsset>& asset);

    std::map<std::string, std::shared_ptr<AudioAsset>> mAudioAssets;
    std::map<std::string, std::vector<LoadRequest>> mLoadingAudioCallback;
};

/// Plays the sounds of scenes that bring their own: one music, one sound for windows, and several
/// battle sounds at once.
class AudioManager : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    /// Null in scenes without one.
    static AudioManager* Ins() { return ins; }

    void PlayBGMusic(const std::string& assetName) { PlayWith(m_BgmAudioPlayer, assetName); }
    void StopBGMusic() { m_BgmAudioPlayer->Stop(); }
    void SetBGMEnable(bool enable);
    void SetBGMVolumn(float volumn);
    void PlayUIAudio(const std::string& assetName);
    void StopUIAudio() { m_UIAudioPlayer->Stop(); }
    // These also apply to battle sounds that start afterwards.
    void SetUIAudioEnable(bool enable);
    void SetUIAudioVolumn(float volumn);
    /// Returns null when all players are busy, unless `bForceLoad` is set.
    AudioPlayer* PlayAudio(const std::string& assetName, engine::Vec3 postion,
                           engine::Object* follow, bool bForceLoad);
    void StopAllPlayer();
    static bool IsTooMuch(const AudioAsset& asset) { return asset.GetInUsedNum() > 3; }
    float VolumeOf(AudioPlayerType type) const;

    void Created() override;

    int audioPlayerMax = 12;

  private:
    AudioPlayer* CreateAudioPlayer(const char* name, AudioPlayerType type);
    void AddBattlePlayer();
    void FreePlayer(AudioPlayer* player) { m_BattlePlayerPool.Free(player); }
    void PlayWith(AudioPlayer* player, const std::string& assetName);

    static inline engine::Ref<AudioManager> ins;

    bool m_BgmEnable = true, m_UIAudioEnable = true;
    float m_BgmVolumn = 1, m_UIAudioVolum = 1;
    engine::Ref<AudioPlayer> m_BgmAudioPlayer, m_UIAudioPlayer;
    PoolNode<std::string, engine::Ref<AudioPlayer>> m_BattlePlayerPool;
    std::vector<engine::Ref<AudioPlayer>> m_BattleAudioPlayerList;
    AudioAssetMgr mAudioAssetMgr;
};
