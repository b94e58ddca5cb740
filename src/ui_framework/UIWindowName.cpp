/*
 * Scans the window table so that known names point at its string literals.
 */
#include "ui_framework/UIWindowName.h"

#include <algorithm>

#include "ui_framework/UIWindowRegistry.h"

std::string_view UIWindowName::Registered(std::string_view name) {
    const auto* row = std::ranges::find(kUIWindows, name, &UIWindowRow::name);
    return row == std::end(kUIWindows) ? name : row->name;
}
