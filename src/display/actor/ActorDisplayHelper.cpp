/*
 * Decides which colour a team is shown in and which blues a figure uses in a scene.
 * CreateIdentityColorMap() fills a static table shared by all figures, and GetIndentityColor()
 * reads it by team number, so until the table is filled every team is WHITE.
 * CreateAvgIdentifyColor() works on a single figure and does not touch the table.
 */
#include "display/actor/ActorDisplayHelper.h"

#include <algorithm>

#include "battle/core/BattleCore.h"
#include "engine/objects/Classes.h"
#include "tables/battle/BattleTypes.h"

void ActorDisplayAvgColor::Describe(engine::Fields& f) {
    f("SceneID", &ActorDisplayAvgColor::SceneID);
    f("BlueIdentityColor", &ActorDisplayAvgColor::BlueIdentityColor);
    f("BlueAvgColor", &ActorDisplayAvgColor::BlueAvgColor);
}

void ActorDisplayHelper::Describe(engine::Fields& f) {
    f("RedIdentityColor", &ActorDisplayHelper::RedIdentityColor);
    f("PurpleIndentityColor", &ActorDisplayHelper::PurpleIndentityColor);
    f("BlueIdentityColor", &ActorDisplayHelper::BlueIdentityColor);
    f("GreenIdentityColor", &ActorDisplayHelper::GreenIdentityColor);
    f("YellowIdentityColor", &ActorDisplayHelper::YellowIdentityColor);
    f("PinkIdentityColor", &ActorDisplayHelper::PinkIdentityColor);
    f("BlueAvgDefaultColor", &ActorDisplayHelper::BlueAvgDefaultColor);
    f("avgColors", &ActorDisplayHelper::avgColors);
}

void ActorDisplayHelper::CreateIdentityColorMap() {
    using enum TeamColorType;
    const bool isJustice = BattleCore::GetControlLegionType() == LegionType::LEGION_JUSTICE;
    teamTypeColorMap =
        isJustice ? decltype(teamTypeColorMap){WHITE, RED, BLUE, YELLOW, GREEN, PINK, PURPLE}
                  : decltype(teamTypeColorMap){WHITE, BLUE, RED, GREEN, YELLOW, PURPLE, PINK};
    const auto ownTeam = static_cast<size_t>(BattleCore::GetControlBattleTeamType());
    const auto blue = std::ranges::find(teamTypeColorMap, BLUE);
    // Swapping keeps each colour in the table exactly once. For LEGION_JUSTICE and own team 4,
    // entry 4 changes from GREEN to BLUE and entry 2 from BLUE to GREEN.
    if (ownTeam < teamTypeColorMap.size()) std::swap(teamTypeColorMap[ownTeam], *blue);
}

TeamColorType ActorDisplayHelper::GetIndentityColor(BattleTeamType teamType) {
    const auto team = static_cast<size_t>(teamType);
    return team < teamTypeColorMap.size() ? teamTypeColorMap[team] : TeamColorType::WHITE;
}

void ActorDisplayHelper::CreateAvgIdentifyColor(int SceneID) {
    const auto found = std::ranges::find(avgColors, SceneID, &ActorDisplayAvgColor::SceneID);
    // A scene without an entry keeps the present blues, which may be those of an earlier call.
    if (found == avgColors.end()) return;
    BlueIdentityColor = found->BlueIdentityColor;
    BlueAvgDefaultColor = found->BlueAvgColor;
}
