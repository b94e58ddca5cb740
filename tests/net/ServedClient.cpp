/*
 * Subscribes the test's window to three connection messages without arguments and three login
 * messages with a reply, and records just their ids, in order of arrival.
 */
#include "net/ServedClient.h"

#include "ui_framework/messages/Login.h"

void ServedClient::MessageWindow::Created() {
    using namespace UIMsgIDDef;
    for (const auto& message : {NetConnectLogic_Succ, NetReConnectLogic_Succ, NetLogic_NetError})
        RegisterMessage(message, [id = message.id] { Record(id); });
    for (const auto& message : {NetLogicLogin_Succ, NetLogicReLogin_Succ, NetLogicLogin_Failed})
        RegisterMessage(message, [id = message.id](const proto::S2cLoginRsp&) { Record(id); });
}
