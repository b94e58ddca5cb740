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

/// All that is drawn in one material, made anew late in each frame.
class DynMeshRenderMesh : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void FirstFrame() override;
    /// Appends unless it is there already.
    void AddDynMeshData(DynMeshRender* render);
    void RemoveDynMeshData(DynMeshRender* render);
    void FillRenderBuffer();

    std::shared_ptr<engine::Material> m_Material;
    engine::Ref<engine::MeshFilter> m_MeshFilter;
    engine::Ref<engine::MeshRenderer> m_Renderer;
    /// From so many corners on the rest is left out.
    int m_VertsCntMax = 2000;

  private:
    std::shared_ptr<engine::Mesh> m_Mesh;
    std::vector<engine::Ref<DynMeshRender>> m_DynMeshRenderList;  // in the order of their coming
};

/// Keeps the shared meshes of a scene, one for each material.
class DynMeshRenderMgr : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    /// None in scenes without one.
    static DynMeshRenderMgr* Instance() { return m_instance; }

    /// Nothing happens when no mesh has the material of its atlas.
    void AddDynMeshData(DynMeshRender* render);
    void RemoveDynMeshData(DynMeshRender* render);
    void EnableRender(bool bEnable);
    /// The first mesh of an id stands for all.
    std::shared_ptr<const MeshRenderDataTemp> ShapeOf(const std::string& id,
                                                      const engine::Mesh& mesh);

    void Created() override;
    void LateFrame() override;

    std::shared_ptr<engine::Template> m_DynMeshPrefab;
    std::vector<std::shared_ptr<engine::Material>> m_Materials;
    std::vector<int> m_MaxVertsCnt;  // by material; the prefab's own where there is none

  protected:
    /// Whether something in the material `wanted` belongs into the mesh of `own`.
    virtual bool IsSame(const engine::Material& own, const engine::Material& wanted) const {
        return &own == &wanted;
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

/// The same for what lies on the ground.
class DynGroundRenderMgr : public DynMeshRenderMgr {
  public:
    static void Describe(engine::Fields& f) { f.Base<DynMeshRenderMgr>(); }
    static DynGroundRenderMgr* Instance() { return m_instance; }

    void HideDynGroundRenderMesh() { Show(false); }
    void ShowDynGroundRenderMesh() { Show(true); }

    void Created() override;
    void LateFrame() override;

    static inline float m_LastElaspedTime = 0;  // seconds that the last frame's meshes took

  private:
    /// By name: each scene may let its marks look different.
    bool IsSame(const engine::Material& own, const engine::Material& wanted) const override;
    void Show(bool isShown);

    static inline engine::Ref<DynGroundRenderMgr> m_instance;
};
