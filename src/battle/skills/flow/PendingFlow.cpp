/*
 * Defines members of the variable, template, node, flow and pool classes with bodies that do no
 * work. Functions without a result are empty; the others return null, false, zero or an empty
 * value, and ignore their arguments and the object's state. No call therefore affects a later one,
 * and callers must test returned pointers before use. Some members, such as
 * SocketOutput::GoNext(), are also defined in NodeTemplate.cpp; a program can link only one
 * definition of each.
 */
#include "battle/skills/flow/BaseNode.h"
#include "battle/skills/flow/BattleObjectPoolMgr.h"
#include "battle/skills/flow/FlowTemplate.h"
#include "battle/skills/flow/FlowVariables.h"
#include "battle/skills/flow/NodeKinds.h"
#include "battle/skills/flow/NodeTemplate.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "battle/skills/flow/SkillRunTimeFlow.h"

// FlowVariables.h
VarBattleActor* VarBattleActor::Create(BattleActor*) {
    return {};
}
void VarBattleActor::SetValue(BattleActor*) {}
void VarBattleActor::OnUninit() {}
VarBase* VarBattleActor::Clone() const {
    return {};
}
void VarBattleActor::State(StateVisitor&) const {}
VarBattleActorList* VarBattleActorList::Create(const TList<BattleActor*>&) {
    return {};
}
void VarBattleActorList::SetValue(const TList<BattleActor*>&) {}
void VarBattleActorList::OnUninit() {}
VarBase* VarBattleActorList::Clone() const {
    return {};
}
void VarBattleActorList::State(StateVisitor&) const {}
VarPosition* VarPosition::Create(const LogicVector3&) {
    return {};
}
void VarPosition::OnUninit() {}
VarBase* VarPosition::Clone() const {
    return {};
}
VarString* VarString::Create(std::string_view) {
    return {};
}
void VarString::OnUninit() {}
VarBase* VarString::Clone() const {
    return {};
}
VarInt* VarInt::Create(int) {
    return {};
}
void VarInt::OnUninit() {}
VarBase* VarInt::Clone() const {
    return {};
}
void FlyInfo::State(StateVisitor&) const {}
VarFlyInfo* VarFlyInfo::Create(const FlyInfo&) {
    return {};
}
void VarFlyInfo::OnUninit() {}
VarBase* VarFlyInfo::Clone() const {
    return {};
}
// Null for every name, even straight after SetVar() with that name.
VarBase* VarContainer::GetVar(std::string_view) const {
    return {};
}
// Neither stores nor frees the variable, so the pointer remains the caller's concern.
void VarContainer::SetVar(std::string_view, VarBase*) {}
void VarContainer::CopyFrom(const VarContainer&) {}
void VarContainer::VarClean() {}
void VarContainer::State(StateVisitor&) const {}

// NodeTemplate.h
void AvatarCustomResNodeTemplate::ParseXmlNode(const pugi::xml_node&, BaseNodeTemplate&) {}
const AvatarCustomResNodeTemplate& AvatarCustomResNodeTemplates::GetAvatarCustomRes(int) const {
    // The function returns a reference, so the entry must outlive the call. All callers share this
    // one object, whose paths are empty and whose delays are 0.
    static AvatarCustomResNodeTemplate none;
    return none;
}
// Does not add the socket to the node's m_Outputs, so a search of that list finds no output.
SocketOutput::SocketOutput(BaseNodeTemplate&, std::string_view) {}
void SocketOutput::GoNext(RuntimeFlowBase&, const VarContainer&) const {}
// Gives the enumerator with value 0 and does not touch m_Kind, which may therefore be null.
SkillNodeType BaseNodeTemplate::GetSkillNodeType() const {
    return {};
}
// Null, so a caller must not set any field on the result without a test.
BaseNode* BaseNodeTemplate::AllocNode() const {
    return {};
}
void BaseNodeTemplate::ParseXmlNode(const pugi::xml_node&) {}
void BaseNodeTemplate::AddPreLoadResource(int, const std::string&) {}
const LogicTransform* OnePointNode::GetFirstLogicTrans(const BaseNode&) const {
    return {};
}
// Looks up no variable and logs nothing, whatever names the template holds.
LogicVector3 OnePointNode::GetFirstLogicPosition(const BaseNode&) const {
    return {};
}
OnePointNodeInfo OnePointNode::GetOnePointNodeInfo(const BaseNode&) const {
    return {};
}
const LogicTransform* TwoPointNode::GetSecondLogicTrans(const BaseNode&) const {
    return {};
}
LogicVector3 TwoPointNode::GetSecondLogicPosition(const BaseNode&) const {
    return {};
}
TwoPointNodeInfo TwoPointNode::GetTwoPointNodeInfo(const BaseNode&) const {
    return {};
}

