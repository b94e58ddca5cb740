/*
 * Declares the building kinds, which differ mainly in what happens on death and at the end of
 * construction. BattleActorBuilding supplies the shared part, and each kind answers true to its
 * own type question. Kinds that override OnDie go straight to BattleActor::OnDie, so a change to
 * BattleActorBuilding::OnDie does not reach walls, watch towers, BattleActorEnegyTower or
 * BattleActorMechine; towers, barracks and scene objects inherit it.
 */
#pragma once

#include "battle/actors/kinds/FullBattleActor.h"

/// The base class of buildings. Enemies can target a building once they have seen it.
class BattleActorBuilding : public FullBattleActor {
  public:
    using FullBattleActor::FullBattleActor;

    void Init(BattleTeam* team, const ResActorCommonData& commonData, int iObjectID, int level,
              const LogicVector3& pos, const LogicVector3& dir, BattleActor* callerActor) override;
    void OnFixedUpdate(int elaspedTime) override;
    BattleActorRevivalType OnDie(BattleActor* pAttacker) override;
    bool IsBuilding() const override { return true; }

  private:
    // The legion whose sight reveals this building. Set by Init and read on each tick until the
    // building has been seen.
    LegionType m_EnemyLegionType{};
};

/// The wall. By default, a legion that has lost all its walls loses the battle.
class BattleActorBase : public BattleActorBuilding {
  public:
    using BattleActorBuilding::BattleActorBuilding;

    // Restarts attributes, AI, behaviors and events, so state held in them does not outlast a
    // change of resource ID.
    void OnUpdateActorResID(int iResID) override;
    BattleActorRevivalType OnDie(BattleActor* pAttacker) override;
    bool IsBase() const override { return true; }
};

// Its skills start when construction finishes, through the OnBuildFinished override.
class BattleActorTower : public BattleActorBuilding {
  public:
    using BattleActorBuilding::BattleActorBuilding;

    void OnBuildFinished(bool bBuild) override;
    bool IsTower() const override { return true; }
};

class BattleActorBarracks : public BattleActorBuilding {
  public:
    using BattleActorBuilding::BattleActorBuilding;

    void State(StateVisitor& visit) const override;
    void Clear() override;
    void OnBuildFinished(bool bBuild) override;
    bool IsBarracks() const override { return true; }
    bool GetBarracksState() const override { return m_bBuildingDogface; }
    // The flag is set by callers; the class itself just stores it and resets it in Clear().
    void SetBarracksState(bool bBuildingDogface) { m_bBuildingDogface = bBuildingDogface; }
    int GetBuildFinishedTime() const { return m_BuildFinishTime; }

  private:
    // ms of the battle; 0 until construction has finished.
    int m_BuildFinishTime = 0;
    bool m_bBuildingDogface = false;
};

// Adds nothing to a plain building but its type answer.
class BattleActorSceneObject : public BattleActorBuilding {
  public:
    using BattleActorBuilding::BattleActorBuilding;

    bool IsSceneObject() const override { return true; }
};

/// Cannot be targeted. Its death is not shown.
class BattleActorWatchTower : public BattleActorBuilding {
  public:
    using BattleActorBuilding::BattleActorBuilding;

    // The qualified call skips the base building's ShowDeath.
    BattleActorRevivalType OnDie(BattleActor* a) override { return BattleActor::OnDie(a); }
    bool CanBeSelect() override { return false; }
    bool IsWatchTower() const override { return true; }
};

// Follows the same rules as the watch tower: it cannot be selected, and its OnDie leaves out
// ShowDeath.
class BattleActorEnegyTower : public BattleActorBuilding {
  public:
    using BattleActorBuilding::BattleActorBuilding;

    BattleActorRevivalType OnDie(BattleActor* a) override { return BattleActor::OnDie(a); }
    bool CanBeSelect() override { return false; }
    bool IsEnegyTower() const override { return true; }
};

/// A building that moves like a soldier.
class BattleActorMechine : public BattleActorBuilding {
  public:
    using BattleActorBuilding::BattleActorBuilding;

    BattleActorRevivalType OnDie(BattleActor* pAttacker) override;
    void OnSuicide(BattleActor* killer, bool isNeedDieAnimWithAudio) override;
    // Adds the return to the alive state, which has to precede the placing by KindRules.
    void OnActorBeRevival(const LogicVector3& pos, const LogicVector3& dir,
                          int reHmpPrecent) override;
    bool IsMechine() const override { return true; }
};
