/*
 * Runs the abyss screen, where floors are fought or swept, and the window that collects rewards
 * gathered over time. UIAbyssMain shows the floors in a scrolling list with two to a row: the list
 * asks OnUpdateInfinity for a row, the group widget splits it into floors, and each item draws
 * itself from the state of its floor. All of them read the abyss data manager afresh, so redrawing
 * after a message is enough to bring them up to date. UIAbyssGuaji draws its rewards on messages
 * too, but checks its clock on every frame.
 */
#include "ui/lobby/stages/UIAbyssMain.h"

#include <algorithm>
#include <utility>

#include "player/AccountDataMgr.h"
#include "player/LevelDataMgr.h"
#include "player/MatchDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/ParameterOf.h"
#include "tables/RowOf.h"
#include "tables/lobby/Abyss.h"
#include "tables/lobby/Systems.h"
#include "texts/Abyss.h"
#include "texts/General.h"
#include "texts/Stages.h"
#include "ui/lobby/UIInterfaceJumpUtils.h"
#include "ui/lobby/stages/UILevelHelper.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Items.h"
#include "ui_framework/messages/Stages.h"
#include "ui_framework/texts/TextOf.h"
#include "ui_framework/texts/UITimeUtils.h"

using enum MobaResDBMeta::BattleLevelType;
using enum MobaResDBMeta::ResSystemType;
using MobaResDBMeta::GlobalParameterType;

namespace {

// Looked up on each call instead of being kept; the manager must exist by then, as the pointer is
// not checked.
AbyssDataMgr& Abyss() {
    return *PlayerDataMgr::GetDataMgr<AbyssDataMgr>();
}

/// The number of battles and sweeps used today, and the daily limit.
std::pair<int, int> Attempts() {
    const AccountDataMgr& counts = *PlayerDataMgr::GetDataMgr<AccountDataMgr>();
    return {counts.GetCurMopUpCnt(LEVEL_ABYSS), counts.GetMaxMopUpCnt(LEVEL_ABYSS)};
}

}  // namespace

void UIAbyssMain::Bind(UIBinder& ui) {
    ui(m_Infinity, "sc/m_Infinity");
    ui(m_BtnGuaji, "gr_anniu/guaji/m_BtnGuaji",
       [] { UIManager::Instance()->ShowWindow("UIAbyssGuaji"); });
    ui(m_TransGuajiRedPoint, "gr_anniu/guaji/m_TransGuajiRedPoint");
    ui(m_BtnClose, "m_BtnClose", &UIAbyssMain::OnClickBtnClose);
    ui(m_TxtFloor, "Top/dangqian_guanqia/m_TxtFloor");
    ui(m_TxtChallenge, "Top/cishu/m_TxtChallenge");
    ui(m_BtnDesc, "Top/m_BtnDesc", &UIAbyssMain::OnClickBtnDesc);
    ui(m_UICurrencyBarWidgets, "Top/UICurrencyBarWidgetArray");
}

void UIAbyssMain::Created() {
    constexpr int kRows = 5;
    m_Infinity->InitPool(kRows);
    // Set before the list gets an amount, so that no row can be asked for without a function to
    // fill it.
    m_Infinity->updateChildrenCallback = [this](int index, engine::Object* node) {
        OnUpdateInfinity(index, node);
    };
    m_Infinity->SetAmount(0, true);
    // The answer to a won floor may arrive after the window has opened.
    RedrawOn(
        [this] {
            // Called for both messages, a finished sweep and a changed challenge. The floors are
            // redrawn without scrolling, so the player keeps their place.
            IgnoreRepeatedTaps();  // the rewards cover the button only a few frames later
            OnShowCurAbyssDesc();
            OnShowFloors(false);
        },
        UIMsgIDDef::ON_MOPUP_SUCCESS, UIMsgIDDef::UI_ABYSS_CHALLENGE);
    // The kind and amount of money are ignored, since the whole bar is drawn again.
    RegisterMessage(UIMsgIDDef::SyncMoneyNotify,
                    [this](MobaResDBMeta::MoneyType, int) { OnShowCurrencyBar(); });
    RegisterMessage(UIMsgIDDef::UI_ABYSS_AWARDNOTIFY, [this] { OnShowCasterRedPoint(); });
}

void UIAbyssMain::OnShow() {
    OnShowCurAbyssDesc();
    OnShowCurrencyBar();
    // The flag is used up here: the list scrolls to the current floor once, and later shows leave
    // it where the player left it.
    OnShowFloors(std::exchange(m_IsNew, false));
    OnShowCasterRedPoint();
}

