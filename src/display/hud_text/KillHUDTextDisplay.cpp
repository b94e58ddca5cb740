/*
 * Shows kill counts above moving objects, on a fixed set of text nodes. Created() puts the nodes
 * in a free list, Create() wraps them in entries that move between mUnused and mList, and Add()
 * fills one and binds it to an object. Frame() moves the listed entries with their objects and
 * takes back those that are over.
 */
#include "display/hud_text/KillHUDTextDisplay.h"

#include <algorithm>
#include <charconv>
#include <string>
#include <utility>

#include "display/scene/BattleReportHelper.h"
#include "engine/animation/Tween.h"
#include "engine/objects/Classes.h"
#include "engine/window/Fonts.h"
#include "engine_core/Clock.h"
#include "session/UIBattleContext.h"
#include "ui_framework/EngineUtils.h"

using engine::Clock;

void KillHUDTextDisplay::TextNode::Describe(engine::Fields& f) {
    f("root", &TextNode::root);
    f("textNum", &TextNode::textNum);
    f("text", &TextNode::text);
    f("image_di", &TextNode::image_di);
    f("image_dis", &TextNode::image_dis);
    f("killText_Objs", &TextNode::killText_Objs);
}

void KillHUDTextDisplay::Describe(engine::Fields& f) {
    f("fontNormalKill", &KillHUDTextDisplay::fontNormalKill);
    f("fontSize", &KillHUDTextDisplay::fontSize);
    f("m_TextPool", &KillHUDTextDisplay::m_TextPool);
}

// --- the nodes ---

void KillHUDTextDisplay::Created() {
    // The free list and the entries point into m_TextPool, so that vector must not grow or be
    // replaced from here on.
    for (TextNode& node : m_TextPool) {
        EngineUtils::SetActiveFalse(node.root);
        m_FreeTextList.push_back(&node);
    }
}

void KillHUDTextDisplay::OnInit() {
    PreCreate(static_cast<int>(m_TextPool.size()));
}

void KillHUDTextDisplay::PreCreate(int count) {
    // All entries are created before the first is released. Deleting each one at once would make
    // Create() reuse that same entry from mUnused.
    for (int i = 0; i < count; ++i) Create();
    while (!mList.empty()) Delete(mList.size() - 1);
}

KillHUDTextDisplay::Entry* KillHUDTextDisplay::Create() {
    // A node leaves m_FreeTextList for good and stays with its entry, so there are never more
    // entries than nodes.
    if (mUnused.empty()) {
        if (m_FreeTextList.empty()) return nullptr;
        auto entry = std::make_unique<Entry>();
        entry->textNode = m_FreeTextList.front();
        m_FreeTextList.erase(m_FreeTextList.begin());
        for (engine::Text* text : {entry->textNode->textNum.Get(), entry->textNode->text.Get()}) {
            if (!text) continue;
            text->SetFontSize(fontSize);
            text->SetAlignment(engine::TextAlignment::Right);
        }
        mUnused.push_back(std::move(entry));
    }
    mList.push_back(std::move(mUnused.back()));
    mUnused.pop_back();
    mList.back()->time = Clock::UnscaledTime();
    return mList.back().get();
}

void KillHUDTextDisplay::Delete(size_t index) {
    std::unique_ptr<Entry> entry = std::move(mList[index]);
    mList.erase(mList.begin() + static_cast<std::ptrdiff_t>(index));
    entry->bindTransform = nullptr;
    EngineUtils::SetActiveFalse(entry->textNode->root);
    mUnused.push_back(std::move(entry));
}

// --- the counts ---

void KillHUDTextDisplay::Add(engine::Object* bindTransform, std::string_view killNumStr,
                             float stayDuration) {
    if (!IsActiveAndOn() || UIBattleContext::isHideDogfaceKillReport || !bindTransform) return;
    Entry* entry = Create();
    if (!entry || !entry->textNode->root) return;
    engine::Object& root = *entry->textNode->root;
    root.SetActive(true);
    for (engine::Tween* tween : root.GetAllInChildren<engine::Tween>()) tween->Replay();
    root.SetPosition(bindTransform->Position());
    entry->bindTransform = bindTransform;
    entry->stay = stayDuration;
    int count = 0;
    // Without a leading number, or with one too large for an int, count stays 0. "12x" gives 12.
    std::from_chars(killNumStr.data(), killNumStr.data() + killNumStr.size(), count);
    ShowCount(*entry->textNode, count);
    // Sorts by the end of the stay: an entry added at 10 with a stay of 1 comes before one added
    // at 9 with a stay of 3. The stay must be set before this.
    std::ranges::stable_sort(mList, {},
                             [](const auto& listed) { return listed->time + listed->stay; });
}

void KillHUDTextDisplay::ShowCount(TextNode& node, int count) const {
    constexpr int kFirstOfAStreak = 2;
    const int phrase = count > 1 ? BattleReportHelper::GetContinueKillPharse(count) : -1;
    // Index 0 is for counts up to 1, index 1 for higher counts without a phrase, and phrases start
    // at 2, so phrase 3 shows image 5. An index past the end shows no image.
    const size_t shown = phrase >= 0 ? static_cast<size_t>(phrase + kFirstOfAStreak) : count > 1;
    const bool hasBackground = phrase < 0 && count > 0;
    EngineUtils::SetActive(node.image_di, hasBackground);
    EngineUtils::SetActive(node.image_dis, !hasBackground);
    for (size_t i = 0; i < node.killText_Objs.size(); ++i)
        EngineUtils::SetActive(node.killText_Objs[i], i == shown);
    // An empty string hides both texts, so a single kill shows no number, while 0 is still written
    // out.
    const std::string number = count == 1 ? std::string() : std::to_string(count);
    if (node.textNum) node.textNum->SetFont(fontNormalKill);
    for (engine::Text* text : {node.textNum.Get(), node.text.Get()}) {
        if (!text) continue;
        text->SetText(number);
        EngineUtils::SetActive(text->Owner(), !number.empty());
    }
}

void KillHUDTextDisplay::Frame() {
    constexpr double kShownFor = 2;  // seconds
    const double now = Clock::UnscaledTime();
    // Goes backwards because Delete() erases from mList, which shifts only entries that were
    // already visited.
    for (size_t i = mList.size(); i-- > 0;) {
        Entry& entry = *mList[i];
        const bool isOver = !entry.bindTransform || now - entry.time - entry.stay > kShownFor;
        if (isOver)
            Delete(i);
        else
            entry.textNode->root->SetPosition(entry.bindTransform->Position());
    }
}
