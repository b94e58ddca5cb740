#include "battle/core/NetBattleCore.h"

#include "battle/core/Battle.h"
#include "battle/core/BattleClock.h"
#include "battle/core/BattleNetInterface.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/PVPBattleRecorder.h"
#include "engine_core/Files.h"
#include "foundation/LogUtils.h"

using enum BattleCoreRunStatus;

namespace {

constexpr int64_t kFrameTime = BattleClock::m_PFrameDelayTime * 1000;  // µs

}  // namespace

NetBattleCore::NetBattleCore(BattleCoreRunStatus status) {
    m_RunStatus = status;
}

NetBattleCore::~NetBattleCore() = default;

void NetBattleCore::SetRecorder(std::unique_ptr<PVPBattleRecorder> recorder) {
    m_PVPBattleRecorder = std::move(recorder);
}

void NetBattleCore::OnStart() {
    BattleCore::OnStart();
    if (m_PVPBattleRecorder && m_Battle && IsEnableRecord())
        m_PVPBattleRecorder->OnInit(*m_Battle->GetCreateParams());
}

void NetBattleCore::AfterFrame() {
    if (m_PVPBattleRecorder && m_Battle->IsBattleFinished())
        m_PVPBattleRecorder->SaveEnder(*m_Battle);
}

void NetBattleCore::OnFixedUpdate(const BattleStepTime& time) {
    if (!IsStepping() || !m_Battle) return;
    m_Now = time.now;
    int count = 0;
    if (m_Battle->IsBattleFinished())
        count = FramesToTheEnd();
    else if (IsWaitingForTheStart())
        return;
    else
        count = m_RunStatus == NORMAL ? FramesToPlay() : FramesToCatchUp();
    if (count == kWait) return;

    m_Battle->SetLogicBlock(IsBlocked());
    if (IsBlocked()) m_Battle->SetDisplayBlock(true);
    RunFrames(count);
}

/// A client that has asked for missed frames, and hears that the battle has not begun, must report
/// that it is ready: the server may hold back the first frame until then.
bool NetBattleCore::IsWaitingForTheStart() const {
    const bool mustReportReady = m_RunStatus != NORMAL && m_HasRestartReply;
    return m_Battle->GetServersCurrentFrame() < 1 && !mustReportReady;
}

bool NetBattleCore::IsBlocked() const {
    return m_RunStatus != NORMAL;
}

int NetBattleCore::TicksSince(int64_t start) const {
    return static_cast<int>((m_Now - start) / kFrameTime);
}

void NetBattleCore::ConsumeTime(int ticks) {
    if (m_bTickStart) m_LastDoFrameTime += ticks * kFrameTime;
}

bool NetBattleCore::TryStartClock() {
    if (m_bTickStart) return false;
    m_LastDoFrameTime = m_Now;
    return m_bTickStart = true;
}

/// The server sends no more frames: the rest runs by this device's clock.
int NetBattleCore::FramesToTheEnd() {
    if (m_EndLastDoFrameTime == 0) m_EndLastDoFrameTime = m_Now;
    const int count = TicksSince(m_EndLastDoFrameTime);
    m_EndLastDoFrameTime += count * kFrameTime;
    return count;
}

int NetBattleCore::FramesToPlay() {
    if (TryStartClock()) return kWait;
    const int behind = m_Battle->GetServersCurrentFrame() - m_Battle->GetCurrentFrame();
    if (behind <= 0 || TicksSince(m_LastDoFrameTime) < 1) return kWait;
    ConsumeTime(1);
    return behind > BattleClock::m_DifServersFrame
               ? std::min(behind, BattleClock::m_MaxNormalRunFrame)
               : 1;
}

int NetBattleCore::FramesToCatchUp() {
    const int limit =
        m_RunStatus == BACK_FRAME ? BattleClock::m_MaxBkRunFrame : BattleClock::m_MaxForeRunFrame;
    const int frame = m_Battle->GetCurrentFrame();
    const int count = std::clamp(m_Battle->GetServersCurrentFrame() - frame, 0, limit);
    const bool isOver = frame >= m_ServersFrame;
    if (isOver) OnReStartFinished();
    Fetch(isOver, count < BattleClock::m_MaxBkFetchFrameData);
    return count;
}

void NetBattleCore::Fetch(bool isOver, bool isLow) {
    const int serversCurrentFrame = m_Battle->GetServersCurrentFrame();
    if (!isOver && (!isLow || serversCurrentFrame == m_LastFechServersFrame)) return;
    BattleNetInterface::Instance().OnFetchFrameDataReq(isOver);
    m_LastFechServersFrame = serversCurrentFrame;
}

void NetBattleCore::ClearCachePacket(ClearFrameCacheType /*type*/) {
    m_HasRestartReply = false;
}

/// A server that repeats its answer to the login gets another request, and then waits for another
/// report. A running catch-up ends with one anyway, even if the server ignores this request.
void NetBattleCore::OnReStartRequested() {
    if (m_RunStatus == NORMAL) m_HasRestartReply = false;
}

