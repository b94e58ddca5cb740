/*
 * Implements what running nodes share: looking up variables, firing outputs and sending display
 * commands. Lookups try the node's own container and then the flow's, while a fired output hands
 * on what the node's container holds at that moment. The speed and the visibility last stored by
 * UpdateVisibility() go out with each display command.
 */
#include "battle/skills/flow/BaseNode.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/NodeKinds.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "battle/skills/nodes/NodeUtils.h"

void BaseNode::End() {
    // Set before OnEnd(), so that code of this node still on the stack, such as a FireEach() loop,
    // fires nothing more.
    m_IsEnded = true;
    OnEnd();
}

void BaseNode::ReleaseNode() {
    // The template's kind, recorded when the graph was loaded, knows the concrete class, which
    // this base class does not.
    GetTemplateNode()->m_Kind->free(this);
}

VarBase* BaseNode::GetNodeVar(std::string_view key) const {
    VarBase* own = m_VarContainer.GetVar(key);
    return own ? own : mRunFlow->GetFlowVarContainer().GetVar(key);
}

BattleActor* BaseNode::FindActor(std::string_view name) const {
    // The type is checked after the lookup, so a node variable of another type hides a unit of the
    // same name in the flow.
    const auto* var = GetNodeVar<VarBattleActor>(name);
    return var ? var->value.Get() : nullptr;
}

void BaseNode::FireOne(BattleActor* actor, const std::string& name, const SocketOutput& output) {
    // Checked again for each unit of a list, because the branch of one unit may end this node.
    if (IsEnded() || !output.IsLinked()) return;
    m_VarContainer.SetVar(name, VarBattleActor::Create(actor));
    Fire(output);
}

void BaseNode::FireEach(const TList<BattleActor*>& actors, const std::string& name,
                        const SocketOutput& output) {
    for (BattleActor* actor : actors) FireOne(actor, name, output);
}

int BaseNode::Show(RTFlowDisplayCmdDefine cmd, const RTFlowDisplayCmdArgs& args) const {
    // mSpeed counts ten-thousandths: 15000 is sent as 1.5.
    const BaseNodeExport sender{mRunFlow->GetCasterTeamType(), mRunFlow->GetCasterLegionType(),
                                static_cast<float>(mSpeed) / 10000, m_LODVisiable};
    return BattleDisplayUtils::GetBattleDispayEvent().ExecuteDisplayFlow({cmd, sender, &args});
}

int BaseNode::ShowAudio(const AvatarCustomResNodeTemplate& skin, const OnePointNodeInfo& anchor,
                        BattleActorExport* actor) const {
    ActorAudioArgs audio;
    audio.audioPath = AudioPathOf(*this, skin);
    // StopShowing() ignores 0, so callers can store this result and stop it later without asking
    // whether there was a sound.
    if (audio.audioPath.empty()) return 0;
    audio.actorExport = actor ? actor : mRunFlow->GetCasterExport();
    audio.one_nodeInfo = anchor;
    audio.isStopAudioOnEnd = skin.mIsStopAudioOnEnd;
    return Show(audio);
}

void BaseNode::StopShowing(int& displayId) {
    // Zeroing the caller's id afterwards keeps a second call from stopping the same display again.
    if (displayId > 0) BattleDisplayUtils::GetBattleDispayEvent().StopDisplayFlow(displayId);
    displayId = 0;
}

void BaseNode::UpdateVisibility(LODEffectType type, const BattleActor* target) {
    m_LODVisiable = BattleDisplayUtils::GetBattleDispayEvent().GetLodEffectVisable(
        type, mRunFlow->GetCasterExport(), BattleActorExport::Of(target));
}

void BaseNode::StateOfAll(StateVisitor& visit) const {
    visit("mNodeId", GetNodeId());
    visit("mNodeInsId", mNodeInsId);
    visit("mIsFinished", mIsFinished);
    visit("mSpeed", mSpeed);
    visit("m_VarContainer", m_VarContainer);
    State(visit);
}
