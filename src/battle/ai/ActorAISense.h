#pragma once

#include "battle/Fwd.h"
#include "battle/ai/AITypes.h"

/// Tells a unit's allies about its fights. By default it tells none.
class ActorAISense {
  public:
    virtual ~ActorAISense() = default;

    virtual void OnCreate(BattleActor* actor) { m_Owner = actor; }
    virtual void OnDestroy() { m_Owner = nullptr; }
    virtual void Init() {}
    virtual void Clear() {}
    virtual void OnFixedUpdate() {}
    /// `enemy` is the unit's target or its attacker, depending on `type`.
    virtual void OnBroadCast(Actor_BroadCastType /*type*/, BattleActor* /*enemy*/) {}
    virtual void OnReceiver(Actor_BroadCastType /*type*/, BattleActor* /*broadcaster*/,
                            BattleActor* /*enemy*/) {}

  protected:
    BattleActor* m_Owner = nullptr;
};

/// Alerts the other monsters of the group, so that they fight together.
class ActorAIMonsterSense : public ActorAISense {
  public:
    void OnBroadCast(Actor_BroadCastType type, BattleActor* enemy) override;
    void OnReceiver(Actor_BroadCastType type, BattleActor* broadcaster,
                    BattleActor* enemy) override;
};

/// Makes soldiers attack the unit that hit one of them.
class ActorDogfaceAISense : public ActorAISense {
  public:
    void Clear() override { m_BattleActorList.Clear(); }
    void OnBroadCast(Actor_BroadCastType type, BattleActor* enemy) override;
    void OnReceiver(Actor_BroadCastType type, BattleActor* broadcaster,
                    BattleActor* enemy) override;

  private:
    TList<BattleActor*> m_BattleActorList;
};
