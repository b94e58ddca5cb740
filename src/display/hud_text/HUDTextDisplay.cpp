/*
 * Shows floating battle texts with pooled nodes that move along configured curves. Add() takes a
 * node from the unused list, or creates one, then places and styles it. Frame() moves each used
 * node and recycles it when its time is over. All times come from the unscaled clock, so age is
 * measured apart from game speed. An entry needs its curves before Move() or Frame() sees it, as
 * both read them unchecked.
 */
#include "display/hud_text/HUDTextDisplay.h"

#include <algorithm>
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

// The template needs the children "cri" and "text", the latter with a Text component. The copy
// stays inactive until GetEntry() hands it out.
std::unique_ptr<HUDTextDisplay::Entry> HUDTextDisplay::CreateEntry() {
    auto entry = std::make_unique<Entry>();
    const engine::Ref<engine::Object> root = engine::Copy(m_nodeTemplate, m_TransformPool);
    root->SetActive(false);
    entry->rootObj = root;
    entry->criObj = root->Child("cri");
    entry->canvasGroup = root->GetOrAdd<engine::CanvasGroup>();
    const engine::Ref<engine::Object> text = root->Child("text");
    entry->text = text->Get<engine::Text>();
    entry->text->SetAlignment(engine::TextAlignment::Centre);
    // Heals and words keep the curves that this node used before.
    SetCurveCfg(*entry, m_HUDCurveCfg.normalDmgHudCurCfg);
    return entry;
}

HUDTextDisplay::Entry* HUDTextDisplay::GetEntry() {
    if (mUnusedList.empty()) {
        // Checked only when a new node would be needed; unused ones are handed out regardless.
        // Callers must expect null.
        if (GetUsedNum() > maxLoadNum) return nullptr;
        mUnusedList.push_back(CreateEntry());
    }
    // Only the unique_ptr moves between the lists, so the entry keeps its address and the returned
    // pointer stays valid until the entry is dropped.
    mUsedList.push_back(std::move(mUnusedList.back()));
    mUnusedList.pop_back();
    Entry& entry = *mUsedList.back();
    entry.time = Clock::UnscaledTime();
    entry.rootObj->SetActive(true);
    return &entry;
}

// Later entries move down by one index, so callers that loop must go from the end to the start.
void HUDTextDisplay::RecycleEntry(size_t index) {
    std::unique_ptr<Entry> entry = std::move(mUsedList[index]);
    mUsedList.erase(mUsedList.begin() + static_cast<std::ptrdiff_t>(index));
    // Dropping the entry here keeps a dead node out of the unused list, where GetEntry() would use
    // it.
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
    // Texts of other types are dropped silently by Add().
    return std::ranges::find(kShown, type) != std::end(kShown);
}

void HUDTextDisplay::Add(const Text& text) {
    constexpr int kFullTurn = 360;
    if (!IsActiveAndOn() || !IsShown(text.type)) return;
    Entry* entry = GetEntry();
    if (!entry) return;
    engine::Object& root = *entry->rootObj;
    root.SetParent(text.crit ? m_CriParent : m_NormalParent, false);
    // Set after the parent, because the local position read next is relative to it.
    root.SetPosition(text.pos);
    entry->startPos = {root.LocalPosition().x, root.LocalPosition().y, 0};
    entry->criObj->SetActive(text.crit);
    // Turns the whole path by a random angle in whole degrees, so texts at the same spot drift
    // apart. At 90 degrees, a path along y runs along x.
    entry->randomQuatation =
        engine::Rotation::FromEuler(0, 0, static_cast<float>(engine::Random::Int(0, kFullTurn)));
    entry->stay = text.duration;
    entry->modSize = text.modSize > 0 ? text.modSize : 1;
    Style(*entry, text);
    entry->text->SetText(CommonFuncUtil::ToStringK(text.text));
    // Places the text at once instead of leaving it with the scale and alpha of its last use until
    // the next Frame().
    Move(*entry, Clock::UnscaledTime());
}

void HUDTextDisplay::Style(Entry& entry, const Text& text) {
    static constexpr engine::Colour kRed{1, 0.4f, 0.32f, 1};  // light enough for the dark outline
    const HUDCurveCfg::HudCurveCfg& normal = m_HUDCurveCfg.normalDmgHudCurCfg;
    switch (text.type) {
        case HUDFontType::Heal:
            return entry.text->SetColour(text.color);
        case HUDFontType::Effect:
            return entry.text->SetColour(engine::kWhite);
        case HUDFontType::BeOtherNormalDamage:
            // Uses the normal curves even for a critical hit.
            SetCurveCfg(entry, normal);
            return entry.text->SetColour(kRed);
        default:
            // Must come before the colour, which is read from the curves chosen here.
            SetCurveCfg(entry, text.crit ? m_HUDCurveCfg.criDmgHudCurCfg : normal);
            entry.text->SetColour(entry.curves->fontColor);
    }
}

void HUDTextDisplay::SetCurveCfg(Entry& entry, const HUDCurveCfg::HudCurveCfg& cfg) {
    // Keeps a pointer into m_HUDCurveCfg, which must therefore stay in place while entries exist.
    entry.curves = &cfg;
    entry.text->SetFont(cfg.font);
}

void HUDTextDisplay::Frame() {
    const double now = Clock::UnscaledTime();
    // Runs backwards, so that recycling an entry does not skip the next one.
    for (size_t i = mUsedList.size(); i-- > 0;) {
        Entry& entry = *mUsedList[i];
        // The x curve alone sets the lifetime: with a stay of 0.5 s and a curve of 1 s, the text
        // goes after 1.5 s, even if other curves are longer. A destroyed node is tested first, as
        // Move() would use it.
        const bool isOver =
            !entry.rootObj || now - entry.time - entry.stay > entry.curves->offsetCurveX.Duration();
        if (isOver)
            RecycleEntry(i);
        else
            Move(entry, now);
    }
}

float HUDTextDisplay::SizeAt(const Entry& entry, float age) {
    constexpr float kMinSize = 0.001f;
    // With a modSize of 2, a curve value of 0.4 gives 0.8, while 0.8 gives 1.6 and is cut to 1.
    // The size therefore never reaches 0 or exceeds the template's own scale.
    return std::clamp(entry.curves->scaleCurve.At(age) * entry.modSize, kMinSize, 1.0f);
}

void HUDTextDisplay::Move(Entry& entry, double now) {
    // Subtracted before the conversion to float, since the clock value grows while the age stays
    // small.
    const auto age = static_cast<float>(now - entry.time);
    // Negative during the stay: at an age of 0.2 s with a stay of 0.5 s it is -0.3. Offset and
    // alpha wait for the stay to pass, while the size follows the full age.
    const float moving = age - entry.stay;
    const HUDCurveCfg::HudCurveCfg& curves = *entry.curves;
    const Vec3 offset{curves.offsetCurveX.At(moving), curves.offsetCurveY.At(moving), 0};
    const float size = SizeAt(entry, age);
    entry.rootObj->SetLocalPosition(entry.startPos + entry.randomQuatation * offset);
    entry.rootObj->SetLocalScale({size, size, size});
    entry.canvasGroup->alpha = curves.alphaCurve.At(moving);
}
