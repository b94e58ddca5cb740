#pragma once

// Ready for use: nothing in the game needs it yet.

#include "display/assets/NameRes.h"
#include "engine_core/Vector.h"

/// The buttons over a place where a tower can stand. They follow it over the screen.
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

/// A health bar bent into a fan: what is lost of it is masked, degree by degree.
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
