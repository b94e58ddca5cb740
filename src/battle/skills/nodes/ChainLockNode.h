#pragma once

#include "battle/skills/nodes/NodeUtils.h"

class ChainLockNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhase, 0);        // skill phase that finds the targets around the caster
    NODE_KEY(int, mTimeout, 0);      // ms
    NODE_KEY(int, mHitInterVal, 0);  // ms
    NODE_KEY(int, mHitMaxNum, 0);    // maximum number of chains at a time
    NODE_KEY(std::string, mOutName);
    NODE_KEY(bool, mSelfLegionType, false);  // without effect

    // Display only.
    NODE_KEY(std::string, mAnchor);
    NODE_KEY(std::string, mEndAnchor);
    NODE_KEY(float, mEffectLength, 6);  // unused, but present in files
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);

    NODE_OUTPUT(mOutputHit);  // for each chained unit, at each hit
    NODE_OUTPUT(mOutputFinish);
};

/// Chains nearby units to the caster. A unit that leaves the area loses its chain at once; the next
/// hit gives free chains to other units.
class ChainLockNode final : public NodeOf<ChainLockNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    struct ChainLockInfo {
        InstHandle<BattleActor> target;
        int effectInsId = 0;
        int audioInsId = 0;
    };

    void FindTargets();
    void DropChains();
    void AddChains();
    bool IsChained(const BattleActor* actor) const;
    void AddChainLockActorToActor(BattleActor* target);
    static void Stop(ChainLockInfo& chain);

    SkillRuntime* m_SkillRuntime = nullptr;
    BattleActor* m_CasterActor = nullptr;
    int m_TimeCounter = 0;  // ms
    int m_LastHitTime = 0;
    TList<ChainLockInfo> m_ChainInfoList;
    TList<BattleActor*> m_TargetList;
};
