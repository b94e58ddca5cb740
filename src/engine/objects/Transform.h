#pragma once

#include <cstdint>

#include "engine/maths/Matrix.h"
#include "engine/maths/Rotation.h"

namespace engine {

class Object;
class RectTransform;

/// An object's pose relative to its parent, and the world pose that results from it. World matrices
/// are cached until the object or one of its parents moves.
class Transform {
  public:
    Vec3 LocalPosition() const { return m_LocalPosition; }
    void SetLocalPosition(Vec3 position);
    Rotation LocalRotation() const { return m_LocalRotation; }
    void SetLocalRotation(Rotation rotation);
    Vec3 LocalEuler() const { return m_LocalRotation.Euler(); }
    void SetLocalEuler(Vec3 degrees) { SetLocalRotation(Rotation::FromEuler(degrees)); }
    Vec3 LocalScale() const { return m_LocalScale; }
    void SetLocalScale(Vec3 scale);

    Vec3 Position() const { return LocalToWorld().Position(); }
    void SetPosition(Vec3 position);
    Rotation WorldRotation() const;
    void SetRotation(Rotation rotation);
    Vec3 Euler() const { return WorldRotation().Euler(); }
    void SetEuler(Vec3 degrees) { SetRotation(Rotation::FromEuler(degrees)); }
    /// Only approximate if the object is rotated relative to a parent with uneven scale.
    Vec3 WorldScale() const;

    Vec3 Forward() const { return WorldRotation() * Vec3(0, 0, 1); }
    Vec3 Up() const { return WorldRotation() * Vec3(0, 1, 0); }
    Vec3 Right() const { return WorldRotation() * Vec3(1, 0, 0); }
    void LookAt(Vec3 point);

    const Matrix& LocalToWorld() const;
    /// Along an axis that is scaled to 0, every point maps to 0.
    Matrix WorldToLocal() const;
    Vec3 PointToWorld(Vec3 local) const { return LocalToWorld().TransformPoint(local); }
    Vec3 PointToLocal(Vec3 world) const;
    Vec3 DirectionToWorld(Vec3 local) const { return WorldRotation() * local; }
    Vec3 DirectionToLocal(Vec3 world) const { return WorldRotation().Inverse() * world; }

    /// Increases whenever the world pose may have changed: a cheap way to check for movement.
    uint32_t PoseVersion() const;

  protected:
    friend class RectTransform;
    Transform() = default;
    ~Transform() = default;

    /// Marks the world pose of this object and everything below it as stale. A rectangle that moves
    /// writes m_LocalPosition directly and then calls this.
    void PoseChanged();
    /// Does nothing when the parent is scaled to 0 along an axis.
    void SetWorldPose(const Matrix& world, Rotation rotation);
    const Transform* ParentTransform() const;
    Vec3 VectorToLocal(Vec3 world) const;

    Vec3 m_LocalPosition;
    Vec3 m_LocalScale{1, 1, 1};
    Rotation m_LocalRotation;
    mutable Matrix m_LocalToWorld;
    mutable bool m_WorldIsStale = true;
    uint32_t m_PoseVersion = 0;
};

}  // namespace engine
