#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct SoundEvent;

enum class SoundState : int32_t { Stopped, Playing };

/// One playback of a sound event. It lasts as long as the event says, in real time, even without a
/// sound device. Destroying it stops the sound. When several instances of an event start at the
/// same moment, only one is heard.
class SoundInstance {
  public:
    explicit SoundInstance(const SoundEvent& event) : m_Event(event) {}
    ~SoundInstance();
    SoundInstance(const SoundInstance&) = delete;

    void Start();  // from the beginning
    void Stop();
    void SetVolume(float volume);  // 0 to 1
    float Volume() const { return m_Volume; }
    SoundState State() const;
    const std::string& Path() const;

  private:
    friend class Audio;

    const SoundEvent& m_Event;
    float m_Volume = 1;
    double m_StartedAt = 0;  // real time
    double m_EndsAt = 0;     // real time
    int m_SpeakerSound = 0;  // the sound's number in Speaker; 0: silent
};

/// Plays sounds by event path ("event:/..."), once their bank is loaded. A bank lists its events:
///
///     {"event:/BGM/king":     {"seconds": 64, "loop": true, "file": "Assets/Res/Sounds/king.ogg"},
///      "event:/System/coins": {"seconds": 0.8}}
///
/// An event without a file is silent.
class Audio {
  public:
    /// Decodes the bank's sounds, so that their first playback does not delay a frame; music is
    /// decoded when it is played. False when the bank is damaged: then none of its events is added.
    static bool LoadBank(const std::string& bytes);
    /// Null for an unknown path.
    static std::unique_ptr<SoundInstance> Create(std::string_view path);

    /// Continues music on a newly opened sound device, at the position that it would have reached.
    static void ResumeLoops();

    /// The paths of the sounds that are playing, in the order in which they were started.
    static std::vector<std::string> Playing();
};

}  // namespace engine
