#include "engine/window/Speaker.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <array>
#include <chrono>
#include <cmath>
#include <cstring>
#include <future>
#include <memory>
#include <mutex>
#include <string_view>
#include <thread>
#include <unordered_map>

#include "engine/maths/Maths.h"
#include "engine_core/Console.h"
#include "engine_core/TextAssets.h"

namespace engine {
namespace {

constexpr int kChannels = 32;
constexpr int kSamplesAtOnce = 1024;  // a delay of 23 ms
constexpr int kFade = 100;            // ms; an abrupt end would click
/// Minimum number of samples per second. A damaged file may claim 1, and would take gigabytes when
/// converted to the device's rate.
constexpr uint32_t kMinSampleRate = 1000;
/// How long the client waits for a sound server that hangs.
constexpr auto kTimeout = std::chrono::seconds(2);

struct FreeChunk {
    void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); }
};

struct FreeMusic {
    void operator()(Mix_Music* music) const {
        Mix_HaltMusic();  // or Mix_FreeMusic() waits for the fade-out
        Mix_FreeMusic(music);
    }
};

struct State {
    bool isOpen = false;
    std::future<std::string> opening;  // returns an error, or nothing
    std::unordered_map<std::string, std::unique_ptr<Mix_Chunk, FreeChunk>> chunks;
    std::array<int, kChannels> playing{};  // the number of the last sound on each channel
    int last = 0;
    std::unique_ptr<Mix_Music, FreeMusic> music;
    int playingMusic = 0;  // its number
};

State& TheState() {
    static auto* const state = new State;
    return *state;
}

/// False when the file's sample rate is too low; SDL_GetError() then says so.
bool HasValidRate(std::string_view file) {
    constexpr size_t kRateOffset = 12;  // from the beginning of either mark
    for (const std::string_view mark : {"fmt ", "\1vorbis"}) {
        const size_t at = file.find(mark);
        uint32_t rate = kMinSampleRate;
        if (at != file.npos && file.size() - at >= kRateOffset + sizeof rate)
            std::memcpy(&rate, &file[at + kRateOffset], sizeof rate);
        if (rate >= kMinSampleRate) continue;
        SDL_SetError("it has %u samples a second", rate);
        return false;
    }
    return true;
}

/// Returns null when the file is missing or damaged, and warns once.
Mix_Chunk* ChunkOf(const std::string& path) {
    const auto [entry, isNew] = TheState().chunks.try_emplace(path);
    auto& chunk = entry->second;
    if (!isNew) return chunk.get();
    const auto bytes = TextAssets::Read(path);
    if (bytes && HasValidRate(*bytes)) {
        SDL_RWops* file = SDL_RWFromConstMem(bytes->data(), static_cast<int>(bytes->size()));
        chunk.reset(Mix_LoadWAV_RW(file, 1));
    }
    if (!chunk)
        Console::Warning("no sound in {0}: {1}", path, bytes ? SDL_GetError() : "no such file");
    return chunk.get();
}

/// Returns the channel on which the sound was played; -1 when another sound has taken it.
int ChannelOf(int sound) {
    const State& state = TheState();
    if (!state.isOpen || sound <= 0) return -1;
    for (int channel = 0; channel < kChannels; ++channel)
        if (state.playing[static_cast<size_t>(channel)] == sound) return channel;
    return -1;
}

int MixVolume(float volume) {
    return static_cast<int>(std::lround(Clamp01(volume) * MIX_MAX_VOLUME));
}

/// Music is decoded while it plays, as decoding a minute at once would block the client.
int PlayMusic(const std::string& path, float volume, double position) {
    State& state = TheState();
    const bool hasValidRate = HasValidRate(TextAssets::Read(path).value_or(""));
    state.music.reset(hasValidRate ? Mix_LoadMUS(TextAssets::FileOf(path).c_str()) : nullptr);
    Mix_VolumeMusic(MixVolume(volume));
    if (!state.music || Mix_PlayMusic(state.music.get(), -1) < 0) {
        Console::Warning("no music in {0}: {1}", path, SDL_GetError());
        return 0;
    }
    if (position > 0) Mix_SetMusicPosition(position);
    return state.playingMusic = ++state.last;
}

