#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "display/batch/DynAnimation.h"
#include "display/batch/DynAtlas.h"
#include "engine/maths/Matrix.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Component.h"

class DynMeshRenderMgr;

namespace engine {
class Object;
}

/// The position and look of an object in a shared mesh. Animations write the members that begin
/// with `m_Cal`, and the colours.
struct DynMeshDataCurve {
    static void Describe(engine::Fields& f);

    engine::Ref<engine::Object> m_BindTranform;  // the object to follow
    bool m_bParentRotate = false;  // also follow its rotation; only models can turn this off
    engine::Vec3 m_BindOffset;
    engine::Vec3 m_LocalPosition;
    engine::Vec3 m_LocalRotateAngle;  // degrees
    engine::Vec3 m_LocalScale{1, 1, 1};
    bool m_FaceToCamera = false;
    engine::Colour m_MainColor;
    float m_MainColorBright = 1;
    engine::Colour m_UvColor = engine::kClear;  // of the second layer
    bool m_bUVx = false, m_bUVy = false;        // the second layer scrolls
    float m_AlphaControl = 1;

    engine::Vec3 m_CalPosition, m_CalRotate, m_CalScale{1, 1, 1};
    engine::Vec2 m_CalUV;
};

/// A shape that is drawn many times. Missing uvs count as zero, missing colours as white.
struct MeshRenderDataTemp {
    std::vector<engine::Vec3> vertices;
    std::vector<engine::Vec2> uv;
    std::vector<engine::Colour> colors;
    std::vector<uint32_t> indexs;
};

/// The part that one object adds to the shared mesh. The normals hold the second layer's colour,
/// packed into two numbers, and the brightness.
struct DynMeshRenderData {
    std::vector<engine::Vec3> m_Vertexes, m_LocalVertexes, m_Normals;
    std::vector<engine::Vec2> m_Uvs, m_Uv2s;
    std::vector<engine::Colour> m_Colors;
};

/// One of many small objects that are drawn with one call. While active, it is part of the mesh for
/// its atlas's material.
class DynMeshRender : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void SetBindTransform(engine::Object* transform, bool needRotatle, engine::Vec3 bindOffset);
    void Enable(bool bEnable) { m_bEnable = bEnable; }
    bool IsEnable() const { return IsActiveAndOn() && m_bEnable; }
    void ChangeAlpha(float alpha);
    /// Keeps the current image when `name` is unknown.
    void ChangeSprite(std::string_view name);
    /// Applies changes to its look with the next frame.
    void Change() { m_IsChanged = true; }

    /// Advances the animations by a frame, and updates the mesh data.
    void OnUpdate(const engine::Matrix& view);
    const DynMeshRenderData& GetDynMeshRenderData() const { return m_DynMeshData; }
    /// Null when there is nothing to draw.
    const MeshRenderDataTemp* GetShape() const { return m_Shape.get(); }

    void Created() override;
    void Enabled() override;
    void Disabled() override;

    DynMeshDataCurve m_DataCurve;
    engine::Ref<DynAtlas> m_DynAtlas;
    std::string m_SpriteName;
    std::string m_Sprite2Name = "none";
    std::vector<DynAnimationData> m_DynAnimationData;
    bool m_bEnable = true;

  protected:
    virtual std::shared_ptr<const MeshRenderDataTemp> FindShape() = 0;
    /// Returns the scroll offset of the second layer.
    virtual engine::Vec2 Scrolled() const { return m_DataCurve.m_CalUV; }
    virtual DynMeshRenderMgr* Mgr() const;
    /// Returns the transform from `bound` to the world.
    virtual engine::Matrix PoseOf(const engine::Object& bound) const;

  private:
    void UpdateMesh(const engine::Matrix& view);
    void UpdateColours();
    void Place();

    std::shared_ptr<const MeshRenderDataTemp> m_Shape;
    DynMeshRenderData m_DynMeshData;
    engine::Rect m_Image, m_Image2;
    std::vector<DynAnimation> m_DynAnimation;
    bool m_IsChanged = true;
};

/// A flat image, 1 by 1 before scaling.
class DynMeshSpriteRender : public DynMeshRender {
  public:
    static void Describe(engine::Fields& f) { f.Base<DynMeshRender>(); }

  private:
    std::shared_ptr<const MeshRenderDataTemp> FindShape() override;
    /// Stops at the edge of the image.
    engine::Vec2 Scrolled() const override;
};

/// Draws the mesh on its own object. Objects with the same id all use the first one's mesh.
class DynMeshFbxRender : public DynMeshRender {
  public:
    static void Describe(engine::Fields& f);
    std::string m_Path_MeshId;

  private:
    std::shared_ptr<const MeshRenderDataTemp> FindShape() override;
    engine::Matrix PoseOf(const engine::Object& bound) const override;
};

/// An image on the ground below an object, such as a shadow or mark. Its y scale is its depth.
class DynGroundSpriteRender : public DynMeshRender {
  public:
    static void Describe(engine::Fields& f) { f.Base<DynMeshRender>(); }

    void Created() override;
    void Enabled() override;

  private:
    std::shared_ptr<const MeshRenderDataTemp> FindShape() override;
    DynMeshRenderMgr* Mgr() const override;
};
