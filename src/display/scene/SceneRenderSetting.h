#pragma once

#include <memory>
#include <vector>

#include "display/Fwd.h"
#include "engine/animation/Curve.h"
#include "engine/maths/Colour.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

namespace engine {
class Texture;
}

/// The lighting of a scene, and what it shows by day, by night and at each level of detail. The sum
/// of `AmbientLightColor` and the directional light from above tints everything that does not glow;
/// a sum of 1 or more changes nothing.
class SceneRenderSetting : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    /// The current scene's instance; null between two scenes.
    static SceneRenderSetting* Instance() { return instance; }

    void UpdateSceneRenderParam() const;
    void UpdateFogParam() const;
    void OnChangeSceneFog(bool Flag);
    void OnNightDayChange(NightDayType type);
    void OnLODChanged(LODType level);
    int GetLODVal(LODType type) const;

    void Created() override;
    void Destroyed() override;

    // --- visibility ---
    std::vector<int> m_LODLevelVal{100, 200, 300};                 // the middle value is not used
    std::vector<engine::Ref<engine::Object>> m_EffectLodRootNode;  // parents of "lod0" and "lod1"
    std::vector<engine::Ref<engine::Object>> m_DayTimeObjects, m_DayNightObjects;
    std::vector<engine::Ref<engine::Object>> m_EffectRootNodes;  // from the medium level on
    engine::Ref<engine::Object> mLightRootNode;                  // for editing; never shown

    // --- fog ---
    bool bFog = true;
    engine::Colour heightFogColor, distanceFogColor;
    float top = 10, bottom = 0;
    float near = 10, far = 100;

    // --- light and shadows ---
    engine::Colour AmbientLightColor{0.7f, 0.7f, 0.7f, 1};
    engine::Vec3 PointLightPos{0, 50, 0};
    engine::Colour PointLightColor;
    engine::Vec3 m_TerrainPointLightPosOffset{70, -20, 0};  // ahead, world height, to the right
    engine::Vec3 DirectionalLightDir{-31.2f, 96.3f, -71.9f};
    engine::Colour DirectionalLightColor{0.5f, 0.5f, 0.5f, 1};
    engine::Vec3 DirectionalSpecLightDir0{-0.29f, -0.4f, 0.49f};
    engine::Colour DirectionalLightSpecColor{0.5f, 0.5f, 0.5f, 1};
    engine::Colour MultiplyModelSceneColor;
    float ShadowPlaneHeight = 0.1f;
    engine::Vec4 ShadowFadeParams{0.19f, 2, 0.87f, 0};
    float ShadowInvLen = 0.35f;
    bool useTerrianNormal = true, useSceneColor = false, useReflectGemDir = false;

    // --- textures of base pedestals, by number ---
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

/// Makes the rim of its renderer glow periodically.
class Scene_GlowEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Enabled() override;
    void Frame() override;

    engine::Colour m_glowColor;
    float m_invalTime = 1;  // seconds between two glows
    float m_glowIntensity = 1;
    engine::Curve m_ColorCurve;

  private:
    std::shared_ptr<engine::Material> m_mat;
    double startime = 0;
};

/// Moves the mask of its renderer along a curve, in a loop.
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

/// Takes a picture of what lies in the water, on the layer "Water". Surfaces whose shader is named
/// "Water" show it through their waves.
class WaterSurface : public engine::Component {
  public:
    void Enabled() override;
    void LateFrame() override;
    void Disabled() override;
    void Destroyed() override;

  private:
    void CreateCamera(engine::Object* parent);

    std::shared_ptr<engine::Texture> renderTexture;
    engine::Ref<engine::Camera> additionalCam;
};
