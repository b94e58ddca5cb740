/*
 * Runs the wheel's main window: a tap on a spin button checks the price and sends a request, and
 * the award message starts the lights or, if they are skipped, shows the prizes at once. Frame
 * moves the lights on and passes each event to the fields, until OnFinished queues the prizes and
 * redraws the wheel. The fields, the guarantee and the animation all count the fields in the order
 * of GetZhuanpanItemDatas, so that order must match the widgets on the wheel. Money, quests and
 * buttons are redrawn by messages on their own.
 */
#include "ui/lobby/wheel/UIZhuanpanMain.h"

#include <algorithm>

#include "audio/AudioMgr.h"
#include "audio/AudioPath.h"
#include "engine/canvas/Layout.h"
#include "engine_core/Clock.h"
#include "engine_core/Format.h"
#include "foundation/LogUtils.h"
#include "player/PlayerDataMgr.h"
#include "player/ShopDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/Enumerations.h"
#include "tables/Ids.h"
#include "tables/RowOf.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Turntable.h"
#include "tables/lobby/Activities.h"
#include "tables/lobby/GlobalParameters.h"
#include "texts/Wheel.h"
#include "ui/lobby/events/ActivityQuestRow.h"
#include "ui/lobby/wheel/WheelCommon.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/dialogs/UITipsQueueMgr.h"
#include "ui_framework/messages/Items.h"
#include "ui_framework/messages/Shop.h"
#include "ui_framework/messages/Tasks.h"
#include "ui_framework/texts/TextOf.h"

using enum MobaResDBMeta::ActivityQuestState;

namespace {

// A limit below 1 means no limit. With a limit of 3, the field is available after 2 awards and
// used up after 3.
bool IsAvailable(const ZhuanpanItemData& field) {
    return field.limitNum < 1 || field.awardNum < field.limitNum;
}

/// The price of one spin; null when the table has none.
const ResGlobalSystemParametersDescExport* Price() {
    return RowOf<ResGlobalSystemParametersDescExport>(static_cast<int>(
        MobaResDBMeta::GlobalParameterType::GLOBALPARAMETERE_RESUMEZHUANPANCOIN_CNT));
}

void OpenCoinStore() {
    UIManager::Instance()->ShowWindow("UIZhuanpanCoinStore");
}

}  // namespace

// --- the window ---

void UIZhuanpanMain::Bind(UIBinder& ui) {
    // Gets no action, so a tap on the background does not close this window as it does in the
    // wheel's smaller ones.
    ui(m_BtnCloseBg, "m_BtnCloseBg");
    ui(m_AniWheel_10, "chuangkou/zhuanpan/m_AniWheel_10");
    ui(m_BtnProbability, "chuangkou/zhuanpan/m_BtnProbability",
       [] { UIManager::Instance()->ShowWindow("UIZhuanpanGailv"); });
    ui(m_TransProbability, "chuangkou/zhuanpan/gailv");
    ui(m_TxtProbability1, "chuangkou/zhuanpan/gailv/m_TxtProbability1");
    ui(m_TxtProbability2, "chuangkou/zhuanpan/gailv/m_TxtProbability2");
    ui(m_TxtTime, "chuangkou/top/m_TxtTime");
    ui(m_BtnTitle, "chuangkou/top/m_BtnTitle", [this] { OnShowRules(*m_BtnTitle, true); });
    ui(m_BtnDesc, "chuangkou/top/m_BtnDesc", [this] { OnShowRules(*m_BtnDesc, false); });
    ui(m_UICurrencyBarWidget, "chuangkou/top/UICurrencyBarWidget");
    ui(m_ImgZhuanpanProgress, "chuangkou/jindu/bar/m_ImgZhuanpanProgress");
    // The bar lies outside the scrolled area while the rewards move with it, so its length has to
    // be worked out again at each scroll.
    ui(m_ScrollProgress, "chuangkou/jindu/m_ScrollProgress",
       [this](engine::Vec2) { OnShowProgressBar(); });
    ui(m_TransProgressParent, "chuangkou/jindu/m_ScrollProgress/Viewport/m_TransProgressParent");
    ui(m_ProgressTemplate,
       "chuangkou/jindu/m_ScrollProgress/Viewport/m_TransProgressParent/"
       "UIZhuanpanProgressItemWidget");
    ui(m_TxtTotleWheel, "chuangkou/m_TxtTotleWheel");
    ui(m_ToggleSkipAnimation, "chuangkou/m_ToggleSkipAnimation");
    ui(m_UIZhuanpanItemWidgets, "chuangkou/zhuanpan/UIZhuanpanArray");
    ui(m_UIZhuanpanAwardBtnWidgets, "chuangkou/UIZhuanpanAwardBtnArray");
    ui(m_UIZhuanpanBtnWidgets, "chuangkou/down/ZhuanpanBtnArray");
    ui(m_BtnClose, "chuangkou/down/m_BtnClose", [this] {
        Close();
        UIManager::Instance()->ShowWindow("UIMainEnter");
    });
}

