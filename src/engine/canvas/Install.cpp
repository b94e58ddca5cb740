#include "engine/Engine.h"
#include "engine/canvas/RectTransform.h"

namespace engine {

void InstallCanvas() {}

// A stand-in that gives way to the real one: delete it then.
__attribute__((weak)) void RectTransform::ParentRectChanged() {}

}  // namespace engine
