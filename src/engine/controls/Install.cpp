#include "engine/Engine.h"

namespace engine {

void InstallControls() {}

}  // namespace engine
