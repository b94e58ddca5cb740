#pragma once

#include <string>

#include "ui_framework/UIManager.h"

/// Returns the text of a language key, with the arguments in place of {0}, {1} ...
template <class... Args>
std::string TextOf(int key, const Args&... args) {
    return UIManager::Instance()->GetLanguageByKey(key, args...);
}
