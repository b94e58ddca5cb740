#include "display/actor/ActorDisplayTypes.h"

#include "tables/battle/BattleTypes.h"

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
    lastPetHideTime = -500;
    m_LegionType = LegionType::LEGION_MAX;
}
