#pragma once

#include <string>

/// Shows a template below `Assets/Res/`, such as "Model/Crumb", on a battlefield as the battle
/// camera sees it: from straight above, with 100 pixels per metre in a picture 1334 high. Each row
/// has eight copies, each a little further in time, and shows a whole walk, death or burst. A unit
/// has a row for each of its animations; anything else has three rows, which cover its first 0.3 s,
/// one second and five seconds.
///
/// `place` names the ground, such as "HarbourDusk". Prints the reason and returns false when
/// something does not load.
bool ShowOnBattlefield(const std::string& name, const std::string& place);
