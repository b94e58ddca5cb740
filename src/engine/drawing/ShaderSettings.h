#pragma once

#include <memory>

namespace engine {

class Texture;

// Graphics settings of scenes that have no visible effect in this engine. They are stored, so that
// code that sets them also reads them back.

/// Settings of all shaders. The values and keywords that they share are in GlobalMaterial().
struct ShaderSettings {
    int maxDetail = 300;       // maximum level of detail of all shaders
    int shadowResolution = 1;  // 0: low, 3: very high
    bool fog = false;
};
ShaderSettings& GetShaderSettings();

/// A pool of textures for cameras to draw into.
class TemporaryTextures {
  public:
    static std::shared_ptr<Texture> Acquire(int width, int height);
    static void Release(const std::shared_ptr<Texture>& texture);
};

}  // namespace engine
