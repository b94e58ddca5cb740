/*
 * Forwards the stages of building and repairing to the display events, so the screen can follow
 * them. No battle state changes here; each handler only passes on the exported actor, plus the
 * build time or the result flag where there is one.
 */
#include "battle/actors/kinds/BattleActorKind.h"

#include "battle/core/BattleDisplayUtils.h"

void BattleActorKind::OnBuildWait() {
    BattleDisplayUtils::GetActorDispayEvent().OnBuildWait(GetBattleActorExport());
}
void BattleActorKind::OnBuildStart(int iCostTime) {
    BattleDisplayUtils::GetActorDispayEvent().OnBuildStart(GetBattleActorExport(), iCostTime);
}
void BattleActorKind::OnBuildCancel() {
    BattleDisplayUtils::GetActorDispayEvent().OnBuildCancel(GetBattleActorExport());
}
void BattleActorKind::OnBuildFinished(bool bBuild) {
    BattleDisplayUtils::GetActorDispayEvent().OnBuildFinished(GetBattleActorExport(), bBuild);
}
void BattleActorKind::OnBuildRepairStart() {
    BattleDisplayUtils::GetActorDispayEvent().OnBuildRepairStart(GetBattleActorExport());
}
void BattleActorKind::OnBuildRepairCancel() {
    BattleDisplayUtils::GetActorDispayEvent().OnBuildRepairCancel(GetBattleActorExport());
}
void BattleActorKind::OnBuildRepairFinished() {
    BattleDisplayUtils::GetActorDispayEvent().OnBuildRepairFinished(GetBattleActorExport());
}
