/*
 * Derives asset names from paths and ties the life of a template's object tree to its asset.
 */
#include "engine/assets/Asset.h"

#include "engine/objects/Object.h"

namespace engine {

std::string Asset::NameOf(std::string_view path) {
    // Without a slash, npos + 1 wraps to 0 and nothing is removed.
    path.remove_prefix(path.rfind('/') + 1);
    return std::string(path.substr(0, path.rfind('.')));
}

Template::Template(Object* root) : m_Root(root) {}

Template::~Template() {
    DestroyNow(m_Root);
}

Object* Template::Root() const {
    return m_Root;
}

}  // namespace engine
