/*
 * Sells offers for the hero's gold while the game is paused. OnOpen takes the slots from the
 * window's parameter and hands one to each card, which draws it and passes purchases and locks to
 * the hero. A refresh sets m_bOpRefresh and asks the hero for new offers; OnOpen reads that flag
 * to flip the cards instead of revealing them one by one. During a flip a card already holds the
 * new slot but still shows the old one, so m_ShowsOldOffer blocks its taps and redraws. Gold
 * changes arrive as a message and go on to the active cards.
 */
#include "ui/battle/UIBattleShop.h"

#include <algorithm>

#include "audio/AudioMgr.h"
#include "audio/AudioPath.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleSpawnExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "display/effects/MovePathEffect.h"
#include "display/scene/GameSpeedManager.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/RectTransform.h"
#include "engine/objects/Object.h"
#include "engine_core/Settings.h"
#include "foundation/Text.h"
#include "session/UIMainContext.h"
#include "tables/battle/BattleShop.h"
#include "texts/Battle.h"
#include "ui/battle/Hero.h"
#include "ui/battle/UIBattleItemTips.h"
#include "ui/battle/UIBattleShopTips.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Battle.h"
#include "ui_framework/messages/UIBattleShopData.h"
#include "ui_framework/messages/UICommonFloatingInfo.h"

using engine::Settings;
using MobaResDBMeta::BattleShopGoodsType;

namespace {

constexpr engine::Colour kTooExpensive{1, 0.48f, 0.38f, 1};

// Without a hero the gold counts as 0, so any price above 0 is shown as too expensive.
int CurrentGold() {
    const BattleActorExport* hero = Hero();
    return hero ? hero->GetBattleTeamExport()->GetGold() : 0;
}

// Sets the colour in both cases, so a text that was red turns white again once the gold suffices.
// With 50 gold a cost of 50 is white and 51 is red.
void ShowCost(engine::Text& text, int cost) {
    text.SetText(std::to_string(cost));
    text.SetColour(CurrentGold() < cost ? kTooExpensive : engine::kWhite);
}

// Settings for hints that are shown once to each account.
std::string LockSetting() {
    return UIMainContext::AccountID + "is_show_shuaxin_detail";
}
std::string StatisticsSetting() {
    return UIMainContext::AccountID + "is_show_TongjiTips";
}

// Holds a single pose of a clip: `at` is the share of its length, 0 for the start and 1 for the
// end. The speed stays 0 until Run.
void Freeze(engine::Animator* animator, std::string_view state, float at) {
    if (!animator) return;
    animator->Play(state, 0, at);
    animator->speed = 0;
}

// The speed must be restored, as an earlier Freeze on the same animator left it at 0 and the clip
// would stand still.
void Run(engine::Animator* animator, std::string_view state) {
    if (!animator) return;
    animator->speed = 1;
    animator->Play(state);
}

// kIn plays on the card's own animator, kFlip on m_AniRefresh and kStamp on m_AniBuy.
constexpr const char *kIn = "Ani_BattleShop_ItemIn", *kFlip = "Ani_BattleShop_Itemshuaxing2",
                     *kStamp = "Ani_renwu_yiwancheng";

}  // namespace

// --- an offer ---

