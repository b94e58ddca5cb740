#pragma once

#include "battle/skills/nodes/NodeUtils.h"

class ChainLockNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhase, 0);        // whose area around the caster finds them
    NODE_KEY(int, mTimeout, 0);      // ms
    NODE_KEY(int, mHitInterVal, 0);  // ms
    NODE_KEY(int, mHitMaxNum, 0);    // chains at once
    NODE_KEY(std::string, mOutName);
    NODE_KEY(bool, mSelfLegionType, false);  // without effect

    // For the display alone.
    NODE_KEY(std::string, mAnchor);
    NODE_KEY(std::string, mEndAnchor);
    NODE_KEY(float, mEffectLength, 6);  // files have it, no display asks for it
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);

    NODE_OUTPUT(mOutputHit);  // for each unit in chains, at each hit
    NODE_OUTPUT(mOutputFinish);
};

/// Chains from the caster to those around him. Whoever leaves loses his chain at once; others get
/// one with the next hit.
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
