/*
 * Collects the renderers below its object once and later writes two colours into their property
 * overrides, so PreHandle() must run before SetIdentityColor() can reach a renderer.
 */
#pragma once

#include <vector>

#include "engine/drawing/Renderer.h"
#include "engine/objects/Object.h"

/// Applies the colours of the unit's team to an effect.
class EffectIdentityColorHelper : public engine::Component {
  public:
    void PreHandle() {
        const auto found = Owner()->GetAllInChildren<engine::Renderer>(true);
        // Replaces the earlier list, so a second call does not add duplicates.
        renderers.assign(found.begin(), found.end());
    }
    void SetIdentityColor(engine::Colour color, engine::Colour AvgColor) {
        static const engine::PropertyId kOwn("_IdentityColor"), kAverage("_AvgColor");
        for (const auto& renderer : renderers) {
            if (!renderer) continue;
            renderer->Overrides().Set(kOwn, color);
            renderer->Overrides().Set(kAverage, AvgColor);
        }
    }

  private:
    std::vector<engine::Ref<engine::Renderer>> renderers;
};
