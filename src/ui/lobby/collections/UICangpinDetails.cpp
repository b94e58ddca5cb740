/*
 * Runs three windows for a find: one raises its level and stars, one unlocks it and one tells its
 * story. Each gets the find's ID as its parameter and looks the data up with Find(); texts and
 * prices come from table rows keyed by the ID and a level or star. The details window hands the
 * data to the open tab, which keeps it for later redraws. The upgrade buttons check the price and
 * send a request, and the screen follows when the messages registered in Created() arrive. Once
 * its find is unlocked, the unlock window gives way to the details window.
 */
#include "ui/lobby/collections/UICangpinDetails.h"

#include <algorithm>

#include "foundation/LogUtils.h"
#include "player/BagDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "tables/growth/Collections.h"
#include "tables/growth/Prices.h"
#include "texts/Collections.h"
#include "texts/General.h"
#include "texts/Growth.h"
#include "ui/lobby/collections/Collections.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Growth.h"
#include "ui_framework/messages/Items.h"

using Collection = CollectionDataMgr::Collection;
using Costs = std::array<engine::Ref<UISystemItemResumeWidget>, 2>;

namespace {

/// Returns the find that a window was opened for.
Collection Find(const UIIWindow& window) {
    const int* id = window.Param<int>();
    // A window opened without a parameter gets a null Collection, on which each of the three
    // windows closes itself in OnShow().
    return id ? Collections().GetCollectionData(*id) : nullptr;
}

const ResCollectionBaseDescExport* BaseOf(const Collection& data) {
    // Null data gives a null row, so one check by the caller covers both an unknown find and a
    // missing row.
    return data ? RowOf<ResCollectionBaseDescExport>(data->id) : nullptr;
}

/// Returns the row of a level or a star; logs a missing one.
template <class Row>
const Row* StepRowOf(int id, int level) {
    const Row* row = RowOf<Row>(id, level);
    if (!row)
        LogUtils::LogError("ResCollectionUpLevelDescExport is invalid resID:", id, "  ", level);
    return row;
}

/// Shows the price of the next level or star. At the highest one, there is nothing left to pay.
template <class Row>
void ShowPrice(const Costs& costs, const engine::Ref<engine::Text>& label, int key, int id,
               int current, int highest) {
    const bool canUpgrade = current < highest;
    // The price of a step is in the row of the step it leads to: at level 4 of 10, row 5 is read.
    // At the highest level the lookup is skipped, as StepRowOf() would log an error for a row that
    // need not exist.
    const Row* next = canUpgrade ? StepRowOf<Row>(id, current + 1) : nullptr;
    const Prices prices = next ? PricesOf(*next) : Prices();
    EngineUtils::SetText(label, canUpgrade ? key : Texts::IsFullyRaised);
    // The label sits directly under the button, so its parent holds the image to gray. This
    // changes only the look; the click handlers test for the highest step themselves.
    EngineUtils::SetGray(label->Owner()->Parent()->Get<engine::Image>(), !canUpgrade);
    for (size_t i = 0; i < costs.size(); ++i) {
        // Costs without a price get an empty Price(), so that no widget keeps the amount of an
        // earlier step.
        const Price price = i < prices.size() ? prices[i] : Price();
        costs[i]->OnShow(price.itemID, price.num);
    }
}

/// If the player cannot pay, a tip says what is missing.
bool CanPay(const Prices& prices) {
    // The name is empty if nothing is missing. Since the tip is shown here, callers just drop the
    // request when this returns false.
    const std::string missing = PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetMissingItemName(prices);
    if (!missing.empty())
        UICommonTips::Show(UIManager::Instance()->GetLanguageByKey(Texts::TooFewOfIt, missing));
    return missing.empty();
}

void ShowStars(const UICollectionStars& stars, int count) {
    UISpriteUtils::SetCollectionStar({stars.begin(), stars.end()}, count, false);
}

std::string LevelText(int level) {
    return UIManager::Instance()->GetLanguageByKey(Texts::CollectionLevel, level);
}

}  // namespace

// --- an unlocked find ---