bool IsMusic(int sound) {
    return sound > 0 && sound == TheState().playingMusic;
}

/// Locked while a thread opens or closes the device. A closing device may still be busy when the
/// next one is opened.
std::mutex s_DeviceMutex;

/// Returns an error, or nothing.
std::string OpenDevice() {
    if (Mix_OpenAudio(44100, AUDIO_S16SYS, 2, kSamplesAtOnce) != 0) return SDL_GetError();
    Mix_AllocateChannels(kChannels);
    return "";
}

/// Returns when there is a device again.
std::string ReplaceDevice() {
    // Only initialising the driver again connects it to the new sound server. It must be the same
    // driver, as another one could take the device away from the server.
    const char* const driver = SDL_GetCurrentAudioDriver();
    Mix_CloseAudio();
    std::chrono::seconds wait(1);
    for (; SDL_AudioInit(driver) != 0 || !OpenDevice().empty(); wait *= 2)
        std::this_thread::sleep_for(wait);  // longer each time, as a failure can leak a thread
    return "";
}

/// Opens the device on a separate thread, as this blocks while the sound server hangs or starts.
void StartOpening(std::string (*function)()) {
    std::packaged_task<std::string()> open(function);
    TheState().opening = open.get_future();
    std::thread([open = std::move(open)]() mutable {
        const std::lock_guard lock(s_DeviceMutex);
        open();
        SDL_TLSCleanup();
    }).detach();
}

/// While the sound device is asleep, closing it blocks. It is closed on a separate thread, so that
/// the process can end or restart after kTimeout at the latest.
void CloseDevice() {
    std::packaged_task<void()> close([] {
        const std::lock_guard lock(s_DeviceMutex);
        Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    });
    const std::future<void> closed = close.get_future();
    std::thread(std::move(close)).detach();
    closed.wait_for(kTimeout);
}

}  // namespace

bool Speaker::Open() {
    if (TheState().isOpen) return true;
    StartOpening(OpenDevice);
    TheState().opening.wait_for(kTimeout);
    return FinishOpening();
}

void Speaker::Reopen() {
    State& state = TheState();
    if (!state.isOpen) return;
    const int last = state.last;  // numbers stay unique
    state = {};
    state.last = last;
    StartOpening(ReplaceDevice);
}

bool Speaker::FinishOpening() {
    constexpr std::chrono::seconds kNow(0);
    auto& opening = TheState().opening;
    if (!opening.valid() || opening.wait_for(kNow) != std::future_status::ready) return false;
    const std::string error = opening.get();
    if (!error.empty()) Console::Warning("no sound device: {0}", error);
    return TheState().isOpen = error.empty();
}

void Speaker::Close() {
    if (!TheState().isOpen) return;
    TheState() = {};
    CloseDevice();
}

int Speaker::Play(const std::string& path, float volume, bool loop, double position) {
    State& state = TheState();
    if (!state.isOpen) return 0;
    if (loop) return PlayMusic(path, volume, position);
    Mix_Chunk* chunk = ChunkOf(path);
    const int channel = chunk ? Mix_GroupAvailable(-1) : -1;
    if (channel < 0) return 0;
    Mix_Volume(channel, MixVolume(volume));  // first, or it begins with the old volume
    if (Mix_PlayChannel(channel, chunk, 0) < 0) return 0;
    return state.playing[static_cast<size_t>(channel)] = ++state.last;
}

void Speaker::Preload(const std::string& path) {
    if (TheState().isOpen) ChunkOf(path);
}

void Speaker::Stop(int sound) {
    if (IsMusic(sound)) Mix_FadeOutMusic(kFade);
    const int channel = ChannelOf(sound);
    if (channel >= 0) Mix_FadeOutChannel(channel, kFade);
}

void Speaker::SetVolume(int sound, float volume) {
    if (IsMusic(sound)) Mix_VolumeMusic(MixVolume(volume));
    const int channel = ChannelOf(sound);
    if (channel >= 0) Mix_Volume(channel, MixVolume(volume));
}

}  // namespace engine
