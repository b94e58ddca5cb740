#pragma once

#include <string>

namespace engine {

/// The loudspeaker. Without one, all of this does nothing.
class SoundOutput {
  public:
    /// Plays a sound file of the content. The voice's number; 0 when it stays silent.
    static int Play(const std::string& asset, float volume, bool loops);
    // A voice that has ended may be named for ever: nothing happens.
    static void SetVolume(int voice, float volume);
    static void Stop(int voice);
};

}  // namespace engine
