#pragma once

#include <memory>
#include <vector>

#include "engine/animation/AnimationComponent.h"
#include "engine/animation/ClipPlayer.h"
#include "engine_core/Event.h"

namespace engine {

class Renderer;

/// The clock of one part of an effect. Advances once in every frame in which it is read.
class EffectTimer {
  public:
    float scale = 1;

    void Start();  // from 0
    void Stop() { m_On = false; }
    double Time();
    /// Returns the time that this frame added; 0 while the timer is off.
    float Step();
    /// Like Step(), but smoothed, so that a single long frame causes no jerk.
    float SmoothStep();

  private:
    void Update();

    double m_Time = 0;  // looped effects may run for weeks
    float m_Step = 0, m_SmoothStep = 0;
    int m_Frame = 0;
    bool m_On = false;
};

/// A part of an effect that runs for some time. Effects are pooled: a finished one is replayed
/// instead of created again, and all its parts then start as authored.
///
/// Derived classes override Restart() and Step(), and call End() when they are done.
class EffectAnimation : public AnimationComponent {
  public:
    static void Describe(Fields& f);

    /// Destroys the object at the end, or hides it if the effect can be replayed.
    bool removesObject = false;
    Event<> onEnd;

    /// Marks the part as replayable. The first call stores whether it is switched on.
    void RecordReplay();
    /// Switches the part on or off as stored by RecordReplay().
    void PrepareReplay();
    virtual void ResetReplay(bool clearParticles);

    /// Activates or deactivates an object and everything below it.
    static void SetActiveAll(Object& root, bool active);
    /// Replays a whole effect.
    static void Replay(Object& root, bool clearParticles = true);

  protected:
    void Restart() override { m_Timer.Start(); }
    /// Ends the part and switches it off. It restarts when it is switched on again.
    void End();
    EffectTimer m_Timer;

  private:
    bool m_IsRecorded = false;
    bool m_WasOn = true;
};

/// Plays a sprite sheet on the object's renderer: shows its tiles one after the other, row by row
/// from the upper left.
class SpriteSheetAnimation : public EffectAnimation {
  public:
    static void Describe(Fields& f);
    int columns = 1, rows = 1;
    int first = 0, count = 0;  // count 0: up to the last tile
    float framesPerSecond = 20;
    float delay = 0;
    bool loop = true;

  private:
    void Restart() override;
    void Step() override;
    bool IsEndless() const override { return loop; }
    void Show(int tile);
    int m_Shown = -1;
    Ref<Renderer> m_Renderer;
};

/// Animates with curves like a clip, but written in the effect itself:
///
///     <CurveAnimation wrap="loop"><curve field="scale" keys="0:0 1:1"/></CurveAnimation>
class CurveAnimation : public EffectAnimation {
  public:
    static void Describe(Fields& f);
    std::vector<Clip::Track> curves;
    Wrap wrap = Wrap::Once;
    float delay = 0;

  private:
    void Restart() override;
    void Step() override;
    bool IsEndless() const override { return m_Player.IsEndless(); }
    std::shared_ptr<Clip> m_Clip;
    ClipPlayer m_Player;
};

}  // namespace engine
