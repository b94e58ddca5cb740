#pragma once

namespace engine {
class Classes;
}

/// What scenes and templates may name of this folder.
void RegisterDisplayComponents(engine::Classes& classes);
