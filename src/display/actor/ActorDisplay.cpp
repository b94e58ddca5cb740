/*
 * Shows a battle unit on a scene object and keeps its look in step with the unit. Created builds
 * the parts once, AttachToActor binds them to a unit, OnUpdate drives them while bound, and
 * DetachFromActor clears them so that the same object can serve another unit. Methods such as
 * SetPosition use the parts without null checks, so Created has to run first. Several visibility
 * calls merely write flags per component into m_DisplayCompentInfo, while others also act on the
 * figure and its effects directly.
 */
#include "display/actor/ActorDisplay.h"

#include "battle/actors/ActorTypes.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "display/actor/ActorDisplayAuxEffect.h"
#include "display/actor/ActorDisplayBehaviorMgr.h"
#include "display/actor/ActorDisplayEffect.h"
#include "display/actor/ActorDisplayHelper.h"
#include "display/actor/ActorDisplayRotate.h"
#include "display/actor/ActorDisplayScale.h"
#include "display/actor/ActorDisplayStatus.h"
#include "display/actor/ActorDisplayUnit.h"
#include "display/actor/ActorEquipDisplay.h"
#include "display/actor/ActorHeadDisplay.h"
#include "display/actor/ActorPopupTextEmitterCtrl.h"
#include "display/batch/DynMeshRender.h"
#include "display/lod/LODMgr.h"
#include "display/scene/BattleUIHelper.h"
#include "engine/objects/Object.h"
#include "session/AppSettings.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/MonsterDisplay.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillTypes.h"
#include "tables/lobby/LevelOfDetail.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Units.h"

using engine::Colour;
using engine::Rotation;
using engine::Vec3;
using Compent = ActorDisplayCompentType;

namespace {

// Converts channels of 0 to 255 into the range 0 to 1, with full opacity: 238 becomes about 0.933.
constexpr Colour Bytes(int r, int g, int b) {
    return {static_cast<float>(r) / 255, static_cast<float>(g) / 255, static_cast<float>(b) / 255,
            1};
}

/// The highlight of a cloned hero, which tells clones on the player's side from enemy clones.
struct CloneLook {
    Colour rimColor;
    float rimPower, brightness, alphaScale;
};
constexpr CloneLook kClone{Bytes(0, 238, 214), 1.144f, 1.13f, 0.822f};
constexpr CloneLook kEnemyClone{Bytes(185, 6, 9), 1.08f, 1.26f, 1};

// A missing owner gets the enemy look.
const CloneLook& LookOfClone(const BattleActorExport* owner) {
    const bool isOurs = owner && BattleCreateUtils::IsSameLegion(
                                     owner->GetTeamType(), BattleCore::GetControlBattleTeamType());
    return isOurs ? kClone : kEnemyClone;
}

constexpr Colour kNeutralColor = Bytes(240, 234, 26);
constexpr Colour kOwnKeeper = Bytes(255, 211, 92);

// The table may have no row for the unit, so callers check the result for null.
template <class Row>
const Row* DisplayRowOf(const BattleActorExport& actor) {
    return BattleRowOf<Row>(actor.GetResID());
}

}  // namespace

// --- lifecycle ---

ActorDisplay::ActorDisplay() : m_ActorType(BattleActorType::ACTORTYPE_MAX) {}
// Defined here because a std::unique_ptr member needs the complete type of its part to delete it,
// and this file includes those headers.
ActorDisplay::~ActorDisplay() = default;

// Hands the part its display at once, so that OnCreate has run before the part is stored in its
// member.
template <class T>
static std::unique_ptr<T> CreatePart(ActorDisplay* display) {
    auto part = std::make_unique<T>();
    part->OnCreate(display);
    return part;
}

