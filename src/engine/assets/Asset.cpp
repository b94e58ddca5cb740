#include "engine/assets/Asset.h"

#include "engine/objects/Object.h"

namespace engine {

Template::Template(Object* root) : m_Root(root) {}

Template::~Template() {
    DestroyNow(m_Root);
}

Object* Template::Root() const {
    return m_Root;
}

}  // namespace engine
