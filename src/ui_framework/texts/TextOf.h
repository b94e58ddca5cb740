#pragma once

#include <string>

#include "ui_framework/UIManager.h"

/// The text of a language key, with what stands for {0}, {1} ... in it.
template <class... Args>
std::string TextOf(int key, const Args&... args) {
    return UIManager::Instance()->GetLanguageByKey(key, args...);
}
