/*
 * Finds the nearest collider that a ray enters. Colliders join a shared set when switched on and
 * leave it when switched off; CastRay walks that set, skips objects on unwanted layers and asks
 * each remaining shape for its Hit. Boxes are tested in their owner's local space and spheres in
 * world space, yet both answer in multiples of the ray's direction. CastRay normalises that
 * direction first, which makes the answers comparable distances.
 */
#include "engine/device/Rays.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"
#include "engine_core/OrderedSet.h"

namespace engine {
namespace {

/// The colliders that are switched on.
OrderedSet<Collider>& Colliders() {
    static auto* const colliders = new OrderedSet<Collider>;
    return *colliders;
}

/// The part of a ray inside a box, cut down by one pair of parallel planes after the other.
struct Interval {
    float from = -std::numeric_limits<float>::infinity();
    float to = std::numeric_limits<float>::infinity();

    void ClipTo(float origin, float direction, float halfSize) {
        // A ray parallel to the planes would divide by zero. Between them it keeps the interval as
        // it is; outside, the interval becomes empty.
        if (direction == 0) {
            if (std::abs(origin) > halfSize) to = -std::numeric_limits<float>::infinity();
            return;
        }
        // From 3 with direction -1 and half size 0.5, a is 3.5 and b is 2.5. The nearer plane
        // depends on the direction's sign, hence the min and max below.
        const float a = (-halfSize - origin) / direction, b = (halfSize - origin) / direction;
        from = std::max(from, std::min(a, b));
        to = std::min(to, std::max(a, b));
    }
};

}  // namespace

void Collider::Describe(Fields& f) {
    f("centre", &Collider::centre);
}

void Collider::Enabled() {
    Colliders().Add(this);
}

void Collider::Disabled() {
    Colliders().Remove(this);
}

void BoxCollider::Describe(Fields& f) {
    f.Base<Collider>();
    f("size", &BoxCollider::size);
}

std::optional<float> BoxCollider::Hit(const Ray& ray) const {
    const Vec3 start = Owner()->PointToLocal(ray.origin);
    // The difference of two converted points cancels the owner's position. It is not normalised,
    // so a multiple along it means the same along the world ray.
    const Vec3 direction = Owner()->PointToLocal(ray.origin + ray.direction) - start;
    const Vec3 origin = start - centre;
    Interval inside;
    inside.ClipTo(origin.x, direction.x, size.x / 2);
    inside.ClipTo(origin.y, direction.y, size.y / 2);
    inside.ClipTo(origin.z, direction.z, size.z / 2);
    // A negative entry means that the ray starts inside or that the box lies behind it.
    if (inside.from < 0 || inside.from > inside.to) return std::nullopt;
    return inside.from;
}

void SphereCollider::Describe(Fields& f) {
    f.Base<Collider>();
    f("radius", &SphereCollider::radius);
}

/// When scaled unevenly, it remains a sphere: the largest scale is used for all axes.
std::optional<float> SphereCollider::Hit(const Ray& ray) const {
    const Vec3 scale = Owner()->WorldScale();
    const float maxScale = std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
    const Vec3 toCentre = Owner()->PointToWorld(centre) - ray.origin;
    const float squaredDirection = ray.direction.SquaredLength();
    if (squaredDirection == 0) return std::nullopt;
    const float nearest = Dot(toCentre, ray.direction) / squaredDirection;
    // For a unit ray with the centre 5 ahead and 0.3 aside and a radius of 0.5, half the chord is
    // the root of 0.25 - 0.09, which is 0.4, so the ray enters at 4.6.
    const float squaredMiss = (toCentre - ray.direction * nearest).SquaredLength();
    const float squaredHalf =
        (radius * radius * maxScale * maxScale - squaredMiss) / squaredDirection;
    if (squaredHalf < 0) return std::nullopt;
    const float entry = nearest - std::sqrt(squaredHalf);
    if (entry < 0) return std::nullopt;
    return entry;
}

std::optional<RayHit> CastRay(const Ray& ray, float length, uint32_t layers) {
    const Ray unit{ray.origin, Normalized(ray.direction)};
    std::optional<RayHit> nearest;
    for (Collider* collider : Colliders().All()) {
        Object* object = collider->Owner();
        // Bit n of the mask stands for layer n, so the layer must be from 0 to 31.
        if (!(layers >> object->Layer() & 1)) continue;
        const auto distance = collider->Hit(unit);
        // At equal distances the collider found first is kept.
        if (!distance || *distance > length || (nearest && *distance >= nearest->distance))
            continue;
        nearest = {object, collider, unit.origin + unit.direction * *distance, *distance};
    }
    return nearest;
}

}  // namespace engine
