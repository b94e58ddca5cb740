/*
 * Walks the document's nodes and remembers the latest, which is the culprit when the walk is cut
 * short.
 */
#include "engine_core/Xml.h"

namespace engine {
namespace {

struct Walker : pugi::xml_tree_walker {
    pugi::xml_node last;
    bool for_each(pugi::xml_node& node) override {
        constexpr int kMaxDepth = 100;
        last = node;
        // False ends the walk and makes traverse() return false. Top-level nodes have depth 0.
        return depth() < kMaxDepth;
    }
};

}  // namespace

pugi::xml_node FindTooDeep(const pugi::xml_document& document) {
    pugi::xml_node top = document;
    Walker walker;
    return top.traverse(walker) ? pugi::xml_node() : walker.last;
}

}  // namespace engine
