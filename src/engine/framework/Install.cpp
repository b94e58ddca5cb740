#include "engine/Engine.h"

namespace engine {

void InstallFramework() {}

}  // namespace engine
