/*
 * Switches objects, labels, images and particles for the screens, mostly by checking for null and
 * passing the call on to the engine. Texts given by key are fetched from UIManager first. The only
 * state kept between calls is the grey material, which all greyed images share.
 */
#include "ui_framework/EngineUtils.h"

#include "engine/animation/EffectAnimation.h"
#include "engine/animation/Tween.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine_core/Parse.h"
#include "texts/Lobby.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/effects/AdjustScaleTimeParticle.h"

void EngineUtils::SetActive(engine::Object* go, bool value) {
    if (go) go->SetActive(value);
}

void EngineUtils::SetActive(const engine::Component* component, bool value) {
    if (component) component->Owner()->SetActive(value);
}

// The object ends up shown even if it was hidden before. The animations and tweens are restarted
// last, once it is active again.
void EngineUtils::Replay(engine::Object* go) {
    if (!go) return;
    go->SetActive(false);
    go->SetActive(true);
    for (auto* animation : go->GetAllInChildren<engine::EffectAnimation>()) animation->SetOn(true);
    for (auto* tween : go->GetAllInChildren<engine::Tween>()) tween->Replay();
}

void EngineUtils::Enable(engine::Component* behaviour, bool value) {
    if (behaviour) behaviour->SetOn(value);
}

void EngineUtils::SetText(engine::Text* txt, int key) {
    if (UIManager::Exists()) SetText(txt, UIManager::Instance()->GetLanguageByKey(key));
}

void EngineUtils::SetText(engine::Text* txt, std::string_view str) {
    if (txt) txt->SetText(str);
}

std::string EngineUtils::AiNameFormat(const std::string& name, int playerId) {
    if (playerId > 0) return name;
    constexpr std::string_view kMark = "ai_";
    std::string rest = name;
    // The search goes on from the cut, so a mark that only forms by joining both sides stays:
    // "aai_i_" becomes "ai_".
    for (size_t at = rest.find(kMark); at != rest.npos; at = rest.find(kMark, at))
        rest.erase(at, kMark.size());
    const auto pieces = engine::Split(rest, '_');
    // "ai_Rose_3" is now "Rose_3" and gives "Rose" and "3". Without a second piece the name is
    // returned untouched, mark included.
    if (pieces.size() < 2) return name;
    const int strength = engine::ParseInt(pieces[1]).value_or(0);
    constexpr int kWeakest = 2, kStrongest = 4;
    std::string shown;
    // Strength 3 selects the text at WeakestGrade + 1. Outside 2 to 4, or when it is not a number,
    // the name appears without a word before it.
    if (strength >= kWeakest && strength <= kStrongest)
        shown = UIManager::Instance()->GetLanguageByKey(Texts::WeakestGrade + strength - kWeakest);
    return shown.append(pieces[0]);
}

void EngineUtils::SetParticleImpactOnScaleTime(engine::Object* go, bool bImpactOnScaleTime,
                                               bool bWithChildren) {
    if (!go) return;
    AdjustScaleTimeParticle::Particles particles;
    if (bWithChildren)
        for (auto* found : go->GetAllInChildren<engine::ParticleSystem>(true))
            particles.push_back(found);
    else if (auto* own = go->Get<engine::ParticleSystem>())
        particles.push_back(own);
    // Objects without particles do not get the helper component.
    if (particles.empty()) return;
    go->GetOrAdd<AdjustScaleTimeParticle>()->AddParticle(std::move(particles), bImpactOnScaleTime);
}

void EngineUtils::SetGray(engine::Image* image, bool bGray) {
    // Built on the first call and then shared, so a change to this material shows on every greyed
    // image.
    static const auto gray = [] {
        auto material = std::make_shared<engine::Material>();
        material->SetKeyword("ENGINE_UI_GRAY", true);
        material->Set("_Brightness", 0.78f);  // else greyed gold is brighter than enabled buttons
        return material;
    }();
    // Null takes the grey material off. A material the image had before is not remembered.
    if (image) image->SetMaterial(bGray ? gray : nullptr);
}
