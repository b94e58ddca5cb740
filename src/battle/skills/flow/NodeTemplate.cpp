/*
 * Reads node templates from XML, links their outputs to the running flow and finds the units or
 * positions at which nodes are anchored. Constructing a template fills its lists of keys and
 * outputs through NODE_KEY and NODE_OUTPUT; ParseXmlNode() then walks the keys to fill the
 * members. While a skill runs, AllocNode() takes a node for the template, and GoNext() passes
 * control to the nodes linked to an output. The point methods look up variables by the names
 * stored in the template, through the running node, so one template can serve many casts.
 */
#include "battle/skills/flow/NodeTemplate.h"

#include <algorithm>
#include <pugixml.hpp>

#include "battle/actors/BattleActor.h"
#include "battle/skills/flow/BaseNode.h"
#include "battle/skills/flow/NodeKinds.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"

namespace {

/// Logs keys that the node does not have: a misspelt key would otherwise be ignored silently.
template <class IsKnown>
void ReportUnknownKeys(const pugi::xml_node& element, const BaseNodeTemplate& node,
                       IsKnown isKnown) {
    for (const pugi::xml_node field : element)
        if (const std::string_view key = field.attribute("name").value();
            !key.empty() && !isKnown(key))
            LogUtils::LogError("{0} {1} has an unknown key: {2}", element.name(), node.mNodeId,
                               key);
}

}  // namespace

void AvatarCustomResNodeTemplate::ParseXmlNode(const pugi::xml_node& element,
                                               BaseNodeTemplate& nodeTemplate) {
    // Collects each name as it is read, so the check below cannot drift from the list of reads.
    std::vector<std::string_view> knownKeys;
    const auto read = [&](const char* name, auto& value) {
        knownKeys.push_back(name);
        XmlUtils::XmlKeyToValue(element, name, "val", value);
    };
    read("mAvatarID", mAvatarID);
    read("mAudioPath", mAudioPath);
    read("mPosAudioPath", mPosAudioPath);
    read("mAudioDelay", mAudioDelay);
    read("mIsStopAudioOnEnd", mIsStopAudioOnEnd);
    read("mEffectPath", mEffectPath);
    read("mEnemyEffectPath", mEnemyEffectPath);
    read("mMaterialPath", mMaterialPath);
    read("mTrailerEffectPath", mTrailerEffectPath);
    read("mEnemyTrailerEffectPath", mEnemyTrailerEffectPath);
    read("mEffectDelay", mEffectDelay);
    ReportUnknownKeys(element, nodeTemplate,
                      [&](std::string_view key) { return std::ranges::count(knownKeys, key) > 0; });

    // Registers under this entry's skin, so mAvatarID must have been read by now. An empty path
    // means the node has no such resource.
    for (const std::string* path : {&mAudioPath, &mPosAudioPath, &mEffectPath, &mEnemyEffectPath,
                                    &mMaterialPath, &mTrailerEffectPath, &mEnemyTrailerEffectPath})
        if (!path->empty()) nodeTemplate.AddPreLoadResource(mAvatarID, *path);
}

const AvatarCustomResNodeTemplate& AvatarCustomResNodeTemplates::GetAvatarCustomRes(
    int iAvatarID) const {
    // Entries that the file leaves unset keep the ID 0, so an ID of 0 or less goes straight to the
    // first entry instead of matching one of them.
    if (iAvatarID > 0)
        for (const auto& entry : m_AvatarSpecRess)
            if (entry.mAvatarID == iAvatarID) return entry;
    return m_AvatarSpecRess[0];
}

// Runs while the template is being constructed and stores its own address there, which is why a
// socket cannot be copied. The name is not copied either and must outlive the template, as the
// literal from NODE_OUTPUT does.
SocketOutput::SocketOutput(BaseNodeTemplate& node, std::string_view name) {
    node.m_Outputs.push_back({name, this});
}

void SocketOutput::GoNext(RuntimeFlowBase& flow, const VarContainer& vars) const {
    // The result is ignored, so a node that fails to start does not stop those after it.
    for (const BaseNodeTemplate* next : m_Next) flow.ExecuteTemplateNode(*next, vars);
}

SkillNodeType BaseNodeTemplate::GetSkillNodeType() const {
    return m_Kind->type;
}

// Needs m_Kind to be set. A pooled node can still carry flags from an earlier run, so both are
// cleared before it is handed out.
BaseNode* BaseNodeTemplate::AllocNode() const {
    BaseNode* node = m_Kind->alloc(*this);
    node->mIsFinished = false;
    node->m_IsEnded = false;
    return node;
}

void BaseNodeTemplate::ParseXmlNode(const pugi::xml_node& element) {
    // The ID comes first because the error messages below include it.
    XmlUtils::XmlToValue(element, "ID", mNodeId);
    // Keys of base classes come first: a plain TwoPointNode reads the six of OnePointNode, then
    // its own three.
    for (const KeyOfFile& key : m_Keys) key.read(element, key.name, key.member, *this);
    ReportUnknownKeys(element, *this, [this](std::string_view name) {
        return std::ranges::find(m_Keys, name, &KeyOfFile::name) != m_Keys.end();
    });
}

