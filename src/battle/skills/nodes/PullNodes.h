#pragma once

#include "battle/skills/flow/BaseNode.h"

class WolfRiderHookNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhase, 0);  // these three are unused, but present in files
    NODE_KEY(int, mTimeout, 0);
    NODE_KEY(int, mRangeMax, 0);
    NODE_KEY(std::string, mTargetName);
    NODE_KEY(int, mGoFlySpeed, 200000);    // per second
    NODE_KEY(int, mBackFlySpeed, 200000);  // per second, with the target
    NODE_KEY(int, mHookDistance, 40000);   // maximum pull distance
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(std::string, mAnchor);  // display only, like the next three
    NODE_KEY(std::string, mEndAnchor);
    NODE_KEY(float, mEffectLength, 6);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);

    NODE_OUTPUT(mOutputHit);
    NODE_OUTPUT(mOutputFinish);  // however the node ends
};

/// Throws a hook at a unit and pulls it in front of the caster.
class WolfRiderHookNode final : public NodeOf<WolfRiderHookNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    enum class FlyStatus { GO_FORWARD, GO_BACK };

    void ShowHook();
    void OnArrival();
    bool CanBePulled() const;
    LogicVector3 FindEndOfPull() const;
    void Pull();

    BattleActor* m_CastActor = nullptr;
    InstHandle<BattleActor> m_TargetActor;
    int m_TimeCounter = 0;  // ms
    FlyStatus m_FlyStatus{};
    int64_t m_GoForwardFlyTime = 0;
    int64_t m_GoBackFlyTime = 0;
    int m_GoBackFlyStartTime = 0;
    LogicVector3 m_GoBackStartPos;
    LogicVector3 m_GoBackEndPos;
    int m_EffectID = 0;
};

class EmissionFlueNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mPhase, 0);               // skill phase that finds the units under the line
    NODE_KEY(std::string, mFlyTargetName);  // a unit or a position
    NODE_KEY(int, mGrapFlypeed, 10000);     // speed of the line, per second
    NODE_KEY(int, mActorFlypeed, 10000);    // speed of the caster, per second
    NODE_KEY(int, mActorFlyDelay, 100);     // ms between the line's arrival and the caster's flight
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(float, mEffectLength, 6);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(std::string, mOutOneName);   // receives each unit swept over
    NODE_KEY(std::string, mOutOneName2);  // receives the caster's destination
    NODE_KEY(int, mProgress, 0);          // 1/10000 of the flight after which mProgressOutput fires

    NODE_OUTPUT(mHitOtherOutput);
    NODE_OUTPUT(mHitHeroOutput);  // only if mHitOtherOutput is linked, too
    NODE_OUTPUT(mOutput);         // when the caster's destination is known
    NODE_OUTPUT(mOutput2Start);
    NODE_OUTPUT(mOutput2);  // when the caster arrives
    NODE_OUTPUT(mProgressOutput);
};

/// Shoots a line, which stops at the first hero it hits; then the caster flies along it.
class EmissionFlueNode final : public NodeOf<EmissionFlueNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    enum class SkillPhase { GRAP_FLY, HERO_FLY };

    LogicVector3 FindAim() const;
    LogicVector3 FindFreeCell(const LogicVector3& aim) const;
    void ShowLine();
    void UpdateGrap();
    bool CatchesHero() const;
    void StartFlight(const LogicVector3& end, bool isCaught);
    void FireEnd(const SocketOutput& output);
    void SendFlight(int mode) const;
    void ReportSwept();
    void UpdateHeroMove();
    void ShowFlight();

    SkillRuntime* m_SkillRuntime = nullptr;
    InstHandle<BattleActor> m_CasterActor;
    SkillPhase m_SkillPhase{};
    int m_TimeCounter = 0;  // ms
    LogicVector3 m_StartPos;
    LogicVector3 m_TargetPos;
    int64_t mFlyTime = 0;
    LogicVector3 m_CurLogicPos;   // tip of the line
    LogicVector3 m_LastLogicPos;  // the tip one frame earlier
    LogicVector3 m_ActorFlyStartPos;
    LogicVector3 m_ActorFlyTargetPos;
    int m_ActorFlyStartTime = 0;
    int64_t m_ActorFlyTime = 0;
    bool m_bActorFlyDelay = true;
    bool m_IsProgressOutput = false;
    TList<BattleActor*> m_TargetList;
    int m_CmdInstanceID = 0;
    int m_EffectID = 0;
};
