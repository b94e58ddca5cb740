/*
 * Builds the table behind NODE_KINDS, so that a tag from a graph leads to code that creates, pools
 * and frees the matching classes.
 */
#include "battle/skills/flow/NodeKinds.h"

#include "battle/skills/flow/BattleObjectPoolMgr.h"
#include "battle/skills/nodes/AllNodes.h"

template <class Node>
NodeKind NodeKind::Of(std::string_view name, SkillNodeType type) {
    using Template = typename Node::Template;
    NodeKind kind{name, type};
    kind.makeTemplate = []() -> std::unique_ptr<BaseNodeTemplate> {
        return std::make_unique<Template>();
    };
    kind.alloc = [](const BaseNodeTemplate& nodeTemplate) -> BaseNode* {
        Node* node = BattleObjectPoolMgr::Inst->Alloc<Node>();
        // The node keeps a pointer, not a copy, so the template must outlive it and be of this
        // same kind.
        static_cast<typename Node::TemplateHolder*>(node)->mTemplateData =
            &static_cast<const Template&>(nodeTemplate);
        return node;
    };
    kind.free = [](BaseNode* node) { BattleObjectPoolMgr::Inst->Free(static_cast<Node*>(node)); };
    return kind;
}

const NodeKind* NodeKind::Find(std::string_view name) {
#define KIND(Node, type) NodeKind::Of<Node>(#Node, SkillNodeType::type),
    // Built once, on the first call, so returned pointers stay valid until the program exits.
    static const NodeKind kinds[] = {NODE_KINDS(KIND)};
#undef KIND
    for (const NodeKind& kind : kinds)
        if (kind.name == name) return &kind;
    return nullptr;
}
