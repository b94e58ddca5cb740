#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "battle/skills/flow/BaseNode.h"

/// Common base of the nodes that only draw. They read the battle and send commands to the display.
/// They affect the battle only by when they finish, which depends on times and on whether units
/// live. Their data may differ between devices, so it is not part of the state.
class DrawingNodeBase : public BaseNode {
  public:
    using BaseNode::OnFlowEventMsg;

    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override { mTimeCounter += tick; }
    void OnEnd() override;
    void State(StateVisitor&) const final {}

  protected:
    /// What the node shows, in the order in which OnEnd() stops it.
    enum Shown { Animation, Audio, Effect };

    template <class Args>
    void ShowAs(Shown what, const Args& args) {
        m_Shown[what] = Show(args);
    }
    /// Finishes the node normally and fires the output.
    void Finish(const SocketOutput& output);
    /// Logs an error and finishes the node without an output. FailInGraph() adds the graph's path.
    void Fail(std::string_view text, std::string_view value);
    void FailInGraph(std::string_view text);

    static bool IsFinishEvent(FlowNodeEventType type, const FlowNodeEventParam& param,
                              const std::string& name);

    BattleActor* FindFirstActor(const OnePointNode& anchors) const;
    BattleActor* FindSecondActor(const TwoPointNode& anchors) const;
    /// Returns the position in a variable, or that of its unit, even if the unit no longer exists.
    /// Empty when there is neither.
    std::optional<LogicVector3> FindPosition(std::string_view name) const;
    /// Returns the node's lifetime in ms. When the graph gives none, it is 3 s in a cast, and 0
    /// (unlimited) in flows that only draw.
    int LifeOf(int finishTime) const;

    int mTimeCounter = 0;  // ms since the start
    std::array<int, 3> m_Shown{};
};

template <class NodeTemplate>
class DrawingNode : public NodeOf<NodeTemplate, DrawingNodeBase> {
  public:
    using DrawingNodeBase::OnFlowEventMsg;

    /// Nodes that have a name can be finished by that name.
    void OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param) override {
        if constexpr (requires(NodeTemplate & t) { t.mName; })
            if (this->IsFinishEvent(type, param, this->mTemplateData->mName))
                this->Finish(this->mTemplateData->mOutputFinish);
    }
};

/// Returns the effect to show on this device: the enemies of `actor` may see a different one.
const std::string& EffectPathFor(const AvatarCustomResNodeTemplate& resources,
                                 const BattleActor* actor);
