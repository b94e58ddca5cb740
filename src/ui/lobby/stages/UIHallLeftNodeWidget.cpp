/*
 * Draws the entry buttons of the stage page from one table, kTargets, which gives the system,
 * window and node paths of each button. Bind makes one element of m_Entries per table row, and
 * OnShow walks both by the same index, so the two must keep equal length and order. A tap goes
 * through OpenTarget, which shows the window or leaves the lobby for it. OnShow can be repeated
 * whenever something changes, as it asks SystemMgr anew for visibility and red points.
 */
#include "ui/lobby/stages/UIHallLeftNodeWidget.h"

#include <array>

#include "engine/assets/Assets.h"
#include "player/PassCardDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/SystemMgr.h"
#include "tables/lobby/PassCards.h"
#include "tables/lobby/Systems.h"
#include "texts/Events.h"
#include "ui/lobby/UIInterfaceJumpUtils.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"

using enum MobaResDBMeta::ResSystemType;

namespace {

// The node is switched on and off as a whole, the button takes the tap and redPointParent holds
// the dot. The last two paths lie at or below the node, so hiding the node hides them too; a new
// row has to keep to this.
struct Target {
    MobaResDBMeta::ResSystemType system;
    UIWindowName window;
    const char *node, *button, *redPointParent;
    bool fillsScreen = false;  // it shows the lobby again when it closes
};

constexpr std::array kTargets{
    Target{SYSTEMTYPE_PASSCARD, "UIBPMain", "gr/m_BtnPasscardNode", "gr/m_BtnPasscardNode",
           "gr/m_BtnPasscardNode/m_TransPassCardRedParent", true},
    Target{SYSTEMTYPE_ACTIVITY, "UIActivityMain", "gr/m_TransActivityNode",
           "gr/m_TransActivityNode/m_BtnActivity",
           "gr/m_TransActivityNode/m_TransActivityRedParent", true},
    Target{SYSTEMTYPE_OPSERVERACTIVITY, "UIQiriMain", "gr/m_TransOpenServerActivityNode",
           "gr/m_TransOpenServerActivityNode/m_BtnOpenServer",
           "gr/m_TransOpenServerActivityNode/m_TransOpenServerRedParent"},
    Target{SYSTEMTYPE_FIRSTCHARGE, "UI1stCharge", "gr/m_TransRechargeNode",
           "gr/m_TransRechargeNode/m_BtnFirstCharge",
           "gr/m_TransRechargeNode/m_TransFirstRechargeRedParent"},
    Target{SYSTEMTYPE_MONTHCARD, "UIMonthlyCardMain", "gr/m_TransYuekaNode",
           "gr/m_TransYuekaNode/m_BtnMonthCard", "gr/m_TransYuekaNode/m_TransMonthCardRedParent"},
    Target{SYSTEMTYPE_ZHUANPAN, "UIZhuanpanMain", "gr_R/m_TransZhuanpanNode",
           "gr_R/m_TransZhuanpanNode/m_BtnZhuanpan",
           "gr_R/m_TransZhuanpanNode/m_TransZhuanpanRedParent"},
    Target{SYSTEMTYPE_DAYTASK, "UIDailyTasks", "gr_R/m_GoTasksNode", "gr_R/m_GoTasksNode/m_BtnTask",
           "gr_R/m_GoTasksNode/m_TransDailyTaskRedParent"},
    Target{SYSTEMTYPE_RANK, "UIRank", "gr_R/m_GoRankNode", "gr_R/m_GoRankNode/m_BtnRank",
           "gr_R/m_GoRankNode/m_TransRankRedParent"},
};

void OpenTarget(const Target& target) {
    // The event may have ended since the page was shown.
    if (target.system == SYSTEMTYPE_OPSERVERACTIVITY &&
        !SystemMgr::Inst().IsVisiableSystem(target.system))
        return UICommonTips::Show(Texts::OpeningNotHere);
    // A window that fills the screen goes through LeaveLobby, which is also given the name of the
    // stage page; the others open while the page stays.
    if (target.fillsScreen)
        return UIInterfaceJumpUtils::LeaveLobby("UIHallLevelMain", target.window);
    UIManager::Instance()->ShowWindow(target.window);
}

}  // namespace

void UIHallLeftNodeWidget::Bind(UIBinder& ui) {
    ui(m_SliderPasscard, "gr/m_BtnPasscardNode/m_SliderPasscard");
    ui(m_TxtPasscardLevel, "gr/m_BtnPasscardNode/PasscardLevelBg/m_TxtPasscardLevel");
    // Sized before the loop, so that the elements whose fields are being bound do not move while
    // it runs.
    m_Entries.resize(kTargets.size());
    for (size_t i = 0; i < kTargets.size(); ++i) {
        const Target& target = kTargets[i];
        ui(m_Entries[i].node, target.node);
        // The captured reference outlives Bind because it names an element of kTargets, which
        // exists for the whole run of the program.
        ui(m_Entries[i].button, target.button, [&target] { OpenTarget(target); });
        ui(m_Entries[i].redPointParent, target.redPointParent);
    }
}

void UIHallLeftNodeWidget::OnShowPasscard() {
    const auto* pass = PlayerDataMgr::GetDataMgr<PassCardDataMgr>()->GetPassCardTypeRunTimeData(
        MobaResDBMeta::PassCardType::PASSCARD_VIRGER);
    if (!pass) return;
    const auto [now, total] = pass->GetLevelProgress();
    // Both values are converted before the division, so whole numbers such as 30 of 120 give 0.25
    // and not 0. The total must not be zero.
    m_SliderPasscard->SetValue(static_cast<float>(now) / static_cast<float>(total));
    m_TxtPasscardLevel->SetText(std::to_string(pass->passCardCurLevel));
}

void UIHallLeftNodeWidget::OnShow() {
    OnShowPasscard();
    const SystemMgr& systems = SystemMgr::Inst();
    for (size_t i = 0; i < kTargets.size(); ++i) {
        // Hide buttons to screens that this client does not have yet.
        const bool isAvailable = systems.IsVisiableSystem(kTargets[i].system) &&
                                 engine::Assets::Exists(UIManager::PathOf(kTargets[i].window));
        EngineUtils::SetActive(m_Entries[i].node, isAvailable);
        // A hidden entry gets no update of its red point; the dot lies below the hidden node and
        // is brought up to date when the entry is shown again.
        if (isAvailable)
            m_Entries[i].redPoint.CreateWidget(this, m_Entries[i].redPointParent,
                                               systems.IsRedPointSystem(kTargets[i].system));
    }
}