void UIZhuanpanMain::Created() {
    using namespace UIMsgIDDef;
    // No message redraws the fields or the guarantee. They wait for OnFinished, so that they do
    // not give away the result while the lights still run.
    RegisterMessage(UI_WHEEL_AWARD_RSP, &UIZhuanpanMain::OnWheelAwardRsp);
    RedrawOn(&UIZhuanpanMain::OnShowMoney, SyncMoneyNotify);
    RedrawOn(&UIZhuanpanMain::OnShowQuests, ON_ACTIVITYCOUNTERCHANGE_NOTIFY,
             ON_ACTIVITYTASKSTATECHANGE_NOTIFY);
    RedrawOn(&UIZhuanpanMain::OnShowButtons, ON_PAYRECHARGEINGO_NOTIFY, ON_FETCHSHOPDATALIST_RSP,
             ON_SHOPBUYITEMSUCCESS_RSP);
}

void UIZhuanpanMain::OnOpen() {
    // The effect may still be on if the window was hidden during a multiple spin, as OnHide stops
    // only the lights.
    EngineUtils::SetActive(m_AniWheel_10, false);
}

void UIZhuanpanMain::OnShow() {
    // The window is drawn at once from the data at hand; when the shop list arrives,
    // ON_FETCHSHOPDATALIST_RSP redraws the buttons with their red points.
    PlayerDataMgr::GetDataMgr<ShopDataMgr>()->OnC2sFetchActivityWheelShopListReq();
    OnShowMoney();
    OnShowGuarantee();
    OnShowItems();
    OnShowQuests();
}

/// Stops the lights. Their prizes are already credited, and are not announced any more.
void UIZhuanpanMain::OnHide() {
    m_Animation.Stop();
    UIIWindow::OnHide();
}

void UIZhuanpanMain::OnShowMoney() {
    m_UICurrencyBarWidget->OnShow(Ids::Items::SpinToken, &OpenCoinStore);
    m_UIZhuanpanAwardBtnWidgets[0]->OnShow(1);
    m_UIZhuanpanAwardBtnWidgets[1]->OnShow(WheelAnimation::kMultiSpinCount);
}

void UIZhuanpanMain::OnShowItems() {
    const auto& fields = Wheel().GetZhuanpanItemDatas();
    // Stops at the shorter list: fields without a widget are not drawn, and widgets without a
    // field keep their look.
    for (size_t i = 0; i < std::min(fields.size(), m_UIZhuanpanItemWidgets.size()); ++i)
        m_UIZhuanpanItemWidgets[i]->OnShow(fields[i]);
}

/// The first field has the main prize.
void UIZhuanpanMain::OnShowGuarantee() {
    const auto& fields = Wheel().GetZhuanpanItemDatas();
    if (fields.empty()) return;
    const ZhuanpanItemData& mainPrize = fields.front();
    // The guarantee is hidden once the main prize has reached its limit, since further spins
    // cannot bring it, and also if it has none.
    EngineUtils::SetActive(m_TransProbability,
                           IsAvailable(mainPrize) && mainPrize.guaranteeNum > 0);
    m_TxtProbability1->SetText(TextOf(Texts::GrandPrizeWithin, mainPrize.guaranteeNum));
    // An update may lower the guarantee below the number of spins already missed.
    const int spinsLeft = std::max(mainPrize.guaranteeNum - mainPrize.missNum, 1);
    // A guarantee of 50 with 12 spins missed gives 38. If the guarantee drops to 40 after 45
    // misses, the difference is -5 and the text says 1.
    m_TxtProbability2->SetText(TextOf(Texts::SpinsToGrandPrize, spinsLeft));
    m_TxtTotleWheel->SetText(TextOf(Texts::SpinsInAll, Wheel().WheelTimes()));
}

