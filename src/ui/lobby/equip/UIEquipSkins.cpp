/*
 * Lists a hero's skins, shows the selected one and sells its next level or star. A selection
 * travels as the message UI_SELECT_HERO_SKIN, posted by a tapped cell and by OnInitSkinData, while
 * OnSelect stores the id and redraws the list and its buttons. SkinDataMgr holds the skins; the
 * widgets keep little more than an id and look the rest up at each redraw. The two upgrade windows
 * share one base class, which draws a Step that the derived class fills, and they redraw when a
 * message reports a change.
 */
#include "ui/lobby/equip/UIEquipSkins.h"

#include <algorithm>

#include "audio/AudioMgr.h"
#include "foundation/LogUtils.h"
#include "player/BagDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/RowOf.h"
#include "tables/battle/Attributes.h"
#include "texts/Castle.h"
#include "texts/Equipment.h"
#include "texts/General.h"
#include "texts/Growth.h"
#include "ui/lobby/equip/EquipTexts.h"
#include "ui/lobby/equip/Equipment.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Equipment.h"
#include "ui_framework/messages/Items.h"
#include "ui_framework/texts/TextOf.h"

using MobaResDBMeta::ResAttrType;
using LevelRow = SkinDataMgr::LevelRow;
using StarRow = ResSystemHeroSkinUpStarLvDescExport;

namespace {

SkinDataMgr& Coats() {
    return *PlayerDataMgr::GetDataMgr<SkinDataMgr>();
}

/// Returns the skins for the list, unlocked ones first.
std::vector<SkinDataMgr::Skin> ListedCoats() {
    std::vector<SkinDataMgr::Skin> coats;
    Coats().GetHeroSkinDatas(UIMainContext::heroResId, false, coats);
    // clang 14 cannot compile std::ranges::stable_partition().
    std::stable_partition(coats.begin(), coats.end(),
                          [](const auto& coat) { return coat->bUnLock; });
    return coats;
}

// Level rows are keyed by the skin's type, so skins of one type share gains and prices. Star rows
// below are keyed by the skin itself. Callers must expect null from both: a missing row for the
// next level or star is how the upgrade windows find out that there is no further step.
const LevelRow* LevelRowOf(const SkinDataMgr::SkinData& skin, int level) {
    return RowOf<LevelRow>(static_cast<int>(skin.skinType), level);
}
const StarRow* StarRowOf(int skinID, int star) {
    return RowOf<StarRow>(skinID, star);
}

/// Such as "Attack +4".
std::string GainOf(const LevelRow& row) {
    // Only the first attribute of the row is read.
    const SkinAttrExport& attr = *row.GetSkinAttrs(0);
    const auto type = ResAttrType{attr.chAttrType()};
    // Type 0 means that the row grants no attribute, so there is no name or value to put into the
    // gain text.
    if (!attr.chAttrType()) return TextOf(Texts::NoStarYet);
    return UIManager::Instance()->GetLanguageByKey(Texts::AttributeGain, EquipTexts::NameOf(type),
                                                   EquipTexts::ValueOf(type, attr.iAttrParam()));
}

/// Shows `maxCount` stars and lights `litCount` of them.
void ShowStars(const std::array<engine::Ref<engine::Image>, 5>& stars, int litCount, int maxCount) {
    // With litCount 2 and maxCount 4, images 0 and 1 are yellow, 2 and 3 are dark, and 4 is
    // hidden.
    for (int i = 0; i < std::ssize(stars); ++i) {
        EngineUtils::SetActive(stars[i], i < maxCount);
        // An element of the array can be unset, and SetColour needs an image.
        if (stars[i])
            stars[i]->SetColour(i < litCount ? engine::Colour{1, 0.85f, 0.35f, 1}
                                             : engine::Colour{0.1f, 0.2f, 0.28f, 1});
    }
}

}  // namespace

// --- the list ---

