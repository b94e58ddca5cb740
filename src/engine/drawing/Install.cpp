#include "engine/Engine.h"

namespace engine {

void InstallDrawing() {}

}  // namespace engine
