#pragma once

#include "engine/objects/Component.h"

/// Logs low-memory warnings of the device, and closes the log at the end.
class GameLogBehaviour : public engine::Component {
  public:
    void Created() override;
    void Destroyed() override;

  private:
    void OnLowMemory();
};
