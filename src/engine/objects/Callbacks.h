#pragma once

#include <type_traits>
#include <vector>

#include "engine/objects/Object.h"

namespace engine {

// How the engine calls components. An exception ends only the callback that threw it, and is
// reported to the loop's exception handler.

/// Reports the current exception. Call it from a catch block.
void ReportCaught(const Component* component = nullptr);

template <class Work>
void Guarded(Work&& work) {
    try {
        work();
    } catch (...) {
        ReportCaught();
    }
}

template <class... Args>
void Call(Component& component, void (Component::*callback)(Args...),
          std::type_identity_t<Args>... args) {
    try {
        (component.*callback)(args...);
    } catch (...) {
        ReportCaught(&component);
    }
}

/// Calls every component of an object that overrides the callback and is switched on.
/// BecameVisible and BecameInvisible are also called on disabled components. False when no
/// component was called.
///
///     CallComponents(*object, Hook::PointerClick, &Component::PointerClick, event);
template <class... Args>
bool CallComponents(Object& object, Hook hook, void (Component::*callback)(Args...),
                    std::type_identity_t<Args>... args) {
    const bool includeDisabled = hook == Hook::BecameVisible || hook == Hook::BecameInvisible;
    const auto& components = object.Components();
    bool wasCalled = false;
    for (size_t i = 0, count = components.size(); i < count; ++i) {
        Component& component = *components[i];
        if (!component.Class().Has(hook) || !component.IsAlive()) continue;
        if (!includeDisabled && !component.IsActiveAndOn()) continue;
        Call(component, callback, args...);
        wasCalled = true;
    }
    return wasCalled;
}

/// Calls the registered method with this name on all components of the object that have one. Used
/// by templates and clips.
void CallMethods(Object& object, std::string_view method);

/// Returns all components that override `hook` (FixedStep, Frame, LateFrame or Paint), in calling
/// order. Before that, calls FirstFrame where it is due. The list stays unchanged until the next
/// call, so skip components that were disabled meanwhile.
const std::vector<Component*>& Listeners(Hook hook);

template <class... Args>
void CallListeners(Hook hook, void (Component::*callback)(Args...),
                   std::type_identity_t<Args>... args) {
    for (Component* component : Listeners(hook))
        if (component->IsActiveAndOn()) Call(*component, callback, args...);
}

}  // namespace engine
