#pragma once

namespace engine {
class Classes;
}

/// Registers the components of this folder, so that templates can name them.
void RegisterWidgets(engine::Classes& classes);
