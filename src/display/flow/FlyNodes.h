#pragma once

#include <vector>

#include "display/flow/RTFlowDisplayNode.h"

// Flying effects: along a line, after a unit, in an arc or reflected by the screen's edges. Unless
// noted otherwise, an effect stays at the end of its flight until it is stopped.

/// Flies from one position to another, without rotating.
class RTFlowDisplayFlyEffectNode : public DisplayNodeOf<FlyEffectArgs> {
  public:
    /// Starts another flight from the current position.
    void DisplayFlowParam_Variation(const RTFlowDisplayCmdArgs& arg) override;
    /// Stops the flight at the current position.
    void SendDisplayFlowParam_SpeedMoveNode(const LogicVector3& /*startPos*/,
                                            const LogicVector3& /*targetPos*/) override {
        m_bFlyFinished = true;
    }

  private:
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;

    bool m_bFlyFinished = true;
};

/// Flies out, ever faster, and back to its thrower, where it disappears.
class RTFlowDisplayRetraceFlyEffectNode : public DisplayNodeOf<RetraceFlyEffectArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    void FlyBack(float time);

    bool m_bGoForward = true;
};

/// Flies from one unit to another, even if both move, and disappears there.
class RTFlowDisplayFlyToActorEffectNode : public DisplayNodeOf<FlyToActorEffectArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;

    POS_ROT_INFO m_PosInfoBegin, m_PosInfoEnd;
    float mFlyTime = 0;
};

/// Flies from a position to a unit, and disappears there.
class RTFlowDisplayEffectFromPosFlyTarget : public DisplayNodeOf<EffectFromPosFlyTargetArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;

    POS_ROT_INFO m_PosInfoEnd;
};

/// Flies from a unit to a position, and disappears there.
class RTFlowDisplayEffectFromTargetFlyPos : public DisplayNodeOf<EffectFromTargetFlyPosArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;

    POS_ROT_INFO m_PosInfoStart;
};

/// Flies from unit to unit, as the battle commands. In between it stays on the last one.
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

/// A shot that flies in legs, which the battle sends during the flight.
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

    std::vector<Leg> m_BulletArgs;  // the current one first
    engine::Vec3 m_GraphicPos;
};

/// Thrown in an arc.
class RTFlowDisplayCurveFlyNode : public DisplayNodeOf<CurveFlyArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;

    engine::Vec3 m_GraphicPos;
};

/// Curves to one side on its way to a unit.
class RTFlowDisplayRandomCurveBulletNode : public DisplayNodeOf<RandomCurveBulletArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    float Offset(float time, float total) const;

    POS_ROT_INFO m_PosInfoStart, m_PosInfoTarget;
    engine::Vec3 m_GraphicPos;
    bool m_bFlyFinished = true;
};

/// Flies in consecutive arcs, which the edges of the screen reflect.
class RTFlowDisplayMultiSegmentFlyNode : public DisplayNodeOf<MultiSegmentFlyArgs> {
    void OnStart() override;
    void OnUpdate(float elaspedTime) override;
    void CalsPos(engine::Vec3 dir, engine::Vec3 startPos, float dis, float horizontalScale,
                 float verticalScale);

    engine::Vec3 m_StartPos, m_CenterPos, m_EndPos;  // of the current arc
    engine::Vec3 m_GraphicPos;
    int m_CurSegment = 1;
    bool m_bFlyFinished = true;
};