void UIEquipableSkinWidget::Bind(UIBinder& ui) {
    ui(m_InfinitySkinItemContent, "Scroll View/Viewport/m_InfinitySkinItemContent");
    ui(m_GoCell, "Scroll View/Viewport/m_InfinitySkinItemContent/UIEquipMainSkinItemWidget");
    ui(m_Btn1, "gr_bt/m_Btn1", &UIEquipableSkinWidget::OnClickWear);
    ui(m_TxtEquipSkinText, "gr_bt/m_Btn1/m_TxtEquipSkinText");
    ui(m_Btn2, "gr_bt/m_Btn2", &UIEquipableSkinWidget::OnClickStar);
    ui(m_TxtUpStarBtnText, "gr_bt/m_Btn2/m_TxtUpStarBtnText");
    ui(m_TransUpStarRedPointParent, "gr_bt/m_Btn2/m_TransUpStarRedPointParent");
    ui(m_Btn3, "gr_bt/m_Btn3", &UIEquipableSkinWidget::OnClickLevel);
    ui(m_TransUpLvRedPointParent, "gr_bt/m_Btn3/m_TransUpLvRedPointParent");
}

void UIEquipableSkinWidget::OnInitSkinData() {
    const std::vector<SkinDataMgr::Skin> coats = ListedCoats();
    const auto worn = Coats().GetUsingHeroSkinData(CurrentSet());
    // The default skin is not in the list, so wearing it counts as wearing none here.
    const bool wearsCustomSkin = worn && !worn->bDefaultSkin;
    // A worn custom skin wins. Otherwise the front of the list is taken, which is an unlocked skin
    // if there is one, because ListedCoats puts those first. An empty list gives 0.
    m_CurSelectSkinID = wearsCustomSkin ? worn->skinID : coats.empty() ? 0 : coats.front()->skinID;
    // This method draws nothing itself. The id is stored before the message goes out, so
    // GetCurSelectSkinID already returns the new one to whoever handles it.
    UIManager::PostMessage(UIMsgIDDef::UI_SELECT_HERO_SKIN, m_CurSelectSkinID);
}

void UIEquipableSkinWidget::OnSelect(int skinId) {
    m_CurSelectSkinID = skinId;
    OnInitSkinView();
}

// Rebuilds the cells and the buttons from the current data of SkinDataMgr, so it can be called
// after any change. It reads m_CurSelectSkinID, which therefore has to be set first.
void UIEquipableSkinWidget::OnInitSkinView() {
    ShowEntries(m_InfinitySkinItemContent, m_GoCell, m_Cells, ListedCoats(),
                [this](UIEquipMainSkinItemWidget& cell, const auto& coat) {
                    cell.OnShow(*coat, m_CurSelectSkinID);
                });
    const auto chosen = Coats().GetSkinData(m_CurSelectSkinID);
    const bool isUnlocked = chosen && chosen->bUnLock;
    EngineUtils::SetActive(m_Btn1, isUnlocked);
    // The star button stays for a locked skin, because it is also the way to unlock it. Wearing
    // and levelling need an unlocked skin.
    EngineUtils::SetActive(m_Btn2, chosen != nullptr);
    EngineUtils::SetActive(m_Btn3, isUnlocked);
    // All three buttons are hidden at this point, so their texts and red points can stay as they
    // are.
    if (!chosen) return;
    // Grey is only a look: the click handlers test for the last star or level again and answer
    // with a tip.
    EngineUtils::SetGray(m_Btn2->Get<engine::Image>(), Coats().IsFullStarSkinData(chosen->skinID));
    EngineUtils::SetGray(m_Btn3->Get<engine::Image>(), Coats().IsFullLvSkinData(chosen->skinID));
    const bool isWorn = Coats().IsUsing(CurrentSet(), *chosen);
    m_TxtUpStarBtnText->SetText(TextOf(isUnlocked ? Texts::RaiseStar : Texts::UnlockCoat));
    m_TxtEquipSkinText->SetText(TextOf(isWorn ? Texts::TakeOff : Texts::PutOn));
    m_UpLvBtnRedPoint.CreateWidget(this, m_TransUpLvRedPointParent,
                                   Coats().IsCanUpLvHeroSkin(*chosen));
    m_UpStarBtnRedPoint.CreateWidget(this, m_TransUpStarRedPointParent,
                                     Coats().IsCanUpStarLvHeroSkin(*chosen));
}

/// Taking off a skin puts on the default one.
void UIEquipableSkinWidget::OnClickWear() {
    const auto chosen = Coats().GetSkinData(m_CurSelectSkinID);
    if (!chosen || !chosen->bUnLock) return UICommonTips::Show(Texts::CoatIsLocked);
    // This only sends a request and changes nothing on screen. The button keeps its text until
    // OnInitSkinView runs again. For example, with skin 7 worn and selected the request carries
    // the default skin's id; with another skin worn it carries 7.
    Coats().OnC2sSkinEquipReq(CurrentSet(),
                              Coats().IsUsing(CurrentSet(), *chosen)
                                  ? Coats().GetDefeaultSkinID(UIMainContext::heroResId)
                                  : m_CurSelectSkinID);
}

