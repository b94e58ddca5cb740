/*
 * Turns behaviour tree files into nodes that can run, and editor data back into XML. Loading has
 * two stages: LoadXml parses and checks a file into plain records, which PreLoadXml keeps in a
 * cache, and CreateBevNodeFromXml builds a fresh tree from those records on each call. Invalid
 * nodes are dropped in the first stage, so the second applies values without checking them again.
 * Saving walks the same kind of records recursively and appends the text to one string.
 */
#include "battle/ai/tree/BevTreeSerializer.h"

#include <algorithm>
#include <string_view>
#include <utility>

#include "base/TMap.h"
#include "battle/ai/tree/BevComposites.h"
#include "battle/ai/tree/TreeFile.h"
#include "engine_core/Files.h"
#include "engine_core/Format.h"
#include "foundation/LogUtils.h"

namespace {

// Keyed by the id that was asked for, which is also the file name, not by the bevid element inside
// the file.
TMap<int, BevTreeEditorBevDcl> m_CacheBevDcl;

void ReadNumber(const pugi::xml_node& tree, const char* name, int& value) {
    // A missing or repeated element leaves value as it was, so the caller's default stays.
    if (const pugi::xml_node node = OnlyElement(tree, name))
        ReadBevValue(node.attribute("val").value(), value);
}

/// Null for a name that the class does not have.
const BevField* FindField(const BevConditionClass& type, std::string_view name) {
    const auto field = std::ranges::find(type.fields, name, &BevField::name);
    return field == type.fields.end() ? nullptr : &*field;
}

/// Parses nodes. The tree's id is for log messages.
class Reader {
  public:
    explicit Reader(int treeID) : m_TreeID(treeID) {}

    /// Logs elements that are misspelt or in the wrong place. They are ignored, with all nodes in
    /// them.
    void ReportUnknownElements(const pugi::xml_node& tree) const {
        using Names = std::pair<std::string_view, std::string_view>;  // parent and child
        constexpr std::string_view kAny = "";
        constexpr Names kElements[] = {
            {kAny, "version"},           {kAny, "bevid"},
            {kAny, "bevname"},           {kAny, "rootnode"},
            {"bevTree", "bveNodes"},     {"bveNodes", "bevNode"},
            {"bevNode", "bveNodes"},     {"bevNode", "conditions"},
            {"conditions", "condition"}, {"condition", "conditionParam"}};
        for (const pugi::xpath_node& element : tree.select_nodes(".//*")) {
            const std::string_view parent = element.parent().name(), name = element.node().name();
            const auto isThis = [&](const Names& known) {
                return known.second == name && (known.first == kAny || known.first == parent);
            };
            // A pair must match as a whole: a bevNode directly inside another bevNode is reported,
            // because only bveNodes may hold it.
            if (std::ranges::none_of(kElements, isThis))
                LogUtils::LogError("{0} has an unknown element: {1},tree:{2}", parent, name,
                                   m_TreeID);
        }
    }

    void ParseChildNode(const pugi::xml_node& parentElement, BevTreeEditorBevNode& parent) const {
        for (const pugi::xml_node& list : parentElement.children("bveNodes"))
            for (const pugi::xml_node& element : list.children("bevNode")) {
                BevTreeEditorBevNode node;
                // Skipping here also skips the recursion below, so an invalid node takes its whole
                // subtree with it.
                if (!ParseNode(element, node)) continue;
                ParseChildNode(element, node);
                parent.childNodes.push_back(std::move(node));
            }
        // Only reports: the surplus children stay in the list, so saving still writes them.
        if (std::ssize(parent.childNodes) > BevNode::kMaxChildren)
            LogUtils::LogError("Only {0} of {1} children are used,tree:{2},node:{3}",
                               BevNode::kMaxChildren, parent.childNodes.size(), m_TreeID,
                               parent.nodeName);
    }

  private:
    bool ParseNode(const pugi::xml_node& element, BevTreeEditorBevNode& node) const {
        const char* type = element.attribute("type").value();
        node.type = FindBevNodeClass(type);
        node.nodeName = element.attribute("name").value();
        if (!node.type) return ReportInvalid(node, type);
        // One bad condition rejects the whole node. Conditions from several lists are gathered in
        // file order.
        for (const pugi::xml_node& list : element.children("conditions"))
            for (const pugi::xml_node& condition : list.children("condition"))
                if (!ParseCondition(condition, node)) return false;
        return true;
    }

