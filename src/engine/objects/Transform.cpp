/*
 * Keeps the pose of an object relative to its parent and derives the world pose on demand. The
 * setters change the local values and call PoseChanged(), which marks the cached matrices of the
 * object and its children as stale. LocalToWorld() rebuilds a stale matrix, refreshing those of
 * the parents first. World setters convert their argument into the parent's space and then use the
 * local setters, so all of these changes take the same path.
 */
#include "engine/objects/Transform.h"

#include "engine/canvas/RectTransform.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

// A scale of 0 gives 0 instead of infinity or NaN: 3 over 2 is 1.5, but 3 over 0 is 0.
float Over(float value, float scale) {
    return scale == 0 ? 0 : value / scale;
}

Vec3 Over(Vec3 value, Vec3 scale) {
    return {Over(value.x, scale.x), Over(value.y, scale.y), Over(value.z, scale.z)};
}

}  // namespace

// The cast is unchecked, so a Transform may only exist as the base of an Object. Null for a root.
const Transform* Transform::ParentTransform() const {
    return static_cast<const Object*>(this)->Parent();
}

// Many callers set the same pose every frame. The setters return early then, so that the world
// poses below are not computed again.

void Transform::SetLocalPosition(Vec3 position) {
    if (ExactlyEqual(position, m_LocalPosition)) return;
    // A rectangle keeps its anchors, so its anchored position changes by the same amount.
    RectTransform* box = static_cast<Object*>(this)->Box();
    if (box) box->m_AnchoredPosition += position - m_LocalPosition;
    m_LocalPosition = position;
    PoseChanged();
}

void Transform::SetLocalRotation(Rotation rotation) {
    // Normalised before the comparison, so that the same rotation given at another length can
    // still match the stored one.
    rotation = Normalized(rotation);
    if (ExactlyEqual(rotation, m_LocalRotation)) return;
    m_LocalRotation = rotation;
    PoseChanged();
}

void Transform::SetLocalScale(Vec3 scale) {
    if (ExactlyEqual(scale, m_LocalScale)) return;
    m_LocalScale = scale;
    PoseChanged();
}

void Transform::SetPosition(Vec3 position) {
    const Transform* parent = ParentTransform();
    SetLocalPosition(parent ? parent->PointToLocal(position) : position);
}

Rotation Transform::WorldRotation() const {
    const Transform* parent = ParentTransform();
    return parent ? parent->WorldRotation() * m_LocalRotation : m_LocalRotation;
}

void Transform::SetRotation(Rotation rotation) {
    const Transform* parent = ParentTransform();
    SetLocalRotation(parent ? parent->WorldRotation().Inverse() * rotation : rotation);
}

Vec3 Transform::WorldScale() const {
    const Matrix& world = LocalToWorld();
    // Projecting each transformed axis onto the rotated one keeps the sign: a root scaled by -2
    // along x yields -2, where the length of the vector would be 2.
    return {Dot(Right(), world.TransformVector({1, 0, 0})),
            Dot(Up(), world.TransformVector({0, 1, 0})),
            Dot(Forward(), world.TransformVector({0, 0, 1}))};
}

void Transform::LookAt(Vec3 point) {
    SetRotation(Rotation::Look(point - Position()));
}

const Matrix& Transform::LocalToWorld() const {
    if (!m_WorldIsStale) return m_LocalToWorld;
    m_LocalToWorld = Matrix::FromPose(m_LocalPosition, m_LocalRotation, m_LocalScale);
    // The parent's matrix becomes current as well. PoseChanged() relies on this: below a stale
    // matrix there is no current one.
    if (const Transform* parent = ParentTransform())
        m_LocalToWorld = parent->LocalToWorld() * m_LocalToWorld;
    m_WorldIsStale = false;
    return m_LocalToWorld;
}

Vec3 Transform::VectorToLocal(Vec3 world) const {
    const Transform* parent = ParentTransform();
    const Vec3 outer = parent ? parent->VectorToLocal(world) : world;
    return Over(m_LocalRotation.Inverse() * outer, m_LocalScale);
}

Vec3 Transform::PointToLocal(Vec3 world) const {
    const Transform* parent = ParentTransform();
    const Vec3 outer = parent ? parent->PointToLocal(world) : world;
    // Undoes the outermost parent first, then the own position, rotation and scale. For an
    // unrotated root at x = 1 with scale 2, world x = 5 becomes (5 - 1) / 2 = 2.
    return Over(m_LocalRotation.Inverse() * (outer - m_LocalPosition), m_LocalScale);
}

Matrix Transform::WorldToLocal() const {
    const Vec3 x = VectorToLocal({1, 0, 0}), y = VectorToLocal({0, 1, 0}),
               z = VectorToLocal({0, 0, 1}), origin = PointToLocal({});
    // Each group of four holds the image of one axis, and the last group that of the world origin.
    return {
        {x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, origin.x, origin.y, origin.z, 1}};
}

void Transform::SetWorldPose(const Matrix& world, Rotation rotation) {
    Matrix local = world;
    if (const Transform* parent = ParentTransform()) {
        const Vec3 scale = parent->WorldScale();
        if (scale.x * scale.y * scale.z == 0) return;
        local = parent->WorldToLocal() * world;
        rotation = parent->WorldRotation().Inverse() * rotation;
    }
    SetLocalPosition(local.Position());
    SetLocalRotation(rotation);
    // `rotation` is relative to the parent by now, so these products are the signed local scale,
    // as in WorldScale().
    SetLocalScale({Dot(rotation * Vec3(1, 0, 0), local.TransformVector({1, 0, 0})),
                   Dot(rotation * Vec3(0, 1, 0), local.TransformVector({0, 1, 0})),
                   Dot(rotation * Vec3(0, 0, 1), local.TransformVector({0, 0, 1}))});
}

uint32_t Transform::PoseVersion() const {
    LocalToWorld();  // PoseChanged() only counts changes of an up-to-date matrix
    return m_PoseVersion;
}

void Transform::PoseChanged() {
    // If this matrix is already stale, so are all matrices below it.
    if (m_WorldIsStale) return;
    m_WorldIsStale = true;
    // Two moves without a read in between count once, since the second finds the matrix already
    // stale.
    ++m_PoseVersion;
    for (Object* child : static_cast<Object*>(this)->m_Children) child->PoseChanged();
}

}  // namespace engine
