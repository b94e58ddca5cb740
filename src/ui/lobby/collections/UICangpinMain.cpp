/*
 * Draws the player's collection, either all finds grouped by quality or just the unlocked ones in
 * plain lines. A tab button stores the chosen type and runs OnShow, which builds the matching
 * list, and messages about changed data run the same OnShow. ShowEntries turns a list into widgets
 * from a template: groups hold lines, and lines hold items. A line gets the whole list with its
 * own number and picks its finds from it. A tap on an item opens a window with the id of its find.
 */
#include "ui/lobby/collections/UICangpinMain.h"

#include <algorithm>
#include <functional>
#include <numeric>

#include "engine_core/Format.h"
#include "foundation/LogUtils.h"
#include "tables/RowOf.h"
#include "tables/growth/Collections.h"
#include "tables/growth/Economy.h"
#include "tables/lobby/Systems.h"
#include "texts/Collections.h"
#include "ui/lobby/UIInterfaceJumpUtils.h"
#include "ui/lobby/collections/Collections.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Growth.h"
#include "ui_framework/messages/Items.h"

using MobaResDBMeta::CommonQualityType;

void UICollectionUtils::SetQualityLanguage(engine::Text* text, int quality) {
    // The texts from BlueCollection on must stand in the order of the qualities from blue to red,
    // since the distance from blue is added to the text: a quality two above blue gets
    // BlueCollection + 2.
    const int step = quality - static_cast<int>(CommonQualityType::QUALITY_BLUE);
    if (step >= 0 && quality <= static_cast<int>(CommonQualityType::QUALITY_RED))
        EngineUtils::SetText(text, Texts::BlueCollection + step);
}

void UICollectionUtils::ShowStars(const UICollectionStars& stars, const CollectionData& data) {
    UISpriteUtils::SetCollectionStar({stars.begin(), stars.end()}, data.starlevel, true);
    // With a maxStarlevel of 3, stars 0 to 2 are shown and 3 and 4 are hidden. The array sets the
    // upper limit of five.
    for (int i = 0; i < std::ssize(stars); ++i)
        EngineUtils::SetActive(stars[i], i < data.maxStarlevel);
}

void UICollectionQuality::OnShow(int quality) {
    // Saved once, before the first find changes anything. Saved later, the template would hold the
    // look of the find shown before.
    if (!m_Template)
        m_Template = {m_TxtTitle->GetText(), m_ImgTitleBg->GetSprite(), m_ImgIconBg->GetSprite()};
    // The template goes back in first because SetQualityLanguage leaves the title alone outside
    // blue to red. Without this such a find would carry the name of the previous one.
    m_TxtTitle->SetText(m_Template->title);
    m_ImgTitleBg->SetSprite(m_Template->titleBg);
    m_ImgIconBg->SetSprite(m_Template->iconBg);
    UICollectionUtils::SetQualityLanguage(m_TxtTitle, quality);
    UISpriteUtils::SetCollectionTitleBgSprite(m_ImgTitleBg, CommonQualityType{quality});
    UISpriteUtils::SetCollectionIconBgSprite(m_ImgIconBg, CommonQualityType{quality});
}

void UICangpinMain::Bind(UIBinder& ui) {
    using enum UICollectionType;
    // The paths follow the window's object tree, so an object renamed or moved there needs the
    // same change here.
    ui(m_BtnDesc, "chuangkou/TOP/Text (TMP)/m_BtnDesc", &UICangpinMain::OnClickBtnDesc);
    ui(m_GoAllCollection, "chuangkou/m_GoAllCollection");
    ui(m_QualityTemplate, "chuangkou/m_GoAllCollection/sc/gr/UICollectionQualityItemWidget");
    ui(m_GoHasCollection, "chuangkou/m_GoHasCollection");
    ui(m_LineTemplate, "chuangkou/m_GoHasCollection/sc/gr/UICollectionLineItemWidget");
    ui(m_BtnAll, "chuangkou/yeqian/gr/m_BtnAll", [this] { OnShowCollection(ALL); });
    ui(m_GoAllSelect, "chuangkou/yeqian/gr/m_BtnAll/m_GoAllSelect");
    ui(m_TransAllRedParent, "chuangkou/yeqian/gr/m_BtnAll/m_TransAllRedParent");
    ui(m_BtnHas, "chuangkou/yeqian/gr/m_BtnHas", [this] { OnShowCollection(HAS); });
    ui(m_GoHasSelect, "chuangkou/yeqian/gr/m_BtnHas/m_GoHasSelect");
    ui(m_TransHasRedParent, "chuangkou/yeqian/gr/m_BtnHas/m_TransHasRedParent");
    ui(m_BtnClose, "chuangkou/Down/m_BtnClose", &UICangpinMain::OnClickBtnClose);
}

