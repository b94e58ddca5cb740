/*
 * Turns a skill's XML graph into linked node templates and caches it by path. On a cache miss
 * GetFlowTemplate() calls FlowTemplate::Create(), which fetches the file's bytes and parses first
 * the nodes, then the links, because a link finds its two nodes by id. Errors in single nodes or
 * links are logged and leave the rest of the graph usable. The cache owns the graphs, and callers
 * receive plain pointers that are valid until Clean().
 */
#include "battle/skills/flow/FlowTemplate.h"

#include <pugixml.hpp>

#include "battle/skills/flow/NodeKinds.h"
#include "battle/skills/nodes/BulletNode.h"
#include "battle/skills/nodes/HitNode.h"
#include "codec/ResourceMgrExport.h"
#include "engine_core/Parse.h"
#include "foundation/LogContext.h"
#include "foundation/LogUtils.h"

namespace {

/// One end of a link.
struct LinkEnd {
    int node_id = 0;
    std::string name;

    // `end` is "src" or "dst"; the result is the id of the node at that end and the name of its
    // socket.
    LinkEnd(const pugi::xml_node& link, const char* end) {
        XmlUtils::XmlToValue(link, end, "node_id", node_id);
        XmlUtils::XmlToValue(link, end, "name", name);
    }
};

/// Calls `parse` for each child element, up to the first child that is not an element.
template <class Parse>
void ForEachElement(const pugi::xml_node& parent, Parse parse) {
    for (const pugi::xml_node child : parent) {
        if (child.type() != pugi::node_element) {
            // A comment at the very end hides nothing and passes silently. With the children a,
            // comment, b, only a is parsed and the error is logged.
            if (child.next_sibling())
                LogUtils::LogError("A comment or text in <{0}> hides all elements after it",
                                   parent.name());
            return;
        }
        parse(child);
    }
}

/// Reports a hit output that is linked but can never fire.
void ReportUnreachableHitOutput(const BaseNodeTemplate& node) {
    // The cast gives null for other kinds of nodes, so each check applies to its own kind only.
    const auto* bullet = dynamic_cast<const BulletNodeTemplate*>(&node);
    if (bullet && bullet->mMainHitOutput.IsLinked() && !bullet->mBTraceTarget &&
        !bullet->mBCatapult)
        LogUtils::LogError(
            "BulletNode {0}: mMainHitOutput never fires without mBTraceTarget or mBCatapult",
            bullet->mNodeId);
    const auto* hit = dynamic_cast<const HitNodeTemplate*>(&node);
    if (hit && hit->mOutput.IsLinked() && hit->mOutHitName.empty())
        LogUtils::LogError("HitNode {0}: mOutput never fires without mOutHitName", hit->mNodeId);
}

}  // namespace

std::unique_ptr<FlowTemplate> FlowTemplate::Create(const std::string& path) {
    const auto bytes = ResourceMgrExport::Instance().GetResBytes(path);
    if (!bytes) {
        LogUtils::LogError(
            "FlowTemplateImp.LoadFromXML加载文件失败,可能没有预加载，也可能文件不存在!"
            "也可能文件类型不对!:{0}",
            path);
        return nullptr;
    }
    auto flow = std::make_unique<FlowTemplate>();
    flow->mFilePath = path;
    const LogContext reading(path);
    if (flow->LoadFromXml(*bytes)) return flow;
    LogUtils::LogError("SkillFlowTemplateSerializer.LoadFromTextXML格式异常1001:{0}", path);
    return nullptr;
}

bool FlowTemplate::LoadFromXml(std::string_view bytes) {
    pugi::xml_document document;
    if (!XmlUtils::Load(bytes, document)) return false;
    // The root's first child is unused, the second lists the nodes, and the third the links.
    const pugi::xml_node nodes = document.document_element().first_child().next_sibling();
    // Both lists are taken by position, not by tag. pugixml answers a missing child with an empty
    // node, so a root without them gives a graph without nodes or links, not a failure.
    ForEachElement(nodes, [this](const auto& element) { ParseOneSkillNode(element); });
    ForEachElement(nodes.next_sibling(), [this](const auto& element) { ParseOneConn(element); });
    // Must follow the links, as the checks ask which outputs are linked.
    for (const auto& node : m_NodeTemplateList) ReportUnreachableHitOutput(*node);
    // Also true when nodes or links were skipped; only XML that cannot be loaded counts as a
    // failure.
    return true;
}

