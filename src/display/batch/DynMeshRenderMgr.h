#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "display/batch/DynMeshRender.h"

namespace engine {
class Mesh;
class MeshFilter;
class MeshRenderer;
class Template;
}  // namespace engine

/// The mesh of all objects with the same material. It is rebuilt late in each frame.
class DynMeshRenderMesh : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void FirstFrame() override;
    /// Does nothing when the object is already in the mesh.
    void AddDynMeshData(DynMeshRender* render);
    void RemoveDynMeshData(DynMeshRender* render);
    void FillRenderBuffer();

    std::shared_ptr<engine::Material> m_Material;
    engine::Ref<engine::MeshFilter> m_MeshFilter;
    engine::Ref<engine::MeshRenderer> m_Renderer;
    /// Maximum number of vertices. Objects beyond it are not drawn.
    int m_VertsCntMax = 2000;

  private:
    std::shared_ptr<engine::Mesh> m_Mesh;
    std::vector<engine::Ref<DynMeshRender>> m_DynMeshRenderList;  // in the order of adding
};

/// Keeps the shared meshes of a scene, one for each material.
class DynMeshRenderMgr : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    /// Null in scenes without one.
    static DynMeshRenderMgr* Instance() { return m_instance; }

    /// Does nothing when no mesh has the material of the object's atlas.
    void AddDynMeshData(DynMeshRender* render);
    void RemoveDynMeshData(DynMeshRender* render);
    void EnableRender(bool bEnable);
    /// Returns the first mesh that was passed for `id`.
    std::shared_ptr<const MeshRenderDataTemp> ShapeOf(const std::string& id,
                                                      const engine::Mesh& mesh);

    void Created() override;
    void LateFrame() override;

    std::shared_ptr<engine::Template> m_DynMeshPrefab;
    std::vector<std::shared_ptr<engine::Material>> m_Materials;
    std::vector<int> m_MaxVertsCnt;  // by material; default: that of the prefab

  protected:
    /// True when objects with the material `other` belong in the mesh with the material `own`.
    virtual bool IsSame(const engine::Material& own, const engine::Material& other) const {
        return &own == &other;
    }
    void MakeMeshes();
    const std::vector<engine::Ref<DynMeshRenderMesh>>& Meshes() const {
        return m_DynMeshRenderMesh;
    }

  private:
    DynMeshRenderMesh* MeshFor(const DynMeshRender* render) const;

    static inline engine::Ref<DynMeshRenderMgr> m_instance;

    bool m_bEnableRender = true;
    std::vector<engine::Ref<DynMeshRenderMesh>> m_DynMeshRenderMesh;  // by material
    std::map<std::string, std::shared_ptr<const MeshRenderDataTemp>> m_MapMeshRenderDataTemp;
};

/// The shared meshes of everything that lies on the ground.
class DynGroundRenderMgr : public DynMeshRenderMgr {
  public:
    static void Describe(engine::Fields& f) { f.Base<DynMeshRenderMgr>(); }
    static DynGroundRenderMgr* Instance() { return m_instance; }

    void HideDynGroundRenderMesh() { Show(false); }
    void ShowDynGroundRenderMesh() { Show(true); }

    void Created() override;
    void LateFrame() override;

    static inline float m_LastElaspedTime = 0;  // seconds to build the last frame's meshes

  private:
    /// Compares names, as each scene can have its own version of a ground material.
    bool IsSame(const engine::Material& own, const engine::Material& other) const override;
    void Show(bool isShown);

    static inline engine::Ref<DynGroundRenderMgr> m_instance;
};
