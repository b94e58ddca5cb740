/*
 * Feeds the scene's light, fog and shadow values to the global material, and switches scene
 * objects by time of day and level of detail. Creation sends the values once and subscribes to
 * both kinds of change; destruction undoes this unless another scene has taken over. Two small
 * effects animate a material parameter in a loop, and the water surface renders its layer through
 * an extra camera into a texture that shaders read as refraction.
 */
#include "display/scene/SceneRenderSetting.h"

#include <algorithm>

#include "display/camera/BattleCamera.h"
#include "display/effects/MaterialOf.h"
#include "display/lod/LODMgr.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/ShaderSettings.h"
#include "engine/drawing/Texture.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"
#include "session/AppSettings.h"
#include "tables/battle/BattleTypes.h"
#include "tables/lobby/LevelOfDetail.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/messages/UIMessager.h"

using engine::Clock;
using engine::GlobalMaterial;
using engine::Object;
using engine::Vec3;
using engine::Vec4;
using NightDayHandler = UIMessage<NightDayType>::Handler;

namespace {

using Objects = std::vector<engine::Ref<Object>>;

Vec4 ToVec4(Vec3 v) {
    return {v.x, v.y, v.z, 0};
}

// Groups of objects are switched as a whole here, for both the time of day and the level of
// detail.
void Show(const Objects& objects, bool isShown) {
    for (const auto& object : objects) EngineUtils::SetActive(object, isShown);
}

}  // namespace

void SceneRenderSetting::Describe(engine::Fields& f) {
    using Self = SceneRenderSetting;
    f("m_LODLevelVal", &Self::m_LODLevelVal);
    f("m_EffectLodRootNode", &Self::m_EffectLodRootNode);
    f("m_DayTimeObjects", &Self::m_DayTimeObjects);
    f("m_DayNightObjects", &Self::m_DayNightObjects);
    f("m_EffectRootNodes", &Self::m_EffectRootNodes);
    f("mLightRootNode", &Self::mLightRootNode);
    f("bFog", &Self::bFog);
    f("heightFogColor", &Self::heightFogColor);
    f("distanceFogColor", &Self::distanceFogColor);
    f("top", &Self::top);
    f("bottom", &Self::bottom);
    f("near", &Self::near);
    f("far", &Self::far);
    f("AmbientLightColor", &Self::AmbientLightColor);
    f("PointLightPos", &Self::PointLightPos);
    f("PointLightColor", &Self::PointLightColor);
    f("m_TerrainPointLightPosOffset", &Self::m_TerrainPointLightPosOffset);
    f("DirectionalLightDir", &Self::DirectionalLightDir);
    f("DirectionalLightColor", &Self::DirectionalLightColor);
    f("DirectionalSpecLightDir0", &Self::DirectionalSpecLightDir0);
    f("DirectionalLightSpecColor", &Self::DirectionalLightSpecColor);
    f("MultiplyModelSceneColor", &Self::MultiplyModelSceneColor);
    f("ShadowPlaneHeight", &Self::ShadowPlaneHeight);
    f("ShadowFadeParams", &Self::ShadowFadeParams);
    f("ShadowInvLen", &Self::ShadowInvLen);
    f("useTerrianNormal", &Self::useTerrianNormal);
    f("useSceneColor", &Self::useSceneColor);
    f("useReflectGemDir", &Self::useReflectGemDir);
    f("ListBasePedestalTexture", &Self::ListBasePedestalTexture);
    f("UV2BrightList", &Self::UV2BrightList);
}

