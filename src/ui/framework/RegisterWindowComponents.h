#pragma once

namespace engine {
class Classes;
}

/// What templates may name of the window framework, beside the windows and widgets themselves.
void RegisterWindowComponents(engine::Classes& classes);
