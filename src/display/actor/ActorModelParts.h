#pragma once

#include <array>

#include "display/Fwd.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

// Small components for figures.

/// Hides a part of the figure while its unit follows a group or sees an enemy group.
class ActorDisplay_FollowOneTeamGroup : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void FirstFrame() override;
    void Frame() override;

    engine::Ref<engine::Object> m_ObjectNode;

  private:
    engine::Ref<ActorDisplay> m_ActorDisplay;
};

/// Gives the pedestal of a base the texture that its scene has for it.
class ActorBasePedestalTextureSelect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Created() override { SetTexture(); }
    void FirstFrame() override { SetTexture(); }

    int textTureIndex = 0;
    bool m_bolSucceed = false;  // the texture is set

  private:
    void SetTexture();
};

/// Smooths the movement of a figure. Units move in ten steps per second, each fast at first and
/// then slower, which makes sliding and floating figures tremble. Hopping figures hide it.
class ActorEvenPace : public engine::Component {
  public:
    void Enabled() override { m_Count = 0; }
    void FirstFrame() override;
    void LateFrame() override;

  private:
    struct Sample {
        float seconds = 0;
        engine::Vec3 position;
    };
    void AddSample(Sample sample);

    std::array<Sample, 32> m_Samples;  // ring buffer; m_Latest is the newest
    size_t m_Latest = 0, m_Count = 0;
    engine::Vec3 m_Home;  // as in the template
};

/// Shakes the camera at the steps of a heavy figure. It sits beside the figure's animation, whose
/// clips call Shake() whenever a foot comes down.
class ActorHeavySteps : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Shake();

    float amplitude = 0.5f;  // 1: as strong as a skill of the player
};

/// Stores the unit that a figure belongs to, for debugging.
class ActorDisplayDebug : public engine::Component {
  public:
    void SetBattleActor(BattleActorExport* actor) { m_Owner = actor; }
    BattleActorExport* GetBattleActor() const { return m_Owner; }
    void Destroyed() override { m_Owner = nullptr; }

  private:
    BattleActorExport* m_Owner = nullptr;
};

/// Replaces a unit that is hidden by fog. Not used: no battle has such fog.
class FogActorDisplayBase {
  public:
    virtual ~FogActorDisplayBase() = default;
    virtual void Create() {}
    virtual void Destory() {}
    virtual void OnUpdate() {}
    virtual void OnActorDead() {}
    virtual bool IsFinished() const { return true; }
    virtual void SetFinished() {}
    virtual int GeObjectID() const { return 0; }
};

/// Marks figures with effects of their own.
class ActorEffectDisplay : public engine::Component {};
