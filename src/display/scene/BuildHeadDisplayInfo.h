#pragma once

// Not used by the game yet.

#include "display/assets/NameRes.h"
#include "engine_core/Vector.h"

/// The buttons over a building site for a tower, whose position on the screen they follow.
class BuildHeadDisplayInfo : public NameRes {
  public:
    static void Describe(engine::Fields& f);

    void OnInit(engine::Object* hangParent);
    void LateFrame() override;

    engine::Ref<engine::Object> m_BuildTowerBtn, m_CancleBuildTowerBtn, m_ForbidBuildTowerBtn;

  private:
    engine::Ref<engine::Object> m_parent;
    engine::Vec3 mOffset;
};

/// A fan-shaped health bar. The lost part is masked.
class TowerBloodMeshMask : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void SetBloodAngle(float bloodAngle);  // of the whole fan
    void SetBloodPrecent(float precent);   // 0 to 1
    void FreshSlicedMesh();
    void SetVisiable(bool visiable);
    bool IsVisiable() const;
    void SetRootForward(engine::Vec3 forward);

    engine::Ref<engine::Object> rootTrans;

  private:
    float mBloodAngle = 90, maskAngle = 90, maskAngle2 = 45;  // degrees
};
