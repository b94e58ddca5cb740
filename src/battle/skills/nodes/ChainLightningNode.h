#pragma once

#include "battle/skills/nodes/NodeUtils.h"

class ChainLightningNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhase, 0);          // whose area, around who was struck, finds the next one
    NODE_KEY(int, mTimeout, 0);        // ms; it ends after this even in the middle of a jump
    NODE_KEY(int, mEffectTimeLen, 0);  // ms that a jump is shown after it has landed
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(int, mDoTimes, 0);              // strikes at most
    NODE_KEY(std::string, mAnchor);          // for the display: where the first jump leaves
    NODE_KEY(std::string, mEndAnchor);       // and where all others leave and arrive
    NODE_KEY(std::string, mStartInputName);  // a unit or a place
    NODE_KEY(std::string, mFirstName);       // the first target
    NODE_KEY(std::string, mHitTargetName);
    NODE_KEY(float, mEffectLength, 6);       // files have it, no display asks for it
    NODE_KEY(int, mEffectFlySpeed, 200000);  // per second
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);

    NODE_OUTPUT(mOutputHit);  // for each strike, as it leaves
    NODE_OUTPUT(mOutputFinish);
};

/// Lightning that leaps from its first target to the nearest that it has not struck, and on. Each
/// leap leaves when the one before has landed.
class ChainLightningNode final : public NodeOf<ChainLightningNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    struct ChainInfo {
        bool bFlying = false;
        int flyStartTime = 0;  // ms of the node
        int64_t flyTime = 0;   // ms
        int effectInsId = 0;

        bool operator==(const ChainInfo&) const = default;
        void State(StateVisitor& visit) const;
    };

    bool ReadStart();
    void FlyToTarget(BattleActor* target);
    int ShowJump(BattleActor* target);
    void StepJumps();
    void JumpToNext();
    BattleActor* FindNearest();

    SkillRuntime* m_SkillRuntime = nullptr;
    int m_TimeCounter = 0;  // ms
    int m_HitCnt = 0;
    // Where the next jump leaves: a unit, and where it was last seen, as it may be gone by then.
    InstHandle<BattleActor> m_LastSrc;
    LogicVector3 m_StartPos;
    LogicVector3 m_Dir;
    TList<ChainInfo> m_ChainInfo;  // the jumps that are still shown
    ActorMemory m_HitTargetList;
    TList<BattleActor*> m_TargetList;

    const AvatarCustomResNodeTemplate* m_AvatarCustomRes = nullptr;
    TList<int> m_AudioInsId;
};
