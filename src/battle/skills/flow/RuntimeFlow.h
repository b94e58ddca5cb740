#pragma once

#include <string>

#include "base/ILogic.h"
#include "battle/Fwd.h"
#include "battle/skills/flow/FlowTypes.h"
#include "battle/skills/flow/FlowVariables.h"

/// Start parameters of a flow.
struct RuntimeFlowParam {
    RuntimeFlowCastType castType = RuntimeFlowCastType::CAST_SCENE;
    BattleActor* casterActor = nullptr;
    BattleActor* targetActor = nullptr;
    LogicVector3 targetPos;
    BattleActor* casterActorPet = nullptr;
    LogicVector3 skillDir;
    LogicVector3 transportPos;
    int dorpResID = 0;
    int speed = 10000;  // 10000 = 1
    SkillRuntime* skillRuntime = nullptr;
};

/// An event's parameters for the nodes of a flow.
struct FlowNodeEventParam {
    std::string templateNodeName;
    int param1 = 0;
    LogicVector3 param_pos;
    LogicVector3 param_dir;
    BattleActor* targetActor = nullptr;
    int nodeId = -1;  // the only node that receives FLOWNODEEVENT_CHANGE_SKILL_DURATION
};

struct FlowNodeEventOutParam {
    int param1 = 0;
};

/// A running graph: the interface that its nodes use.
class RuntimeFlowBase : public ILogic {
  public:
    void OnCreate() override {}
    void OnDestory() override {}
    virtual void OnStart(const RuntimeFlowParam& param, int seqIndex) {
        m_Caster = param.casterActor;
        m_SeqIndex = seqIndex;
    }
    virtual void OnEnd() { m_SeqIndex = -1; }
    virtual void OnRelease() {}
    /// Returns false when the graph has no start node.
    bool StartExecute(const FlowTemplate& flowTemplate, int speed);
    virtual bool ExecuteTemplateNode(const BaseNodeTemplate& node, const VarContainer& vars) = 0;
    /// Queues an event that is handled before the flow's next step.
    virtual void SendFlowEvent(FlowEventType) {}
    /// Delivers the event at once when `bSync` is set, otherwise at the flow's next step.
    virtual void SendFlowNodeEvent(FlowNodeEventType, const FlowNodeEventParam&, bool /*bSync*/) {}
    /// Null for flows that only draw.
    virtual SkillRuntime* GetSkillRuntime() const { return nullptr; }

    /// Null when the flow has no caster.
    BattleActor* GetCaster() const { return m_Caster; }
    BattleActorExport* GetCasterExport() const;
    BattleTeamType GetCasterTeamType() const;
    LegionType GetCasterLegionType() const;
    int GetCasterModelSkinID() const;
    int GetAttackSpeed() const { return m_Speed; }
    VarContainer& GetFlowVarContainer() { return m_VarContainer; }
    const VarContainer& GetFlowVarContainer() const { return m_VarContainer; }
    const std::string& GetFilePath() const;
    int GetSeqIndex() const { return m_SeqIndex; }

  protected:
    /// A graph can loop back to its start. One that does so more often than this in one step never
    /// waits, and is stopped.
    static constexpr int kMaxRounds = 100;

    /// Replaces the variables of the previous run.
    void SetStartVars(const RuntimeFlowParam& param);

    const FlowTemplate* m_FlowTemplate = nullptr;
    VarContainer m_VarContainer;
    int m_SeqIndex = -1;  // -1: not running
    int m_Speed = 10000;

  private:
    BattleActor* m_Caster = nullptr;
};