void UICangpinMain::Created() {
    using namespace UIMsgIDDef;
    // Changes redraw through OnShow and not OnOpen, which would throw the player back to the tab
    // with all finds.
    RedrawOn(&UICangpinMain::OnShow, UI_COLLECTION_LEVEL_CHANGGE, UI_COLLECTION_STAR_CHANGGE,
             UI_BAG_ITEM_CHANG, SyncMoneyNotify);
}

void UICangpinMain::OnShowCollection(UICollectionType type) {
    // Must be set before OnShow, which reads it to choose the list and the selected tab.
    m_UICollectionType = type;
    OnShow();
}

void UICangpinMain::OnShow() {
    const bool isAll = m_UICollectionType == UICollectionType::ALL;
    isAll ? OnShowAllCollection() : OnShowHasCollection();
    EngineUtils::SetActive(m_GoAllCollection, isAll);
    EngineUtils::SetActive(m_GoAllSelect, isAll);
    EngineUtils::SetActive(m_GoHasCollection, !isAll);
    EngineUtils::SetActive(m_GoHasSelect, !isAll);
    // Both marks are refreshed whichever tab is open, so the tab in the background can show one
    // too.
    m_AllRedPoint.CreateWidget(this, m_TransAllRedParent, Collections().IsVisiableRedPoint(true));
    m_HasRedPoint.CreateWidget(this, m_TransHasRedParent, Collections().IsVisiableRedPoint(false));
}

void UICangpinMain::OnShowAllCollection() {
    std::vector<CommonQualityType> qualities;
    Collections().GetCollectionQualitys(qualities);
    // Puts the highest quality first.
    std::ranges::sort(qualities, std::greater());
    ShowEntries(m_QualityTemplate->Parent(), m_QualityTemplate, m_Qualities, qualities,
                [](UICollectionQualityItemWidget& group, CommonQualityType quality) {
                    group.OnShow(static_cast<int>(quality));
                });
}

void UICangpinMain::OnShowHasCollection() {
    // The lambda below reads this local list by reference, so ShowEntries has to call it before
    // the method returns. An item stores its own handle to its find and doesn't need the list
    // later.
    CollectionDataMgr::Collections owned;
    Collections().GetUnLockCollectionDatas(owned);
    CollectionDataMgr::Sort(owned);
    ShowEntries(m_LineTemplate->Parent(), m_LineTemplate, m_Lines,
                UICollectionLineItemWidget::LinesOf(owned),
                [&](UICollectionLineItemWidget& shown, int line) { shown.OnShow(owned, line); });
}

void UICangpinMain::OnClickBtnDesc() {
    const engine::Vec3 at = m_BtnDesc->Position();
    UICommonTips::Show(Texts::AboutCollections, engine::TextAlignment::TopLeft,
                       engine::Vec2{at.x, at.y}, TipsLayout::CENTER_BOTTOM, -1.0f);
}

void UICangpinMain::OnClickBtnClose() {
    // The window is destroyed in the callback given to the jump, not before it. The callback goes
    // by window name and captures nothing, so it doesn't depend on this object.
    UIInterfaceJumpUtils::JumpHall(MobaResDBMeta::ResSystemType::SYSTEMTYPE_EQUIP,
                                   [] { UIManager::Instance()->DestroyWindow("UICangpinMain"); });
}

void UICollectionQualityItemWidget::Bind(UIBinder& ui) {
    ui(m_ImgQuality, "Biaoti/m_ImgQuality");
    ui(m_TxtTitle, "Biaoti/m_TxtTitle");
    ui(m_TxtCnt, "Biaoti/m_TxtCnt");
    ui(m_TransLineParent, "m_TransLineParent");
    ui(m_LineTemplate, "m_TransLineParent/UICollectionLineItemWidget");
}

