#pragma once

#include "battle/skills/display/CommandTypes.h"
#include "battle/skills/nodes/NodeUtils.h"
#include "tables/battle/Attributes.h"

// Shots that are displayed on a curved path.

class MultiSegmentFlyNodeTemplate : public BaseNodeTemplate {
  public:
    // Variables that hold a unit or a position. The last two give the initial direction.
    NODE_KEY(std::string, mInputStartName);
    NODE_KEY(std::string, mAnchor);  // without effect: the flight starts at the unit
    NODE_KEY(std::string, mInputDirStartName);
    NODE_KEY(std::string, mInputDirEndName);
    NODE_KEY(bool, mBUseTargetDis, false);  // the first leg is as long as their distance
    NODE_KEY(int, mSegmentLength, -1);
    NODE_KEY(int, mFirstSpeed, 0);  // per second, like the next
    NODE_KEY(int, mSpeed, 0);
    NODE_KEY(int, mBaseSegmentCount, 1);
    NODE_KEY(SkillDescType, mSkillLabelType);
    NODE_KEY(ResSkillAttrType, mSkillAttrType);

    NODE_KEY(bool, mFlySerch, false);  // hits units on its path
    NODE_KEY(int, mPhase, 0);          // skill phase that finds these units
    NODE_KEY(bool, mNodeActorUnique, true);
    NODE_KEY(bool, mPhaseActorUnique, true);  // without effect
    NODE_KEY(SkillDescType, mVolumeSkillLabelType);
    NODE_KEY(ResSkillAttrType, mVolumeSkillAttrType);
    NODE_KEY(std::string, mOutName);
    NODE_KEY(std::string, mHitOutName);

    // Display only; 10000 = 1.
    NODE_KEY(int, mFirstHorizontalScale, 5000);
    NODE_KEY(int, mFirstVerticalScale, 5000);
    NODE_KEY(int, mHorizontalScale, 5000);
    NODE_KEY(int, mVerticalScale, 5000);
    NODE_KEY(bool, mBRot, false);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);

    NODE_OUTPUT(mSegmentOutput);  // at the end of each leg
    NODE_OUTPUT(mOutput);         // at the end of the last one
    NODE_OUTPUT(mHitOutput);      // for each unit hit
};

/// Flies in several curved legs. A leg that would leave the screen at the side is mirrored.
class MultiSegmentFlyNode final : public NodeOf<MultiSegmentFlyNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    void ReadVolume();
    void CalcPos(const LogicVector3& offset, LogicVector3 start, int length);
    void EndSegment();
    void FireSegmentEnd(const SocketOutput& output);
    void Strike();
    int ShowFlight(const std::string& path) const;

    SkillRuntime* m_SkillRuntime = nullptr;
    int64_t mSegmentTimeCount = 0;  // ms, like the next two
    int64_t mSegmentTimeTotal = 0;
    int64_t mSecondSegmentTimeTotal = 0;
    LogicVector3 mSegmentStartPos, mSegmentCenterPos, mSegmentTargetPos;
    LogicVector3 m_LogicLastPos;
    int m_VolumeAdd = 0;
    int m_VolumeLogicAdd = 0;  // 1/10000
    int m_SegmentCnt = 0;
    int m_CurSegment = 0;  // from 1
    ActorSet m_NodeUniqueTargetList;
    TList<BattleActor*> m_TargetList;
    int m_EffectID = 0;
    int m_TrailerEffectID = 0;
};

class TimedFlightTemplate : public TwoPointNode {
  public:
    NODE_KEY(int, mDelayTime, 0);     // ms before the flight
    NODE_KEY(int, mEndDelayTime, 0);  // ms that the node keeps running afterwards
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_OUTPUT(mOutput);
};

/// A flight that hits no units on its way, and fires its output on arrival.
template <class NodeTemplate>
class TimedFlightNode : public NodeOf<NodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) final;
    void OnFrameTick(int tick) final;
    void OnEnd() final;
    void State(StateVisitor& visit) const override;

  protected:
    /// Returns false when there is no start or target.
    virtual bool Launch() = 0;
    /// ms
    virtual int64_t GetFlyTime() const = 0;
    virtual bool IsCutShort() const { return false; }
    /// Sets the variables for the output.
    virtual void OnLanded() {}
    virtual int ShowFlight(const std::string& path) = 0;

    SkillRuntime* m_SkillRuntime = nullptr;

  private:
    int mDelayTimeCnt = 0;  // ms, like all times here
    int mTimeCounter = 0;
    int64_t mTimeCount = 0;
    int m_FlyFinishedTime = 0;
    bool m_bFlyFinished = false;
    bool mEffectLoaded = false;
    int m_EffectID = 0;
    int m_TrailerEffectID = 0;
};

class CurveFlyNodeTemplate : public TimedFlightTemplate {
  public:
    NODE_KEY(CurveFlyNodePointMode, mStartPointMode, CurveFlyNodePointMode::Trans_StartPoint);
    NODE_KEY(int, mSpeed, 0);           // per second
    NODE_KEY(int, mGAccel, 0);          // curvature of the displayed arc; 10000 = 1
    NODE_KEY(int, mDisplayOffsetY, 0);  // raises the start, by whole metres only
    NODE_KEY(std::string, mOutOneName);
    NODE_KEY(std::string, mOutDirOneName);
};

/// A shot lobbed from one point to another.
class CurveFlyNode final : public TimedFlightNode<CurveFlyNodeTemplate> {
  public:
    void State(StateVisitor& visit) const override;

  private:
    bool Launch() override;
    int64_t GetFlyTime() const override { return mTimeTotal; }
    void OnLanded() override;
    int ShowFlight(const std::string& path) override;

    int64_t mTimeTotal = 0;  // ms
    LogicVector3 mStartPos, mTargetPos;
};

class RandomCurveBulletNodeTemplate : public TimedFlightTemplate {
  public:
    NODE_KEY(int, mTotalTime, 0);  // ms
    // Display only.
    NODE_KEY(int, mPhase1Time, 0);  // ms
    NODE_KEY(int, mRange, 0);
    NODE_KEY(int, mRandomAngle1, 0);
    NODE_KEY(int, mRandomAngle2, 0);
    NODE_KEY(int, mRandomAngle3, 0);
};

/// Arrives after a fixed time, or as soon as its target dies.
class RandomCurveBulletNode final : public TimedFlightNode<RandomCurveBulletNodeTemplate> {
  public:
    void State(StateVisitor& visit) const override;

  private:
    bool Launch() override;
    int64_t GetFlyTime() const override { return mTemplateData->mTotalTime; }
    bool IsCutShort() const override;
    int ShowFlight(const std::string& path) override;

    InstHandle<BattleActor> mTargeter;
    LogicVector3 mLogicStartPos, mLogicEndPos;
    bool m_EffectHideInFog = false;
};
