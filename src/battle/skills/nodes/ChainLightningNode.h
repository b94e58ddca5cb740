#pragma once

#include "battle/skills/nodes/NodeUtils.h"

class ChainLightningNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhase, 0);          // skill phase that finds the next target near the last one
    NODE_KEY(int, mTimeout, 0);        // ms; ends the node even during a jump
    NODE_KEY(int, mEffectTimeLen, 0);  // ms that a jump stays visible after landing
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(int, mDoTimes, 0);              // maximum number of strikes
    NODE_KEY(std::string, mAnchor);          // display only: where the first jump starts
    NODE_KEY(std::string, mEndAnchor);       // display only: where jumps end and later ones start
    NODE_KEY(std::string, mStartInputName);  // a unit or a position
    NODE_KEY(std::string, mFirstName);       // the first target
    NODE_KEY(std::string, mHitTargetName);
    NODE_KEY(float, mEffectLength, 6);       // unused, but present in files
    NODE_KEY(int, mEffectFlySpeed, 200000);  // per second
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);

    NODE_OUTPUT(mOutputHit);  // for each strike, when its jump starts
    NODE_OUTPUT(mOutputFinish);
};

/// Lightning that jumps from its first target to the nearest unit not yet struck, and so on. Each
/// jump starts when the previous one has landed.
class ChainLightningNode final : public NodeOf<ChainLightningNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    struct ChainInfo {
        bool bFlying = false;
        int flyStartTime = 0;  // ms since the node started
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
    // Where the next jump starts: a unit, and its last known position, as it may be gone by then.
    InstHandle<BattleActor> m_LastSrc;
    LogicVector3 m_StartPos;
    LogicVector3 m_Dir;
    TList<ChainInfo> m_ChainInfo;  // jumps that are still visible
    ActorSet m_HitTargetList;
    TList<BattleActor*> m_TargetList;

    const AvatarCustomResNodeTemplate* m_AvatarCustomRes = nullptr;
    TList<int> m_AudioInsId;
};
