#pragma once

// Ready for use: nothing in the game needs it yet.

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

/// Which setting a player obeys.
enum class AudioPlayerType : int32_t { EffECT = 0, BGM = 1, UI = 2 };

struct AudioTrack {
    static void Describe(engine::Fields& f);
    float volume = 1;
    std::vector<std::string> clips;  // sound events; one of them is played
};

/// A sound of several tracks that play together:
///
///     <audio volume="0.8" is3D="false">
///       <audioTracks><clips>event:/Battle/wave</clips><clips>event:/Battle/wind</clips></audioTracks>
///     </audio>
class AudioAsset {
  public:
    static void Describe(engine::Fields& f);

    /// Never the same one twice in a row, where there are several.
    int GetAudioClipIndex(const AudioTrack& track);
    int GetInUsedNum() const { return inUsedCnt; }

    std::string name;
    bool is3D = true;     // is heard at a place
    bool isLoop = false;  // until somebody stops it
    float volume = 1;
    float vacancyRate = 0;  // how often nothing is heard, 0 to 1
    std::vector<AudioTrack> audioTracks;

  private:
    friend class AudioPlayer;
    int inUsedCnt = 0;
    int clipIndex = 0;
};

/// Plays one such sound at a time.
class AudioPlayer : public engine::Component {
  public:
    using Done = engine::Callback<void(AudioPlayer*)>;

    /// False, and the reason in the log, when nothing is heard.
    bool PlayAudioAsset(const std::shared_ptr<AudioAsset>& audioAsset, float volumn,
                        engine::Vec3 position, engine::Object* followTrans);
    void Stop();
    void SetVolumn(float volumn);
    /// From the one volume to the other, in so many seconds.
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
        float volume;  // of the asset and its track
    };

    std::shared_ptr<AudioAsset> mAudioAsset;
    std::vector<Source> mAudioSource;
    engine::Ref<engine::Object> mFollowTrans;
    float mVolumn = 1;
    float mFadeingTimeCnt = 0, mFadeTotalTime = 0;  // seconds left, and all of them
    float mVolumnFadeStart = 1, mVolumnFadeEnd = 1;
};

/// Loads sounds by path, each once.
class AudioAssetMgr {
  public:
    using Success = engine::Callback<void(const std::shared_ptr<AudioAsset>&)>;
    using Fail = engine::Callback<void()>;

    void LoadAudioAsset(const std::string& assetName, Success success, Fail fail);
    void CleanAll() { mAudioAssets.clear(); }

  private:
    struct Wish {
        Success success;
        Fail fail;
    };
    void Answer(const std::string& name, const std::shared_ptr<AudioAsset>& asset);

    std::map<std::string, std::shared_ptr<AudioAsset>> mAudioAssets;
    std::map<std::string, std::vector<Wish>> mLoadingAudioCallback;
};

/// Sounds for scenes that bring their own: one music, one for the windows, and several at once for
/// what happens in a battle.
class AudioManager : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    /// None in scenes without one.
    static AudioManager* Ins() { return ins; }

    void PlayBGMusic(const std::string& assetName) { PlayWith(m_BgmAudioPlayer, assetName); }
    void StopBGMusic() { m_BgmAudioPlayer->Stop(); }
    void SetBGMEnable(bool enable);
    void SetBGMVolumn(float volumn);
    void PlayUIAudio(const std::string& assetName);
    void StopUIAudio() { m_UIAudioPlayer->Stop(); }
    /// For battles too.
    void SetUIAudioEnable(bool enable);
    void SetUIAudioVolumn(float volumn);
    /// None when all are busy, unless it is forced.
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
