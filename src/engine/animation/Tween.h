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

/// Moves something from one value to another: a factor runs from 0 to 1, shaped by method and
/// curve. The first frame after it was switched on shows the start, however long that frame took;
/// played once, a tween switches itself off at its end. Runs on unscaled time unless told
/// otherwise: rewards fly and count while a battle stands still.
class Tween : public Component {
  public:
    static void Describe(Fields& f);

    TweenStyle style = TweenStyle::Once;
    Ease method = Ease::Linear;
    Curve curve = Curve::Linear(0, 0, 1, 1);
    float delay = 0, duration = 1;
    bool ignoreTimeScale = true;
    /// Raised when a tween that is played once has come to its end and is off again.
    Event<> onFinished;
    /// For templates: the registered method that is called then, on every component of the
    /// receiver that has it.
    Ref<Object> receiver;
    std::string callWhenFinished;

    void PlayForward() { Play(true); }
    void Play(bool forward);
    /// Back to the start of the present direction, applied at once.
    void ResetToBeginning();
    void Sample(float factor, bool finished);
    float Factor() const { return m_Factor; }

    virtual void SetStartToCurrentValue() {}
    virtual void SetEndToCurrentValue() {}

    /// The object's tween of this kind, added when missing, set to play once from the start.
    /// Nothing moves yet, so the present value can still be taken for the start.
    template <class T>
    static T* Begin(Object* object, float duration) {
        const Hold nothingMoves;
        T* tween = object->GetOrAdd<T>();
        tween->Restart(duration);
        return tween;
    }
    /// From the present value to that one; at once when the duration is 0.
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
    /// `factor` is shaped already; the curve may lead it beyond 0..1.
    virtual void OnUpdate(float factor, bool isFinished) = 0;

  private:
    /// While one exists, Sample() does nothing: tweens that start themselves when they are switched
    /// on would show their old start.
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
    int m_LastFrame = -1;  // in which it moved
};

/// A tween between two values of something that can be read.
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

/// Moves an object as templates place it: on a canvas relative to its anchors.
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

/// Between Euler angles in degrees.
class TweenRotation : public TweenOf<Vec3> {
  public:
    static TweenRotation* Begin(Object* object, float duration, Rotation to) {
        return BeginTo<TweenRotation>(object, duration, to.Euler());
    }
    Vec3 Current() const override;
    void Apply(const Vec3& value) override;
};

/// Fades the canvas group of the object, else its graphic.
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
