#pragma once

#include <memory>
#include <optional>
#include <string>

#include "base/ILogic.h"
#include "battle/skills/display/DisplayCommands.h"
#include "display/Fwd.h"
#include "display/effects/RunTimeFlowDisplayUtils.h"
#include "engine/maths/Rotation.h"
#include "engine_core/Vector.h"

class AudioUnit;

/// Settings for the nodes of one command, from the command table.
struct DisplayNodeRules {
    /// The kind that its effects count as; by default the sender decides.
    std::optional<LODEffectType> kind;
    /// Whether its effects count towards the limit. Without `kind` and `counts`, there is no limit.
    bool counts = true;
    /// Applies the sender's speed twice: at speed 2 it runs four times as fast.
    bool appliesSpeedTwice = false;
};

/// Something that a skill shows or plays, from the sender's start command until its stop command.
/// To add one, derive from DisplayNodeOf, implement OnStart() and, if it moves, OnUpdate(), and add
/// the class to the table of DisplayNodePools.
///
/// Nodes are pooled and keep the values of their last run, so OnStart() must set every field. A
/// node whose effect cannot be shown still keeps its number until it is stopped.
class RTFlowDisplayNode : public MOBA::ILogic {
  public:
    void OnCreate() override {}
    void OnDestory() override {}

    // --- for the manager ---
    void Start(int insId, const DisplayNodeRules& rules, const RTFlowDisplayCmdInput& input);
    void Update(float elaspedTime);  // seconds of the rendered frame
    virtual void OnLateUpdate() {}
    void End();
    int GetInsId() const { return m_InsId; }
    bool IsFinished() const { return m_bFinished; }

    // --- messages from the sender while running; most nodes ignore them ---
    virtual void SendDisplayFlowParam_RectRayNode(const LogicVector3& /*curDir*/) {}
    virtual void SendDisplayFlowParam_ExorcismNode(const LogicVector3& /*startPos*/,
                                                   const LogicVector3& /*targetPos1*/, int /*inc1*/,
                                                   int /*flyTime1*/,
                                                   const LogicVector3& /*targetPos2*/, int /*inc2*/,
                                                   int /*flyTime2*/, bool /*bFlyback*/) {}
    virtual void SendDisplayFlowParam_ReboundNode(BattleActorExport* /*startActor*/,
                                                  BattleActorExport* /*endActor*/,
                                                  int /*flyTime*/) {}
    /// `arg` has the same type as the arguments of the start.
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
    virtual void SetArgs(const RTFlowDisplayCmdArgs& args) = 0;
    virtual void OnStart() = 0;
    /// `elaspedTime` is in seconds and runs at the node's speed, like m_TimeCounter, which counts
    /// from the start.
    virtual void OnUpdate(float /*elaspedTime*/) {}
    /// Releases everything that the node holds besides m_Effect.
    virtual void OnEnd() {}
    /// Releases m_Effect and ends the node, for nodes that end by themselves.
    void SetFinished();

    // --- its effects ---
    /// True when the sender's level of detail and the number of active effects allow another one.
    bool MayShow(const std::string& effectPath) const;
    /// Plays an effect at a position. Returns null when it may not be shown.
    EffectPlayer* Play(const std::string& effectPath, engine::Vec3 pos, engine::Rotation rot,
                       uint8_t playLodType);
    /// Plays an effect at an anchor of a unit.
    EffectPlayer* PlayOn(ActorDisplay* display, const SkillNodeEffectInfo& at,
                         const std::string& effectPath, uint8_t playLodType);
    /// Plays lightning between two positions.
    EffectPlayer* PlayLine(const std::string& effectPath, engine::Vec3 from, engine::Vec3 to,
                           uint8_t playLodType);
    /// Returns an effect to its pool. Does nothing without one.
    void Stop(engine::Ref<EffectPlayer>& effect);
    void StopEffect() { Stop(m_Effect); }
    /// Moves m_Effect, which must exist. Rotates it only if its template allows that.
    void MoveTo(engine::Vec3 pos, engine::Rotation rot) const;
    /// Stretches m_Effect, which must exist, from one position towards another. `length`: its own
    /// length along +z. `fraction`: how much of the distance to cover; below 0: backwards.
    void Stretch(engine::Vec3 from, engine::Vec3 to, float length, float fraction = 1) const;

    // --- its sounds ---
    /// Returns null without a path, or when the sound cannot be played.
    static std::shared_ptr<AudioUnit> PlaySound(const std::string& path);
    /// Releases a sound. Unless `isStopped`, it plays to its end.
    static void StopSound(std::shared_ptr<AudioUnit>& sound, bool isStopped);

    // --- positions ---
    /// Finds the anchor of a unit. `parent` is null when the unit is not displayed.
    static POS_ROT_INFO AnchorOf(const BattleActorExport* actor, const std::string& anchor);
    /// Updates `pos` from an anchor. Returns false, and keeps `pos`, when the anchor is gone.
    static bool Follow(const POS_ROT_INFO& anchor, engine::Vec3& pos);
    /// Returns the progress (0 to 1) after `time` of `length` seconds; 1 without a length.
    static float GetProgress(float time, float length);
    /// Returns the upright rotation with +z along `direction`; the identity for a zero vector.
    static engine::Rotation LookAlong(engine::Vec3 direction);

    engine::Ref<EffectPlayer> m_Effect;  // released automatically at the end
    float m_TimeCounter = 0;
    float m_Speed = 1;
    bool m_LODVisiable = true;
    bool m_ControlTeam = false;  // the caster belongs to the player's own team
    BattleTeamType m_CastTeamType{};
    LegionType m_CastLegionType{};
    LODEffectType m_LODEffectType{};

  private:
    EffectPlayer* CountEffect(EffectPlayer* effect);
    void Uncount();

    const DisplayNodeRules* m_Rules = nullptr;
    int m_InsId = 0;
    int m_Counted = 0;  // number of active effects that this node counted
    bool m_bFinished = true;
};

/// Base class of all nodes. Holds the arguments of the command.
template <class Args>
class DisplayNodeOf : public RTFlowDisplayNode {
  public:
    static constexpr RTFlowDisplayCmdDefine Cmd = Args::Cmd;

  protected:
    void SetArgs(const RTFlowDisplayCmdArgs& args) final {
        m_Param = static_cast<const Args&>(args);
        if constexpr (requires { m_Param.lodEffectType; }) m_LODEffectType = m_Param.lodEffectType;
    }

    Args m_Param;
};
