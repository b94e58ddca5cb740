#pragma once

#include <memory>
#include <vector>

#include "engine/animation/AnimationPart.h"
#include "engine/animation/ClipRun.h"
#include "engine_core/Event.h"

namespace engine {

class Renderer;

/// The time of one part of an effect. It moves on once a frame, in the frames that ask for it.
class EffectTimer {
  public:
    float scale = 1;

    void Start();  // from 0
    void Stop() { m_On = false; }
    float Time();
    /// What the present frame has added; 0 while the timer is off.
    float Step();
    /// Without the jerks of single long frames.
    float SmoothStep();

  private:
    void Update();

    float m_Time = 0, m_Step = 0, m_SmoothStep = 0;
    int m_Frame = 0;
    bool m_On = false;
};

/// A part of an effect that runs for some time. Effects are pooled: one that has ended is not made
/// anew but replayed, and then every part begins as it was authored.
///
/// To write one, override StartAnew() and Step(), and call End() when it is over.
class EffectAnimation : public AnimationPart {
  public:
    static void Describe(Fields& f);

    /// Destroys the object at the end, or hides it if the effect may be replayed.
    bool removesObject = false;
    Event<> onEnd;

    /// Notes, the first time, whether the part is on. From then on it counts as one that may be
    /// replayed.
    void RecordReplay();
    /// Switches the part as it was noted.
    void PrepareReplay();
    virtual void ResetReplay(bool clearParticles);

    /// Switches an object and everything below it.
    static void SetActiveAll(Object& root, bool active);
    /// All of that, for a whole effect.
    static void Replay(Object& root, bool clearParticles = true);

  protected:
    void StartAnew() override { m_Timer.Start(); }
    /// Switches the part off, to start anew when it is switched on again.
    void End();
    EffectTimer m_Timer;

  private:
    bool m_IsRecorded = false;
    bool m_WasOn = true;
};

/// Shows the tiles of a picture one after the other on the renderer of its object, from the upper
/// left, row by row.
class SpriteSheetAnimation : public EffectAnimation {
  public:
    static void Describe(Fields& f);
    int columns = 1, rows = 1;
    int first = 0, count = 0;  // 0: all that follow
    float framesPerSecond = 20;
    float delay = 0;
    bool loop = true;

  private:
    void StartAnew() override;
    void Step() override;
    bool IsEndless() const override { return loop; }
    void Show(int tile);
    int m_Shown = -1;
    Ref<Renderer> m_Renderer;
};

/// Curves as in a clip, written into the effect itself:
///
///     <CurveAnimation wrap="loop"><curve field="scale" keys="0:0 1:1"/></CurveAnimation>
class CurveAnimation : public EffectAnimation {
  public:
    static void Describe(Fields& f);
    std::vector<Clip::Track> curves;
    Wrap wrap = Wrap::Once;
    float delay = 0;

  private:
    void StartAnew() override;
    void Step() override;
    bool IsEndless() const override { return m_Run.IsEndless(); }
    std::shared_ptr<Clip> m_Clip;
    ClipRun m_Run;
};

}  // namespace engine
