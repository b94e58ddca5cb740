#include "display/actor/ActorDisplayHelper.h"

void ActorDisplayAvgColor::Describe(engine::Fields& /*f*/) {}
void ActorDisplayHelper::Describe(engine::Fields& /*f*/) {}
void ActorDisplayHelper::CreateIdentityColorMap() {}
TeamColorType ActorDisplayHelper::GetIndentityColor(BattleTeamType /*teamType*/) {
    return {};
}
void ActorDisplayHelper::CreateAvgIdentifyColor(int /*SceneID*/) {}
