#pragma once

#include "engine/objects/Component.h"

/// Notes in the log that the device runs out of memory, and closes the log at the end.
class GameLogBehaviour : public engine::Component {
  public:
    void Created() override;
    void Destroyed() override;

  private:
    void OnLowMemory();
};
