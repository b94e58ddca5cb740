/*
 * Fills a window with skills and buffs, either to choose from or as the drops of a boss, and has
 * the game paused meanwhile. OnOpen takes the slots from the window's parameter, requests the
 * pause and passes the slots to the items through RefreshUI. An item that is chosen gives its
 * skill or buff to the hero itself, then calls End to lift the pause and destroy the window. Boss
 * drops cannot be chosen: there the close button calls End, once animationState is PlayFinished.
 */
#include "ui/battle/UIBattleSkillChoose.h"

#include "audio/AudioMgr.h"
#include "audio/AudioPath.h"
#include "battle/actors/teams/TeamTypes.h"
#include "battle/core/export/BattleActorExport.h"
#include "display/scene/GameSpeedManager.h"
#include "engine/canvas/LayoutQueue.h"
#include "engine/device/Screen.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "tables/RowOf.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Skills.h"
#include "ui/battle/Hero.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Battle.h"

namespace {

constexpr auto kRequester = GameSpeedCtlType::ChooseSkill;

void End() {
    GameSpeedManager::Instance().Resume(kRequester);
    UIManager::Instance()->DestroyWindow("UIBattleSkillChoose");
}

}  // namespace

// --- an offer ---

void UIBattleSkillChooseItem::Bind(UIBinder& ui, const std::string& folder) {
    ui(m_ImgSkillIcon, folder + "skill_di/m_ImgSkillIcon");
    ui(m_TxtSkillName, folder + "skillName_di/m_TxtSkillName");
    ui(m_TxtSkillDetail, folder + "m_TxtSkillDetail");
    ui(m_BtnSelect, folder + "m_BtnSelect", [this] { OnClickBtnSelect(); });
    ui(m_GoNew, folder + "m_GoNew");
}

// slotParam is a skill id or a buff id, depending on slotType. The slot is kept because
// OnClickBtnSelect needs both later. If the table has no row for the id, the name, the text and
// the icon stay as they were.
void UIBattleSkillChooseItem::RefreshUI(const SkillSlotParam& slot) {
    m_SkillSlotParam = slot;
    EngineUtils::SetActive(m_GoNew, slot.bNew);
    const auto describe = [this](const auto* row) {
        if (!row) return false;
        m_TxtSkillName->SetText(row->GetName());
        m_TxtSkillDetail->SetText(row->GetDesc());
        return true;
    };
    const int id = slot.slotParam;
    if (slot.slotType == SkillSlotType::SKILL) {
        if (describe(RowOf<ResSkillDisplayDescExport>(id)))
            UISpriteUtils::SetSkillIconSprite(m_ImgSkillIcon, id);
    } else if (describe(RowOf<ResBuffDisplayDescExport>(id))) {
        UISpriteUtils::SetBuffIconSprite(m_ImgSkillIcon, id);
    }
}

// Without a hero nothing is given and the window stays open. The message is posted last, after the
// resume and the destruction have been requested.
void UIBattleSkillChooseItem::OnClickBtnSelect() {
    BattleActorExport* hero = Hero();
    if (!hero) return;
    if (m_SkillSlotParam.slotType == SkillSlotType::SKILL)
        hero->OnAddEquipSkill(m_SkillSlotParam.slotParam);
    else
        hero->OnAddBuffID(m_SkillSlotParam.slotParam);
    End();
    UIManager::PostMessage(UIMsgIDDef::UI_CLICK_LEVELUPSKILL_FINISHED);
}

// Only x of the start is replaced; the slide keeps the y set in its tween. The layout runs first
// because the conversion depends on where the box lies.
void UIBattleBossSkillChooseItem::SetTweenStartPositionX() {
    auto* slide = Owner()->GetInChildren<engine::TweenPosition>(true);
    if (!slide) return;
    engine::LayoutQueue::Run();
    const engine::Vec2 screen(static_cast<float>(engine::Screen::Width() / 2),
                              static_cast<float>(engine::Screen::Height() / 2));
    const auto middle = Box()->ScreenToLocal(screen, UIManager::Instance()->GetCamera());
    if (middle) slide->from.x = middle->x;
}

void UIBattleBossSkillChooseItem::SkipToTweenAnimationEnd() {
    for (engine::Tween* tween : Owner()->GetAllInChildren<engine::Tween>(true)) {
        // Sampling at 1 puts the tween at its end; switching it off then keeps it from moving on.
        tween->Sample(1, true);
        tween->SetOn(false);
    }
}

// --- the window ---