void UICangpinDetails::Bind(UIBinder& ui) {
    using enum UIClollectionUpType;
    const std::string tabs = "chuangkou/yeqian/", head = "chuangkou/cangpin/";
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_BtnQuit, "chuangkou/m_BtnQuit", [this] { Close(); });
    // Here `level`, like `star` below, is an enumerator brought in by `using enum`, not a
    // variable.
    ui(m_BtnTab1, tabs + "m_GoButton1/m_BtnTab1", [this] { OnShowCollectionUpByType(level); });
    ui(m_GoSelect1, tabs + "m_GoButton1/m_BtnTab1/m_GoSelect1");
    ui(m_TransRedParent1, tabs + "m_GoButton1/m_TransRedParent1");
    ui(m_BtnTab2, tabs + "m_GoButton2/m_BtnTab2", [this] { OnShowCollectionUpByType(star); });
    ui(m_GoSelect2, tabs + "m_GoButton2/m_BtnTab2/m_GoSelect2");
    ui(m_TransRedParent2, tabs + "m_GoButton2/m_TransRedParent2");
    ui(m_BtnDesc, head + "m_BtnDesc",
       [this] { UIManager::Instance()->ShowWindow("UICangpinDesc", m_CollectionData->id); });
    // m_Quality is bound part by part, because its images and its title lie under different
    // parents.
    ui(m_Quality.m_ImgIconBg, head + "m_ImgIconBg");
    ui(m_ImgIcon, head + "m_ImgIcon");
    ui(m_TxtName, head + "m_TxtName");
    ui(m_Quality.m_ImgTitleBg, head + "Biaoti/m_ImgTitleBg");
    ui(m_Quality.m_TxtTitle, head + "Biaoti/m_TxtTitle");
    ui(m_StarArray, head + "StarArray");
    ui(m_UICollectionUpLvWidget, "chuangkou/UICollectionUpLvWidget");
    ui(m_UICollectionUpStarWidget, "chuangkou/UICollectionUpStarWidget");
}

void UICangpinDetails::Created() {
    using namespace UIMsgIDDef;
    // The level message can come before the level tab was ever opened. The tab then has no data
    // and ignores the call, and OnShow() draws it when it is opened. The star message below works
    // the same way.
    RedrawOn(
        [this] {
            OnShowCommon();
            m_UICollectionUpLvWidget->OnCollectionLevelChange();
        },
        UI_COLLECTION_LEVEL_CHANGGE);
    RedrawOn(
        [this] {
            OnShowCommon();
            m_UICollectionUpStarWidget->OnCollectionStarChange();
        },
        UI_COLLECTION_STAR_CHANGGE);
    // Each level costs several times as much as the one before.
    RedrawOn(&UIIWindow::IgnoreRepeatedTaps, UI_COLLECTION_LEVEL_CHANGGE,
             UI_COLLECTION_STAR_CHANGGE);
    // The price may be taken after the upgrade, whose effects are still playing then.
    RedrawOn(
        [this] {
            // Calling OnShow() on a tab would switch its animation object off, so only the common
            // part and the price are redrawn. The hidden tab needs no call, since it is drawn anew
            // when it is opened.
            OnShowCommon();
            m_UpType == UIClollectionUpType::level ? m_UICollectionUpLvWidget->OnShowPrice()
                                                   : m_UICollectionUpStarWidget->OnShowPrice();
        },
        UI_BAG_ITEM_CHANG, SyncMoneyNotify);
}

void UICangpinDetails::OnShow() {
    // Looked up on each show, since the parameter may name another find than the last time.
    m_CollectionData = Find(*this);
    if (!m_CollectionData) return Close();
    OnShowCommon();
    // m_UpType still holds the tab chosen last, so a redraw does not move the player to the other
    // one.
    OnShowCollectionUpByType(m_UpType);
}

void UICangpinDetails::OnShowCommon() {
    // A message may call this while no find is set; the row is null then and nothing is drawn.
    const auto* row = BaseOf(m_CollectionData);
    if (!row) return;
    const CollectionData& data = *m_CollectionData;
    m_TxtName->SetText(row->GetName());
    m_Quality.OnShow(data.quality);
    UICollectionUtils::ShowStars(m_StarArray, data);
    UISpriteUtils::SetCollectionSprite(m_ImgIcon, data.id);
    // Both red points are set whichever tab is open, because both tab buttons stay in view.
    m_RedEntry1.CreateWidget(this, m_TransRedParent1,
                             CollectionDataMgr::IsLevelUpVisiableRedPoint(data));
    m_RedEntry2.CreateWidget(this, m_TransRedParent2,
                             CollectionDataMgr::IsStarUpVisiableRedPoint(data));
}

