/*
 * Builds the client's requests and passes them to NetMgr, which has one path to the logic server
 * and one to the battle server. Login and reconnect share m_LoginReq: the first fills in every
 * field that the second leaves alone, so a reconnect relies on an earlier login. The other
 * requests are built in local objects, and their text comes from the arguments or from
 * UIMainContext. Requests to the battle server may first pass a check on login, viewer mode or
 * elapsed time; one that fails it is dropped, and the caller is not told.
 */
#include "net/NetSendMsgHandler.h"

#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/protocol/MessageIds.h"
#include "battle/protocol/PlayerMessages.h"
#include "device/Performance.h"
#include "engine/device/Application.h"
#include "engine_core/Clock.h"
#include "engine_core/Json.h"
#include "foundation/LogUtils.h"
#include "net/BattleNetMgr.h"
#include "net/NetMgr.h"
#include "net_messages/Account.h"
#include "net_messages/BattleHistory.h"
#include "net_messages/Login.h"
#include "net_messages/Tasks.h"
#include "platform/PlatformMgr.h"
#include "platform/UIVersionConfig.h"
#include "platform/VersionUpdateMgr.h"
#include "session/UIMainContext.h"
#include "ui_framework/UIDeviceConfig.h"
#include "ui_framework/UIManager.h"

using enum BattleProtocol::CS_SUB_MSGID_BATTLESVR;

namespace {

// False without a battle, so outside one the votes below are sent and not held back.
bool IsWatching() {
    const Battle* battle = BattleCore::CurBattle();
    return battle && battle->IsAudienceMode();
}

// Dereferenced without a check, like Device(): both managers must exist before the first login or
// role creation.
const UIVersionConfig& Version() {
    return *VersionUpdateMgr::Instance()->GetUIVersionConfig();
}

const UIDeviceConfig& Device() {
    return *UIManager::Instance()->GetDeviceConfig();
}

/// Fills in the fields that login and role creation share. The tokens are secret: never log them.
template <class Request>
void FillClientInfo(Request& request) {
    constexpr int32_t kAndroid = 2, kProtocolVersion = 1;
    // The platform travels as the decimal text of its number, while OSType is a number.
    request.Platform = std::to_string(PlatformMgr::GetPlatFormType());
    request.OSType = kAndroid;
    request.ClientVersion = Version().Get_3Version_1Res();
    request.ProtocolVersion = kProtocolVersion;
    request.Region = Device().GetRegion();
    request.PelkorToken = UIMainContext::SDKToken;
    request.PelkorUid = UIMainContext::AccountID;
    request.ChannelCode = UIMainContext::ChannelCode;
}

// Runs before each login and each reconnect, so both report the account and SDK token that
// UIMainContext holds at that moment, even though the request object is reused.
void FillAccountInfo(proto::C2sLoginReq& request) {
    FillClientInfo(request);
    request.OpenID = UIMainContext::AccountID;
    request.SDKToken = UIMainContext::SDKToken;
    request.CpuFirmVersion = engine::Application::ProcessorName();
    request.GpuFirmVersion = Performance::getGpuNameAndCore().gpuName;
    request.DebugVersion = Version().GetClientVersion();
}

}  // namespace

// The object lives as long as the handler, because OnLogicReLoginReq() reads values that
// OnLogicLoginReq() stored in it.
NetSendMsgHandler::NetSendMsgHandler() : m_LoginReq(std::make_unique<proto::C2sLoginReq>()) {}
NetSendMsgHandler::~NetSendMsgHandler() = default;

void NetSendMsgHandler::OnLogicLoginReq() {
    FillAccountInfo(*m_LoginReq);
    // An earlier reconnect may have left its token and ReConnect = 1 in the shared object. Without
    // these two lines a fresh login would go out as a reconnect.
    m_LoginReq->ServerToken.clear();
    m_LoginReq->ReConnect = 0;
    m_LoginReq->LanguageType = Device().GetLanguageAsInt();
    LogUtils::Log("AccountID:{0},ClientVersion:{1},cpuname:{2}Gpuname:{3}DevID:{4}Region:{5}",
                  m_LoginReq->OpenID, m_LoginReq->ClientVersion, m_LoginReq->CpuFirmVersion,
                  m_LoginReq->GpuFirmVersion, m_LoginReq->DevId, m_LoginReq->Region);
    LogUtils::Log("====m_LoginReq.JsonData===={0}", m_LoginReq->JsonData);
    NetMgr::PacketAndSendLogic(*m_LoginReq);
}

// Leaves LanguageType as it is: if the player switches the language after login, the reconnect
// still reports the old one. Before any login it would hold only its initial value.
void NetSendMsgHandler::OnLogicReLoginReq() {
    FillAccountInfo(*m_LoginReq);
    // Read from UIMainContext at each reconnect, so a token that was replaced in the meantime is
    // picked up.
    m_LoginReq->ServerToken = UIMainContext::ServerToken;
    m_LoginReq->ReConnect = 1;
    LogUtils::Log("cpuname:{0}Gpuname:{1}Region:{2}", m_LoginReq->CpuFirmVersion,
                  m_LoginReq->GpuFirmVersion, m_LoginReq->Region);
    NetMgr::PacketAndSendLogic(*m_LoginReq);
}

