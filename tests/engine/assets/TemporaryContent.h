/*
 * Gives a test its own content folder: construction starts the headless engine and makes the
 * folder the text root, and Add then writes files below it.
 */
#pragma once

#include <string_view>

#include "TemporaryFolder.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine_core/TextAssets.h"

namespace engine {

/// A temporary content folder from which the engine loads.
class TemporaryContent {
  public:
    TemporaryContent() {
        Start({.headless = true});
        TextAssets::SetRoots({m_Folder.Path()});
    }
    ~TemporaryContent() {
        // Runs before m_Folder is destroyed, so the roots stop naming the folder first.
        TextAssets::SetRoots({});
        Assets::Reset();
    }

    void Add(const std::string& path, std::string_view text) {
        Files::Write(m_Folder / path, text);
    }

  private:
    TemporaryFolder m_Folder;
};

// Only the left half, 2 of 4 units wide, is painted.
inline constexpr std::string_view kPicture =
    R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="2">
         <rect width="2" height="2" fill="#ff0000"/></svg>)";

}  // namespace engine
