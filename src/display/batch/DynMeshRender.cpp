/*
 * Computes what one object adds to a shared mesh: world positions, image coordinates, colours and
 * the packed second layer. Created() looks up the images and the shape, and Enabled() registers
 * the object with its manager and starts the animations. The manager's mesh then calls OnUpdate()
 * before it copies the data: animations run first, local corners and colours are rebuilt if
 * something changed, and the corners are placed in the world every time. Subclasses supply the
 * shape and can replace the scroll offset, the pose and the manager.
 */
#include "display/batch/DynMeshRender.h"

#include <algorithm>

#include "display/batch/DynMeshRenderMgr.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "foundation/LogUtils.h"

using engine::Colour;
using engine::Matrix;
using engine::Rotation;
using engine::Vec2;
using engine::Vec3;

using Shape = std::shared_ptr<const MeshRenderDataTemp>;

namespace {

constexpr const char* kNoLayer = "none";

Vec3 Scaled(Vec3 a, Vec3 b) {
    return {a.x * b.x, a.y * b.y, a.z * b.z};
}

template <class T>
T At(const std::vector<T>& list, size_t index) {
    // Past the end this gives a default value, so shapes without uvs or colours need no case of
    // their own.
    return index < list.size() ? list[index] : T();
}

/// Corners from the upper left, clockwise; `up` leads to the upper edge.
Shape Quad(Vec3 up) {
    const Vec3 right{0.5f, 0, 0};
    MeshRenderDataTemp quad;
    quad.vertices = {up - right, up + right, right - up, -up - right};
    // In the same order as the corners, so the upper left gets (0, 1).
    quad.uv = {{0, 1}, {1, 1}, {1, 0}, {0, 0}};
    // Two triangles that share the diagonal from the lower left (3) to the upper right (1).
    quad.indexs = {3, 1, 0, 3, 2, 1};
    return std::make_shared<const MeshRenderDataTemp>(std::move(quad));
}

/// Returns a coordinate of the second layer. On a scrolling axis, half of the image is visible.
float Layer(float start, float length, float at, bool scrolls, float scrolled) {
    if (!scrolls) return start + length * std::clamp(at, 0.0f, 1.0f);
    // With start 0.2, length 0.4 and scrolled 0.5, the two edges of the quad get 0.3 and 0.5, the
    // middle half of the image. At scrolled 1 they get 0.4 and 0.6, which ends exactly at the
    // image's edge.
    return start + length / 2 * (scrolled + at);
}

/// Packs two colour channels into one number. Animations can exceed the range of a channel.
float Packed(float high, float low) {
    // Channels of 1 and 0.5 become 255 and 127, packed as 255 * 256 + 127 = 65407. Without the
    // clamp, a low channel above 1 would spill into the high one. The largest result, 65535, is
    // still exact in a float.
    const auto byte = [](float channel) {
        return static_cast<int>(engine::Clamp01(channel) * 255);
    };
    return static_cast<float>(byte(high) * 256 + byte(low));
}

}  // namespace

void DynMeshDataCurve::Describe(engine::Fields& f) {
    f("m_BindTranform", &DynMeshDataCurve::m_BindTranform);
    f("m_bParentRotate", &DynMeshDataCurve::m_bParentRotate);
    f("m_BindOffset", &DynMeshDataCurve::m_BindOffset);
    f("m_LocalPosition", &DynMeshDataCurve::m_LocalPosition);
    f("m_LocalRotateAngle", &DynMeshDataCurve::m_LocalRotateAngle);
    f("m_LocalScale", &DynMeshDataCurve::m_LocalScale);
    f("m_FaceToCamera", &DynMeshDataCurve::m_FaceToCamera);
    f("m_MainColor", &DynMeshDataCurve::m_MainColor);
    f("m_MainColorBright", &DynMeshDataCurve::m_MainColorBright);
    f("m_UvColor", &DynMeshDataCurve::m_UvColor);
    f("m_bUVx", &DynMeshDataCurve::m_bUVx);
    f("m_bUVy", &DynMeshDataCurve::m_bUVy);
}

void DynMeshRender::Describe(engine::Fields& f) {
    f("m_DataCurve", &DynMeshRender::m_DataCurve);
    f("m_DynAtlas", &DynMeshRender::m_DynAtlas);
    f("m_SpriteName", &DynMeshRender::m_SpriteName);
    f("m_Sprite2Name", &DynMeshRender::m_Sprite2Name);
    f("m_DynAnimationData", &DynMeshRender::m_DynAnimationData);
    f("m_bEnable", &DynMeshRender::m_bEnable);
}

// --- joining and leaving the shared mesh ---

