#pragma once

#include "engine/objects/Component.h"

/// Sets one sorting order for the meshes and trails of its object and those below. Can hide or
/// destroy the object later.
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
