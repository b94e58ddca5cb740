/*
 * Plays sound files through SDL_mixer and gives each started sound a number. The device opens on
 * first use, and the decoded files stay in memory. Each channel remembers the number of its latest
 * voice, so SetVolume() and Stop() can find a voice, or notice that its channel has passed to
 * another.
 */
#include "engine/window/SoundOutput.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <unordered_map>

#include "engine/core/Console.h"
#include "engine/core/TextAssets.h"

namespace engine {
namespace {

constexpr int kChannels = 64;  // more sounds at once are only noise
constexpr int kSampleRate = 48000;
constexpr int kSamplesAhead = 1024;  // 21 ms

// Created once, so a device that fails to open is not tried again.
struct Device {
    bool isOpen = false;
    /// Files are decoded once and kept: the same few hits and clicks sound all the time.
    std::unordered_map<std::string, Mix_Chunk*> chunks;
    // The latest voice on each channel; 0 until the channel is first used.
    std::array<int, kChannels> voices{};
    int lastVoice = 0;

    Device() {
        isOpen = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
                 Mix_OpenAudio(kSampleRate, MIX_DEFAULT_FORMAT, 2, kSamplesAhead) == 0;
        if (isOpen)
            Mix_AllocateChannels(kChannels);
        else
            Console::Warning("There is no sound: {0}", SDL_GetError());
    }
};

// Not deleted at exit, so it does not depend on the order in which static objects are destroyed.
Device& TheDevice() {
    static auto* const device = new Device;
    return *device;
}

Mix_Chunk* Decode(const std::string& asset) {
    const auto bytes = TextAssets::Read(asset);
    Mix_Chunk* chunk = nullptr;
    if (bytes)
        chunk =
            Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes->data(), static_cast<int>(bytes->size())), 1);
    if (!chunk) Console::Error("{0} cannot be played: {1}", asset, SDL_GetError());
    return chunk;
}

// A failure is stored as null too: a damaged file is read and reported once, not at each Play().
Mix_Chunk* ChunkOf(const std::string& asset) {
    auto& chunks = TheDevice().chunks;
    const auto known = chunks.find(asset);
    return known != chunks.end() ? known->second : chunks[asset] = Decode(asset);
}

/// -1 when the voice has ended and another one uses its channel.
int ChannelOf(int voice) {
    // Unused channels hold 0, and would otherwise match.
    if (voice == 0) return -1;
    const auto& voices = TheDevice().voices;
    const auto found = std::find(voices.begin(), voices.end(), voice);
    return found == voices.end() ? -1 : static_cast<int>(found - voices.begin());
}

// Half volume is 0.5 * 128 = 64.
int ToMixer(float volume) {
    return static_cast<int>(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME);
}

}  // namespace

int SoundOutput::Play(const std::string& asset, float volume, bool loops) {
    Device& device = TheDevice();
    Mix_Chunk* chunk = device.isOpen ? ChunkOf(asset) : nullptr;
    // -1 when all channels are busy: the new sound is then dropped, and no other is cut off.
    const int channel = chunk ? Mix_GroupAvailable(-1) : -1;
    if (channel < 0) return 0;
    Mix_Volume(channel, ToMixer(volume));  // before it starts, or its first samples are too loud
    if (Mix_PlayChannel(channel, chunk, loops ? -1 : 0) < 0) return 0;
    // Numbers start at 1. If channel 3 played voice 7 and now gets 9, ChannelOf(7) finds nothing,
    // and a late Stop(7) does not silence voice 9.
    return device.voices[static_cast<size_t>(channel)] = ++device.lastVoice;
}

void SoundOutput::SetVolume(int voice, float volume) {
    if (const int channel = ChannelOf(voice); channel >= 0) Mix_Volume(channel, ToMixer(volume));
}

void SoundOutput::Stop(int voice) {
    if (const int channel = ChannelOf(voice); channel >= 0) Mix_HaltChannel(channel);
}

}  // namespace engine
