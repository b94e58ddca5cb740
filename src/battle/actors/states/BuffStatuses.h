#pragma once

#include "battle/actors/states/BehaviorStatuBase.h"

/// A state without behaviour of its own. Lasts until it is left.
class BehaviorStatusPlain : public BehaviorStatuBase {
  public:
    using BehaviorStatuBase::BehaviorStatuBase;
    void State(StateVisitor& visit) const override;
};

/// A state that lasts while a buff effect is active, and one more frame.
class BehaviorStatusByBuff : public BehaviorStatusPlain {
  public:
    BehaviorStatusByBuff(BattleActor* owner, ActorBehaviorType type, BuffEffectType effect)
        : BehaviorStatusPlain(owner, type), m_Effect(effect) {}
    bool NeedsUpdate() const override { return true; }
    ActorBehaviorRunStatus OnFixedUpdate(int elapsedTime) override;

  protected:
    bool IsEffectActive() const;

  private:
    const BuffEffectType m_Effect;
};

/// Whirled into the air. Only the display uses the parameters.
class BehaviorStatusCyclone : public BehaviorStatusByBuff {
  public:
    using BehaviorStatusByBuff::BehaviorStatusByBuff;
    void SetCycloneParam(Buff* buff, int cycloneHight, int vecY, int rotateRadius_Out,
                         int rotateSpeed_Self, int rotateSpeed_Out);
};

/// Looks like another unit.
class BehaviorStatusAvatar : public BehaviorStatusByBuff {
  public:
    using BehaviorStatusByBuff::BehaviorStatusByBuff;
    void State(StateVisitor& visit) const override;
    void OnExit() override;
    void SetAvatarParam(int iAvatarResID) { m_AvatarResID = iAvatarResID; }
    int GetAvatarResID() const { return m_AvatarResID; }

  private:
    int m_AvatarResID = 0;
};

/// Turned into something harmless.
class BehaviorStatusPolyMorph : public BehaviorStatusByBuff {
  public:
    using BehaviorStatusByBuff::BehaviorStatusByBuff;
    void State(StateVisitor& visit) const override;
    void OnExit() override;
    void SetPolyMorphParam(int iGroundResID, int iFlyResID);
    int GetGroundResID() const { return m_iGroundResID; }
    int GetFlyResID() const { return m_iFlyResID; }

  private:
    int m_iGroundResID = 0;
    int m_iFlyResID = 0;
};

/// Caught in a net, which grounds flying units.
class BehaviorStatusNetTrap : public BehaviorStatusByBuff {
  public:
    using BehaviorStatusByBuff::BehaviorStatusByBuff;
    void State(StateVisitor& visit) const override;
    void OnEnter() override;
    void OnExit() override;
    void SetNetTrapParam(const LogicVector3& attckPos) { m_AttackPos = attckPos; }

  private:
    void OnAirActorDrop();
    void OnAirActorFly();

    LogicVector3 m_AttackPos;  // position of the attacker
};

/// Taunted: attacks only the unit that taunted it.
class BehaviorStatusSneer : public BehaviorStatusByBuff {
  public:
    using BehaviorStatusByBuff::BehaviorStatusByBuff;
    void State(StateVisitor& visit) const override;
    void OnEnter() override;
    void OnExit() override;
    ActorBehaviorRunStatus OnFixedUpdate(int elapsedTime) override;
    void SetSneerParam(BattleActor* target, int dura);

  private:
    void Lock(BattleActor* target, int dura);
    void SetForced(bool isForced);

    InstHandle<BattleActor> m_LockTarget;
};

class BehaviorStatusStealth : public BehaviorStatusByBuff {
  public:
    using BehaviorStatusByBuff::BehaviorStatusByBuff;
    void OnEnter() override;
    void OnReEnter() override;
    void OnExit() override;

  private:
    void ResetAI();
};

class BehaviorStatusAntistealth : public BehaviorStatusByBuff {
  public:
    using BehaviorStatusByBuff::BehaviorStatusByBuff;
    void OnEnter() override;
    void OnExit() override;

  private:
    void SetForced(bool isForced);
};
