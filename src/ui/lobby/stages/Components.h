/*
 * Declares a registration function; the forward declaration spares its users an engine header.
 */
#pragma once

namespace engine {
class Classes;
}

void RegisterStageComponents(engine::Classes& classes);