void DynMeshRender::Created() {
    if (!m_DynAtlas) return LogUtils::LogError("m_DynAtlasisnull,name:{0}", Owner()->Name());
    const DynSpriteData* image = m_DynAtlas->GetSprite(m_SpriteName);
    const bool hasLayer = m_Sprite2Name != kNoLayer;
    const DynSpriteData* layer = hasLayer ? m_DynAtlas->GetSprite(m_Sprite2Name) : nullptr;
    // Leaves m_Shape null, and the manager's mesh skips objects without a shape.
    if (!image || (hasLayer && !layer)) return;
    m_Image = image->uvRect;
    if (layer) m_Image2 = layer->uvRect;
    m_Shape = FindShape();
    // Each animation keeps a pointer to its settings, so m_DynAnimationData must not grow, shrink
    // or move from here on.
    for (const DynAnimationData& data : m_DynAnimationData) m_DynAnimation.emplace_back(data);
}

DynMeshRenderMgr* DynMeshRender::Mgr() const {
    return DynMeshRenderMgr::Instance();
}

void DynMeshRender::Enabled() {
    DynMeshRenderMgr* mgr = Mgr();
    // Without a manager nothing would call OnUpdate(), so the animations are not started either.
    if (!mgr) return;
    mgr->AddDynMeshData(this);
    // Restarts the animations from their beginning each time the object is enabled.
    for (DynAnimation& animation : m_DynAnimation) animation.Play();
}

void DynMeshRender::Disabled() {
    if (DynMeshRenderMgr* mgr = Mgr()) mgr->RemoveDynMeshData(this);
}

void DynMeshRender::SetBindTransform(engine::Object* transform, bool needRotatle, Vec3 bindOffset) {
    // Needs no Change(), because Place() reads the binding again on each update.
    m_DataCurve.m_BindTranform = transform;
    m_DataCurve.m_bParentRotate = needRotatle;
    m_DataCurve.m_BindOffset = bindOffset;
}

void DynMeshRender::ChangeAlpha(float alpha) {
    m_DataCurve.m_AlphaControl = alpha;
    Change();
}

void DynMeshRender::ChangeSprite(std::string_view name) {
    if (!m_Shape || !m_DynAtlas || name == m_SpriteName) return;
    // Stored even if the atlas lacks the name. A sequence that asks for it on every frame then
    // logs the error once, not each time.
    m_SpriteName = name;
    if (const DynSpriteData* image = m_DynAtlas->GetSprite(name)) m_Image = image->uvRect;
    Change();
}

// --- mesh data ---

void DynMeshRender::OnUpdate(const Matrix& view) {
    // Has to come first: the animations set m_IsChanged, which the next lines test.
    for (DynAnimation& animation : m_DynAnimation) animation.Update(*this);
    // Corners that face the camera depend on the view, so they are rebuilt even if nothing
    // changed. The colours do not depend on it.
    if (m_IsChanged || m_DataCurve.m_FaceToCamera) UpdateMesh(view);
    if (std::exchange(m_IsChanged, false)) UpdateColours();
    // Runs without a change, too, because the followed object can move at any time.
    Place();
}

void DynMeshRender::UpdateMesh(const Matrix& view) {
    const DynMeshDataCurve& curve = m_DataCurve;
    const Vec3 centre = curve.m_LocalPosition + curve.m_CalPosition;
    const Vec3 scale = Scaled(curve.m_LocalScale, curve.m_CalScale);
    const Rotation turn =
        Rotation::FromEuler(curve.m_LocalRotateAngle) * Rotation::FromEuler(curve.m_CalRotate);
    // The first two rows of the view's rotation are the camera's right and up axes in world space.
    // Corners built from them stay parallel to the screen; the object's own rotation, animated or
    // not, and the z of its corners have no effect then.
    const Vec3 right{view.m[0], view.m[4], view.m[8]}, up{view.m[1], view.m[5], view.m[9]};
    m_DynMeshData.m_LocalVertexes.clear();
    for (const Vec3 corner : m_Shape->vertices) {
        const Vec3 sized = Scaled(corner, scale);
        m_DynMeshData.m_LocalVertexes.push_back(
            centre + (curve.m_FaceToCamera ? right * sized.x + up * sized.y : turn * sized));
    }
}

void DynMeshRender::UpdateColours() {
    const DynMeshDataCurve& curve = m_DataCurve;
    const size_t count = m_Shape->vertices.size();
    const Vec2 scrolled = Scrolled();
    const bool hasLayer = m_Sprite2Name != kNoLayer;
    // All lists get one entry for each vertex of the shape. The shared mesh appends them side by
    // side, so a shorter list would shift the data of every object after this one.
    m_DynMeshData.m_Uvs.resize(count);
    m_DynMeshData.m_Uv2s.resize(count);
    m_DynMeshData.m_Colors.resize(count);
    m_DynMeshData.m_Normals.resize(count);
    for (size_t i = 0; i < count; ++i) {
        const Vec2 uv = At(m_Shape->uv, i);
        m_DynMeshData.m_Uvs[i] = {m_Image.x + m_Image.width * uv.x,
                                  m_Image.y + m_Image.height * uv.y};
        m_DynMeshData.m_Uv2s[i] = {
            Layer(m_Image2.x, m_Image2.width, uv.x, curve.m_bUVx, scrolled.x),
            Layer(m_Image2.y, m_Image2.height, uv.y, curve.m_bUVy, scrolled.y)};
        const Colour vertexColour = At(m_Shape->colors, i);
        // Fades only the alpha channel, of both layers.
        const Colour faded{1, 1, 1, curve.m_AlphaControl};
        m_DynMeshData.m_Colors[i] = curve.m_MainColor * vertexColour * faded;
        const Colour layer = hasLayer ? curve.m_UvColor * vertexColour * faded : engine::kClear;
        // Red and green go into x, blue and alpha into y, and the brightness of the first layer
        // into z.
        m_DynMeshData.m_Normals[i] = {Packed(layer.r, layer.g), Packed(layer.b, layer.a),
                                      curve.m_MainColorBright};
    }
}

