#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

enum class EffectAdaptType : int32_t { AdaptByScreenWidth = 0 };
enum class AxleType : int32_t { X = 0, Y = 1, Z = 2 };

class EffectUtils {
  public:
    /// Stretches the particles of a full-screen effect to the width of this screen.
    static void AdaptEffectByScreen(const engine::Object* go, EffectAdaptType adaptType,
                                    AxleType axleType);
};

/// Shrinks the particles below its object on narrow screens.
class ScaleParticles : public engine::Component {
  public:
    void Created() override;
    void FirstFrame() override;

  private:
    struct ScaleData {
        engine::Ref<engine::Object> transform;
        engine::Vec3 beginScale;
    };
    std::vector<ScaleData> scaleDatas;
};
