/*
 * Places the battle camera's rig, fits its view to the screen and hands movement over to the phase
 * machine. Created publishes the camera and finds the mounts before it builds that machine, so the
 * phase and parameter methods need it to have run. FirstFrame then starts the Free phase, and
 * LateFrame lets the current phase move the rig's root. The phases read their parameters from the
 * machine, so callers fill these first and then start the phase. Mounting is separate: it moves
 * CameraRoot2 between fixed objects below the root.
 */
#include "display/camera/BattleCamera.h"

#include <algorithm>
#include <cmath>

#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/protocol/BattleCreation.h"
#include "display/camera/BattleCameraAdapterCfg.h"
#include "display/scene/BattleUIHelper.h"
#include "engine/animation/Animation.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "foundation/LogUtils.h"
#include "session/AppSettings.h"
#include "session/UIBattleContext.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Battle.h"

using engine::Object;
using engine::Rotation;
using engine::Vec3;

namespace {

constexpr float kUnit = 10000;  // battle units per world unit

using OnResize = engine::Callback<void()>;

/// In pixels of a screen of 750 by 1334. A battle between players is as narrow as the narrowest
/// phone.
float FieldWidth() {
    // An iScreenWidth of 75000 gives 750 pixels.
    constexpr float kUnitsPerPixel = 100;
    const Battle* battle = BattleCore::CurBattle();
    // With a width of 0, GetExtraWidth stays 0 and the view keeps its normal size.
    if (!battle) return 0;
    return static_cast<float>(battle->GetCreateParams()->stSceneParams.iScreenWidth) /
           kUnitsPerPixel;
}

}  // namespace

void BattleCamera::Describe(engine::Fields& f) {
    f("mCamera", &BattleCamera::mCamera);
}

void BattleCamera::Created() {
    ins = this;
    UIManager::battleCamera = mCamera;
    // The smaller width counts: a screen that is too narrow from the start gets no extra view,
    // only one that narrows later.
    m_FieldWidth = std::min(FieldWidth(), BattleCameraAdapterCfg::GetCameraWidthAfterAdapt());
    engine::Screen::OnChanged().Add(OnResize::Of<&BattleCamera::FitField>(this));
    AppSettings::UpdateBattleCamera =
        engine::Callback<void()>::Of<&BattleCamera::SetCameraPosition>(this);
    m_High = Owner()->Child("High");
    m_Low = Owner()->Child("Low");
    m_ReplayMax = Owner()->Child("ReplayMaxCam");
    // The last mount with a CameraRoot_02 wins: Middle goes before Low, and Low before High.
    for (Object* mount : {m_High.Get(), m_Low.Get(), Owner()->Child("Middle")})
        if (Object* root = mount ? mount->Child("CameraRoot_02") : nullptr) CameraRoot2 = root;
    if (CameraRoot2) {
        m_ReginQuation = CameraRoot2->LocalEuler();
        m_CameraForward = CameraRoot2->Forward();
    }
    // Replaces only the object. The angles and the forward direction recorded above stay those of
    // the earlier root.
    if (Object* root = m_ReplayMax ? m_ReplayMax->Child("CameraRoot_02") : nullptr)
        CameraRoot2 = root;
    // At the first change the machine reports 0 as the old phase, which overwrites the initial 3
    // of m_PreFollowPauseState.
    m_Phases = std::make_unique<BattleCameraPhaseMachine>(
        *this, [this](int oldID, int) { m_PreFollowPauseState = oldID; });
}

void BattleCamera::FirstFrame() {
    StartCameraState(static_cast<int>(CameraPhaseType::Free));
    UIManager::PostMessage(UIMsgIDDef::UI_BATTLE_CAMERA_SET_STATE_FINISHED);
    // Must follow the phase start: entering Free puts the rig at FreePosition, and this sets it
    // back to its parent's origin.
    OnAdapterBattleCamera();
}

void BattleCamera::LateFrame() {
    m_Phases->OnFrame();
}

void BattleCamera::Destroyed() {
    engine::Screen::OnChanged().Remove(OnResize::Of<&BattleCamera::FitField>(this));
    // The resize handler belongs to this instance and is removed in any case. The shared pointers
    // are cleared only if no newer camera has replaced them.
    if (ins != this) return;
    ins = nullptr;
    UIManager::battleCamera = nullptr;
    AppSettings::UpdateBattleCamera = {};
}

