#pragma once

#include <memory>

namespace engine {

class Texture;

// What scenes ask of a graphics card beyond what materials show. None of it changes what is seen
// here. It is remembered, so that code written for it runs and can read back what it asked for.

/// What holds for all shaders. Values and keywords that they share are in GlobalMaterial().
struct ShaderSettings {
    int mostDetail = 300;      // the level of detail that no shader may pass
    int shadowResolution = 1;  // 0: low, 3: very high
    bool fog = false;
};
ShaderSettings& GetShaderSettings();

/// Textures for cameras to draw into for a moment. Handed out again after they were given back.
class TemporaryTextures {
  public:
    static std::shared_ptr<Texture> Take(int width, int height);
    static void GiveBack(const std::shared_ptr<Texture>& texture);
};

}  // namespace engine
