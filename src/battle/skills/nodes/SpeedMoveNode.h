#pragma once

#include "battle/skills/flow/BaseNode.h"

class SpeedMoveNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(std::string, mActorName);  // who runs
    NODE_KEY(int, phaseIdx, 0);         // whose area, around the runner, finds whom he meets
    NODE_KEY(std::string, mTargetName);
    NODE_KEY(std::string, mOutOneName);    // whom he meets
    NODE_KEY(bool, mbMoveToTarget, true);  // otherwise ahead, for the time and at the speed
    NODE_KEY(int, mMoveTime, 0);           // ms; 0 for as long as the way takes
    NODE_KEY(int, mSpeed, 0);              // per second
    NODE_KEY(int, mColliderParam, 10000);  // share of his radius that he keeps off the target
    NODE_KEY(int, mAdditionalTime, 0);     // ms that the node stays after the run
    NODE_KEY(bool, mCrossBlock, false);    // also where no way leads; without it, nobody runs
    NODE_KEY(bool, mCheckMoveBeforelegal, false);  // to a free cell
    NODE_KEY(bool, mCheckMoveAfterlegal, false);   // files have it, nobody asks
    NODE_KEY(std::string, mAnimName);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(int, mPrograss, 0);  // share of the run after which mPrograssOutput fires

    NODE_OUTPUT(mOutput);
    NODE_OUTPUT(mOutput2);  // for each unit that he meets
    NODE_OUTPUT(mEndMovTriggerActorOutput);
    NODE_OUTPUT(mPrograssOutput);
    NODE_OUTPUT(mTimeoutOutput);  // never
};

/// A unit runs in a straight line and reports whom it meets. A wall or a foreign gate stops it for
/// the rest of its time.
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
    void TurnTo(BattleActor& mover, const LogicVector3& place) const;
    int64_t MoveTime() const;
    void ShowMove(const BattleActor& mover);
    void Move(BattleActor& mover);
    bool IsStoppedAt(BattleActor& mover, const LogicVector3& place) const;
    void ReportMet(BattleActor& mover);
    void ReportEndOfMove(BattleActor& mover);

    InstHandle<BattleActor> m_Mover;
    MoveState mMoveState{};
    int mTimeCounter = 0;  // ms of the run, then of the time after it
    LogicVector3 m_StartPos;
    LogicVector3 m_TargetPos;
    int64_t m_TimeLength = 0;  // ms
    int offsetRadius = 0;      // how far from the target's middle he stops
    bool mIsProgressOutput = false;
    bool isCanMove = true;
    TList<BattleActor*> m_TargetList;
    int m_CmdInstanceID = 0;
    int mAnimId = 0;
};