// --- position ---

Vec3 BattleCamera::GetPostion() const {
    return Owner()->Position();
}

void BattleCamera::SetPosition(Vec3 pos) {
    Owner()->SetPosition(pos);
}

Rotation BattleCamera::GetRotate() const {
    return Owner()->WorldRotation();
}

void BattleCamera::SetRotation(Rotation rotate) {
    Owner()->SetRotation(rotate);
}

Object* BattleCamera::GetMainCameraTrans() {
    return ins && ins->mCamera ? ins->mCamera->Owner() : nullptr;
}

void BattleCamera::OnAdapterBattleCamera() {
    FitField();
    Owner()->SetLocalPosition({});
}

/// A battle keeps the width with which it began. On a screen that has become narrower, for example
/// that of a folded phone, the camera shows more, so that no enemy is hidden.
void BattleCamera::FitField() {
    constexpr float kHalfHeight = 6.7f;
    // The size grows by the share that is missing. If a battle 750 wide is on a screen that now
    // shows 600, 150 are missing: extra is 0.25, the size 8.375, and 600 * 1.25 = 750 are visible
    // again.
    const float extra = GetExtraWidth() / BattleCameraAdapterCfg::GetCameraWidthAfterAdapt();
    if (mCamera) mCamera->size = kHalfHeight * (1 + extra);
}

float BattleCamera::GetExtraWidth() const {
    return std::max(m_FieldWidth - BattleCameraAdapterCfg::GetCameraWidthAfterAdapt(), 0.0f);
}

// Keeps the present mount when either object is missing. The position is set after the parent
// because it is relative to the new mount.
void BattleCamera::Mount(Object* mount, Vec3 position) {
    if (!CameraRoot2 || !mount) return;
    CameraRoot2->SetParent(mount);
    CameraRoot2->SetLocalPosition(position);
}

// Chooses mount and offset by scene. It sets absolute values, so it can run again whenever the
// settings call it through UpdateBattleCamera.
void BattleCamera::SetCameraPosition() {
    constexpr float kCameraPos = -5;
    switch (UIBattleContext::sceneID) {
        case 2001:
        case 2002:
        case 2004:
        case 2006:
            Mount(m_High, {0, kCameraPos, 0});
            // Tilts the mount itself, so the tilt is still there when SetCameraHigh uses this
            // mount later.
            if (m_High) m_High->SetLocalEuler({2, 0, 0});
            return;
        case 2003:
            return Mount(m_Low, {0, AppSettings::GetDefaultCameraPos(), 0});
        default:
            const bool isHighest =
                AppSettings::cameraPosition == CameraPositionSettings::MAX_REPLAY_HEIGH;
            // The offset has length one, whatever the length of the recorded direction.
            return Mount(isHighest ? m_ReplayMax : m_Low, Normalized(m_CameraForward));
    }
}

// Adds the mount's angles to those recorded in Created, not to the current ones, so that repeated
// calls don't add up.
void BattleCamera::SetGuideCameraPos() {
    constexpr float kHeight = 50;
    if (!m_Low) return;
    Mount(m_Low, {0, kHeight, 0});
    if (CameraRoot2) CameraRoot2->SetLocalEuler(m_ReginQuation + m_Low->LocalEuler());
}

void BattleCamera::SetCameraHigh() {
    Mount(m_High, {});
}

// --- conversion between battle and screen positions ---

Vec3 BattleCamera::WorldLogicPosToScreenPoint(const LogicVector3& pos) const {
    // A battle coordinate of 15000 becomes 1.5 world units. Needs mCamera to be set.
    return mCamera->WorldToScreen({static_cast<float>(pos.x) / kUnit,
                                   static_cast<float>(pos.y) / kUnit,
                                   static_cast<float>(pos.z) / kUnit});
}

LogicVector3 BattleCamera::ScreenPointToWorldLogicPos(engine::Vec2 screenPos) const {
    // Takes the point at depth 0 and drops its height; no ray is followed to the ground. The casts
    // cut off fractions, so 1.23456 becomes 12345.
    const Vec3 world = mCamera->ScreenToWorld({screenPos.x, screenPos.y, 0});
    return {static_cast<int>(world.x * kUnit), 0, static_cast<int>(world.z * kUnit)};
}

