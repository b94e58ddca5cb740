/*
 * Runs a versus battle as a live match, a watched match, a recording or a server's check. The
 * variants differ mainly in the handler that supplies each frame's orders and in what happens at
 * the end. Each OnInit first runs that of its base class and then swaps in its own handler where
 * it needs one, so the last one set counts. UpdateBattleFinished checks the waves before it tries
 * to enter the finishing stage, and calls Finish last.
 */
#include "battle/core/PVPMobaBattle.h"

#include "battle/core/BattleClock.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleCoreDump.h"
#include "battle/core/BattleDump.h"
#include "battle/core/BattlePhaseMachine.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/BattleStatisticsMgr.h"
#include "battle/core/PVPBattleHandler.h"
#include "battle/core/ServerReplay.h"
#include "battle/core/WaveResult.h"
#include "battle/map/GateMgr.h"
#include "battle/map/GoldMineMgr.h"
#include "battle/map/WatchTowerMgr.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/protocol/Connection.h"
#include "foundation/LogUtils.h"

PVPMobaBattle::PVPMobaBattle(int iSceneID, const MobaPvpConfig* config) : Battle(iSceneID, config) {
    // Only logs: the object is still constructed, without a scene description.
    if (!m_ResMobaSceneDesc) LogUtils::LogError("m_ResMobaSceneDescisnull,iSceneID:{0}", iSceneID);
}

void PVPMobaBattle::OnInit(int iRandSeed) {
    Battle::OnInit(iRandSeed);
    SetHandler(std::make_unique<PVPBattleNetHandler>());
    m_BattleDump = std::make_unique<PVPBattleDump>();
    m_BattleDump->OnInit(this);
    m_BattleStateMachine->AddStates(true);
}

void PVPMobaBattle::SetHandler(std::unique_ptr<PVPBattleHandler> handler) {
    // Destroys the handler that was set before, along with any packets it had cached, so swap
    // handlers before orders arrive.
    m_PVPBattleHandler = std::move(handler);
    m_PVPBattleHandler->OnInit(this);
}

// Keep this order. Replays run the same steps from recorded orders, and a different order could
// lead them to another outcome.
void PVPMobaBattle::StepMapObjects(int delayTime) {
    m_GoldMineMgr->OnFixedUpdate(delayTime);
    m_GateMgr->OnFixedUpdate(delayTime);
    m_WatchTowerMgr->OnFixedUpdate(delayTime);
}

void PVPMobaBattle::UpdateDump() {
    // There may be no BattleCore, and then nothing is reported.
    if (GetCurBattlePhase() == BATTLEPHASE::BATTLE_RUNNING && BattleCore::Ins())
        BattleCore::Ins()->GetDump().UpdateDump(this);
}

/// Several keepers side by side win and lose like a single one. Without monsters there is still one
/// empty wave, which must not count as won.
void PVPMobaBattle::CheckWaves() {
    if (m_BattleSpawnMgr->GetSpawnMonsterList().Count() > 0)
        WaveResult::Check(*this, m_BCheckResult);
}

void PVPMobaBattle::UpdateBattleFinished() {
    CheckWaves();
    UpdateDump();
    if (EnterFinishing()) m_BattleDump->OutputLastDumpInfoMd5();
    Finish(false);
}

PVPMobaAudienceBattle::PVPMobaAudienceBattle(int iSceneID, const MobaPvpConfig* config,
                                             LoginWatchType watchType)
    : PVPMobaBattle(iSceneID, config), m_LoginWatchType(watchType) {}

