/*
 * Draws the bestiary as tabs, numbered pages and monsters, and a second window for one monster
 * with its recommended skills and reward. A tap on a tab or page goes through ShowPage, which
 * stores the choice and runs OnShow again. OnShow reads the entries from TujianDataMgr, cuts out
 * the current page and hands its entries to item widgets. A tap on an unlocked monster opens
 * UITujianD with its type and ID as the parameter. Both windows redraw on ON_TUJIANG_ETREWARD and
 * ask the manager for the award states anew, so no widget keeps a state of its own.
 */
#include "ui/lobby/book/UITujian.h"

#include <algorithm>

#include "player/Awards.h"
#include "player/PlayerDataMgr.h"
#include "tables/RowOf.h"
#include "tables/battle/MonsterDisplay.h"
#include "texts/Claims.h"
#include "texts/General.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Growth.h"

using enum MobaResDBMeta::TuJianType;
using AwardState = TujianDataMgr::AwardState;

namespace {

// The manager has to exist before a window draws or takes a tap, because the pointer is
// dereferenced as it comes.
TujianDataMgr& Book() {
    return *PlayerDataMgr::GetDataMgr<TujianDataMgr>();
}

/// The scale and the offset from the table make the monster fill its frame.
UIModelCtrl::Placement PlacementOf(const ResTuJianDescExport& row, engine::Object* parent,
                                   int order) {
    // The table keeps fractions as whole ten-thousandths: 12500 becomes 1.25. The cast comes
    // before the division, as an integer division would drop the fraction and turn 12500 into 1.
    const auto toFloat = [](int value) { return static_cast<float>(value) / 10000; };
    return {.parent = parent,
            .scale = toFloat(row.iScale()),
            .position = {toFloat(row.iOffsetX()), toFloat(row.iOffsetY()), 0},
            .sortOrder = order};
}

}  // namespace

// --- the book ---

void UITujian::Bind(UIBinder& ui) {
    ui(m_BtnCloseBg, "m_BtnCloseBg", [this] { Close(); });
    ui(m_BtnQuit, "chuangkou/m_BtnQuit", [this] { Close(); });
    ui(m_TransItemBigParent, "chuangkou/m_TransItemBigParent");
    ui(m_TransItemSmallParent, "chuangkou/m_TransItemSmallParent");
    ui(m_SubTabTemplate, "chuangkou/yeshu/gr/UITujianSubTabWidget");
    ui(m_UITujianTabWidgets, "chuangkou/UITujianTabWidgetArray");
}

void UITujian::Created() {
    RedrawOn(&UITujian::OnShow, UIMsgIDDef::ON_TUJIANG_ETREWARD);
}

// Puts the choice back to the first page of the small monsters, so that the window does not open
// on the tab and page of the last visit.
void UITujian::OnOpen() {
    m_TuJianType = TUJIAN_LITTLE;
    m_SubTabIndex = 0;
}

// Type and page change together because a page number has a meaning only within its type: the
// fourth page of the small monsters may not exist for the bosses. A tap on a tab therefore passes
// page 0.
void UITujian::ShowPage(TuJianType type, int subTab) {
    m_TuJianType = type;
    m_SubTabIndex = subTab;
    OnShow();
}

// Bosses use the big items, so fewer fit. OnShow divides by this number, so it must stay above
// zero.
int UITujian::MaxItemCount(TuJianType type) {
    return type == TUJIAN_BOSS ? 9 : 16;
}

// Copies one page out of the book. With 20 small monsters, page 1 starts at 16 and ends at min(32,
// 20), which gives 4 entries. Page 2 would start at 32, is clamped to 20 and comes out empty, so a
// page past the end is harmless.
UITujian::Entries UITujian::GetSubTabData(const Entries& book, TuJianType type, int subTab) {
    const int count = static_cast<int>(book.size()), size = MaxItemCount(type);
    const int first = std::clamp(subTab * size, 0, count);
    return {book.begin() + first, book.begin() + std::min(first + size, count)};
}