    bool ParseCondition(const pugi::xml_node& element, BevTreeEditorBevNode& node) const {
        const char* type = element.attribute("type").value();
        BevTreeEditorConditonNode condition;
        condition.type = FindBevConditionClass(type);
        condition.nodeName = element.attribute("name").value();
        if (!condition.type) return ReportInvalid(node, type);
        // Used only to find out whether each value is accepted, so that a bad one shows up while
        // loading and not when a tree is built.
        const auto trial = condition.type->Make();
        for (const pugi::xml_node& param : element.children("conditionParam")) {
            // Taken before the push, so the first parameter gets 0. Only the editor name goes by
            // position, and it stays empty for parameters beyond the known fields; the field for
            // the value is found by name.
            const size_t index = condition.conditonAttrList.size();
            const auto& fields = condition.type->fields;
            condition.conditonAttrList.push_back(
                {param.attribute("type").value(), param.attribute("name").value(),
                 param.attribute("value").value(),
                 std::string(index < fields.size() ? fields[index].editorName : "")});
            const BevTreeConditonAttr& attr = condition.conditonAttrList.back();
            const BevField* field = FindField(*condition.type, attr.name);
            if (field && field->Set(*trial, attr.value)) continue;
            ReportInvalid(node, type + ("." + attr.name));
            if (field) return false;  // an unknown parameter is only ignored
        }
        node.conditionNodes.push_back(std::move(condition));
        return true;
    }

    // Always returns false so that a caller can log and reject in one statement.
    bool ReportInvalid(const BevTreeEditorBevNode& node, const std::string& what) const {
        LogUtils::LogError("typenotfind:{0},tree:{1},node:{2}", what, m_TreeID, node.nodeName);
        return false;
    }

    int m_TreeID;
};

BevCondPtr CreateConditions(const std::vector<BevTreeEditorConditonNode>& nodes) {
    std::vector<BevCondPtr> conditions;
    for (const BevTreeEditorConditonNode& node : nodes) {
        conditions.push_back(node.type->Make());
        // Unknown parameters are still in the list but have no field, so they are passed over
        // here. The result of Set is not looked at because ParseCondition has already tried the
        // same value.
        for (const BevTreeConditonAttr& attr : node.conditonAttrList)
            if (const BevField* field = FindField(*node.type, attr.name))
                field->Set(*conditions.back(), attr.value);
    }
    return BevTreeSerializer::JoinConditions(std::move(conditions));
}

void CreateChildNodes(BevTreeEditorBevNode& from, BevNode& to) {
    for (BevTreeEditorBevNode& child : from.childNodes) {
        std::unique_ptr<BevNode> node = child.type->Make();
        node->SetDebugName(child.nodeName);
        node->SetNodePrecondition(CreateConditions(child.conditionNodes));
        // Fills the node before it is handed to its parent, because the move leaves the local
        // pointer empty.
        CreateChildNodes(child, *node);
        to.AddChildNode(std::move(node));
    }
    // Comes after the loop, when all children have been added. The list is kept in the record, so
    // it outlasts this one tree.
    to.ShareConditions(from.childConditions);
}

// Works on one character at a time, so the ampersands it inserts are not escaped again. Single
// quotes may stay because the attributes here are written in double quotes.
std::string Escape(std::string_view text) {
    std::string escaped;
    for (const char c : text) switch (c) {
            case '&':
                escaped += "&amp;";
                break;
            case '<':
                escaped += "&lt;";
                break;
            case '>':
                escaped += "&gt;";
                break;
            case '"':
                escaped += "&quot;";
                break;
            case '\n':
            case '\r':
            case '\t':  // parsers turn them into spaces
                escaped += engine::Format("&#{0};", static_cast<int>(c));
                break;
            default:
                escaped += c;
        }
    return escaped;
}

/// ` type="..." name="..." rect="..."`
template <class Node>
std::string Attributes(const Node& node) {
    // The type can be null for the root, whose class LoadXml does not check; it is then written as
    // empty.
    const BevTreeRect& rect = node.rect;
    return engine::Format(" type=\"{0}\" name=\"{1}\" rect=\"{2},{3},{4},{5}\"",
                          node.type ? node.type->name : std::string_view(), Escape(node.nodeName),
                          rect.x, rect.y, rect.width, rect.height);
}

void SaveChildNode(const BevTreeEditorBevNode& node, std::string& doc) {
    // A leaf gets no bveNodes element, which also ends the recursion.
    if (node.childNodes.empty()) return;
    doc += "\t<bveNodes>\n";
    for (const BevTreeEditorBevNode& child : node.childNodes) {
        doc += "\t\t<bevNode" + Attributes(child) + ">\n\t\t\t<conditions>\n";
        for (const BevTreeEditorConditonNode& condition : child.conditionNodes) {
            doc += "\t\t\t\t<condition" + Attributes(condition) + ">\n";
            for (const BevTreeConditonAttr& attr : condition.conditonAttrList)
                doc += engine::Format(
                    "\t\t\t\t\t<conditionParam type=\"{0}\" name=\"{1}\" value=\"{2}\" />\n",
                    Escape(attr.type), Escape(attr.name), Escape(attr.value));
            doc += "\t\t\t\t</condition>\n";
        }
        doc += "\t\t\t</conditions>\n";
        SaveChildNode(child, doc);
        doc += "\t\t</bevNode>\n";
    }
    doc += "\t</bveNodes>\n";
}

}  // namespace