void ActorDisplay::Created() {
    // May be null; the colour methods check for that and fall back to white or do nothing.
    m_ActorDisplayHelper = Owner()->Get<ActorDisplayHelper>();
    m_ActorDisplayEffect = CreatePart<ActorDisplayEffect>(this);
    m_ActorEquipDisplay = CreatePart<ActorEquipDisplay>(this);
    m_ActorDisplayStatus = CreatePart<ActorDisplayStatus>(this);
    m_DisplayBehaviorMgr = CreatePart<ActorDisplayBehaviorMgr>(this);
    m_ActorDisplayRotate = CreatePart<ActorDisplayRotate>(this);
    m_ActorDisplayScale = CreatePart<ActorDisplayScale>(this);
    m_ActorDisplayAuxEffect = CreatePart<ActorDisplayAuxEffect>(this);
    m_DisplayCompentData.OnClear();
    m_ActorPopupTextEmitterCtrl = CreatePart<ActorPopupTextEmitterCtrl>(this);
    // The unit component belongs to the scene object, not to this class, so Destroyed does not
    // free it.
    m_CurActorDisplayUnit = Owner()->GetOrAdd<ActorDisplayUnit>();
    m_CurActorDisplayUnit->Init(this);
}

// Tells the part before freeing it, and skips an empty pointer, so ending a part twice does no
// harm.
template <class T>
static void End(std::unique_ptr<T>& part) {
    if (part) part->OnDestory();
    part.reset();
}

void ActorDisplay::Destroyed() {
    End(m_ActorDisplayEffect);
    End(m_ActorDisplayStatus);
    End(m_DisplayBehaviorMgr);
    End(m_ActorDisplayRotate);
    End(m_ActorEquipDisplay);
    End(m_ActorDisplayScale);
    End(m_ActorDisplayAuxEffect);
    End(m_ActorPopupTextEmitterCtrl);
    // The head display comes from BattleUIHelper and is not owned here: it is told to let go, but
    // not deleted.
    if (m_ActorHeadDisplay) m_ActorHeadDisplay->OnUnInit();
    m_OwnerActor = nullptr;
}

void ActorDisplay::AttachToActor(BattleActorExport* actor) {
    m_IsControlPlayer = BattleExport::IsPlayerControl(actor);
    // Has to be set before SetTransform, because SetRatation reads the facing from the owner.
    m_OwnerActor = actor;
    m_ActorType = actor->GetBattleActorType();
    FogActorDisplayObjectID = -1;
    SetTransform(actor->GetPosition().ToFloat(), actor->GetFaceDir().ToFloat());

    // The previous unit may have left the figure dead and hidden, and then it refuses clips.
    Owner()->SetActive(true);
    m_CurActorDisplayUnit->SetVisiable(true);
    m_CurActorDisplayUnit->AttachToActor(m_IsControlPlayer);
    m_ActorDisplayEffect->OnInit();
    m_ActorDisplayStatus->OnInit(actor);
    m_DisplayBehaviorMgr->OnInit(actor);
    m_ActorDisplayRotate->OnInit(actor);
    m_ActorDisplayScale->OnInit();
    m_ActorEquipDisplay->OnInit();
    SetModdleScale(actor);

    // Without a BattleUIHelper there may be no head bar, which is why each use of
    // m_ActorHeadDisplay is guarded.
    if (BattleUIHelper* helper = BattleUIHelper::Ins())
        m_ActorHeadDisplay = helper->AttachHeadInfo(actor);
    if (m_ActorHeadDisplay) m_ActorHeadDisplay->OnInit(actor, this);
    m_ActorDisplayAuxEffect->OnInit(actor);
    if (m_ActorType == BattleActorType::SHOWOBJ)
        BattleDisplayUtils::GetBattleDispayEvent().OnChangeIdentityColor(actor,
                                                                         actor->GetTeamType());
    // Forgets the frame of the previous unit, so the first update of this one counts from 0.
    m_LastUpdateBattleFrame = 0;
    m_bLodVisableCull = false;
    // Also releases the locks that an explicit hide left on components for the previous unit.
    SetVisiable(true);
    InitShadow();
    InitLOD();
    CreateIdentifyColor();
    RefreshIdentityColor();
    RefreshCloneIdentityColor();
    OutlineOwnKeeper();
    // Comes after the head display is attached, since the health and energy updates skip a missing
    // one.
    UpdateDynDisplayData();
}

