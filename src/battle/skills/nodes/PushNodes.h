#pragma once

#include "battle/skills/flow/BaseNode.h"

class BeatBackAutoMoveNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(std::string, mActorName);
    NODE_KEY(int, mSpeed, 0);     // per second, at the start
    NODE_KEY(int, mAccSpeed, 0);  // per second², against the push where negative
    NODE_KEY(int, mMoveTime, 0);  // ms
    NODE_KEY(int, mAdditionalTime, 0);
    NODE_KEY(std::string, mAnimName);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);

    NODE_OUTPUT(mOutput);         // the push is over
    NODE_OUTPUT(mTimeoutOutput);  // and so is the time after it
};

/// Pushes a unit backwards, away from where it looks.
class BeatBackAutoMoveNode final : public NodeOf<BeatBackAutoMoveNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    /// How far the push has gone after `ms`.
    int PushedAfter(int64_t ms) const;
    void ShowPush(const BattleActor& actor);
    void Push(BattleActor& actor);

    InstHandle<BattleActor> m_CastActor;
    int mTimeCounter = 0;  // ms
    bool m_IsMoving = false;
    LogicVector3 m_MoveStartPos;
    LogicVector3 m_MoveTargetPos;
    LogicVector3 m_MoveFaceDir;
    int m_CmdInstanceID = 0;
    int mAnimId = 0;
};

class FlashMoveNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mActorName);
    NODE_KEY(int, phaseIdx, 0);          // files have it, nobody asks
    NODE_KEY(std::string, mTargetName);  // a unit or a place

    NODE_OUTPUT(mOutput);
};

/// Takes a unit to another place at once. Without such a place it stays.
class FlashMoveNode final : public NodeOf<FlashMoveNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};

class SyncTpPositionNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mTargetName);  // a unit or a place

    NODE_OUTPUT(mOutput);
};

/// Notes a place as the one that the caster teleports to.
class SyncTpPositionNode final : public NodeOf<SyncTpPositionNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};
