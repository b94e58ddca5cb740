/*
 * Turns the touches on a skill button into range displays and casts. A mode first gets its unit
 * and skill through OnInit; the base class then records times, dragging and cancelling from the
 * touches. Circular and line modes only show the reach of the skill while the button is held. The
 * normal, arrow and area modes end in SkillUILogic::FireSkill on release, unless the touch is
 * cancelled, and find that logic through BattleUIHelper. UISkillOpUtils chooses between the two
 * modes that show the reach, by the shape of the skill's area.
 */
#include "display/input/UISkillOpMode.h"

#include <algorithm>

#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/MobaSkillExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/input/BattleIndicator.h"
#include "display/input/SkillUILogic.h"
#include "display/scene/BattleUIHelper.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "tables/battle/SkillTypes.h"

using engine::Vec3;

namespace {

Vec3 GroundDirection(Vec3 offset) {
    // Height is dropped before normalising, so a difference in level does not shorten the
    // direction.
    return engine::Normalized(Vec3(offset.x, 0, offset.z));
}

/// Returns the range in whole metres.
float ReachOf(const MobaSkillExport& skill) {
    // The integer division comes before the cast and cuts off the rest: 65000 gives 6, and 9999
    // gives 0.
    return static_cast<float>(skill.GetAttackDistance() / 10000);
}

}  // namespace

// --- all touches ---

void UISkillOpMode::OnInit(BattleActorExport* controlActor, const MobaSkillExport* mobaSkill) {
    m_ControlActor = controlActor;
    // Has to be set before the first touch, since the modes dereference the skill without a check.
    m_MobaSkill = mobaSkill;
}

void UISkillOpMode::OnTouchBegin(const UISkillOpArgs& args) {
    m_BegainTouchTime = engine::Clock::RealTime();
    m_bDragUI = false;
    m_bCancel = args.bCancel;
}

void UISkillOpMode::OnTouchMove(const UISkillOpArgs& args) {
    // Once dragged, a touch stays dragged until the next OnTouchBegin, while cancelling follows
    // the latest event.
    m_bDragUI = m_bDragUI || args.isManual;
    m_bCancel = args.bCancel;
}

void UISkillOpMode::OnTouchEnd(const UISkillOpArgs& args) {
    m_EndTouchTime = engine::Clock::RealTime();
    m_bCancel = args.bCancel;
}

bool UISkillOpMode::mLongPressed() const {
    constexpr double kLongPress = 3;
    return m_EndTouchTime - m_BegainTouchTime >= kLongPress;
}

const ActorDisplay* UISkillOpMode::Caster() const {
    return ActorDisplayMgr::GetActorDisplay(m_ControlActor);
}

SkillUILogic* UISkillOpMode::Logic() {
    const BattleUIHelper* helper = BattleUIHelper::Ins();
    return helper ? helper->m_SkillUILogic.get() : nullptr;
}

// --- showing the range ---

void UISkillOpMode_Circular::OnTouchBegin(const UISkillOpArgs& args) {
    constexpr float kHalfRing = 180;
    UISkillOpMode::OnTouchBegin(args);
    // Set after the base call, which resets it.
    m_bDragUI = true;
    if (const ActorDisplay* caster = Caster())
        BattleIndicator::ShowCircularRing(caster->GetPosition(), ReachOf(*m_MobaSkill), kHalfRing);
}

void UISkillOpMode_Circular::OnTouchEnd(const UISkillOpArgs& args) {
    UISkillOpMode::OnTouchEnd(args);
    BattleIndicator::HideCircularRing();
}

void UISkillOpMode_Line::OnTouchBegin(const UISkillOpArgs& args) {
    UISkillOpMode::OnTouchBegin(args);
    m_bDragUI = true;
    if (const ActorDisplay* caster = Caster())
        BattleIndicator::ShowLine(caster->GetPosition(), ReachOf(*m_MobaSkill));
}

void UISkillOpMode_Line::OnTouchEnd(const UISkillOpArgs& args) {
    UISkillOpMode::OnTouchEnd(args);
    BattleIndicator::HideLine();
}

// --- casting ---

void UISkillOpMode_Normal::OnTouchEnd(const UISkillOpArgs& args) {
    SkillUILogic* logic = Logic();
    // With isManual false, the position of the unit is only the default point, and the target is
    // chosen by AutoSelectEnemy or LockEnemy. Normal attacks are not cast from here.
    if (logic && !args.bCancel && !m_MobaSkill->IsNormalSkillType())
        logic->FireSkill(m_MobaSkill, m_ControlActor, m_ControlActor->GetPosition(), false);
}

void UISkillOpMode_Arrow::OnTouchBegin(const UISkillOpArgs& args) {
    constexpr float kMinLength = 0.5f;
    UISkillOpMode::OnTouchBegin(args);
    m_bDragUI = true;
    const SkillUILogic* logic = Logic();
    const ActorDisplay* caster = Caster();
    const ActorDisplay* target =
        logic ? ActorDisplayMgr::GetActorDisplay(logic->m_SkillTarget) : nullptr;
    mDir = GroundDirection(target && caster ? target->GetPosition() - caster->GetPosition()
                                            : args.worldLogicPos - args.worldDisplayPos);
    // A usable direction has length 1 after normalising, so less than 0.5 means that there was
    // none, and the way the caster faces is used.
    if (mDir.Length() < kMinLength && caster) mDir = caster->GetTransform()->Forward();
}

