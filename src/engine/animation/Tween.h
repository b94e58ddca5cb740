#pragma once

#include <vector>

#include "engine/animation/Curve.h"
#include "engine/core/Event.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace engine {

enum class TweenStyle : int32_t { Once, Loop, PingPong };
enum class Ease : int32_t { Linear, EaseIn, EaseOut, EaseInOut, BounceIn, BounceOut };

/// Moves something from one value to another: a factor runs from 0 to 1, shaped by method and
/// curve. Runs on unscaled time unless told otherwise: rewards fly and count while a battle
/// stands still.
class Tween : public Component {
  public:
    static void Describe(Fields& f);

    TweenStyle style = TweenStyle::Once;
    Ease method = Ease::Linear;
    Curve curve = Curve::Linear(0, 0, 1, 1);
    float delay = 0, duration = 1;
    bool ignoreTimeScale = true;
    int group = 0;
    Event<> onFinished;

    void PlayForward() { Play(true); }
    void PlayReverse() { Play(false); }
    void Play(bool forward);
    /// Back to the start of the present direction, applied at once.
    void ResetToBeginning();
    void Sample(float factor, bool finished);
    float Factor() const { return m_Factor; }

    virtual void SetStartToCurrentValue() {}
    virtual void SetEndToCurrentValue() {}

    /// The object's tween of this kind, added when missing, set to play once from the start.
    template <class T>
    static T* Begin(Object* object, float duration) {
        T* tween = object->GetOrAdd<T>();
        tween->Restart(duration);
        return tween;
    }

    void Enabled() override;
    void Frame() override;

  protected:
    /// `factor` is shaped already.
    virtual void OnUpdate(float factor, bool isFinished) = 0;

  private:
    void Restart(float duration);
    float m_Factor = 0;
    float m_Direction = 1;
    float m_Waited = 0;
    bool m_Started = false;
};

class TweenPosition : public Tween {
  public:
    static void Describe(Fields& f);
    static TweenPosition* Begin(Object* object, float duration, Vec3 to);
    Vec3 from, to;
    void SetStartToCurrentValue() override;
    void SetEndToCurrentValue() override;

  protected:
    void OnUpdate(float factor, bool isFinished) override;
};

class TweenScale : public Tween {
  public:
    static void Describe(Fields& f);
    static TweenScale* Begin(Object* object, float duration, Vec3 to);
    Vec3 from{1, 1, 1}, to{1, 1, 1};
    void SetStartToCurrentValue() override;
    void SetEndToCurrentValue() override;

  protected:
    void OnUpdate(float factor, bool isFinished) override;
};

class TweenRotation : public Tween {
  public:
    static void Describe(Fields& f);
    static TweenRotation* Begin(Object* object, float duration, Rotation to);
    Vec3 from, to;  // Euler angles in degrees
    void SetStartToCurrentValue() override;
    void SetEndToCurrentValue() override;

  protected:
    void OnUpdate(float factor, bool isFinished) override;
};

/// Fades the canvas group of the object, else its graphic.
class TweenAlpha : public Tween {
  public:
    static void Describe(Fields& f);
    static TweenAlpha* Begin(Object* object, float duration, float to);
    float from = 1, to = 1;
    void SetStartToCurrentValue() override;
    void SetEndToCurrentValue() override;

  protected:
    void OnUpdate(float factor, bool isFinished) override;
};

}  // namespace engine
