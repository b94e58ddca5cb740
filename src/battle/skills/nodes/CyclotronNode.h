#pragma once

#include "battle/skills/nodes/NodeUtils.h"

class CyclotronNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mGoPhase, 0);  // for hits on the way out; each phase hits a unit once
    NODE_KEY(int, mReturnPhase, 0);
    NODE_KEY(std::string, mFlyTargetName);  // the unit or position to fly towards
    NODE_KEY(int, mInitSpeed, 10000);       // distance per frame, not per second
    NODE_KEY(int, mAddSpeed, 10000);        // change of that speed per second
    NODE_KEY(int, mAddSpeedDelay, 100);     // ms
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(std::string, mOutOneName);

    NODE_OUTPUT(mHitOutput);  // for each unit hit
    NODE_OUTPUT(mOutput);     // never fired
};

/// A boomerang: flies out, slows down to a stop, and returns with increasing speed.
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
    /// Returns how much the speed has changed since the first call on the current leg.
    int GainedSpeed();
    void Move(int64_t speed, int phaseIndex);
    void PlayEffect();

    SkillRuntime* m_SkillRuntime = nullptr;
    bool m_IsReturning = false;
    InstHandle<BattleActor> m_CasterActor;
    int m_TimeCounter = 0;  // ms, like all times here
    bool mbStartAddSpeed = false;
    int mStartAddSpeedTime = 0;  // in battle time
    int mTime2 = 0;              // from slowing down to standing still
    LogicVector3 mDir;
    LogicVector3 mCurPos;
    TList<BattleActor*> m_TargetList;
    int m_EffectID = 0;
};
