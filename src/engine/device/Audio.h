#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/core/Vector.h"

namespace engine {

enum class SoundState : int32_t { Playing, Sustaining, Stopped, Starting, Stopping };

/// One playing of a sound event. Durations run on real time, headless too.
class SoundInstance {
  public:
    virtual ~SoundInstance() = default;
    virtual void Start() = 0;
    virtual void Stop(bool fadeOut) = 0;
    virtual void SetVolume(float volume) = 0;
    virtual float Volume() const = 0;
    virtual void SetPaused(bool paused) = 0;
    virtual void SetPosition(Vec3 position) = 0;
    virtual void SetParameter(std::string_view name, float value) = 0;
    virtual SoundState State() const = 0;
    /// Stops and is gone when the sound has ended.
    virtual void Release() = 0;
};

/// Sounds by event path ("event:/..."). A manifest maps each to a duration and maybe a file.
class Audio {
  public:
    static void LoadManifest(const std::string& json);
    static bool LoadBank(std::string_view name, const std::string& bytes);
    static bool UnloadBank(std::string_view name);
    static bool HasEvent(std::string_view path);
    /// None for an unknown path.
    static std::shared_ptr<SoundInstance> Create(std::string_view path);
    static void SetMasterVolume(float volume);
    static float MasterVolume();
    static int PlayingCount();
    static void StopAll();
};

}  // namespace engine
