#pragma once

#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/nodes/LaserBeams.h"
#include "tables/battle/Attributes.h"

class MultiSegmentLaserNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);

    // Beams at random, as soon as this variable holds a unit or a place.
    NODE_KEY(std::string, mInputName);
    NODE_KEY(int, mBaseCount, 0);
    NODE_KEY(SkillDescType, mSkillLabelType);
    NODE_KEY(ResSkillAttrType, mSkillAttrType);

    // Or one beam, from one unit or place towards another.
    NODE_KEY(bool, mBSingleMode, false);
    NODE_KEY(std::string, mSingleModeInputStartName);
    NODE_KEY(std::string, mSingleModeInputEndName);
    NODE_KEY(std::string, mAnchor);  // of the drawn figure: the beam begins where the unit stands

    NODE_KEY(int, mWidth, 0);
    NODE_KEY(SkillDescType, mSkillWidthLabelType);
    NODE_KEY(ResSkillAttrType, mSkillWidthAttrType);
    NODE_KEY(int, mDuration, 1000);  // ms
    NODE_KEY(SkillDescType, mSkillDurationLabelType);
    NODE_KEY(ResSkillAttrType, mSkillDurationAttrType);

    NODE_KEY(bool, mBRefracted, false);  // the edges of the screen throw them back
    NODE_KEY(int, mRefractedCount, 1);
    NODE_KEY(SkillDescType, mSkillRefractedLabelType);
    NODE_KEY(ResSkillAttrType, mSkillRefractedAttrType);

    NODE_KEY(bool, mBRot, false);  // they turn
    NODE_KEY(bool, mBClockwise, false);
    NODE_KEY(int, mRotSpeed, 0);  // degrees * 10000 per second

    NODE_KEY(bool, mImmedWork, false);  // hits when it begins, too
    NODE_KEY(int, mHitInterVal, 0);     // ms
    NODE_KEY(std::string, mOutName);

    NODE_KEY(int, mScale, 10000);  // of the drawn width
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);

    NODE_OUTPUT(mOutputFinish);          // for each unit that the last look found
    NODE_OUTPUT(mInterValOutputFinish);  // for each unit, at each look
};

/// Beams across the screen, which hit the enemies on them again and again. A unit on two beams is
/// hit twice.
class MultiSegmentLaserNode final : public NodeOf<MultiSegmentLaserNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    void ReadValues();
    int GetAttr_UpAdd(SkillDescType kind, ResSkillAttrType attribute) const;
    bool LayBeams();
    bool LaySingle();
    bool LayRandom();
    void TurnBeams();
    void Reflect();
    void OnSearchTarget();
    void FireTargets(const SocketOutput& output);
    void LoadEffect();

    SkillRuntime* m_SkillRuntime = nullptr;
    ScreenRect m_Screen;
    LaserBeams::List m_BaseLaserInfos;  // as they were laid at the start
    LaserBeams::List m_LaserInfos;      // turned, and with their reflections
    int mCurTime = 0;                   // ms
    int m_PreHitTime = 0;
    int m_Duration = 0;
    int m_Width = 0;
    int m_RefractedCount = 0;
    int m_RotTotalAngle = 0;  // degrees * 10000
    TList<InstHandle<BattleActor>> m_TargetList;
    TList<BattleActor*> m_TempTargetList;  // on one beam

    MultiSegmentLaserArgs m_Shown;  // kept for the storage of its lists
    int m_EffectID = 0;
    int m_TrailerEffectID = 0;
    int m_AudioID = 0;
};
