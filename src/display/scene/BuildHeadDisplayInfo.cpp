/*
 * Keeps the tower buttons over their site on the screen, and builds the mesh of a fan-shaped
 * health bar. The buttons get an offset from their site once in OnInit, and each late frame
 * projects that world point onto the canvas. The fan stores its total angle first; each new health
 * value is then turned into two mask angles, from which the mesh is rebuilt.
 */
#include "display/scene/BuildHeadDisplayInfo.h"

#include <cmath>
#include <numbers>

#include "display/scene/BattleUIHelper.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "ui_framework/EngineUtils.h"

using engine::Vec3;

void BuildHeadDisplayInfo::Describe(engine::Fields& f) {
    f("m_BuildTowerBtn", &BuildHeadDisplayInfo::m_BuildTowerBtn);
    f("m_CancleBuildTowerBtn", &BuildHeadDisplayInfo::m_CancleBuildTowerBtn);
    f("m_ForbidBuildTowerBtn", &BuildHeadDisplayInfo::m_ForbidBuildTowerBtn);
}

void BuildHeadDisplayInfo::OnInit(engine::Object* hangParent) {
    constexpr Vec3 kAbove{0, 0.5f, 0};
    m_parent = hangParent;
    Owner()->SetLocalScale({1, 1, 1});
    Owner()->SetLocalPosition({});
    Owner()->SetLocalRotation({});
    EngineUtils::SetActiveTrue(m_CancleBuildTowerBtn);
    EngineUtils::SetActiveTrue(m_BuildTowerBtn);
    EngineUtils::SetActiveFalse(m_ForbidBuildTowerBtn);
    // The offset is measured once: a site at height 1 with its anchor at height 4 gives 3.5.
    // Without the anchor it is zero, and the extra half unit is left out too.
    const engine::Object* top = hangParent->Child("e_top");
    mOffset = top ? top->Position() - hangParent->Position() + kAbove : Vec3();
}

void BuildHeadDisplayInfo::LateFrame() {
    if (!m_parent) return;
    // Without a battle or UI camera there is no result, and the buttons stay where they were.
    if (const auto position = BattleUIHelper::GetUIPos(m_parent->Position() + mOffset))
        Owner()->SetPosition(*position);
}

// --- the fan ---

void TowerBloodMeshMask::Describe(engine::Fields& f) {
    f("rootTrans", &TowerBloodMeshMask::rootTrans);
}

void TowerBloodMeshMask::SetBloodAngle(float bloodAngle) {
    mBloodAngle = bloodAngle;
    // These are the angles of a full bar. The mesh does not change until it is rebuilt.
    maskAngle = 90;
    maskAngle2 = bloodAngle / 2;
}

void TowerBloodMeshMask::SetBloodPrecent(float precent) {
    const float full = mBloodAngle * precent, half = mBloodAngle / 2;
    // The two halves change one after the other. With a fan of 90 degrees, 0.75 gives 90 and 22.5,
    // while 0.25 gives 112.5 and 0. At exactly one half both branches give 90 and 0, so there is
    // no jump.
    maskAngle = full > half ? 90 : half + 90 - full;
    maskAngle2 = full > half ? full - half : 0;
    FreshSlicedMesh();
}

/// Builds two triangles, one for each half of the fan, in a square around the object.
void TowerBloodMeshMask::FreshSlicedMesh() {
    auto* filter = Owner()->Get<engine::MeshFilter>();
    if (!filter) return;
    const auto reach = [](float degrees) {
        // The tangent is negative between 90 and 180 degrees, so its absolute value is used: 135
        // degrees gives 0.5.
        return std::abs(std::tan(degrees * std::numbers::pi_v<float> / 180)) / 2;
    };
    auto mesh = std::make_shared<engine::Mesh>();
    mesh->uvs = {{0, 0.5f}, {0, 0.5f - reach(maskAngle)},  {0.5f, 0.5f},
                 {0.5f, 0}, {0.5f + reach(maskAngle2), 0}, {0.5f, 0.5f}};
    // Texture coordinates of 0 to 1 become positions of -0.5 to 0.5, which centres the square on
    // the object.
    for (const engine::Vec2 corner : mesh->uvs)
        mesh->positions.emplace_back(corner.x - 0.5f, corner.y - 0.5f);
    mesh->indices = {0, 1, 2, 3, 4, 5};
    mesh->MeasureBounds();
    filter->mesh = std::move(mesh);
}

void TowerBloodMeshMask::SetVisiable(bool visiable) {
    EngineUtils::SetActive(rootTrans, visiable);
}

bool TowerBloodMeshMask::IsVisiable() const {
    return rootTrans && rootTrans->IsOn();
}

void TowerBloodMeshMask::SetRootForward(Vec3 forward) {
    if (rootTrans) rootTrans->SetRotation(engine::Rotation::Look(forward));
}
