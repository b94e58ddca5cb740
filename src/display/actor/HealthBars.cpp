/*
 * Shows health on two kinds of bars: the wall's bar changes the width of its parts, the monster's
 * bar its fill amount. Created looks the parts up by path, OnInit prepares them, and SetHP then
 * draws each new value. For the wall, FitToScreen has to run before SetHP, because it measures the
 * full width from which SetHP derives the others.
 */
#include "display/actor/HealthBars.h"

#include <algorithm>

#include "display/actor/ActorDisplay.h"
#include "display/camera/BattleCamera.h"
#include "display/camera/BattleCameraAdapterCfg.h"
#include "engine/animation/Animation.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Text.h"
#include "engine/device/Screen.h"
#include "engine/objects/Object.h"

namespace {

using OnResize = engine::Callback<void()>;

/// Returns a ratio from 0 to 1. Without a maximum, the bar is either full or empty.
float RatioOf(int64_t cur, int64_t max) {
    // A maximum of 0 counts as 1, so 0 health gives an empty bar and 1 or more a full one. A
    // negative maximum gives an empty bar.
    if (max < 0) return 0;
    const float ratio = static_cast<float>(cur) / static_cast<float>(std::max<int64_t>(max, 1));
    return std::clamp(ratio, 0.0f, 1.0f);
}

template <class T>
T* Part(const engine::Object& bar, std::string_view path) {
    // Null if either the path or the component is missing; the callers test for it.
    const engine::Object* found = bar.Find(path);
    return found ? found->Get<T>() : nullptr;
}

}  // namespace

void HPMyTeam_Wall::Describe(engine::Fields& /*f*/) {}

void HPMyTeam_Wall::Created() {
    m_HeadNode = Owner()->Child("node");
    m_ImgHp = Part<engine::Image>(*Owner(), "node/hpBg/m_ImgHp");
    m_ImgShield = Part<engine::Image>(*Owner(), "node/hpBg/m_ImgShield");
    m_TxtHpNum = Part<engine::Text>(*Owner(), "node/hpBg/m_TxtHpNum");
    engine::Screen::OnChanged().Add(OnResize::Of<&HPMyTeam_Wall::OnScreenChanged>(this));
    if (!m_HeadNode) return;
    // Kept from before the first fit, so that each later fit starts from the same ends and the
    // widenings do not add up.
    m_Left = m_HeadNode->Box()->OffsetMin().x;
    m_Right = m_HeadNode->Box()->OffsetMax().x;
}

void HPMyTeam_Wall::Destroyed() {
    // The callback holds this object, so it must not outlive it.
    engine::Screen::OnChanged().Remove(OnResize::Of<&HPMyTeam_Wall::OnScreenChanged>(this));
    ActorHeadDisplay::Destroyed();
}

void HPMyTeam_Wall::OnScreenChanged() {
    FitToScreen();
    // The widths set by SetHP were derived from the old full width and have to be computed again.
    if (m_ActorDisplay) m_ActorDisplay->UpdateHPDisplay();
}

void HPMyTeam_Wall::OnInit(BattleActorExport* actor, ActorDisplay* actorDisplay) {
    ActorHeadDisplay::OnInit(actor, actorDisplay);
    CaculateHeadInfoHight(actor);
    FitToScreen();
}

void HPMyTeam_Wall::FitToScreen() {
    constexpr float kHeight = 22;
    if (!m_HeadNode || !m_ImgHp) return;
    const BattleCamera* camera = BattleCamera::Ins();
    const float extra = camera ? camera->GetExtraWidth() : 0;
    // Half of the added width goes to each side: 100 and an extra 20 move both ends out by 60.
    const float wider = (BattleCameraAdapterCfg::GetCameraWidthAddition() + extra) / 2;
    engine::RectTransform& box = *m_HeadNode->Box();
    box.SetOffsetMin({m_Left - wider, 0});
    box.SetOffsetMax({m_Right + wider, kHeight});
    // Measured only after the ends have moved, or it would be the previous width.
    m_hpBarTotleLen = m_ImgHp->Owner()->Parent()->Box()->Size().x;
}

void HPMyTeam_Wall::SetHP(int cur, int max, int shieldProtectNum, int magicShieldProtectNum,
                          int /*grid*/) {
    if (!m_OwnerActor || !m_ImgHp) return;
    const auto fill = [this](const engine::Image& bar, float ratio) {
        engine::RectTransform& box = *bar.Owner()->Box();
        // The size is given as the difference from the full width: a ratio of 0.25 on a bar of 400
        // gives -300, a ratio of 1 gives 0.
        box.SetSizeDelta({(ratio - 1) * m_hpBarTotleLen, box.SizeDelta().y});
    };
    // Added in 64 bits, since two large shields could overflow an int.
    const int64_t shield = int64_t{shieldProtectNum} + magicShieldProtectNum;
    // Shields widen the scale. With 600 of 1000 health and a shield of 200, health reaches
    // 600/1200 = 0.5 and the shield bar 800/1200 = 0.67.
    fill(*m_ImgHp, RatioOf(cur, max + shield));
    if (m_ImgShield) {
        fill(*m_ImgShield, RatioOf(cur + shield, max + shield));  // continues where the health ends
        m_ImgShield->Owner()->SetActive(shield > 0);
    }
    if (m_TxtHpNum) {
        m_TxtHpNum->SetText(std::to_string(cur));
        m_TxtHpNum->Owner()->SetActive(cur > 0);
    }
    constexpr float kWorn = 0.5f, kDanger = 0.2f;
    const float left = RatioOf(cur, max);  // shields do not count
    // The limits belong to the milder level: exactly 0.5 is still calm, and exactly 0.2 is worn.
    if (auto* warning = Owner()->Get<engine::Animation>())
        warning->Play(left < kDanger ? "danger" : left < kWorn ? "worn" : "calm");
}

void HPWhite_MonsterBoss::Describe(engine::Fields& /*f*/) {}

void HPWhite_MonsterBoss::Created() {
    m_HeadNode = Owner()->Child("node");
    m_ImgHp = Part<engine::Image>(*Owner(), "node/hpNode/m_ImgHp");
}

void HPWhite_MonsterBoss::OnInit(BattleActorExport* actor, ActorDisplay* actorDisplay) {
    ActorHeadDisplay::OnInit(actor, actorDisplay);
    // Full until the first SetHP arrives.
    if (m_ImgHp) m_ImgHp->SetFillAmount(1);
    CaculateHeadInfoHight(actor);
}

void HPWhite_MonsterBoss::SetHP(int cur, int max, int /*shieldProtectNum*/,
                                int /*magicShieldProtectNum*/, int /*grid*/) {
    if (m_OwnerActor && m_ImgHp) m_ImgHp->SetFillAmount(RatioOf(cur, max));
}
