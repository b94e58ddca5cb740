#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/maths/Colour.h"
#include "engine_core/EnumNames.h"
#include "engine_core/Vector.h"

namespace engine {
class Fields;
}

class DynMeshRender;

enum class DynAnimationType : int32_t {
    NONE = 0,
    POSITION = 1,
    ROTATION = 2,
    SCALE = 3,
    MESH_COLOR = 4,
    TEXTUREUV = 5,
    SEQUENCE = 6
};
const engine::EnumNames& NamesOf(DynAnimationType);

enum class ColorAnimationType : int32_t { ALL_LAYER = 0, LAYER_1 = 1, LAYER_2 = 2 };
const engine::EnumNames& NamesOf(ColorAnimationType);

/// The settings of one animation in its template. The curve blends from start to end values.
struct DynAnimationData {
    static void Describe(engine::Fields& f);

    DynAnimationType m_DynAnimationType = DynAnimationType::NONE;
    engine::Curve m_AnimationCurve;
    engine::Vec3 m_StartPos, m_EndPos;
    engine::Vec3 m_StartAngel, m_EndAngel;  // degrees
    engine::Vec3 m_StartSize, m_EndSize{1, 1, 1};
    ColorAnimationType colorAnimationType = ColorAnimationType::ALL_LAYER;
    engine::Colour m_StartColor, m_EndColor;
    float m_StartColorBright = 1, m_EndColorBright = 1;
    bool m_bUVX = true, m_bUVY = false;  // axes along which the second layer scrolls
    std::vector<std::string> m_Sprite;   // for SEQUENCE: one image between every two keys
};

/// One running animation of an object in a shared mesh. Uses game time.
class DynAnimation {
  public:
    explicit DynAnimation(const DynAnimationData& data) : m_DynAnimationData(&data) {}

    void Play();
    void Stop() { m_bPlaying = false; }
    void Update(DynMeshRender& render);

  private:
    /// Returns the progress: clamped to 0..1 while running, but not at the end.
    float Evaluate();
    const std::string* SequenceImage() const;

    const DynAnimationData* m_DynAnimationData;
    bool m_bPlaying = false;
    double m_StartTime = 0;
    float m_Time = 0;  // on the curve
};