void UISkillOpMode_Arrow::OnTouchMove(const UISkillOpArgs& args) {
    UISkillOpMode::OnTouchMove(args);
    mDir = GroundDirection(args.worldLogicPos - args.worldDisplayPos);
}

void UISkillOpMode_Arrow::OnUpdate(Vec3 eventPos) {
    if (const ActorDisplay* caster = Caster())
        mDir = GroundDirection(eventPos - caster->GetPosition());
}

void UISkillOpMode_Arrow::OnTouchEnd(const UISkillOpArgs& args) {
    // The base call comes first because mLongPressed needs the end time of this touch.
    UISkillOpMode::OnTouchEnd(args);
    BattleIndicator::HideSkillRadiusLightRing();
    SkillUILogic* logic = Logic();
    const ActorDisplay* caster = Caster();
    if (!logic || !caster) return;
    // m_bDragUI is only false without a previous press. Then there is no position to aim at.
    const bool isAimed = m_bDragUI || (!mLongPressed() && !logic->m_SkillTarget);
    if (!args.bCancel && isAimed) {
        const Vec3 position = m_bDragUI ? args.worldLogicPos : Vec3();
        LogicVector3 offset =
            LogicVector3::FromFloat(GroundDirection(position - caster->GetPosition()));
        // The lower limit of 0 matters for short ranges: an attack distance of 500 with a range
        // difference of 1000 would otherwise give -500 and point backwards.
        offset.ProductD4(
            std::max(m_MobaSkill->GetAttackDistance() - UISkillOpUtils::GetMaxRangeDiff(), 0));
        logic->FireSkill(m_MobaSkill, m_ControlActor, m_ControlActor->GetPosition() + offset, true);
    }
    // Also needed after a cancelled touch, when no FireSkill has cleared the aimed unit.
    logic->TouchLeave();
}

void UISkillOpMode_AreaRect::OnTouchBegin(const UISkillOpArgs& args) {
    constexpr float kMinDistance = 0.1f;
    UISkillOpMode::OnTouchBegin(args);
    m_bDragUI = true;
    SkillUILogic* logic = Logic();
    const ActorDisplay* caster = Caster();
    if (!logic || !caster) return;
    // Has to run before m_SkillTarget is read, as it picks the aimed unit. The rectangle starts
    // there if the skill can target that unit, and at the touched position otherwise.
    logic->TouchSkill(m_MobaSkill);
    const BattleActorExport* target = logic->m_SkillTarget;
    const ActorDisplay* shown = ActorDisplayMgr::GetActorDisplay(target);
    Vec3 position = args.worldLogicPos;
    if (shown && SelectEnemyUtils::IsSkillTarget(*m_MobaSkill, m_ControlActor, target))
        position = BattleUIHelper::GetVerificationWorldPos(shown->GetPosition());
    const Vec3 offset = args.worldDisplayPos - caster->GetPosition();
    Show(position,
         engine::Normalized(offset.Length() < kMinDistance ? caster->GetTransform()->Forward()
                                                           : offset));
}

void UISkillOpMode_AreaRect::OnTouchMove(const UISkillOpArgs& args) {
    // Updates m_bCancel, which Show passes to the indicator, so it has to come first.
    UISkillOpMode::OnTouchMove(args);
    if (const ActorDisplay* caster = Caster())
        Show(args.worldDisplayPos, GroundDirection(args.worldDisplayPos - caster->GetPosition()));
}

void UISkillOpMode_AreaRect::Show(Vec3 position, Vec3 dir) const {
    BattleIndicator::ShowRectSpecialAreaLightRing(m_ControlActor, m_MobaSkill, position, dir,
                                                  m_bCancel);
    BattleIndicator::ShowSkillRadiusLightRing(m_ControlActor, m_MobaSkill);
}

void UISkillOpMode_AreaRect::OnTouchEnd(const UISkillOpArgs& args) {
    SkillUILogic* logic = Logic();
    if (!logic) return;
    logic->OnResetCircleSelectTargetIdentifyColor();
    // OnTouchBegin sets m_bDragUI, so after a press the cast counts as manual even if a unit is
    // aimed at. Without a press, it only takes place when there is no aimed unit.
    if (!args.bCancel && (!logic->m_SkillTarget || m_bDragUI))
        logic->FireSkill(m_MobaSkill, m_ControlActor, LogicVector3::FromFloat(args.worldLogicPos),
                         m_bDragUI);
    logic->TouchLeave();
}

// --- choosing the mode ---

std::unique_ptr<UISkillOpMode> UISkillOpUtils::GetSkillOpType(const MobaSkillExport& mobaSkill) {
    if (mobaSkill.GetSkillPointAreaType() == SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE)
        return std::make_unique<UISkillOpMode_Line>();
    return std::make_unique<UISkillOpMode_Circular>();
}

UISkillOpType UISkillOpUtils::GetUISkillOpType(const UISkillOpMode* skillOpMode) {
    // A null mode gives NONE too, because dynamic_cast turns null into null.
    return dynamic_cast<const UISkillOpMode_Circular*>(skillOpMode) ? UISkillOpType::CIRCULAR
                                                                    : UISkillOpType::NONE;
}
