#pragma once

#include "engine/animation/Clip.h"

namespace engine {

class Component;

/// Where a clip stands `seconds` after `time`. One that goes on without end starts again from 0;
/// with PingPong that is after the way there and the way back.
float PassTime(const Clip& clip, Wrap wrap, float time, float seconds);

/// Calls the events that lie on this way. `turn` is the player's own count of what it has played:
/// when a method starts something else or switches the player off, the rest is left out.
void CallEvents(Component& player, const Clip& clip, Wrap wrap, float time, float seconds,
                const int& turn);

}  // namespace engine
