/*
 * Raises an event for an atlas that is needed but not loaded. Request() marks the name as pending;
 * OnLoaded() clears the mark and remembers the atlas weakly, so the event can come again once
 * nobody holds the atlas.
 */
#include "engine/assets/AtlasRequests.h"

#include <unordered_map>

#include "engine/drawing/Texture.h"

namespace engine {
namespace {

struct AtlasEntry {
    bool isRequested = false;
    std::weak_ptr<Atlas> atlas;
};

std::unordered_map<std::string, AtlasEntry>& Atlases() {
    static std::unordered_map<std::string, AtlasEntry> atlases;
    return atlases;
}

}  // namespace

Event<const std::string&, AtlasRequests::Answer>& AtlasRequests::OnRequested() {
    static Event<const std::string&, Answer> event;
    return event;
}

void AtlasRequests::Request(const std::string& name) {
    if (name.empty()) return;
    AtlasEntry& entry = Atlases()[name];
    if (entry.isRequested || !entry.atlas.expired()) return;
    // Set before the event, as a handler may answer at once and clear it.
    entry.isRequested = true;
    OnRequested().Raise(name, [name](std::shared_ptr<Atlas> atlas) { OnLoaded(name, atlas); });
}

void AtlasRequests::OnLoaded(const std::string& name, const std::shared_ptr<Atlas>& atlas) {
    // An empty answer also clears the mark, so a later request asks again.
    Atlases()[name] = {false, atlas};
}

}  // namespace engine
