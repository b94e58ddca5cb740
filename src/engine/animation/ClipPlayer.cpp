/*
 * Moves one clip through time and shows it through its blender. Start() binds the clip and sets
 * the time; Advance() moves the time, shows the pose and then calls the events. Both showing a
 * pose and calling events can run code that starts another clip, which the generation count
 * reveals.
 */
#include "engine/animation/ClipPlayer.h"

#include <cmath>

#include "engine/animation/ClipTime.h"
#include "engine/objects/Component.h"

namespace engine {

void ClipPlayer::Start(Component& component, std::shared_ptr<const Clip> clip, Wrap wrap,
                       float time, float fade) {
    ++m_Generation;
    m_Clip = std::move(clip);
    m_ClipIndex = m_Blender.Bind(*component.Owner(), m_Clip);
    m_Wrap = wrap;
    m_Time = PassTime(*m_Clip, wrap, time, 0);
    m_Fade.left = fade;
    m_HasEnded = false;
    // With a fade, the first change is left to Advance(), which blends from the values read here.
    if (fade > 0)
        m_Blender.ReadCurrentValues();
    else
        Show(1);
}

void ClipPlayer::Show(float fraction) {
    m_Blender.Blend(m_ClipIndex, WrapTime(m_Time, m_Clip->length, m_Wrap));
    m_Blender.EndLayer();
    m_Blender.Show(fraction);
}

bool ClipPlayer::Advance(Component& component, float seconds) {
    const bool isAtRest = m_HasEnded && m_Fade.left <= 0 && seconds > 0;
    if (!m_Clip || seconds == 0 || isAtRest) return false;
    const float before = m_Time;
    m_Time = PassTime(*m_Clip, m_Wrap, before, seconds);
    const int generation = m_Generation;
    Show(m_Fade.Pass(std::abs(seconds)));
    // When showing the pose has started another clip, the events of the old one are no longer
    // called.
    if (m_HasEnded || m_Generation != generation) return false;
    m_HasEnded = !IsEndless() && m_Time >= m_Clip->length;
    const auto clip = m_Clip;  // an event may start another clip
    CallEvents(component, *clip, m_Wrap, before, seconds, m_Generation);
    return m_HasEnded && m_Generation == generation;
}

}  // namespace engine
