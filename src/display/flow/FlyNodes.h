#pragma once

#include <vector>

#include "display/flow/RTFlowDisplayNode.h"

// What flies: along a line, after a unit, in an arc or around corners. An effect rests where its
// flight ends until it is stopped, unless its kind says otherwise.

/// From one place to another, without turning.
class RTFlowDisplayFlyEffectNode : public DisplayNodeOf<FlyEffectArgs> {
  public:
    /// Another flight, from where it is.
    void DisplayFlowParam_Variation(const RTFlowDisplayCmdArgs& arg) override;
    /// It stays where it is.
    void SendDisplayFlowParam_SpeedMoveNode(const LogicVector3& /*startPos*/,
                                            const LogicVector3& /*targetPos*/) override {
        m_bFlyFinished = true;
    }

  private:
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;

    bool m_bFlyFinished = true;
};

/// Out, ever faster, and back to who threw it, where it vanishes.
class RTFlowDisplayRetraceFlyEffectNode : public DisplayNodeOf<RetraceFlyEffectArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    void FlyBack(float time);

    bool m_bGoForward = true;
};

/// From one unit to another, both of which may walk; it vanishes there.
class RTFlowDisplayFlyToActorEffectNode : public DisplayNodeOf<FlyToActorEffectArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;

    POS_ROT_INFO m_PosInfoBegin, m_PosInfoEnd;
    float mFlyTime = 0;
};

/// From a place into a unit; it vanishes there.
class RTFlowDisplayEffectFromPosFlyTarget : public DisplayNodeOf<EffectFromPosFlyTargetArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;

    POS_ROT_INFO m_PosInfoEnd;
};

/// From a unit to a place; it vanishes there.
class RTFlowDisplayEffectFromTargetFlyPos : public DisplayNodeOf<EffectFromTargetFlyPosArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;

    POS_ROT_INFO m_PosInfoStart;
};

/// From unit to unit, as the battle tells. In between it rides on the last one.
class RTFlowDisplayReboundFlyNode : public DisplayNodeOf<ReboundBulletArgs> {
  public:
    void SendDisplayFlowParam_ReboundNode(BattleActorExport* startActor,
                                          BattleActorExport* endActor, int flyTime) override;

  private:
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;

    POS_ROT_INFO m_PosInfoStart, m_PosInfoTarget;
    float m_LastStartTime = 0;
};

/// A shot, in legs that the battle announces while it flies.
class RTFlowDisplayBulletNode : public DisplayNodeOf<BulletArgs> {
  public:
    void DisplayFlowParam_Variation(const RTFlowDisplayCmdArgs& arg) override;

  private:
    struct Leg {
        explicit Leg(const BulletArgs& args);
        engine::Vec3 startPos, targetPos, cureCenterPos;
        bool bCure, traceTarget;
        float time;  // seconds
        BattleActorExport* traceActorTarget;
        std::string targetAnchorName;
    };

    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    static void Trace(Leg& leg);

    std::vector<Leg> m_BulletArgs;  // the one in flight first
    engine::Vec3 m_GraphicPos;
};

/// Thrown, in an arc.
class RTFlowDisplayCurveFlyNode : public DisplayNodeOf<CurveFlyArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;

    engine::Vec3 m_GraphicPos;
};

/// Swerves to one side on its way to a unit.
class RTFlowDisplayRandomCurveBulletNode : public DisplayNodeOf<RandomCurveBulletArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    float Offset(float time, float total) const;

    POS_ROT_INFO m_PosInfoStart, m_PosInfoTarget;
    engine::Vec3 m_GraphicPos;
    bool m_bFlyFinished = true;
};

/// In bows, each as long as the next, thrown back by the edges of the screen.
class RTFlowDisplayMultiSegmentFlyNode : public DisplayNodeOf<MultiSegmentFlyArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    void CalsPos(engine::Vec3 dir, engine::Vec3 startPos, float dis, float horizontalScale,
                 float verticalScale);

    engine::Vec3 m_StartPos, m_CenterPos, m_EndPos;  // of the present bow
    engine::Vec3 m_GraphicPos;
    int m_CurSegment = 1;
    bool m_bFlyFinished = true;
};
