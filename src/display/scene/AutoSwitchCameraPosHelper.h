#pragma once

// Ready for use: nothing in the game needs it yet.

#include <vector>

#include "battle/Names.h"
#include "engine_core/Callback.h"

/// Moves the camera to one of the player's groups, chosen by what they count.
class AutoSwitchCameraPosHelper {
  public:
    using Groups = std::vector<BattleTeamGroupType>;
    using Count = engine::Callback<int(BattleTeamGroupType)>;

    /// Without that one.
    static Groups GetBattleTeamGroupTypeList(BattleTeamGroupType excludeType);
    /// Those with the highest count, in their order.
    static Groups FindTargetTeamList(const Groups& groups, const Count& count);
    static Groups FindMaxAliveHeroTeamList(const Groups& groups);
    static Groups FindMaxAliveActorTeamList(const Groups& groups);
    static Groups FindMaxLvHeroTeamList(const Groups& groups);

    /// To the first living hero of the team, or else its first living soldier.
    static void SwitchToAllTeamGroup();
    static void SwitchToTargetTeamGroup(BattleTeamGroupType type);
    static void SwitchToTargetActor(const BattleActorExport& actor);
};
