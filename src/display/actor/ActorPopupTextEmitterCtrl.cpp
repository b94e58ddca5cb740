/*
 * Turns hits, changes of HP and MP, buff effects and kills into floating texts. Each handler first
 * checks that the unit's display is visible and then chooses the text, colour and spread; Show
 * adds the side and the screen position and passes everything to the emitter. Kills go to the
 * emitter directly, because AddKillText takes no position, text or colour. Four handlers have a
 * time of their own, so a burst of one kind does not reduce the spread of another.
 */
#include "display/actor/ActorPopupTextEmitterCtrl.h"

#include <utility>

#include "battle/core/export/BattleActorExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/scene/BattleUIHelper.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "engine_core/Random.h"

using engine::Vec3;

namespace {

constexpr engine::Colour kGreen{0, 1, 0, 1};

/// Texts in quick succession are spread less.
float OffsetMod(double& lastTime) {
    constexpr double kBurstInterval = 0.15;  // seconds
    const double now = engine::Clock::UnscaledTime();
    // The exchange stores the new time and returns the previous one. Texts at 10.0, 10.1 and 10.4
    // seconds: the second comes after 0.1 and gets 0.5, the third after 0.3 and gets 1.5.
    return now - std::exchange(lastTime, now) <= kBurstInterval ? 0.5f : 1.5f;
}

}  // namespace

void ActorPopupTextEmitterCtrl::OnDestory() {
    m_actorDisplay = nullptr;
    m_popupTextEmitter.OnUnInit();
}

bool ActorPopupTextEmitterCtrl::IsVisiableConditional() const {
    return m_actorDisplay && m_actorDisplay->GetVisiable();
}

int ActorPopupTextEmitterCtrl::GetPopuXside(const BattleActorExport* attacker,
                                            const BattleActorExport* behit) {
    constexpr int kMaxOffset = 30;
    const engine::Camera* camera = engine::Camera::Main();
    if (!attacker || !behit || !camera) return 1;
    const Vec3 from = (attacker->GetPosition() - behit->GetPosition()).ToFloat();
    const Vec3 forward = camera->Owner()->Forward();
    // The sign of a cross product on the ground plane. With the camera looking along +z, an
    // attacker at x = -1 gives 1, so it is on the left and the offset is positive.
    const bool isLeft = from.z * forward.x - from.x * forward.z > 0;
    return isLeft ? engine::Random::Int(0, kMaxOffset) : engine::Random::Int(-kMaxOffset, 0);
}

Vec3 ActorPopupTextEmitterCtrl::GetPopupPos() const {
    if (!m_actorDisplay) return {};
    return BattleUIHelper::GetUIPos(m_actorDisplay->GetPosition()).value_or(Vec3());
}

void ActorPopupTextEmitterCtrl::Show(const ActorDisplayHitInfo& hi, const std::string& text,
                                     engine::Colour colour, float offsetMod) {
    const int side = GetPopuXside(hi.attaker, hi.behit);
    m_popupTextEmitter.AddHitText(GetPopupPos(), hi, text, colour, 0, 0, side, offsetMod);
}

void ActorPopupTextEmitterCtrl::BeHit(const ActorDisplayHitInfo& hi) {
    // OffsetMod runs only for a visible unit, so texts that are dropped do not count towards a
    // burst.
    if (IsVisiableConditional()) Show(hi, {}, engine::kWhite, OffsetMod(fLastHitPopupTime));
}

void ActorPopupTextEmitterCtrl::OnHPMPAffect(const ActorDisplayHitInfo& hi) {
    if (IsVisiableConditional()) Show(hi, {}, kGreen, OffsetMod(fLastHPMPAffectPopupTime));
}

void ActorPopupTextEmitterCtrl::OnBlood(const ActorDisplayHitInfo& hi) {
    if (IsVisiableConditional()) Show(hi, {}, engine::kWhite, OffsetMod(fLastBloodAffectPopupTime));
}

void ActorPopupTextEmitterCtrl::OnTrigerBuffEffect(const ActorDisplayHitInfo& hi,
                                                   const std::string& strTipsText) {
    // Buff texts have a fixed spread and no burst time.
    if (IsVisiableConditional()) Show(hi, strTipsText, engine::kWhite, 1);
}

void ActorPopupTextEmitterCtrl::OnDogfaceBeKill(const ActorDisplayHitInfo& hi, int killNum) {
    if (!IsVisiableConditional()) return;
    const int side = GetPopuXside(hi.attaker, hi.behit);
    m_popupTextEmitter.AddKillText(hi, 0, 0, killNum, side, OffsetMod(fLastKillPopupTime));
}
