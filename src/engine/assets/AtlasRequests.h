#pragma once

#include <memory>
#include <string>

#include "engine_core/Event.h"

namespace engine {

class Atlas;

/// Tells the game which atlases its templates need. The ".sprite" file of a picture names its
/// atlas. When a template uses the picture and that atlas is not loaded, the event is raised with
/// the atlas's name, and not again until it is answered. The picture itself is shown immediately.
class AtlasRequests {
  public:
    using Answer = Callback<void(std::shared_ptr<Atlas>)>;
    static Event<const std::string&, Answer>& OnRequested();

    static void Request(const std::string& name);
    static void OnLoaded(const std::string& name, const std::shared_ptr<Atlas>& atlas);
};

}  // namespace engine
