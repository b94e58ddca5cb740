/*
 * Runs several short battle messages that are timed independently and share no state. The queue of
 * kills, the start and the boss warning count game time, so they wait while it stands still; the
 * fading message uses real time and goes on. The windows that hide layers or pause the game undo
 * this in Disabled, not where they are closed, so other ways of ending them are covered too.
 */
#include "ui/battle/UIBattleTips.h"

#include "audio/AudioMgr.h"
#include "audio/AudioPath.h"
#include "battle/core/export/BattleExport.h"
#include "display/effects/ImageFlickerUi.h"
#include "display/scene/GameSpeedManager.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "texts/Battle.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/texts/UILanguageConfig.h"

using engine::Clock;

// --- kills ---

void UIBattleKillEventSeq::SetVisable(bool visiable) {
    m_enable = visiable;
    if (!visiable) m_EventList.clear();
}

// The first message plays at once because the type is still NONE. A gank during a gank also plays
// at once, ahead of the queue, and restarts the 3 s. Everything else waits for Update, even if the
// queue is empty, since the type does not return to NONE when a message has had its time.
void UIBattleKillEventSeq::AddEventSeq(UIBattleKillEventSeqType type, std::any obj) {
    using enum UIBattleKillEventSeqType;
    if (!m_enable) return;
    if (m_CurSeqType == NONE || (m_CurSeqType == GANK && type == GANK)) return Play(type);
    m_EventList.push_back({type, std::move(obj)});
}

// Plays at most one message per call. If the last one played at 10 s, those waiting follow at
// about 13 and 16 s, because Play moves m_LastPlayTime.
void UIBattleKillEventSeq::Update() {
    constexpr double m_PlayInterval = 3;
    if (m_EventList.empty() || Clock::Time() - m_LastPlayTime < m_PlayInterval) return;
    Play(m_EventList.front().type);
    m_EventList.pop_front();
}

void UIBattleKillEventSeq::Play(UIBattleKillEventSeqType type) {
    m_CurSeqType = type;
    m_LastPlayTime = Clock::Time();
}

// --- the start ---

void UIBattleReadyGo::Bind(UIBinder& ui) {
    ui(m_VSImg_CN, "m_VSImg_CN");
    ui(m_VSImg_EN, "m_VSImg_EN");
}

void UIBattleReadyGo::OnOpen() {
    constexpr float kShowTime = 1.5f;
    const bool isChinese =
        UIManager::Instance()->GetLanguageConfig()->GetLanguage() == LanguageDefine::SIM_CHINESE;
    EngineUtils::SetActive(m_VSImg_CN, isChinese);
    EngineUtils::SetActive(m_VSImg_EN, !isChinese);
    ShowLayers(false);
    m_fLeftTime = kShowTime;
}

void UIBattleReadyGo::Frame() {
    m_fLeftTime -= Clock::DeltaTime();
    if (m_fLeftTime < 0) UIManager::Instance()->DestroyWindow("UIBattleReadyGo");
}

/// Shows the layers again however the window ends: the game cannot be played without them.
void UIBattleReadyGo::Disabled() {
    ShowLayers(true);
}

void UIBattleReadyGo::ShowLayers(bool isOn) {
    for (const UICanvasLayer layer : {UICanvasLayer::Mainmenu, UICanvasLayer::Info})
        EngineUtils::SetActive(UIManager::Instance()->GetLayerRoot(layer), isOn);
}

void UIBattleWelcome::Bind(UIBinder& ui) {
    ui(m_BtnStartBattle, "m_BtnStartBattle",
       [] { UIManager::Instance()->HideWindow("UIBattleWelcome"); });
}

void UIBattleWelcome::OnOpen() {
    GameSpeedManager::Instance().Pause(GameSpeedCtlType::WelCome);
}

void UIBattleWelcome::Disabled() {
    GameSpeedManager::Instance().Resume(GameSpeedCtlType::WelCome);
}

// --- a boss ---

void UIBattleBroadcast::OnOpen() {
    AudioMgr::Ins()->PlayAudio(AudioPath::BossComming, AudioMgr::AudioType::AUDIO_EFFECT);
    m_CurAniTime = 0;
}

