#pragma once

#include <string>

#include "engine/animation/Curve.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"
#include "engine_core/EnumNames.h"
#include "engine_core/Event.h"

namespace engine {

enum class TweenStyle : int32_t { Once, Loop, PingPong };
enum class Ease : int32_t { Linear, EaseIn, EaseOut, EaseInOut, BounceIn, BounceOut };
const EnumNames& NamesOf(TweenStyle);
const EnumNames& NamesOf(Ease);

/// Animates something from one value to another: a factor runs from 0 to 1, shaped by `method` and
/// `curve`. The first frame after switching on counts as 0 seconds, so that a long frame does not
/// skip the start. A tween that plays once switches itself off at its end. Runs in unscaled time by
/// default, so that rewards are animated while a battle is paused.
class Tween : public Component {
  public:
    static void Describe(Fields& f);

    TweenStyle style = TweenStyle::Once;
    Ease method = Ease::Linear;
    Curve curve = Curve::Linear(0, 0, 1, 1);
    float delay = 0, duration = 1;
    bool ignoreTimeScale = true;
    /// Raised when a tween that plays once has ended and switched itself off.
    Event<> onFinished;
    /// For templates: a registered method to call at the end, on all components of `receiver` that
    /// have it.
    Ref<Object> receiver;
    std::string callWhenFinished;

    void PlayForward() { Play(true); }
    void Play(bool forward);
    /// Returns to the start of the current direction and applies that value at once.
    void ResetToBeginning();
    /// Plays forward from the start, even if it has ended or is on its way back.
    void Replay();
    void Sample(float factor, bool finished);
    float Factor() const { return m_Factor; }

    virtual void SetStartToCurrentValue() {}
    virtual void SetEndToCurrentValue() {}

    /// Returns the object's tween of this type, added if missing, and makes it play once from the
    /// start. The value is not changed yet, so it can still be used as the start value.
    template <class T>
    static T* Begin(Object* object, float duration) {
        const Hold nothingMoves;
        T* tween = object->GetOrAdd<T>();
        tween->Restart(duration);
        return tween;
    }
    /// Tweens from the current value to `to`; at once when the duration is 0.
    template <class T, class Value>
    static T* BeginTo(Object* object, float duration, const Value& to) {
        T* tween = Begin<T>(object, duration);
        tween->SetStartToCurrentValue();
        tween->to = to;
        if (duration <= 0) {
            tween->Sample(1, true);
            tween->SetOn(false);
        }
        return tween;
    }

    void Frame() override;

  protected:
    /// Applies the value at `factor`, which is already shaped. The curve may take it outside 0..1.
    virtual void OnUpdate(float factor, bool isFinished) = 0;

  private:
    /// While a Hold exists, Sample() does nothing. Otherwise tweens that start themselves when
    /// switched on would show their old start value.
    struct Hold {
        Hold() { ++s_Holds; }
        ~Hold() { --s_Holds; }
    };
    static int s_Holds;

    void Restart(float duration);
    void Advance(float seconds);
    void Finish();

    float m_Factor = 0;
    float m_Direction = 1;
    float m_Waited = 0;
    int m_LastFrame = -1;  // the last frame in which it ran
};

/// A tween between two values of a property that can also be read.
template <class Value>
class TweenOf : public Tween {
  public:
    static void Describe(Fields& f) {
        f.Base<Tween>();
        f("from", &TweenOf::from);
        f("to", &TweenOf::to);
    }
    Value from{}, to{};
    virtual Value Current() const = 0;
    virtual void Apply(const Value& value) = 0;

    void SetStartToCurrentValue() override { from = Current(); }
    void SetEndToCurrentValue() override { to = Current(); }

  protected:
    void OnUpdate(float factor, bool) override { Apply(from * (1 - factor) + to * factor); }
};

/// Moves an object. Positions are those of templates: on a canvas relative to the anchors.
class TweenPosition : public TweenOf<Vec3> {
  public:
    static void Describe(Fields& f);
    static TweenPosition* Begin(Object* object, float duration, Vec3 to) {
        return BeginTo<TweenPosition>(object, duration, to);
    }
    bool worldSpace = false;
    Vec3 Current() const override;
    void Apply(const Vec3& value) override;
};

class TweenScale : public TweenOf<Vec3> {
  public:
    TweenScale() { from = to = {1, 1, 1}; }
    static TweenScale* Begin(Object* object, float duration, Vec3 to) {
        return BeginTo<TweenScale>(object, duration, to);
    }
    Vec3 Current() const override;
    void Apply(const Vec3& value) override;
};

/// Interpolates between Euler angles in degrees.
class TweenRotation : public TweenOf<Vec3> {
  public:
    static TweenRotation* Begin(Object* object, float duration, Rotation to) {
        return BeginTo<TweenRotation>(object, duration, to.Euler());
    }
    Vec3 Current() const override;
    void Apply(const Vec3& value) override;
};

/// Fades the object's canvas group or, without one, its graphic.
class TweenAlpha : public TweenOf<float> {
  public:
    TweenAlpha() { from = to = 1; }
    static TweenAlpha* Begin(Object* object, float duration, float to) {
        return BeginTo<TweenAlpha>(object, duration, to);
    }
    float Current() const override;
    void Apply(const float& value) override;
};

}  // namespace engine
