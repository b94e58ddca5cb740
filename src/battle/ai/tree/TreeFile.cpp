/*
 * Finds and checks the XML of a tree for both serializers. The node that OpenTreeFile returns
 * belongs to the caller's document and is valid only as long as that exists.
 */
#include "battle/ai/tree/TreeFile.h"

#include "codec/ResourceMgrExport.h"
#include "foundation/LogUtils.h"
#include "foundation/XmlUtils.h"

pugi::xml_node OnlyElement(const pugi::xml_node& tree, const char* name) {
    // The leading dot limits the search to what lies below tree; name becomes part of the XPath
    // unchanged.
    const pugi::xpath_node_set found = tree.select_nodes((std::string(".//") + name).c_str());
    return found.size() == 1 ? found.first().node() : pugi::xml_node();
}

pugi::xml_node OpenTreeFile(const std::string& path, pugi::xml_document& document) {
    const auto bytes = ResourceMgrExport::Instance().GetResBytes(path);
    if (!bytes) {
        LogUtils::LogError("BevTreeSerializer.LoadXml:failed!assetnotfoundpath:{0}", path);
        return {};
    }
    const bool isRead = XmlUtils::Load(*bytes, document);
    const pugi::xml_node tree = document.child("bevTree");
    // isRead is tested as well because pugixml can leave a partly parsed document after an error.
    if (isRead && tree && OnlyElement(tree, "rootnode")) return tree;
    LogUtils::LogError("ActionSerializer::LoadXml.xml not action node:{0}", path);
    return {};
}
