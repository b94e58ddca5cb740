#pragma once

namespace engine {
class Classes;
}

/// Names what stands in this folder for scenes and templates.
void RegisterDisplayComponents(engine::Classes& classes);
