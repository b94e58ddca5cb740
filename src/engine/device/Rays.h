#pragma once

#include <cstdint>
#include <optional>

#include "engine/drawing/Camera.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

namespace engine {

/// A shape that rays hit. Switched off, they pass through.
class Collider : public Component {
  public:
    static void Describe(Fields& f);
    Vec3 centre;
    /// How far along the ray it enters the shape, in lengths of the ray's direction. A ray that
    /// starts within never does.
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

/// Layer 2 is left out unless asked for.
inline constexpr uint32_t kDefaultRayLayers = ~(1u << 2);

/// The nearest hit.
std::optional<RayHit> CastRay(const Ray& ray, float length = 1e9f,
                              uint32_t layers = kDefaultRayLayers);

}  // namespace engine
