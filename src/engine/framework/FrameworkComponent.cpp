/*
 * Keeps the list that Find() searches, in order of creation; a component is in it between
 * Created() and Destroyed().
 */
#include "engine/framework/FrameworkComponent.h"

namespace engine {

std::vector<FrameworkComponent*>& FrameworkComponent::All() {
    static auto* const all = new std::vector<FrameworkComponent*>;
    return *all;
}

void FrameworkComponent::Created() {
    All().push_back(this);
}

void FrameworkComponent::Destroyed() {
    std::erase(All(), this);
}

}  // namespace engine
