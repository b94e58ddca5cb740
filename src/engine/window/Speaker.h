#pragma once

#include <string>

namespace engine {

/// Plays sound files (wav, ogg, mp3, flac). Without a sound device, or headless, calls do nothing.
/// Does not tell how long a sound lasts; callers must know that.
class Speaker {
  public:
    /// False when there is no device, or when the sound server takes long to answer.
    static bool Open();
    /// Replaces a device that was lost, as when the sound server restarts. All sounds end.
    static void Reopen();
    /// To be called every frame. Returns true once when a device that took longer to open is ready.
    static bool FinishOpening();
    static void Close();

    /// `path` is an asset path. Returns a number for the other calls; 0 when nothing plays. Looping
    /// sounds are music, of which only one plays at a time: it replaces the previous one. Music can
    /// start at a later `position`, in seconds.
    static int Play(const std::string& path, float volume = 1, bool loop = false,
                    double position = 0);
    /// Decodes a sound in advance. This can take as long as a frame, and is otherwise done when it
    /// is first played.
    static void Preload(const std::string& path);
    // These do nothing when the sound has ended.
    static void Stop(int sound);
    static void SetVolume(int sound, float volume);
};

}  // namespace engine
