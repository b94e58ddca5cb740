#pragma once

#include <string>

namespace engine {

/// Plays sound files (wav, ogg, mp3, flac). Without a sound device, and headless, nothing sounds
/// and nothing fails: how long a sound lasts is for others to know.
class Speaker {
  public:
    static bool Open();
    static void Close();

    /// `path` as for any asset. Answers a number for the other calls; 0 when nothing plays. What
    /// loops is music: it ends the music before it.
    static int Play(const std::string& path, float volume = 1, bool loop = false);
    /// Unpacks a sound, which its first playing would do otherwise: some take as long as a frame.
    static void Prepare(const std::string& path);
    // A sound that has ended is left alone.
    static void Stop(int sound);
    static void SetVolume(int sound, float volume);
};

}  // namespace engine
