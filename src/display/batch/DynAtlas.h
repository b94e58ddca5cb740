#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/Rect.h"
#include "engine/objects/Component.h"

namespace engine {
class Material;
}

struct DynSpriteData {
    static void Describe(engine::Fields& f);
    std::string name;
    engine::Rect imageRect;  // pixels
    engine::Rect uvRect;     // 0 to 1
};

/// The images of objects that are drawn together. Objects that share a material share a mesh.
class DynAtlas : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    /// Returns null, and logs an error, for an unknown name.
    const DynSpriteData* GetSprite(std::string_view name) const;
    const std::vector<DynSpriteData>& GetListOfSprites() const { return mSprites; }
    const std::shared_ptr<engine::Material>& GetMaterial() const { return m_Material; }

    std::shared_ptr<engine::Material> m_Material;
    std::vector<DynSpriteData> mSprites;
};