void UICangpinDetails::OnShowCollectionUpByType(UIClollectionUpType type) {
    // Stored because the handler for bag and money messages uses it to pick the tab whose price it
    // redraws.
    m_UpType = type;
    const bool isLevel = type == UIClollectionUpType::level;
    EngineUtils::SetActive(m_UICollectionUpLvWidget.Get(), isLevel);
    EngineUtils::SetActive(m_GoSelect1, isLevel);
    EngineUtils::SetActive(m_UICollectionUpStarWidget.Get(), !isLevel);
    EngineUtils::SetActive(m_GoSelect2, !isLevel);
    isLevel ? m_UICollectionUpLvWidget->OnShow(m_CollectionData)
            : m_UICollectionUpStarWidget->OnShow(m_CollectionData);
}

// --- its level ---

void UICollectionUpLvWidget::Bind(UIBinder& ui) {
    const std::string feature = "shuxing/texing/xinxi/neirong1/", basic = "shuxing/jichu/";
    ui(m_ImgFeatureIcon, feature + "item/m_ImgFeatureIcon");
    ui(m_TxtFeature, feature + "wenben/m_TxtFeature");
    ui(m_TxtCurLv, basic + "m_TxtCurLv");
    ui(m_TxtNextLv, basic + "m_TxtNextLv");
    ui(m_TxtAttrType, basic + "neirong/m_TxtAttrType");
    ui(m_TxtCurAttr1, basic + "neirong/m_TxtCurAttr1");
    ui(m_TxtCurAttr2, basic + "neirong/m_TxtCurAttr2");
    ui(m_BtnUp, "m_BtnUp", &UICollectionUpLvWidget::OnClickBtnUp);
    ui(m_TxtUp, "m_BtnUp/text");
    ui(m_GoLevelUpAnimation, "m_GoLevelUpAnimation");
    ui(m_UISystemItemResumeWidgets, "UISystemItemResumeWidgetArray");
}

void UICollectionUpLvWidget::OnShow(const Collection& data) {
    // Kept because OnCollectionLevelChange(), OnShowPrice() and the button get no data passed in.
    m_CollectionData = data;
    OnShowView();
    // Opening the tab must not show the effect of an earlier upgrade; only
    // OnCollectionLevelChange() starts it.
    EngineUtils::SetActive(m_GoLevelUpAnimation, false);
}

void UICollectionUpLvWidget::OnCollectionLevelChange() {
    if (!m_CollectionData) return;
    OnShowView();
    EngineUtils::Replay(m_GoLevelUpAnimation);
}

void UICollectionUpLvWidget::OnShowView() {
    // Needs m_CollectionData to be set: OnShow() has just stored it, and OnCollectionLevelChange()
    // checks it.
    const CollectionData& data = *m_CollectionData;
    // Capped at the highest level: level 9 of 10 shows 9 and 10, while level 10 shows 10 twice and
    // reads no row past the end.
    const int next = std::min(data.level + 1, data.maxLevel);
    UISpriteUtils::SetCollectionSprite(m_ImgFeatureIcon, data.id);
    // The feature text depends on the stars, not on the level, so it comes from the star table.
    if (const auto* star = StepRowOf<ResCollectionUpStarDescExport>(data.id, data.starlevel))
        m_TxtFeature->SetText(star->GetDesc());
    m_TxtCurLv->SetText(LevelText(data.level));
    m_TxtNextLv->SetText(LevelText(next));
    if (const auto* level = StepRowOf<ResCollectionUpLevelDescExport>(data.id, data.level)) {
        m_TxtAttrType->SetText(level->GetDesc());
        m_TxtCurAttr1->SetText(level->GetDescParam());
    }
    const auto* nextRow = StepRowOf<ResCollectionUpLevelDescExport>(data.id, next);
    if (!nextRow) return;
    m_TxtCurAttr2->SetText(nextRow->GetDescParam());
    OnShowPrice();
}

