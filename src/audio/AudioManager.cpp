/*
 * Plays sounds that are described by text assets and built from several tracks. A request picks a
 * player, from the pool for battle sounds or a fixed one for music and windows, and asks the
 * loader for the asset. Playing starts in the loader's callback, at once when the asset is cached.
 * Each frame a busy player follows its target, fades, restarts loops, and stops itself when
 * nothing plays any more. Stopping calls the end callback, which puts battle players back in the
 * pool.
 */
#include "audio/AudioManager.h"

#include <algorithm>
#include <utility>

#include "engine/assets/TemplateReader.h"
#include "engine/framework/ResourceComponent.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "engine_core/Random.h"
#include "foundation/LogUtils.h"

using engine::Vec3;

// --- a sound ---

void AudioTrack::Describe(engine::Fields& f) {
    f("volume", &AudioTrack::volume);
    f("clips", &AudioTrack::clips);
}

void AudioAsset::Describe(engine::Fields& f) {
    f("is3D", &AudioAsset::is3D);
    f("isLoop", &AudioAsset::isLoop);
    f("volume", &AudioAsset::volume);
    f("vacancyRate", &AudioAsset::vacancyRate);
    f("audioTracks", &AudioAsset::audioTracks);
}

int AudioAsset::GetAudioClipIndex(const AudioTrack& track) {
    // Callers must skip empty tracks, since the count is a divisor here. A repeated draw moves on
    // by one and wraps: with 3 clips and 2 as the previous index, drawing 2 gives (2 + 1) % 3 = 0.
    const int count = static_cast<int>(track.clips.size());
    const int index = engine::Random::Int(0, count);
    return clipIndex = index == clipIndex ? (index + 1) % count : index;
}

// --- playing a sound ---

bool AudioPlayer::PlayAudioAsset(const std::shared_ptr<AudioAsset>& audioAsset, float volumn,
                                 Vec3 position, engine::Object* followTrans) {
    const auto refuse = [](const char* why) {
        LogUtils::LogError(why);
        return false;
    };
    if (!audioAsset) return refuse("audio asset is null");
    if (mAudioAsset) return refuse("pre audio asset is playing!");
    if (audioAsset->audioTracks.empty()) return refuse("audio audioTracks is null");
    // At a rate of 0.25, about one request in four is refused here, before any state changes, so
    // the player stays idle.
    if (audioAsset->vacancyRate > 0 && engine::Random::Float(0, 1) < audioAsset->vacancyRate)
        return refuse("audio vacancyRate is null");
    mAudioAsset = audioAsset;
    ++mAudioAsset->inUsedCnt;
    mVolumn = volumn;
    // Ends a fade left over from the previous sound, which would otherwise go on changing the
    // volume of this one.
    mFadeingTimeCnt = 0;
    mFollowTrans = audioAsset->is3D ? followTrans : nullptr;
    Owner()->SetPosition(audioAsset->is3D ? position : Vec3());
    SetOn(true);
    const std::string& name = audioAsset->name;
    for (int i = 0; i < std::ssize(audioAsset->audioTracks); ++i) {
        const AudioTrack& track = audioAsset->audioTracks[i];
        if (track.clips.empty()) {
            LogUtils::LogWarning("{0} track audioClips is null ,track index ：{1}", name, i);
            continue;
        }
        const int clip = audioAsset->GetAudioClipIndex(track);
        auto sound = engine::Audio::Create(track.clips[static_cast<size_t>(clip)]);
        if (!sound) {
            LogUtils::LogWarning("{0} track index : {1}  clip is null ! clip index: {2} ,name:{3}",
                                 name, i, clip, name);
            continue;
        }
        const float baseVolume = audioAsset->volume * track.volume;
        sound->SetVolume(volumn * baseVolume);
        sound->Start();
        mAudioSource.push_back({std::move(sound), baseVolume});
    }
    // True even if every track was skipped: the next LateFrame then finds nothing playing and
    // calls Stop, so the end callback still comes.
    return true;
}

void AudioPlayer::Stop() {
    if (!mAudioAsset) return;
    --std::exchange(mAudioAsset, nullptr)->inUsedCnt;
    mAudioSource.clear();
    mFollowTrans = nullptr;
    SetOn(false);
    // Comes last, when the player is idle again and can be given a new sound. The check at the top
    // keeps an idle player from reporting its end twice.
    if (mEndPlaying) mEndPlaying(this);
}

