#pragma once

#include "battle/Fwd.h"

/// Places and paths from the map's configuration.
class BattleMapPathSystem {
  public:
    void OnInit(Battle* battle);
    void InitMobaConfig(const MobaPvpConfig& config);
    void OnUnInit();

    /// Where carried units are put down when their carrier crashes.
    const TList<LogicVector3>& GetAirCrashPosList() const { return m_AirCrashPosList; }
    /// No map has lanes: always null.
    const TList<LogicVector3>* GetMobaSeekPath(int /*id*/) const { return nullptr; }

  private:
    Battle* m_Battle = nullptr;
    TList<LogicVector3> m_AirCrashPosList;
};