void UIBattleShopItemWidget::Bind(UIBinder& ui) {
    ui(m_AniRefresh, "m_AniRefresh");
    ui(m_ImgItemBg, "m_AniRefresh/m_ImgItemBg");
    ui(m_AniBuy, "m_AniRefresh/m_AniBuy");
    // The buy button and both lock icons lie below this object, so hiding it after a purchase
    // removes them together.
    ui(m_TransBuy, "m_AniRefresh/m_AniBuy/m_TransBuy");
    ui(m_ImgLockIcon, "m_AniRefresh/m_AniBuy/m_TransBuy/m_ImgLockIcon");
    // The button is a child of the icon it reverses: while the closed lock is visible, only
    // unlocking can be tapped.
    ui(m_BtnUnLock, "m_AniRefresh/m_AniBuy/m_TransBuy/m_ImgLockIcon/m_BtnUnLock",
       &UIBattleShopItemWidget::OnClickBtnUnLock);
    ui(m_ImgUnLockIcon, "m_AniRefresh/m_AniBuy/m_TransBuy/m_ImgUnLockIcon");
    ui(m_BtnLock, "m_AniRefresh/m_AniBuy/m_TransBuy/m_ImgUnLockIcon/m_BtnLock",
       &UIBattleShopItemWidget::OnClickBtnLock);
    ui(m_BtnBuy, "m_AniRefresh/m_AniBuy/m_TransBuy/m_BtnBuy",
       &UIBattleShopItemWidget::OnClickBtnBuy);
    ui(m_ImgCostIcon, "m_AniRefresh/m_AniBuy/m_TransBuy/m_BtnBuy/gr/icon/m_ImgCostIcon");
    ui(m_TxtCost, "m_AniRefresh/m_AniBuy/m_TransBuy/m_BtnBuy/gr/m_TxtCost");
    ui(m_TransHasBuy, "m_AniRefresh/m_AniBuy/m_TransHasBuy");
    ui(m_TransNewSkill, "m_AniRefresh/gr_biaoqian/m_TransNewSkill");
    ui(m_ImgLabel1, "m_AniRefresh/gr_biaoqian/m_ImgLabel1");
    ui(m_TxtLabel1, "m_AniRefresh/gr_biaoqian/m_ImgLabel1/m_TxtLabel1");
    ui(m_ImgLabel2, "m_AniRefresh/gr_biaoqian/m_ImgLabel2");
    ui(m_TxtLabel2, "m_AniRefresh/gr_biaoqian/m_ImgLabel2/m_TxtLabel2");
    ui(m_ImgGoodBack, "m_AniRefresh/jineng/m_ImgGoodBack");
    ui(m_ImgItemIcon, "m_AniRefresh/jineng/m_ImgItemIcon");
    ui(m_TxtName, "m_AniRefresh/shuoming/m_TxtName");
    ui(m_TxtDesc, "m_AniRefresh/shuoming/m_TxtDesc");
}

// Stores the new slot at once, but leaves the drawing to RefreshByData, which runs either from the
// flip's event or directly from here.
void UIBattleShopItemWidget::RefreshUI(const SkillSlotParam& skillSlotParam, bool bOpRefresh,
                                       int idx, UIBattleShop* uIBattleShop) {
    m_SkillSlotParam = skillSlotParam;
    m_Idx = idx;
    m_UIBattleShop = uIBattleShop;
    auto* flip = m_AniRefresh->Owner()->Get<AnimationEventCallback>();
    // An inactive card, such as one whose last slot was empty, is drawn directly: its clip would
    // not run, the event would not come, and the flag would keep blocking taps.
    m_ShowsOldOffer = bOpRefresh && flip && Owner()->IsActive();
    if (m_ShowsOldOffer) {
        // Set before the clip starts, so that its event finds the callback.
        flip->aniCallBack =
            engine::Callback<void()>::Of<&UIBattleShopItemWidget::RefreshByData>(this);
        Run(m_AniRefresh, kFlip);
    } else {
        // Puts the card in the pose that the flip ends with, then draws it without waiting.
        Freeze(m_AniRefresh, kFlip, 1);
        RefreshByData();
    }
    // A refresh does not restart the reveal, so OnRevealed will not play the entry clip. Its last
    // pose keeps the card in place.
    if (bOpRefresh) Freeze(Owner()->Get<engine::Animator>(), kIn, 1);
}

// Plays the entry clip with the other two animators held still, the flip at its end and the stamp
// at its start. A card without an offer is hidden instead.
void UIBattleShopItemWidget::OnRevealed() {
    if (!m_SkillSlotParam.shopDescExport) return EngineUtils::SetActiveFalse(Owner());
    Run(Owner()->Get<engine::Animator>(), kIn);
    Freeze(m_AniRefresh, kFlip, 1);
    Freeze(m_AniBuy, kStamp, 0);
    OnBattleGoldChange();
}