void ActorDisplay::DetachFromActor() {
    // The parts are cleared but stay alive for the next AttachToActor; Destroyed is what frees
    // them.
    m_ActorDisplayEffect->OnClear();
    m_ActorDisplayStatus->OnClear();
    m_DisplayBehaviorMgr->OnClear();
    m_ActorDisplayRotate->OnClear();
    m_ActorDisplayScale->OnClear();
    m_ActorEquipDisplay->OnClear();
    m_ActorDisplayAuxEffect->OnClear();
    if (m_ActorHeadDisplay) m_ActorHeadDisplay->OnUnInit();
    m_ActorHeadDisplay = nullptr;
    // Marks the components as hidden without deactivating the scene object.
    SetVisiable(false);
    m_OwnerActor = nullptr;
    m_bShowInFog = false;
    // SetScaleMultiply builds on this value, so the next unit must not inherit it.
    m_Scale = 1;
}

void ActorDisplay::OnEnterBattle() {
    SetColliderEnable();
    m_ActorDisplayAuxEffect->PlaySpawnFlowEffect();
    // The argument is ignored; the call brings bRight up to date with the actor's facing.
    SetRatation({});
}

void ActorDisplay::CopyFromActorDisplay(const ActorDisplay& other) {
    SetPosition(other.GetPosition(), BattleActorPosChangeReason::AUTOMOVE);
    // Takes the side from this display's own actor, not from the other display.
    SetRatation({});
    m_InMinMapVisable = other.m_InMinMapVisable;
}

void ActorDisplay::OnUpdate(float elaspedTime) {
    const BattleExport* battle = m_OwnerActor ? m_OwnerActor->GetBattleExport() : nullptr;
    // Without an owner or a battle there is no frame number, and no part is updated.
    if (!battle) return;
    const int frame = battle->GetCurrentFrame();
    m_DisplayBehaviorMgr->OnUpdate(elaspedTime);
    m_ActorDisplayRotate->OnUpdate(elaspedTime);
    m_ActorDisplayScale->OnUpdate(elaspedTime);
    // Receives the current and the previous frame, so the stored frame may not move on until
    // afterwards. If the last update saw frame 10 and the battle is at 13, it gets 13 and 10.
    m_ActorDisplayAuxEffect->OnUpdate(frame, m_LastUpdateBattleFrame, true);
    m_LastUpdateBattleFrame = frame;
    if (m_ActorHeadDisplay) m_ActorHeadDisplay->OnUpdate(elaspedTime);
    m_ActorPopupTextEmitterCtrl->OnUpdate();
    m_ActorDisplayEffect->OnUpdate();
}

ActorAnimation* ActorDisplay::GetActorAnimation() const {
    return m_CurActorDisplayUnit ? m_CurActorDisplayUnit->GetActorAnimation() : nullptr;
}

// --- position ---

void ActorDisplay::SetTransform(Vec3 pos, Vec3 face) {
    Owner()->SetPosition(pos);
    SetRatation(Rotation::Look(face));
}

Vec3 ActorDisplay::GetPosition() const {
    return Owner()->Position();
}

void ActorDisplay::SetPosition(Vec3 pos, BattleActorPosChangeReason reason) {
    // Read before the move, because the effects are given both the old and the new position.
    const Vec3 before = GetPosition();
    Owner()->SetPosition(pos);
    m_ActorDisplayEffect->SetPosition(before, pos, reason);
}

// Ignores the requested rotation: the object always lies at 90 degrees about x, and bRight alone
// records the side. A facing with x above 0 sets it, one below 0 clears it, and x of 0 keeps the
// last side, so a unit that turns straight up or down does not flip.
void ActorDisplay::SetRatation(Rotation /*rotation*/) {
    const int right = m_OwnerActor ? m_OwnerActor->GetFaceDir().x : 0;
    if (right != 0) bRight = right > 0;
    Owner()->SetLocalRotation(Rotation::FromEuler(90, 0, 0));
}

