#pragma once

#include "battle/skills/flow/BaseNode.h"

class BeatBackAutoMoveNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(std::string, mActorName);
    NODE_KEY(int, mSpeed, 0);     // per second, at the start
    NODE_KEY(int, mAccSpeed, 0);  // per second²; negative: slows down
    NODE_KEY(int, mMoveTime, 0);  // ms
    NODE_KEY(int, mAdditionalTime, 0);
    NODE_KEY(std::string, mAnimName);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);

    NODE_OUTPUT(mOutput);         // when the push ends
    NODE_OUTPUT(mTimeoutOutput);  // after mAdditionalTime
};

/// Pushes a unit backwards, against the direction it faces.
class BeatBackAutoMoveNode final : public NodeOf<BeatBackAutoMoveNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    /// Returns the distance pushed after `ms`.
    int GetPushDistance(int64_t ms) const;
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
    NODE_KEY(int, phaseIdx, 0);          // unused, but present in files
    NODE_KEY(std::string, mTargetName);  // a unit or a position

    NODE_OUTPUT(mOutput);
};

/// Teleports a unit. Without a target position it stays where it is.
class FlashMoveNode final : public NodeOf<FlashMoveNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};

class SyncTpPositionNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mTargetName);  // a unit or a position

    NODE_OUTPUT(mOutput);
};

/// Records a position as the caster's teleport destination.
class SyncTpPositionNode final : public NodeOf<SyncTpPositionNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};
