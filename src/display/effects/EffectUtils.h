#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

enum class EffectAdaptType : int32_t { AdaptByScreenWidth = 0 };
enum class AxleType : int32_t { X = 0, Y = 1, Z = 2 };

class EffectUtils {
  public:
    /// Stretches the particles of an effect that spans the screen, on screens that are wider or
    /// narrower than the one it was made for.
    static void AdaptEffectByScreen(const engine::Object* go, EffectAdaptType adaptType,
                                    AxleType axleType);
};

/// Makes the particles below its object smaller where the screen is not as wide as they need.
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
