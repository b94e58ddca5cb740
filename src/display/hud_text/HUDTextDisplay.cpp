#include "display/hud_text/HUDTextDisplay.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/objects/Classes.h"
#include "engine/window/Fonts.h"
#include "engine_core/Clock.h"
#include "engine_core/Random.h"
#include "ui_framework/CommonFuncUtil.h"

using engine::Clock;
using engine::Vec3;

void HUDCurveCfg::HudCurveCfg::Describe(engine::Fields& f) {
    f("font", &HudCurveCfg::font);
    f("fontColor", &HudCurveCfg::fontColor);
    f("offsetCurveX", &HudCurveCfg::offsetCurveX);
    f("offsetCurveY", &HudCurveCfg::offsetCurveY);
    f("alphaCurve", &HudCurveCfg::alphaCurve);
    f("scaleCurve", &HudCurveCfg::scaleCurve);
}

void HUDCurveCfg::Describe(engine::Fields& f) {
    f("normalDmgHudCurCfg", &HUDCurveCfg::normalDmgHudCurCfg);
    f("criDmgHudCurCfg", &HUDCurveCfg::criDmgHudCurCfg);
}

void HUDTextDisplay::Describe(engine::Fields& f) {
    f("m_HUDCurveCfg", &HUDTextDisplay::m_HUDCurveCfg);
    f("m_nodeTemplate", &HUDTextDisplay::m_nodeTemplate);
    f("m_TransformPool", &HUDTextDisplay::m_TransformPool);
    f("m_NormalParent", &HUDTextDisplay::m_NormalParent);
    f("m_CriParent", &HUDTextDisplay::m_CriParent);
    f("preLoadNum", &HUDTextDisplay::preLoadNum);
    f("maxLoadNum", &HUDTextDisplay::maxLoadNum);
}

// --- the nodes ---

void HUDTextDisplay::Preload() {
    mUsedList.clear();
    mUnusedList.clear();
    for (int i = 0; i < preLoadNum; ++i) mUnusedList.push_back(CreateEntry());
}

std::unique_ptr<HUDTextDisplay::Entry> HUDTextDisplay::CreateEntry() {
    auto entry = std::make_unique<Entry>();
    engine::Object* root = engine::Copy(m_nodeTemplate, m_TransformPool);
    root->SetActive(false);
    entry->rootObj = root;
    entry->criObj = root->Child("cri");
    entry->canvasGroup = root->GetOrAdd<engine::CanvasGroup>();
    entry->text = root->Child("text")->Get<engine::Text>();
    entry->text->SetAlignment(engine::TextAlignment::Centre);
    // Heals and words keep the way of whatever was shown here before.
    SetCurveCfg(*entry, m_HUDCurveCfg.normalDmgHudCurCfg);
    return entry;
}

HUDTextDisplay::Entry* HUDTextDisplay::GetEntry() {
    if (mUnusedList.empty()) {
        if (GetUsedNum() > maxLoadNum) return nullptr;
        mUnusedList.push_back(CreateEntry());
    }
    mUsedList.push_back(std::move(mUnusedList.back()));
    mUnusedList.pop_back();
    Entry& entry = *mUsedList.back();
    entry.time = Clock::UnscaledTime();
    entry.rootObj->SetActive(true);
    return &entry;
}

void HUDTextDisplay::RecycleEntry(size_t index) {
    std::unique_ptr<Entry> entry = std::move(mUsedList[index]);
    mUsedList.erase(mUsedList.begin() + static_cast<std::ptrdiff_t>(index));
    if (!entry->rootObj) return;  // destroyed with its canvas
    entry->rootObj->SetActive(false);
    entry->rootObj->SetParent(m_TransformPool, false);
    mUnusedList.push_back(std::move(entry));
}

void HUDTextDisplay::RecycleAllEntry() {
    while (!mUsedList.empty()) RecycleEntry(mUsedList.size() - 1);
}

void HUDTextDisplay::Disabled() {
    RecycleAllEntry();
}

// --- the texts ---

bool HUDTextDisplay::IsShown(HUDFontType type) {
    using enum HUDFontType;
    static constexpr HUDFontType kShown[] = {NormalDamage,        Heal,        Effect,
                                             BeOtherNormalDamage, PhyImmunity, God};
    return std::ranges::find(kShown, type) != std::end(kShown);
}

void HUDTextDisplay::Add(const Text& text) {
    if (!IsActiveAndOn() || !IsShown(text.type)) return;
    Entry* entry = GetEntry();
    if (!entry) return;
    engine::Object& root = *entry->rootObj;
    root.SetParent(text.crit ? m_CriParent : m_NormalParent, false);
    root.SetPosition(text.pos);
    entry->startPos = {root.LocalPosition().x, root.LocalPosition().y, 0};
    entry->criObj->SetActive(text.crit);
    entry->stay = text.duration;
    entry->modSize = text.modSize > 0 ? text.modSize : 1;
    Style(*entry, text);
    entry->text->SetText(CommonFuncUtil::ToStringK(text.text));
    FindRoom(*entry);
    Move(*entry, Clock::UnscaledTime());
}