void UIBattleShopItemWidget::RefreshByData() {
    // Cleared first, as OnBattleGoldChange below returns early while it is set and would leave the
    // old price on the card.
    m_ShowsOldOffer = false;
    const BattleShopDescExport* row = m_SkillSlotParam.shopDescExport;
    EngineUtils::SetActive(Owner(), row != nullptr);
    if (!row) return;
    // The card is reused, so the stamp is rewound here, and the swap of m_TransBuy and
    // m_TransHasBuy made by a purchase is undone below.
    Freeze(m_AniBuy, kStamp, 0);
    m_TxtName->SetText(row->GetName());
    m_TxtDesc->SetText(UIBattleItemTips::DescriptionOf(*row));
    EngineUtils::SetActive(m_TransBuy, true);
    EngineUtils::SetActiveFalse(m_TransHasBuy);
    EngineUtils::SetActive(m_TransNewSkill,
                           row->iItemType() == BattleShopGoodsType::BATTLE_SHOP_ITEM_SKILL);
    UISpriteUtils::SetBattleShopSkillSprite(m_ImgItemIcon, row->iItemID());
    UISpriteUtils::SetBattleShopItemQualitySprite(m_ImgGoodBack, row->iQuality());
    UISpriteUtils::SetBattleShopItemBgQualitySprite(m_ImgItemBg, row->iQuality());
    SetLabel(0, m_ImgLabel1, m_TxtLabel1);
    SetLabel(1, m_ImgLabel2, m_TxtLabel2);
    OnBattleGoldChange();
    EngineUtils::SetActive(m_BtnBuy->Owner(), !m_SkillSlotParam.bHasBuyed);
}

// Needs a slot with an offer; RefreshByData has checked that. A missing label or one without text
// hides the image, and the text with it, as it is a child of the image.
void UIBattleShopItemWidget::SetLabel(int index, engine::Image* image, engine::Text* text) {
    const auto* label = m_SkillSlotParam.shopDescExport->GetGoodsLabels(index);
    const bool hasText = label && !label->GetDes().empty();
    EngineUtils::SetActive(image, hasText);
    if (!hasText) return;
    UISpriteUtils::SetSprite(image, label->GetIconBgPath());
    EngineUtils::SetText(text, label->GetDes());
}

// Redraws the price and the lock icons; the lock buttons change only the hero's state and leave
// the icons to this method. It does nothing during a flip, when the price of the new offer would
// appear on the old card. An open offer shows exactly one of the two icons, a bought one neither.
void UIBattleShopItemWidget::OnBattleGoldChange() {
    const BattleActorExport* hero = Hero();
    if (!hero || !m_SkillSlotParam.shopDescExport || m_ShowsOldOffer) return;
    ShowCost(*m_TxtCost, hero->GetGoldsCost(m_SkillSlotParam.shopDescExport->iPrice()));
    const bool isOpen = !m_SkillSlotParam.bHasBuyed;
    EngineUtils::SetActive(m_ImgLockIcon, isOpen && IsLock());
    EngineUtils::SetActive(m_ImgUnLockIcon, isOpen && !IsLock());
}

// An empty slot counts as locked so that it cannot keep OnClickBtnRefresh going: with two locked
// offers and two empty slots there is nothing to replace, and the refresh is refused.
bool UIBattleShopItemWidget::IsLock() const {
    const BattleActorExport* hero = Hero();
    const BattleShopDescExport* row = m_SkillSlotParam.shopDescExport;
    return !row || (hero && hero->IsLock(row->iItemID()));
}

