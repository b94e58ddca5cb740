/*
 * Keeps a list of the enabled veils and tells whether one of them lies in front of an object.
 * Enabled and Disabled maintain the list. Covers compares each veil with the object by the sorting
 * orders of their canvases and, when these are equal, by their places in the tree.
 */
#include "engine/canvas/Veil.h"

#include <algorithm>
#include <vector>

#include "engine/canvas/Canvas.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

std::vector<const Veil*>& Veils() {
    // Never deleted, so veils that are disabled while the program exits still find it.
    static auto* const veils = new std::vector<const Veil*>;
    return *veils;
}

/// True when `later` comes after `earlier` in the tree. False when one contains the other.
bool ComesAfter(const Object& later, const Object& earlier) {
    const Object* b = nullptr;  // the child of `above` that contains `earlier`
    for (const Object* above = &earlier; above; b = above, above = above->Parent()) {
        const Object* a = nullptr;
        // Looks for the nearest shared ancestor; the order of its children `a` and `b`, which lead
        // to the two objects, decides.
        for (const Object* shared = &later; shared; a = shared, shared = shared->Parent())
            if (shared == above) return a && b && a->SiblingIndex() > b->SiblingIndex();
    }
    return false;
}

bool IsInFront(const Object& veil, const Object& object) {
    const Canvas *own = veil.GetInParents<Canvas>(), *other = object.GetInParents<Canvas>();
    if (!own || !other) return false;
    // An object without a canvas is neither covered nor covers anything.
    const int order = own->SortingOrder(), otherOrder = other->SortingOrder();
    return order == otherOrder ? ComesAfter(veil, object) : order > otherOrder;
}

}  // namespace

bool Veil::Covers(const Object& object) {
    return std::ranges::any_of(
        Veils(), [&object](const Veil* veil) { return IsInFront(*veil->Owner(), object); });
}

void Veil::Enabled() {
    Veils().push_back(this);
}

void Veil::Disabled() {
    std::erase(Veils(), this);
}

}  // namespace engine