void UIBattleSkillChoose::Bind(UIBinder& ui) {
    ui(m_GoFreshSkill, "m_GoFreshSkill");
    ui(m_BtnFresh, "m_GoFreshSkill/m_BtnFresh", &UIBattleSkillChoose::OnClickBtnFresh);
    ui(m_TxtLeftFreshNum, "m_GoFreshSkill/m_BtnFresh/m_TxtLeftFreshNum");
    ui(m_TransBossRewardNode, "m_TransBossRewardNode");
    ui(m_TransChooseSkillNode, "m_TransChooseSkillNode");
    ui(m_BtnBossRewardClose, "m_BtnBossRewardClose",
       &UIBattleSkillChoose::OnClickBtnBossRewardClose);
    ui(m_openBossAwardAni1, "m_BtnBossRewardClose/egg_back");
    ui(m_openBossAwardAni2, "m_BtnBossRewardClose/Ani_egg");
}

void UIBattleSkillChoose::Created() {
    m_openBossAwardAni2->onComplete.Add(
        [this](const std::string&) { animationState = AnimationState::PlayFinished; });
}

void UIBattleSkillChoose::OnOpen() {
    const auto* data = Param<SkillChooseData>();
    // Leaves before the pause is requested, since this path does not reach End, which would lift
    // it.
    if (!data) return Close();
    animationState = AnimationState::PlayRunning;
    GameSpeedManager::Instance().Pause(kRequester);
    RefreshUI(*data);
    EngineUtils::SetParticleImpactOnScaleTime(Owner(), false, true);
    if (data->bBossReward)
        AudioMgr::Ins()->PlayAudio(AudioPath::GoldEggAudio, AudioMgr::AudioType::AUDIO_EFFECT);
}

void UIBattleSkillChoose::RefreshUI(const SkillChooseData& data) {
    const BattleActorExport* hero = Hero();
    // A missing hero counts as no refreshes left, which hides the button.
    const int refreshCount = hero ? hero->GetSkillChooseRefreshNum() : 0;
    m_TxtLeftFreshNum->SetText(std::to_string(refreshCount));
    EngineUtils::SetActive(m_TransBossRewardNode, data.bBossReward);
    EngineUtils::SetActive(m_BtnBossRewardClose, data.bBossReward);
    EngineUtils::SetActive(m_TransChooseSkillNode, !data.bBossReward);
    EngineUtils::SetActive(m_GoFreshSkill, !data.bBossReward && refreshCount > 0);
    if (!data.bBossReward)
        return ShowEntries(m_TransChooseSkillNode, nullptr, m_ChooseSkillItemList,
                           data.skillSlotParams,
                           [](auto& item, const SkillSlotParam& slot) { item.RefreshUI(slot); });
    ShowEntries(m_TransBossRewardNode, nullptr, m_BossRewardItemList, data.skillSlotParams,
                [](auto& item, const SkillSlotParam& slot) {
                    // The content goes in first, because the next call runs the layout and
                    // measures from it.
                    item.RefreshUI(slot);
                    item.SetTweenStartPositionX();
                });
}

void UIBattleSkillChoose::OnClickBtnFresh() {
    BattleActorExport* hero = Hero();
    if (hero && hero->GetSkillChooseRefreshNum() > 0) hero->RefreshSkillChoose();
}

// Real time is used because the game is paused. A tap stores its time and is compared with the one
// before: taps at 10.0 and 10.2 s are 0.2 s apart and skip the opening, taps at 10.0 and 10.4 s do
// not. The next tap after a skip closes the window.
void UIBattleSkillChoose::OnClickBtnBossRewardClose() {
    constexpr double kDoubleClick = 0.3;
    if (animationState == AnimationState::PlayFinished) return End();
    const double now = engine::Clock::RealTime();
    if (now - std::exchange(m_lastClickTime, now) < kDoubleClick) SkipOpening();
}

// Ten seconds carry the egg and the particles past the end of anything shorter. The state is set
// here directly, so closing does not depend on onComplete being called.
void UIBattleSkillChoose::SkipOpening() {
    constexpr float kLongEnough = 10;
    m_openBossAwardAni1->speed = 0;
    m_openBossAwardAni2->Advance(kLongEnough);
    for (engine::ParticleSystem* particles :
         Owner()->GetAllInChildren<engine::ParticleSystem>(true))
        particles->Simulate(kLongEnough, true, true);
    for (const auto& item : m_BossRewardItemList) item->SkipToTweenAnimationEnd();
    animationState = AnimationState::PlayFinished;
}