void UIAbyssMain::OnShowCurAbyssDesc() {
    const auto [used, limit] = Attempts();
    m_TxtFloor->SetText(TextOf(Texts::Floor, Abyss().GetChallengeFloorID()));
    m_TxtChallenge->SetText(TextOf(Texts::AbyssAttempts, used, limit));
}

void UIAbyssMain::OnShowCurrencyBar() {
    // A tap on the money leads to the shop, and this window is then taken down.
    ShowMoney(m_UICurrencyBarWidgets, [] {
        UIInterfaceJumpUtils::JumpHall(SYSTEMTYPE_SHOP);
        UIManager::Instance()->DisableWindow("UIAbyssMain");
    });
}

/// `bRetPos` scrolls to the floor that the player can fight for.
void UIAbyssMain::OnShowFloors(bool bRetPos) {
    const std::vector<int>& floors = Abyss().GetAllFloorIDs();
    // Rounded up, so an odd last floor gets a row of its own: 7 floors make 4 rows.
    const int rows = static_cast<int>((floors.size() + 1) / 2);
    m_Infinity->SetAmount(rows, bRetPos);
    if (!bRetPos) return;
    const auto current = std::ranges::find(floors, Abyss().GetChallengeFloorID());
    // The sixth floor has index 5 and so lies in row 2. If the challenge floor is not in the list,
    // as may happen once all are passed, the last row is shown.
    const int row =
        current == floors.end() ? rows - 1 : static_cast<int>(current - floors.begin()) / 2;
    // After SetAmount, because the row must exist before the list can scroll to it.
    m_Infinity->ReFreshIndex(row);
}

void UIAbyssMain::OnUpdateInfinity(int index, engine::Object* node) {
    // Row 3 starts at floor index 6. The factor 2 must match the number of items bound in a group
    // widget, and the halving in OnShowFloors.
    CreateWidgetWithRoot<UIAbyssItemGroupWidget>(node)->OnShow(Abyss().GetAllFloorIDs(),
                                                               static_cast<size_t>(index) * 2);
}

void UIAbyssMain::OnShowCasterRedPoint() {
    m_GuajiRedPoint.CreateWidget(this, m_TransGuajiRedPoint, Abyss().IsVisiableRedPoint());
}

void UIAbyssMain::OnClickBtnDesc() {
    // The tip is placed in two dimensions, so the depth is dropped.
    const engine::Vec3 at = m_BtnDesc->Position();
    UICommonTips::Show(Texts::AboutAbyss, engine::TextAlignment::TopLeft, engine::Vec2{at.x, at.y},
                       TipsLayout::RIGHT_BOTTOM, -1.0f);
}

void UIAbyssMain::OnClickBtnClose() {
    // The window is taken down in the callback of the jump, not right after the call as from the
    // money bar.
    UIInterfaceJumpUtils::JumpHall(SYSTEMTYPE_CASTER,
                                   [] { UIManager::Instance()->DisableWindow("UIAbyssMain"); });
}

void UIAbyssItemGroupWidget::Bind(UIBinder& ui) {
    ui(m_GoDown, "m_GoDown");
    ui(m_Items, "UIAbyssItemArray");
}

void UIAbyssItemGroupWidget::OnShow(const std::vector<int>& floors, size_t first) {
    for (size_t i = 0; i < m_Items.size(); ++i) {
        // A row can be partly empty: with 7 floors the last row starts at 6, so its second item is
        // hidden and not drawn.
        const bool isShown = first + i < floors.size();
        EngineUtils::SetActive(m_Items[i].Get(), isShown);
        if (isShown) m_Items[i]->OnShow(floors[first + i]);
    }
    // Shown on the row that reaches the end of the floors: 6 + 2 >= 7, but not 4 + 2.
    EngineUtils::SetActive(m_GoDown, first + m_Items.size() >= floors.size());
}

