#pragma once

#include <vector>

#include "engine/drawing/Renderer.h"
#include "engine/objects/Ref.h"

namespace engine {

class Texture;

/// Draws an outline in one colour around the sprites and meshes that are below its object when it
/// is enabled, and behind them. Parts as transparent as shadows and lights have no outline.
class Outline : public Renderer {
  public:
    static void Describe(Fields& f);

    Colour colour;
    float width = 0.04f;  // world units

    Bounds WorldBounds() const override;
    void Draw(const Camera& camera, std::vector<WorldBatch>& out) override;
    void Enabled() override;

  private:
    void CollectShapes(const Camera& camera);

    std::vector<Ref<Renderer>> m_Parts;
    std::vector<WorldBatch> m_Drawn, m_Shapes;
    std::vector<Matrix> m_Poses;
    std::vector<uint32_t> m_Colours;
};

}  // namespace engine