void UICollectionQualityItemWidget::OnShow(int quality) {
    // A list of its own, so sorting it leaves the order in the data manager as it was.
    CollectionDataMgr::Collections all = Collections().GetCollectionDatas(quality);
    CollectionDataMgr::Sort(all);
    ShowEntries(m_TransLineParent, m_LineTemplate, m_Lines,
                UICollectionLineItemWidget::LinesOf(all),
                [&](UICollectionLineItemWidget& shown, int line) { shown.OnShow(all, line); });
    const auto owned = std::ranges::count_if(all, [](const auto& item) { return item->Unlock(); });
    // Unlocked finds over all finds of the quality, for instance (2/7).
    m_TxtCnt->SetText(engine::Format("({0}/{1})", owned, all.size()));
    UICollectionUtils::SetQualityLanguage(m_TxtTitle, quality);
    UISpriteUtils::SetCollectionTitleBgSprite(m_ImgQuality, CommonQualityType{quality});
}

void UICollectionLineItemWidget::Bind(UIBinder& ui) {
    ui(m_UICollectionItemWidgets, "UICollectionItemWidgetArray");
}

std::vector<int> UICollectionLineItemWidget::LinesOf(const CollectionDataMgr::Collections& all) {
    // Division rounded up: 7 finds give (7 + 2) / 3 = 3 lines, 6 give 8 / 3 = 2, and an empty list
    // gives 2 / 3 = 0. The lines are then numbered from 0.
    std::vector<int> lines((all.size() + kItems - 1) / kItems);
    std::iota(lines.begin(), lines.end(), 0);
    return lines;
}

void UICollectionLineItemWidget::OnShow(const CollectionDataMgr::Collections& all, int line) {
    for (int i = 0; i < kItems; ++i) {
        const int index = line * kItems + i;
        m_UICollectionItemWidgets[i]->OnShow(index < std::ssize(all) ? all[index] : nullptr);
    }
}

void UICollectionItemWidget::Bind(UIBinder& ui) {
    ui(m_GoUnActive, "m_GoUnActive");
    ui(m_GoActive, "m_GoActive");
    // The same object as m_GoActive, bound a second time as an image so that its picture and gray
    // state can be set.
    ui(m_ImgBack, "m_GoActive");
    ui(m_TxtLv, "m_GoActive/LV/m_TxtLv");
    ui(m_TransUnLockEffect, "m_GoActive/m_TransUnLockEffect");
    ui(m_ImgIcon, "m_GoActive/m_ImgIcon");
    ui(m_TxtName, "m_GoActive/m_TxtName");
    ui(m_BtnItem, "m_GoActive/m_BtnItem", &UICollectionItemWidget::OnClickBtnItem);
    ui(m_TransRedParent, "m_GoActive/m_TransRedParent");
    ui(m_StarArray, "m_GoActive/StarArray");
}

void UICollectionItemWidget::OnShow(const CollectionDataMgr::Collection& data) {
    // Stored even when null, since OnClickBtnItem relies on it to ignore taps on an empty place.
    m_CollectionData = data;
    EngineUtils::SetActive(m_GoActive, data != nullptr);
    EngineUtils::SetActive(m_GoUnActive, !data);
    if (!data) return;
    const auto* row = RowOf<ResCollectionBaseDescExport>(data->id);
    if (!row) return LogUtils::LogError("desc is null:", data->id);
    EngineUtils::SetActive(m_TransUnLockEffect, data->Unlock());
    m_TxtLv->SetText(std::to_string(data->level));
    m_TxtName->SetText(row->GetName());
    UICollectionUtils::ShowStars(m_StarArray, *data);
    UISpriteUtils::SetCollectionSprite(m_ImgIcon, data->id);
    UISpriteUtils::SetCollectionIconBgSprite(m_ImgBack, CommonQualityType{data->quality});
    // Set in both directions, so a widget that showed a locked find gets its colours back when it
    // shows an unlocked one.
    for (engine::Image* image : {m_ImgIcon.Get(), m_ImgBack.Get()})
        EngineUtils::SetGray(image, !data->Unlock());
    m_RedPoint.CreateWidget(this, m_TransRedParent, CollectionDataMgr::IsVisiableRedPoint(*data));
}

void UICollectionItemWidget::OnClickBtnItem() {
    if (!m_CollectionData) return;
    // The lock state is asked at the tap and not remembered from the last OnShow.
    UIManager::Instance()->ShowWindow(
        m_CollectionData->Unlock() ? UIWindowName("UICangpinDetails") : "UICangpinUnlock",
        m_CollectionData->id);
}
