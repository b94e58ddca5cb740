#pragma once

#include "engine/canvas/Image.h"

/// The golden background of the selected tab. While it is shown, the tab's text is dark and has no
/// outline: light text is hard to read on gold.
class UIChosenTab : public engine::Image {
  public:
    static void Describe(engine::Fields& f);

    void Enabled() override;
    void Disabled() override;

  private:
    void ShowText(bool isOnGold) const;
};
