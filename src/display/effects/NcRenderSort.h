#pragma once

#include "engine/objects/Component.h"

/// Gives everything below its object one sorting order, and may hide or end the object after some
/// time.
class NcRenderSort : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    int m_Isort = 1;
    bool destoryBySelf = false, destoryParent = false;
    float destoryTime = 0;  // seconds left
    bool bHadeBySelf = false;
    float HadeTime = 0;  // seconds, each time it is switched on

    void Created() override;
    void Enabled() override;
    void LateFrame() override;

  private:
    float _fHadeTime = 0;
};