engine::Object* ActorDisplay::GetAnchor(std::string_view anchor) const {
    engine::Object* found =
        m_CurActorDisplayUnit ? m_CurActorDisplayUnit->GetAnchor(anchor) : nullptr;
    // Falls back to the whole figure, so callers get a usable object even when the anchor does not
    // exist.
    return found ? found : Owner();
}

bool ActorDisplay::SetAnchorRatation(std::string_view anchorName, Rotation q) {
    // Asks the unit directly instead of calling GetAnchor, whose fallback would turn the entire
    // figure when the anchor is missing. The result is then false and nothing turns.
    engine::Object* anchor =
        m_CurActorDisplayUnit ? m_CurActorDisplayUnit->GetAnchor(anchorName) : nullptr;
    // The caller's angles include the figure's own, which are subtracted per axis: a requested x
    // of 90 under an owner at 90 leaves a local 0.
    if (anchor) anchor->SetLocalEuler(q.Euler() - Owner()->LocalEuler());
    return anchor;
}

bool ActorDisplay::GetAnchorRatation(std::string_view anchorName, Rotation& q) const {
    const engine::Object* anchor =
        m_CurActorDisplayUnit ? m_CurActorDisplayUnit->GetAnchor(anchorName) : nullptr;
    // Without the anchor, q keeps the caller's value.
    if (anchor) q = anchor->WorldRotation();
    return anchor;
}

// --- size ---

void ActorDisplay::SetModdleScale(BattleActorExport* actor) {
    // Generic, because hero and monster rows are different types that offer the same getter.
    const auto apply = [&](const auto* row) {
        // A unit without a row keeps its present scale.
        if (!row) return;
        const int scale = row->GetModdleScaleParamInBattle();
        // The table counts in ten-thousandths: 15000 gives 1.5. A value below 1 counts as not set
        // and gives the normal size.
        SetScale(scale < 1 ? 1 : static_cast<float>(scale) / 10000);
    };
    if (actor->IsHero())
        apply(DisplayRowOf<ResHeroDisplayDescExport>(*actor));
    else
        apply(DisplayRowOf<ResMonsterDisplayDescExport>(*actor));
}

void ActorDisplay::SetScale(float scale) {
    m_Scale = scale;
    Owner()->SetLocalScale({scale, scale, scale});
}

void ActorDisplay::SetScaleMultiply(float scale) {
    // Accumulates: from 1.5, a factor of 2 gives 3, and a second call gives 6. The head bar height
    // is then worked out again for the new size.
    SetScale(m_Scale * scale);
    if (m_ActorHeadDisplay) m_ActorHeadDisplay->CaculateHeadInfoHight(m_OwnerActor);
}

void ActorDisplay::SetScaleAnimation(float scale) {
    // Passes the old size as the start, so m_Scale may not change before this call. Afterwards it
    // holds the target at once, and a later SetScaleMultiply builds on the target. Unlike that
    // method, this one takes an absolute size.
    m_ActorDisplayScale->SetScaleAnimation(m_Scale, scale);
    m_Scale = scale;
}

// --- visibility ---

void ActorDisplay::SetVisiable(bool bShow) {
    // Showing activates the object; hiding leaves it active and changes just the flags below.
    if (bShow) Owner()->SetActive(true);
    for (DisplayCompentInfo& info : m_DisplayCompentInfo) {
        // Undoes the lock of an earlier explicit hide, so level of detail may affect the component
        // again.
        info.bUpdateLock = false;
        info.bVisableFlag = bShow;
        info.bForceUpdate = true;
    }
}

/// Shows or hides a part explicitly. While hidden, it is locked against level of detail.
static void ShowExplicitly(DisplayCompentInfo& info, bool bShow) {
    info.bUpdateLock = !bShow;
    info.bForceUpdate = true;
    // Sets both flags, whereas SetVisiable leaves bLastVisableFlag as it was.
    info.bVisableFlag = info.bLastVisableFlag = bShow;
}

bool ActorDisplay::IsAlive() const {
    // A display without an owner counts as dead.
    return m_OwnerActor && m_OwnerActor->IsALive();
}

