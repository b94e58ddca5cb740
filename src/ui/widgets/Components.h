#pragma once

namespace engine {
class Classes;
}

/// What templates may name of this folder.
void RegisterWidgets(engine::Classes& classes);
