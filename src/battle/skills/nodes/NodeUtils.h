#pragma once

#include <string>

#include "battle/skills/flow/BaseNode.h"

// What several kinds of nodes do alike.

/// A duration, lengthened by an attribute of the caster's skills of one kind.
int StretchedDuration(const RuntimeFlowBase& flow, int ms, SkillDescType kind,
                      ResSkillAttrType attribute);

/// The sound for a unit, or the one for a place when the node aims at none; empty for none.
const std::string& AudioPathOf(const BaseNode& node, const AvatarCustomResNodeTemplate& resources);