void AudioPlayer::SetVolumn(float volumn) {
    const AudioManager* mgr = AudioManager::Ins();
    // A type that is turned off or set to 0 forces silence. Otherwise the argument is used as it
    // is, not scaled by the setting.
    mVolumn = mgr && mgr->VolumeOf(m_AudioType) > 0 ? volumn : 0;
    for (const Source& source : mAudioSource) source.sound->SetVolume(mVolumn * source.volume);
}

void AudioPlayer::SetVolumnFade(float time, float startVolumn, float endVolumn) {
    if (!mAudioAsset) return;
    SetVolumn(startVolumn);
    mVolumnFadeStart = startVolumn;
    mVolumnFadeEnd = endVolumn;
    mFadeingTimeCnt = mFadeTotalTime = time;
}

void AudioPlayer::Replay() {
    for (const Source& source : mAudioSource) source.sound->Start();
}

void AudioPlayer::LateFrame() {
    if (!mAudioAsset) return;
    if (mFadeingTimeCnt > 0) {
        mFadeingTimeCnt -= engine::Clock::DeltaTime();
        // With 0.5 of 2 seconds left, progress is 1 - 0.5 / 2 = 0.75, so a fade from 1 to 0 is at
        // 0.25. The last step can take the remainder below zero; the clamp then gives exactly the
        // end volume.
        const float progress = std::clamp(1 - mFadeingTimeCnt / mFadeTotalTime, 0.0f, 1.0f);
        SetVolumn(mVolumnFadeStart + (mVolumnFadeEnd - mVolumnFadeStart) * progress);
    }
    if (mFollowTrans) Owner()->SetPosition(mFollowTrans->Position());
    bool plays = false;
    for (const Source& source : mAudioSource) {
        const bool hasEnded = source.sound->State() != engine::SoundState::Playing;
        if (hasEnded && mAudioAsset->isLoop) source.sound->Start();
        // A looping sound counts as playing even in the frame that restarts it. Without looping,
        // the player lasts until its longest track has ended.
        plays |= !hasEnded || mAudioAsset->isLoop;
    }
    if (!plays) Stop();
}

// --- loading ---

void AudioAssetMgr::LoadAudioAsset(const std::string& assetName, Success success, Fail fail) {
    const auto found = mAudioAssets.find(assetName);
    if (found != mAudioAssets.end()) return success(found->second);
    std::vector<LoadRequest>& requests = mLoadingAudioCallback[assetName];
    // Queued before loading begins, so the request is found even if the loader answers at once.
    // Further requests for the same name wait for the first one's result.
    requests.push_back({std::move(success), std::move(fail)});
    if (requests.size() > 1) return;
    engine::FrameworkComponent::Find<engine::ResourceComponent>()->LoadAsset(
        assetName,
        [this](const std::string& name, const engine::AssetPtr& loaded, float, const std::any&) {
            const auto text = engine::AssetAs<engine::TextAsset>(loaded);
            auto asset = std::make_shared<AudioAsset>();
            asset->name = name;
            std::string error = " Asset Load fail";
            const bool isRead =
                text && engine::TemplateReader::ReadRecordFile(
                            engine::ClassOf<AudioAsset>(), asset.get(), name, text->Bytes(), error);
            if (!isRead) LogUtils::LogError("{0}{1}", name, error);
            FinishLoading(name, isRead ? asset : nullptr);
        },
        [this](const std::string& name, engine::LoadStatus, const std::string& message,
               const std::any&) {
            LogUtils::LogError(message);
            FinishLoading(name, nullptr);
        });
}

void AudioAssetMgr::FinishLoading(const std::string& name,
                                  const std::shared_ptr<AudioAsset>& asset) {
    // Cached before the callbacks run, so one that asks for the same name again is served from the
    // cache. Failures are not cached.
    if (asset) mAudioAssets.emplace(name, asset);
    // The queue is emptied before it is walked. After a failure, a callback may request the same
    // name again; that request then counts as the first and starts a new load.
    for (const LoadRequest& request : std::exchange(mLoadingAudioCallback[name], {}))
        asset ? request.success(asset) : request.fail();
}

// --- the players of a scene ---

