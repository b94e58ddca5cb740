#include "display/camera/BattleCamera.h"

#include "engine/drawing/Camera.h"
#include "engine/objects/Classes.h"

void BattleCamera::Describe(engine::Fields& f) {
    f("mCamera", &BattleCamera::mCamera);
}

engine::Vec3 BattleCamera::GetPostion() const {
    return {};
}
void BattleCamera::SetPosition(engine::Vec3 /*pos*/) {}
engine::Rotation BattleCamera::GetRotate() const {
    return {};
}
void BattleCamera::SetRotation(engine::Rotation /*rotate*/) {}
engine::Object* BattleCamera::GetMainCameraTrans() {
    return {};
}
void BattleCamera::OnAdapterBattleCamera() {}
void BattleCamera::SetCameraPosition() {}
void BattleCamera::SetGuideCameraPos() {}
void BattleCamera::SetCameraHigh() {}
engine::Vec3 BattleCamera::WorldLogicPosToScreenPoint(const LogicVector3& /*pos*/) const {
    return {};
}
LogicVector3 BattleCamera::ScreenPointToWorldLogicPos(engine::Vec2 /*screenPos*/) const {
    return {};
}
engine::Vec3 BattleCamera::ChangeScreenDirToWorld(engine::Vec2 /*dir*/) {
    return {};
}
engine::Vec3 BattleCamera::Rotate(engine::Vec3 /*p*/) {
    return {};
}
bool BattleCamera::IsAPointInACamera(const engine::Camera* /*cam*/, engine::Vec3 /*wordPos*/) {
    return {};
}
bool BattleCamera::IsCameraVisiable(engine::Vec3 /*pos*/, bool /*fow*/) {
    return {};
}
void BattleCamera::ShakeCamera(float /*amplitude*/) {}
engine::Animation* BattleCamera::PlayCameraAnim(std::string_view /*name*/, float /*amplitude*/) {
    return {};
}
void BattleCamera::SetMode(Mode /*mode*/) {}
void BattleCamera::StartCameraState(int /*stateId*/) {}
void BattleCamera::EndCameraState(int /*oldStateId*/, int /*newStateId*/) {}
int BattleCamera::GetCurRunStateID() const {
    return {};
}
bool BattleCamera::IsEqualsBattleCameraPhase(CameraPhaseType /*phase*/) const {
    return {};
}
void BattleCamera::ClearPreFollowPauseState() {}
void BattleCamera::SetCameraParam_Follow(engine::Object* /*target*/) {}
void BattleCamera::SetCameraParam_FollowOffset(engine::Vec3 /*offset*/) {}
engine::Object* BattleCamera::GetTargetTransform() const {
    return {};
}
engine::Vec3 BattleCamera::GetTargetFollowOffset() const {
    return {};
}
void BattleCamera::SetCameraParam_Skill(engine::Vec3 /*skillPosition*/) {}
void BattleCamera::SetCameraParam_Free(engine::Vec3 /*freePosition*/, bool /*withHeight*/) {}
void BattleCamera::SetCameraParam_GodMove(engine::Vec3 /*targetPos*/, engine::Vec3 /*startPos*/,
                                          float /*moveLengthTime*/) {}
void BattleCamera::SetCameraParam_GodMove(engine::Vec3 /*targetPos*/, float /*moveLengthTime*/) {}
void BattleCamera::SetCameraParam_GodRotate1V1(float /*x*/, float /*rotateLengthTime*/) {}
void BattleCamera::SetCameraParam_GodRotate3v3(float /*z*/, float /*rotateLengthTime*/) {}
void BattleCamera::SetCameraParam_Spy(engine::Vec3 /*pos*/, float /*time*/, float /*range*/) {}
void BattleCamera::SetSpyFree(bool /*bFree*/, engine::Vec3 /*v3*/) {}
void BattleCamera::SetSpyFree(engine::Vec3 /*v3*/) {}
void BattleCamera::Created() {}
void BattleCamera::FirstFrame() {}
void BattleCamera::LateFrame() {}
void BattleCamera::Destroyed() {}
