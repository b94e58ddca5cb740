/*
 * Offers the interface of a fog system in which notifications do nothing and queries return fixed
 * answers or look only at the actor passed in. The class has no fields, so no call can change a
 * later answer and OnInit need not come first.
 */
#pragma once

#include "battle/Fwd.h"

/// The fog of war. The game has none: all players see everything, and all reports are ignored.
class MapFogMgr {
  public:
    void OnInit(Battle*) {}
    void OnUnInit() {}
    void OnReadyLoadBattle() {}
    void OnBattleCreateFinished() {}
    void OnFixedUpdate() {}

    void UpdateActorFogVisiable() {}
    void SetTeamFogParam(BattleActor*) {}
    void OnActorSpawn(BattleActor*) {}
    void OnActorDead(BattleActor*) {}
    // Has no effect on GetMapFogViewType, which keeps returning ALLOPEN.
    void SetMapFogViewType(MapFogViewType) {}
    MapFogViewType GetMapFogViewType() const;
    // Counts no references, so calls need not be balanced by ReleaseMapFogCellRef.
    void MakeMapFogCellRef(const LogicVector3& /*center*/, int /*range*/, LegionType, int /*view*/,
                           bool /*bNeutralVision*/) {}
    void ReleaseMapFogCellRef(const LogicVector3& /*center*/, int /*range*/, LegionType,
                              int /*view*/, bool /*bNeutralVision*/) {}

    void AddBuildActor(BattleActor*) {}
    void OnBuildActorDead(BattleActor*) {}
    void OnMonsterGroupSpawn(int) {}
    void OnMonsterGroupAllDead(int) {}
    void OnMonsterGroupRefresh(int) {}

    bool IsCanBeVisibleInFogByLegionType(const LogicVector3&, LegionType) const { return true; }
    bool IsMapVisiable(BattleActor*) const { return true; }
    bool IsMapVisiable(const LogicVector3&) const { return true; }
    bool GetBuildActorShowInMap(int /*iObjectID*/) const { return true; }
    // OnBuildActorDead records nothing, so no dead building is ever remembered.
    bool HasDeadFogBuildActor(int /*iObjectID*/) const { return false; }
    bool HasDeadFogGoldMineByIndex(int /*index*/) const { return false; }
    SlopType GetCellType(const LogicVector3&) const { return SlopType{}; }
    bool IsCanAddMapFogList(BattleActor* actor) const;
};
