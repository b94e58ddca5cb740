/*
 * Plays a list of camera steps by the battle's frame counter. OnFixedUpdate looks for steps that
 * are due and hands them to Play, which switches objects and animations at once but only stores
 * lock and follow steps. LateFrame then carries out the stored steps for as long as they last,
 * easing towards the unit's position.
 */
#include "display/camera/CameraRecord.h"

#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "foundation/LogUtils.h"
#include "ui_framework/EngineUtils.h"

// A camera 10 units behind has 9 left after one frame and 8.1 after two.
constexpr float kEase = 0.1f;  // share of the remaining way, per frame

const engine::EnumNames& NamesOf(RecordStapType) {
    // Static, so that the returned reference stays valid.
    static const engine::EnumNames names{
        {{"change", 0}, {"recover", 1}, {"animation", 2}, {"lock", 3}, {"follow", 4}}};
    return names;
}

void CameraRecord::RecordStap::Describe(engine::Fields& f) {
    f("Typ", &RecordStap::Typ);
    f("WaitFrament", &RecordStap::WaitFrament);
    f("DurationFrament", &RecordStap::DurationFrament);
    f("Para1", &RecordStap::Para1);
    f("Obj", &RecordStap::Obj);
    f("ActorId", &RecordStap::ActorId);
}

void CameraRecord::Describe(engine::Fields& f) {
    f("lstRecordStap", &CameraRecord::lstRecordStap);
    f("type", &CameraRecord::type);
    f("obj", &CameraRecord::obj);
    f.Method("Hade", &CameraRecord::Hade);
}

static const BattleActorExport* FindUnit(int id) {
    const BattleExport* battle = BattleExport::GetInstance();
    return battle ? battle->GetInst(id) : nullptr;
}

void CameraRecord::FirstFrame() {
    EngineUtils::SetActiveFalse(obj);
    // The object outlives a scene, so it can run without a battle; the lookups here check for
    // that.
    Owner()->KeepAcrossScenes();
    ins = this;
}

int CameraRecord::GetCurFrament() {
    const BattleExport* battle = BattleExport::GetInstance();
    return battle ? battle->GetCurrentFrame() : 0;
}

void CameraRecord::Hade() {
    if (type == RecordStapType::ChangeCamera) EngineUtils::SetActiveFalse(obj);
}

void CameraRecord::OnFixedUpdate() {
    const int now = GetCurFrament();
    // Several calls can see the same battle frame; this plays its steps only once. A step needs a
    // call that sees exactly its frame.
    if (std::exchange(m_LastFrament, now) == now) return;
    for (const RecordStap& stap : lstRecordStap)
        if (stap.WaitFrament == now) Play(stap);
}

void CameraRecord::Play(const RecordStap& stap) {
    auto* animator = stap.Obj ? stap.Obj->Get<engine::Animator>() : nullptr;
    switch (stap.Typ) {
        case RecordStapType::ChangeCamera:
            EngineUtils::SetActiveTrue(stap.Obj);
            // Holds the animation still until an Anima step sets the speed to 1.
            if (animator) animator->speed = 0;
            return;
        case RecordStapType::RecoverCamera:
            return EngineUtils::SetActiveFalse(stap.Obj);
        case RecordStapType::Anima:
            if (!animator) return;
            animator->CrossFade(stap.Para1, 0.001f);
            animator->speed = 1;
            return;
        case RecordStapType::LockCamra:
            // There is one place each for lock and follow, so a new step replaces the previous one
            // of its kind.
            m_StapLockCamera = stap;
            break;
        case RecordStapType::FollowCamra:
            m_StapFollowCamera = stap;
            break;
    }
    const BattleActorExport* unit = FindUnit(stap.ActorId);
    if (!unit) return LogUtils::LogError("角色不存在{0}", stap.ActorId);
    if (stap.Typ != RecordStapType::FollowCamra || !stap.Obj) return;
    m_vFollowPos = unit->GetPosition().ToFloat();
    // Keeps the camera's distance: with the unit at x = 3 and the camera at 10 it is 7. When the
    // unit moves to 4, the eased position is 3.1 and the camera goes to 10.1.
    m_vFollowPosDvalue = stap.Obj->Position() - m_vFollowPos;
}

const BattleActorExport* CameraRecord::FindActiveUnit(const RecordStap& stap, RecordStapType kind) {
    const int elapsed = GetCurFrament() - stap.WaitFrament;
    // Both ends count: a wait of 100 and a duration of 50 cover frames 100 to 150. The unit is
    // looked up anew each time, as it may be gone.
    const bool isActive =
        stap.Typ == kind && stap.Obj && elapsed >= 0 && elapsed <= stap.DurationFrament;
    return isActive ? FindUnit(stap.ActorId) : nullptr;
}

void CameraRecord::LateFrame() {
    // Following comes before locking, so that a camera that does both turns from its new position.
    if (const auto* unit = FindActiveUnit(m_StapFollowCamera, RecordStapType::FollowCamra)) {
        m_vFollowPos += (unit->GetPosition().ToFloat() - m_vFollowPos) * kEase;
        m_StapFollowCamera.Obj->SetPosition(m_vFollowPos + m_vFollowPosDvalue);
    }
    if (const auto* unit = FindActiveUnit(m_StapLockCamera, RecordStapType::LockCamra)) {
        const engine::Vec3 position = unit->GetPosition().ToFloat();
        // Starts directly at the unit, not at the point where an earlier lock ended.
        if (GetCurFrament() == m_StapLockCamera.WaitFrament) m_vPos = position;
        m_vPos += (position - m_vPos) * kEase;
        m_StapLockCamera.Obj->LookAt(m_vPos);
    }
}
