#pragma once

// Not used by the game yet.

#include <vector>

#include "battle/Fwd.h"
#include "engine_core/Callback.h"

/// Moves the camera to one of the player's groups, chosen by a count.
class AutoSwitchCameraPosHelper {
  public:
    using Groups = std::vector<BattleTeamGroupType>;
    using Count = engine::Callback<int(BattleTeamGroupType)>;

    /// Returns all groups except `excludeType`.
    static Groups GetBattleTeamGroupTypeList(BattleTeamGroupType excludeType);
    /// Returns the groups with the highest count, in their original order.
    static Groups FindTargetTeamList(const Groups& groups, const Count& count);
    static Groups FindMaxAliveHeroTeamList(const Groups& groups);
    static Groups FindMaxAliveActorTeamList(const Groups& groups);
    static Groups FindMaxLvHeroTeamList(const Groups& groups);

    /// Moves to the first living hero of the team, or else to its first living soldier.
    static void SwitchToAllTeamGroup();
    static void SwitchToTargetTeamGroup(BattleTeamGroupType type);
    static void SwitchToTargetActor(const BattleActorExport& actor);
};
