#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

class Texture;

/// The copies of textures on the graphics card. They are updated when the original changes, and
/// deleted when it is gone.
class GpuTextures {
  public:
    explicit GpuTextures(SDL_Renderer* renderer) : m_Renderer(renderer) {}

    /// Null when the card has no room for it.
    SDL_Texture* Get(const std::shared_ptr<const Texture>& texture, bool grey);
    void DropUnused();
    void Clear();

  private:
    struct Destroy {
        void operator()(SDL_Texture* texture) const;
    };
    struct Copy {
        std::weak_ptr<const Texture> original;
        uint64_t version = 0;
        std::unique_ptr<SDL_Texture, Destroy> texture;
    };
    using Copies = std::unordered_map<const Texture*, Copy>;
    static void Upload(const Texture& texture, bool grey, Copy& copy);

    SDL_Renderer* m_Renderer;
    Copies m_Coloured, m_Grey;
};

}  // namespace engine
