#pragma once

#include <memory>

#include "display/actor/ActorDisplayBehavior.h"

/// The behaviour for one state of a unit.
std::unique_ptr<ActorDisplayBehavior> CreateDisplayBehavior(ActorBehaviorType type);

/// Those that move a unit: after its place in the battle, aside for others in the air, and back
/// into its formation.
std::unique_ptr<ActorDisplayBehavior> CreateMovingBehavior();
std::unique_ptr<ActorDisplayBehavior> CreateStandBehavior();
std::unique_ptr<ActorDisplayBehavior> CreateFormationBehavior();
/// A whirlwind lifts it, turns it in a circle and sets it down.
std::unique_ptr<ActorDisplayBehavior> CreateCycloneBehavior();
