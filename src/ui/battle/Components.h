/*
 * Lets callers register the battle's components without including their headers.
 */
#pragma once

namespace engine {
class Classes;
}

void RegisterBattleUIComponents(engine::Classes& classes);