void PVPMobaAudienceBattle::OnInit(int iRandSeed) {
    PVPMobaBattle::OnInit(iRandSeed);
    // These two ways of watching need a clock that knows the server's end frame and the handler
    // for viewers. Other types keep the clock and the network handler from the base class. The
    // base OnInit has to come first, as it would otherwise replace this handler with its own.
    if (m_LoginWatchType == LoginWatchType::EN_LOGINREWATCHTYPE_START_OVER ||
        m_LoginWatchType == LoginWatchType::EN_LOGINREWATCHTYPE_THREEMIN) {
        m_BattleClock = std::make_unique<BattleWatchClock>();
        SetHandler(std::make_unique<PVPWatchBattleNetHandler>());
    }
    m_AudienceExitFlag = false;
}

bool PVPMobaAudienceBattle::IsBattleFinished() const {
    if (PVPMobaBattle::IsBattleFinished() || m_AudienceExitFlag) return true;
    // An end frame of 0 or less sets no limit. With an end of 900, frame 899 still runs and frame
    // 900 counts as finished.
    const int end = m_BattleClock->GetWatchServerEndFrame();
    return end > 0 && GetCurrentFrame() > 0 && GetCurrentFrame() >= end;
}

void PVPMobaAudienceBattle::SetAudienceLeaveFlag(bool bExit) {
    // Leaving is final: once the flag is set, IsBattleFinished() is true and a later call with
    // false is ignored. Only OnInit clears it.
    if (!IsBattleFinished()) m_AudienceExitFlag = bExit;
}

void PVPMobaReplayBattle::OnInit(int iRandSeed) {
    PVPMobaBattle::OnInit(iRandSeed);
    SetHandler(std::make_unique<PVPBattleReplayHandler>());
}

void PVPMobaReplayBattle::UpdateBattleFinished() {
    // Unlike a live match, a replay neither updates the dump nor puts out a digest at the end.
    CheckWaves();
    EnterFinishing();
    Finish(true);
}

void PVPMobaServerReplayBattle::OnInit(int iRandSeed) {
    PVPMobaReplayBattle::OnInit(iRandSeed);
    SetHandler(std::make_unique<PVPBattleServerReplayHandler>());
    // The dump is created by the base OnInit, so the flag can be set only after it.
    m_BattleDump->SetServerReplayFlag(true);
}

void PVPMobaServerReplayBattle::UpdateBattleFinished() {
    CheckWaves();
    // The live match updates the dump on each call, this one only when the battle is finished. It
    // happens before the final digest is read below.
    if (IsBattleFinished()) UpdateDump();
    if (EnterFinishing()) {
        // Only a battle whose frames come from the checker sends its result back; one fed from a
        // recording just puts out the digest.
        if (m_bReplayNetMode)
            ServerReplayNetInterface::Instance().DoSendGameEndResult(
                GetCurrentFrame(), GetGcRoomID(), GetBsRoomID(),
                GetBattleStatisticsMgr()->GetCSStatisticsBattle(), m_BattleDump->GetLastMd5());
        m_BattleDump->OutputLastDumpInfoMd5();
    }
    Finish(true);
}

PVPBattleServerReplayHandler* PVPMobaServerReplayBattle::GetServerReplayHandler() const {
    // Null before OnInit, or when a handler of another type is set.
    return dynamic_cast<PVPBattleServerReplayHandler*>(GetPVPBattleHandler());
}

PVPBattleDump* PVPMobaServerReplayBattle::GetPvpBattleDump() const {
    return dynamic_cast<PVPBattleDump*>(GetBattleDump());
}

void PVPMobaServerReplayBattle::SendBattleFrameMd5() {
    const PVPBattleDump& dump = *GetPvpBattleDump();
    // Makes repeated calls harmless: after sending frame 120, nothing goes out until the dump's
    // last frame is above 120. Call this only after OnInit, since the dump is used without a null
    // check.
    if (dump.GetLastFrame() <= m_lastMd5Frame) return;
    m_lastMd5Frame = dump.GetLastFrame();
    ServerReplayNetInterface::Instance().DoSendFrameMd5(
        GetGcRoomID(), GetBsRoomID(), m_lastMd5Frame, dump.GetLastMd5(), dump.GetProtoMd5());
}
