#pragma once

namespace engine {
class Classes;
}

/// Registers the components of this folder that scenes and templates can use.
void RegisterPlatformComponents(engine::Classes& classes);
