#pragma once

#include <type_traits>
#include <vector>

#include "engine/objects/Object.h"

namespace engine {

// How the engine calls components. An exception ends that callback only: it is reported to the
// handler of the loop, and everything else goes on.

/// To be called in a catch block; reports what was caught there.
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

/// Calls every component of an object that overrides the callback and is switched on; Seen and
/// Unseen also reach those switched off. False when there was none.
///
///     Tell(*object, Hook::PointerClick, &Component::PointerClick, event);
template <class... Args>
bool Tell(Object& object, Hook hook, void (Component::*callback)(Args...),
          std::type_identity_t<Args>... args) {
    const bool alsoOff = hook == Hook::Seen || hook == Hook::Unseen;
    const auto& components = object.Components();
    bool told = false;
    for (size_t i = 0, count = components.size(); i < count; ++i) {
        Component& component = *components[i];
        if (!component.Class().Has(hook) || !component.IsAlive()) continue;
        if (!alsoOff && !component.IsActiveAndOn()) continue;
        Call(component, callback, args...);
        told = true;
    }
    return told;
}

/// What templates and clips call by name: the registered method of every component of the object
/// that has one of this name.
void CallMethods(Object& object, std::string_view method);

/// The components anywhere that override FixedStep, Frame, LateFrame or Paint, in the order in
/// which they are called. Runs what is due before that: the first frames. The list stays as it is
/// until the next call; who is no longer switched on must be passed over.
const std::vector<Component*>& Listeners(Hook hook);

template <class... Args>
void TellAll(Hook hook, void (Component::*callback)(Args...), std::type_identity_t<Args>... args) {
    for (Component* component : Listeners(hook))
        if (component->IsActiveAndOn()) Call(*component, callback, args...);
}

}  // namespace engine
