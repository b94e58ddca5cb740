/*
 * Steps one battle in whole logic frames and owns it together with the table data. OnInit makes
 * the core the current one and loads the tables, AddBattle hands over the battle, and fixed
 * updates then turn elapsed time into a number of frames for RunFrames. A replay shares that loop
 * and lets its replayer act before each frame. The static player info plays no part in the
 * stepping and serves display decisions.
 */
#include "battle/core/BattleCore.h"

#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleClock.h"
#include "battle/core/BattleCoreDump.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/PVPBattleReplayer.h"
#include "battle/core/ResetState.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"

BattleCore::BattleCore() = default;

BattleCore::~BattleCore() {
    // Skipped when OnUnInit has already run or another core has become current, whose static state
    // must stay untouched.
    if (s_Ins == this) BattleCore::OnUnInit();
}

Battle* BattleCore::CurBattle() {
    return s_Ins ? s_Ins->m_Battle.get() : nullptr;
}

void BattleCore::OnInit() {
    s_Ins = this;
    ResetState();
    m_GameCoreDataMgr = std::make_unique<GameCoreDataMgr>();
    m_GameCoreDataMgr->OnInit();
    m_GameCoreDataMgr->OnStart();
    m_BattleCoreDump = std::make_unique<BattleCoreDump>();
}

void BattleCore::OnUnInit() {
    // The battle goes before the tables because it reads their rows, and s_Ins is cleared last so
    // that CurBattle() still works during DeInit.
    if (m_Battle) m_Battle->DeInit();
    m_Battle.reset();
    if (m_GameCoreDataMgr) m_GameCoreDataMgr->OnDestory();
    m_GameCoreDataMgr.reset();
    ResetState();
    ClearFileCaches();
    s_Ins = nullptr;
}

void BattleCore::OnUpdate(float elapsedTime) {
    if (m_Battle) m_Battle->OnUpdate(elapsedTime);
}

void BattleCore::OnLateUpdate() {
    if (m_Battle) m_Battle->OnLateUpdate();
}

void BattleCore::OnPause() {
    m_bBattleRuning = false;
    if (m_Battle) m_Battle->OnPauseBattle();
}

void BattleCore::OnResume() {
    m_bBattleRuning = true;
    if (m_Battle) m_Battle->OnResumeBattle();
}

void BattleCore::AddBattle(std::unique_ptr<Battle> battle) {
    m_Battle = std::move(battle);
}

void BattleCore::RunFrames(int count) {
    // A step without frames leaves the number from the last step that had some.
    if (count > 0) m_LastLogicRunFrame = count;
    for (; count > 0 && !m_bBattleIsFinished; --count) {
        // Raised before the hooks, so BeforeFrame sees the number of the frame about to run,
        // starting at 1.
        ++m_CurrFrame;
        BeforeFrame();
        m_Battle->OnFixedUpdate(BattleClock::m_PFrameDelayTime);
        AfterFrame();
        if (m_Battle->GetCurBattlePhase() != BATTLEPHASE::BATTLE_FINISHED) continue;
        // Ends the loop and drops the remaining frames, so OnBattleEnded is called once.
        m_bBattleIsFinished = true;
        OnBattleEnded();
    }
}

int BattleCore::FramesDue(const BattleStepTime& time) {
    m_CurrElaspedTime += time.fixedStep;
    // With steps of 20,000 µs, four steps give 80 ms and no frame, and the fifth gives 100 ms and
    // one frame. The cap does not discard time: if 7 frames are due, 4 run now and the other 3
    // remain due.
    const int64_t due = m_CurrElaspedTime / 1000 / BattleClock::m_PFrameDelayTime - m_CurrFrame;
    return static_cast<int>(std::min<int64_t>(due, BattleClock::m_MaxNormalRunFrame));
}

void BattleCore::SetControlBattleTeam(int playerID, BattleTeamType teamType, LegionType legionType,
                                      bool bReplays, bool bAudience) {
    s_SrcPlayer = {bAudience, bReplays, playerID, teamType, legionType};
    s_CurPlayer = s_SrcPlayer;
}

void BattleCore::ChangeControlBattleTeam(BattleTeamExport* battleTeam) {
    const BattleTeam* team = battleTeam ? battleTeam->GetOwner() : nullptr;
    if (!team) return;
    const Battle* battle = team->GetBattle();
    // Told before s_CurPlayer is overwritten, since the call needs the old legion as well as the
    // new one.
    if (battle->GetBattleExport())
        battle->GetBattleExport()->OnChangeBattleControlTeam(s_CurPlayer.legionType,
                                                             team->GetLegionType());
    s_CurPlayer = {battle->IsAudienceMode(), battle->IsReplaysMode(), team->GetPlayerID(),
                   team->GetTeamType(), team->GetLegionType()};
}

bool BattleCore::DecisionDisplay(bool bReplaysShow, bool bAudienceShow) {
    // Each flag matters only in its own mode; a viewer of a replay needs both to be true.
    return (bReplaysShow || !s_CurPlayer.bReplays) && (bAudienceShow || !s_CurPlayer.bAudience);
}

bool BattleCore::DecisionDisplay(int playerID, bool bReplaysShow, bool bAudienceShow) {
    return DecisionDisplay(bReplaysShow, bAudienceShow) && playerID == s_CurPlayer.playerID;
}

bool BattleCore::DecisionDisplay(BattleTeamType teamType, bool bReplaysShow, bool bAudienceShow) {
    return DecisionDisplay(bReplaysShow, bAudienceShow) && teamType == s_CurPlayer.teamType;
}

bool BattleCore::DecisionDisplay(LegionType legionType, bool bReplaysShow, bool bAudienceShow) {
    return DecisionDisplay(bReplaysShow, bAudienceShow) && legionType == s_CurPlayer.legionType;
}

void LocalBattleCore::OnFixedUpdate(const BattleStepTime& time) {
    // FramesDue is not reached while paused, so no time builds up and resuming causes no burst of
    // frames.
    if (IsStepping() && m_Battle) RunFrames(FramesDue(time));
}

ReplaysBattleCore::ReplaysBattleCore(std::unique_ptr<PVPBattleReplayer> replayer)
    : m_PVPBattleReplayer(std::move(replayer)) {}

ReplaysBattleCore::~ReplaysBattleCore() = default;

void ReplaysBattleCore::QuickUpdate(int frame) {
    if (!IsStepping() || !m_Battle) return;
    // Time advances along with the frames: 50 frames add 5,000,000 µs. Otherwise FramesDue would
    // find the replay ahead of its time, and it would stand still until the time caught up.
    m_CurrElaspedTime += int64_t{frame} * BattleClock::m_PFrameDelayTime * 1000;
    RunFrames(frame);
}

void ReplaysBattleCore::BeforeFrame() {
    m_PVPBattleReplayer->OnFixedUpdate(m_CurrFrame);
}
