#pragma once

// Not used by the game yet.

#include "engine/objects/Component.h"

/// Makes its object wider and deeper in every frame.
class GameAutoSacle : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    int m_ScaleSpeed_x = 1;
    int m_ScaleSpeed_z = 1;

    void FirstFrame() override;
    void Frame() override;
};