// BaseNode.h
void BaseNode::ReleaseNode() {}
// Reports every variable as absent, whatever its name.
VarBase* BaseNode::GetNodeVar(std::string_view) const {
    return {};
}

// RuntimeFlow.h
void RuntimeFlowBase::OnStart(const RuntimeFlowParam&, int) {}
BattleTeamType RuntimeFlowBase::GetCasterTeamType() const {
    return {};
}
LegionType RuntimeFlowBase::GetCasterLegionType() const {
    return {};
}
int RuntimeFlowBase::GetCasterModelSkinID() const {
    return {};
}
const std::string& RuntimeFlowBase::GetFilePath() const {
    // Static for the same reason as the entry in GetAvatarCustomRes(): a local string would leave
    // the returned reference dangling.
    static std::string none;
    return none;
}

// SkillRunTimeFlow.h
void SkillRunTimeFlow::OnDestory() {}
void SkillRunTimeFlow::OnStart(const RuntimeFlowParam&, int) {}
// False, and no node is started; ExecuteTemplateNode() below answers in the same way.
bool SkillRunTimeFlow::StartExecute(const FlowTemplate&, int) {
    return {};
}
bool SkillRunTimeFlow::ExecuteTemplateNode(const BaseNodeTemplate&, const VarContainer&) {
    return {};
}
void SkillRunTimeFlow::OnUpdateEvent() {}
void SkillRunTimeFlow::OnFixedUpdate(int) {}
void SkillRunTimeFlow::SendFlowEvent(FlowEventType) {}
void SkillRunTimeFlow::SendFlowNodeEvent(FlowNodeEventType, const FlowNodeEventParam&, bool) {}
void SkillRunTimeFlow::OnEnd() {}
void SkillRunTimeFlow::OnRelease() {}
void SkillRunTimeFlow::State(StateVisitor&) const {}
void SkillRunTimeFlow::VarClean() {}
void SkillRunTimeFlow::SetStartVars(const RuntimeFlowParam&) {}
void SkillRunTimeFlow::Deliver(const TList<FlowNodeEventInput>&) {}
void SkillRunTimeFlow::EndNode(BaseNode*) {}
void SkillRunTimeFlow::LeaveOutermostCall() {}

// FlowTemplate.h
std::unique_ptr<FlowTemplate> FlowTemplate::Create(const std::string&) {
    return {};
}
BaseNodeTemplate* FlowTemplate::FindNodeTemplateByID(int) const {
    return {};
}
// Leaves the caller's vector as it was; it is not cleared either.
void FlowTemplate::GetPreLoadAsset(std::vector<FlowPreLoadResInfo>&) const {}
bool FlowTemplate::LoadFromXml(std::string_view) {
    return {};
}
void FlowTemplate::ParseOneSkillNode(const pugi::xml_node&) {}
void FlowTemplate::ParseOneConn(const pugi::xml_node&) {}
// Null for every path, and nothing is cached, so Clean() has nothing to drop.
const FlowTemplate* FlowTemplateMgr::GetFlowTemplate(const std::string&) {
    return {};
}
void FlowTemplateMgr::GetAssetList(const std::string&, std::vector<FlowPreLoadResInfo>&) {}
void FlowTemplateMgr::Clean() {}

// BattleObjectPoolMgr.h
struct BattleObjectPoolMgr::Pools {};
BattleObjectPoolMgr::BattleObjectPoolMgr() {}
BattleObjectPoolMgr::~BattleObjectPoolMgr() {}
void BattleObjectPoolMgr::OnInit() {}
void BattleObjectPoolMgr::OnUnInit() {}
// Counts nothing and gives 0 at all times, so it cannot reveal nodes that were not returned.
int BattleObjectPoolMgr::CountInUse() const {
    return {};
}