// Ignored during a flip, because the slot is already the new offer and the player would buy
// something not yet visible.
void UIBattleShopItemWidget::OnClickBtnBuy() {
    BattleActorExport* hero = Hero();
    const BattleShopDescExport* row = m_SkillSlotParam.shopDescExport;
    if (!hero || !row || m_ShowsOldOffer) return;
    // Tested before the gold, so that a bought offer gives this message even when the gold left is
    // below its price.
    if (m_SkillSlotParam.bHasBuyed) return UICommonTips::Show(Texts::IsBought);
    if (CurrentGold() < hero->GetGoldsCost(row->iPrice()))
        return UICommonTips::Show(Texts::NotEnoughBattleGold);

    EngineUtils::SetActive(m_TransHasBuy, true);
    EngineUtils::SetActiveFalse(m_TransBuy);
    Run(m_AniBuy, kStamp);
    // Marked before the hero is told, so the slot passed on already counts as bought, and a gold
    // change arriving during that call hides both lock icons.
    m_SkillSlotParam.bHasBuyed = true;
    EngineUtils::SetActiveFalse(m_BtnBuy->Owner());
    hero->SelectSkillFinish(m_SkillSlotParam);
    // Releases a lock on the bought item. IsLock would otherwise still count this card as kept
    // when the player asks for a refresh.
    hero->LockGoods(row->iItemID(), false);
    UIBattleShopTips::OnShow({.shopDesc = row});
    // Anything that is not an item takes the skill variant of the floating icon, including types
    // that are neither.
    const bool isItem = row->iItemType() == BattleShopGoodsType::BATTLE_SHOP_ITEM_ITEM;
    UIManager::PostMessage(
        UIMsgIDDef::ON_BATTLE_BUY_SHOP_ITEM_FLOATING,
        UCommonFloatingInfo{.startPos = m_ImgItemIcon->Owner()->Position(),
                            .endPos = {},
                            .count = 1,
                            .itemType = isItem ? UICommonFloatingType::BattleShopProp
                                               : UICommonFloatingType::BattleShopSkill,
                            .shopDescExport = row,
                            .idx = m_Idx});
}

// The setting keeps the hint away in later openings, while ItemLock hides the one on screen now.
void UIBattleShopItemWidget::OnClickBtnLock() {
    if (!Hero() || !m_SkillSlotParam.shopDescExport || m_ShowsOldOffer) return;
    Settings::SetInt(LockSetting(), 1);
    Hero()->LockGoods(m_SkillSlotParam.shopDescExport->iItemID(), true);
    m_UIBattleShop->ItemLock();
}

void UIBattleShopItemWidget::OnClickBtnUnLock() {
    if (Hero() && m_SkillSlotParam.shopDescExport && !m_ShowsOldOffer)
        Hero()->LockGoods(m_SkillSlotParam.shopDescExport->iItemID(), false);
}

// --- the shop ---

void UIBattleShop::Bind(UIBinder& ui) {
    ui(m_TxtGold, "chuangkou/m_AniTop/ziyuan/gr/m_TxtGold");
    ui(m_TransRatesReward, "chuangkou/m_AniTop/ziyuan/m_TransRatesReward");
    ui(m_TxtRatesReward, "chuangkou/m_AniTop/ziyuan/m_TransRatesReward/m_TxtRatesReward");
    ui(m_TransWaveReward, "chuangkou/m_AniTop/ziyuan/m_TransWaveReward");
    ui(m_TxtWaveReward, "chuangkou/m_AniTop/ziyuan/m_TransWaveReward/m_TxtWaveReward");
    ui(m_TransItemParent, "chuangkou/m_TransItemParent");
    // The template is itself a child of the row, which is why the indices in OnReturnBackEnd are
    // shifted by one.
    ui(m_ItemTemplate, "chuangkou/m_TransItemParent/UIBattleShopItemWidget");
    ui(m_BtnRefresh, "chuangkou/m_BtnRefresh", &UIBattleShop::OnClickBtnRefresh);
    ui(m_ImgCostIcon, "chuangkou/m_BtnRefresh/gr/icon/m_ImgCostIcon");
    ui(m_TxtRefreshCount, "chuangkou/m_BtnRefresh/gr/m_TxtRefreshCount");
    ui(m_BtnBattle, "chuangkou/m_BtnBattle", &UIBattleShop::OnClickBtnBattle);
    ui(m_BtnFreeRefresh, "chuangkou/m_BtnFreeRefresh", &UIBattleShop::OnClickBtnFreeRefresh);
    ui(m_BtnStatistics, "chuangkou/m_BtnStatistics", &UIBattleShop::OnClickBtnStatistics);
    ui(m_TransLockTips, "chuangkou/m_TransLockTips");
    ui(m_TxtLockTips, "chuangkou/m_TransLockTips/m_TxtLockTips");
    // Shares the handler of m_BtnBattle, so closing the shop also finishes the purchases and
    // resumes the game.
    ui(m_BtnClose, "chuangkou/m_BtnClose", &UIBattleShop::OnClickBtnBattle);
    ui(m_TransTongjiTips, "chuangkou/m_TransTongjiTips");
}