void ActorDisplay::ShowSkillStatusVisiable(bool bShow) {
    // A dead unit may have its figure shown, but its effects and head bar stay hidden and its
    // object is not activated.
    const bool isShownAlive = bShow && IsAlive();
    if (isShownAlive) Owner()->SetActive(true);
    for (size_t i = 0; i < m_DisplayCompentInfo.size(); ++i) {
        const auto type = static_cast<Compent>(i);
        // These four components keep their own state, whatever a skill does to the figure.
        if (type != Compent::MINIMAP && type != Compent::PLAYERSELECT &&
            type != Compent::BEATTACKED && type != Compent::PLAYER_CONSTROLL_STATE_SWITCH)
            ShowExplicitly(m_DisplayCompentInfo[i], bShow);
    }
    m_CurActorDisplayUnit->SetVisiable(bShow);
    m_CurActorDisplayUnit->ShowFigure(bShow);
    m_ActorDisplayEffect->OnShowEffect(isShownAlive);
    if (m_ActorHeadDisplay) m_ActorHeadDisplay->ShowAllUI(isShownAlive);
}

void ActorDisplay::ShowMeshRenderVisiable(bool bShow) {
    if (bShow && IsAlive()) Owner()->SetActive(true);
    // Touches the model alone; effects, shadow and head bar keep their flags.
    ShowExplicitly(GetDisplayCompentInfo(Compent::MODEL), bShow);
}

void ActorDisplay::ShowAllStatusVisiable(bool bShow) {
    if (bShow) Owner()->SetActive(true);
    // Covers every component, including the four that ShowSkillStatusVisiable leaves out.
    for (DisplayCompentInfo& info : m_DisplayCompentInfo) ShowExplicitly(info, bShow);
}

void ActorDisplay::ShowObject(bool visiable) {
    // Acts directly on object, figure and effects, and leaves the component flags unchanged.
    Owner()->SetActive(visiable);
    m_CurActorDisplayUnit->SetVisiable(visiable);
    m_ActorDisplayEffect->OnShowEffect(visiable);
}

void ActorDisplay::SetLodVisableCull(bool bCull) {
    // Effects and shadow react just when culling changes, while the model below is handled on each
    // call.
    if (bCull != m_bLodVisableCull) {
        DisplayCompentInfo& effects = GetDisplayCompentInfo(Compent::MODEL_EFFECT);
        // A locked component was hidden explicitly, so the end of culling must not bring it back.
        if (!effects.bUpdateLock) {
            effects.bLastVisableFlag = !bCull;
            m_ActorDisplayEffect->OnShowEffect(!bCull);
        }
        DisplayCompentInfo& shadow = GetDisplayCompentInfo(Compent::SHADOW);
        if (!shadow.bUpdateLock) shadow.bLastVisableFlag = !bCull;
    }
    m_bLodVisableCull = bCull;
    // These buildings keep their model when culled; their effects and shadow still follow the
    // culling.
    const bool isNeverCulled = m_ActorType == BattleActorType::TOWER ||
                               m_ActorType == BattleActorType::GOLDMINE ||
                               m_ActorType == BattleActorType::BASE;
    DisplayCompentInfo& model = GetDisplayCompentInfo(Compent::MODEL);
    // From here on the model is being hidden. One that is locked is already hidden and needs no
    // change.
    if (!bCull || isNeverCulled || model.bUpdateLock) return;
    model.bLastVisableFlag = false;
    m_CurActorDisplayUnit->SetVisiable(false);
    m_ActorDisplayEffect->OnShowEffect(false);
}

void ActorDisplay::SetColliderEnable() {
    if (!m_CurActorDisplayUnit || !m_OwnerActor) return;
    bool enable = !BattleCore::DecisionDisplay(m_OwnerActor->GetLegionType(), true, true);
    // The player's own heroes and soldiers can gain a collider through the single-select setting,
    // even if the rule above gave none. Summoned units do not gain one this way.
    const bool isOfArmy =
        m_ActorType == BattleActorType::HERO || m_ActorType == BattleActorType::DOGFACE;
    if (isOfArmy && !m_OwnerActor->IsSummoned() && m_IsControlPlayer)
        enable = enable || AppSettings::GetSingleSelectActorMode() == 1;
    // A recover point gets no collider, whatever was decided before.
    m_CurActorDisplayUnit->SetColliderEnable(enable &&
                                             m_ActorType != BattleActorType::RECOVERPOINT);
}

