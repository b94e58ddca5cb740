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

/// Where something in a shared mesh stands and how it looks. Animations write what begins with
/// `m_Cal`, and the colours.
struct DynMeshDataCurve {
    static void Describe(engine::Fields& f);

    engine::Ref<engine::Object> m_BindTranform;  // what it follows
    bool m_bParentRotate = false;                // turning too; only models can do without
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

/// A shape to be drawn many times. Lists that are shorter than the corners count as zero and white.
struct MeshRenderDataTemp {
    std::vector<engine::Vec3> vertices;
    std::vector<engine::Vec2> uv;
    std::vector<engine::Colour> colors;
    std::vector<uint32_t> indexs;
};

/// What one thing adds to the mesh that it shares. The normals carry the second layer's colour,
/// two parts to a number, and the brightness.
struct DynMeshRenderData {
    std::vector<engine::Vec3> m_Vertexes, m_LocalVertexes, m_Normals;
    std::vector<engine::Vec2> m_Uvs, m_Uv2s;
    std::vector<engine::Colour> m_Colors;
};

/// One of many small things that are drawn with one call: while it is switched on, it is part of
/// the mesh of its atlas's material.
class DynMeshRender : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void SetBindTransform(engine::Object* transform, bool needRotatle, engine::Vec3 bindOffset);
    void Enable(bool bEnable) { m_bEnable = bEnable; }
    bool IsEnable() const { return IsActiveAndOn() && m_bEnable; }
    void ChangeAlpha(float alpha);
    /// An unknown image leaves the last one.
    void ChangeSprite(std::string_view name);
    /// Its look has changed and shows with the next picture.
    void Change() { m_IsChanged = true; }

    /// Moves on by a frame.
    void OnUpdate(const engine::Matrix& view);
    const DynMeshRenderData& GetDynMeshRenderData() const { return m_DynMeshData; }
    /// None when there is nothing to be drawn.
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
    /// How far the second layer has scrolled.
    virtual engine::Vec2 Scrolled() const { return m_DataCurve.m_CalUV; }
    virtual DynMeshRenderMgr* Mgr() const;
    /// From where it is to the world.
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

/// A flat picture, 1 by 1 before it is scaled.
class DynMeshSpriteRender : public DynMeshRender {
  public:
    static void Describe(engine::Fields& f) { f.Base<DynMeshRender>(); }

  private:
    std::shared_ptr<const MeshRenderDataTemp> FindShape() override;
    /// Never past the edge of its picture.
    engine::Vec2 Scrolled() const override;
};

/// The mesh that lies on the same object. Those with one id all show that of the first.
class DynMeshFbxRender : public DynMeshRender {
  public:
    static void Describe(engine::Fields& f);
    std::string m_Path_MeshId;

  private:
    std::shared_ptr<const MeshRenderDataTemp> FindShape() override;
    engine::Matrix PoseOf(const engine::Object& bound) const override;
};

/// A picture on the ground below what it follows: a shadow, a mark. Its scale's y is its depth.
class DynGroundSpriteRender : public DynMeshRender {
  public:
    static void Describe(engine::Fields& f) { f.Base<DynMeshRender>(); }

    void Created() override;
    void Enabled() override;

  private:
    std::shared_ptr<const MeshRenderDataTemp> FindShape() override;
    DynMeshRenderMgr* Mgr() const override;
};
