#pragma once

#include "engine/objects/Component.h"

/// Sets one sorting order for everything below its object. Can hide or destroy it later.
class NcRenderSort : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    int m_Isort = 1;
    bool destoryBySelf = false, destoryParent = false;
    float destoryTime = 0;  // seconds left
    bool bHadeBySelf = false;
    float HadeTime = 0;  // seconds after each time it is enabled

    void Created() override;
    void Enabled() override;
    void LateFrame() override;

  private:
    float _fHadeTime = 0;
};
