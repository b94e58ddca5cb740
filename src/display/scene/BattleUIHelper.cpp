/*
 * Lends pooled head bars to units, owns the skill aiming logic, runs the timed camera sequence at
 * the end of a battle, and converts positions between the simulation, the world and the canvases.
 * Creation registers the shared instance and fills the pool from the configured templates;
 * attaching and detaching then borrow from and return to that pool until destruction empties it.
 * The position helpers are static and keep no state, so they can be called without an instance.
 */
#include "display/scene/BattleUIHelper.h"

#include <algorithm>
#include <string>

#include "battle/core/BattleCore.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "display/actor/ActorHeadDisplay.h"
#include "display/camera/BattleCamera.h"
#include "display/camera/CameraRecord.h"
#include "display/input/SkillUILogic.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "tables/battle/BattleTypes.h"
#include "ui_framework/UIManager.h"

namespace {

/// Returns the template for the unit's relation to the player.
std::string BarOf(const BattleActorExport& actor) {
    // The own team is tested before the legion, so a unit that matches both gets the player's own
    // bar and not the friend's.
    if (actor.GetTeamType() == BattleCore::GetSrcControlBattleTeamType())
        return actor.GetMyHeadUI();
    if (actor.GetLegionType() == BattleCore::GetSrcControlLegionType())
        return actor.GetFriendHeadUI();
    return actor.GetEnemyHeadUI();
}

}  // namespace

BattleUIHelper::BattleUIHelper() = default;
BattleUIHelper::~BattleUIHelper() = default;

void BattleUIHelper::Describe(engine::Fields& f) {
    f("m_UIHeadPrefab", &BattleUIHelper::m_UIHeadPrefab);
}

void BattleUIHelper::UIHeadPrefab::Describe(engine::Fields& f) {
    f("prefab", &UIHeadPrefab::prefab);
    f("cacheCnt", &UIHeadPrefab::cacheCnt);
    f("b3DHpBar", &UIHeadPrefab::b3DHpBar);
}

void BattleUIHelper::Created() {
    ins = this;
    engine::Object* screen = UIManager::Instance()->GetLayerRoot(UICanvasLayer::BK);
    // Entries without a template or with a count of zero or less are skipped. Bars placed in the
    // world get no parent here, the others go under the BK layer.
    for (const UIHeadPrefab& bar : m_UIHeadPrefab)
        if (bar.prefab && bar.cacheCnt > 0)
            m_ActorHeadDisplayPool.Preload(bar.prefab->Path(), bar.cacheCnt,
                                           bar.b3DHpBar ? nullptr : screen);
}

void BattleUIHelper::Destroyed() {
    m_UIHeadPrefab.clear();
    m_ActorHeadDisplayPool.ReleaseAll(true);
    m_SkillUILogic.reset();
    m_bInit = false;
    // Creation overwrites the pointer unconditionally, so a newer instance may be registered by
    // now and must not be cleared.
    if (ins == this) ins = nullptr;
}

void BattleUIHelper::OnInitSkill(BattleActorExport* controlActor) {
    m_SkillUILogic = std::make_unique<SkillUILogic>(controlActor);
}

void BattleUIHelper::OnInit(BattleTeamExport* /*team*/) {
    m_bInit = true;
}

ActorHeadDisplay* BattleUIHelper::AttachHeadInfo(BattleActorExport* actor) {
    const std::string path = BarOf(*actor);
    ActorHeadDisplay* bar = path.empty() ? nullptr : m_ActorHeadDisplayPool.Get(path);
    if (!bar) return nullptr;
    // A pooled bar may still have the transform of its last use, so it is reset before it is
    // handed out.
    bar->Owner()->SetLocalScale({1, 1, 1});
    bar->Owner()->SetLocalPosition({});
    bar->Owner()->SetLocalRotation({});
    return bar;
}

void BattleUIHelper::DetachHeadInfo(ActorHeadDisplay* actorHeadDisplay) {
    m_ActorHeadDisplayPool.Recycle(actorHeadDisplay);
}

// --- the end of a battle ---

void BattleUIHelper::FixedStep() {
    // The recorder is only stepped between OnInit and destruction.
    if (CameraRecord* record = m_bInit ? CameraRecord::Ins() : nullptr) record->OnFixedUpdate();
}

void BattleUIHelper::PlayDlayMoveCamera(float fTime) {
    // The three routines wait side by side. With an fTime of 2, "gameOver" starts after 2.2
    // seconds and the fade after 2.467, while "gameOverPro" starts after 2.7 whatever fTime is.
    Start(PlayCameraAnim("gameOver", fTime + 0.2f));
    Start(PlayCameraAnim("gameOverPro", 2.7f));
    Start(StarCameraFade(fTime + 0.467f));
}

engine::Routine BattleUIHelper::StarCameraFade(float delay) {
    co_await engine::Seconds(delay);
    UIManager::Instance()->StarCameraFade();
}

// The routine keeps only the pointer across its wait, so the name must outlive the delay, as a
// string literal does.
engine::Routine BattleUIHelper::PlayCameraAnim(const char* name, float delay) {
    co_await engine::Seconds(delay);
    // The camera is looked up after the wait, since it may have gone in the meantime.
    if (BattleCamera* camera = BattleCamera::Ins()) camera->PlayCameraAnim(name, 1);
}

// --- positions ---

engine::Vec2 BattleUIHelper::GetRectViewPortPosByCircle(engine::Vec2 inputPos) {
    // Maps -1 to 1 onto 0 to 1: 0.5 becomes 0.75, and 1.4 would become 1.2 but is clamped to 1.
    const auto toViewport = [](float along) { return std::clamp(along * 0.5f + 0.5f, 0.0f, 1.0f); };
    return {toViewport(inputPos.x), toViewport(inputPos.y)};
}

LogicVector3 BattleUIHelper::GetLogicWorldPos(engine::Vec3 worldPos) {
    LogicVector3 position = LogicVector3::FromFloat(worldPos);
    // The incoming height is replaced by that of the map at this point. Without a battle it is
    // kept.
    if (const BattleExport* battle = BattleExport::GetInstance())
        position.y = battle->GetMapY(position);
    return position;
}

engine::Vec3 BattleUIHelper::GetWorldPos(const LogicVector3& logicPos) {
    return logicPos.ToFloat();
}

engine::Vec3 BattleUIHelper::GetVerificationWorldPos(engine::Vec3 worldPos) {
    // The round trip returns the point at map height and in the precision of the simulation.
    return GetWorldPos(GetLogicWorldPos(worldPos));
}

std::optional<engine::Vec3> BattleUIHelper::GetUIPos(engine::Vec3 worldPos) {
    const BattleCamera* battle = BattleCamera::Ins();
    const engine::Camera* field = battle ? battle->GetCamera() : nullptr;
    const engine::Camera* screen = UIManager::Instance()->GetCamera();
    if (!field || !screen) return std::nullopt;
    // Viewport coordinates are the link between the two cameras: the battle camera projects into
    // them and the UI camera projects out again. The depth is dropped.
    const engine::Vec3 viewportPos = field->WorldToViewport(worldPos);
    return screen->ViewportToWorld({viewportPos.x, viewportPos.y, 0});
}
