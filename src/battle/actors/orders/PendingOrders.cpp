/*
 * Gives the CmdAFloorRuntime methods empty bodies, so DoCmd() and OnFixedUpdate() change nothing,
 * and both queries return false: a caller is told that no group waits and that no unit waits to
 * move.
 */
#include "battle/actors/orders/CmdAFloorRuntime.h"

// CmdAFloorRuntime.h
void CmdAFloorRuntime::OnCreate() {}
void CmdAFloorRuntime::DoCmd(const TList<BattleActor*>&, const LogicVector3&, bool) {}
void CmdAFloorRuntime::Clear() {}
void CmdAFloorRuntime::FreeObjectPool() {}
void CmdAFloorRuntime::OnFixedUpdate(int) {}
bool CmdAFloorRuntime::IsInLongWaponAfloorWaitToMove(int) {
    return {};
}
void CmdAFloorRuntime::State(StateVisitor&) const {}
void CmdAFloorRuntime::FormGroups() {}
void CmdAFloorRuntime::StartGroup(CmdRuntimeDriverGroup&) {}
void CmdAFloorRuntime::SendLongWeaponActors(CmdRuntimeDriverGroup&) {}
void CmdAFloorRuntime::SendThoseInReach(CmdRuntimeDriverGroup&) {}
bool CmdAFloorRuntime::IsAnyGroupWaiting() {
    return {};
}
void CmdAFloorRuntime::SendCmdAFloor(BattleActor*) {}
