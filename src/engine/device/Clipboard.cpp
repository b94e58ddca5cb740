/*
 * Forwards to the callbacks that the window provides, and keeps its own copy of each text set,
 * which Text() returns when there is no read callback.
 */
#include "engine/device/Clipboard.h"

#include <utility>

namespace engine {
namespace {

std::string s_Text;

Clipboard::System& TheSystem() {
    static auto* const system = new Clipboard::System;
    return *system;
}

}  // namespace

std::string Clipboard::Text() {
    return TheSystem().read ? TheSystem().read() : s_Text;
}

void Clipboard::SetText(std::string_view text) {
    s_Text = text;
    if (TheSystem().write) TheSystem().write(s_Text);
}

void Clipboard::SetSystem(System system) {
    TheSystem() = std::move(system);
}

}  // namespace engine
