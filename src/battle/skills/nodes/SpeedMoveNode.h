#pragma once

#include "battle/skills/flow/BaseNode.h"

class SpeedMoveNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(std::string, mActorName);  // the unit that runs
    NODE_KEY(int, phaseIdx, 0);         // skill phase that finds the units that the runner meets
    NODE_KEY(std::string, mTargetName);
    NODE_KEY(std::string, mOutOneName);    // receives each unit that it meets
    NODE_KEY(bool, mbMoveToTarget, true);  // otherwise straight ahead, for mMoveTime at mSpeed
    NODE_KEY(int, mMoveTime, 0);           // ms; 0: derived from the distance and mSpeed
    NODE_KEY(int, mSpeed, 0);              // per second
    NODE_KEY(int, mColliderParam, 10000);  // 10000: stops where they touch; 0: at the target's edge
    NODE_KEY(int, mAdditionalTime, 0);     // ms that the node keeps running afterwards
    NODE_KEY(bool, mCrossBlock, false);    // passes through walls
    NODE_KEY(bool, mCheckMoveBeforelegal, false);  // moves the end as FindFreePosition() does
    NODE_KEY(bool, mCheckMoveAfterlegal, false);   // unused, but present in files
    NODE_KEY(std::string, mAnimName);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(int, mPrograss, 0);  // 1/10000 of the run after which mPrograssOutput fires

    NODE_OUTPUT(mOutput);
    NODE_OUTPUT(mOutput2);  // for each unit that it meets
    NODE_OUTPUT(mEndMovTriggerActorOutput);
    NODE_OUTPUT(mPrograssOutput);
    NODE_OUTPUT(mTimeoutOutput);  // never fired
};

/// Makes a unit run in a straight line, and reports the units that it meets. A wall or an enemy
/// gate stops the unit, but not the node's time.
class SpeedMoveNode final : public NodeOf<SpeedMoveNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    enum class MoveState { Ready, Moving, Finished };

    LogicVector3 FindEnd(BattleActor& mover);
    LogicVector3 FindTarget(const BattleActor& mover);
    void TurnTo(BattleActor& mover, const LogicVector3& position) const;
    int64_t MoveTime() const;
    void ShowMove(const BattleActor& mover);
    void Move(BattleActor& mover);
    bool IsStoppedAt(BattleActor& mover, const LogicVector3& position) const;
    void ReportMet(BattleActor& mover);
    void ReportEndOfMove(BattleActor& mover);

    InstHandle<BattleActor> m_Mover;
    MoveState mMoveState{};
    int mTimeCounter = 0;  // ms of the run, then of the time after it
    LogicVector3 m_StartPos;
    LogicVector3 m_TargetPos;
    int64_t m_TimeLength = 0;  // ms
    int offsetRadius = 0;      // distance from the target's centre at which it stops
    bool mIsProgressOutput = false;
    bool isCanMove = true;
    TList<BattleActor*> m_TargetList;
    int m_CmdInstanceID = 0;
    int mAnimId = 0;
};
