/*
 * Builds decision nodes straight from the XML, with no records or cache in between, so each call
 * parses the document again. CreateChildNodes recurses through the nested lists and attaches each
 * finished subtree to its parent.
 */
#include "battle/ai/tree/DecTreeSerializer.h"

#include "battle/ai/tree/TreeFile.h"
#include "engine_core/Format.h"
#include "foundation/LogUtils.h"

namespace {

/// Null for an unknown class name.
std::unique_ptr<DecNode> Make(std::string_view type) {
    if (type == "MOBA.DecNodePrioritySelector") return std::make_unique<DecNodePrioritySelector>();
    return nullptr;
}

void CreateChildNodes(const pugi::xml_node& from, int treeID, DecNode& to) {
    for (const pugi::xml_node& list : from.children("bveNodes"))
        for (const pugi::xml_node& element : list.children("bevNode")) {
            // Both point into the XML document, which the caller keeps alive; SetDebugName takes
            // its own copy as a string.
            const char *type = element.attribute("type").value(),
                       *name = element.attribute("name").value();
            std::unique_ptr<DecNode> node = Make(type);
            if (!node) {
                LogUtils::LogError("typenotfind:{0},tree:{1},node:{2}", type, treeID, name);
                // Leaves out the node's children too, since the recursion comes later.
                continue;
            }
            node->SetDebugName(name);
            CreateChildNodes(element, treeID, *node);
            to.AddChildNode(std::move(node));
        }
}

}  // namespace

std::unique_ptr<DecNode> DecTreeSerializer::CreateBevNodeFromXml(int bevID) {
    // Has to live until the nodes are built, because tree is only a handle into it.
    pugi::xml_document document;
    const pugi::xml_node tree =
        OpenTreeFile(engine::Format("data/AI/Decision/{0}", bevID), document);
    if (!tree) return nullptr;
    auto root = std::make_unique<DecNodePrioritySelector>();  // the file's type is ignored
    root->SetDebugName("root");
    CreateChildNodes(tree, bevID, *root);
    return root;
}