// There is no test for a locked skin, because the window opened here also offers the unlocking, as
// the first star step.
void UIEquipableSkinWidget::OnClickStar() {
    if (Coats().IsFullStarSkinData(m_CurSelectSkinID))
        return UICommonTips::Show(Texts::CoatHasAllStars);
    UIManager::Instance()->ShowWindow("UIEquipShengxing", m_CurSelectSkinID);
}

void UIEquipableSkinWidget::OnClickLevel() {
    if (Coats().IsFullLvSkinData(m_CurSelectSkinID))
        return UICommonTips::Show(Texts::CoatIsAtItsHighest);
    UIManager::Instance()->ShowWindow("UIEquipShengji", m_CurSelectSkinID);
}

void UIEquipMainSkinItemWidget::Bind(UIBinder& ui) {
    ui(m_ImgIcon, "m_ImgIcon");
    ui(m_GoSelected, "m_GoSelected");
    ui(m_GoLV, "m_GoLV");
    ui(m_TxtLv, "m_GoLV/m_TxtLv");
    ui(m_GoLock, "m_GoLock");
    ui(m_GoUsing, "m_GoUsing");
    // The lambda reads m_SkinID at the time of the tap, so a cell that OnShow has filled with
    // another skin posts the new id.
    ui(m_BtnSkin, "m_BtnSkin",
       [this] { UIManager::PostMessage(UIMsgIDDef::UI_SELECT_HERO_SKIN, m_SkinID); });
    ui(m_TransRedParent, "m_TransRedParent");
    ui(m_StarArray, "m_StarArray");
}

void UIEquipMainSkinItemWidget::OnShow(const SkinDataMgr::SkinData& skinData, int selectSkinID) {
    m_SkinID = skinData.skinID;
    UISpriteUtils::SetSkinCardSprite(m_ImgIcon, m_SkinID);
    ShowStars(m_StarArray, skinData.curStarLv, skinData.maxStarLv);
    m_TxtLv->SetText(UIManager::Instance()->GetLanguageByKey(Texts::Level, skinData.curLv));
    // The level is shown for unlocked skins only; the stars above are drawn for locked ones too.
    EngineUtils::SetActive(m_GoLV, skinData.bUnLock);
    EngineUtils::SetActive(m_GoLock, !skinData.bUnLock);
    EngineUtils::SetActive(m_GoUsing, Coats().IsUsing(CurrentSet(), skinData));
    EngineUtils::SetActive(m_GoSelected, m_SkinID == selectSkinID);
    // One point stands for both upgrades. The two buttons of the selected skin have a point each
    // and tell which one is possible.
    m_RedPoint.CreateWidget(
        this, m_TransRedParent,
        Coats().IsCanUpLvHeroSkin(skinData) || Coats().IsCanUpStarLvHeroSkin(skinData));
}

// --- the selected skin ---

void UIEquipedSkinWidget::Bind(UIBinder& ui) {
    ui(m_TxtFight, "m_TxtFight");
    ui(m_TxtSkinLevel, "m_TxtSkinLevel");
    ui(m_TxtDesc, "m_TxtDesc");
    ui(m_TransModelRoot, "m_TransModelRoot");
    ui(m_TxtSkinName, "NAME/m_TxtSkinName");
    ui(m_SkinStarArray, "NAME/m_SkinStarArray");
}

