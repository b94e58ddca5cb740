#pragma once

namespace engine {
class Classes;
}

/// What templates may name of this folder.
void RegisterFrameworkComponents(engine::Classes& classes);
