// Shows what the engine does, without any game content:
//
//     enginedemo                      in a window, until it is closed
//     enginedemo --picture FILE       a picture of the window after three seconds
//     enginedemo --headless FILE      the same without a window
//
// Both pictures are the same but for rounding at the edges.

#include <iostream>
#include <string_view>

#include "Arguments.h"
#include "engine/Engine.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Scenes.h"
#include "engine_core/Random.h"
#include "enginedemo/Harbour.h"

namespace {

constexpr char kHelp[] = "enginedemo [--picture FILE | --headless FILE]\n";

}  // namespace

int main(int count, char** arguments) {
    if (PrintHelpIfAsked(count, arguments, kHelp)) return 0;
    const std::string_view mode = count == 3 ? arguments[1] : "";
    if (count != 1 && mode != "--picture" && mode != "--headless") {
        std::cerr << kHelp;
        return 2;
    }
    engine::Start({.headless = mode == "--headless", .title = "Harbour"});
    engine::Classes::Get().Add<Harbour>("Harbour");
    std::string error;
    if (!engine::Scenes::LoadIntoStartUp("demo/harbour.scene", error)) {
        std::cerr << error << "\n";
        return 1;
    }
    bool hasSucceeded = true;
    if (mode.empty()) {
        engine::Run();
    } else {
        engine::Random::Seed(1);  // the same sparks each time
        engine::Loop::Run(3);
        hasSucceeded = engine::SavePicture(arguments[2]);
    }
    engine::Loop::Reset();
    return hasSucceeded ? 0 : 1;
}