void UITujian::OnShow() {
    // The position in the array is cast to the type, so the order of the tab widgets has to follow
    // the enum's values, starting at 0.
    for (int i = 0; i < std::ssize(m_UITujianTabWidgets); ++i) {
        const auto type = static_cast<TuJianType>(i);
        // The handler copies the type, since it runs long after this loop. A tap on the open tab
        // does nothing, which keeps the page the player is on.
        m_UITujianTabWidgets[i]->OnShow(type == m_TuJianType, Book().IsVisiableRedPoint(type),
                                        [this, type] {
                                            if (type != m_TuJianType) ShowPage(type, 0);
                                        });
    }
    const Entries& book = Book().GetTujianDatas(m_TuJianType);
    const int size = MaxItemCount(m_TuJianType);
    // Rounds up, so that a partly filled last page gets its button: 33 small monsters make (33 +
    // 15) / 16 = 3 pages, 32 make 2, and an empty book makes none.
    std::vector<int> pages((book.size() + size - 1) / size);
    for (size_t i = 0; i < pages.size(); ++i) pages[i] = static_cast<int>(i);
    ShowEntries(m_SubTabTemplate->Parent(), m_SubTabTemplate, m_UITujianSubTabWidgetList, pages,
                [&](UITujianSubTabWidget& tab, int page) {
                    // A page is marked if at least one of its entries has a red point, so the
                    // player can find a reward on a page that is not open.
                    const Entries entries = GetSubTabData(book, m_TuJianType, page);
                    const bool hasReward = std::ranges::any_of(entries, [](const auto& entry) {
                        return Book().IsVisiableRedPoint(entry->tuJianType, entry->ID);
                    });
                    tab.OnShow(page, page == m_SubTabIndex, hasReward, [this, page] {
                        if (page != m_SubTabIndex) ShowPage(m_TuJianType, page);
                    });
                });
    // Big and small items have separate parents and separate widget lists, so widgets of one size
    // are not reused for the other. The parent of the size not in use is hidden.
    const bool isBig = m_TuJianType == TUJIAN_BOSS;
    EngineUtils::SetActive(m_TransItemBigParent, isBig);
    EngineUtils::SetActive(m_TransItemSmallParent, !isBig);
    ShowEntries(isBig ? m_TransItemBigParent : m_TransItemSmallParent, nullptr,
                isBig ? m_BigUITujianItemWidgetList : m_SmallUITujianItemWidgetList,
                GetSubTabData(book, m_TuJianType, m_SubTabIndex),
                [](UITujianItemWidget& item, const auto& entry) { item.OnShow(entry); });
}

void UITujianTabWidget::Bind(UIBinder& ui) {
    // The handler looks up m_OnClick at the moment of the tap, so OnShow can replace the action on
    // each redraw without binding the button again.
    ui(m_BtnTab, "m_BtnTab", [this] { m_OnClick(); });
    ui(m_GoSelect, "m_BtnTab/m_GoSelect");
    ui(m_TransRedParent, "m_TransRedParent");
}

void UITujianTabWidget::OnShow(bool isSelected, bool hasReward, engine::Callback<void()> onClick) {
    m_OnClick = std::move(onClick);
    EngineUtils::SetActive(m_GoSelect, isSelected);
    m_RedPoint.CreateWidget(this, m_TransRedParent, hasReward);
}

void UITujianSubTabWidget::Bind(UIBinder& ui) {
    ui(m_BtnSubTab, "m_BtnSubTab", [this] { m_OnClick(); });
    ui(m_TxtLab, "m_BtnSubTab/m_TxtLab");
    ui(m_GoSelect, "m_GoSelect");
    ui(m_TxtLab2, "m_GoSelect/m_TxtLab2");
    ui(m_TransRedParent, "m_TransRedParent");
}

void UITujianSubTabWidget::OnShow(int subTab, bool isSelected, bool hasReward,
                                  engine::Callback<void()> onClick) {
    m_OnClick = std::move(onClick);
    // Pages count from 0 but are numbered from 1. The second label lies inside m_GoSelect, so both
    // need the number to read the same whether the page is selected or not.
    for (engine::Text* number : {m_TxtLab.Get(), m_TxtLab2.Get()})
        EngineUtils::SetText(number, std::to_string(subTab + 1));
    EngineUtils::SetActive(m_GoSelect, isSelected);
    m_RedPoint.CreateWidget(this, m_TransRedParent, hasReward);
}

void UITujianItemWidget::Bind(UIBinder& ui) {
    ui(m_TxtMonsterName, "m_TxtMonsterName");
    ui(m_TransAniRoot, "m_TransAniRoot");
    ui(m_BtnMonster, "m_BtnMonster", &UITujianItemWidget::OnClickBtnMonster);
    ui(m_TransRedParent, "m_TransRedParent");
    ui(m_GoLockObj, "m_GoLockObj");
}

void UITujianItemWidget::OnShow(const TujianDataMgr::Tujian& data) {
    constexpr int kOrder = 401;
    // Without a row there is no scale or offset to place the model with. The widget then keeps
    // what it showed before, including the entry that a tap opens.
    const auto* row = RowOf<ResTuJianDescExport>(data->ID);
    if (!row) return;
    // Has to be worked out before the next line stores the new entry, or the two would always be
    // equal.
    const bool isNew = m_TujianData != data;
    m_TujianData = data;
    const AwardState state = Book().GetAwardState(data->tuJianType, data->ID);
    const bool isLocked = state == AwardState::LOCK;
    if (const auto* display = RowOf<ResMonsterDisplayDescExport>(data->ID))
        m_TxtMonsterName->SetText(display->GetName());
    EngineUtils::SetActive(m_GoLockObj, isLocked);
    EngineUtils::SetActive(m_TxtMonsterName.Get(), !isLocked);
    // A locked monster must not show its model. Otherwise the model is loaded for a new entry or
    // when there is none, as after an unlock, and a redraw of the same entry, such as after a
    // claimed reward, leaves the loaded one alone.
    if (isLocked)
        m_UIModelCtrl.UnLoadMonster();
    else if (isNew || !m_UIModelCtrl.HasModel())
        m_UIModelCtrl.LoadMonster(data->ID, PlacementOf(*row, m_TransAniRoot, kOrder));
    m_RedPointEntry.CreateWidget(this, m_TransRedParent, state == AwardState::CAN_AWARD);
}