void UIBattleShop::Created() {
    EngineUtils::SetActiveFalse(m_ItemTemplate);
    CreateWidgetWithRoot(m_TransItemParent, m_ItemTemplate, kOffers, m_ShopItemList);
    RegisterMessage(UIMsgIDDef::ON_BATTLE_GOLD_CHANGE, &UIBattleShop::OnBattleGoldChange);
    m_TweenVisible = m_TransItemParent->Get<TweenVisible>();
    m_TweenVisible->visbleCb =
        TweenVisible::TweenVisibleAction::Of<&UIBattleShop::OnReturnBackEnd>(this);
    // An earlier call returned at once because m_TransItemParent was not bound, so the first
    // fitting happens here.
    RectChanged();
}

void UIBattleShop::RectChanged() {
    if (!m_TransItemParent) return;  // not created yet
    // The gold keeps its size, as it covers that of the battle.
    for (engine::Object* part : m_TransItemParent->Parent()->Children())
        if (part->Name() != "m_AniTop") FitAboveTheWall(*part);
}

// Scales a part by the share of kHeight that fits into 74% of the canvas height, but never
// enlarges it. A height of 1000 gives 740 / 1000 = 0.74; from about 1352 upwards the scale is 1.
// The part must lie below a canvas and have a scale other than 0.
void UIBattleShop::FitAboveTheWall(engine::Object& part) {
    constexpr float kHeight = 1000;      // units of the canvas
    constexpr float kTopOfWall = 0.74f;  // share of the screen
    const float screen = part.GetInParents<engine::Canvas>()->RootCanvas()->Box()->Size().y;
    const float scale = std::min(1.0f, screen * kTopOfWall / kHeight);
    // Relative to the present scale, so repeated calls do not add up. From scale 1 and y 400, a
    // scale of 0.74 moves the part to 296; the same call again gives a change of 1 and leaves it
    // there. It must be read before the new scale is set.
    const float change = scale / part.LocalScale().x;
    part.SetLocalScale({scale, scale, 1});
    part.Box()->SetAnchoredPosition(part.Box()->AnchoredPosition() * change);
}

// Runs for a first opening and again for refreshed offers. m_bOpRefresh tells them apart: a
// refresh skips the sound, the reveal, the earnings and the lock hint.
void UIBattleShop::OnOpen() {
    constexpr int kLearningWaves = 3, kLearningStages = 5;
    GameSpeedManager::Instance().Pause(GameSpeedCtlType::UIBattleShop);
    if (!m_bOpRefresh)
        AudioMgr::Ins()->PlayAudio(AudioPath::OpenBattleShop, AudioMgr::AudioType::AUDIO_EFFECT);
    if (const auto* data = Param<UIBattleShopData>()) {
        const auto& offers = data->skillSlotParams;
        // Goes by cards, not by offers. With three offers the fourth card gets an empty slot and
        // hides; offers beyond the last card are not shown.
        for (size_t i = 0; i < m_ShopItemList.size(); ++i)
            m_ShopItemList[i]->RefreshUI(i < offers.size() ? offers[i] : SkillSlotParam(),
                                         m_bOpRefresh, static_cast<int>(i), this);
    }
    // Restarts the reveal once the cards have their slots, as OnRevealed reads them.
    if (!m_bOpRefresh) m_TweenVisible->Reset();
    const BattleExport* battle = BattleExport::GetInstance();
    const BattleSpawnExport* spawns = battle ? battle->GetBattleSpawnExport() : nullptr;
    const BattleActorExport* hero = Hero();
    if (!spawns || !hero) return;

    // Purchases increase the gold of later waves, not of the wave that was just paid.
    if (!m_bOpRefresh) ShowEarnings(*spawns, *hero);
    // Shown up to wave 3 of stages 1 to 5, until the player has locked an offer once.
    EngineUtils::SetActive(m_TransLockTips, Settings::GetInt(LockSetting()) <= 0 &&
                                                spawns->GetLevel() <= kLearningWaves &&
                                                battle->GetBattleLevelID() <= kLearningStages &&
                                                !m_bOpRefresh);
    EngineUtils::SetActive(m_TransTongjiTips, Settings::GetInt(StatisticsSetting()) != 1);
    // Cleared only now, as the steps above still read it.
    m_bOpRefresh = false;
    OnBattleGoldChange();
}

