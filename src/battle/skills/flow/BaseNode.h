#pragma once

#include <string_view>

#include "base/ILogic.h"
#include "battle/Names.h"
#include "battle/skills/flow/FlowTypes.h"
#include "battle/skills/flow/FlowVariables.h"
#include "battle/skills/flow/NodeTemplate.h"

/// A running node. Its flow starts it, gives it one tick a logic frame until it is finished, ends
/// it once, and returns it to its pool. Most nodes only wait, so what they count by stands first in
/// their class: it then lies in the line of the cache that the flow reads anyway.
///
/// To go on, a node calls SetFinished() and fires outputs, in either order. An output runs its
/// whole branch before the call returns: that branch may end the cast, move the caster or refill a
/// list.
class alignas(64) BaseNode : public ILogic {
  public:
    void OnCreate() override {}
    void OnDestory() override { m_VarContainer.VarClean(); }

    /// Entered with the variables of the node before it. The base copies them.
    virtual void OnStart(const VarContainer& vars) { m_VarContainer.CopyFrom(vars); }
    /// `tick` is the frame's time in ms, never scaled.
    virtual void OnFrameTick(int /*tick*/) {}
    /// In how many ms OnFrameTick() will do more than count them; 0 for kinds that do not know.
    virtual int GetIdleTime() const { return 0; }
    /// However the node ends: whatever it changed or showed, it takes back here. Pools reset
    /// nothing, so it also forgets what it pointed to.
    virtual void OnEnd() { m_VarContainer.VarClean(); }
    virtual void OnFlowEventMsg(FlowNodeEventType, const FlowNodeEventParam&) {}
    /// FLOWNODEEVENT_CHANGE_SKILL_DURATION, for the node that the event names.
    virtual void OnFlowEventMsg(FlowNodeEventType, const FlowNodeEventParam&,
                                FlowNodeEventOutParam&) {}
    /// What this kind remembers from frame to frame; its flow tells what all nodes have.
    virtual void State(StateVisitor& visit) const = 0;

    virtual const BaseNodeTemplate* GetTemplateNode() const = 0;
    void ReleaseNode();

    void SetFinished() { mIsFinished = true; }
    bool IsFinished() const { return mIsFinished; }
    /// OnEnd() has run, perhaps while the node's own code is still on the stack.
    bool IsEnded() const { return m_IsEnded; }
    /// In the graph.
    int GetNodeId() const { return GetTemplateNode()->mNodeId; }
    int GetNodeInsId() const { return mNodeInsId; }

    /// The node's own variable of that name, or else the flow's; null when there is none.
    VarBase* GetNodeVar(std::string_view key) const;
    /// Null also when it is of another kind.
    template <class Var>
    Var* GetNodeVar(std::string_view key) const {
        VarBase* var = GetNodeVar(key);
        return var && var->mVarType == Var::Kind ? static_cast<Var*>(var) : nullptr;
    }
    /// For what a graph need not name: null without a name, though a node may have left a variable
    /// that has none.
    template <class Var>
    Var* GetNamedVar(std::string_view key) const {
        return key.empty() ? nullptr : GetNodeVar<Var>(key);
    }

  protected:
    /// Starts what is linked there, with copies of this node's variables.
    void Fire(const SocketOutput& output) { output.GoNext(*mRunFlow, m_VarContainer); }
    /// With the unit as the variable `name`. Never once the node has ended.
    void FireOne(BattleActor* actor, const std::string& name, const SocketOutput& output);
    /// Once for each of them.
    void FireEach(const TList<BattleActor*>& actors, const std::string& name,
                  const SocketOutput& output);
    /// The same for kinds whose graphs leave out the name when they do not want the output.
    void FireNamed(BattleActor* actor, const std::string& name, const SocketOutput& output) {
        if (!name.empty()) FireOne(actor, name, output);
    }
    void FireNamed(const TList<BattleActor*>& actors, const std::string& name,
                   const SocketOutput& output) {
        if (!name.empty()) FireEach(actors, name, output);
    }

    /// Sends a display command and answers its id. What a node shows, it stops in OnEnd().
    template <class Args>
    int Show(const Args& args) const {
        return Show(Args::Cmd, args);
    }
    static void StopShowing(int& displayId);
    /// Plays the skin's sound, the one for units or the one for places, at the caster unless
    /// another unit is named; 0 for none.
    int ShowAudio(const AvatarCustomResNodeTemplate& skin, const OnePointNodeInfo& anchor,
                  BattleActorExport* actor = nullptr) const;
    /// Asks the display whether effects at this unit are to be seen; they are not sent otherwise.
    void AskVisible(LODEffectType type, const BattleActor* target);

    RuntimeFlowBase* mRunFlow = nullptr;
    VarContainer m_VarContainer;
    int mSpeed = 10000;  // 10000 = 1; only kinds that run on the flow's time set and use it
    bool m_LODVisiable = true;

  private:
    friend class BaseNodeTemplate;
    friend class DisplayRunTimeFlow;
    friend class NodeList;
    friend class SkillRunTimeFlow;

    int Show(RTFlowDisplayCmdDefine cmd, const RTFlowDisplayCmdArgs& args) const;
    void End();
    void StateOfAll(StateVisitor& visit) const;

    bool mIsFinished : 1 = false;  // one byte for both, or a hit's clock leaves the first line
    bool m_IsEnded : 1 = false;
    uint16_t mNodeInsId = 0;     // in the flow, from 1; 0 for all that draw
    BaseNode* m_Next = nullptr;  // in the list that holds it
};

/// Base of each kind: knows its template. `Base` is what a family of kinds has in common.
template <class NodeTemplate, class Base = BaseNode>
class NodeOf : public Base {
  public:
    using Template = NodeTemplate;
    using KnowsTemplate = NodeOf;

    const BaseNodeTemplate* GetTemplateNode() const final { return mTemplateData; }

  protected:
    const NodeTemplate* mTemplateData = nullptr;

  private:
    friend struct NodeKind;
};
