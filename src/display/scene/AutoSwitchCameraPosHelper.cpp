/*
 * Picks groups of the player's team by a count, and moves the camera to a unit of the team. The
 * Find methods pass a count per group to FindTargetTeamList, which keeps the groups that share the
 * highest value. The methods for the team and for one group look for a living hero first and for
 * another unit second, and end in SwitchToTargetActor, which sets the camera. The two halves do
 * not call each other: the caller takes one group from a returned list and passes it on.
 */
#include "display/scene/AutoSwitchCameraPosHelper.h"

#include <algorithm>

#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "display/camera/BattleCamera.h"
#include "foundation/LogUtils.h"
#include "tables/battle/BattleTypes.h"

using Self = AutoSwitchCameraPosHelper;
using Actors = TList<BattleActorExport*>;

namespace {

BattleTeamExport* Team() {
    const BattleExport* battle = BattleExport::GetInstance();
    return battle ? battle->GetControlBattleTeam() : nullptr;
}

const BattleActorExport* FirstAlive(const Actors& actors) {
    for (BattleActorExport* actor : actors)
        if (actor->IsALive()) return actor;
    return nullptr;
}

void SwitchTo(const BattleActorExport* hero, const BattleActorExport* soldier,
              std::string_view group) {
    const BattleActorExport* target = hero ? hero : soldier;
    // There is nobody to show, so the camera stays where it is.
    if (!target) return;
    LogUtils::Log(engine::Format("{0} switch team:{1},{2}", "AutoSwitchCameraPosHelper", group,
                                 hero ? "hero" : "dogface"));
    Self::SwitchToTargetActor(*target);
}

}  // namespace

Self::Groups Self::GetBattleTeamGroupTypeList(BattleTeamGroupType excludeType) {
    using enum BattleTeamGroupType;
    Groups groups{TEAMGROUP1, TEAMGROUP2, TEAMGROUP3};
    std::erase(groups, excludeType);
    return groups;
}

Self::Groups Self::FindTargetTeamList(const Groups& groups, const Count& count) {
    // Counts of 2, 5 and 5 return the last two groups: the first 5 clears the list and the second
    // joins it. Counts of 0, 0 and 0 return all three, so a filled result does not prove that
    // anything was counted. A negative count is never accepted.
    int maxValue = 0;
    Groups best;
    for (const BattleTeamGroupType group : groups) {
        const int value = count(group);
        if (value < maxValue) continue;
        if (value > maxValue) best.clear();
        maxValue = value;
        best.push_back(group);
    }
    return best;
}

Self::Groups Self::FindMaxAliveHeroTeamList(const Groups& groups) {
    return FindTargetTeamList(groups, [](BattleTeamGroupType group) {
        const Actors& heroes = Team()->GetControlHero(group);
        int alive = 0;
        for (const BattleActorExport* hero : heroes) alive += hero->IsALive();
        return alive;
    });
}

Self::Groups Self::FindMaxAliveActorTeamList(const Groups& groups) {
    // Takes the length of the group's member list as its count, without a look at the single
    // units.
    return FindTargetTeamList(
        groups, [](BattleTeamGroupType group) { return Team()->GetMember(group).Count(); });
}

Self::Groups Self::FindMaxLvHeroTeamList(const Groups& groups) {
    return FindTargetTeamList(groups, [](BattleTeamGroupType group) {
        const Actors& heroes = Team()->GetControlHero(group);
        // Dead heroes are left out, so a group without a living hero counts as 0, however high
        // their levels were.
        int level = 0;
        for (const BattleActorExport* hero : heroes)
            if (hero->IsALive()) level = std::max(level, hero->GetLevel());
        return level;
    });
}

void Self::SwitchToAllTeamGroup() {
    if (BattleTeamExport* team = Team())
        SwitchTo(FirstAlive(team->GetBattleHeroList()),
                 FirstAlive(team->GetMember(BattleActorType::DOGFACE)), "allTeamGroup");
}

void Self::SwitchToTargetTeamGroup(BattleTeamGroupType type) {
    BattleTeamExport* team = Team();
    if (!team) return;
    const Actors& members = team->GetMember(type);
    // The second choice is simply the first entry of the member list. The check of the count keeps
    // an empty list from being indexed.
    SwitchTo(FirstAlive(team->GetControlHero(type)), members.Count() > 0 ? members[0] : nullptr,
             engine::Format("{0}", type));
}

/// Ignores a unit that has no position yet.
void Self::SwitchToTargetActor(const BattleActorExport& actor) {
    BattleCamera* camera = BattleCamera::Ins();
    const LogicVector3 position = actor.GetPosition();
    if (camera && !(position == LogicVector3()))
        camera->SetCameraParam_Free(position.ToFloat(), false);
}
