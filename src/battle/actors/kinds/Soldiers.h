#pragma once

#include "base/TList.h"
#include "battle/actors/kinds/FullBattleActor.h"

/// Units without special rules. Their death is shown.
class BattleActorCommon : public FullBattleActor {
  public:
    using FullBattleActor::FullBattleActor;

    BattleActorRevivalType OnDie(BattleActor* pAttacker) override;
    void OnTransfer(const LogicVector3& transferBeforePos, const LogicVector3& transferPos,
                    const LogicVector3& direction, bool bTp, BattleActor* tpCaster) override;
};

class BattleActorStasisTrap : public BattleActorCommon {
  public:
    using BattleActorCommon::BattleActorCommon;

    void OnTransfer(const LogicVector3&, const LogicVector3&, const LogicVector3&, bool,
                    BattleActor*) override {}
    bool IsStasisTrap() const override { return true; }
};

class BattleActorCaptureBoss : public BattleActorCommon {
  public:
    using BattleActorCommon::BattleActorCommon;

    void OnTransfer(const LogicVector3&, const LogicVector3&, const LogicVector3&, bool,
                    BattleActor*) override {}
};

class BattleActorSceneShowObj : public BattleActorCaptureBoss {
  public:
    using BattleActorCaptureBoss::BattleActorCaptureBoss;

    bool IsBuilding() const override { return true; }
};

class BattleActorCaster : public FullBattleActor {
  public:
    using FullBattleActor::FullBattleActor;

    bool IsCaster() const override { return true; }
};

/// Casts skills for its team as a whole. Each team has one, which never dies.
class BattleActorSummoner : public FullBattleActor {
  public:
    using FullBattleActor::FullBattleActor;

    bool IsTeamSummoner() const override { return true; }
};

/// A soldier, which may carry other soldiers.
class BattleActorDogface : public FullBattleActor {
  public:
    using FullBattleActor::FullBattleActor;

    void State(StateVisitor& visit) const override;
    void OnCreate() override;
    void Clear() override;
    void OnEnterBattle() override;
    void OnActorBeRevival(const LogicVector3& pos, const LogicVector3& dir,
                          int reHmpPrecent) override;
    BattleActorRevivalType OnDie(BattleActor* pAttacker) override;
    void OnSuicide(BattleActor* killer, bool isNeedDieAnimWithAudio) override;
    void OnTransfer(const LogicVector3& transferBeforePos, const LogicVector3& transferPos,
                    const LogicVector3& direction, bool bTp, BattleActor* tpCaster) override;
    bool IsDogface() const override { return true; }
    bool IsCarrier() const override;

    /// Sends the soldier back to the spring, or calls it from there.
    void CmdRefugeToSpring(bool bTrigger) override;
    void SetRefugeToSpringState(bool bTrigger) override;
    bool GetRefugeToSpringState() const override;
    bool IsForceEnterRefugeState() const override { return m_ForceEnterWaitRefugeListState; }
    /// True when its health is low, and no active healing will restore it.
    bool IsRefugeToSpringCondition() const override;

    // Automatic retreat, for teams in RefugeMode::AUTO. The game does not call these functions.
    void OnUpdateForceEnterWaitRefugeListState();
    void OnUpdateRefugeToSpring();
    void OnUpdateExitRefugeState();

  private:
    bool IsRefugeAuto() const;
    bool IsConditionRefugeConfig() const;
    bool IsEstimateFullBlood() const;
    bool IsHaveIgnoreRefugeBuff() const;

    bool m_ForceEnterWaitRefugeListState = false;  // called back: no automatic retreat
};

/// Walks to the target position of the skill that summoned it. Monsters ignore it.
class BattleActorScout : public BattleActorDogface {
  public:
    using BattleActorDogface::BattleActorDogface;

    void State(StateVisitor& visit) const override;
    void Init(BattleTeam* team, const ResActorCommonData& commonData, int iObjectID, int level,
              const LogicVector3& pos, const LogicVector3& dir, BattleActor* callerActor) override;
    void OnTransfer(const LogicVector3&, const LogicVector3&, const LogicVector3&, bool,
                    BattleActor*) override {}
    bool IsDogface() const override { return false; }
    bool IsCarrier() const override { return false; }
    bool IsScout() const override { return true; }
    void CmdRefugeToSpring(bool) override {}
    void SetRefugeToSpringState(bool) override {}
    bool GetRefugeToSpringState() const override { return false; }
    bool IsForceEnterRefugeState() const override { return false; }
    bool IsRefugeToSpringCondition() const override { return false; }
    LogicVector3 GetExtraMovPoint() const override { return m_MovEndPoint; }

  private:
    LogicVector3 m_MovEndPoint;
};

/// Stays in combat for a second after each hit, whatever its AI decides.
class BattleActorMonster : public FullBattleActor {
  public:
    using FullBattleActor::FullBattleActor;

    void State(StateVisitor& visit) const override;
    void OnFixedUpdate(int elaspedTime) override;
    BattleActorRevivalType OnDie(BattleActor* pAttacker) override;
    void OnSuicide(BattleActor* killer, bool isNeedDieAnimWithAudio) override;
    void OnBeAttacked(BattleActor* pAttacker, int iDamageValue, int iDamageShieldValue, bool bCrit,
                      SkillDmgType dmgType, const SkillDataCopy* skillData,
                      SkillEffectDoDamageType doDmgtype, int skillPhaseID) override;
    void OnTransfer(const LogicVector3& transferBeforePos, const LogicVector3& transferPos,
                    const LogicVector3& direction, bool bTp, BattleActor* tpCaster) override;
    bool IsMonster() const override { return true; }

  private:
    void NotifyDragonDeath();

    int m_LastBeHitTime = 0;  // 0: never
};

/// Flies along a curve of the map.
class BattleActorPatrolDragon : public FullBattleActor {
  public:
    using FullBattleActor::FullBattleActor;

    void State(StateVisitor& visit) const override;
    void Clear() override;
    void SetPatrolPathID(int pathID) override;
    int GetPatrolPathID() const override { return m_PatrolPathID; }
    bool GetNextPatrolPoint(LogicVector3& point) override;
    void RepeatPatrolPoint() override { m_CurPatrolIndex = std::max(m_CurPatrolIndex - 1, -1); }
    bool IsFinishedPatrolPath() const override;

  private:
    int m_PatrolPathID = -1;
    TList<LogicVector3> m_PatrolPath;
    int m_CurPatrolIndex = -1;  // the last point returned
};