void SceneRenderSetting::Created() {
    instance = this;
    UI::UIMessager::AddListener(UILogicMsgIDDef::ON_BATTLE_NIGHTDAY_CHANGE,
                                NightDayHandler::Of<&SceneRenderSetting::OnNightDayChange>(this));
    engine::GetShaderSettings().fog = false;
    UpdateSceneRenderParam();
    UpdateTerrainParam();
    // The detail objects must be collected before the first level is applied below, or they would
    // keep the state they have in the scene.
    for (const auto& root : m_EffectLodRootNode)
        if (root) FindLodObjects(*root);
    if (LODMgr* detail = LODMgr::Ins()) {
        detail->AddListener(LODMgr::OnLoadChanged::Of<&SceneRenderSetting::OnLODChanged>(this));
        // The listener reports changes, so the current level is applied by hand.
        OnInitLOD(detail->GetLOD());
    } else {
        constexpr int kAll = 300;
        // Without a detail manager, only the shader limit is set and the effect objects stay as
        // they are.
        engine::GetShaderSettings().maxDetail = kAll;
    }
    EngineUtils::SetActiveFalse(mLightRootNode);
}

void SceneRenderSetting::Destroyed() {
    // The handler must be built from the same method and object as in Created to match the
    // registered one. If it stayed registered, a later message would reach a destroyed object.
    UI::UIMessager::RemoveListener(
        UILogicMsgIDDef::ON_BATTLE_NIGHTDAY_CHANGE,
        NightDayHandler::Of<&SceneRenderSetting::OnNightDayChange>(this));
    if (LODMgr* detail = LODMgr::Ins())
        detail->RemoveListener(LODMgr::OnLoadChanged::Of<&SceneRenderSetting::OnLODChanged>(this));
    if (instance && instance.Get() != this) return;  // another scene has set its light already
    // This resets the global material as a whole, not just the values that were set here.
    GlobalMaterial().Clear();
    GlobalMaterial().SetKeywords({});
}

// --- shader parameters ---

void SceneRenderSetting::UpdateFogParam() const {
    engine::Material& all = GlobalMaterial();
    // Exactly one of the two keywords is on, so both are set on each change.
    all.SetKeyword("_FOG_ON", bFog);
    all.SetKeyword("_FOG_OFF", !bFog);
    // Colours and distances are not sent while the fog is off. Turning it on sends the current
    // ones, including edits made in between.
    if (!bFog) return;
    all.Set("_HeightFogColor", heightFogColor);
    all.Set("_DistanceFogColor", distanceFogColor);
    // The order of the four values is fixed by what the shaders read from each component.
    all.Set("_FogParam", Vec4{top, bottom, near, far});
}

void SceneRenderSetting::OnChangeSceneFog(bool Flag) {
    bFog = Flag;
    UpdateFogParam();
}

void SceneRenderSetting::UpdateSceneRenderParam() const {
    // The fields are copied as they are now. A later change to one of them reaches the shaders
    // only when this runs again.
    UpdateFogParam();
    engine::Material& all = GlobalMaterial();
    all.Set("_AmbientLightColor", AmbientLightColor);
    all.Set("_PointLightPos", ToVec4(PointLightPos));
    all.Set("_PointLightColor", PointLightColor);
    // Shadows are cast along the direction of the main light, while highlights have a direction of
    // their own.
    all.Set("_ShadowProjDir", ToVec4(DirectionalLightDir));
    all.Set("_DirectionalLightColor", DirectionalLightColor);
    all.Set("_DirectionalSpecLightDir", ToVec4(DirectionalSpecLightDir0));
    all.Set("_DirectionalLightSpecColor", DirectionalLightSpecColor);
    // A horizontal plane: the first three components are its upward normal, the last is its
    // height.
    all.Set("_ShadowPlane", Vec4{0, 1, 0, ShadowPlaneHeight});
    all.Set("_ShadowFadeParams", ShadowFadeParams);
    all.Set("_ShadowInvLen", ShadowInvLen);
    all.Set("_MultiplyModelSceneColor", MultiplyModelSceneColor);
    all.SetKeyword("_QUORL_NORMAL_ON", useTerrianNormal);
    all.SetKeyword("_SCENE_COLOR_ON", useSceneColor);
    all.SetKeyword("_GemDir", useReflectGemDir);
}