// Asks for the state again at the tap instead of remembering it from the last draw. A locked
// monster gives a tip and never reaches UITujianD from here.
void UITujianItemWidget::OnClickBtnMonster() {
    if (Book().GetAwardState(m_TujianData->tuJianType, m_TujianData->ID) == AwardState::LOCK)
        return UICommonTips::Show(Texts::MonsterIsUnknown);
    UIManager::Instance()->ShowWindow("UITujianD",
                                      UITujianParam{m_TujianData->tuJianType, m_TujianData->ID});
}

// --- one entry ---

void UITujianD::Bind(UIBinder& ui) {
    ui(m_BtnCloseBg, "m_BtnCloseBg", [this] { Close(); });
    ui(m_BtnQuit, "chuangkou/m_BtnQuit", [this] { Close(); });
    ui(m_TransModelRoot, "chuangkou/up/role/m_TransModelRoot");
    ui(m_TxtName, "chuangkou/xinxi/m_TxtName");
    ui(m_TxtDesc, "chuangkou/xinxi/m_TxtDesc");
    ui(m_TransRecommendParent, "chuangkou/tuijian/skills/m_TransRecommendParent");
    ui(m_SkillTemplate,
       "chuangkou/tuijian/skills/m_TransRecommendParent/UITujianRecommendSkillWidget");
    ui(m_TransAwardParent, "chuangkou/m_TransAwardParent");
    ui(m_BtnReward, "chuangkou/m_BtnReward", &UITujianD::OnClickBtnReward);
    ui(m_BtnRewardGry, "chuangkou/m_BtnRewardGry",
       [] { UICommonTips::Show(Texts::IsClaimedAlready); });
}

void UITujianD::Created() {
    RedrawOn(&UITujianD::OnShow, UIMsgIDDef::ON_TUJIANG_ETREWARD);
}

// Needs the parameter and both table rows before it touches anything: the name comes from the
// display row, while the text, skills, rewards and placement come from the bestiary row.
void UITujianD::OnShow() {
    constexpr int kOrder = 501;
    const auto* param = Param<UITujianParam>();
    const auto* row = param ? RowOf<ResTuJianDescExport>(param->ID) : nullptr;
    const auto* display = param ? RowOf<ResMonsterDisplayDescExport>(param->ID) : nullptr;
    if (!row || !display) return;
    m_TxtName->SetText(display->GetName());
    m_TxtDesc->SetText(row->GetDesc());

    // Drops the entries that are zero or negative, so they do not become empty icons: 101, 0, 205
    // leaves two widgets, for 101 and 205.
    std::vector<int> skills;
    std::ranges::copy_if(row->m_RecommendSkill, std::back_inserter(skills),
                         [](int skill) { return skill > 0; });
    ShowEntries(m_TransRecommendParent, m_SkillTemplate, m_UITujianRecommendSkillWidgets, skills,
                [](UITujianRecommendSkillWidget& widget, int skill) { widget.OnShow(skill); });
    UICommonRewardItem::Fill(*this, m_TransAwardParent, AwardsOf(row->m_Rewards),
                             m_UICommonRewardItems);
    m_UIModelCtrl.LoadMonster(param->ID, PlacementOf(*row, m_TransModelRoot, kOrder));

    // The two buttons take turns: exactly one is active. After a claim the award message runs
    // OnShow again, and the grey button replaces the other.
    const bool canClaim =
        Book().GetAwardState(param->tujianType, param->ID) == AwardState::CAN_AWARD;
    EngineUtils::SetActive(m_BtnReward, canClaim);
    EngineUtils::SetActive(m_BtnRewardGry, !canClaim);
}

// Just sends the request. The buttons stay as they are until a redraw finds a new award state.
void UITujianD::OnClickBtnReward() {
    if (const auto* param = Param<UITujianParam>()) Book().OnC2sHandbookReq(param->ID);
}

void UITujianRecommendSkillWidget::Bind(UIBinder& ui) {
    ui(m_ImgIcon, "m_ImgIcon");
}

void UITujianRecommendSkillWidget::OnShow(int skillID) {
    UISpriteUtils::SetSkillIconSprite(m_ImgIcon, skillID);
}
