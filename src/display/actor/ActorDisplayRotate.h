#pragma once

#include "base/LogicVector3.h"
#include "display/Fwd.h"
#include "engine/maths/Rotation.h"

/// Rotates a figure over time, around its own axis and onto the slope of the map. Units lie
/// flat and never turn, so nothing starts such a rotation.
class ActorDisplayRotate {
  public:
    void OnCreate(ActorDisplay* actorDisplay);
    void OnDestory();
    void OnInit(BattleActorExport* actor);
    void OnClear() { m_OwnerActor = nullptr; }
    void OnUpdate(float /*elaspedTime*/) {}

    void StopRotateParam() { m_YQuatRotateParam.bFinished = true; }
    bool GetRotateFinishedState() const { return m_YQuatRotateParam.bFinished; }
    void SetRotateParam(const LogicVector3& targetPos);
    void SetRotateDirParam(const LogicVector3& faceToD4);
    void CheckClimpRotate();

    struct QuatRotateParam {
        engine::Rotation start, end, current;
        float dura = 0;           // elapsed seconds
        float rotateAngle = 0;    // degrees from start to end
        float rotateSpeed = 360;  // degrees per second
        bool bFinished = true;
    };
    /// Returns false when the rotation was already finished.
    static bool UpdateRotate(QuatRotateParam& param, float elaspedTime);

  private:
    engine::Ref<ActorDisplay> m_ActorDisplay;
    BattleActorExport* m_OwnerActor = nullptr;
    QuatRotateParam m_XQuatRotateParam, m_YQuatRotateParam;
    LogicVector3 m_MoveTarget, m_LastLogicPos;
};
