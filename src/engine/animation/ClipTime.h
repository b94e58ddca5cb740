#pragma once

#include "engine/animation/Clip.h"

namespace engine {

class Component;

/// Returns the clip's time `seconds` after `time`. The time of an endless clip restarts from 0;
/// with PingPong after playing forwards and backwards.
float PassTime(const Clip& clip, Wrap wrap, float time, float seconds);

/// Calls the events passed during these seconds. The player increases `generation` when it starts
/// or stops a clip. If an event causes that, or disables the player, the remaining events are
/// skipped.
void CallEvents(Component& component, const Clip& clip, Wrap wrap, float time, float seconds,
                const int& generation);

}  // namespace engine