/// A locked skin is shown as it will be when it is unlocked.
void UIEquipedSkinWidget::OnShow(int skinId) {
    const auto skin = Coats().GetSkinData(skinId);
    // On bad ids or missing rows the method returns early and the model is not loaded.
    if (!skin) return LogUtils::LogError("UIEquipedSkinWidget.skinData is invalid resID:", skinId);
    const auto* row = RowOf<ResSystemHeroSkinDescExport>(skinId);
    if (!row)
        return LogUtils::LogError("UIEquipedSkinWidget.skinBaseDesc is invalid resID:", skinId);
    // A locked skin uses the rows of level 1 and star 1, whatever its own values are. Its own star
    // may have no row yet, a case that UIEquipShengxing::Fill handles as well.
    const int level = skin->bUnLock ? skin->curLv : 1, star = skin->bUnLock ? skin->curStarLv : 1;
    const LevelRow* levelRow = LevelRowOf(*skin, level);
    if (!levelRow) return;
    m_TxtFight->SetText(GainOf(*levelRow));
    const StarRow* starRow = StarRowOf(skinId, star);
    if (!starRow)
        return LogUtils::LogError("UIEquipedSkinWidget.skinUpLvDesc is invalid curStarLv:", star);
    m_TxtDesc->SetText(starRow->GetSkinStarLvDesc());
    m_TxtSkinLevel->SetText(UIManager::Instance()->GetLanguageByKey(Texts::Level, level));
    m_TxtSkinName->SetText(row->GetName_CN());
    ShowStars(m_SkinStarArray, skin->curStarLv, skin->maxStarLv);
    m_Model.LoadShownHeroSkin(
        skinId,
        {.parent = m_TransModelRoot.Get(), .scale = 360, .sortOrder = 210, .fillsPage = true});
}

void UIEquipedSkinWidget::OnSelectHeroSkin(int skinId) {
    // std::exchange stores the new id and returns the old one. If both are equal the method ends,
    // so a repeated message for the same skin does not restart its sound.
    if (std::exchange(m_SelectSkinId, skinId) == skinId) return;
    // The old sound stops before the new row is looked at, so two never overlap, and a skin
    // without a sound path leaves silence.
    if (m_AudioPlayer) m_AudioPlayer->Stop();
    m_AudioPlayer = nullptr;
    const auto* row = RowOf<ResSystemHeroSkinDescExport>(skinId);
    if (row && !row->GetHightModeShowAudioPath().empty())
        m_AudioPlayer = AudioMgr::Ins()->PlayAudio(row->GetHightModeShowAudioPath(),
                                                   AudioMgr::AudioType::AUDIO_EFFECT);
}

void UIEquipedSkinWidget::Disabled() {
    // Forgetting the id lets the same skin play its sound again the next time it is selected.
    // Without this, OnSelectHeroSkin would take it for a repeated selection.
    m_SelectSkinId = 0;
    if (m_AudioPlayer) m_AudioPlayer->Stop();
    m_AudioPlayer = nullptr;
}

// --- its next level or star ---

void UIEquipSkinUpgrade::Bind(UIBinder& ui) {
    ui(m_BtnBack, "m_BtnBack", [this] { Close(); });
    ui(m_BtnQuit, "m_BtnQuit", [this] { Close(); });
    ui(m_TransModelRoot, "m_TransModelRoot");
    ui(m_Now.title, "shuxing/old/title");
    ui(m_Now.text, "shuxing/old/text");
    ui(m_Now.stars, "shuxing/old/stars");
    ui(m_Next.title, "shuxing/new/title");
    ui(m_Next.text, "shuxing/new/text");
    ui(m_Next.stars, "shuxing/new/stars");
    ui(m_UISystemItemResumeWidgets, "UISystemItemResumeWidgetArray");
    ui(m_TxtTitle, "ditu/top/text");
    ui(m_BtnReward, "m_BtnReward", &UIEquipSkinUpgrade::OnClickBtnReward);
    ui(m_TxtReward, "m_BtnReward/text");
}

// Runs at opening and again on the messages registered in Created, so it must cope with a skin
// that has just changed. After the last level or star Fill returns false and the window closes
// itself.
void UIEquipSkinUpgrade::OnShow() {
    const int* id = Param<int>();
    const auto skin = id ? Coats().GetSkinData(*id) : nullptr;
    Step step;
    // Close comes before any drawing, so a step that Fill could not complete is never shown.
    if (!skin || !Fill(*skin, step)) return Close();
    m_Model.LoadShownHeroSkin(*id,
                              {.parent = m_TransModelRoot.Get(), .scale = 280, .sortOrder = 310});
    m_TxtTitle->SetText(TextOf(step.name));
    m_TxtReward->SetText(TextOf(step.name));
    m_Now.title->SetText(step.nowTitle);
    m_Now.text->SetText(step.now);
    m_Next.title->SetText(step.nextTitle);
    m_Next.text->SetText(step.next);
    ShowStars(m_Now.stars, step.nowStars, skin->maxStarLv);
    ShowStars(m_Next.stars, step.nextStars, skin->maxStarLv);
    // Kept for OnClickBtnReward, which checks the bag against the prices of the latest redraw.
    m_Prices = step.prices;
    for (size_t i = 0; i < m_UISystemItemResumeWidgets.size(); ++i) {
        // The template has two price slots, and a redraw must also clear those no longer needed.
        // With one price, slot 0 shows it and slot 1 gets an empty Price.
        const Price price = i < m_Prices.size() ? m_Prices[i] : Price();
        m_UISystemItemResumeWidgets[i]->OnShow(price.itemID, price.num);
    }
}

