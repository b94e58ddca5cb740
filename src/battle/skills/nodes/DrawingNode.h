#pragma once

#include <array>
#include <string>
#include <string_view>

#include "battle/skills/flow/BaseNode.h"

/// What all nodes that only draw have in common. They read the battle and send commands to the
/// display, and change nothing but how long their flow runs, which hangs on times and on lives
/// alone. What one of them keeps may differ between devices, so it is no part of the state.
class DrawingNodeBase : public BaseNode {
  public:
    using BaseNode::OnFlowEventMsg;

    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override { mTimeCounter += tick; }
    void OnEnd() override;
    void State(StateVisitor&) const final {}

  protected:
    /// What the node shows, in the order in which it is stopped.
    enum Shown { Animation, Audio, Effect };

    template <class Args>
    void ShowAs(Shown what, const Args& args) {
        m_Shown[what] = Show(args);
    }
    /// Ends normally, and goes on there.
    void Finish(const SocketOutput& output);
    /// Ends the branch, with a line in the log; the second one names the graph in it.
    void Fail(std::string_view text, std::string_view value);
    void FailInGraph(std::string_view text);

    static bool IsAskedToFinish(FlowNodeEventType type, const FlowNodeEventParam& param,
                                const std::string& name);

    /// Null when the variable holds no unit, or one whose life is over.
    BattleActor* FindActor(std::string_view name) const;
    BattleActor* FindFirst(const OnePointNode& anchors) const;
    BattleActor* FindSecond(const TwoPointNode& anchors) const;
    /// A place, or where a unit is. False when there is neither.
    bool FindPlace(std::string_view name, LogicVector3& place) const;
    /// How long a node lives for which the graph names this time: in a cast, 0 stands for 3 s; in
    /// flows that only draw it stays 0, for ever.
    int LifeOf(int finishTime) const;

    int mTimeCounter = 0;  // ms since the start
    std::array<int, 3> m_Shown{};
};

template <class NodeTemplate>
class DrawingNode : public NodeOf<NodeTemplate, DrawingNodeBase> {
  public:
    using DrawingNodeBase::OnFlowEventMsg;

    /// Kinds that have a name of their own end when it is called.
    void OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param) override {
        if constexpr (requires(NodeTemplate & t) { t.mName; })
            if (this->IsAskedToFinish(type, param, this->mTemplateData->mName))
                this->Finish(this->mTemplateData->mOutputFinish);
    }
};

/// The effect for whoever sits at this device: those on the other side than `actor` may see another
/// one.
const std::string& EffectPathFor(const AvatarCustomResNodeTemplate& resources,
                                 const BattleActor* actor);