void UIZhuanpanMain::OnShowButtons() {
    m_UIZhuanpanBtnWidgets[0]->OnShow("UIZhuanpanTask", Wheel().IsRedpointByTask());
    m_UIZhuanpanBtnWidgets[1]->OnShow("UIZhuanpanGift", Wheel().IsRedPointByGift());
    m_UIZhuanpanBtnWidgets[2]->OnShow("UIZhuanpanStore", false);
}

void UIZhuanpanMain::OnShowQuests() {
    OnShowButtons();
    OnShowProgress();
}

void UIZhuanpanMain::OnShowProgress() {
    ShowEntries(m_TransProgressParent, m_ProgressTemplate, m_UIZhuanpanProgressItemWidgets,
                Wheel().GetZhuanpanProgressData(),
                [](UIZhuanpanProgressItemWidget& item, const auto& quest) { item.OnShow(quest); });
    // The bar is measured from the positions of the items, so the layout must be up to date before
    // OnShowProgressBar reads them; new items would otherwise have no proper place yet.
    engine::RebuildLayout(m_TransProgressParent);
    OnShowProgressBar();
}

/// The bar ends between the last reward reached and the next one, wherever they are scrolled.
void UIZhuanpanMain::OnShowProgressBar() {
    const auto& items = m_UIZhuanpanProgressItemWidgets;
    engine::RectTransform& bar = *m_ImgZhuanpanProgress->Box();
    if (items.empty()) return bar.SetSizeDelta({});
    // All distances are measured from the start of the bar, in the space of its parent. The items
    // live under another parent, so their world positions are converted first.
    const float from = m_ImgZhuanpanProgress->LocalPosition().x;
    const auto distanceTo = [&](ptrdiff_t index) {
        const engine::Vec3 position = items[index]->Owner()->Position();
        return m_ImgZhuanpanProgress->Parent()->PointToLocal(position).x - from;
    };
    const int turns = Wheel().WheelTimes();
    // Searches from the back for the last reward whose target is reached, which needs the items in
    // rising order of target. With targets 10, 20 and 30 and 25 turns it stops at 20.
    const auto last = std::find_if(items.rbegin(), items.rend(), [turns](const auto& item) {
        return item->GetTargetCount() <= turns;
    });
    // Turns the reverse iterator into an index: in the example above 2 items remain up to rend(),
    // which gives 1. If nothing was found, last equals rend() and the result is -1.
    const ptrdiff_t reached = items.rend() - last - 1;  // -1: no reward reached
    // Once all rewards are reached, next is the same item as reached. The rest is then 0 and the
    // bar ends at the last reward, however many turns follow.
    const ptrdiff_t next = std::min(reached + 1, std::ssize(items) - 1);
    const int target = items[next]->GetTargetCount();
    const float progress = target > 0 ? static_cast<float>(turns) / static_cast<float>(target) : 0;
    // Before the first reward the bar grows from its own start: 5 turns with a first target of 10
    // at distance 100 give 0 + 0.5 * 100 = 50. A reward scrolled past the start has a negative
    // distance, which counts as 0.
    const float begin = reached < 0 ? 0 : std::max(distanceTo(reached), 0.0f);
    const float rest =
        reached < 0 ? std::max(distanceTo(next), 0.0f) : distanceTo(next) - distanceTo(reached);
    bar.SetSize(engine::Axis::Horizontal, std::max(begin + progress * rest, 0.0f));
}

// --- spinning ---