Vec3 BattleCamera::ChangeScreenDirToWorld(engine::Vec2 dir) {
    constexpr float kDegrees = 57.29578f;
    const Object* camera = GetMainCameraTrans();
    if (!camera) return {};
    // With x before y, up on the screen is 0 degrees and right is 90. For an untilted camera with
    // heading 30, right thus becomes heading 120. A zero `dir` also gives 0 degrees, that is, the
    // camera's own heading.
    const float yaw = std::atan2(dir.x, dir.y) * kDegrees;
    const Rotation turned = Rotation::FromEuler(0, yaw, 0) * camera->WorldRotation();
    // Only the heading is kept, so the result is level even if the camera looks down.
    return Normalized(Rotation::FromEuler(0, turned.Euler().y, 0) * Vec3(0, 0, 1));
}

// Turns about the vertical axis only, so the height of `p` stays. Without a camera the result is
// zero, not `p`.
Vec3 BattleCamera::Rotate(Vec3 p) {
    const Object* camera = GetMainCameraTrans();
    return camera ? Rotation::FromEuler(0, camera->Euler().y, 0) * p : Vec3();
}

// The right and top edges (exactly 1) count as outside, while both clipping planes count as
// inside. `cam` must not be null.
bool BattleCamera::IsAPointInACamera(const engine::Camera* cam, Vec3 wordPos) {
    const Vec3 point = cam->WorldToViewport(wordPos);
    return point.x >= 0 && point.x < 1 && point.y >= 0 && point.y < 1 &&
           point.z >= cam->nearPlane && point.z <= cam->farPlane;
}

bool BattleCamera::IsCameraVisiable(Vec3 pos, bool /*fow*/) {
    return ins && ins->mCamera && IsAPointInACamera(ins->mCamera, pos);
}

// --- animations ---

engine::Animation* BattleCamera::GetAnimation() const {
    return mCamera ? mCamera->Owner()->Get<engine::Animation>() : nullptr;
}

// Starts again from the beginning if a shake is still running. A missing animation is ignored
// without a log entry, unlike in PlayCameraAnim.
void BattleCamera::ShakeCamera(float amplitude) {
    engine::Animation* animation = GetAnimation();
    engine::AnimationState* shake = animation ? animation->State("CameraShake") : nullptr;
    if (!shake) return;
    shake->time = 0;
    shake->layer = 1;
    shake->weight = amplitude;
    shake->on = true;
    shake->wrap = engine::Wrap::Once;
}

engine::Animation* BattleCamera::PlayCameraAnim(std::string_view name, float amplitude) {
    engine::Animation* animation = GetAnimation();
    engine::AnimationState* state = animation ? animation->State(name) : nullptr;
    if (!state) {
        LogUtils::LogError("camera animation name error!!!");
        return nullptr;
    }
    // Must come before the chosen state is switched on: if `name` is one of these two, it is
    // stopped here and started again below.
    for (const char* other : {"freezeAnimation", "cameraShake"})
        if (engine::AnimationState* stopped = animation->State(other)) stopped->on = false;
    state->time = 0;
    state->weight = amplitude;
    state->on = true;
    state->wrap = engine::Wrap::Once;
    return animation;
}

// --- phases ---

void BattleCamera::SetMode(Mode mode) {
    // The mode is independent of the phase and doesn't start one. The FollowTarget phase, however,
    // moves the camera only in the mode FollowTarget.
    mMode = mode;
    BattleUIHelper* helper = BattleUIHelper::Ins();
    if (!helper) return;
    if (mode == Mode::Free) helper->MiniMapUpdateCameraRectPos();
    if (mode == Mode::Free || !followPause) helper->MiniMapShowScreenRect(true);
}

void BattleCamera::StartCameraState(int stateId) {
    m_Phases->ChangeState(stateId);
}

void BattleCamera::EndCameraState(int oldStateId, int newStateId) {
    m_Phases->EndCameraState(oldStateId, newStateId);
}

// Can be called before Created, when there is no machine yet.
int BattleCamera::GetCurRunStateID() const {
    return m_Phases ? m_Phases->GetCurRunStateID() : -1;
}