// OpenID and Token come from the arguments, whereas FillClientInfo() takes its account and token
// from UIMainContext. Both must therefore belong to the same account when this is called.
void NetSendMsgHandler::OnLogicCreatePlayerReq(std::string_view accountID, std::string_view token,
                                               std::string_view name, int32_t nationID,
                                               int32_t gender) {
    proto::C2sCreatePlayerReq request;
    FillClientInfo(request);
    request.OpenID = accountID;
    request.Token = token;
    request.Name = name;
    request.Country = nationID;
    request.Gender = gender;
    request.LanguageType = Device().GetLanguageAsInt();
    LogUtils::Log("AccountID:{0},Name:{1},DevID:{2},Region:{3}", request.OpenID, request.Name,
                  request.DevId, request.Region);
    NetMgr::PacketAndSendLogic(request);
}

void NetSendMsgHandler::OnUpdateLogicPing(int32_t time) {
    proto::C2sPingReq request;
    request.PingTime = time;
    NetMgr::PacketAndSendLogic(request);
}

void NetSendMsgHandler::OnSendQuitWatch() {
    // Without a completed login to the battle server there is nothing to quit, so the call ends
    // silently.
    if (!NetMgr::Instance()->GetBattleNetMgr()->IsLoginSucc()) return;
    LogUtils::Log("=== OnSendQuitWatch .");
    NetMgr::PacketAndSendBattle(CS_SUB_MSGID_PLAYER_QUIT_WATCH_REQ,
                                BattleProtocol::CSQuitWatchGameReq());
}

// The checks run from the cheapest requirement to the time limit, and only a request that passes
// them all changes the stored time.
void NetSendMsgHandler::OnMotifyPlaySpeed(int speed) {
    constexpr double kMinRequestInterval = 1.6;
    const Battle* battle = BattleCore::CurBattle();
    if (!battle) return LogUtils::LogError("=== OnMotifyPlaySpeed === battle is null .");
    if (!battle->IsAudienceMode())
        return LogUtils::LogError("=== OnMotifyPlaySpeed === IsAudience : false .");
    const double now = engine::Clock::RealTime(), since = now - m_LastMotifyWatchSpeedReqTime;
    // After a request at 10.0 s, one at 11.0 s is dropped because 1.0 < 1.6, and one at 11.7 s
    // passes. A dropped request leaves the stored time alone, so repeated tries do not prolong the
    // wait.
    if (since < kMinRequestInterval)
        return LogUtils::Log("MotifyFailled.LastTimeReqDetlaTime:{0}", since);
    m_LastMotifyWatchSpeedReqTime = now;
    LogUtils::Log("OnChangePlaySpeedSpeed:{0}", speed);
    BattleProtocol::CSMotifyWatchSpeedReq request;
    // The message carries one signed byte: speed must lie within -128 and 127, or it changes value
    // here.
    request.chSpeed = static_cast<int8_t>(speed);
    NetMgr::PacketAndSendBattle(CS_SUB_MSGID_PLAYER_SPEEDUP_REQ, request);
}

// Does not check for viewers; windows that viewers can see must call OnSendAgreeReq() instead. The
// message id alone tells agreement from refusal, as no field is filled in.
void NetSendMsgHandler::OnSurrenderAgree() {
    NetMgr::PacketAndSendBattle(CS_SUB_MSGID_SURRENDER_AGREE, BattleProtocol::CSSurrenderAgree());
}

void NetSendMsgHandler::OnSurrenderRefuse() {
    NetMgr::PacketAndSendBattle(CS_SUB_MSGID_SURRENDER_REFUSE, BattleProtocol::CSSurrenderRefuse());
}

void NetSendMsgHandler::OnSendAgreeReq() {
    if (!IsWatching()) OnSurrenderAgree();
}

void NetSendMsgHandler::OnSendRefuseReq() {
    if (!IsWatching()) OnSurrenderRefuse();
}

// The values become JSON text within one string field, so new commands need no new message type.
void NetSendMsgHandler::SendJsonReq(std::string_view cmd, const nlohmann::json& values) {
    proto::C2sJsonReq request;
    request.cmd = cmd;
    request.jsonData = engine::JsonText(values);
    NetMgr::PacketAndSendLogic(request);
}

void NetSendMsgHandler::SendGameLog(std::string_view logType, const nlohmann::json& values) {
    proto::C2sGameLog request;
    request.logType = logType;
    request.logData = engine::JsonText(values);
    NetMgr::PacketAndSendLogic(request);
}

// The tutorial requests from here on copy their arguments unchecked and keep no record of what was
// sent, so avoiding a repeated claim is up to the caller.
void NetSendMsgHandler::OnC2sFinishNewGuideReq(int32_t mainGuideID) {
    proto::C2sFinishNewGuide request;
    request.step = mainGuideID;
    NetMgr::PacketAndSendLogic(request);
}

void NetSendMsgHandler::OnC2sPvc1v1AwardReq(int32_t battleResult, int32_t battleTime,
                                            int32_t heroResID) {
    proto::C2sPvc1v1AwardReq request;
    request.battle_result = battleResult;
    request.battle_time = battleTime;
    request.hero_resid = heroResID;
    NetMgr::PacketAndSendLogic(request);
}

void NetSendMsgHandler::OnC2sMiddleGuideAwardReq(int32_t battleTime) {
    proto::C2sMiddleGuideAwardReq request;
    request.battle_time = battleTime;
    NetMgr::PacketAndSendLogic(request);
}

void NetSendMsgHandler::OnC2sRankGuideAwardReq(int32_t battleTime) {
    proto::C2sRankGuideAwardReq request;
    request.battle_time = battleTime;
    NetMgr::PacketAndSendLogic(request);
}

// Has no values to report, so a default message is sent.
void NetSendMsgHandler::OnC2sBasicFightGuideAwardReq() {
    NetMgr::PacketAndSendLogic(proto::C2sBasicFightGuideAwardReq());
}