SocketOutput* BaseNodeTemplate::FindOutput(std::string_view name) const {
    for (const OutputOfFile& output : m_Outputs)
        if (output.name == name) return output.socket;
    return nullptr;
}

void BaseNodeTemplate::AddPreLoadResource(int modelSkinID, const std::string& resName) {
    m_FlowPreLoadRes.push_back({modelSkinID, resName});
}

namespace {

/// Returns the name of the parent's variable: `parent`, or `virtualParent` when that is empty.
const std::string& ParentName(const std::string& parent, const std::string& virtualParent) {
    return parent.empty() ? virtualParent : parent;
}

// Checks the type tag before the unchecked cast. Gives null for a variable that is not a unit, and
// for a unit variable that holds no actor.
const LogicTransform* TransformOf(const VarBase* var) {
    if (var->mVarType != VarDefine::VarBattleActor) return nullptr;
    const BattleActor* actor = static_cast<const VarBattleActor*>(var)->value.ins;
    return actor ? &actor->GetTransform() : nullptr;
}

LogicVector3 PositionOf(const VarBase* var) {
    if (var->mVarType == VarDefine::VarVarPosition)
        return static_cast<const VarPosition*>(var)->value;
    const LogicTransform* transform = TransformOf(var);
    return transform ? transform->position : LogicVector3();
}

// Null when the variable is not found or its unit is no longer valid; validity is tested before
// the pointer is used.
BattleActorExport* ActorExportOf(const BaseNode& node, const std::string& name) {
    const auto* var = node.GetNamedVar<VarBattleActor>(name);
    return var && var->value.IsVaild() ? var->value.ins->GetBattleActorExport() : nullptr;
}

}  // namespace

// Logs only when the variable is not found; one that holds no unit gives null silently. The
// pointer leads into the actor, so do not keep it beyond the actor's life.
const LogicTransform* OnePointNode::GetFirstLogicTrans(const BaseNode& node) const {
    if (const VarBase* var = node.GetNodeVar(ParentName(graphicObjParent, graphicObjVirtualParent)))
        return TransformOf(var);
    LogUtils::LogError("OnePointNode.GetFirstLogicTrans() 变量找不到!!!");
    return nullptr;
}

LogicVector3 OnePointNode::GetFirstLogicPosition(const BaseNode& node) const {
    std::string name = graphicObjParent;
    // With graphicObjParent "pos" and loop index 2, the variable is "pos2". Without a loop index
    // the name stays "pos". The virtual parent's name never gets the index.
    if (const auto* index = mbIndex ? node.GetNodeVar<VarInt>(VarName::loopIterIndex) : nullptr)
        name += std::to_string(index->value);
    if (const VarBase* var = node.GetNodeVar(ParentName(name, graphicObjVirtualParent)))
        return PositionOf(var);
    LogUtils::LogError("TwoPointNode.GetFirstLogicPosition() 变量找不到!!!");
    return {};
}

OnePointNodeInfo OnePointNode::GetOnePointNodeInfo(const BaseNode& node) const {
    // Resolves the name without the loop index, even when mbIndex is set.
    return {ActorExportOf(node, ParentName(graphicObjParent, graphicObjVirtualParent)),
            graphicObjParent,
            graphicObjVirtualParent,
            bindPointName,
            {xPosOffset, 0, zPosOffset}};
}

const LogicTransform* TwoPointNode::GetSecondLogicTrans(const BaseNode& node) const {
    if (const VarBase* var =
            node.GetNodeVar(ParentName(graphicObjParentTo, graphicObjVirtualParentTo)))
        return TransformOf(var);
    LogUtils::LogError("TwoPointNode.GetSecondLogicTrans() 变量找不到!!!");
    return nullptr;
}

// Takes no account of mbIndex: the second anchor keeps the same name in every round of a loop.
LogicVector3 TwoPointNode::GetSecondLogicPosition(const BaseNode& node) const {
    if (const VarBase* var =
            node.GetNodeVar(ParentName(graphicObjParentTo, graphicObjVirtualParentTo)))
        return PositionOf(var);
    LogUtils::LogError("TwoPointNode.GetSecondLogicPosition() 变量找不到!!!");
    return {};
}

TwoPointNodeInfo TwoPointNode::GetTwoPointNodeInfo(const BaseNode& node) const {
    // The offsets are those inherited from OnePointNode, so both points share them; height is
    // always 0.
    return {ActorExportOf(node, ParentName(graphicObjParentTo, graphicObjVirtualParentTo)),
            graphicObjParentTo,
            graphicObjVirtualParentTo,
            bindPointNameTo,
            {xPosOffset, 0, zPosOffset}};
}
