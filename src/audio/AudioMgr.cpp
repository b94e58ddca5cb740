/*
 * Starts sounds by event path and keeps them in one channel per type, which holds the switch, the
 * volume and the running units. A change to a channel's settings is passed on to its units at
 * once. Units are shared with callers, who may stop them early; each frame removes those that have
 * finished.
 */
#include "audio/AudioMgr.h"

#include <set>
#include <string>

#include "foundation/LogUtils.h"

namespace {

engine::Ref<AudioMgr> s_Ins;

}  // namespace

void AudioUnit::Play(std::string_view eventName, float volume) {
    m_EventInstance = engine::Audio::Create(eventName);
    if (!m_EventInstance) {
        static std::set<std::string, std::less<>> named;  // log each once: some play every second
        if (named.emplace(eventName).second) LogUtils::LogError("检查路径配置错误{0}", eventName);
        return;
    }
    m_EventInstance->SetVolume(volume);
    m_EventInstance->Start();
}

void AudioUnit::Stop() {
    m_EventInstance.reset();
}

void AudioUnit::SetAudioVolumn(float volumn) {
    if (m_EventInstance) m_EventInstance->SetVolume(volumn);
}

float AudioUnit::Volume() const {
    return m_EventInstance ? m_EventInstance->Volume() : 0;
}

bool AudioUnit::IsFinished() const {
    // A unit whose event could not be created also counts as finished, so the next Frame removes
    // it from its channel.
    return !m_EventInstance || m_EventInstance->State() == engine::SoundState::Stopped;
}

AudioMgr* AudioMgr::Ins() {
    return s_Ins;
}

void AudioMgr::Created() {
    s_Ins = this;
}

void AudioMgr::Frame() {
    for (Channel& channel : m_Channels) {
        std::erase_if(channel.playing, [](const std::shared_ptr<AudioUnit>& unit) {
            if (!unit->IsFinished()) return false;
            // Releases the sound even if a caller still holds the unit, whose IsValid then turns
            // false.
            unit->Stop();
            return true;
        });
    }
}

std::shared_ptr<AudioUnit> AudioMgr::PlayAudio(std::string_view path, AudioType audioType) {
    Channel& channel = GetChannel(audioType);
    if (audioType == AudioType::AUDIO_EFFECT && !channel.audioEnable) return nullptr;
    const auto unit = std::make_shared<AudioUnit>();
    unit->Play(path, channel.EffectiveVolume());
    channel.playing.push_back(unit);
    return unit;
}

void AudioMgr::StopAudio(AudioType audioType) {
    // Clearing the list is not enough: a unit that a caller still holds would go on sounding.
    for (const auto& unit : GetChannel(audioType).playing) unit->Stop();
    GetChannel(audioType).playing.clear();
}

void AudioMgr::StopAllAudio() {
    StopAudio(AudioType::AUDIO_EFFECT);
    StopAudio(AudioType::AUDIO_MUSIC);
}

void AudioMgr::SetAudioEnable(AudioType audioType, bool isEnable) {
    GetChannel(audioType).audioEnable = isEnable;
    GetChannel(audioType).ApplyVolume();
}

void AudioMgr::SetAudioVolumn(AudioType audioType, float volumn) {
    GetChannel(audioType).audioVolumn = volumn;
    GetChannel(audioType).ApplyVolume();
}

void AudioMgr::Channel::ApplyVolume() {
    // The volume setting survives switching off: at 0.6, units go to 0 and return to 0.6 when the
    // channel is enabled again.
    for (const auto& unit : playing) unit->SetAudioVolumn(EffectiveVolume());
}