/// Each catch-up ends with a report to the server, which waits for it. So the first answer to a
/// request starts one even if no frame is missing. A server may answer the report, too: that starts
/// another one only if the client lags behind.
void NetBattleCore::OnReStart(int serversFrame, int /*chaseFrame*/) {
    const int lag = serversFrame - m_Battle->GetServersCurrentFrame();
    const bool isFirst = !std::exchange(m_HasRestartReply, true);
    if (!isFirst && lag <= BattleClock::m_DifServersFrame && m_RunStatus == NORMAL) return;
    m_ServersFrame = serversFrame;
    if (lag > 0) m_LastFechServersFrame = -1;  // the answer may have brought none of these frames
    if (m_RunStatus != BACK_FRAME) m_RunStatus = FORE_FRAME;
}

void NetBattleCore::OnReStartFinished() {
    if (m_RunStatus == BACK_FRAME && m_OnReStartFinishedCallback) m_OnReStartFinishedCallback();
    m_RunStatus = NORMAL;
    LogUtils::Log("追帧结束！！！RunStatus:{0}", "NORMAL");
}

void NetBattleCore::OnUpdate(float elapsedTime) {
    if (!m_Battle || m_RunStatus == BACK_FRAME) return;
    m_Battle->OnUpdate(elapsedTime);
    if (m_RunStatus == NORMAL) m_Battle->SetDisplayBlock(false);
}

void NetBattleCore::OnLateUpdate() {
    if (m_Battle && m_RunStatus != BACK_FRAME) m_Battle->OnLateUpdate();
}

NetThreeMinAudienceBattleCore::NetThreeMinAudienceBattleCore(BattleCoreRunStatus status,
                                                             LoginWatchType watchType)
    : NetDefaultAudienceBattleCore(status, watchType),
      m_bEnableLog(engine::Files::Exists(GetWatchBattleDebugFile())) {}

std::string NetThreeMinAudienceBattleCore::GetWatchBattleDebugFile() {
    return engine::Files::PersistentFolder() + "/Audience/watchbattle.ini";
}

void NetThreeMinAudienceBattleCore::OnReStart(int serversFrame, int chaseFrame) {
    NetBattleCore::OnReStart(serversFrame, chaseFrame);
    if (m_RunStatus == FORE_FRAME) m_LastDoFrameTime = m_Now;
}

/// Returns as many frames as time has passed for, but no more than the server has sent.
int NetThreeMinAudienceBattleCore::FramesToPlay() {
    if (TryStartClock()) return kWait;
    const int ticks = TicksSince(m_LastDoFrameTime);
    const int behind = m_Battle->GetServersCurrentFrame() - m_Battle->GetCurrentFrame();
    if (ticks < 1) return kWait;
    const int count = std::clamp(behind, 0, ticks);
    if (m_bEnableLog) LogRunFrames(count, ticks);
    if (count == 0) return kWait;
    ConsumeTime(count);
    return count;
}

void NetThreeMinAudienceBattleCore::LogRunFrames(int count, int ticks) const {
    const std::string status = m_RunStatus == FORE_FRAME ? "FORE_FRAME " : "";
    const int frame = m_Battle->GetCurrentFrame();
    if (count == 0)
        LogUtils::LogError(status + "大于服务器帧 不执行:{0} , S_{0}  / {1}",
                           m_Battle->GetServersCurrentFrame(), frame);
    else
        LogUtils::LogError(
            status + "执行 willRunFrame: {0}  clientFrame : {1}  clienElaspedFrame : {2}", count,
            frame, ticks);
}

void NetThreeMinAudienceBattleCore::LogCatchUp() const {
    const int serversCurrentFrame = m_Battle->GetServersCurrentFrame();
    LogUtils::LogError(
        "RunStatus:{0}\nChaseServerFrame:{1}\nServersFrame:{2}\nServersCurrentFrame:{3}\n"
        "LeftFrame:{4}\nCurrentFrame:{5}",
        static_cast<int>(m_RunStatus), m_CurrChaseServerFrame, m_ServersFrame, serversCurrentFrame,
        std::max(m_ServersFrame - serversCurrentFrame, 0), m_Battle->GetCurrentFrame());
}

int NetThreeMinAudienceBattleCore::FramesToCatchUp() {
    if (m_bEnableLog) LogCatchUp();
    const int serversCurrentFrame = m_Battle->GetServersCurrentFrame();
    const bool isOver = m_ServersFrame <= serversCurrentFrame;
    if (isOver) OnReStartFinished();
    const int arrived = serversCurrentFrame - m_CurrChaseServerFrame;
    Fetch(isOver, arrived < BattleClock::m_MaxBkFetchFrameData);
    if (arrived > 0)
        m_CurrChaseServerFrame += std::min(arrived, BattleWatchClock::m_MaxWatchNormalRunFrame);

    if (m_RunStatus == NORMAL) return 0;
    if (m_RunStatus == FORE_FRAME) return FramesToPlay();
    const int behind = serversCurrentFrame - m_Battle->GetCurrentFrame();
    return behind > BattleClock::m_DifServersFrame
               ? std::min(behind, BattleWatchClock::m_MaxWatchNormalRunFrame)
               : 0;
}

/// A short lag is caught up visibly.
bool NetThreeMinAudienceBattleCore::IsBlocked() const {
    return m_RunStatus == BACK_FRAME;
}

void NetStartOverAudienceBattleCore::ClearCachePacket(ClearFrameCacheType type) {
    NetThreeMinAudienceBattleCore::ClearCachePacket(type);
    m_CurrChaseServerFrame = m_Battle ? m_Battle->GetServersCurrentFrame() : 0;
    LogUtils::Log("CoreClearCachePacket:m_CurrChaseServerFrame:{0}", m_CurrChaseServerFrame);
}
