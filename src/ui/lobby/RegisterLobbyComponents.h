#pragma once

namespace engine {
class Classes;
}

/// The screens around the battle, and what their templates name.
void RegisterLobbyComponents(engine::Classes& classes);