/// It flies its own way by chance, unless that ends on another number or off the field: then the
/// next one on which it can be read. Where all are taken it starts further out.
void HUDTextDisplay::FindRoom(Entry& entry) {
    constexpr int kFullTurn = 360, kWays = 8, kRings = 4;
    constexpr float kBarAtTheTop = 140, kRoomToMove = 60, kBelowTheWall = 190;
    constexpr float kEdge = 8, kGap = 6, kFurther = 30;
    constexpr float kNothing = 1;  // it is an area, and has rounding errors
    const engine::Rect all = entry.rootObj->Parent()->Box()->GetRect();
    const engine::Rect field{all.x + kEdge, all.y + kBelowTheWall, all.width - 2 * kEdge,
                             all.height - kBelowTheWall};
    const float highest = all.Top() - kBarAtTheTop - kRoomToMove;
    const HUDCurveCfg::HudCurveCfg& curves = *entry.curves;
    const float size = SizeAt(entry, curves.scaleCurve.Duration());
    const engine::Vec2 extent = entry.text->PreferredSize() * size + engine::Vec2(kGap, 0);
    const float reach = curves.offsetCurveX.At(curves.offsetCurveX.Duration());
    const Vec3 start = entry.startPos;
    const int first = engine::Random::Int(0, kFullTurn);
    float least = std::numeric_limits<float>::max();
    for (int i = 0; i < kRings * kWays && least > kNothing; ++i) {
        const auto way = engine::Rotation::FromEuler(
            0, 0, static_cast<float>(first + i % kWays * kFullTurn / kWays));
        Vec3 from = start + way * Vec3(static_cast<float>(i / kWays) * kFurther, 0, 0);
        from.y = std::min(from.y, highest);
        const Vec3 end = from + way * Vec3(reach, 0, 0);
        const engine::Rect room{end.x - extent.x / 2, end.y - extent.y / 2, extent.x, extent.y};
        const float hidden = HiddenPart(room, field);
        if (hidden >= least) continue;
        least = hidden;
        entry.startPos = from;
        entry.randomQuatation = way;
        entry.room = room;
    }
}

/// How much of a new number would lie on others, or outside.
float HUDTextDisplay::HiddenPart(const engine::Rect& room, const engine::Rect& field) const {
    const auto area = [](const engine::Rect& rect) { return rect.width * rect.height; };
    float hidden = area(room) - area(room.Intersection(field));
    for (size_t i = 0; i + 1 < mUsedList.size(); ++i)  // the last one is the new one
        hidden += area(room.Intersection(mUsedList[i]->room));
    return hidden;
}

void HUDTextDisplay::Style(Entry& entry, const Text& text) {
    static constexpr engine::Colour kRed{1, 0.4f, 0.32f, 1};  // light enough for the dark edge
    const HUDCurveCfg::HudCurveCfg& normal = m_HUDCurveCfg.normalDmgHudCurCfg;
    switch (text.type) {
        case HUDFontType::Heal:
            return entry.text->SetColour(text.color);
        case HUDFontType::Effect:
            return entry.text->SetColour(engine::kWhite);
        case HUDFontType::BeOtherNormalDamage:
            SetCurveCfg(entry, normal);
            return entry.text->SetColour(kRed);
        default:
            SetCurveCfg(entry, text.crit ? m_HUDCurveCfg.criDmgHudCurCfg : normal);
            entry.text->SetColour(entry.curves->fontColor);
    }
}

void HUDTextDisplay::SetCurveCfg(Entry& entry, const HUDCurveCfg::HudCurveCfg& cfg) {
    entry.curves = &cfg;
    entry.text->SetFont(cfg.font);
}

void HUDTextDisplay::Frame() {
    const double now = Clock::UnscaledTime();
    for (size_t i = mUsedList.size(); i-- > 0;) {
        Entry& entry = *mUsedList[i];
        const bool isOver =
            !entry.rootObj || now - entry.time - entry.stay > entry.curves->offsetCurveX.Duration();
        if (isOver)
            RecycleEntry(i);
        else
            Move(entry, now);
    }
}

float HUDTextDisplay::SizeAt(const Entry& entry, float age) {
    constexpr float kSmallest = 0.001f;
    return std::clamp(entry.curves->scaleCurve.At(age) * entry.modSize, kSmallest, 1.0f);
}

void HUDTextDisplay::Move(Entry& entry, double now) {
    const auto age = static_cast<float>(now - entry.time);
    const float moving = age - entry.stay;
    const HUDCurveCfg::HudCurveCfg& curves = *entry.curves;
    const Vec3 way{curves.offsetCurveX.At(moving), curves.offsetCurveY.At(moving), 0};
    const float size = SizeAt(entry, age);
    entry.rootObj->SetLocalPosition(entry.startPos + entry.randomQuatation * way);
    entry.rootObj->SetLocalScale({size, size, size});
    entry.canvasGroup->alpha = curves.alphaCurve.At(moving);
}
