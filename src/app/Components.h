#pragma once

namespace engine {
class Classes;
}

/// Registers the component classes of this folder, so that scenes can name them.
void RegisterAppComponents(engine::Classes& classes);
