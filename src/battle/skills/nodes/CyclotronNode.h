#pragma once

#include "battle/skills/nodes/NodeUtils.h"

class CyclotronNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mGoPhase, 0);  // whom it meets on its way out; nobody twice in the same phase
    NODE_KEY(int, mReturnPhase, 0);
    NODE_KEY(std::string, mFlyTargetName);  // the unit or place that says where to
    NODE_KEY(int, mInitSpeed, 10000);       // the way of a frame, not of a second
    NODE_KEY(int, mAddSpeed, 10000);        // by which that changes in a second
    NODE_KEY(int, mAddSpeedDelay, 100);     // ms
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(std::string, mOutOneName);

    NODE_OUTPUT(mHitOutput);  // for each unit it meets
    NODE_OUTPUT(mOutput);     // never fired
};

/// A boomerang: it flies out, slows down to a stop, and comes back ever faster.
class CyclotronNode final : public NodeOf<CyclotronNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    bool ReadDirection();
    void UpdateSkillGo();
    void UpdateSkillReturn();
    /// By which the speed has changed since the first call.
    int GainedSpeed();
    void Move(int64_t speed, int phaseIndex);
    void PlayEffect();

    SkillRuntime* m_SkillRuntime = nullptr;
    bool m_IsReturning = false;
    InstHandle<BattleActor> m_CasterActor;
    int m_TimeCounter = 0;  // ms, as all that follow
    bool mbStartAddSpeed = false;
    int mStartAddSpeedTime = 0;  // of the battle
    int mTime2 = 0;              // until it stands still
    LogicVector3 mDir;
    LogicVector3 mCurPos;
    TList<BattleActor*> m_TargetList;
    int m_EffectID = 0;
};
