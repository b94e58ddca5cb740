#pragma once

#include <memory>
#include <vector>

#include "engine/drawing/Renderer.h"
#include "engine/objects/Ref.h"

namespace engine {

// What effects ask of a graphics card beyond drawing the scene: shaders, light, pictures that are
// drawn aside and blended in later. None of it changes what is seen here. It is remembered, so
// that code written for it runs and can read back what it asked for.

/// What holds for all shaders. Values and keywords that they share are in GlobalMaterial().
struct ShaderSettings {
    int mostDetail = 300;      // the level of detail that no shader may pass
    int shadowResolution = 1;  // 0: low, 3: very high
    bool fog = false;
};
ShaderSettings& GetShaderSettings();

/// Textures to draw into for a moment. Handed out again after they were given back.
class TemporaryTextures {
  public:
    static std::shared_ptr<Texture> Take(int width, int height);
    static void GiveBack(const std::shared_ptr<Texture>& texture);
};

/// Steps of drawing put together beforehand.
class CommandList {
  public:
    enum class Kind : int32_t { SetTarget, Clear, Draw, Copy };
    struct Command {
        Kind kind;
        std::shared_ptr<Texture> source = nullptr, target = nullptr;
        std::shared_ptr<Material> material = nullptr;
        int pass = 0;
        Ref<Renderer> renderer = nullptr;
        Colour colour = kClear;
    };
    void SetTarget(std::shared_ptr<Texture> target);
    void Clear(Colour colour);
    void Draw(Renderer* renderer, std::shared_ptr<Material> material);
    void Copy(std::shared_ptr<Texture> source, std::shared_ptr<Texture> target,
              std::shared_ptr<Material> material = nullptr, int pass = 0);

    const std::vector<Command>& Commands() const { return m_Commands; }
    void Forget() { m_Commands.clear(); }

  private:
    std::vector<Command> m_Commands;
};

}  // namespace engine
