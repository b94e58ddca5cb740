#pragma once

#include "battle/skills/nodes/NodeTypes.h"
#include "battle/skills/nodes/NodeUtils.h"
#include "tables/battle/Attributes.h"

class BulletNodeTemplate : public BaseNodeTemplate {
  public:
    // Start and target: variables that hold a unit or a position.
    NODE_KEY(std::string, mStartName);
    NODE_KEY(std::string, mAnchor);  // display only, as is mTargetAnchor
    NODE_KEY(std::string, mTargetName);
    NODE_KEY(std::string, mTargetAnchor);
    NODE_KEY(bool, mBTraceTarget, false);
    NODE_KEY(bool, mBIgnoreMoveX, false);  // flies straight up or down the field
    NODE_KEY(int, mSpeed, 0);              // per second
    NODE_KEY(SkillDescType, mSpeedSkillLabelType);
    NODE_KEY(ResSkillAttrType, mSpeedSkillAttrType);
    NODE_KEY(int, mFlyMaxDis, 200000);
    NODE_KEY(BulletFlyModeType, mBFlySerch, BulletFlyModeType::TargetReached);
    NODE_KEY(int, mPhase, 0);  // skill phase that finds the units to hit
    // ms between the searches of a jumping bullet. Above 0, every bullet also searches at its
    // start, and the area is not stretched along the path.
    NODE_KEY(int, mHitInveral, 0);

    // The first leg can be a curve.
    NODE_KEY(bool, mBCurve, false);
    NODE_KEY(BulletCurveFlyOffsetType, mCurveOffsetType, BulletCurveFlyOffsetType::Fix);
    NODE_KEY(bool, mBCurveFixTowardTargetOffset, false);  // offsets follow the flight direction
    NODE_KEY(bool, mBCurveFixRandOffset, false);
    NODE_KEY(int, mCurveFixOffsetX, 0);
    NODE_KEY(int, mCurveFixOffsetZ, 0);
    NODE_KEY(int, mCurveHorizontalScale, 5000);  // 1/10000 of the distance
    NODE_KEY(int, mCurveVerticalScale, 5000);
    NODE_KEY(int, mCurvePollingOffsetX1, -1);  // -1: pair not used
    NODE_KEY(int, mCurvePollingOffsetZ1, -1);
    NODE_KEY(int, mCurvePollingOffsetX2, -1);
    NODE_KEY(int, mCurvePollingOffsetZ2, -1);
    NODE_KEY(int, mCurvePollingOffsetX3, -1);
    NODE_KEY(int, mCurvePollingOffsetZ3, -1);

    // How many units it pierces.
    NODE_KEY(bool, mBPenetration, false);
    NODE_KEY(int, mPenetrationBaseCount, 0);
    NODE_KEY(SkillDescType, mPenetrationSkillLabelType);
    NODE_KEY(ResSkillAttrType, mPenetrationSkillAttrType);
    NODE_KEY(bool, mDisableGlobalPenetration, false);
    NODE_KEY(bool, mBBeforeRearchCostPenetration, false);  // uses up pierces before its target, too

    // It can bounce off the edge of the screen, or turn back there.
    NODE_KEY(bool, mBRebound, false);
    NODE_KEY(int, mReboundBaseCount, 0);
    NODE_KEY(SkillDescType, mReboundSkillLabelType);
    NODE_KEY(ResSkillAttrType, mReboundSkillAttrType);
    NODE_KEY(bool, mBBacktrack, false);
    NODE_KEY(bool, mBBacktrackRestPenetrationCnt, false);
    NODE_KEY(bool, mBBacktrackTowardCasterDir, false);

    // It can jump from one target to the next.
    NODE_KEY(bool, mBCatapult, false);
    NODE_KEY(int, mSerachPhase, 0);  // skill phase that finds the next target
    NODE_KEY(int, mBaseCatapultCount, 0);
    NODE_KEY(SkillDescType, mCatapultSkillLabelType);
    NODE_KEY(ResSkillAttrType, mCatapultSkillAttrType);

    // Which units it hits only once, or never. After a bounce, a turn back or a jump, it can hit
    // them again, unless mBActorUnique prevents that.
    NODE_KEY(bool, mBActorUnique, false);      // once per phase and cast
    NODE_KEY(bool, mBNodeActorUnique, false);  // never again after a hit that used up a pierce
    NODE_KEY(bool, mBNeedUnique, false);       // never the unit of mUniqueName
    NODE_KEY(std::string, mUniqueName);        // only used with mBNodeActorUnique

    NODE_KEY(std::string, mFirstHitOutPutName);
    NODE_KEY(std::string, mHitOutputName);
    NODE_KEY(std::string, mReachOutputName);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);

    NODE_OUTPUT(mFirstHitOutput);
    NODE_OUTPUT(mMainHitOutput);  // for the followed target, or each target of a jumping bullet
    NODE_OUTPUT(mRealTimeSearchHitOutput);
    NODE_OUTPUT(mReachTargetOutput);
};

/// Flies in legs of whole frames. A search finds the units on the stretch flown in one frame, so
/// that a fast bullet skips none. With pierces left, it flies on past its target; a bounce or a
/// jump starts a new leg.
class BulletNode final : public NodeOf<BulletNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    bool ReadPath();
    void ReadCounts();
    void ExcludeNamed();
    LogicVector3 CurveCenter() const;
    LogicVector3 GetPollingOffset() const;
    int ReCalcTime() const;

    void Move();
    /// Starts a straight leg from the current position to the point at distance mFlyMaxDis from
    /// `from`. Reaching that point ends the flight, whatever the leg's length.
    void StartLeg(const LogicVector3& from, const LogicVector3& dir);
    void ResetByPenetrate();
    void StepCatapult();
    bool JumpToNext();
    /// Returns false when the flight is over.
    bool HitAlongPath(bool isFirstReach);
    bool EndLeg();
    void BounceAtEdge();

    bool FindTarget();
    void OnSearchTarget();
    void SpendPenetration();
    void FireTarget(const SocketOutput& output, const std::string& name, bool withActor);

    void ShowBullet();
    void RefreshBullet();
    void PlayAudio();

    SkillRuntime* m_SkillRuntime = nullptr;
    ScreenRect m_Screen;
    int m_Timer = 0;    // ms since the leg began
    int m_FlyTime = 0;  // ms of the leg
    int m_Flypeed = 0;
    InstHandle<BattleActor> m_TraceTarget;
    bool m_BTraceTarget = false;
    LogicVector3 m_StartPos, m_TargetPos, m_CenterPos;
    LogicVector3 m_PrePos, m_CurPos, m_CurDir;
    bool m_BCure = false;        // the leg is a curve
    bool m_IsFullLeg = false;    // it has the maximum length, so the flight ends with it
    bool m_BFirstReach = false;  // the first leg has ended
    BulletFlyModeType m_FlyMode{};
    int m_CurPenetrationCnt = 0;
    int m_MaxPenetrationCnt = 0;
    bool m_BPenetrationCost = false;  // hits in this frame use up pierces
    int m_CurReboundCnt = 0;
    bool m_BEnterBoundary = false;  // has entered the screen
    int m_CatapultCount = 0;
    int m_PreHitTime = 0;  // ms of the leg
    bool m_BFirstHitOuput = false;
    ActorSet m_NodeUniqueTargetList;
    TList<BattleActor*> m_TargetList;

    const AvatarCustomResNodeTemplate* m_AvatarCustomRes = nullptr;
    LogicVector3 m_LastEndPos;
    int m_LastFlyTime = 0;
    int m_EffectID = 0;
    int mAudio = 0;
    bool mAudioed = false;
};