void AudioManager::Describe(engine::Fields& f) {
    f("audioPlayerMax", &AudioManager::audioPlayerMax);
}

void AudioManager::Created() {
    ins = this;
    for (int i = 0; i < audioPlayerMax; ++i) AddBattlePlayer();
    m_UIAudioPlayer = CreateAudioPlayer("UIAudioPlayer", AudioPlayerType::UI);
    m_BgmAudioPlayer = CreateAudioPlayer("BgmAudioPlayer", AudioPlayerType::BGM);
}

AudioPlayer* AudioManager::CreateAudioPlayer(const char* name, AudioPlayerType type) {
    auto* player = engine::Object::Create(name, Owner())->Add<AudioPlayer>();
    player->m_AudioType = type;
    return player;
}

void AudioManager::AddBattlePlayer() {
    AudioPlayer* player = CreateAudioPlayer("BattleAudioPlayer", AudioPlayerType::EffECT);
    player->mEndPlaying = AudioPlayer::Done::Of<&AudioManager::FreePlayer>(this);
    m_BattleAudioPlayerList.emplace_back(player);
    m_BattlePlayerPool.Free(player);
}

float AudioManager::VolumeOf(AudioPlayerType type) const {
    if (type == AudioPlayerType::BGM) return m_BgmEnable ? m_BgmVolumn : 0;
    // Battle effects share the setting for window sounds.
    return m_UIAudioEnable ? m_UIAudioVolum : 0;
}

void AudioManager::PlayWith(AudioPlayer* player, const std::string& assetName) {
    mAudioAssetMgr.LoadAudioAsset(
        assetName,
        [this, player = engine::Ref(player)](const std::shared_ptr<AudioAsset>& asset) {
            if (!player) return;
            // The old sound goes on until the new asset has arrived, and stays if loading fails.
            // Stop is needed because a busy player refuses an asset.
            player->Stop();
            player->PlayAudioAsset(asset, VolumeOf(player->m_AudioType), {}, nullptr);
        },
        [] {});
}

void AudioManager::SetBGMEnable(bool enable) {
    m_BgmEnable = enable;
    m_BgmAudioPlayer->SetVolumn(VolumeOf(AudioPlayerType::BGM));
}

void AudioManager::SetBGMVolumn(float volumn) {
    m_BgmVolumn = volumn;
    m_BgmAudioPlayer->SetVolumn(VolumeOf(AudioPlayerType::BGM));
}

void AudioManager::PlayUIAudio(const std::string& assetName) {
    if (m_UIAudioEnable) PlayWith(m_UIAudioPlayer, assetName);
}

void AudioManager::SetUIAudioEnable(bool enable) {
    m_UIAudioEnable = enable;
    m_UIAudioPlayer->SetVolumn(VolumeOf(AudioPlayerType::UI));
}

void AudioManager::SetUIAudioVolumn(float volumn) {
    m_UIAudioVolum = volumn;
    m_UIAudioPlayer->SetVolumn(VolumeOf(AudioPlayerType::UI));
}

AudioPlayer* AudioManager::PlayAudio(const std::string& assetName, Vec3 postion,
                                     engine::Object* follow, bool bForceLoad) {
    if (assetName.empty()) return nullptr;
    // The added player stays for later sounds too: with 12 busy, a forced request raises the
    // number to 13.
    if (m_BattlePlayerPool.GetCount() == 0 && bForceLoad) AddBattlePlayer();
    engine::Ref<AudioPlayer> player = m_BattlePlayerPool.Alloc();
    if (!player) return nullptr;
    mAudioAssetMgr.LoadAudioAsset(
        assetName,
        [this, player, postion,
         follow = engine::Ref(follow)](const std::shared_ptr<AudioAsset>& asset) {
            // A refused asset never leads to the end callback, so the player goes back to the pool
            // here. After a successful start, the callback returns it instead.
            if (player &&
                !player->PlayAudioAsset(asset, VolumeOf(AudioPlayerType::EffECT), postion, follow))
                FreePlayer(player);
        },
        [this, player] { FreePlayer(player); });
    return player;
}

void AudioManager::StopAllPlayer() {
    StopUIAudio();
    StopBGMusic();
    // Busy players return to the pool through their end callback; idle ones ignore the call.
    for (const auto& player : m_BattleAudioPlayerList)
        if (player) player->Stop();
}
