#pragma once

#include <memory>

#include "display/actor/ActorDisplayBehavior.h"

/// Creates the behaviour for a state of a unit.
std::unique_ptr<ActorDisplayBehavior> CreateDisplayBehavior(ActorBehaviorType type);

/// These move a unit: to its position in the battle, aside for other flying units, and back into
/// the formation it left.
std::unique_ptr<ActorDisplayBehavior> CreateMovingBehavior();
std::unique_ptr<ActorDisplayBehavior> CreateStandBehavior();
std::unique_ptr<ActorDisplayBehavior> CreateFormationBehavior();
/// A cyclone lifts the unit, moves it in a circle and sets it down.
std::unique_ptr<ActorDisplayBehavior> CreateCycloneBehavior();