void UICollectionUpLvWidget::OnShowPrice() {
    const CollectionData& data = *m_CollectionData;
    // Passes the real level, not the capped one from OnShowView(), because ShowPrice() compares it
    // with the highest level itself.
    ShowPrice<ResCollectionUpLevelDescExport>(m_UISystemItemResumeWidgets, m_TxtUp,
                                              Texts::RaiseLevel, data.id, data.level,
                                              data.maxLevel);
}

void UICollectionUpLvWidget::OnClickBtnUp() {
    if (!m_CollectionData) return;
    const CollectionData& data = *m_CollectionData;
    // The button is only grayed at the highest level, so a tap can still arrive and gets a tip.
    if (data.level >= data.maxLevel) return UICommonTips::Show(Texts::LevelIsHighest);
    const auto* nextRow = StepRowOf<ResCollectionUpLevelDescExport>(data.id, data.level + 1);
    // Nothing is raised here. The new level is drawn when UI_COLLECTION_LEVEL_CHANGGE arrives.
    if (nextRow && CanPay(PricesOf(*nextRow))) Collections().OnC2sCollectionLevelUpReq(data.id);
}

// --- its stars ---

void UICollectionUpStarWidget::Bind(UIBinder& ui) {
    const std::string info = "shuxing/xingji/xinxi/neirong1/";
    ui(m_ImgFeatureIcon, info + "item/m_ImgFeatureIcon");
    ui(m_CurStarArray, info + "CurStarArray");
    ui(m_NextStarArray, info + "NextStarArray");
    ui(m_ScrollAttr, "shuxing/m_ScrollAttr");
    ui(m_AttrTemplate, "shuxing/m_ScrollAttr/Viewport/gr/UICollectionUpStarAttrWidget");
    ui(m_BtnUp, "m_BtnUp", &UICollectionUpStarWidget::OnClickBtnUp);
    ui(m_TxtUp, "m_BtnUp/text");
    ui(m_GoStarUpAnimation, "m_GoStarUpAnimation");
    ui(m_UISystemItemResumeWidgets, "UISystemItemResumeWidgetArray");
}

void UICollectionUpStarWidget::OnShow(const Collection& data) {
    m_CollectionData = data;
    // False, because just opening the tab unlocks nothing; OnCollectionStarChange() passes true.
    OnShowView(false);
    EngineUtils::SetActive(m_GoStarUpAnimation, false);
}

void UICollectionUpStarWidget::OnCollectionStarChange() {
    if (!m_CollectionData) return;
    OnShowView(true);
    EngineUtils::Replay(m_GoStarUpAnimation);
}

// Turns the current star into a scroll position, near 1 for low stars and 0 for the highest. Below
// half of the count, the result is one row closer to 1. With 6 stars, star 2 gives 5/6, star 3
// gives 3/6 and star 6 gives 0. Star 0 would give 7/6, which the clamp cuts to 1.
float UICollectionUpStarWidget::PositionOf(int star, int count) {
    // Avoids a division by zero for a find without stars.
    if (count <= 0) return 1;
    const int above = star < count / 2 ? count - star + 1 : count - star;
    return std::clamp(static_cast<float>(above) / static_cast<float>(count), 0.0f, 1.0f);
}

void UICollectionUpStarWidget::OnShowView(bool bPlayUnLockAni) {
    const CollectionData& data = *m_CollectionData;
    UISpriteUtils::SetCollectionSprite(m_ImgFeatureIcon, data.id);
    ShowStars(m_CurStarArray, std::min(data.starlevel, data.maxStarlevel));
    // Both star rows are capped, so at the highest star they look the same: 5 of 5 shows 5 and 5.
    ShowStars(m_NextStarArray, std::min(data.starlevel + 1, data.maxStarlevel));
    // The table mixes the stars of all finds, so the ones of this find are collected first. A row
    // for star 0 is left out, as it is no step to reach.
    std::vector<int> stars;
    for (const auto* row :
         GameDataMgr::Instance()->GetGameDataList<ResCollectionUpStarDescExport>())
        if (row->iID() == data.id && row->iLevel() > 0) stars.push_back(row->iLevel());
    // PositionOf() works from the star number and so relies on the rows being in rising order,
    // whatever the order of the table.
    std::ranges::sort(stars);
    ShowEntries(m_AttrTemplate->Parent(), m_AttrTemplate, m_UICollectionUpStarAttrWidgets, stars,
                [&](UICollectionUpStarAttrWidget& row, int star) {
                    row.OnShow(data.id, star, data.starlevel, bPlayUnLockAni);
                });
    // Set after the rows are filled, because the position is a share of the whole list.
    m_ScrollAttr->SetVerticalPosition(PositionOf(data.starlevel, data.maxStarlevel));
    OnShowPrice();
}

