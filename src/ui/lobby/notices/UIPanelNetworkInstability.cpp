/*
 * Tells the player about a lost, recovering or slow battle connection, in one window whose text
 * depends on the state passed as its parameter. UpdateNetInStaBility is driven by ping values: it
 * first lets CheckDisConnect report reconnecting or catching up, and only then times slow pings.
 * The timers are static, so they outlive any one window. The time limits of the slow warning are
 * checked only when a ping comes in, as nothing here runs per frame.
 */
#include "ui/lobby/notices/UIPanelNetworkInstability.h"

#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattlePhases.h"
#include "engine_core/Clock.h"
#include "net/BattleNetMgr.h"
#include "net/NetMgr.h"
#include "texts/Connection.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

// Seconds: how long the connection must be slow, how long the warning stays, and the least time
// between the starts of two warnings.
constexpr double fDelayTime = 7, fLifeTime = 3, fCoolDownTime = 30;

double Now() {
    return engine::Clock::RealTime();
}

// Null until NetMgr exists, so callers test it.
const BattleNetMgr* Link() {
    return NetMgr::Instance() ? NetMgr::Instance()->GetBattleNetMgr() : nullptr;
}

}  // namespace

void UIPanelNetworkInstability::Bind(UIBinder& ui) {
    ui(txtText, "tips/txtText");
}

void UIPanelNetworkInstability::OnShow() {
    const auto* type = Param<NetWorkType>();
    txtText->SetText(TextOf(type ? *type : NetWorkType::Nomal));
    Owner()->SetAsLastSibling();
}

std::string UIPanelNetworkInstability::TextOf(NetWorkType type) {
    const UIManager& ui = *UIManager::Instance();
    const Battle* battle = BattleCore::CurBattle();
    const int retries = Link() ? Link()->GetBattleReconnectCnt() : 0;
    switch (type) {
        case NetWorkType::DisNet:
            return ui.GetLanguageByKey(Texts::NoConnection);
        case NetWorkType::Connecting:
            return retries < 1 ? ui.GetLanguageByKey(Texts::ConnectingToBattle)
                               : ui.GetLanguageByKey(Texts::Reconnecting, retries,
                                                     BattleNetMgr::kMaxRetries);
        case NetWorkType::RecoverGame:
            return battle ? ui.GetLanguageByKey(Texts::ReturningToBattle, battle->GetCurrentFrame(),
                                                battle->GetServersCurrentFrame())
                          : ui.GetLanguageByKey(Texts::Reconnecting, 0, 0);
        case NetWorkType::UnState:
            return ui.GetLanguageByKey(Texts::UnstableConnection);
        default:
            return "";
    }
}

void UIPanelNetworkInstability::Show(NetWorkType type) {
    UIManager::Instance()->ShowWindow("UICommonTips2", type);
}

void UIPanelNetworkInstability::Hide() {
    if (IsShow()) UIManager::Instance()->HideWindow("UICommonTips2");
}

void UIPanelNetworkInstability::OnHide() {
    UIIWindow::OnHide();
    fStartShowTime = 0;
}

bool UIPanelNetworkInstability::IsShow() {
    return UIManager::Instance()->IsWindowVisable("UICommonTips2");
}

bool UIPanelNetworkInstability::IsCoolDown() {
    // Counts from the start of the last warning: one shown at 100 s allows the next from 130 s.
    return Now() - fStartCoolTime >= fCoolDownTime;
}

bool UIPanelNetworkInstability::CheckDisConnect() {
    // A missing link counts as still connecting.
    if (!Link() || Link()->IsBattleReconnect() || !Link()->IsLoginSucc()) {
        Show(NetWorkType::Connecting);
        return true;
    }
    const BattleCore* core = BattleCore::Ins();
    if (!core || core->GetRunStatus() != BattleCoreRunStatus::FORE_FRAME) return false;
    Show(NetWorkType::RecoverGame);
    return true;
}

void UIPanelNetworkInstability::UpdateNetInStaBility(int ping) {
    constexpr int kSlow = 301;
    const Battle* battle = BattleCore::CurBattle();
    if (!battle || !battle->IsNetMode()) return;
    if (CheckDisConnect()) {
        // Time spent reconnecting doesn't count as slow, so the seven seconds start anew.
        bStartDelay = false;
        return;
    }
    // 300 ms still passes, and a single such ping restarts the count and closes the window.
    if (ping < kSlow) {
        bStartDelay = false;
        return Hide();
    }
    if (!bStartDelay) {
        bStartDelay = true;
        fLastTime = Now();
    }
    // With pings slow since 100 s, the first one after 107 s shows the warning, provided the
    // cooldown is over.
    if (Now() - fLastTime > fDelayTime && !IsShow() && IsCoolDown()) {
        fStartCoolTime = fStartShowTime = Now();
        Show(NetWorkType::UnState);
    }
    if (IsShow() && Now() - fStartShowTime >= fLifeTime) {
        // Clearing the flag makes the next slow ping start a new seven-second wait.
        bStartDelay = false;
        Hide();
    }
}
