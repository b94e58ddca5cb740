#include "engine/assets/AtlasRequests.h"

#include <unordered_map>

#include "engine/drawing/Texture.h"

namespace engine {
namespace {

struct Known {
    bool isRequested = false;
    std::weak_ptr<Atlas> atlas;
};

std::unordered_map<std::string, Known>& Atlases() {
    static std::unordered_map<std::string, Known> atlases;
    return atlases;
}

}  // namespace

Event<const std::string&, AtlasRequests::Answer>& AtlasRequests::OnRequested() {
    static Event<const std::string&, Answer> event;
    return event;
}

void AtlasRequests::Want(const std::string& name) {
    if (name.empty()) return;
    Known& known = Atlases()[name];
    if (known.isRequested || !known.atlas.expired()) return;
    known.isRequested = true;
    OnRequested().Raise(name, [name](std::shared_ptr<Atlas> atlas) { Loaded(name, atlas); });
}

void AtlasRequests::Loaded(const std::string& name, const std::shared_ptr<Atlas>& atlas) {
    Atlases()[name] = {false, atlas};
}

}  // namespace engine