void SceneRenderSetting::UpdateTerrainParam() const {
    const engine::Camera* camera = engine::Camera::Main();
    if (!camera) return;
    const Object& eye = *camera->Owner();
    const Vec3 offset = m_TerrainPointLightPosOffset;
    // The offset is relative to the camera, with x along its view and z to its right, but y is an
    // absolute height. A camera at (10, 20, 0) with forward +z and right +x and an offset of (5,
    // 3, 2) puts the light at (12, 3, 5).
    Vec3 light = eye.Position() + eye.Forward() * offset.x + eye.Right() * offset.z;
    light.y = offset.y;
    GlobalMaterial().Set("_CameraPointLightPos", ToVec4(light));
}

// --- visibility ---

void SceneRenderSetting::OnNightDayChange(NightDayType type) {
    // Any type other than daytime counts as night.
    const bool isDay = type == NightDayType::NIGHTDAYTYPE_DAYTIME;
    Show(m_DayTimeObjects, isDay);
    Show(m_DayNightObjects, !isDay);
}

/// Detail objects are not nested.
void SceneRenderSetting::FindLodObjects(const Object& root) {
    for (Object* child : root.Children()) {
        // A match is not searched further, since switching it also hides or shows what lies below
        // it. Other children are searched to any depth.
        if (child->Name() == "lod0" || child->Name() == "lod1")
            m_lstEffectLod.emplace_back(child);
        else
            FindLodObjects(*child);
    }
}

int SceneRenderSetting::GetLODVal(LODType type) const {
    if (m_LODLevelVal.empty()) return 0;
    // Only the low level uses the first value, all others use the last: with 100, 200 and 300, low
    // gives 100 and the rest 300. An empty list gives 0.
    return type == LODType::LODTYPE_LOW ? m_LODLevelVal.front() : m_LODLevelVal.back();
}

void SceneRenderSetting::OnInitLOD(LODType level) {
    SetLOD(level);
    // The shadow state is only reported here. It comes from the quality setting and not from the
    // level.
    LogUtils::Log("SceneRenderSettingOnInitLODlevel={0},globalMaximumLOD={1},shadowEnable={2}",
                  level, GetLODVal(level),
                  AppSettings::gameQuality > GameQualitySettings::LOW_QUALITY);
}

void SceneRenderSetting::OnLODChanged(LODType level) {
    SetLOD(level);
    LogUtils::Log("SceneRenderSettingOnLODChangedlevel={0},globalMaximumLOD={1}", level,
                  GetLODVal(level));
}

void SceneRenderSetting::SetLOD(LODType level) {
    constexpr int kMedium = 1, kVeryHigh = 3;
    // A level beyond the list is logged but still applied, with the fallback of GetLODVal.
    if (static_cast<size_t>(level) >= m_LODLevelVal.size())
        LogUtils::LogError("SceneRenderSetting LODLevelVal not setting!");
    engine::ShaderSettings& shaders = engine::GetShaderSettings();
    shaders.maxDetail = GetLODVal(level);
    shaders.shadowResolution = level == LODType::LODTYPE_LOW ? kMedium : kVeryHigh;
    GlobalMaterial().SetKeyword("_Night_ON", false);
    UpdateIsLod(level);
}

void SceneRenderSetting::UpdateIsLod(LODType type) {
    // Effects come in three steps: the high level shows both groups, the low level neither, and a
    // level in between only the effect root nodes.
    Show(m_lstEffectLod, type == LODType::LODTYPE_HIGHT);
    Show(m_EffectRootNodes, type != LODType::LODTYPE_LOW);
}

// --- animations ---

void Scene_GlowEffect::Describe(engine::Fields& f) {
    f("m_glowColor", &Scene_GlowEffect::m_glowColor);
    f("m_invalTime", &Scene_GlowEffect::m_invalTime);
    f("m_glowIntensity", &Scene_GlowEffect::m_glowIntensity);
    f("m_ColorCurve", &Scene_GlowEffect::m_ColorCurve);
}

void Scene_GlowEffect::Enabled() {
    m_mat = OwnMaterialOf(*this);
    // The loop starts from the beginning whenever the component is enabled.
    startime = Clock::Time();
}