void UIZhuanpanMain::OnWheelAwardRsp(const std::vector<int32_t>& awardIDs, int count) {
    // Stored before anything else, because OnFinished reads it, either right below or when the
    // lights end.
    m_WheelAwardList = awardIDs;
    // With the toggle on, Start is not called at all. If it returns false there is nothing to
    // play, and the prizes are shown at once as well.
    if (m_ToggleSkipAnimation->IsChecked() || !m_Animation.Start(awardIDs, count))
        return OnFinished();
    // Clears the marks of the last spin; Frame sets new ones at the Prizes event.
    for (const auto& field : m_UIZhuanpanItemWidgets) field->SetWon(false);
    EngineUtils::SetActive(m_AniWheel_10, !m_Animation.IsSingle());
    if (AudioMgr* audio = AudioMgr::Ins())
        audio->PlayAudio(m_Animation.IsSingle() ? AudioPath::WheelAudio1 : AudioPath::WheelAudio10,
                         AudioMgr::AudioType::AUDIO_EFFECT);
}

void UIZhuanpanMain::Frame() {
    m_TxtTime->SetText(WheelLeftTime("{0}"));
    // Advances in each frame, also when no spin runs. Most of the work below is for frames in
    // which the lights change, so None leaves early.
    const WheelAnimation::Event event = m_Animation.Advance(engine::Clock::DeltaTime());
    if (event == WheelAnimation::Event::None) return;
    if (event == WheelAnimation::Event::End) return OnFinished();
    const auto contains = [](const std::vector<int>& fields, size_t field) {
        return std::ranges::count(fields, static_cast<int>(field)) > 0;
    };
    for (size_t i = 0; i < m_UIZhuanpanItemWidgets.size(); ++i) {
        // Lit() and Prizes() hold indexes of fields, not IDs of prizes, so they are compared with
        // the position of the widget.
        m_UIZhuanpanItemWidgets[i]->SetLit(contains(m_Animation.Lit(), i));
        if (event == WheelAnimation::Event::Prizes)
            m_UIZhuanpanItemWidgets[i]->SetWon(contains(m_Animation.Prizes(), i));
    }
    if (event == WheelAnimation::Event::Prizes) EngineUtils::SetActive(m_AniWheel_10, false);
}

void UIZhuanpanMain::OnFinished() {
    IgnoreRepeatedTaps();  // the prizes cover the buttons only a few frames later
    UICommonAwardTipsParam won;
    // An ID without a row is left out, and the other prizes are still shown.
    for (const int id : m_WheelAwardList)
        if (const auto* row = RowOf<ResZhuanpanAwardDescExport>(id))
            won.awardDataList.push_back(
                {.awardID = row->iRewardID(), .awardNum = row->iRewardNum()});
    UIManager::Instance()->GetUITipsQueueMgr()->Enqueue(
        {.tipsType = TipsType::TIPS_AWARD, .tipsPath = "UICommonAwardTips", .awardParam = won});
    // The spin has changed the awards given, the spins missed and the number of turns, so these
    // three parts are drawn again. OnShowItems also clears the light and the won marks.
    OnShowItems();
    OnShowGuarantee();
    OnShowProgress();
}

void UIZhuanpanMain::OnShowRules(const engine::Object& at, bool isLeft) const {
    const engine::Vec3 position = at.Position();
    UICommonTips::Show(Texts::WheelRules, engine::TextAlignment::TopLeft,
                       engine::Vec2{position.x, position.y},
                       isLeft ? TipsLayout::LEFT_BOTTOM : TipsLayout::CENTER_BOTTOM, -1.0f);
}

// --- its parts ---

void UIZhuanpanItemWidget::Bind(UIBinder& ui) {
    ui(m_GoSelect, "m_GoSelect");
    ui(m_Award, "m_TransAwardParent");
    ui(m_GoLimit, "m_GoLimit");
    ui(m_TxtLimit, "m_GoLimit/m_TxtLimit");
    ui(m_GoFinishedSelect, "m_GoFinishedSelect");
}

void UIZhuanpanItemWidget::OnShow(const ZhuanpanItemData& field) {
    const auto* row = RowOf<ResZhuanpanAwardDescExport>(field.id);
    if (!row) return LogUtils::LogError("UIZhuanpanItemWidget.descExport is invalid {0}", field.id);
    // A prize that has reached its limit stays on the wheel but is grayed.
    m_Award[0]->OnShow(
        {.awardID = row->iRewardID(), .awardNum = row->iRewardNum(), .bGray = !IsAvailable(field)},
        1);
    EngineUtils::SetActive(m_GoLimit, field.limitNum > 0);
    m_TxtLimit->SetText(TextOf(Texts::IsLimited, field.limitNum));
    SetLit(false);
    SetWon(false);
}

