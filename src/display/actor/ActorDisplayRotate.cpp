#include "display/actor/ActorDisplayRotate.h"

void ActorDisplayRotate::OnCreate(ActorDisplay* /*actorDisplay*/) {}
void ActorDisplayRotate::OnDestory() {}
void ActorDisplayRotate::OnInit(BattleActorExport* /*actor*/) {}
void ActorDisplayRotate::SetRotateParam(const LogicVector3& /*targetPos*/) {}
void ActorDisplayRotate::SetRotateDirParam(const LogicVector3& /*faceToD4*/) {}
void ActorDisplayRotate::CheckClimpRotate() {}
bool ActorDisplayRotate::UpdateRotate(QuatRotateParam& /*param*/, float /*elaspedTime*/) {
    return {};
}