void UICollectionUpStarWidget::OnShowPrice() {
    const CollectionData& data = *m_CollectionData;
    ShowPrice<ResCollectionUpStarDescExport>(m_UISystemItemResumeWidgets, m_TxtUp,
                                             Texts::RaiseStars, data.id, data.starlevel,
                                             data.maxStarlevel);
}

void UICollectionUpStarWidget::OnClickBtnUp() {
    if (!m_CollectionData) return;
    const CollectionData& data = *m_CollectionData;
    if (data.starlevel >= data.maxStarlevel) return UICommonTips::Show(Texts::StarsAreHighest);
    // As with levels, the next star's row holds its price. The highest star is ruled out above, so
    // a missing row here is worth the error that StepRowOf() logs.
    const auto* next = StepRowOf<ResCollectionUpStarDescExport>(data.id, data.starlevel + 1);
    if (next && CanPay(PricesOf(*next))) Collections().OnC2sCollectionStarUpReq(data.id);
}

void UICollectionUpStarAttrWidget::Bind(UIBinder& ui) {
    ui(m_GoUnLock, "m_GoUnLock");
    ui(m_AniUnlock, "m_GoUnLock/m_AniUnlock");
    ui(m_GoLock, "m_GoLock");
    ui(m_TxtDesc, "m_TxtDesc");
    ui(m_StarArray, "StarArray");
}

void UICollectionUpStarAttrWidget::OnShow(int id, int starLevel, int curLevel,
                                          bool bPlayUnLockAni) {
    const auto* row = StepRowOf<ResCollectionUpStarDescExport>(id, starLevel);
    if (!row) return;
    // With 3 stars, rows 1 to 3 count as reached and row 4 onward as locked.
    const bool isReached = curLevel >= starLevel;
    ShowStars(m_StarArray, starLevel);
    // A slot may be empty or have no "light" child; such a star is skipped. The others turn gray
    // until the row is reached.
    for (const auto& star : m_StarArray)
        if (const engine::Object* light = star ? star->Child("light") : nullptr)
            EngineUtils::SetGray(light->Get<engine::Image>(), !isReached);
    EngineUtils::SetActive(m_GoLock, !isReached);
    EngineUtils::SetActive(m_GoUnLock, isReached);
    m_TxtDesc->SetText(row->GetDesc());
    // Only the row of the star just gained plays: going from 2 to 3 animates row 3, while rows 1
    // and 2 simply show as unlocked.
    const bool isNew = bPlayUnLockAni && starLevel == curLevel;
    // Switched on before Play(), and off for the other rows so that an earlier effect does not
    // stay visible.
    EngineUtils::SetActive(m_AniUnlock.Get(), isNew);
    if (isNew) m_AniUnlock->Play();
}

// --- a locked find ---

void UICangpinUnlock::Bind(UIBinder& ui) {
    const std::string item = "chuangkou/cangpin/m_GoActive/";
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_BtnQuit, "chuangkou/m_BtnQuit", [this] { Close(); });
    ui(m_BtnDesc, "chuangkou/cangpin/m_BtnDesc",
       [this] { UIManager::Instance()->ShowWindow("UICangpinDesc", *Param<int>()); });
    ui(m_ImgIcon, item + "m_ImgIcon");
    ui(m_Quality.m_ImgIconBg, item + "m_ImgIconBg");
    ui(m_TxtName, item + "m_TxtName");
    ui(m_TxtFeature, "chuangkou/shuxing/texing/neirong/m_TxtFeature");
    ui(m_TxtAttrType, "chuangkou/shuxing/jichu/neirong/m_TxtAttrType");
    ui(m_TxtAttrValue, "chuangkou/shuxing/jichu/neirong/m_TxtAttrValue");
    ui(m_UISystemItemResumeWidget, "chuangkou/UISystemItemResumeWidget");
    ui(m_BtnUnLock, "chuangkou/m_BtnUnLock", &UICangpinUnlock::OnClickBtnUnLock);
    ui(m_Quality.m_ImgTitleBg, "chuangkou/Biaoti/m_ImgTitleBg");
    ui(m_Quality.m_TxtTitle, "chuangkou/Biaoti/m_TxtTitle");
}

