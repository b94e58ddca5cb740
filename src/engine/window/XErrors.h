#pragma once

namespace engine {

/// Keeps the program running when the X server refuses a request, which would end it by default:
/// for example, if the graphics driver does not work, or a text is copied over `ssh -X`. Does
/// nothing without X11. Call it after SDL has connected to the display.
void IgnoreXErrors();

}  // namespace engine