void Scene_GlowEffect::Frame() {
    if (!m_mat) return;
    // The difference is taken before the conversion to float, so it stays precise when the clock
    // has run for long.
    const auto time = static_cast<float>(Clock::Time() - startime);
    // The frame that ends a period only restarts the clock, and the material keeps its last colour
    // until the next one.
    if (time >= m_invalTime) {
        startime = Clock::Time();
        return;
    }
    const float brightness = std::clamp(m_ColorCurve.At(time), 0.0f, 1.0f);
    // Blends from black to the glow colour, then scales the result: a channel of 0.8 at brightness
    // 0.25 and intensity 2 gives 0.4. The intensity is not clamped, so it can lift the colour
    // above the glow colour.
    m_mat->Set("_RimColor",
               (engine::kBlack + (m_glowColor - engine::kBlack) * brightness) * m_glowIntensity);
}

void Scene_MaskEffect::Describe(engine::Fields& f) {
    f("m_AnimCurve", &Scene_MaskEffect::m_AnimCurve);
}

void Scene_MaskEffect::Enabled() {
    m_Mat = SharedMaterialOf(*this);
    m_Time = Clock::Time();
}

void Scene_MaskEffect::Frame() {
    if (!m_Mat) return;
    const auto time = static_cast<float>(Clock::Time() - m_Time);
    const bool isOver = time > m_AnimCurve.Duration();
    if (isOver) m_Time = Clock::Time();
    // Past the end of the curve, the mask is set to 0 for one frame while the clock restarts. The
    // exact end still reads the curve.
    m_Mat->Set("_OffsetMask", isOver ? 0 : m_AnimCurve.At(time));
}

// --- water ---

void WaterSurface::CreateCamera(Object* parent) {
    constexpr float kBeforeAll = -999;
    // As a child of the battle camera, the new camera follows its movement without further code.
    additionalCam = Object::Create("additionalCam", parent)->Add<engine::Camera>();
    additionalCam->clearFlags = engine::ClearFlags::Colour;
    additionalCam->background = engine::kClear;
    // The mask has one bit per layer, so layer 4 would give 16.
    additionalCam->cullingMask = 1u << engine::LayerByName("Water");
    // The low depth renders the water before the battle camera's picture, which needs the finished
    // texture.
    additionalCam->depth = kBeforeAll;
}

void WaterSurface::Enabled() {
    // There is no camera on the first enabling; LateFrame creates it once the battle camera
    // exists.
    if (additionalCam) additionalCam->SetOn(true);
}

/// Late, as animations change what the battle camera shows.
void WaterSurface::LateFrame() {
    const BattleCamera* battle = BattleCamera::Ins();
    const engine::Camera* main = battle ? battle->GetCamera() : nullptr;
    if (!main) return;
    if (!additionalCam) CreateCamera(main->Owner());
    // The lens is copied in each frame, as both pictures must cover the same view for the
    // refraction to line up.
    additionalCam->orthographic = main->orthographic;
    additionalCam->size = main->size;
    additionalCam->fieldOfView = main->fieldOfView;
    additionalCam->nearPlane = main->nearPlane;
    additionalCam->farPlane = main->farPlane;
    // Return the old texture first, so that it is reused if the screen size has not changed.
    engine::TemporaryTextures::Release(renderTexture);
    renderTexture =
        engine::TemporaryTextures::Acquire(engine::Screen::Width(), engine::Screen::Height());
    // The pool may return a different texture than before, so both the camera and the shaders are
    // given the new one.
    additionalCam->target = renderTexture;
    GlobalMaterial().Set("_RefractionTex", renderTexture);
}

void WaterSurface::Disabled() {
    // The camera is kept for the next enabling and only stops rendering.
    if (additionalCam) additionalCam->SetOn(false);
}

void WaterSurface::Destroyed() {
    engine::TemporaryTextures::Release(renderTexture);
    // The global material would otherwise still refer to a texture that has gone back to the pool.
    GlobalMaterial().Set("_RefractionTex", std::shared_ptr<engine::Texture>());
    // The camera's object hangs below the battle camera and not below this one, so it has to be
    // destroyed explicitly.
    if (additionalCam) engine::Destroy(additionalCam->Owner());
}
