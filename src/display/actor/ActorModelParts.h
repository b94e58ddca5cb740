#pragma once

#include <array>

#include "display/Names.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

// Small parts that figures carry.

/// Hides a part of the figure while its unit goes along with a group, or sees one of the enemy's.
class ActorDisplay_FollowOneTeamGroup : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void FirstFrame() override;
    void Frame() override;

    engine::Ref<engine::Object> m_ObjectNode;

  private:
    engine::Ref<ActorDisplay> m_ActorDisplay;
};

/// Gives the pedestal of a base the picture that its scene has for it.
class ActorBasePedestalTextureSelect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Created() override { SetTexture(); }
    void FirstFrame() override { SetTexture(); }

    int textTureIndex = 0;
    bool m_bolSucceed = false;  // it has its picture

  private:
    void SetTexture();
};

/// Moves a figure evenly. A unit follows its place in the battle in steps, ten a second, each fast
/// at first and then slower: what slides or floats would tremble, what hops hides it.
class ActorEvenPace : public engine::Component {
  public:
    void Enabled() override { m_Count = 0; }
    void FirstFrame() override;
    void LateFrame() override;

  private:
    struct Stay {
        float seconds = 0;
        engine::Vec3 place;
    };
    void Remember(Stay stay);

    std::array<Stay, 32> m_Stays;  // the latest of them at m_Latest
    size_t m_Latest = 0, m_Count = 0;
    engine::Vec3 m_Home;  // as in the template
};

/// Stands beside the animation of a figure that is so heavy that the ground shakes: its clips call
/// Shake() whenever a foot comes down.
class ActorHeavySteps : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Shake();

    float amplitude = 0.5f;  // 1 is what a skill of the player's does
};

/// Remembers whose figure it is, for developers who look at it.
class ActorDisplayDebug : public engine::Component {
  public:
    void SetBattleActor(BattleActorExport* actor) { m_Owner = actor; }
    BattleActorExport* GetBattleActor() const { return m_Owner; }
    void Destroyed() override { m_Owner = nullptr; }

  private:
    BattleActorExport* m_Owner = nullptr;
};

/// What the fog would show in place of a unit. No battle hides units so.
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
