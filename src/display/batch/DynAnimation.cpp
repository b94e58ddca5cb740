/*
 * Turns game time into a curve value and writes the blended result into the data curve of the
 * object being drawn. Play() stores the start time; each Update() then evaluates the curve, sets
 * the fields for its animation type and marks the object as changed. DynMeshRender::OnUpdate()
 * runs the animations before it tests that mark, so the result shows in the same frame. When a
 * curve that is not endless runs out, the animation stops itself and leaves its last value in
 * place.
 */
#include "display/batch/DynAnimation.h"

#include <algorithm>

#include "display/batch/DynMeshRender.h"
#include "engine/objects/Classes.h"
#include "engine_core/Clock.h"

using engine::Clock;

const engine::EnumNames& NamesOf(DynAnimationType) {
    static const engine::EnumNames names{{{"none", 0},
                                          {"position", 1},
                                          {"rotation", 2},
                                          {"scale", 3},
                                          {"colour", 4},
                                          {"textureUV", 5},
                                          {"sequence", 6}}};
    return names;
}

const engine::EnumNames& NamesOf(ColorAnimationType) {
    static const engine::EnumNames names{{{"all", 0}, {"first", 1}, {"second", 2}}};
    return names;
}

void DynAnimationData::Describe(engine::Fields& f) {
    f("m_DynAnimationType", &DynAnimationData::m_DynAnimationType);
    f("m_AnimationCurve", &DynAnimationData::m_AnimationCurve);
    f("m_StartPos", &DynAnimationData::m_StartPos);
    f("m_EndPos", &DynAnimationData::m_EndPos);
    f("m_StartAngel", &DynAnimationData::m_StartAngel);
    f("m_EndAngel", &DynAnimationData::m_EndAngel);
    f("m_StartSize", &DynAnimationData::m_StartSize);
    f("m_EndSize", &DynAnimationData::m_EndSize);
    f("colorAnimationType", &DynAnimationData::colorAnimationType);
    f("m_StartColor", &DynAnimationData::m_StartColor);
    f("m_EndColor", &DynAnimationData::m_EndColor);
    f("m_StartColorBright", &DynAnimationData::m_StartColorBright);
    f("m_EndColorBright", &DynAnimationData::m_EndColorBright);
    f("m_bUVX", &DynAnimationData::m_bUVX);
    f("m_bUVY", &DynAnimationData::m_bUVY);
    f("m_Sprite", &DynAnimationData::m_Sprite);
}

void DynAnimation::Play() {
    m_StartTime = Clock::Time();
    m_bPlaying = true;
}

float DynAnimation::Evaluate() {
    const engine::Curve& curve = m_DynAnimationData->m_AnimationCurve;
    const float end = curve.Duration();
    m_Time = static_cast<float>(Clock::Time() - m_StartTime);
    // A curve without a positive duration skips this branch and finishes on its first update, even
    // if it is endless.
    if (end > 0 && (m_Time <= end || engine::IsEndless(curve.before))) {
        m_Time = engine::WrapTime(m_Time, end, curve.before);
        return std::clamp(curve.At(m_Time), 0.0f, 1.0f);
    }
    // For a 2-second curve that is not endless, an update at 2.1 seconds ends up here and returns
    // the value of the last key as it is. m_Time stays at 2.1, past all keys, which makes
    // SequenceImage() choose the last image.
    Stop();
    return curve.Keys().empty() ? 0 : curve.Keys().back().value;
}

/// Returns null before the first key.
const std::string* DynAnimation::SequenceImage() const {
    const std::vector<engine::Key>& keys = m_DynAnimationData->m_AnimationCurve.Keys();
    const std::vector<std::string>& images = m_DynAnimationData->m_Sprite;
    // Image i lasts from key i to key i + 1. With keys at 0, 0.5 and 1 and two images, a time of
    // 0.6 finds key 2 and gives image 1; a time past 1 finds no key, and the limit of 2 gives
    // image 1 again. A single key gives index -1, so no image.
    const auto next =
        std::ranges::find_if(keys, [this](const engine::Key& key) { return key.time > m_Time; });
    // The last key is the end of the last image.
    const auto index = std::min(next - keys.begin(), std::ssize(keys) - 1) - 1;
    return index >= 0 && index < std::ssize(images) ? &images[static_cast<size_t>(index)] : nullptr;
}

void DynAnimation::Update(DynMeshRender& render) {
    if (!m_bPlaying) return;
    const DynAnimationData& data = *m_DynAnimationData;
    DynMeshDataCurve& curve = render.m_DataCurve;
    const float value = Evaluate();
    // Does not limit the value, so a last key of 1.2 ends a blend from 0 to 10 at 12.
    const auto between = [value](const auto& from, const auto& to) {
        return from + (to - from) * value;
    };
    switch (data.m_DynAnimationType) {
        case DynAnimationType::POSITION:
            // Unlike the other blends, this one cannot pass its end: a last key of 1.2 stops at
            // m_EndPos.
            curve.m_CalPosition =
                data.m_StartPos + (data.m_EndPos - data.m_StartPos) * std::clamp(value, 0.0f, 1.0f);
            break;
        case DynAnimationType::ROTATION:
            curve.m_CalRotate = between(data.m_StartAngel, data.m_EndAngel);
            break;
        case DynAnimationType::SCALE:
            curve.m_CalScale = between(data.m_StartSize, data.m_EndSize);
            break;
        case DynAnimationType::MESH_COLOR:
            // ALL_LAYER passes both tests, so both layers get the same blend.
            if (data.colorAnimationType != ColorAnimationType::LAYER_2)
                curve.m_MainColor = between(data.m_StartColor, data.m_EndColor);
            if (data.colorAnimationType != ColorAnimationType::LAYER_1)
                curve.m_UvColor = between(data.m_StartColor, data.m_EndColor);
            curve.m_MainColorBright = between(data.m_StartColorBright, data.m_EndColorBright);
            break;
        case DynAnimationType::TEXTUREUV:
            curve.m_bUVx = data.m_bUVX;
            curve.m_bUVy = data.m_bUVY;
            if (data.m_bUVX) curve.m_CalUV.x = value;
            if (data.m_bUVY) curve.m_CalUV.y = value;
            break;
        case DynAnimationType::SEQUENCE:
            // The same image comes up for many frames in a row; ChangeSprite() returns early for
            // it and does not search the atlas again.
            if (const std::string* image = SequenceImage()) render.ChangeSprite(*image);
            break;
        case DynAnimationType::NONE:
            // Skips Change(), so that an animation without a type does not cause the mesh data to
            // be rebuilt.
            return;
    }
    render.Change();
}
