#pragma once

#include <string_view>

#include "engine/animation/Clip.h"

namespace engine {

class Component;
class Object;

/// Where a clip stands `seconds` after `time`. One that goes on without end starts again from 0;
/// with PingPong that is after the way there and the way back.
float PassTime(const Clip& clip, Wrap wrap, float time, float seconds);

/// Calls the events that lie on this way. `turn` is the player's own count of what it has played:
/// when a method starts something else or switches the player off, the rest is left out.
void CallEvents(Component& player, const Clip& clip, Wrap wrap, float time, float seconds,
                const int& turn);

/// A registered method of every component of the object that has one of this name.
void CallMethods(Object& object, std::string_view method);

}  // namespace engine
