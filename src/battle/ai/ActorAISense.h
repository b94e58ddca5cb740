#pragma once

#include "battle/Names.h"
#include "battle/ai/AITypes.h"

/// Tells a unit's neighbours about its fights. Most units keep them to themselves.
class ActorAISense {
  public:
    virtual ~ActorAISense() = default;

    virtual void OnCreate(BattleActor* actor) { m_Owner = actor; }
    virtual void OnDestroy() { m_Owner = nullptr; }
    virtual void Init() {}
    virtual void Clear() {}
    virtual void OnFixedUpdate() {}
    /// `enemy` is whom the unit attacks, who hit it, or whom it goes to fight.
    virtual void OnBroadCast(Actor_BroadCastType /*type*/, BattleActor* /*enemy*/) {}
    virtual void OnReceiver(Actor_BroadCastType /*type*/, BattleActor* /*broadcaster*/,
                            BattleActor* /*enemy*/) {}

  protected:
    BattleActor* m_Owner = nullptr;
};

/// Monsters of one group fight together, and wake each other.
class ActorAIMonsterSense : public ActorAISense {
  public:
    void OnBroadCast(Actor_BroadCastType type, BattleActor* enemy) override;
    void OnReceiver(Actor_BroadCastType type, BattleActor* broadcaster,
                    BattleActor* enemy) override;
};

/// Soldiers turn on whoever hits one of them.
class ActorDogfaceAISense : public ActorAISense {
  public:
    void Clear() override { m_BattleActorList.Clear(); }
    void OnBroadCast(Actor_BroadCastType type, BattleActor* enemy) override;
    void OnReceiver(Actor_BroadCastType type, BattleActor* broadcaster,
                    BattleActor* enemy) override;

  private:
    TList<BattleActor*> m_BattleActorList;
};
