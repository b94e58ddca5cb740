/*
 * Runs the clock that switches between day and night and tells living units and the display about
 * each change. OnFixedUpdate adds up the elapsed time, sends one warning shortly before a change,
 * and then flips the type. An eclipse takes over the same method until its time is up, and the
 * stored type stays untouched meanwhile.
 */
#include "battle/map/spawn/BattleNightDayMgr.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDispayEventDispatcher.h"
#include "battle/core/BattleDisplayUtils.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Stages.h"

namespace {

NightDayType Opposite(NightDayType type) {
    return type == NightDayType::NIGHTDAYTYPE_DAYTIME ? NightDayType::NIGHTDAYTYPE_NIGHT
                                                      : NightDayType::NIGHTDAYTYPE_DAYTIME;
}

}  // namespace

void BattleNightDayMgr::OnInit(Battle* battle) {
    m_Battle = battle;
    // A battle without a scene row keeps the default period.
    if (const ResMobaSceneDescExport* scene = battle->GetResMobaSceneDesc())
        m_LightDayPeriod = scene->iNightDayTime();
}

void BattleNightDayMgr::OnFixedUpdate(int elapsedTime) {
    if (m_SalarEclipseTrigger) {
        const int eclipseTime = m_Battle->GetBattleAccuTime() - m_SalarEclipseStartTime;
        // The eclipse ends once its time is exceeded: with 5000 ms, it still holds at exactly
        // 5000. The frame that ends it returns as well and adds nothing to the clock.
        if (eclipseTime <= m_SalarEclipseTotleTime) return;
        m_SalarEclipseTrigger = false;
        return EnterSalarEclipse(false);
    }
    m_CurDuraTime += elapsedTime;
    // With a period of 180000 the warning goes out from 179000 on. The flag keeps it from being
    // repeated in each frame until the change.
    if (!m_PreSendChange && m_CurDuraTime >= m_LightDayPeriod - m_PreTime) {
        m_PreSendChange = true;
        BattleDisplayUtils::GetBattleDispayEvent().OnPreNightDayChange(Opposite(m_CurNightDayType));
    }
    if (m_CurDuraTime < m_LightDayPeriod) return;
    m_CurNightDayType = Opposite(m_CurNightDayType);
    // Keeps what ran over, so that changes do not drift: 180020 leaves 20 for the next period.
    m_CurDuraTime -= m_LightDayPeriod;
    m_PreSendChange = false;
    NotifyUnits(m_CurNightDayType);
    BattleDisplayUtils::GetBattleDispayEvent().OnNightDayChange(m_CurNightDayType);
}

void BattleNightDayMgr::OnActorEnterBattle(BattleActor* actor) {
    actor->OnNightDayChanged(m_CurNightDayType);
}

/// The clock stops for the given time, whatever `bTrigger` is.
void BattleNightDayMgr::SetSalarEclipseTrigger(bool bTrigger, int totleTime, int startTime) {
    m_SalarEclipseTrigger = true;
    m_SalarEclipseTotleTime = totleTime;
    m_SalarEclipseStartTime = startTime;
    EnterSalarEclipse(bTrigger);
}

void BattleNightDayMgr::EnterSalarEclipse(bool bTrigger) {
    // Units are told of night while m_CurNightDayType keeps the real value, which is how the end
    // of the eclipse can give it back to them.
    NotifyUnits(bTrigger ? NightDayType::NIGHTDAYTYPE_NIGHT : m_CurNightDayType);
    BattleDisplayUtils::GetBattleDispayEvent().EnterSalarEclipse(bTrigger);
}

void BattleNightDayMgr::NotifyUnits(NightDayType type) {
    for (const BattleTeam* team : m_Battle->GetTeamList())
        for (BattleActor* actor : team->m_BattleActorList)
            if (actor->IsALive()) actor->OnNightDayChanged(type);
}

void BattleNightDayMgr::State(StateVisitor& visit) const {
    visit("m_CurNightDayType", m_CurNightDayType);
    visit("m_CurDuraTime", m_CurDuraTime);
    visit("m_SalarEclipseTrigger", m_SalarEclipseTrigger);
    visit("m_SalarEclipseTotleTime", m_SalarEclipseTotleTime);
    visit("m_SalarEclipseStartTime", m_SalarEclipseStartTime);
}