void UICangpinUnlock::Created() {
    using namespace UIMsgIDDef;
    // Unlocking is sent as a star upgrade, so the star message is the one that leads OnShow() to
    // the details window. The bag and money messages redraw the rest.
    RedrawOn(&UICangpinUnlock::OnShow, UI_COLLECTION_STAR_CHANGGE, UI_BAG_ITEM_CHANG,
             SyncMoneyNotify);
}

void UICangpinUnlock::OnShow() {
    const Collection data = Find(*this);
    const auto* row = BaseOf(data);
    if (!row) return Close();
    const int id = data->id;
    if (data->Unlock()) {  // unlocked meanwhile
        // The details window takes the same ID as its parameter. Returning right away leaves the
        // locked view undrawn.
        Close();
        return UIManager::Instance()->ShowWindow("UICangpinDetails", id);
    }
    m_TxtName->SetText(row->GetName());
    m_Quality.OnShow(data->quality);
    UISpriteUtils::SetCollectionSprite(m_ImgIcon, id);
    // A locked find shows what unlocking will give, so the first level and the first star are read
    // instead of its own.
    if (const auto* level = StepRowOf<ResCollectionUpLevelDescExport>(id, 1)) {
        m_TxtAttrType->SetText(level->GetDesc());
        m_TxtAttrValue->SetText(level->GetDescParam());
    }
    if (const auto* star = StepRowOf<ResCollectionUpStarDescExport>(id, 1)) {
        m_TxtFeature->SetText(star->GetDesc());
        const Prices prices = PricesOf(*star);
        // This window has a single cost widget, which shows the first price of star 1.
        const Price price = prices.empty() ? Price() : prices.front();
        m_UISystemItemResumeWidget->OnShow(price.itemID, price.num);
    }
}

void UICangpinUnlock::OnClickBtnUnLock() {
    // Relies on the window's parameter; OnShow() has closed the window if there was none.
    const int id = *Param<int>();
    const auto* star = StepRowOf<ResCollectionUpStarDescExport>(id, 1);
    // Unlocking means gaining star 1, so this uses the same request as the star tab of the details
    // window.
    if (star && CanPay(PricesOf(*star))) Collections().OnC2sCollectionStarUpReq(id);
}

// --- its story ---

void UICangpinDesc::Bind(UIBinder& ui) {
    const std::string item = "chuangkou/cangpin/m_GoActive";
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_BtnQuit, "chuangkou/m_BtnQuit", [this] { Close(); });
    // In this window the node that holds the icon and the name is itself the quality background,
    // so the path has no further part.
    ui(m_Quality.m_ImgIconBg, item);
    ui(m_ImgIcon, item + "/m_ImgIcon");
    ui(m_TxtName, item + "/m_TxtName");
    ui(m_TxtDesc, "chuangkou/neirong/m_TxtDesc");
    ui(m_Quality.m_ImgTitleBg, "chuangkou/Biaoti/m_ImgTitleBg");
    ui(m_Quality.m_TxtTitle, "chuangkou/Biaoti/m_TxtTitle");
}

void UICangpinDesc::OnShow() {
    const Collection data = Find(*this);
    // The name and the story come from the base row, which depends on no level or star. That lets
    // both the details window and the unlock window open this one with just the ID.
    const auto* row = BaseOf(data);
    if (!row) return Close();
    m_TxtName->SetText(row->GetName());
    m_TxtDesc->SetText(row->GetDesc());
    m_Quality.OnShow(data->quality);
    UISpriteUtils::SetCollectionSprite(m_ImgIcon, data->id);
}
