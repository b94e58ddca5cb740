#include "net/NetRecvLogicMsgHandler.h"

#include "foundation/LogUtils.h"

void NetRecvLogicMsgHandler::Add(const proto::MessageInfo& info, Handler handler) {
    if (!m_MsgHandlerList.try_emplace(info.id, LogicMsgHandlerBody{&info, std::move(handler)})
             .second)
        LogUtils::LogError("{0} has a listener already", info.name);
}

void NetRecvLogicMsgHandler::ResetLogicPingTime() {
    m_PingTime = 0;
    m_PingTimes = 0;
}
