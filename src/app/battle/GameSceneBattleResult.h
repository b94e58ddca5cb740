#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Routine.h"

/// In a scene, or made by whoever has filled the context: goes on to the recorded battle there.
class GameSceneBattleResult : public engine::Component {
  public:
    void FirstFrame() override;

  private:
    engine::Routine ShowReplay();

    float m_WaitTime = 1;  // seconds
};
