#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct SoundEvent;

enum class SoundState : int32_t { Stopped, Playing };

/// One playing of a sound event. It takes as long as the event says, in real time, whether there
/// is a loudspeaker or not. Whoever drops it ends it. Of those that start in one moment for the
/// same event one is heard.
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
    const SoundEvent& m_Event;
    float m_Volume = 1;
    double m_EndsAt = 0;  // real time
    int m_Heard = 0;      // the speaker's number for it
};

/// Sounds by event path ("event:/..."), known once their bank is loaded. A bank lists its events:
///
///     {"event:/BGM/king":     {"seconds": 64, "loop": true, "file": "Assets/Res/Sounds/king.ogg"},
///      "event:/System/coins": {"seconds": 0.8}}
///
/// One without a file is silent.
class Audio {
  public:
    /// Unpacks its sounds, so that no first playing holds up a frame; music waits until it plays.
    /// False, and nothing of it is known, when the bank is damaged.
    static bool LoadBank(const std::string& bytes);
    /// None for an unknown path.
    static std::unique_ptr<SoundInstance> Create(std::string_view path);

    /// The paths of what plays now, in the order in which it was started.
    static std::vector<std::string> Playing();
};

}  // namespace engine