void UIEquipSkinUpgrade::OnClickBtnReward() {
    const std::string missing =
        PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetMissingItemName(m_Prices);
    // An empty name means that nothing is missing. The parameter can be read without a test,
    // because OnShow closes the window when there is none.
    if (missing.empty()) return SendRequest(*Param<int>());
    UICommonTips::Show(UIManager::Instance()->GetLanguageByKey(Texts::TooFewOfIt, missing));
}

void UIEquipShengji::Created() {
    using namespace UIMsgIDDef;
    // The redraw puts the next step, with its new price, under the same button, where a second tap
    // would buy that one too. IgnoreRepeatedTaps is therefore tied to the same message.
    RedrawOn(&UIIWindow::IgnoreRepeatedTaps, ON_UPLEVEL_HERO_SKIN);
    // The bag and money messages matter because the price widgets depend on what the player owns.
    RedrawOn(&UIEquipShengji::OnShow, ON_UPLEVEL_HERO_SKIN, UI_BAG_ITEM_CHANG, SyncMoneyNotify);
}

bool UIEquipShengji::Fill(const SkinDataMgr::SkinData& skin, Step& step) const {
    // Both rows are needed: the current one for the old gain and the price, the next one for the
    // new gain. At the highest level there is no next row.
    const LevelRow *now = LevelRowOf(skin, skin.curLv), *next = LevelRowOf(skin, skin.curLv + 1);
    if (!now || !next) return false;
    const UIManager& ui = *UIManager::Instance();
    // The values follow the order of the fields in Step, and several neighbours are strings, so
    // the compiler would accept two swapped ones. At level 3 the titles are levels 3 and 4, and
    // the price comes from row 3, the level being left. The star count is the same on both sides.
    step = {Texts::RaiseLevel, ui.GetLanguageByKey(Texts::Level, skin.curLv),
            GainOf(*now),      ui.GetLanguageByKey(Texts::Level, skin.curLv + 1),
            GainOf(*next),     skin.curStarLv,
            skin.curStarLv,    PricesOf(*now)};
    return true;
}

void UIEquipShengji::SendRequest(int skinID) const {
    Coats().OnC2sSkinLevelUpReq(skinID);
}

void UIEquipShengxing::Created() {
    using namespace UIMsgIDDef;
    RedrawOn(&UIIWindow::IgnoreRepeatedTaps, ON_UPSTAR_HERO_SKIN);
    // Same scheme as in UIEquipShengji, with the message for stars.
    RedrawOn(&UIEquipShengxing::OnShow, ON_UPSTAR_HERO_SKIN, UI_BAG_ITEM_CHANG, SyncMoneyNotify);
}

bool UIEquipShengxing::Fill(const SkinDataMgr::SkinData& skin, Step& step) const {
    const StarRow *now = StarRowOf(skin.skinID, skin.curStarLv),
                  *next = StarRowOf(skin.skinID, skin.curStarLv + 1);
    // Only the next row is required. A skin without a star may have no current row, and the text
    // for that case replaces its description.
    if (!next) return false;
    // Unlike a level, a star is priced in the row being reached. Going from star 0 to 1 lights 0
    // and 1 stars and costs what row 1 says. Both titles stay empty, since the stars themselves
    // show the difference.
    step = {skin.bUnLock ? Texts::RaiseStar : Texts::UnlockCoat,
            {},
            now ? now->GetSkinStarLvDesc() : TextOf(Texts::NoStarYet),
            {},
            next->GetSkinStarLvDesc(),
            skin.curStarLv,
            skin.curStarLv + 1,
            PricesOf(*next)};
    return true;
}

void UIEquipShengxing::SendRequest(int skinID) const {
    Coats().OnC2sSkinStarReq(skinID);
}
