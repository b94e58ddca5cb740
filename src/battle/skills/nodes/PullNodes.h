#pragma once

#include "battle/skills/flow/BaseNode.h"

class WolfRiderHookNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhase, 0);  // files have these three, nobody asks
    NODE_KEY(int, mTimeout, 0);
    NODE_KEY(int, mRangeMax, 0);
    NODE_KEY(std::string, mTargetName);
    NODE_KEY(int, mGoFlySpeed, 200000);    // per second
    NODE_KEY(int, mBackFlySpeed, 200000);  // per second, with the target
    NODE_KEY(int, mHookDistance, 40000);   // how far it pulls at most
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(std::string, mAnchor);  // for the display alone, as all that follow
    NODE_KEY(std::string, mEndAnchor);
    NODE_KEY(float, mEffectLength, 6);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);

    NODE_OUTPUT(mOutputHit);
    NODE_OUTPUT(mOutputFinish);  // whatever ended it
};

/// A hook flies to a unit and pulls it before the caster.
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
    NODE_KEY(int, mPhase, 0);               // finds whom the line sweeps over
    NODE_KEY(std::string, mFlyTargetName);  // a unit or a place
    NODE_KEY(int, mGrapFlypeed, 10000);     // of the line, per second
    NODE_KEY(int, mActorFlypeed, 10000);    // of the caster
    NODE_KEY(int, mActorFlyDelay, 100);     // ms between the two
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(float, mEffectLength, 6);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(std::string, mOutOneName);   // whom it sweeps over
    NODE_KEY(std::string, mOutOneName2);  // where the caster flies to
    NODE_KEY(int, mProgress, 0);          // share of the flight after which mProgressOutput fires

    NODE_OUTPUT(mHitOtherOutput);
    NODE_OUTPUT(mHitHeroOutput);  // only where the other is linked as well
    NODE_OUTPUT(mOutput);         // it is known where the caster flies to
    NODE_OUTPUT(mOutput2Start);
    NODE_OUTPUT(mOutput2);  // he is there
    NODE_OUTPUT(mProgressOutput);
};

/// Shoots a line that the first hero in its way stops, and the caster flies along it.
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
    LogicVector3 m_CurLogicPos;   // the line's tip
    LogicVector3 m_LastLogicPos;  // and where it was a frame before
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
