#include "net/NetSendMsgHandler.h"

struct NetSendMsgHandler::Requests {};

NetSendMsgHandler::NetSendMsgHandler() : m_Requests(std::make_unique<Requests>()) {}
NetSendMsgHandler::~NetSendMsgHandler() = default;

void NetSendMsgHandler::OnLogicLoginReq() {}
void NetSendMsgHandler::OnLogicReLoginReq() {}
void NetSendMsgHandler::OnLogicCreatePlayerReq(std::string_view, std::string_view, std::string_view,
                                               int32_t, int32_t) {}
void NetSendMsgHandler::OnUpdateLogicPing(int32_t) {}
