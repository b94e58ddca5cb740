#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Routine.h"

/// Starts the recorded battle that UIBattleContext describes, after a short wait.
class GameSceneBattleResult : public engine::Component {
  public:
    void FirstFrame() override;

  private:
    engine::Routine ShowReplay();

    float m_WaitTime = 1;  // seconds
};
