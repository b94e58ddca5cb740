#pragma once

// Ready for use: nothing in the game needs it yet.

#include <string>
#include <vector>

#include "engine/animation/Tween.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine_core/EnumNames.h"

// Tweens for the templates of windows.

/// A tween that restarts forwards whenever it is enabled.
template <class Base>
class SelfStarting : public Base {
  public:
    void Enabled() override { this->Replay(); }
};

/// Moves an element of a canvas relative to its anchors, other objects within their parents.
class UIEffectMove : public SelfStarting<engine::TweenOf<engine::Vec3>> {
  public:
    static void Describe(engine::Fields& f);
    static UIEffectMove* Begin(engine::Object* object, float duration, engine::Vec3 pos) {
        return BeginTo<UIEffectMove>(object, duration, pos);
    }
    void SetCurrentValueToStart() { Apply(from); }
    void SetCurrentValueToEnd() { Apply(to); }
    void ResetPosition() { SetCurrentValueToStart(); }

    engine::Vec3 Current() const override;
    void Apply(const engine::Vec3& value) override;
};

/// Unlike the others, it continues where it stopped when it is enabled again.
class UIEffectRotate : public engine::TweenRotation {
  public:
    static void Describe(engine::Fields& f) { f.Base<TweenRotation>(); }
    static UIEffectRotate* Begin(engine::Object* object, float duration, engine::Rotation rot) {
        return BeginTo<UIEffectRotate>(object, duration, rot.Euler());
    }
    void SetCurrentValueToStart() { Apply(from); }
    void SetCurrentValueToEnd() { Apply(to); }

  protected:
    void OnUpdate(float factor, bool isFinished) override;
};

class UIEffectScale : public SelfStarting<engine::TweenScale> {
  public:
    static void Describe(engine::Fields& f) { f.Base<TweenScale>(); }
    static UIEffectScale* Begin(engine::Object* object, float duration, engine::Vec3 scale) {
        return BeginTo<UIEffectScale>(object, duration, scale);
    }
    void SetCurrentValueToStart() { Apply(from); }
    void SetCurrentValueToEnd() { Apply(to); }
};

/// Fades all canvas groups on the element and below it.
class UIEffectAlpha : public SelfStarting<engine::TweenOf<float>> {
  public:
    UIEffectAlpha() { from = to = 1; }
    static void Describe(engine::Fields& f) { f.Base<TweenOf<float>>(); }
    static UIEffectAlpha* Begin(engine::Object* object, float duration, float alpha) {
        return BeginTo<UIEffectAlpha>(object, duration, alpha);
    }
    void GetAllCanvasRender(const engine::Object& transform);

    void Created() override { GetAllCanvasRender(*Owner()); }
    float Current() const override;
    void Apply(const float& value) override;

  protected:
    void OnUpdate(float factor, bool isFinished) override;

  private:
    std::vector<engine::Ref<engine::CanvasGroup>> m_CanvasRender;
};

/// Animates a number from one value to another. The current value cannot be read.
class UIEffectNumber : public SelfStarting<engine::Tween> {
  public:
    static void Describe(engine::Fields& f);
    float from = 1, to = 1;

  protected:
    float At(float factor) const { return from + (to - from) * factor; }
    void Play(float start, float end);
};

/// Dissolves an image through its material, which affects all users of that material.
class UIEffectDissove : public UIEffectNumber {
  public:
    static void Describe(engine::Fields& f);
    void Created() override;
    void Play(float start, float end) { UIEffectNumber::Play(start, end); }
    void ResetShow() { UpdateMaterial(from); }
    void UpdateMaterial(float value);

  protected:
    void OnUpdate(float factor, bool) override { UpdateMaterial(At(factor)); }

  private:
    engine::Ref<engine::Image> m_img;
    std::shared_ptr<engine::Material> m_Material;
};

class UIEffectImageFillAmount : public UIEffectNumber {
  public:
    static void Describe(engine::Fields& f);

  protected:
    void OnUpdate(float factor, bool isFinished) override;

  private:
    engine::Ref<engine::Image> imgFill;
};

/// Shows the number as a text, rounded.
class UIEffectTextNum : public UIEffectNumber {
  public:
    static void Describe(engine::Fields& f);
    void Play(float start, float end, std::string extend);

  protected:
    void OnUpdate(float factor, bool isFinished) override;

  private:
    engine::Ref<engine::Text> textProgress;
    std::string txtExtend;
};

/// A card that fills up for half of its time, moves to its place in the other half, and starts
/// again.
class UIEffectDragCard : public UIEffectMove {
  public:
    enum class State : int32_t { CD = 0, MOVE = 1 };

    static void Describe(engine::Fields& f);
    void Enabled() override;
    void FirstFrame() override;

  protected:
    void OnUpdate(float factor, bool isFinished) override;

  private:
    void ApplyState();

    engine::Ref<engine::Image> m_ProgressImg;
    float m_Duration = 0;  // of both halves
    engine::Ref<engine::Object> m_Effect, m_Num;
    State m_State = State::CD;
    float m_cacheValue = 0;  // the factor of the previous frame
};
const engine::EnumNames& NamesOf(UIEffectDragCard::State);
