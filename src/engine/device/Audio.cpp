/*
 * Plays sound events by the clock: whether a sound is playing follows from its start and end
 * times, and Speaker only makes it audible. LoadBank() fills the table of events, and Create()
 * makes instances that refer to its entries. Start() puts an instance on a shared list and Stop()
 * takes it off; that list serves to find duplicates, to resume loops and to report what is
 * playing.
 */
#include "engine/device/Audio.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <map>

#include "engine/window/Speaker.h"
#include "engine_core/Clock.h"
#include "engine_core/Console.h"
#include "engine_core/Json.h"

namespace engine {

struct SoundEvent {
    std::string path;
    double seconds = 0;
    bool loops = false;
    std::string file;
};

namespace {

/// The same sound, started again within this many seconds, would only be louder: when ten monsters
/// drop coins together, it is heard once.
constexpr double kMinRepeatInterval = 0.05;

using Events = std::map<std::string, SoundEvent, std::less<>>;

/// Entries are replaced but never removed, as instances refer to them.
Events& TheEvents() {
    static auto* const events = new Events;
    return *events;
}

// Not owned: the destructor of an instance takes it off. One that has run out stays until it is
// stopped, restarted or destroyed, so being listed does not mean playing.
std::vector<SoundInstance*>& StartedSounds() {
    static auto* const started = new std::vector<SoundInstance*>;
    return *started;
}

/// Throws a Json::exception when an entry is missing or of the wrong type.
Events Parse(const std::string& bytes) {
    Events events;
    const Json bank = ReadJson(bytes);
    for (const auto& [path, entry] : bank.get_ref<const Json::object_t&>())
        events[path] = {path, entry.at("seconds").get<double>(), entry.value("loop", false),
                        entry.value("file", "")};
    return events;
}

}  // namespace

SoundInstance::~SoundInstance() {
    Stop();
}

void SoundInstance::Start() {
    // Ends an earlier playback, so that the instance is listed once, at its new place in the
    // order.
    Stop();
    m_StartedAt = Clock::RealTime();
    m_EndsAt =
        m_Event.loops ? std::numeric_limits<double>::infinity() : m_StartedAt + m_Event.seconds;
    // Both last equally long, so their ends are as far apart as their starts. With starts at
    // 10.00, 10.03 and 10.06, the second is silent; the third is heard, as only audible sounds are
    // compared and 0.06 is over the limit.
    const bool isDuplicate =
        std::ranges::any_of(StartedSounds(), [this](const SoundInstance* other) {
            return &other->m_Event == &m_Event && other->m_SpeakerSound &&
                   m_EndsAt - other->m_EndsAt < kMinRepeatInterval;
        });
    // Silent ones are listed too, since they count as playing for their full time.
    StartedSounds().push_back(this);
    if (!isDuplicate && !m_Event.file.empty())
        m_SpeakerSound = Speaker::Play(m_Event.file, m_Volume, m_Event.loops);
}

void SoundInstance::Stop() {
    m_EndsAt = 0;
    std::erase(StartedSounds(), this);
    Speaker::Stop(std::exchange(m_SpeakerSound, 0));
}

void SoundInstance::SetVolume(float volume) {
    m_Volume = volume;
    Speaker::SetVolume(m_SpeakerSound, volume);
}

SoundState SoundInstance::State() const {
    return Clock::RealTime() < m_EndsAt ? SoundState::Playing : SoundState::Stopped;
}

const std::string& SoundInstance::Path() const {
    return m_Event.path;
}

bool Audio::LoadBank(const std::string& bytes) {
    try {
        // Parse() is done before the first entry is stored, so a damaged bank leaves the table as
        // it was.
        for (auto& [path, event] : Parse(bytes)) {
            if (!event.loops && !event.file.empty()) Speaker::Preload(event.file);
            TheEvents().insert_or_assign(path, event);
        }
        return true;
    } catch (const Json::exception& exception) {
        Console::Error("A sound bank is damaged: {0}", exception.what());
        return false;
    }
}

std::unique_ptr<SoundInstance> Audio::Create(std::string_view path) {
    const auto found = TheEvents().find(path);
    if (found == TheEvents().end()) return nullptr;
    return std::make_unique<SoundInstance>(found->second);
}

void Audio::ResumeLoops() {
    for (SoundInstance* sound : StartedSounds()) {
        const SoundEvent& event = sound->m_Event;
        if (!event.loops || event.file.empty()) continue;
        // A loop of 64 seconds that started 150 seconds ago goes on at second 22.
        const double position = std::fmod(Clock::RealTime() - sound->m_StartedAt, event.seconds);
        sound->m_SpeakerSound = Speaker::Play(event.file, sound->m_Volume, true, position);
    }
}

std::vector<std::string> Audio::Playing() {
    std::vector<std::string> paths;
    for (const SoundInstance* instance : StartedSounds())
        if (instance->State() == SoundState::Playing) paths.push_back(instance->Path());
    return paths;
}

}  // namespace engine
