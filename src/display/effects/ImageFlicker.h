#pragma once

#include <vector>

#include "engine/canvas/Image.h"

/// Makes the images of its children flicker for a moment each time it is enabled.
class ImageFlicker : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    int m_MostSprites = 4;       // only the first children flicker
    float m_FFikerConst = 0.5f;  // seconds
    float m_FSpeed = 3;          // change of alpha per second

    void ResetTime() { m_FFiker = m_FFikerConst; }

    void Created() override;
    void Enabled() override;
    void FixedStep() override;
    void Disabled() override;

  protected:
    void Show(float alpha);

    std::vector<engine::Ref<engine::Image>> m_LstSprites;
    float m_FAlph = 0;
    float m_FFiker = 0;  // seconds left
};
