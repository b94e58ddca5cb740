#pragma once

#include <memory>
#include <string>

#include "engine_core/Event.h"

namespace engine {

class Atlas;

/// Tells the game which atlases its templates want. A picture says in its ".sprite" file which
/// atlas it belongs to; when a template shows it and that atlas is not loaded, the event names
/// the atlas, once until it has been answered. The picture itself shows at once all the same.
class AtlasRequests {
  public:
    using Answer = Callback<void(std::shared_ptr<Atlas>)>;
    static Event<const std::string&, Answer>& OnRequested();

    static void Want(const std::string& name);
    static void Loaded(const std::string& name, const std::shared_ptr<Atlas>& atlas);
};

}  // namespace engine
