#pragma once

#include "engine/objects/Component.h"

/// Unloads unused assets when the device runs low on memory, at most once a minute.
class MemoryCollectComponent : public engine::Component {
  public:
    void Created() override;
    void Frame() override;
    void Destroyed() override;

  private:
    void OnLowMemory() { m_bLowMemory = true; }

    static constexpr double m_UnloadUnusedAssetsInterval = 60;

    bool m_bLowMemory = false;
    double m_LastUnloadUnusedAssetsTime = 0;
};
