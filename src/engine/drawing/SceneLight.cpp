/*
 * Folds the ambient and sun colours of a material into one light tint and copies its fog settings,
 * all in the constructor. At multiplies that tint by two fog tints, one chosen by height and one
 * by distance. It reads only the copied values, so a later change to the material needs a new
 * object.
 */
#include "engine/drawing/SceneLight.h"

#include <algorithm>

#include "engine/drawing/Material.h"
#include "engine/maths/Maths.h"

namespace engine {
namespace {

/// Returns where a value lies between `from` and `to`, 0 to 1.
float InverseLerp(float value, float from, float to) {
    // Equal ends would divide by zero. The range may also run downwards: from 10 to 0, the value 2
    // gives 0.8.
    return from == to ? 0 : Clamp01((value - from) / (to - from));
}

}  // namespace

SceneLight::SceneLight(const Material& all) {
    static const PropertyId kAmbient("_AmbientLightColor"), kSun("_DirectionalLightColor"),
        kLightDirection("_ShadowProjDir"), kModels("_MultiplyModelSceneColor"),
        kLowFog("_HeightFogColor"), kFarFog("_DistanceFogColor"), kRange("_FogParam");
    if (all.Has(kAmbient)) {
        const Vec4 direction = all.Vector(kLightDirection);
        // Flat ground receives only the upward part of the direction: a y of 0.5 after normalizing
        // adds half the sun's colour, and a negative y adds none.
        const float elevation =
            std::max(Normalized(Vec3(direction.x, direction.y, direction.z)).y, 0.0f);
        const Colour light = all.GetColour(kAmbient) + all.GetColour(kSun) * elevation;
        m_Light = {Clamp01(light.r), Clamp01(light.g), Clamp01(light.b), 1};
    }
    if (all.HasKeyword("_SCENE_COLOR_ON")) m_Light = m_Light * all.GetColour(kModels).WithAlpha(1);
    if (!all.HasKeyword("_FOG_ON")) return;
    m_LowFog = all.GetColour(kLowFog);
    m_FarFog = all.GetColour(kFarFog);
    m_Fog = all.Vector(kRange);
}

Colour SceneLight::At(float height, float distance) const {
    return m_Light * Lerp(kWhite, m_LowFog, InverseLerp(height, m_Fog.x, m_Fog.y)) *
           Lerp(kWhite, m_FarFog, InverseLerp(distance, m_Fog.z, m_Fog.w));
}

}  // namespace engine
