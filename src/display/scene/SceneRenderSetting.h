#pragma once

#include <memory>
#include <vector>

#include "display/Names.h"
#include "engine/animation/Curve.h"
#include "engine/maths/Colour.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

namespace engine {
class Texture;
}

/// The light of a scene, and what it shows by day, by night and at which level of detail. As much
/// light as `AmbientLightColor` and the directional light from above give together tints everything
/// but what glows; from 1 on nothing changes.
class SceneRenderSetting : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    /// That of the scene; none between two.
    static SceneRenderSetting* Instance() { return instance; }

    void UpdateSceneRenderParam() const;
    void UpdateFogParam() const;
    void OnChangeSceneFog(bool Flag);
    void OnNightDayChange(NightDayType type);
    void OnLODChanged(LODType level);
    int GetLODVal(LODType type) const;

    void Created() override;
    void Destroyed() override;

    // --- what is shown when ---
    std::vector<int> m_LODLevelVal{100, 200, 300};                 // the middle one is not used
    std::vector<engine::Ref<engine::Object>> m_EffectLodRootNode;  // with "lod0" and "lod1" below
    std::vector<engine::Ref<engine::Object>> m_DayTimeObjects, m_DayNightObjects;
    std::vector<engine::Ref<engine::Object>> m_EffectRootNodes;  // from the middle level on
    engine::Ref<engine::Object> mLightRootNode;                  // for authors; never shown

    // --- fog ---
    bool bFog = true;
    engine::Colour heightFogColor, distanceFogColor;
    float top = 10, bottom = 0;
    float near = 10, far = 100;

    // --- light and shadows ---
    engine::Colour AmbientLightColor{0.7f, 0.7f, 0.7f, 1};
    engine::Vec3 PointLightPos{0, 50, 0};
    engine::Colour PointLightColor;
    engine::Vec3 m_TerrainPointLightPosOffset{70, -20, 0};  // ahead of the camera, up, to its right
    engine::Vec3 DirectionalLightDir{-31.2f, 96.3f, -71.9f};
    engine::Colour DirectionalLightColor{0.5f, 0.5f, 0.5f, 1};
    engine::Vec3 DirectionalSpecLightDir0{-0.29f, -0.4f, 0.49f};
    engine::Colour DirectionalLightSpecColor{0.5f, 0.5f, 0.5f, 1};
    engine::Colour MultiplyModelSceneColor;
    float ShadowPlaneHeight = 0.1f;
    engine::Vec4 ShadowFadeParams{0.19f, 2, 0.87f, 0};
    float ShadowInvLen = 0.35f;
    bool useTerrianNormal = true, useSceneColor = false, useReflectGemDir = false;

    // --- the pedestals of bases, by number ---
    std::vector<std::shared_ptr<engine::Texture>> ListBasePedestalTexture;
    std::vector<float> UV2BrightList;

  private:
    void OnInitLOD(LODType level);
    void SetLOD(LODType level);
    void UpdateTerrainParam() const;
    void FindLodObjects(const engine::Object& root);
    void UpdateIsLod(LODType type);

    static inline engine::Ref<SceneRenderSetting> instance;

    std::vector<engine::Ref<engine::Object>> m_lstEffectLod;
};

/// The rim of its renderer glows up and down.
class Scene_GlowEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Enabled() override;
    void Frame() override;

    engine::Colour m_glowColor;
    float m_invalTime = 1;  // seconds from one glow to the next
    float m_glowIntensity = 1;
    engine::Curve m_ColorCurve;

  private:
    std::shared_ptr<engine::Material> m_mat;
    double startime = 0;
};

/// The mask of its renderer moves along a curve, again and again.
class Scene_MaskEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Enabled() override;
    void Frame() override;

    engine::Curve m_AnimCurve;

  private:
    std::shared_ptr<engine::Material> m_Mat;
    double m_Time = 0;
};

/// Takes a second look at what lies in the water, for a surface that would bend it. It is not seen.
class WaterSurface : public engine::Component {
  public:
    void Enabled() override;
    void Frame() override;
    void Disabled() override;
    void Destroyed() override;

  private:
    void CreateCamera();

    std::shared_ptr<engine::Texture> renderTexture;
    engine::Ref<engine::Camera> additionalCam;
};
