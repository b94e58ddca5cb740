/*
 * Turns hits, status words and money into texts for HUDTextDisplay and spaces them out in time.
 * AddHitText() picks the type and wording, then PushHudText() puts the entry in one of three
 * queues: status words, money, or everything else. Update() releases at most one entry from each
 * queue per call, and each queue keeps its own time. One AddMoneyText() overload skips the queues
 * and hands its text to the display directly.
 */
#include "display/hud_text/PopupTextEmitter.h"

#include <algorithm>
#include <string_view>
#include <utility>

#include "battle/core/export/BattleActorExport.h"
#include "display/actor/ActorDisplayTypes.h"
#include "display/hud_text/HUDTextMgr.h"
#include "engine_core/Clock.h"
#include "session/UIBattleContext.h"
#include "tables/battle/SkillTypes.h"
#include "texts/Battle.h"
#include "ui_framework/UIManager.h"

namespace {

/// Returns null while texts cannot be shown.
HUDTextDisplay* Screen() {
    HUDTextMgr* mgr = HUDTextMgr::Instance();
    // This call also starts loading the display if there is none. Texts requested in the meantime
    // are dropped, not kept for later.
    HUDTextDisplay* screen = mgr ? mgr->GetHUDTextDisplay() : nullptr;
    return screen && screen->IsActiveAndOn() ? screen : nullptr;
}

/// Translates words that are written as characters of an image font.
std::string WordOf(const std::string& text) {
    struct Word {
        std::string_view characters;
        int key;
    };
    static constexpr Word kWords[] = {{">?", Texts::Immune},
                                      {"000000000000", Texts::Immune},
                                      {":;", Texts::Invincible},
                                      {"@A", Texts::Missed}};
    // The whole text has to match. Any other text is returned unchanged, so words that are already
    // readable pass through.
    const Word* word = std::ranges::find(kWords, text, &Word::characters);
    return word == std::end(kWords) ? text : UIManager::Instance()->GetLanguageByKey(word->key);
}

HUDFontType StyleOfWord(HitEffectType type) {
    switch (type) {
        case HitEffectType::PHYIMM:
            return HUDFontType::PhyImmunity;
        case HitEffectType::MGCIMM:
            return HUDFontType::MagicImmunity;
        case HitEffectType::GOD:
            return HUDFontType::God;
        case HitEffectType::SUPERARMOR:
            return HUDFontType::SuperArmor;
        case HitEffectType::Divine_Shield:
            return HUDFontType::Divine_Shield;
        // Words of all other hit types become Effect, which PushHudText() still treats as a status
        // word.
        default:
            return HUDFontType::Effect;
    }
}

bool IsHeal(const ActorDisplayHitInfo& hit) {
    return hit.hitEffectType == HitEffectType::RESET_HP ||
           hit.hitEffectType == HitEffectType::RESET_MP;
}

HUDFontType StyleOfNumber(const ActorDisplayHitInfo& hit) {
    // The order of the tests matters: healing ignores who was hit, and a building as attacker
    // overrides the damage type. Physical damage from a building to our own unit is thus
    // BeTowerDamage, not BeOtherNormalDamage. `behit` must not be null, which AddHitText() checks
    // beforehand.
    if (IsHeal(hit)) return HUDFontType::Heal;
    const bool isOurs = hit.behit->IsControlPlayerLegion();  // the wall may belong to an ally
    if (isOurs && hit.attaker && hit.attaker->IsBuilding()) return HUDFontType::BeTowerDamage;
    switch (hit.hitDamgeType) {
        case SkillDmgType::SKILLDMGTYPE_PHY:
            return isOurs ? HUDFontType::BeOtherNormalDamage : HUDFontType::NormalDamage;
        case SkillDmgType::SKILLDMGTYPE_MGC:
            return isOurs ? HUDFontType::BeOtherMagicDamage : HUDFontType::MagicDamage;
        case SkillDmgType::SKILLDMGTYPE_ALL:
            return isOurs ? HUDFontType::BeOtherRealDamage : HUDFontType::RealDamage;
        default:
            return HUDFontType::NormalDamage;
    }
}

}  // namespace

void PopupTextEmitter::AddHitText(engine::Vec3 popPos, const ActorDisplayHitInfo& hitInfo,
                                  const std::string& effectText, engine::Colour color,
                                  float duration, float offset, int xoff, float offsetMod) {
    // Seconds before the next status word may follow. Only PacedQueue reads this, so it does not
    // slow down damage numbers.
    constexpr float kWordInterval = 0.5f;
    const bool isHidden =
        UIBattleContext::sceneType == SceneType::GUIDEPVCBATTLE && UIBattleContext::isHideDmgText;
    // Screen() is asked last, so a hidden text or a hit without a target does not start loading
    // the display.
    HUDTextDisplay* screen = hitInfo.behit && !isHidden ? Screen() : nullptr;
    if (!screen) return;
    HUDTextEntry entry{screen, {}, offset, xoff, offsetMod, kWordInterval};
    entry.text.color = color;
    entry.text.pos = popPos;
    entry.text.duration = duration;
    if (!effectText.empty()) {
        entry.text.type = StyleOfWord(hitInfo.hitEffectType);
        entry.text.text = WordOf(effectText);
        entry.text.modSize = 1;
    } else {
        entry.text.type = StyleOfNumber(hitInfo);
        entry.text.text = std::to_string(hitInfo.iDamage);
        // A heal is never marked as critical, even when the hit itself was.
        entry.text.crit = hitInfo.bCrit && !IsHeal(hitInfo);
    }
    PushHudText(std::move(entry));
}

