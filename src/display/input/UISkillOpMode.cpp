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

Vec3 OverGround(Vec3 way) {
    return engine::Normalized(Vec3(way.x, 0, way.z));
}

/// Returns the range in whole metres.
float ReachOf(const MobaSkillExport& skill) {
    return static_cast<float>(skill.GetAttackDistance() / 10000);
}

}  // namespace

// --- all touches ---

void UISkillOpMode::OnInit(BattleActorExport* controlActor, const MobaSkillExport* mobaSkill) {
    m_ControlActor = controlActor;
    m_MobaSkill = mobaSkill;
}

void UISkillOpMode::OnTouchBegin(const UISkillOpArgs& args) {
    m_BegainTouchTime = engine::Clock::RealTime();
    m_bDragUI = false;
    m_bCancel = args.bCancel;
}

void UISkillOpMode::OnTouchMove(const UISkillOpArgs& args) {
    m_bDragUI = m_bDragUI || args.isManual;
    m_bCancel = args.bCancel;
}

void UISkillOpMode::OnTouchEnd(const UISkillOpArgs& args) {
    m_EndTouchTime = engine::Clock::RealTime();
    m_bCancel = args.bCancel;
}

bool UISkillOpMode::mLongPressed() const {
    constexpr double kLong = 3;
    return m_EndTouchTime - m_BegainTouchTime >= kLong;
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
    if (logic && !args.bCancel && !m_MobaSkill->IsNormalSkillType())
        logic->FireSkill(m_MobaSkill, m_ControlActor, m_ControlActor->GetPosition(), false);
}

void UISkillOpMode_Arrow::OnTouchBegin(const UISkillOpArgs& args) {
    constexpr float kNowhere = 0.5f;
    UISkillOpMode::OnTouchBegin(args);
    m_bDragUI = true;
    const SkillUILogic* logic = Logic();
    const ActorDisplay* caster = Caster();
    const ActorDisplay* target =
        logic ? ActorDisplayMgr::GetActorDisplay(logic->m_SkillTarget) : nullptr;
    mDir = OverGround(target && caster ? target->GetPosition() - caster->GetPosition()
                                       : args.worldLogicPos - args.worldDisplayPos);
    if (mDir.Length() < kNowhere && caster) mDir = caster->GetTransform()->Forward();
}

void UISkillOpMode_Arrow::OnTouchMove(const UISkillOpArgs& args) {
    UISkillOpMode::OnTouchMove(args);
    mDir = OverGround(args.worldLogicPos - args.worldDisplayPos);
}

void UISkillOpMode_Arrow::OnUpdate(Vec3 eventPos) {
    if (const ActorDisplay* caster = Caster()) mDir = OverGround(eventPos - caster->GetPosition());
}

void UISkillOpMode_Arrow::OnTouchEnd(const UISkillOpArgs& args) {
    UISkillOpMode::OnTouchEnd(args);
    BattleIndicator::HideSkillRadiusLightRing();
    SkillUILogic* logic = Logic();
    const ActorDisplay* caster = Caster();
    if (!logic || !caster) return;
    // m_bDragUI is only false without a previous press. Then there is no position to aim at.
    const bool isAimed = m_bDragUI || (!mLongPressed() && !logic->m_SkillTarget);
    if (!args.bCancel && isAimed) {
        const Vec3 place = m_bDragUI ? args.worldLogicPos : Vec3();
        LogicVector3 way = LogicVector3::FromFloat(OverGround(place - caster->GetPosition()));
        way.ProductD4(
            std::max(m_MobaSkill->GetAttackDistance() - UISkillOpUtils::GetMaxRangeDiff(), 0));
        logic->FireSkill(m_MobaSkill, m_ControlActor, m_ControlActor->GetPosition() + way, true);
    }
    logic->TouchLeave();
}

void UISkillOpMode_AreaRect::OnTouchBegin(const UISkillOpArgs& args) {
    constexpr float kShortest = 0.1f;
    UISkillOpMode::OnTouchBegin(args);
    m_bDragUI = true;
    SkillUILogic* logic = Logic();
    const ActorDisplay* caster = Caster();
    if (!logic || !caster) return;
    logic->TouchSkill(m_MobaSkill);
    const BattleActorExport* target = logic->m_SkillTarget;
    const ActorDisplay* shown = ActorDisplayMgr::GetActorDisplay(target);
    Vec3 place = args.worldLogicPos;
    if (shown && SelectEnemyUtils::IsSkillTarget(*m_MobaSkill, m_ControlActor, target))
        place = BattleUIHelper::GetVerificationWorldPos(shown->GetPosition());
    const Vec3 way = args.worldDisplayPos - caster->GetPosition();
    Show(place,
         engine::Normalized(way.Length() < kShortest ? caster->GetTransform()->Forward() : way));
}

void UISkillOpMode_AreaRect::OnTouchMove(const UISkillOpArgs& args) {
    UISkillOpMode::OnTouchMove(args);
    if (const ActorDisplay* caster = Caster())
        Show(args.worldDisplayPos, OverGround(args.worldDisplayPos - caster->GetPosition()));
}

void UISkillOpMode_AreaRect::Show(Vec3 place, Vec3 dir) const {
    BattleIndicator::ShowRectSpecialAreaLightRing(m_ControlActor, m_MobaSkill, place, dir,
                                                  m_bCancel);
    BattleIndicator::ShowSkillRadiusLightRing(m_ControlActor, m_MobaSkill);
}

void UISkillOpMode_AreaRect::OnTouchEnd(const UISkillOpArgs& args) {
    SkillUILogic* logic = Logic();
    if (!logic) return;
    logic->OnResetCircleSelectTargetIdentifyColor();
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
    return dynamic_cast<const UISkillOpMode_Circular*>(skillOpMode) ? UISkillOpType::CIRCULAR
                                                                    : UISkillOpType::NONE;
}
