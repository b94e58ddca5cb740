/*
 * Applies tweens to positions, rotations, opacity, images and texts. OnUpdate() receives a factor
 * for the progress, which the number effects turn into a value between from and to with At().
 * Play() sets that range and switches the component on. UIEffectDragCard alternates between
 * filling an image and moving, one loop each, and so keeps state between updates.
 */
#include "ui_framework/effects/UIEffectTweens.h"

#include <algorithm>

#include "engine/animation/RelativePosition.h"
#include "foundation/LogUtils.h"
#include "ui_framework/EngineUtils.h"

using engine::Vec3;

// --- UIEffectMove ---

void UIEffectMove::Describe(engine::Fields& f) {
    f.Base<TweenOf<Vec3>>();
}

// Must use the same coordinates as Apply(): anchored ones for an element with a rectangle, where
// depth is dropped, and local ones otherwise.
Vec3 UIEffectMove::Current() const {
    const Vec3 position = engine::RelativePosition(*Owner());
    return Owner()->Box() ? Vec3(position.x, position.y, 0) : position;
}

void UIEffectMove::Apply(const Vec3& value) {
    if (engine::RectTransform* box = Owner()->Box())
        box->SetAnchoredPosition(value);
    else
        Owner()->SetLocalPosition(value);
}

void UIEffectRotate::OnUpdate(float factor, bool isFinished) {
    // Cuts off factors outside 0 to 1, so the rotation can't overshoot its ends.
    TweenRotation::OnUpdate(std::clamp(factor, 0.0f, 1.0f), isFinished);
}

// --- UIEffectAlpha ---

void UIEffectAlpha::GetAllCanvasRender(const engine::Object& transform) {
    // The list is a snapshot: groups added to the children later aren't faded until this is called
    // again.
    m_CanvasRender.clear();
    for (engine::CanvasGroup* group : transform.GetAllInChildren<engine::CanvasGroup>(true))
        m_CanvasRender.emplace_back(group);
}

float UIEffectAlpha::Current() const {
    // The first group stands for all of them, since Apply() gives them the same value. Without
    // one, the element counts as opaque.
    return m_CanvasRender.empty() || !m_CanvasRender[0] ? 1 : m_CanvasRender[0]->alpha;
}

void UIEffectAlpha::Apply(const float& value) {
    for (const auto& group : m_CanvasRender)
        if (group) group->alpha = value;
}

void UIEffectAlpha::OnUpdate(float factor, bool isFinished) {
    TweenOf::OnUpdate(std::clamp(factor, 0.0f, 1.0f), isFinished);
}

// --- numbers ---

void UIEffectNumber::Describe(engine::Fields& f) {
    f.Base<Tween>();
    f("from", &UIEffectNumber::from);
    f("to", &UIEffectNumber::to);
}

void UIEffectNumber::Play(float start, float end) {
    // The range is set before switching on, so that the tween can't run with the old one.
    from = start;
    to = end;
    SetOn(true);
}

void UIEffectDissove::Describe(engine::Fields& f) {
    f.Base<UIEffectNumber>();
    f("m_img", &UIEffectDissove::m_img);
}

void UIEffectDissove::Created() {
    if (m_img) m_Material = m_img->GetMaterial();
}

void UIEffectDissove::UpdateMaterial(float value) {
    static const engine::PropertyId kDissolved = "_DissolvePercentage";
    if (m_Material) m_Material->Set(kDissolved, value);
}

void UIEffectImageFillAmount::Describe(engine::Fields& f) {
    f.Base<UIEffectNumber>();
    f("imgFill", &UIEffectImageFillAmount::imgFill);
}

void UIEffectImageFillAmount::OnUpdate(float factor, bool) {
    if (imgFill) imgFill->SetFillAmount(At(factor));
}

void UIEffectTextNum::Describe(engine::Fields& f) {
    f.Base<UIEffectNumber>();
    f("textProgress", &UIEffectTextNum::textProgress);
    f("txtExtend", &UIEffectTextNum::txtExtend);
}

void UIEffectTextNum::Play(float start, float end, std::string extend) {
    txtExtend = std::move(extend);
    UIEffectNumber::Play(start, end);
}

void UIEffectTextNum::OnUpdate(float factor, bool) {
    if (!textProgress) return LogUtils::LogError("UIEffectTextNumimg==null{0}", Owner()->Name());
    // Adding 0.5 before the cast rounds values from 0 upwards to the nearest integer: 7.6 with the
    // suffix "%" becomes "8%".
    textProgress->SetText(std::to_string(static_cast<int>(At(factor) + 0.5f)) + txtExtend);
}

// --- UIEffectDragCard ---

const engine::EnumNames& NamesOf(UIEffectDragCard::State) {
    static const engine::EnumNames names{{{"CD", 0}, {"MOVE", 1}}};
    return names;
}

void UIEffectDragCard::Describe(engine::Fields& f) {
    f.Base<UIEffectMove>();
    f("m_ProgressImg", &UIEffectDragCard::m_ProgressImg);
    f("m_Duration", &UIEffectDragCard::m_Duration);
    f("m_Effect", &UIEffectDragCard::m_Effect);
    f("m_Num", &UIEffectDragCard::m_Num);
    f("m_State", &UIEffectDragCard::m_State);
}

void UIEffectDragCard::Enabled() {
    // Otherwise the first small factor after switching on would look like a restarted loop and
    // change the state.
    m_cacheValue = 0;  // restart the interrupted half
    UIEffectMove::Enabled();
}

void UIEffectDragCard::FirstFrame() {
    style = engine::TweenStyle::Loop;
    // Each state lasts one loop, so a full cycle of 3 seconds needs loops of 1.5.
    duration = m_Duration * 0.5f;
    ApplyState();
}

void UIEffectDragCard::ApplyState() {
    const bool isMoving = m_State == State::MOVE;
    // The move has left the card at its end, so it goes back before the next filling.
    if (!isMoving) SetCurrentValueToStart();
    if (m_ProgressImg) m_ProgressImg->SetFillAmount(isMoving ? 1 : 0);
    EngineUtils::SetActive(m_Effect, isMoving);
    EngineUtils::SetActive(m_ProgressImg, !isMoving);
    EngineUtils::SetActive(m_Num, isMoving);
}

void UIEffectDragCard::OnUpdate(float factor, bool isFinished) {
    // A fall from 0.95 to 0.03, for example, means a new loop. This relies on the factor never
    // falling within a loop; an easing that dips would switch the state too early.
    if (factor < m_cacheValue) {  // the loop has restarted
        m_State = m_State == State::CD ? State::MOVE : State::CD;
        ApplyState();
    } else if (m_State == State::MOVE) {
        UIEffectMove::OnUpdate(factor, isFinished);
    } else if (m_ProgressImg) {
        m_ProgressImg->SetFillAmount(factor);
    }
    m_cacheValue = factor;
}
