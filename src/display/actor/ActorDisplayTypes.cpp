/*
 * Names the size classes and resets a unit's visibility data to a starting state that differs from
 * the member defaults, for example logically visible and in the map fog.
 */
#include "display/actor/ActorDisplayTypes.h"

#include "tables/battle/BattleTypes.h"

const engine::EnumNames& NamesOf(ActorDisplaySizeType) {
    static const engine::EnumNames names{{{"small", 0}, {"middle", 1}, {"large", 2}}};
    return names;
}

void DisplayCompentData::OnClear() {
    bLogicVisble = true;
    bCameraVisable = false;
    bInMapFog = true;
    bHasStealBuff = bStealthVisble = bLastHasStealBuff = false;
    bAvatar = bPolyMorph = false;
    avatarRes = "Root";
    polyMorphRes.clear();
    bAtkEenmy = false;
    lastAtkEnmeyTime = 0;
    // Half a second before battle time 0.
    lastPetHideTime = -500;
    m_LegionType = LegionType::LEGION_MAX;
}
