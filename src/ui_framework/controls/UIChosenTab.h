#pragma once

#include "engine/canvas/Image.h"

/// The golden ground of the tab that is chosen. While it is shown, the tab's text is dark and has
/// no edge: a light one can hardly be read on gold.
class UIChosenTab : public engine::Image {
  public:
    static void Describe(engine::Fields& f);

    void Enabled() override;
    void Disabled() override;

  private:
    void ShowText(bool isOnGold) const;
};
