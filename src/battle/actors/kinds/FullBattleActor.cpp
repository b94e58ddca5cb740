/*
 * Forwards each step of construction and repair to the display, along with the unit's export, and
 * changes no battle state itself.
 */
#include "battle/actors/kinds/FullBattleActor.h"

#include "battle/core/BattleDisplayUtils.h"

void FullBattleActor::OnBuildWait() {
    BattleDisplayUtils::GetActorDispayEvent().OnBuildWait(GetBattleActorExport());
}
void FullBattleActor::OnBuildStart(int iCostTime) {
    BattleDisplayUtils::GetActorDispayEvent().OnBuildStart(GetBattleActorExport(), iCostTime);
}
void FullBattleActor::OnBuildCancel() {
    BattleDisplayUtils::GetActorDispayEvent().OnBuildCancel(GetBattleActorExport());
}
// The one virtual step. Towers, barracks, mines and miners override it to start their skills, then
// call up to this version; without that call the display would miss the end of construction.
void FullBattleActor::OnBuildFinished(bool bBuild) {
    BattleDisplayUtils::GetActorDispayEvent().OnBuildFinished(GetBattleActorExport(), bBuild);
}
void FullBattleActor::OnBuildRepairStart() {
    BattleDisplayUtils::GetActorDispayEvent().OnBuildRepairStart(GetBattleActorExport());
}
void FullBattleActor::OnBuildRepairCancel() {
    BattleDisplayUtils::GetActorDispayEvent().OnBuildRepairCancel(GetBattleActorExport());
}
void FullBattleActor::OnBuildRepairFinished() {
    BattleDisplayUtils::GetActorDispayEvent().OnBuildRepairFinished(GetBattleActorExport());
}
