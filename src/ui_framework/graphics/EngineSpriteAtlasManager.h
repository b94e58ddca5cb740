#pragma once

#include <string>

#include "engine/assets/AtlasRequests.h"
#include "engine/objects/Component.h"

/// Loads the atlases for the pictures in window templates. Belongs on the root of the client.
class EngineSpriteAtlasManager : public engine::Component {
  public:
    void Created() override;
    void Destroyed() override;

    void OnAtlasRequested(const std::string& tag, engine::AtlasRequests::Answer action);
};
