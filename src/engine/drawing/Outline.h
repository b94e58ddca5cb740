#pragma once

#include <vector>

#include "engine/drawing/Renderer.h"
#include "engine/objects/Ref.h"

namespace engine {

class Texture;

/// An edge in one colour around the sprites and meshes below its object, and behind them. What is
/// as thin as a shadow or a light has none.
class Outline : public Renderer {
  public:
    static void Describe(Fields& f);

    Colour colour;
    float width = 0.04f;  // in the world's units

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
