/*
 * Lets callers hold back requests while the link is slow; a missing manager or link counts as slow
 * too.
 */
#include "net/UIUtils.h"

#include "net/LogicNetMgr.h"
#include "net/NetMgr.h"
#include "texts/Connection.h"
#include "ui/framework/UICommonTips.h"

bool UIUtils::ShowNetworkDelayTips() {
    const NetMgr* net = NetMgr::Instance();
    const LogicNetMgr* link = net ? net->GetLogicNetMgr() : nullptr;
    if (link && !link->IsNetworkDelay()) return false;
    UICommonTips::Show(Texts::ConnectionIsSlow);
    return true;
}
