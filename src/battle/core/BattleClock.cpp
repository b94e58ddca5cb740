/*
 * Moves a battle on by one frame or to a given frame, and derives the time from the frame number,
 * so that frame 25 means 2500 ms.
 */
#include "battle/core/BattleClock.h"

#include "base/StateVisitor.h"
#include "foundation/LogUtils.h"

void BattleClock::State(StateVisitor& visit) const {
    visit("m_CurrentFrame", m_CurrentFrame);
    visit("m_CurrentTime", m_CurrentTime);
}

void BattleClock::OnFixedUpdate() {
    OnSyncServersFrame(m_CurrentFrame + 1);
}

void BattleClock::OnSyncServersFrame(int srvframe) {
    m_CurrentFrame = srvframe;
    m_CurrentTime = srvframe * m_PFrameDelayTime;
}

BattleWatchClock::BattleWatchClock() {
    LogUtils::Log("BattleWatchClock Create .", true);
}