void ActorDisplay::InitShadow() {
    if (auto* shadow = Owner()->Get<DynGroundSpriteRender>())
        shadow->SetBindTransform(Owner(), true, {});
    m_CurActorDisplayUnit->SetFakeShadowEnable(false);
}

void ActorDisplay::InitLOD() {
    const LODMgr* mgr = LODMgr::Ins();
    // Assumes the middle level when there is no manager.
    OnLODChanged(mgr ? mgr->GetLOD() : LODType::LODTYPE_MID);
}

/// Figures look the same at every level of detail, and draw their own shadows.
void ActorDisplay::OnLODChanged(LODType /*level*/) {
    m_CurActorDisplayUnit->SetFakeShadowEnable(false);
    if (auto* shadow = Owner()->Get<DynGroundSpriteRender>()) shadow->SetOn(false);
}

// --- colours ---

void ActorDisplay::CreateIdentifyColor() {
    // The battle supplies the scene ID that the colours are created for, so a unit outside a
    // battle is skipped.
    const BattleExport* battle = m_OwnerActor ? m_OwnerActor->GetBattleExport() : nullptr;
    if (m_ActorDisplayHelper && battle)
        m_ActorDisplayHelper->CreateAvgIdentifyColor(battle->GetBattleSceneID());
}

Colour ActorDisplay::GetIdentityColor(BattleTeamType teamType) const {
    if (!m_ActorDisplayHelper) return engine::kWhite;
    // The helper maps a team to a colour type first; a type without a case here ends up white.
    switch (ActorDisplayHelper::GetIndentityColor(teamType)) {
        case TeamColorType::RED:
            return m_ActorDisplayHelper->RedIdentityColor;
        case TeamColorType::BLUE:
            return m_ActorDisplayHelper->BlueIdentityColor;
        case TeamColorType::PURPLE:
            return m_ActorDisplayHelper->PurpleIndentityColor;
        case TeamColorType::GREEN:
            return m_ActorDisplayHelper->GreenIdentityColor;
        case TeamColorType::PINK:
            return m_ActorDisplayHelper->PinkIdentityColor;
        case TeamColorType::YELLOW:
            return m_ActorDisplayHelper->YellowIdentityColor;
        default:
            return engine::kWhite;
    }
}

void ActorDisplay::SetIdentityColor(Colour color) {
    m_ActorDisplayEffect->SetIdentityColor(color);
    m_CurActorDisplayUnit->SetIdentityColor(color);
}

void ActorDisplay::SetIdentityAvgColor(Colour color) {
    m_ActorDisplayEffect->SetIdentityAvgColor(color);
    m_CurActorDisplayUnit->SetIdentityAvgColor(color);
}

void ActorDisplay::RefreshIdentityColor() {
    if (!m_ActorDisplayHelper || !m_OwnerActor) return;
    SetIdentityColor(GetIdentityColor(m_OwnerActor->GetTeamType()));
    SetIdentityAvgColor(m_ActorDisplayHelper->BlueAvgDefaultColor);
}

void ActorDisplay::UpdateIdentityColor(BattleTeamType battleTeamType) {
    if (!m_ActorDisplayHelper) return;
    // The neutral team has a fixed yellow here and does not use the helper's colours.
    SetIdentityColor(battleTeamType == BattleTeamType::WHITE ? kNeutralColor
                                                             : GetIdentityColor(battleTeamType));
    SetIdentityAvgColor(m_ActorDisplayHelper->BlueAvgDefaultColor);
}

void ActorDisplay::RefreshCloneIdentityColor() {
    if (!m_OwnerActor || m_OwnerActor->GetActorSubType() != BattleActorSubType::SUBTYPE_CLONE)
        return;
    // The look depends on the viewer: a clone in the legion of the controlled team gets the cyan
    // rim, another one the red.
    const CloneLook& look = LookOfClone(m_OwnerActor);
    m_CurActorDisplayUnit->SetCloneEffect(look.rimColor, look.rimPower, look.brightness,
                                          look.alphaScale);
}