void FlowTemplate::ParseOneSkillNode(const pugi::xml_node& element) {
    const std::string_view tag = element.name();
    const NodeKind* kind = NodeKind::Find(tag);
    if (!kind) {
        LogUtils::LogError("ParseOneSkillNodenodeTemplateisnull:MOBA.Skill.Node.{0}Template", tag);
        return;
    }
    const bool isStart = tag == "StartNode";
    // The first StartNode in the file wins. A later one is not stored, so links cannot reach it by
    // its id.
    if (isStart && m_StartNodeTemplate) {
        LogUtils::LogError("FlowTemplateImp.LoadFromTextXML格式异常(有多个StartNode):{0}",
                           mFilePath);
        return;
    }
    auto node = kind->makeTemplate();
    // Running nodes are given back through this kind, see BaseNode::ReleaseNode().
    node->m_Kind = kind;
    node->mNodeName = tag;
    node->ParseXmlNode(element);
    ForEachElement(element, [&node](const pugi::xml_node& field) {
        const std::string value = field.attribute("val").value();
        // pugixml returns an empty text for a missing attribute, so a field names an asset only if
        // both attributes are present and filled. The number in preload_count is not used: "0"
        // qualifies just as "3" does.
        if (*field.attribute("preload_count").value() && !value.empty())
            node->AddPreLoadResource(0, value);
    });
    // Must be read before the move below empties `node`. The pointer stays valid, since moving a
    // unique_ptr does not move the node it owns.
    if (isStart) m_StartNodeTemplate = node.get();
    m_NodeTemplateList.push_back(std::move(node));
}

void FlowTemplate::ParseOneConn(const pugi::xml_node& element) {
    const LinkEnd from(element, "src"), to(element, "dst");
    BaseNodeTemplate* source = FindNodeTemplateByID(from.node_id);
    BaseNodeTemplate* target = FindNodeTemplateByID(to.node_id);
    if (!source || !target) {
        LogUtils::LogError("SkillFlowTemplateSerializer.ParseOneConn srcNode or dstNode is null.");
        return;
    }
    SocketOutput* output = source->FindOutput(from.name);
    // Each node has one input, and files must spell its name exactly like this.
    if (!output || to.name != "mIput") {
        LogUtils::LogError(
            "SkillFlowTemplateSerializer.ParseOneConn SrcField or DstField is null.");
        return;
    }
    // An input accepts one link: given A to C and then B to C, only A leads to C. The flag is set
    // after both ends have been checked, so a link rejected above does not use up the input.
    if (std::exchange(target->m_IsLinked, true)) {
        LogUtils::LogError("解析xml的connection异常,此节点的input域有2个输入{0},{1}", to.node_id,
                           mFilePath);
        return;
    }
    // An output may have several targets, kept in the order of their links in the file.
    output->m_Next.push_back(target);
}

BaseNodeTemplate* FlowTemplate::FindNodeTemplateByID(int id) const {
    // Ids are not checked for duplicates while parsing, so a link to a repeated id reaches the
    // node that comes first in the file.
    for (const auto& node : m_NodeTemplateList)
        if (node->mNodeId == id) return node.get();
    return nullptr;
}

void FlowTemplate::GetPreLoadAsset(std::vector<FlowPreLoadResInfo>& list) const {
    // Duplicates stay: an asset used by two nodes is listed twice.
    for (const auto& node : m_NodeTemplateList)
        list.insert(list.end(), node->GetPreLoadAsset().begin(), node->GetPreLoadAsset().end());
}

namespace {

/// Keyed by lower-case path, and also by every other spelling that was requested: battles look
/// graphs up all the time, and the lookup must not allocate.
TMap<std::string, std::shared_ptr<FlowTemplate>>& LoadedFlows() {
    static TMap<std::string, std::shared_ptr<FlowTemplate>> flowTemplate;
    return flowTemplate;
}

}  // namespace

const FlowTemplate* FlowTemplateMgr::GetFlowTemplate(const std::string& path) {
    if (const auto* loaded = LoadedFlows().Find(path)) return loaded->get();
    const std::string key = engine::Lowered(path);
    const auto* loaded = LoadedFlows().Find(key);
    // A graph already loaded under another spelling is shared, not parsed again. If "a/b.xml" is
    // loaded and "A/B.xml" is requested, the exact lookup fails, the lower-case key finds the
    // graph, and the new spelling is added for the next call.
    std::shared_ptr<FlowTemplate> flow = loaded ? *loaded : FlowTemplate::Create(path);
    if (!flow) return nullptr;
    // For a path that is already in lower case both spellings are equal, and Find() prevents a
    // second entry.
    for (const std::string& spelling : {key, path})
        if (!LoadedFlows().Find(spelling)) LoadedFlows().Add(spelling, flow);
    return flow.get();
}

void FlowTemplateMgr::GetAssetList(const std::string& path, std::vector<FlowPreLoadResInfo>& list) {
    // The lower-case key is enough, because each loaded graph is stored under it.
    if (const auto* loaded = LoadedFlows().Find(engine::Lowered(path)))
        (*loaded)->GetPreLoadAsset(list);
}

void FlowTemplateMgr::Clean() {
    // Only this map shares ownership of the graphs, so clearing it destroys them and leaves
    // pointers from GetFlowTemplate() dangling.
    LoadedFlows().Clear();
}
