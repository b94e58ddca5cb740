#pragma once

#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/nodes/LaserBeams.h"
#include "tables/battle/Attributes.h"

class MultiSegmentLaserNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);

    // Several random beams. mInputName must hold a unit or a position, but does not affect the
    // beams.
    NODE_KEY(std::string, mInputName);
    NODE_KEY(int, mBaseCount, 0);
    NODE_KEY(SkillDescType, mSkillLabelType);
    NODE_KEY(ResSkillAttrType, mSkillAttrType);

    // A single beam instead, from one unit or position towards another.
    NODE_KEY(bool, mBSingleMode, false);
    NODE_KEY(std::string, mSingleModeInputStartName);
    NODE_KEY(std::string, mSingleModeInputEndName);
    NODE_KEY(std::string, mAnchor);  // without effect: the beam starts at the unit

    NODE_KEY(int, mWidth, 0);
    NODE_KEY(SkillDescType, mSkillWidthLabelType);
    NODE_KEY(ResSkillAttrType, mSkillWidthAttrType);
    NODE_KEY(int, mDuration, 1000);  // ms
    NODE_KEY(SkillDescType, mSkillDurationLabelType);
    NODE_KEY(ResSkillAttrType, mSkillDurationAttrType);

    NODE_KEY(bool, mBRefracted, false);  // the screen's edges reflect the beams
    NODE_KEY(int, mRefractedCount, 1);
    NODE_KEY(SkillDescType, mSkillRefractedLabelType);
    NODE_KEY(ResSkillAttrType, mSkillRefractedAttrType);

    NODE_KEY(bool, mBRot, false);  // the beams turn
    NODE_KEY(bool, mBClockwise, false);
    NODE_KEY(int, mRotSpeed, 0);  // degrees * 10000 per second

    NODE_KEY(bool, mImmedWork, false);  // also hits at the start
    NODE_KEY(int, mHitInterVal, 0);     // ms
    NODE_KEY(std::string, mOutName);

    NODE_KEY(int, mScale, 10000);  // display only: scale of the width
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);

    NODE_OUTPUT(mOutputFinish);          // at the end, for each unit of the last search
    NODE_OUTPUT(mInterValOutputFinish);  // for each unit, at each search
};

/// Laser beams across the screen, which hit enemies at intervals. A unit on two beams is hit twice.
class MultiSegmentLaserNode final : public NodeOf<MultiSegmentLaserNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    void ReadValues();
    int GetAttr_UpAdd(SkillDescType kind, ResSkillAttrType attribute) const;
    bool CreateBeams();
    bool CreateSingleBeam();
    bool CreateRandomBeams();
    void TurnBeams();
    void Reflect();
    void OnSearchTarget();
    void FireTargets(const SocketOutput& output);
    void LoadEffect();

    SkillRuntime* m_SkillRuntime = nullptr;
    ScreenRect m_Screen;
    LaserBeams::List m_BaseLaserInfos;  // as at the start
    LaserBeams::List m_LaserInfos;      // turned, and with reflections
    int mCurTime = 0;                   // ms
    int m_PreHitTime = 0;
    int m_Duration = 0;
    int m_Width = 0;
    int m_RefractedCount = 0;
    int m_RotTotalAngle = 0;  // degrees * 10000
    TList<InstHandle<BattleActor>> m_TargetList;
    TList<BattleActor*> m_TempTargetList;  // on one beam

    MultiSegmentLaserArgs m_Shown;  // kept to reuse the memory of its lists
    int m_EffectID = 0;
    int m_TrailerEffectID = 0;
    int m_AudioID = 0;
};