Colour ActorDisplay::GetClonedColor() const {
    return LookOfClone(m_OwnerActor).rimColor;
}

void ActorDisplay::OutlineOwnKeeper() {
    // Reads the owner without a check, as AttachToActor calls this with the owner set. The outline
    // is for a hero the player controls in a network battle, and not for spectators.
    if (m_IsControlPlayer && m_OwnerActor->IsHero() &&
        m_OwnerActor->GetBattleExport()->IsNetMode() && !BattleCore::IsAudienceMode())
        m_CurActorDisplayUnit->InitOutLine(kOwnKeeper);
}

void ActorDisplay::ChangeMaterialColor(Colour color) {
    if (m_CurActorDisplayUnit) m_CurActorDisplayUnit->ChangeSkinMeshMaterialColor(color);
}

void ActorDisplay::ResetMaterialBaseColor() {
    if (m_CurActorDisplayUnit) m_CurActorDisplayUnit->ResetSkinMeshMaterialColor();
}

// --- changes of team and viewer ---

void ActorDisplay::OnTeamChangeView() {
    // Worked out again because control depends on the viewer as well as on the unit.
    m_IsControlPlayer = BattleExport::IsPlayerControl(m_OwnerActor);
    RefreshIdentityColor();
    for (const Compent type :
         {Compent::UI_BLOOD, Compent::PLAYERSELECT, Compent::MODEL, Compent::MINIMAP})
        GetDisplayCompentInfo(type).bForceUpdate = true;
}

void ActorDisplay::OnChangeBattleTeam() {
    OnTeamChangeView();
    GetDisplayCompentInfo(Compent::PLAYER_CONSTROLL_STATE_SWITCH).bForceUpdate = true;
    UpdateHPDisplay();
    UpdateSkillEnergy();
    UpdateSoulCnt();
    // Has to follow OnTeamChangeView, because the collider rule reads the m_IsControlPlayer value
    // refreshed there.
    SetColliderEnable();
}

void ActorDisplay::OnChangeAudienceViewForPlayer(BattleTeamType /*teamType*/) {
    // Ignores the given team; the state is read again from the owner and the battle.
    if (m_OwnerActor) OnChangeBattleTeam();
}

// --- head bar ---

void ActorDisplay::UpdateDynDisplayData() {
    UpdateHPDisplay();
    UpdateSkillEnergy();
    UpdateBaseLevelChange();
    m_ActorEquipDisplay->OnUpdateAllEquipDisplay();
}

void ActorDisplay::UpdateHPDisplay() {
    if (!m_OwnerActor) return;
    if (m_ActorHeadDisplay) {
        // The general and the magic shield go to the head bar as separate values; total merely
        // receives an output that is not used here.
        int shield = 0, magicShield = 0, total = 0;
        m_OwnerActor->GetAllBuffDmgAbsorbValue(SkillDmgType::SKILLDMGTYPE_ALL, shield, total);
        m_OwnerActor->GetAllBuffDmgAbsorbValue(SkillDmgType::SKILLDMGTYPE_MGC, magicShield, total);
        m_ActorHeadDisplay->SetHP(m_OwnerActor->GetAttr(ResAttrType::EN_ATTR_HP),
                                  m_OwnerActor->GetAttr(ResAttrType::EN_ATTR_MAX_HP), shield,
                                  magicShield, -1);
    }
    // Outside the head bar check, so the interface hears of a hero's health even when the unit has
    // no bar.
    if (m_OwnerActor->IsHero() && BattleExport::IsPlayerControl(m_OwnerActor))
        UIManager::PostMessage(UIMsgIDDef::ON_PLAYER_HERO_HP_CHANGE);
}

void ActorDisplay::UpdateSkillEnergy() {
    const int maxEnergy = m_OwnerActor ? m_OwnerActor->GetMaxSkillEnergy() : 0;
    // A unit with a maximum of 0 has no energy to show, and its bar is left alone.
    if (m_ActorHeadDisplay && maxEnergy > 0)
        m_ActorHeadDisplay->SetSkillEnergy(m_OwnerActor->GetSkillEnergy(), maxEnergy);
}

