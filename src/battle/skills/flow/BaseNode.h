#pragma once

#include <string_view>

#include "base/ILogic.h"
#include "battle/Fwd.h"
#include "battle/skills/flow/FlowTypes.h"
#include "battle/skills/flow/FlowVariables.h"
#include "battle/skills/flow/NodeTemplate.h"

/// A running node. Its flow starts it, ticks it once per logic frame until it is finished, ends it
/// once, and returns it to its pool. Most nodes only wait, so the most common kinds declare their
/// counters first: these then share a cache line with the members that the flow reads anyway.
///
/// When done, a node calls SetFinished() and fires outputs, in either order. An output runs its
/// whole branch before the call returns: it may end the cast, move the caster or refill a list.
class alignas(64) BaseNode : public ILogic {
  public:
    void OnCreate() override {}
    void OnDestory() override { m_VarContainer.VarClean(); }

    /// Receives the variables of the node before it. The base class copies them.
    virtual void OnStart(const VarContainer& vars) { m_VarContainer.CopyFrom(vars); }
    /// `tick` is the frame's time in ms, not scaled by attack speed.
    virtual void OnFrameTick(int /*tick*/) {}
    /// Returns in how many ms OnFrameTick() will do more than count time; 0 if unknown.
    virtual int GetIdleTime() const { return 0; }
    /// Called however the node ends. Must undo what the node changed and stop what it showed. Pools
    /// reset nothing, so it must also clear pointers to units.
    virtual void OnEnd() { m_VarContainer.VarClean(); }
    virtual void OnFlowEventMsg(FlowNodeEventType, const FlowNodeEventParam&) {}
    /// Handles FLOWNODEEVENT_CHANGE_SKILL_DURATION; only the node that the event names receives it.
    virtual void OnFlowEventMsg(FlowNodeEventType, const FlowNodeEventParam&,
                                FlowNodeEventOutParam&) {}
    /// Visits what this kind keeps between frames. The flow visits what all nodes have in common.
    virtual void State(StateVisitor& visit) const = 0;

    virtual const BaseNodeTemplate* GetTemplateNode() const = 0;
    void ReleaseNode();

    void SetFinished() { mIsFinished = true; }
    bool IsFinished() const { return mIsFinished; }
    /// True once OnEnd() has been called, possibly while the node's own code is still on the stack.
    bool IsEnded() const { return m_IsEnded; }
    /// The node's id in the graph.
    int GetNodeId() const { return GetTemplateNode()->mNodeId; }
    int GetNodeInsId() const { return mNodeInsId; }

    /// Returns the node's own variable of that name, or else the flow's; null when neither exists.
    VarBase* GetNodeVar(std::string_view key) const;
    /// Also null when the variable is of another type.
    template <class Var>
    Var* GetNodeVar(std::string_view key) const {
        VarBase* var = GetNodeVar(key);
        return var && var->mVarType == Var::Kind ? static_cast<Var*>(var) : nullptr;
    }
    /// Returns the unit of a variable; null when there is none, or when it no longer exists.
    BattleActor* FindActor(std::string_view name) const;
    /// For optional names: null for an empty one, even if a node has set an unnamed variable.
    template <class Var>
    Var* GetNamedVar(std::string_view key) const {
        return key.empty() ? nullptr : GetNodeVar<Var>(key);
    }

  protected:
    /// Starts the nodes linked to the output, with copies of this node's variables.
    void Fire(const SocketOutput& output) { output.GoNext(*mRunFlow, m_VarContainer); }
    /// Fires the output with the unit as the variable `name`. Does nothing once the node has ended.
    void FireOne(BattleActor* actor, const std::string& name, const SocketOutput& output);
    /// Calls FireOne() for each unit.
    void FireEach(const TList<BattleActor*>& actors, const std::string& name,
                  const SocketOutput& output);
    /// The same, but does nothing without a name, which graphs omit if they do not use the output.
    void FireNamed(BattleActor* actor, const std::string& name, const SocketOutput& output) {
        if (!name.empty()) FireOne(actor, name, output);
    }
    void FireNamed(const TList<BattleActor*>& actors, const std::string& name,
                   const SocketOutput& output) {
        if (!name.empty()) FireEach(actors, name, output);
    }

    /// Sends a display command and returns its id. A node must stop in OnEnd() what it shows.
    template <class Args>
    int Show(const Args& args) const {
        return Show(Args::Cmd, args);
    }
    static void StopShowing(int& displayId);
    /// Plays the skin's sound for units or for positions, at `actor` or else at the caster. Returns
    /// the command's id; 0 without a sound.
    int ShowAudio(const AvatarCustomResNodeTemplate& skin, const OnePointNodeInfo& anchor,
                  BattleActorExport* actor = nullptr) const;
    /// Asks the display whether effects at this unit are visible, and stores the answer for Show().
    void UpdateVisibility(LODEffectType type, const BattleActor* target);

    RuntimeFlowBase* mRunFlow = nullptr;
    VarContainer m_VarContainer;
    int mSpeed = 10000;  // 10000 = 1; only set by kinds that run at the flow's speed
    bool m_LODVisiable = true;

  private:
    friend class BaseNodeTemplate;
    friend class DisplayRunTimeFlow;
    friend class NodeList;
    friend class SkillRunTimeFlow;

    int Show(RTFlowDisplayCmdDefine cmd, const RTFlowDisplayCmdArgs& args) const;
    void End();
    void StateOfAll(StateVisitor& visit) const;

    bool mIsFinished : 1 = false;  // bit-fields keep HitNode's timer in the first cache line
    bool m_IsEnded : 1 = false;
    uint16_t mNodeInsId = 0;     // in the flow, from 1; 0 for drawing nodes
    BaseNode* m_Next = nullptr;  // in its NodeList
};

/// Base class of every kind of node; holds its template. `Base` is shared by a family of kinds.
template <class NodeTemplate, class Base = BaseNode>
class NodeOf : public Base {
  public:
    using Template = NodeTemplate;
    using TemplateHolder = NodeOf;

    const BaseNodeTemplate* GetTemplateNode() const final { return mTemplateData; }

  protected:
    /// Returns the node's effects and sounds for a skin of a unit's model.
    const AvatarCustomResNodeTemplate& ResourcesFor(int modelSkinID) const {
        return mTemplateData->mAvatarCustomResTemplates.GetAvatarCustomRes(modelSkinID);
    }

    const NodeTemplate* mTemplateData = nullptr;

  private:
    friend struct NodeKind;
};
