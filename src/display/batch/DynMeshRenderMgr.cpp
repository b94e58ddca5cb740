/*
 * Gathers many small objects into one mesh for each material. Created() copies the prefab once per
 * material; objects that become enabled are sent to the mesh whose material matches that of their
 * atlas, and LateFrame() makes each mesh update its objects and refill its buffers from them. The
 * manager has to exist before its objects are enabled, because an object that finds none does not
 * register. The ground manager works the same way but also accepts materials that share a name.
 */
#include "display/batch/DynMeshRenderMgr.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"

using engine::Mesh;

// --- the mesh of one material ---

void DynMeshRenderMesh::Describe(engine::Fields& f) {
    f("m_MeshFilter", &DynMeshRenderMesh::m_MeshFilter);
    f("m_Renderer", &DynMeshRenderMesh::m_Renderer);
    f("m_VertsCntMax", &DynMeshRenderMesh::m_VertsCntMax);
}

void DynMeshRenderMesh::FirstFrame() {
    constexpr float kEverywhere = 500'000;
    m_Mesh = std::make_shared<Mesh>();
    // The vertices are world positions that can change on every frame. Bounds this large keep the
    // mesh from being culled without being recomputed.
    m_Mesh->bounds = {{}, {kEverywhere, kEverywhere, kEverywhere}};
    if (m_MeshFilter) m_MeshFilter->mesh = m_Mesh;
    // MakeMeshes() has to set m_Material before this runs.
    if (m_Renderer) m_Renderer->SetSharedMaterial(m_Material);
}

void DynMeshRenderMesh::AddDynMeshData(DynMeshRender* render) {
    // An object listed twice would be drawn twice and count twice towards the vertex limit.
    if (std::ranges::count(m_DynMeshRenderList, engine::Ref(render)) == 0)
        m_DynMeshRenderList.emplace_back(render);
}

void DynMeshRenderMesh::RemoveDynMeshData(DynMeshRender* render) {
    std::erase(m_DynMeshRenderList, engine::Ref(render));
}

template <class T>
static void Append(std::vector<T>& to, const std::vector<T>& from) {
    to.insert(to.end(), from.begin(), from.end());
}

void DynMeshRenderMesh::FillRenderBuffer() {
    // There is no mesh until FirstFrame() has run.
    if (!m_Mesh) return;
    const engine::Camera* camera = engine::Camera::Main();
    const engine::Matrix view = camera ? camera->View() : engine::Matrix();
    Mesh& mesh = *m_Mesh;
    // Carried across Clear(), so that the bounds from FirstFrame() stay in force.
    const engine::Bounds bounds = mesh.bounds;
    mesh.Clear();
    mesh.bounds = bounds;
    for (const auto& render : m_DynMeshRenderList) {
        // Switched-off objects stay in the list, but their animations are not updated. These go by
        // the clock, so they continue further along when the object is switched on again.
        if (!render || !render->IsEnable() || !render->GetShape()) continue;
        render->OnUpdate(view);
        const DynMeshRenderData& data = render->GetDynMeshRenderData();
        const size_t before = mesh.positions.size();
        // The total has to stay below the limit: with 1000, 249 quads of 4 vertices fit and the
        // 250th does not. The first object that does not fit ends the loop, so those behind it are
        // left out of this frame, even smaller ones.
        if (before + data.m_Vertexes.size() >= static_cast<size_t>(m_VertsCntMax)) break;
        Append(mesh.positions, data.m_Vertexes);
        Append(mesh.uvs, data.m_Uvs);
        Append(mesh.uv2s, data.m_Uv2s);
        Append(mesh.colours, data.m_Colors);
        Append(mesh.normals, data.m_Normals);
        // Indices count from the object's own first vertex. For a second quad, `before` is 4, and
        // 3, 1, 0 become 7, 5, 4.
        for (const uint32_t index : render->GetShape()->indexs)
            mesh.indices.push_back(static_cast<uint32_t>(before) + index);
    }
}

// --- all meshes ---

void DynMeshRenderMgr::Describe(engine::Fields& f) {
    constexpr int kAfterMovement = 100;
    f.Order(kAfterMovement);
    f("m_DynMeshPrefab", &DynMeshRenderMgr::m_DynMeshPrefab);
    f("m_Materials", &DynMeshRenderMgr::m_Materials);
    f("m_MaxVertsCnt", &DynMeshRenderMgr::m_MaxVertsCnt);
}

void DynMeshRenderMgr::Created() {
    m_instance = this;
    MakeMeshes();
}

