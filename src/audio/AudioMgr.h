#pragma once

#include <array>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/device/Audio.h"
#include "engine/objects/Component.h"

/// One sound that was started. Callers can keep it to stop it early, at any time: it is never
/// reused for another sound.
class AudioUnit {
  public:
    /// Plays nothing, and logs the path, when no bank contains it.
    void Play(std::string_view eventName, float volume);
    void Stop();
    void SetAudioVolumn(float volumn);
    float Volume() const;
    bool IsFinished() const;
    /// True while it is neither stopped nor finished.
    bool IsValid() const { return m_EventInstance != nullptr; }

  private:
    std::unique_ptr<engine::SoundInstance> m_EventInstance;
};

/// Plays all sounds of the game, at the volume that the player has set for their type. It is part
/// of the start-up scene.
class AudioMgr : public engine::Component {
  public:
    enum class AudioType : int32_t { AUDIO_EFFECT = 0, AUDIO_MUSIC = 1, AUDIO_MAX = 2 };

    /// Null before it is created.
    static AudioMgr* Ins();

    /// Returns null for an effect while effects are off. Music still plays while it is off, but
    /// silently, and can be heard as soon as it is turned on.
    std::shared_ptr<AudioUnit> PlayAudio(std::string_view path, AudioType audioType);
    void StopAudio(AudioType audioType);
    void StopAllAudio();

    void SetAudioEnable(AudioType audioType, bool isEnable);
    void SetAudioVolumn(AudioType audioType, float volumn);  // 0 to 1
    bool GetAudioEnable(AudioType audioType) const { return GetChannel(audioType).audioEnable; }
    float GetAudioVolumn(AudioType audioType) const { return GetChannel(audioType).audioVolumn; }

    void Created() override;
    void Frame() override;

  private:
    struct Channel {
        bool audioEnable = true;
        float audioVolumn = 1;
        std::vector<std::shared_ptr<AudioUnit>> playing;

        float EffectiveVolume() const { return audioEnable ? audioVolumn : 0; }
        void ApplyVolume();
    };
    Channel& GetChannel(AudioType audioType) { return m_Channels[static_cast<size_t>(audioType)]; }
    const Channel& GetChannel(AudioType audioType) const {
        return m_Channels[static_cast<size_t>(audioType)];
    }

    std::array<Channel, static_cast<size_t>(AudioType::AUDIO_MAX)> m_Channels;
};