void UIAbyssItemWidget::Bind(UIBinder& ui) {
    ui(m_TxtFloor, "cengshu/m_TxtFloor");
    ui(m_TransRewardParent, "UI/m_TransRewardParent");
    ui(m_BtnChange, "UI/m_BtnChange", &UIAbyssItemWidget::OnClickBtnChange);
    ui(m_TransChallengeModleParent, "UI/m_BtnChange/BOSS/MASK/m_TransChallengeModleParent");
    ui(m_GoIsPassed, "UI/m_BtnChange/m_GoIsPassed");
    ui(m_ImgGround, "UI/m_BtnChange/ground");
    ui(m_TxtMouup, "UI/m_BtnChange/m_TxtMouup");
    ui(m_BtnPass, "UI/m_BtnPass", [] { UICommonTips::Show(Texts::FloorIsPassed); });
    ui(m_BtnLock, "UI/m_BtnLock", [] { UICommonTips::Show(Texts::FloorIsLocked); });
    ui(m_TransLockModleParent, "UI/m_BtnLock/BOSS/MASK/m_TransLockModleParent");
}

void UIAbyssItemWidget::OnShow(int floor) {
    m_Floor = floor;
    m_AbyssState = Abyss().GetAbyssState(floor);
    m_TxtFloor->SetText(TextOf(Texts::Floor, floor));
    // A floor to sweep and a floor to fight share one button, and differ in its text and the
    // passed mark. Passed and locked floors have buttons of their own, which only show a tip.
    const bool canSweep = m_AbyssState == AbyssState::MOUUP;
    EngineUtils::SetActive(m_BtnChange, canSweep || m_AbyssState == AbyssState::CHALLENGE);
    EngineUtils::SetActive(m_GoIsPassed, canSweep);
    EngineUtils::SetActive(m_BtnPass, m_AbyssState == AbyssState::PASS);
    EngineUtils::SetActive(m_BtnLock, m_AbyssState == AbyssState::LOCK);
    const auto [used, limit] = Attempts();
    m_TxtMouup->SetText(canSweep ? TextOf(Texts::SweepFloor, used, limit)
                                 : TextOf(Texts::ChallengeFloor));
    // Grey as soon as the day's attempts are used up, for example 3 of 3; OnClickBtnChange makes
    // the same test.
    EngineUtils::SetGray(m_ImgGround, used >= limit);

    UICommonRewardItem::Fill(*this, m_TransRewardParent, UILevelHelper::GetFloorAwardData(floor),
                             m_UICommonRewardItems);
    LoadShowModel();
}

void UIAbyssItemWidget::LoadShowModel() {
    constexpr int kOrder = 210;
    // The table keeps scale and offsets as whole ten-thousandths: 15000 becomes 1.5.
    const auto metres = [](int tenThousandths) {
        return static_cast<float>(tenThousandths) / 10000;
    };
    // Always first, even if nothing is loaded afterwards: the item may have shown another floor or
    // state, whose monster must not stay.
    m_Model.UnLoadMonster();
    const auto* row = RowOf<ResAbyssDescExport>(m_Floor);
    const bool isNext = m_AbyssState == AbyssState::CHALLENGE;
    // Only the next floor and locked ones show a monster, each under its own parent, since the two
    // states use different buttons.
    if (!row || (!isNext && m_AbyssState != AbyssState::LOCK)) return;
    m_Model.Load(
        UIModelCtrl::PathOfMonster(row->iShowMonsterID()),
        {.parent = isNext ? m_TransChallengeModleParent.Get() : m_TransLockModleParent.Get(),
         .scale = metres(row->iScale()),
         .position = {metres(row->iOffsetX()), metres(row->iOffsetY()), metres(row->iOffsetZ())},
         .sortOrder = kOrder},
        "assetName load fail ");
}

void UIAbyssItemWidget::OnClickBtnChange() {
    // Counted again at the tap, as the number may have changed since the item was drawn. Without
    // attempts left, neither request is sent.
    const auto [used, limit] = Attempts();
    if (used >= limit) return UICommonTips::Show(Texts::NoAbyssTriesLeft);
    // The sweep request names the kind of level but no floor; the battle request below sends the
    // floor.
    if (m_AbyssState == AbyssState::MOUUP)
        return PlayerDataMgr::GetDataMgr<LevelDataMgr>()->OnC2sStateQuickPassReq(false, 1,
                                                                                 LEVEL_ABYSS);
    PlayerDataMgr::GetDataMgr<MatchDataMgr>()->OnC2sZelvoStartGameReq(m_Floor, LEVEL_ABYSS);
}

