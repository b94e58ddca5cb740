#pragma once

#include "display/Fwd.h"

/// Displays a unit in one of its battle states. There is one behaviour for each ActorBehaviorType.
/// Subclasses override what they need. Parameters are also set while a behaviour is not running.
class ActorDisplayBehavior {
  public:
    explicit ActorDisplayBehavior(ActorBehaviorType type) : m_Type(type) {}
    virtual ~ActorDisplayBehavior() = default;

    virtual void OnCreate(ActorDisplay* actorDisplay) { m_ActorDisplay = actorDisplay; }
    virtual void OnDestory() { m_ActorDisplay = nullptr; }
    virtual void OnInit(BattleActorExport* actor) { m_Owner = actor; }
    virtual void OnEnter() {}
    virtual void OnReEnter() {}
    virtual void OnExit() {}
    virtual void OnUpdate(float /*elaspedTime*/) {}

    virtual void SetBeatBackParam(const LogicVector3& /*dir*/, const LogicVector3& /*vec*/,
                                  const LogicVector3& /*acc*/) {}
    virtual void SetBeatBackBlock() {}
    virtual void SetDargParam(const LogicVector3& /*targetPos*/, const LogicVector3& /*dir*/,
                              int /*vec*/, int /*acc*/) {}
    virtual void SetMoveParam(const LogicVector3& /*targetPos*/, bool /*bBlock*/,
                              bool /*bNewTarget*/) {}
    virtual void SetHoldPosMoveParam(const LogicVector3& /*targetPos*/, const LogicVector3& /*dir*/,
                                     bool /*bIntersect*/, bool /*bResetTime*/,
                                     const LogicVector3& /*AcceSpeed*/, int /*fixedMoveTime*/) {}
    virtual void SetMovingStatusChange(ActorDisplayMoveStatus /*status*/) {}
    virtual void SetFearParam(const LogicVector3& /*dir*/) {}
    virtual void SetFearBlock() {}
    virtual void SetCycloneParam(BuffExport* /*buffExport*/, int /*cycloneHight*/, int /*vecY*/,
                                 int /*rotateRadius_Out*/, int /*rotateSpeed_Self*/,
                                 int /*rotateSpeed_Out*/) {}
    virtual void SetBehaviorParam_AtkBackFormationParam(const LogicVector3& /*targetPos*/) {}
    virtual void SynLogicBlockState() {}

    ActorBehaviorType GetBehaviorType() const { return m_Type; }

  protected:
    BattleActorExport* m_Owner = nullptr;
    ActorDisplay* m_ActorDisplay = nullptr;  // owns this behaviour

  private:
    ActorBehaviorType m_Type;
};
