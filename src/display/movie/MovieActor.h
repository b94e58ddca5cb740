#pragma once

// Ready for use: nothing in the game needs it yet.

#include <string>
#include <vector>

#include "display/Names.h"
#include "engine/animation/Tween.h"
#include "engine/device/Input.h"
#include "engine/maths/Rotation.h"
#include "engine_core/Vector.h"

// Figures as actors, for scenes that are staged and filmed.

/// Walks along a path once its key is let go; with F at once. E begins it anew, with the figure's
/// unit held still.
class MovieActor_Move : public engine::Component {
  public:
    struct BehaviorParam {
        static void Describe(engine::Fields& f);
        engine::Vec3 movePos;  // within its parent
        float speed = 2;       // metres a second
        float delayTime = 0;   // seconds at the place before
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
    double m_StartTime = 0;  // of the present stretch
    bool m_bMoveFinished = true;
    bool m_bRotateFinished = true;
    engine::Rotation m_RotateQuaStart, m_RotateQuaEnd;
    float m_RotateDuraTime = 0;
};

/// Plays its animations one after the other.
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

/// Turns from where it stands whenever it is switched on.
class MovieActor_Quaternion : public engine::TweenRotation {
  public:
    void Enabled() override;
};