Matrix DynMeshRender::PoseOf(const engine::Object& bound) const {
    return bound.LocalToWorld();
}

void DynMeshRender::Place() {
    const DynMeshDataCurve& curve = m_DataCurve;
    const engine::Object* bound = curve.m_BindTranform;
    Matrix pose;
    if (bound)
        pose = curve.m_FaceToCamera ? Matrix::FromPose(bound->Position(), {}, {1, 1, 1})
                                    : PoseOf(*bound);
    // The offset goes through the whole pose, so it scales and turns with it. For an object at
    // (10, 0, 0) with scale 2 and no rotation, an offset of (0, 1, 0) moves the origin to (10, 2,
    // 0). This has to be worked out before the translation is overwritten below.
    const Vec3 position = pose.TransformPoint(curve.m_BindOffset);
    pose.m[12] = position.x;
    pose.m[13] = position.y;
    pose.m[14] = position.z;
    m_DynMeshData.m_Vertexes.clear();
    for (const Vec3 corner : m_DynMeshData.m_LocalVertexes)
        m_DynMeshData.m_Vertexes.push_back(pose.TransformPoint(corner));
}

// --- subclasses ---

Shape DynMeshSpriteRender::FindShape() {
    static const Shape quad = Quad({0, 0.5f, 0});
    return quad;
}

Vec2 DynMeshSpriteRender::Scrolled() const {
    const Vec2 scrolled = m_DataCurve.m_CalUV;
    // At 1, Layer() just reaches the far edge of the image; more would show its neighbours in the
    // atlas.
    return {std::clamp(scrolled.x, 0.0f, 1.0f), std::clamp(scrolled.y, 0.0f, 1.0f)};
}

void DynMeshFbxRender::Describe(engine::Fields& f) {
    f.Base<DynMeshRender>();
    f("m_Path_MeshId", &DynMeshFbxRender::m_Path_MeshId);
}

Shape DynMeshFbxRender::FindShape() {
    const auto* filter = Owner()->Get<engine::MeshFilter>();
    if (!filter || !filter->mesh) {
        LogUtils::LogError("MeshFilter is null DynMeshFbxRender");
        return nullptr;
    }
    DynMeshRenderMgr* mgr = DynMeshRenderMgr::Instance();
    // The manager has to exist before this object is created, or the object gets no shape and is
    // not drawn.
    return mgr ? mgr->ShapeOf(m_Path_MeshId, *filter->mesh) : nullptr;
}

Matrix DynMeshFbxRender::PoseOf(const engine::Object& bound) const {
    if (m_DataCurve.m_bParentRotate) return bound.LocalToWorld();
    // Keeps the position and scale of the followed object but leaves out its rotation.
    return Matrix::FromPose(bound.Position(), {}, bound.WorldScale());
}

Shape DynGroundSpriteRender::FindShape() {
    constexpr float kLift = 0.1f;
    static const Shape quad = Quad({0, 0, 0.5f});
    // Adds to the stored position, so this method may run only once for each object; a second call
    // would lift it by 0.2 in total.
    m_DataCurve.m_LocalPosition.y += kLift;
    // The quad lies in the x-z plane, so its depth has to be in z: a scale of (2, 3, 1) becomes
    // (2, 3, 3) and draws an image 2 wide and 3 deep.
    m_DataCurve.m_LocalScale.z = m_DataCurve.m_LocalScale.y;
    m_DataCurve.m_LocalRotateAngle = {};
    return quad;
}

DynMeshRenderMgr* DynGroundSpriteRender::Mgr() const {
    return DynGroundRenderMgr::Instance();
}

void DynGroundSpriteRender::Created() {
    if (m_DynAtlas) return DynMeshRender::Created();
    LogUtils::LogError("DynGroundSpriteRenderm_DynAtlasisnull,name:{0}", Owner()->Name());
}

void DynGroundSpriteRender::Enabled() {
    if (!Mgr()) LogUtils::LogError("DynGroundSpriteRender DynGroundRenderMgr is null!");
    DynMeshRender::Enabled();
}
