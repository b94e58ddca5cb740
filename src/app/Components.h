#pragma once

namespace engine {
class Classes;
}

/// What the scenes name of this folder.
void RegisterAppComponents(engine::Classes& classes);
