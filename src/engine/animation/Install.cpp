#include "engine/Engine.h"
#include "engine/animation/Curve.h"

namespace engine {

void InstallAnimation() {}

// A stand-in that gives way to the real one: delete it then.
__attribute__((weak)) bool Curve::Parse(std::string_view, Curve&) {
    return false;
}

}  // namespace engine
