#include "engine/Engine.h"

namespace engine {

void InstallAnimation() {}

}  // namespace engine