void PopupTextEmitter::AddMoneyText(engine::Vec3 popPos, HUDFontType fontType, int val,
                                    engine::Colour color, float duration, float offset, int xoff,
                                    float offsetMod) {
    // Only the Money type is queued, with one second until the next. Other types go straight to
    // the display.
    if (fontType != HUDFontType::Money)
        return AddMoneyText(fontType, popPos, std::to_string(val), color, duration);
    if (HUDTextDisplay* screen = Screen())
        PushHudText({screen,
                     {std::to_string(val), fontType, false, color, popPos, duration, 1},
                     offset,
                     xoff,
                     offsetMod,
                     1});
}

void PopupTextEmitter::AddMoneyText(HUDFontType fontType, engine::Vec3 popPos,
                                    const std::string& val, engine::Colour color, float duration) {
    if (HUDTextDisplay* screen = Screen())
        screen->Add({val, fontType, false, color, popPos, duration, 1});
}

void PopupTextEmitter::PushHudText(HUDTextEntry entry) {
    switch (entry.text.type) {
        case HUDFontType::Effect:
        case HUDFontType::SuperArmor:
        case HUDFontType::MagicImmunity:
        case HUDFontType::PhyImmunity:
        case HUDFontType::Divine_Shield:
        case HUDFontType::God: {
            // Immune units send a word for every hit, and those would queue up for a long time.
            std::vector<HUDTextEntry>& words = m_HudStatusTextEntries.entries;
            // Only type and text are compared, so the waiting word keeps its own position and
            // colour. A word that was already released no longer counts, and the same word can be
            // queued again.
            const bool isWaiting = std::ranges::any_of(words, [&entry](const HUDTextEntry& word) {
                return word.text.type == entry.text.type && word.text.text == entry.text.text;
            });
            if (!isWaiting) words.push_back(std::move(entry));
            return;
        }
        case HUDFontType::Money:
            return m_MoneyTextEntries.entries.push_back(std::move(entry));
        default:
            m_OtherTextEntries.push_back(std::move(entry));
            // Each new hit restarts the count, so a steady stream of hits is not cut off by
            // Update().
            m_DisplayHeroTextEntriesCount = 0;
    }
}

// --- the pace ---

void PopupTextEmitter::Update() {
    constexpr int kMaxInARow = 5;
    const double now = engine::Clock::Time();
    // The count exceeds 5 after six releases with nothing added in between, and the rest is then
    // dropped. Of ten hits added in one frame, six are released and four discarded.
    if (m_DisplayHeroTextEntriesCount > kMaxInARow) {
        m_DisplayHeroTextEntriesCount = 0;
        m_OtherTextEntries.clear();
    }
    if (now - lstHitTextPopupTime >= kMinInterval) {
        if (!m_OtherTextEntries.empty()) {
            Release(m_OtherTextEntries);
            ++m_DisplayHeroTextEntriesCount;
        }
        // The time restarts even when the queue was empty, so a new hit may wait about 0.1 seconds
        // for its turn.
        lstHitTextPopupTime = now;
    }
    m_HudStatusTextEntries.Update(now);
    m_MoneyTextEntries.Update(now);
}

void PopupTextEmitter::PacedQueue::Update(double now) {
    // An empty queue leaves lastPopupTime alone, so a word that comes after a long gap appears at
    // once. If a word with an interval of 0.5 is released at 3.0, the next one waits until 3.5.
    if (entries.empty() || now - lastPopupTime < popupIntval) return;
    // Read before Release() removes the entry. If the release fails, the former interval stays in
    // force.
    const float next = entries.front().nextPopupIntval;
    if (Release(entries)) popupIntval = next;
    lastPopupTime = now;
}

/// Returns false when there is no display any more.
bool PopupTextEmitter::Release(std::vector<HUDTextEntry>& entries) {
    // The entry is removed before the display is checked, so a queue still drains when its display
    // is gone.
    const HUDTextEntry entry = std::move(entries.front());
    entries.erase(entries.begin());
    if (!entry.hudTextDisplay || !entry.hudTextDisplay->IsActiveAndOn()) return false;
    entry.hudTextDisplay->Add(entry.text);
    return true;
}

void PopupTextEmitter::Clear() {
    m_MoneyTextEntries.entries.clear();
    m_HudStatusTextEntries.entries.clear();
    // Hits in m_OtherTextEntries stay queued, and with the count back at 0 up to six more of them
    // can be released.
    m_DisplayHeroTextEntriesCount = 0;
}

void PopupTextEmitter::OnUnInit() {
    Clear();
    m_OtherTextEntries.clear();
}
