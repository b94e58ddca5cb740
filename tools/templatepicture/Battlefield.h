#pragma once

#include <string>

/// Puts a template below `Assets/Res/`, such as "Model/Crumb", on a battlefield, as the camera of
/// battles sees it: straight from above, 100 pixels a metre in a picture 1334 high. It stands there
/// eight times, each time a little later, so that one picture shows all of a walk, a death or a
/// burst. A unit has a row for each of its animations; anything else has three, of its first 0.3 s,
/// of a second and of five.
///
/// `place` names the ground, such as "HarbourDusk". False, with the reason on the console, when
/// something does not load.
bool ShowOnBattlefield(const std::string& name, const std::string& place);
