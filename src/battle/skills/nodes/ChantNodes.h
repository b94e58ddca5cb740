#pragma once

#include "battle/skills/flow/BaseNode.h"

/// Keys that all chants have in common.
class ChantTemplate : public OnePointNode {
  public:
    NODE_KEY(std::string, mAnimName);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);

    NODE_OUTPUT(mOutput);   // at the start
    NODE_OUTPUT(mOutput2);  // when complete
};

/// A channelled skill: the caster keeps it up for a while, and it can be interrupted. Attack speed
/// does not shorten it. It tells the cast when the caster is free again.
class Chant : public BaseNode {
  public:
    using BaseNode::OnFlowEventMsg;

    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  protected:
    /// Resets the state of the last run. Without a cast, finishes the node and returns false.
    bool InitCast();
    void Begin(int time, int skillGroupID, bool bCloseUI);
    /// Ends the fore-swing and the attack when due. Returns false once the node has ended.
    bool StepCast();
    virtual void ShowEffects();
    void ShowActorEffect(const std::string& materialPath);
    bool IsComplete() const { return mTimeCount >= m_SkillChatTime; }
    void Complete();
    /// Interrupts the chant, but not the cast.
    void BreakChant();
    /// Interrupts the chant and ends the whole cast.
    void BreakCast();
    void SetNodeFinished();

    BattleActor* mAttacker = nullptr;
    SkillRuntime* m_SkillRuntime = nullptr;
    int mTimeCount = 0;       // ms
    int m_SkillChatTime = 0;  // total length in ms
    bool m_bQianyaoFinished = false;
    int m_LastmInterCnt = 0;
    const AvatarCustomResNodeTemplate* m_AvatarCustomRes = nullptr;

  private:
    const ChantTemplate& GetTemplate() const;
    void PlaySound();

    bool m_AttackFinished = false;
    bool m_bBreakChat = false;
    bool m_bPlayEffect = false;
    bool m_bPlayAudio = false;
    int mChantId = 0;  // the progress bar
    int mAnimId = 0;
    int m_EffectId = 0;
    int m_AudioId = 0;
};

class ChantNodeTemplate : public ChantTemplate {
  public:
    NODE_KEY(int, mChatTimeScale, 100);  // % of the skill's time
    NODE_KEY(int, mInterTime, 100);      // ms between pulses
    NODE_KEY(bool, mbAllowAutoStop, false);

    NODE_OUTPUT(mOutput1);  // for each pulse, from the end of the fore-swing on
    NODE_OUTPUT(mOutput3);  // when the player stops it
    NODE_OUTPUT(mOutput4);  // when something else interrupts it
};

class ChantNode final : public NodeOf<ChantNodeTemplate, Chant> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param) override;

  private:
    int CalcTime() const;

    bool m_IsBreaking = false;
};

class RangeChantNodeTemplate : public ChantTemplate {
  public:
    NODE_KEY(std::string, mTargetName);
};

/// A chant that is interrupted when its target dies or leaves the skill's range.
class RangeChantNode final : public NodeOf<RangeChantNodeTemplate, Chant> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param) override;
    void State(StateVisitor& visit) const override;

  private:
    bool IsTargetLost() const;

    InstHandle<BattleActor> m_TargetActor;
    int64_t m_SkillAtkRangeSqr = 0;
};

class TechShockWaveChatNodeTemplate : public ChantTemplate {
  public:
    NODE_KEY(int, mPhaseId, 0);             // skill phase; its area sets where the wave starts
    NODE_KEY(std::string, mTargetPosName);  // receives the wave's position
    NODE_KEY(int, mInterTime, 100);         // ms between steps
    NODE_KEY(int, mDistanceInter, 10000);
    NODE_KEY(std::string, mOtherEffectPath);  // at the caster's position

    NODE_OUTPUT(mOutput1);  // for each step
    NODE_OUTPUT(mOutput3);  // when interrupted after the fore-swing
};

/// A chant that moves a wave away from the caster. When it is interrupted, the cast goes on.
class TechShockWaveChatNode final : public NodeOf<TechShockWaveChatNodeTemplate, Chant> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param) override;
    void State(StateVisitor& visit) const override;

  private:
    void ShowEffects() override;
    void OnBreakChant();
    void FireAtWave(const SocketOutput& output);

    LogicVector3 m_CasterFaceDir;
    LogicVector3 m_TargetPos;
    bool m_bOtherPlayEffect = false;
    int m_OtherEffectId = 0;
};