void DynMeshRenderMgr::MakeMeshes() {
    for (size_t i = 0; i < m_Materials.size(); ++i) {
        engine::Object* copy =
            m_DynMeshPrefab ? engine::Copy(m_DynMeshPrefab->Root(), Owner()) : nullptr;
        auto* mesh = copy ? copy->Get<DynMeshRenderMesh>() : nullptr;
        // Can be null if the prefab is missing or has no such component, so loops over this list
        // have to check each entry.
        m_DynMeshRenderMesh.emplace_back(mesh);
        if (!mesh) continue;
        mesh->m_Material = m_Materials[i];
        // Without an entry of its own, a mesh keeps the limit from the prefab.
        if (i < m_MaxVertsCnt.size()) mesh->m_VertsCntMax = m_MaxVertsCnt[i];
    }
}

void DynMeshRenderMgr::LateFrame() {
    if (!m_bEnableRender) return;
    for (const auto& mesh : m_DynMeshRenderMesh)
        if (mesh) mesh->FillRenderBuffer();
}

DynMeshRenderMesh* DynMeshRenderMgr::MeshFor(const DynMeshRender* render) const {
    // An atlas or material that is missing matches no mesh, and the object is then left out
    // without a message.
    const auto material = render->m_DynAtlas ? render->m_DynAtlas->GetMaterial() : nullptr;
    const auto found = std::ranges::find_if(m_DynMeshRenderMesh, [&](const auto& mesh) {
        return mesh && mesh->m_Material && material && IsSame(*mesh->m_Material, *material);
    });
    return found != m_DynMeshRenderMesh.end() ? found->Get() : nullptr;
}

void DynMeshRenderMgr::AddDynMeshData(DynMeshRender* render) {
    if (DynMeshRenderMesh* mesh = MeshFor(render)) mesh->AddDynMeshData(render);
}

void DynMeshRenderMgr::RemoveDynMeshData(DynMeshRender* render) {
    // Searches by material again, so an object must keep its atlas and material while it is
    // enabled. Otherwise it would stay in the list of its old mesh.
    if (DynMeshRenderMesh* mesh = MeshFor(render)) mesh->RemoveDynMeshData(render);
}

void DynMeshRenderMgr::EnableRender(bool bEnable) {
    m_bEnableRender = bEnable;
    // Hides the meshes as well, since their last contents would otherwise stay visible without
    // being refilled.
    for (const auto& mesh : m_DynMeshRenderMesh)
        if (mesh) mesh->Owner()->SetActive(bEnable);
}

std::shared_ptr<const MeshRenderDataTemp> DynMeshRenderMgr::ShapeOf(const std::string& id,
                                                                    const Mesh& mesh) {
    // Only logged: the shape is still used, and vertices without a uv get zero.
    if (mesh.uvs.size() != mesh.positions.size())
        LogUtils::LogError("m_FbxVerties vertexCount uv not ==!");
    // Creates an empty entry for a new id, which is then filled with a copy of the mesh. Later
    // calls with that id get the same shape, whatever mesh they pass.
    auto& shape = m_MapMeshRenderDataTemp[id];
    if (!shape)
        shape = std::make_shared<const MeshRenderDataTemp>(
            MeshRenderDataTemp{mesh.positions, mesh.uvs, mesh.colours, mesh.indices});
    return shape;
}

// --- the ground ---

void DynGroundRenderMgr::Created() {
    m_instance = this;
    MakeMeshes();
}

void DynGroundRenderMgr::LateFrame() {
    // Measures in real time how long it takes to refill all ground meshes.
    const double start = engine::Clock::RealTime();
    DynMeshRenderMgr::LateFrame();
    m_LastElaspedTime = static_cast<float>(engine::Clock::RealTime() - start);
}

bool DynGroundRenderMgr::IsSame(const engine::Material& own, const engine::Material& other) const {
    const std::string name = engine::Asset::NameOf(own.Path());
    // Separate materials match if their assets have the same name. The test for an empty name
    // keeps unnamed materials from all matching each other.
    return &own == &other || (!name.empty() && name == engine::Asset::NameOf(other.Path()));
}

void DynGroundRenderMgr::Show(bool isShown) {
    // Only switches the renderers. Unlike with EnableRender(false), the meshes are still refilled
    // and the animations keep running.
    for (const auto& mesh : Meshes())
        if (mesh && mesh->m_Renderer) mesh->m_Renderer->SetOn(isShown);
}