void ActorDisplay::UpdateSoulCnt() {
    const BattleExport* battle = m_OwnerActor ? m_OwnerActor->GetBattleExport() : nullptr;
    const int count = battle ? battle->GetCarrayDeadBodyCnt(m_OwnerActor) : 0;
    if (m_ActorHeadDisplay && count > 0) m_ActorHeadDisplay->SetDeadyBodyCntVisble(count);
}

/// Buildings of a team always show the lowest level.
void ActorDisplay::UpdateBaseLevelChange() {
    // The owner needs no check of its own, since AttachToActor sets it before the head bar and
    // DetachFromActor clears both.
    if (m_ActorHeadDisplay && m_OwnerActor->IsBuilding() &&
        m_OwnerActor->GetTeamType() != BattleTeamType::WHITE &&
        m_OwnerActor->GetBattleTeamExport() && m_ActorType != BattleActorType::MAINBASE)
        m_ActorHeadDisplay->SetBaseLevelTagVisiable(0);
}

// --- objects of the scene ---

static void SetChildActive(const engine::Object* node, std::string_view child, bool on) {
    // A missing child is skipped, so templates need not contain every node; the parent itself must
    // not be null.
    if (engine::Object* found = node->Child(child)) found->SetActive(on);
}

void ActorDisplay::ControlTeamEffect(LegionType legionType) {
    const engine::Object* node = Owner()->Child("node");
    if (!node) return;
    const bool isOurs = legionType == BattleCore::GetControlLegionType();
    // Own side wins over neutral, so exactly one of the three children is switched on: red for an
    // enemy, blue for the own legion, yellow for a neutral one.
    const bool isNeutral = !isOurs && legionType == LegionType::LEGION_NEUTRAL;
    SetChildActive(node, "red", !isOurs && !isNeutral);
    SetChildActive(node, "blue", isOurs);
    SetChildActive(node, "yellow", isNeutral);
}

void ActorDisplay::HideOrShowConnectLight(bool bShowParent) {
    // Switches the parent node; the colour chosen by ControlTeamEffect is kept in its children.
    SetChildActive(Owner(), "node", bShowParent);
}

void ActorDisplay::ControlBornEffect(LegionType legionType, int cShowBornEffectCnt) {
    if (!m_OwnerActor) return;
    const bool isNeutral = legionType == LegionType::LEGION_NEUTRAL;
    RuntimeFlowParam param;
    param.castType = RuntimeFlowCastType::CAST_ACTOR;
    // The unit is both caster and target, so the flow plays on the unit itself.
    param.casterActor = param.targetActor = m_OwnerActor->GetBattleActor();
    // A neutral building with a count of 0 plays nothing, and with 1 plays its death effect. For
    // any other legion the build effect plays, whatever the count.
    if (!isNeutral || cShowBornEffectCnt != 0)
        BattleDisplayUtils::GetBattleDispayEvent().ExecuteBattleDispayFlow(
            isNeutral ? m_OwnerActor->GetDeathEffectPath() : m_OwnerActor->GetBuildEffectPath(),
            param);
    const engine::Object* node = Owner()->Child("node");
    // Neutral buildings have no birth object to switch on, so they stop here.
    if (isNeutral || !node) return;
    const bool isOurs = legionType == BattleCore::GetControlLegionType();
    if (const engine::Object* side = node->Child(isOurs ? "blue" : "red"))
        SetChildActive(side, "WatchTower_New_Born", true);
}

float ActorDisplay::GetAtkInstructionRadius() const {
    const auto* row =
        m_OwnerActor ? DisplayRowOf<ResMonsterDisplayDescExport>(*m_OwnerActor) : nullptr;
    // Gives 0 when there is no owner or no monster row; otherwise the table value is passed on
    // unscaled.
    return row ? static_cast<float>(row->GetAtkInstructionsRadius()) : 0;
}
