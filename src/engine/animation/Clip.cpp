/*
 * Names the fields that a clip file can hold and loads such files. Read() fills a new clip through
 * those descriptions and then settles its length; Find() looks clips up by the name that Read()
 * takes from the path.
 */
#include "engine/animation/Clip.h"

#include <algorithm>

#include "engine/assets/TemplateReader.h"
#include "engine/objects/Classes.h"

namespace engine {

void Clip::Describe(Fields& f) {
    f("length", &Clip::length);
    f("wrap", &Clip::wrap);
    f("curve", &Clip::tracks);
    f("event", &Clip::events);
}

void Clip::Track::Describe(Fields& f) {
    f("path", &Track::path);
    f("field", &Track::field);
    f("keys", &Track::curve);
}

void Clip::TimedEvent::Describe(Fields& f) {
    f("time", &TimedEvent::time);
    f("method", &TimedEvent::method);
    f("text", &TimedEvent::text);
}

float Clip::EndTime() const {
    float last = 0;
    for (const Track& track : tracks) last = std::max(last, track.curve.Duration());
    for (const TimedEvent& event : events) last = std::max(last, event.time);
    return last;
}

std::shared_ptr<Clip> Clip::Find(const std::vector<std::shared_ptr<Clip>>& clips,
                                 std::string_view name) {
    // Null entries are skipped, and the first of several clips with the same name wins.
    for (const auto& clip : clips)
        if (clip && clip->name == name) return clip;
    return nullptr;
}

AssetPtr Clip::Read(const std::string& path, std::string bytes, std::string& error) {
    auto clip = std::make_shared<Clip>();
    clip->name = NameOf(path);
    // Replaces the default of 1, so that a file without a length is noticed below and ends with
    // its last key or event.
    clip->length = 0;
    if (!TemplateReader::ReadRecordFile(ClassOf<Clip>(), clip.get(), path, bytes, error))
        return nullptr;
    if (clip->length <= 0) clip->length = clip->EndTime();
    return clip;
}

}  // namespace engine