// Interest and wave reward get the team's bonus separately, and a part that comes to 0 is hidden.
void UIBattleShop::ShowEarnings(const BattleSpawnExport& spawns, const BattleActorExport& hero) {
    // Nothing is earned before the first wave is over.
    const bool hasEarned = spawns.GetLevel() > 0;
    const BattleTeamExport& team = *hero.GetBattleTeamExport();
    const int interest = hasEarned ? team.GetGoldWithBonus(InterestOf(hero)) : 0;
    const int wave = hasEarned ? team.GetGoldWithBonus(spawns.GetWaveRewardGold()) : 0;
    EngineUtils::SetActive(m_TransRatesReward, interest > 0);
    EngineUtils::SetActive(m_TransWaveReward, wave > 0);
    const UIManager& ui = *UIManager::Instance();
    m_TxtRatesReward->SetText(ui.GetLanguageByKey(Texts::InterestEarned, interest));
    m_TxtWaveReward->SetText(ui.GetLanguageByKey(Texts::WaveEarned, wave));
}

/// Child 0 of the row is the template, so the first offer has index 1.
void UIBattleShop::OnReturnBackEnd(int index) {
    // Index 1 is card 0 and index 4 is card 3. Index 0 must not arrive, as 0 - 1 becomes a huge
    // number when cast to size_t.
    m_ShopItemList[static_cast<size_t>(index - 1)]->OnRevealed();
}

// Dropping the flag keeps a refresh that was still pending from making the next opening look like
// a refresh.
void UIBattleShop::Disabled() {
    m_bOpRefresh = false;
    UIManager::PostMessage(UIMsgIDDef::UI_CLICK_LEVELUPSKILL_FINISHED);
}

void UIBattleShop::ItemLock() {
    EngineUtils::SetActiveFalse(m_TransLockTips);
}

void UIBattleShop::OnBattleGoldChange() {
    const BattleActorExport* hero = Hero();
    if (!hero) return;
    for (const auto& offer : m_ShopItemList)
        if (offer->Owner()->IsActive()) offer->OnBattleGoldChange();
    m_TxtGold->SetText(std::to_string(CurrentGold()));
    // Free refreshes are used up first: just one of the two buttons is visible. The price is kept
    // current on the hidden one too.
    const bool isFree = hero->GetSkillChooseRefreshNum() > 0;
    EngineUtils::SetActive(m_BtnFreeRefresh->Owner(), isFree);
    EngineUtils::SetActive(m_BtnRefresh->Owner(), !isFree);
    ShowCost(*m_TxtRefreshCount, hero->GetRefreshCost());
}

// The paid way checks gold and locks, then continues as the free one. No gold is deducted in this
// method.
void UIBattleShop::OnClickBtnRefresh() {
    BattleActorExport* hero = Hero();
    if (!hero) return;
    if (CurrentGold() < hero->GetRefreshCost())
        return UICommonTips::Show(Texts::NotEnoughBattleGold);
    if (std::ranges::all_of(m_ShopItemList, [](const auto& offer) { return offer->IsLock(); }))
        return UICommonTips::Show(Texts::AllIsLocked);
    OnClickBtnFreeRefresh();
}

void UIBattleShop::OnClickBtnFreeRefresh() {
    BattleActorExport* hero = Hero();
    if (!hero) return;
    // Set before the hero is asked, so that OnOpen sees it even if the new offers arrive within
    // the call.
    m_bOpRefresh = true;
    hero->RefreshSkillChoose();
}

// Closes and resumes even without a hero, or the game would stay paused. Resume must name the same
// type as the Pause in OnOpen.
void UIBattleShop::OnClickBtnBattle() {
    if (BattleActorExport* hero = Hero()) hero->BuyFinish();
    Close();
    GameSpeedManager::Instance().Resume(GameSpeedCtlType::UIBattleShop);
}

void UIBattleShop::OnClickBtnStatistics() {
    Settings::SetInt(StatisticsSetting(), 1);
    EngineUtils::SetActiveFalse(m_TransTongjiTips);
    UIManager::Instance()->ShowWindow("UIBattleShopStatistics");
}
