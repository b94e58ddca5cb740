#pragma once

#include <memory>
#include <optional>
#include <string>

#include "base/ILogic.h"
#include "battle/skills/display/DisplayCommands.h"
#include "display/Names.h"
#include "display/effects/RunTimeFlowDisplayUtils.h"
#include "engine/maths/Rotation.h"
#include "engine_core/Vector.h"

class AudioUnit;

/// What the table of commands says about the nodes of one command.
struct DisplayNodeRules {
    /// As which its effects count; without one it is as the sender says.
    std::optional<LODEffectType> kind;
    /// Whether its effects count at all. Those that neither count nor have a kind know no limit.
    bool counts = true;
    /// Its clock takes the sender's speed twice: at speed 2 it runs four times as fast.
    bool isTwiceAsFast = false;
};

/// Something that a skill shows or plays, from the sender's command until it stops it. Derive from
/// DisplayNodeOf, write OnStart() and, where it moves, OnUpdate(), and name the class in the table
/// of DisplayNodePools.
///
/// Nodes are pooled and begin with the remains of their last run: OnStart() sets every field.
/// What cannot be seen or found is left out; the node still has its number until it is stopped.
class RTFlowDisplayNode : public MOBA::ILogic {
  public:
    void OnCreate() override {}
    void OnDestory() override {}

    // --- for the manager ---
    void Start(int insId, const DisplayNodeRules& rules, const RTFlowDisplayCmdInput& input);
    void Update(float elaspedTime);  // seconds of the picture
    virtual void OnLateUpdate() {}
    void End();
    int GetInsId() const { return m_InsId; }
    bool IsFinished() const { return m_bFinished; }

    // --- what the sender tells while it runs; most kinds do not listen ---
    virtual void SendDisplayFlowParam_RectRayNode(const LogicVector3& /*curDir*/) {}
    virtual void SendDisplayFlowParam_ExorcismNode(const LogicVector3& /*startPos*/,
                                                   const LogicVector3& /*targetPos1*/, int /*inc1*/,
                                                   int /*flyTime1*/,
                                                   const LogicVector3& /*targetPos2*/, int /*inc2*/,
                                                   int /*flyTime2*/, bool /*bFlyback*/) {}
    virtual void SendDisplayFlowParam_ReboundNode(BattleActorExport* /*startActor*/,
                                                  BattleActorExport* /*endActor*/,
                                                  int /*flyTime*/) {}
    /// `arg` is of the kind that the node was started with.
    virtual void DisplayFlowParam_Variation(const RTFlowDisplayCmdArgs& /*arg*/) {}
    virtual void SendDisplayFlowParam_MoveCameraNode(const MoveCameraArgs& /*args*/) {}
    virtual void SendDisplayFlowParam_EmissionFlueEffectNode(int /*mode*/, int /*flyTime*/,
                                                             const LogicVector3& /*targetPos*/) {}
    virtual void SendDisplayFlowParam_WolfRiderHookNode(const LogicVector3& /*backStartPos*/,
                                                        const LogicVector3& /*backTargetPos*/,
                                                        int /*backFlyTime*/) {}
    virtual void SendDisplayFlowParam_SpeedMoveNode(const LogicVector3& /*startPos*/,
                                                    const LogicVector3& /*targetPos*/) {}
    virtual void SendDisplayFlowParam_AreaTrapNode(int /*scale*/) {}

  protected:
    virtual void TakeArgs(const RTFlowDisplayCmdArgs& args) = 0;
    virtual void OnStart() = 0;
    /// In the node's own time, of which m_TimeCounter counts the seconds since the start.
    virtual void OnUpdate(float /*elaspedTime*/) {}
    /// What it holds besides m_Effect is given back here.
    virtual void OnEnd() {}
    /// Ends by itself; m_Effect has been given back.
    void SetFinished();

    // --- its effects ---
    /// Whether the sender's level of detail and the number of living effects allow another one.
    bool MayShow(const std::string& effectPath) const;
    /// At a place. None when it may not be shown.
    EffectPlayer* Play(const std::string& effectPath, engine::Vec3 pos, engine::Rotation rot,
                       uint8_t playLodType);
    /// At an anchor of a unit.
    EffectPlayer* PlayOn(ActorDisplay* display, const SkillNodeEffectInfo& at,
                         const std::string& effectPath, uint8_t playLodType);
    /// Lightning between two places.
    EffectPlayer* PlayLine(const std::string& effectPath, engine::Vec3 from, engine::Vec3 to,
                           uint8_t playLodType);
    /// Gives it back once; does nothing without one.
    void Stop(engine::Ref<EffectPlayer>& effect);
    void StopEffect() { Stop(m_Effect); }
    /// Moves m_Effect. It turns only where its template lets it.
    void MoveTo(engine::Vec3 pos, engine::Rotation rot) const;
    /// From one place to another: an effect that is `length` long along its +z is stretched.
    void Span(engine::Vec3 from, engine::Vec3 to, float length, float share = 1) const;

    // --- its sounds ---
    /// None without a path, or while nothing can be heard.
    static std::shared_ptr<AudioUnit> PlaySound(const std::string& path);
    /// Lets go of it. Unless it is to stop, it plays on to its end.
    static void StopSound(std::shared_ptr<AudioUnit>& sound, bool isStopped);

    // --- places ---
    /// The anchor of a unit; its `parent` is none when the unit is not shown.
    static POS_ROT_INFO AnchorOf(const BattleActorExport* actor, const std::string& anchor);
    /// Where the anchor is now. False, and `pos` stays, when it has gone.
    static bool Follow(const POS_ROT_INFO& anchor, engine::Vec3& pos);
    /// How far it has come after `time` of `length` seconds. What takes no time is there at once.
    static float Share(float time, float length);
    /// Upright, +z along `direction`; without a length it looks ahead.
    static engine::Rotation Along(engine::Vec3 direction);

    engine::Ref<EffectPlayer> m_Effect;  // given back by itself at the end
    float m_TimeCounter = 0;
    float m_Speed = 1;
    bool m_LODVisiable = true;
    bool m_ControlTeam = false;  // the caster's team is played here
    BattleTeamType m_CastTeamType{};
    LegionType m_CastLegionType{};
    LODEffectType m_LODEffectType{};

  private:
    EffectPlayer* Counted(EffectPlayer* effect);
    void Uncount();

    const DisplayNodeRules* m_Rules = nullptr;
    int m_InsId = 0;
    int m_Counted = 0;  // effects among the living ones of their kind
    bool m_bFinished = true;
};

/// Base of each kind: knows its record.
template <class Args>
class DisplayNodeOf : public RTFlowDisplayNode {
  public:
    static constexpr RTFlowDisplayCmdDefine Cmd = Args::Cmd;

  protected:
    void TakeArgs(const RTFlowDisplayCmdArgs& args) final {
        m_Param = static_cast<const Args&>(args);
        if constexpr (requires { m_Param.lodEffectType; }) m_LODEffectType = m_Param.lodEffectType;
    }

    Args m_Param;
};
