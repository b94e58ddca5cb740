/*
 * Places a bar over a unit and turns its parts on and off. OnInit takes the unit and its display,
 * puts the bar either into the world or under a UI layer, and sets the first visibility. LateFrame
 * then keeps the bar at the display's position plus m_BindOffset, which CaculateHeadInfoHight
 * works out. OnUnInit hides the bar, drops the references, so that LateFrame does nothing more,
 * and detaches it from BattleUIHelper.
 */
#include "display/actor/ActorHeadDisplay.h"

#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/camera/BattleCamera.h"
#include "display/scene/BattleUIHelper.h"
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Object.h"
#include "session/UIBattleContext.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/RowOf.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/MonsterDisplay.h"
#include "tables/growth/HeroSkins.h"
#include "ui_framework/UIManager.h"

using engine::Vec3;

namespace {

void SetObjectActive(engine::Object* object, bool on) {
    if (object) object->SetActive(on);
}

}  // namespace

void ActorHeadDisplay::Describe(engine::Fields& /*f*/) {}

void ActorHeadDisplay::OnInit(BattleActorExport* actor, ActorDisplay* actorDisplay) {
    if (actor) {
        m_OwnerActor = actor;
        SetLevel(actor->GetLevel());
        if (const BattleTeamExport* team = actor->GetBattleTeamExport())
            SetName(UIBattleContext::GetPlayerName(team->GetPlayerID()));
    }
    if (actorDisplay) {
        m_ActorDisplay = actorDisplay;
        m_ActorDisplayTrans = actorDisplay->GetTransform();
    }
    // Depends on m_OwnerActor, so the unit must be stored before this point.
    if (Is3DHpBar()) {
        MoveToWorldSpace();
    } else {
        Owner()->SetParent(UIManager::Instance()->GetLayerRoot(UICanvasLayer::BK), false);
        Owner()->SetSiblingIndex(0);  // behind the damage numbers
    }
    m_LastMaxHp = 0;
    // A bar without a unit is shown as if the unit were alive.
    ShowAllUI(!m_OwnerActor || m_OwnerActor->IsALive());
    ShowBloodUI(!m_OwnerActor || m_OwnerActor->IsALive());
    SetObjectActive(m_LevelObj, false);
}

void ActorHeadDisplay::MoveToWorldSpace() {
    constexpr float kMetresPerUnit = 0.01f;
    // Without a parent, the local scale set below is also the scale in the world: a canvas 200
    // units wide becomes 2 metres wide.
    Owner()->SetParent(nullptr);
    auto* canvas = Owner()->Get<engine::Canvas>();
    const BattleCamera* camera = BattleCamera::Ins();
    if (canvas && camera) canvas->camera = camera->GetCamera();
    Owner()->SetLocalScale({kMetresPerUnit, kMetresPerUnit, kMetresPerUnit});
}

void ActorHeadDisplay::OnUnInit() {
    SetObjectActive(Owner(), false);
    SetObjectActive(m_HeadNode, false);
    m_OwnerActor = nullptr;
    m_ActorDisplay = nullptr;
    m_ActorDisplayTrans = nullptr;
    if (BattleUIHelper* helper = BattleUIHelper::Ins()) helper->DetachHeadInfo(this);
}

void ActorHeadDisplay::LateFrame() {
    if (m_ActorDisplay) UpdateHpBarPos();
}

void ActorHeadDisplay::Destroyed() {
    m_ActorDisplayTrans = nullptr;
    m_ActorDisplay = nullptr;
    m_OwnerActor = nullptr;
    m_HeadNode = nullptr;
    m_LevelObj = nullptr;
}

// False without a unit, so such a bar is treated as one on the screen.
bool ActorHeadDisplay::Is3DHpBar() const {
    return m_OwnerActor && m_OwnerActor->GetBattleActorType() == BattleActorType::BASE;
}

void ActorHeadDisplay::UpdateHpBarPos() {
    if (!m_ActorDisplayTrans) return;
    const Vec3 position = m_ActorDisplayTrans->Position() + m_BindOffset;
    if (Is3DHpBar()) return Owner()->SetPosition(position);

    const BattleCamera* battle = BattleCamera::Ins();
    const engine::Camera* ui = UIManager::Instance()->GetCamera();
    if (!battle || !battle->GetCamera() || !ui) return;
    // The point passes from one camera to the other through viewport coordinates: from the
    // battle's world to the viewport, then from the same place in the viewport to the world of the
    // UI camera.
    const Vec3 viewportPos = battle->GetCamera()->WorldToViewport(position);
    Owner()->SetPosition(ui->ViewportToWorld({viewportPos.x, viewportPos.y, 0}));
    // Keep the bar on its canvas: at the camera's own position it would be clipped.
    const Vec3 local = Owner()->LocalPosition();
    Owner()->SetLocalPosition({local.x, local.y, 0});
}

// Showing also turns on m_HeadNode, which ShowBloodUI may have hidden. Hiding leaves the node's
// own state alone, which is why OnInit calls both methods.
void ActorHeadDisplay::ShowAllUI(bool bShow) {
    SetObjectActive(Owner(), bShow);
    if (bShow) SetObjectActive(m_HeadNode, true);
}

void ActorHeadDisplay::ShowBloodUI(bool bShow) {
    SetObjectActive(m_HeadNode, bShow);
}

void ActorHeadDisplay::ShowActorLevel(bool bShowLevel, bool /*bFullBlood*/) {
    SetObjectActive(m_LevelObj, bShowLevel);
}

void ActorHeadDisplay::CaculateHeadInfoHight(BattleActorExport* actorExport) {
    constexpr float kUnitsPerMetre = 10000;
    if (!actorExport || !m_ActorDisplay) return;
    if (actorExport->IsHero()) {
        const int skin = actorExport->GetModelSkinID();
        // A hero whose skin has a row gets no offset. Without a row the earlier offset stays.
        if (RowOf<ResSystemHeroSkinDescExport>(skin)) m_BindOffset = {};
        return;
    }
    const auto* row = BattleRowOf<ResMonsterDisplayDescExport>(actorExport->GetResID());
    if (!row) return;
    const auto height = static_cast<float>(row->GetHeadUIHight());
    // A height of 25000 at a scale of 1.2 gives an offset of 3 along z. The scale is read only
    // here, so a later change of scale needs another call.
    m_BindOffset = {0, 0, m_ActorDisplay->GetScale() * height / kUnitsPerMetre};
}