bool BevTreeSerializer::PreLoadXml(int bevID) {
    if (m_CacheBevDcl.ContainsKey(bevID)) return false;
    BevTreeEditorBevDcl bevDcl;
    if (!LoadXml(bevID, bevDcl)) return false;
    m_CacheBevDcl.Add(bevID, std::move(bevDcl));
    return true;
}

bool BevTreeSerializer::LoadXml(int bevID, BevTreeEditorBevDcl& bevDcl) {
    // Must outlive the parsing below, since pugixml nodes are handles into the document. The
    // records copy their strings, so they do not need it afterwards.
    pugi::xml_document document;
    const pugi::xml_node tree =
        OpenTreeFile(engine::Format("Assets/Res/data/AI/{0}.xml", bevID), document);
    if (!tree) return false;
    // Cannot be empty, since OpenTreeFile has already refused trees without exactly one rootnode.
    const pugi::xml_node root = OnlyElement(tree, "rootnode");
    ReadNumber(tree, "version", bevDcl.Version);
    ReadNumber(tree, "bevid", bevDcl.ID);
    if (const pugi::xml_node name = OnlyElement(tree, "bevname"))
        bevDcl.name = name.attribute("val").value();
    bevDcl.rootNode = std::make_unique<BevTreeEditorBevNode>();
    bevDcl.rootNode->type = FindBevNodeClass(root.attribute("type").value());
    bevDcl.rootNode->nodeName = root.attribute("name").value();
    const Reader reader(bevID);
    reader.ReportUnknownElements(tree);
    // The top nodes are in a list beside rootnode, not inside it, so parsing starts at the tree
    // element.
    reader.ParseChildNode(tree, *bevDcl.rootNode);
    return true;
}

std::unique_ptr<BevNode> BevTreeSerializer::CreateBevNodeFromXml(int bevID) {
    // The result is ignored because it is also false when the tree is already cached; the lookup
    // below decides.
    PreLoadXml(bevID);
    BevTreeEditorBevDcl* bevDcl = m_CacheBevDcl.Find(bevID);
    if (!bevDcl) return nullptr;
    auto root = std::make_unique<BevNodePrioritySelector>();  // the file's type is ignored
    root->SetDebugName("root");
    CreateChildNodes(*bevDcl->rootNode, *root);
    return root;
}

BevCondPtr BevTreeSerializer::JoinConditions(std::vector<BevCondPtr> conditions) {
    // No conditions means no restriction, so the node gets one that is true.
    if (conditions.empty()) return std::make_shared<BevNodePreconditionTRUE>();
    // Works as a queue: each pass joins the two at the front and appends the pair. With A, B and
    // C, the first pass appends AB, the second joins C with AB, and first ends at 4, the index of
    // the result. With four, AB and CD are joined last, which keeps the order of the file.
    size_t first = 0;
    for (; first + 1 < conditions.size(); first += 2) {
        auto pair = std::make_shared<BevNodePreconditionAND>(std::move(conditions[first]),
                                                             std::move(conditions[first + 1]));
        conditions.push_back(std::move(pair));
    }
    return std::move(conditions[first]);
}

void BevTreeSerializer::DestoryCache() {
    // After this, the next request for an id reads its file again.
    m_CacheBevDcl.Clear();
}

bool BevTreeSerializer::SaveXml(const BevTreeEditorBevDcl& actionPhase) {
    // Needs a rootNode, which is dereferenced here. The rootnode element is closed at once; the
    // list of its children follows as a sibling.
    std::string doc = engine::Format(
        "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<bevTree>\n\t<version val=\"{0}\" />\n"
        "\t<bevid val=\"{1}\" />\n\t<bevname val=\"{2}\" />\n\t<rootnode{3} />\n",
        actionPhase.Version, actionPhase.ID, Escape(actionPhase.name),
        Attributes(*actionPhase.rootNode));
    SaveChildNode(*actionPhase.rootNode, doc);
    doc += "\t</bevTree>";
    return engine::Files::Write(engine::Format("{0}/Resources/data/AI/{1}.xml",
                                               engine::Files::DataFolder(), actionPhase.ID),
                                doc);
}