void UIAbyssGuaji::Bind(UIBinder& ui) {
    // Destroys the window instead of disabling it as the main one is, and serves both buttons.
    const auto close = [] { UIManager::Instance()->DestroyWindow("UIAbyssGuaji"); };
    ui(m_BtnClose, "m_BtnClose", close);
    ui(m_BtnQuit, "chuangkou/m_BtnQuit", close);
    ui(m_TxtTitle, "chuangkou/cengshu/m_TxtTitle");
    ui(m_TransRewardContent, "chuangkou/RewardScrollView/Viewport/m_TransRewardContent");
    ui(m_GoEmpty, "chuangkou/RewardScrollView/m_GoEmpty");
    ui(m_TxtTime, "chuangkou/time/shijian/m_TxtTime");
    ui(m_BtnQuickMopup, "chuangkou/m_BtnQuickMopup", &UIAbyssGuaji::OnClickBtnQuickMopup);
    ui(m_TransItemArray, "chuangkou/m_TransItemArray");
}

void UIAbyssGuaji::Created() {
    RegisterMessage(UIMsgIDDef::UI_ABYSS_AWARDNOTIFY, [this] { OnShowAwards(); });
}

void UIAbyssGuaji::OnShow() {
    // The parameter is in hours, the clock in seconds: 12 gives 43200. Frame uses it as the upper
    // limit.
    hootMaxTime = ParameterOf(GlobalParameterType::GLOBALPARAMETERE_ABYSS_ONHOOKTIME_LIMIT) * 3600;
    // No real time gives -1, so the next Frame writes the text even at 0 minutes.
    m_ShownMinutes = -1;
    const int floor = Abyss().GetMaxPassFloorID();
    m_TxtTitle->SetText(TextOf(Texts::PassedFloors, floor));
    OnShowRates(floor);
    OnShowAwards();
}

void UIAbyssGuaji::OnShowRates(int floor) {
    const auto* row = RowOf<ResOnHootDescExport>(floor);
    for (size_t i = 0; i < m_TransItemArray.size(); ++i) {
        // Without a row for the floor, for example when none is passed, each slot has no rate and
        // is hidden.
        const OnHootRewardExport* rate = row ? row->GetReward(static_cast<int>(i)) : nullptr;
        const bool isShown = rate && rate->iAwardID() > 0;
        const engine::Ref<engine::Object>& slot = m_TransItemArray[i];
        EngineUtils::SetActive(slot, isShown);
        if (!isShown) continue;
        const engine::Ref<engine::Object> icon = slot->Find("m_ImgItemIcon"),
                                          amount = slot->Find("m_TxtItemNum");
        UISpriteUtils::SetGoodsIconSprite(icon->Get<engine::Image>(), rate->iAwardID());
        EngineUtils::SetText(amount->Get<engine::Text>(),
                             TextOf(Texts::PerHour, rate->iAwardNum()));
    }
}

void UIAbyssGuaji::OnShowAwards() {
    std::vector<UICommonAwardTipsData> awards;
    // The manager's list is copied into the form that the shared reward items take.
    for (const proto::AwardData& award : Abyss().GetHookUpAward())
        awards.push_back({.awardID = award.award_id, .awardNum = award.award_num});
    UICommonRewardItem::Fill(*this, m_TransRewardContent, awards, m_UICommonRewardItemList);
    // The empty notice and the grey button follow the same list that OnClickBtnQuickMopup tests.
    EngineUtils::SetActive(m_GoEmpty, awards.empty());
    EngineUtils::SetGray(m_BtnQuickMopup->Get<engine::Image>(), awards.empty());
}

void UIAbyssGuaji::Frame() {
    // Stays 0 until the first floor is passed, as nothing is gathered before that.
    int elapsed = 0;
    if (Abyss().GetMaxPassFloorID() >= 1)
        elapsed = std::clamp(UIMainContext::GetServerTime() - Abyss().GetAbyssHangupTime(), 0,
                             std::max(hootMaxTime, 0));
    // The text is set only when the minute changes: 120 and 179 seconds both give 2, so the frames
    // between them stop here.
    if (elapsed / 60 == m_ShownMinutes) return;
    m_ShownMinutes = elapsed / 60;
    m_TxtTime->SetText(UITimeUtils::GetTime5(elapsed));
}

void UIAbyssGuaji::OnClickBtnQuickMopup() {
    // The rewards stay on screen after the request; they are drawn again when UI_ABYSS_AWARDNOTIFY
    // arrives.
    if (Abyss().GetHookUpAward().empty()) return UICommonTips::Show(Texts::NothingToCollect);
    Abyss().OnC2sGetAbyssHangUpAwardReq();
}
