#pragma once

#include <cstdint>
#include <optional>

#include "engine/drawing/Camera.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

namespace engine {

/// A shape that rays can hit while it is switched on.
class Collider : public Component {
  public:
    static void Describe(Fields& f);
    Vec3 centre;
    /// Returns where the ray enters the shape, in multiples of the ray's direction; nullopt when it
    /// misses or starts inside.
    virtual std::optional<float> Hit(const Ray& ray) const = 0;
    void Enabled() override;
    void Disabled() override;
};

class BoxCollider : public Collider {
  public:
    static void Describe(Fields& f);
    Vec3 size{1, 1, 1};
    std::optional<float> Hit(const Ray& ray) const override;
};

class SphereCollider : public Collider {
  public:
    static void Describe(Fields& f);
    float radius = 0.5f;
    std::optional<float> Hit(const Ray& ray) const override;
};

struct RayHit {
    Object* object = nullptr;
    Collider* collider = nullptr;
    Vec3 point;
    float distance = 0;
};

/// All layers except layer 2.
inline constexpr uint32_t kDefaultRayLayers = ~(1u << 2);

/// Returns the nearest hit.
std::optional<RayHit> CastRay(const Ray& ray, float length = 1e9f,
                              uint32_t layers = kDefaultRayLayers);

}  // namespace engine
