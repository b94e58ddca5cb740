#pragma once

// Not used by the game yet.

#include <string>
#include <vector>

#include "display/Fwd.h"
#include "engine/animation/Tween.h"
#include "engine/device/Input.h"
#include "engine/maths/Rotation.h"
#include "engine_core/Vector.h"

// Figures as actors, for staged scenes.

/// Walks along a path after its key is released, or at once if the key is F. E restarts the walk
/// and stops the figure's unit.
class MovieActor_Move : public engine::Component {
  public:
    struct BehaviorParam {
        static void Describe(engine::Fields& f);
        engine::Vec3 movePos;  // relative to its parent
        float speed = 2;       // metres per second
        float delayTime = 0;   // seconds to wait before it
    };

    static void Describe(engine::Fields& f);

    void FirstFrame() override;
    void Enabled() override { m_bMoveFinished = m_Keycode != engine::KeyCode::F; }
    void Frame() override;
    bool IsFinished() const { return m_bMoveFinished; }

    engine::KeyCode m_Keycode = engine::KeyCode::F;
    engine::Ref<engine::Animation> m_Animation;
    std::vector<BehaviorParam> m_BehaviorParam{1};
    engine::Ref<ActorDisplay> m_ActorDisplay;

  private:
    void Restart();
    void Walk();
    void SetRotateParam(engine::Vec3 movePos);
    void OnUpdateRotate();

    size_t m_CurIndex = 0;
    double m_StartTime = 0;  // start of the current section
    bool m_bMoveFinished = true;
    bool m_bRotateFinished = true;
    engine::Rotation m_RotateQuaStart, m_RotateQuaEnd;
    float m_RotateDuraTime = 0;
};

/// Plays its animations one after another.
class MovieActor_PlayAnimation : public engine::Component {
  public:
    struct BehaviorParam {
        static void Describe(engine::Fields& f);
        std::string animationName;
        float delayTime = 0, duraTime = 0;  // seconds
    };

    static void Describe(engine::Fields& f);

    void FirstFrame() override;
    void Frame() override;

    engine::Ref<engine::Animation> m_Animation;
    std::vector<BehaviorParam> m_BehaviorParam;

  private:
    double m_StartTime = 0;
    size_t m_CurIndex = 0;
    bool m_bPlayAnimation = false;
};

/// Rotates from the current rotation whenever it is enabled.
class MovieActor_Quaternion : public engine::TweenRotation {
  public:
    void Enabled() override;
};
