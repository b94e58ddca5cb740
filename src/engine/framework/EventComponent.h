#pragma once

#include <any>
#include <memory>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/framework/FrameworkComponent.h"
#include "engine/objects/Callbacks.h"
#include "engine_core/Event.h"

namespace engine {

/// True when an event's user data is `object`: the event answers a request of that object.
template <class T>
bool IsFrom(const std::any& userData, const T* object) {
    T* const* owner = std::any_cast<T*>(&userData);
    return owner && *owner == object;
}

/// Sends events to all their subscribers, at the start of a frame and never within the call. An
/// event is a plain struct, subscribed to by its type. Subscribers get the events of every request
/// and recognise their own by the user data:
///
///     events->Subscribe(Callback<void(const SceneLoadSuccess&)>::Of<&Loader::OnLoaded>(this));
///
///     void Loader::OnLoaded(const SceneLoadSuccess& event) {
///         if (IsFrom(event.userData, this)) ...
class EventComponent : public FrameworkComponent {
  public:
    /// Subscribing the same handler twice has no further effect.
    template <class E>
    void Subscribe(Callback<void(const E&)> handler) {
        Event<const E&>& handlers = HandlersOf<E>();
        if (!handlers.Has(handler)) handlers.Add(std::move(handler));
    }
    /// May be called from within the handler.
    template <class E>
    void Unsubscribe(const Callback<void(const E&)>& handler) {
        HandlersOf<E>().Remove(handler);
    }
    template <class E>
    void Fire(E event) {
        m_Queue.push_back([this, event = std::move(event)] {
            HandlersOf<E>().ForEach(
                [&event](const auto& handler) { Guarded([&] { handler(event); }); });
        });
    }
    /// Fires an event through the framework's EventComponent, if there is one.
    template <class E>
    static void Announce(E event) {
        if (auto* events = Find<EventComponent>()) events->Fire(std::move(event));
    }
    void Deliver();

  private:
    template <class E>
    Event<const E&>& HandlersOf() {
        std::shared_ptr<void>& handlers = m_Handlers[typeid(E)];
        if (!handlers) handlers = std::make_shared<Event<const E&>>();
        return *static_cast<Event<const E&>*>(handlers.get());
    }

    std::unordered_map<std::type_index, std::shared_ptr<void>> m_Handlers;
    std::vector<Callback<void()>> m_Queue;
};

}  // namespace engine
