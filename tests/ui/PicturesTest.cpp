/*
 * Loads every vector picture of the user interface without a screen. The files are .svg, but
 * assets are requested under the same path with .png, relative to the content folder.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine_core/Files.h"

namespace {

TEST(Pictures, AllLoadAndHaveNoDashedLines) {
    engine::Start({.headless = true});
    int pictures = 0;
    for (const auto& entry :
         std::filesystem::recursive_directory_iterator("content/Assets/Res/UI/Raw")) {
        auto path = std::filesystem::relative(entry.path(), "content");
        if (path.extension() != ".svg") continue;
        EXPECT_EQ(engine::Files::Read(entry.path()).value_or("").find("dasharray"),
                  std::string::npos)
            << path << ": dashed lines are sometimes drawn as a blot";
        std::string error;
        EXPECT_TRUE(engine::Assets::LoadNow(path.replace_extension(".png").string(), &error))
            << error;
        ++pictures;
    }
    // Keeps the test from passing when the folder holds no pictures.
    EXPECT_GT(pictures, 0);
}

}  // namespace