void UIBattleBroadcast::Frame() {
    constexpr float MaxAnimTime = 4;
    m_CurAniTime += Clock::DeltaTime();
    const BattleExport* battle = BattleExport::GetInstance();
    if (m_CurAniTime >= MaxAnimTime || (battle && battle->IsBattleFinished()))
        UIManager::Instance()->HideWindow("UIBattleBroadcast");
}

// --- a message that fades ---

void UIBattleCommTips::Describe(engine::Fields& f) {
    f("fInTime", &UIBattleCommTips::fInTime);
    f("fOutTime", &UIBattleCommTips::fOutTime);
    f("fWaitTime", &UIBattleCommTips::fWaitTime);
}

void UIBattleCommTips::OnOpen() {
    constexpr int kBehindDialogs = 2;
    Owner()->SetSiblingIndex(kBehindDialogs);
    ResetShowEffect();
    ShowMessage();
}

// With the default times and a start at 100 s, the fade-in ends at 101, the fade-out starts at 104
// and the message is gone after 105. Alpha starts at 0 so that nothing flashes up before the first
// FixedStep.
void UIBattleCommTips::ResetShowEffect() {
    m_InOutShow.fBeiginTime = Clock::RealTime();
    m_InOutShow.fInAllTime = m_InOutShow.fBeiginTime + fInTime;
    DlayTime();
    if (auto* group = Owner()->Get<engine::CanvasGroup>()) group->alpha = 0;
}

// Moves only the end. Called at 103 s in a cycle that began at 100, it puts the fade-out at 107 to
// 108 with the default times; fInAllTime stays in the past, so the message does not fade in again.
void UIBattleCommTips::DlayTime() {
    m_InOutShow.fEndTime = Clock::RealTime() + fWaitTime;
    m_InOutShow.fOutAllTime = m_InOutShow.fEndTime - fOutTime;
}

void UIBattleCommTips::FixedStep() {
    auto* group = Owner()->Get<engine::CanvasGroup>();
    if (!group) return;
    const double now = Clock::RealTime();
    const InOutShow& show = m_InOutShow;
    if (now > show.fEndTime) {
        group->alpha = 0;
        return EngineUtils::SetActiveFalse(Owner());
    }
    // The hidden share falls from 1 to 0 during the fade-in and rises again during the fade-out.
    // With a fade-in from 100 to 101 s, 100.25 s gives 0.75 and so an alpha of 0.25. If the fades
    // overlap, the fade-in is used.
    double hidden = 0;
    if (now <= show.fInAllTime)
        hidden = (show.fInAllTime - now) / fInTime;
    else if (now >= show.fOutAllTime)
        hidden = (now - show.fOutAllTime) / fOutTime;
    group->alpha = static_cast<float>(1 - hidden);
}

// --- a warning on the field ---

void UIAttackTips::Describe(engine::Fields& f) {
    f("m_content", &UIAttackTips::m_content);
}

void UIAttackTips::Created() {
    EngineUtils::SetText(m_content, Texts::TheyAreComing);
}

void UIAttackTips::Enabled() {
    Owner()->SetAsLastSibling();
}

void UIAttackTips::OnInit(engine::Vec3 position) {
    // The position is set before the object is shown, so that it does not appear at its old place
    // first.
    Owner()->SetPosition(position);
    EngineUtils::SetActive(Owner(), true);
}

void UIAttackTips::Hide() {
    EngineUtils::SetActiveFalse(Owner());
}

// --- the countdown ---

void UIBattleTipsDownTime::Describe(engine::Fields& f) {
    f("trans", &UIBattleTipsDownTime::trans);
}

void UIBattleTipsDownTime::Created() {
    for (engine::Object* picture : trans->Children()) picture->GetOrAdd<ImageFlickerUi>();
}

// Shows the child at index 10 - time: 10 picks the first, 1 the tenth. A time above 10 gives a
// negative index and hides them all.
void UIBattleTipsDownTime::Show(int time) {
    constexpr int kFirst = 10;
    for (int i = 0; i < trans->ChildCount(); ++i)
        EngineUtils::SetActive(trans->Child(i), i == kFirst - time);
}
