#pragma once

namespace engine {
class Classes;
}

/// What templates may name of this folder.
void RegisterLobbyComponents(engine::Classes& classes);
// These belong to it; each has a folder.
void RegisterSkillScreens(engine::Classes& classes);
