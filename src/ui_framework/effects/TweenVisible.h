#pragma once

#include <vector>

#include "engine/objects/Object.h"
#include "engine_core/Callback.h"

/// Shows the children of its object one after another when it is enabled. Uses real time, so that
/// it continues while a battle is paused.
class TweenTimer : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    /// Hides all children. The time since `Enabled()` still decides when each of them appears.
    void Reset();
    void Enabled() override;
    void Frame() override;

    float m_TimePerOne = 2;  // seconds for each child; 0: nothing happens
    int m_StartIndex = 0;    // children before it stay hidden

  protected:
    virtual void OnShown(int /*index*/) {}

  private:
    void Show(int index);

    int m_DelayTime = 0;  // frames to wait until the layout has placed the children
    bool m_bFinish = false;
    double m_CurTime = 0;  // when it began
};

/// Reports each child that it shows.
class TweenVisible : public TweenTimer {
  public:
    using TweenVisibleAction = engine::Callback<void(int index)>;
    static void Describe(engine::Fields& f) { f.Base<TweenTimer>(); }
    TweenVisibleAction visbleCb;

  private:
    void OnShown(int index) override { visbleCb(index); }
};

/// Shows or hides some objects a while after it was enabled.
class UIEffectDelay : public engine::Component {
  public:
    void LateFrame() override;

  protected:
    UIEffectDelay(bool shows) : m_Shows(shows) {}
    void Start(float seconds);
    void SetAllActive(bool active);

    std::vector<engine::Ref<engine::Object>> m_RootNode;

  private:
    bool m_Shows;
    bool m_bFinished = true;
    float _fActiveTime = 0;  // seconds left
};

/// Hides the objects until the delay is over.
class UIEffectDelayActive : public UIEffectDelay {
  public:
    UIEffectDelayActive() : UIEffectDelay(true) {}
    static void Describe(engine::Fields& f);
    void Enabled() override;

  private:
    float ActiveTime = 0;  // seconds
};

class UIEffectDelayDeActive : public UIEffectDelay {
  public:
    UIEffectDelayDeActive() : UIEffectDelay(false) {}
    static void Describe(engine::Fields& f);
    void Enabled() override { Start(m_DeActiveTime); }

  private:
    float m_DeActiveTime = 0;  // seconds
};
