#pragma once

namespace engine {
class Classes;
}

/// Registers the component classes of this folder, so that scenes and templates can name them.
void RegisterDisplayComponents(engine::Classes& classes);
