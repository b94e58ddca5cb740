#pragma once

#include "battle/Fwd.h"

/// Alternates day and night. An eclipse is an extra night, during which the clock stands still.
class BattleNightDayMgr {
  public:
    void OnInit(Battle* battle);
    void OnUnInit() { m_Battle = nullptr; }
    void OnFixedUpdate(int elapsedTime);
    void OnActorEnterBattle(BattleActor* actor);
    /// Begins an eclipse; with `bTrigger` false, only stops the clock. Times are in ms.
    void SetSalarEclipseTrigger(bool bTrigger, int totleTime, int startTime);

    NightDayType GetCurNightDayType() const { return m_CurNightDayType; }
    int GetLightDayPeriod() const { return m_LightDayPeriod; }
    int GetCurDuraTime() const { return m_CurDuraTime; }
    bool GetSalarEclipseTrigger() const { return m_SalarEclipseTrigger; }
    int GetSalarEclipseTotleTime() const { return m_SalarEclipseTotleTime; }
    int GetSalarEclipseStartTime() const { return m_SalarEclipseStartTime; }

    void State(StateVisitor& visit) const;

  private:
    static constexpr int m_PreTime = 1000;  ///< ms from the warning to the change

    void EnterSalarEclipse(bool bTrigger);
    void NotifyUnits(NightDayType type);

    Battle* m_Battle = nullptr;
    NightDayType m_CurNightDayType{};
    int m_CurDuraTime = 0;          ///< ms since the last change
    int m_LightDayPeriod = 180000;  ///< length of a day, and of a night, in ms
    bool m_PreSendChange = false;
    bool m_SalarEclipseTrigger = false;
    int m_SalarEclipseTotleTime = 0;
    int m_SalarEclipseStartTime = 0;
};