void UIZhuanpanItemWidget::SetLit(bool isLit) {
    EngineUtils::SetActive(m_GoSelect, isLit);
}
void UIZhuanpanItemWidget::SetWon(bool isWon) {
    EngineUtils::SetActive(m_GoFinishedSelect, isWon);
}

void UIZhuanpanAwardBtnWidget::Bind(UIBinder& ui) {
    ui(m_BtnAward, "m_BtnAward", &UIZhuanpanAwardBtnWidget::OnClickBtnAward);
    ui(m_UISystemItemResumeWidget, "UISystemItemResumeWidget");
}

void UIZhuanpanAwardBtnWidget::OnShow(int times) {
    m_Times = times;
    // Without a price row the cost keeps its last look; a tap then logs the error and sends
    // nothing.
    if (const auto* price = Price())
        m_UISystemItemResumeWidget->OnShow(Ids::Items::SpinToken,
                                           times * price->GetParameterValue(0));
}

void UIZhuanpanAwardBtnWidget::OnClickBtnAward() {
    using enum MobaResDBMeta::MoneyType;
    // The cast is unchecked, so this widget may only be placed in UIZhuanpanMain.
    const auto* window = static_cast<const UIZhuanpanMain*>(GetUIIWindow());
    // A second spin during the lights would replace m_WheelAwardList before its prizes were shown.
    if (window->IsAnimationing()) return;
    const auto* price = Price();
    if (!price)
        return LogUtils::LogError("resumeDesc is invalid :GLOBALPARAMETERE_RESUMEZHUANPANCOIN_CNT");
    // The price is for one spin: 5 spins at a price of 2 need 10 coins. If the player has fewer,
    // the coin store opens and no request is sent.
    if (UIMainContext::GetMoney(MONEYTYPE_ZHUANPANGOLD) < m_Times * price->GetParameterValue(0))
        return OpenCoinStore();
    Wheel().OnC2sStartActiveWheelReq(m_Times);
}

void UIZhuanpanBtnWidget::Bind(UIBinder& ui) {
    ui(m_BtnActivity, "m_BtnActivity", [this] { UIManager::Instance()->ShowWindow(m_Window); });
    ui(m_TransRedPoint, "m_TransRedPoint");
}

void UIZhuanpanBtnWidget::OnShow(UIWindowName window, bool hasRedPoint) {
    m_Window = window;
    m_RedpointEntry.CreateWidget(this, m_TransRedPoint, hasRedPoint);
}

void UIZhuanpanProgressItemWidget::Bind(UIBinder& ui) {
    ui(m_Award, "m_TransAwardParent");
    ui(m_TxtTeskNum, "m_TxtTeskNum");
    ui(m_GoCanGetReward, "m_GoCanGetReward");
    ui(m_TransRedPointParent, "m_TransRedPointParent");
}

void UIZhuanpanProgressItemWidget::OnShow(const ActivityDataMgr::Quest& quest) {
    const auto* row = RowOf<ResActivityQuestDescExport>(quest->quest_id);
    if (!row) return LogUtils::LogError("The wheel has no reward {0}", quest->quest_id);
    // Kept for OnShowProgressBar, which reads it through GetTargetCount, so an item must be shown
    // before the bar is measured.
    m_TargetCount = row->iTargetCount();
    // FINISH means reached but not yet claimed; the highlight and the red point both follow it and
    // go off together.
    const bool canClaim = quest->quest_state == ACTIVITYQUESTSTATE_FINISH;
    m_Award[0]->OnShow(ActivityQuestRow::AwardOf(quest, *row), 1);
    m_TxtTeskNum->SetText(
        engine::Format("{0}/{1}", ActivityQuestRow::CountOf(*quest, m_TargetCount), m_TargetCount));
    EngineUtils::SetActive(m_GoCanGetReward, canClaim);
    m_UIRedPointEntry.CreateWidget(this, m_TransRedPointParent, canClaim);
}