bool BattleCamera::IsEqualsBattleCameraPhase(CameraPhaseType phase) const {
    return GetCurRunStateID() == static_cast<int>(phase);
}

// Sets the remembered phase to the current one, not to an empty value.
void BattleCamera::ClearPreFollowPauseState() {
    m_PreFollowPauseState = GetCurRunStateID();
}

// With a null target the FollowTarget phase leaves the camera where it is.
void BattleCamera::SetCameraParam_Follow(Object* target) {
    m_Phases->params.follow.FollowTransform = target;
}

void BattleCamera::SetCameraParam_FollowOffset(Vec3 offset) {
    m_Phases->params.follow.FollowOffset = offset;
}

Object* BattleCamera::GetTargetTransform() const {
    return m_Phases->params.follow.FollowTransform;
}

Vec3 BattleCamera::GetTargetFollowOffset() const {
    return m_Phases->params.follow.FollowOffset;
}

// The Skill phase reads this in each frame, so a change during the phase moves the camera at once.
void BattleCamera::SetCameraParam_Skill(Vec3 skillPosition) {
    m_Phases->params.SkillPosition = skillPosition;
}

// Read only when Free is entered: a call during Free has no effect until the phase starts again.
// Without `withHeight` the present height is kept.
void BattleCamera::SetCameraParam_Free(Vec3 freePosition, bool withHeight) {
    if (!withHeight) freePosition.y = GetPostion().y;
    m_Phases->params.FreePosition = freePosition;
}

// Sets the mode but not the phase: nothing moves until God runs. A length of 0 or less means no
// movement.
void BattleCamera::SetCameraParam_GodMove(Vec3 targetPos, Vec3 startPos, float moveLengthTime) {
    SetMode(Mode::MoveTrack);
    auto& god = m_Phases->params.god;
    god.TargetPos = targetPos;
    god.StartPos = startPos;
    god.MoveLengthTime = moveLengthTime;
    god.MoveTimeCnt = 0;
}

void BattleCamera::SetCameraParam_GodMove(Vec3 targetPos, float moveLengthTime) {
    SetCameraParam_GodMove(targetPos, GetPostion(), moveLengthTime);
}

/// Jumps to ten degrees, and then turns to `x` over time.
void BattleCamera::SetCameraParam_GodRotate1V1(float x, float rotateLengthTime) {
    constexpr float kStart = 10;
    auto& god = m_Phases->params.god;
    const Vec3 now = Owner()->LocalEuler();
    Owner()->SetLocalEuler({kStart, now.y, now.z});
    god.StartRotate = Owner()->LocalEuler();
    god.TargetRotate = {x, now.y, now.z};
    // With x = 50 and a length of 2 seconds, the angle after 0.5 seconds is 10 + 40 * 0.25 = 20.
    god.RotateLengthTime = rotateLengthTime;
    god.RotateTimeCnt = 0;
}

// Works like SetCameraParam_GodRotate1V1, but about z. Both share the same parameters, so the
// later call replaces the earlier one.
void BattleCamera::SetCameraParam_GodRotate3v3(float z, float rotateLengthTime) {
    constexpr float kStart = 10;
    auto& god = m_Phases->params.god;
    const Vec3 now = Owner()->LocalEuler();
    Owner()->SetLocalEuler({now.x, now.y, kStart});
    god.StartRotate = Owner()->LocalEuler();
    god.TargetRotate = {now.x, now.y, z};
    god.RotateLengthTime = rotateLengthTime;
    god.RotateTimeCnt = 0;
}

void BattleCamera::SetCameraParam_Spy(Vec3 pos, float time, float /*range*/) {
    auto& spy = m_Phases->params.spy;
    // Records the place to return to, so this must be called before Spy starts. During Spy it
    // would record the spied place.
    spy.RevertPos = GetPostion();
    spy.SpyTimeCount = time;
    spy.SpyRevealerPos = pos;
}

void BattleCamera::SetSpyFree(bool bFree, Vec3 v3) {
    m_Phases->params.spy.bFree = bFree;
    SetSpyFree(v3);
}

// Changes only the position; the flag bFree stays as it was.
void BattleCamera::SetSpyFree(Vec3 v3) {
    m_Phases->params.spy.v3CamerPostion = v3;
}
