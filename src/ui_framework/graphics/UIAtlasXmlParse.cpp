/*
 * Turns the XML list of atlases into a map from atlas path to picture names. It adds to the map
 * without clearing it, so an atlas that is listed twice, or is already in the map, has its names
 * appended.
 */
#include "ui_framework/graphics/UIAtlasXmlParse.h"

#include <pugixml.hpp>

#include "foundation/LogUtils.h"
#include "foundation/XmlUtils.h"

namespace {

/// Returns the node's name. Logs an error and returns an empty text when it has none.
std::string NameOf(const pugi::xml_node& node) {
    // In pugixml a missing attribute yields an empty value, so it is treated like an empty name.
    const std::string name = node.attribute("Name").value();
    if (name.empty()) LogUtils::LogError("attributeNode is null ！！！");
    return name;
}

}  // namespace

void UIAtlasXmlParse::Deserialize(std::string_view bytes, AtlasSprites& atlasSpriteDic) {
    pugi::xml_document document;
    if (!XmlUtils::Load(bytes, document)) return;
    // A missing root gives an empty node without children, and the map stays unchanged.
    for (const pugi::xml_node& atlas : document.child("SpriteAtlasRoot").children("AtlasName")) {
        const std::string path = NameOf(atlas);
        if (path.empty()) continue;
        if (!atlasSpriteDic.ContainsKey(path)) atlasSpriteDic.Add(path, {});
        for (const pugi::xml_node& sprite : atlas.children("SpriteName"))
            if (std::string name = NameOf(sprite); !name.empty())
                atlasSpriteDic[path].push_back(std::move(name));
    }
}
