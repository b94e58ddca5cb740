#pragma once

namespace engine {
class Classes;
}

/// What scenes and templates may name of this folder.
void RegisterPlatformComponents(engine::Classes& classes);
