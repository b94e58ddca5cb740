#include "engine/objects/Lifecycle.h"

#include <utility>

#include "engine/canvas/RectTransform.h"
#include "engine/objects/CallbackLists.h"
#include "engine/objects/Callbacks.h"

namespace engine {
namespace {

struct Due {
    Object* object;
    Component* component;
};

struct PendingDestruction {
    std::vector<Due> due;  // to be destroyed at the end of the frame
    // Already destroyed; the memory is freed at the end of the frame.
    std::vector<Object*> trees;
    std::vector<Object*> ownersOfComponents;
};

PendingDestruction& ThePendingDestruction() {
    static auto* const pending = new PendingDestruction;
    return *pending;
}

}  // namespace

/// A list of components to call. Handlers may activate or destroy other objects, which needs
/// another list meanwhile; all lists share one buffer to avoid allocations.
class Lifecycle::ComponentList {
  public:
    ComponentList() : m_Start(Buffer().size()) {}
    ~ComponentList() { Buffer().resize(m_Start); }
    ComponentList(const ComponentList&) = delete;

    void Add(Component* component) { Buffer().push_back(component); }
    template <class Visit>
    void Each(Visit visit) const {
        for (size_t i = m_Start, end = Buffer().size(); i < end; ++i) visit(*Buffer()[i]);
    }

  private:
    static std::vector<Component*>& Buffer() {
        static auto* const buffer = new std::vector<Component*>;
        return *buffer;
    }
    size_t m_Start;
};

bool Lifecycle::ShouldBeActive(const Object& object) {
    if (!object.m_On || object.m_Ending || object.m_IsTemplate || !object.IsAlive()) return false;
    return !object.m_Parent || object.m_Parent->m_Active;
}

void Lifecycle::Mark(Object& object, bool active, ComponentList& components) {
    if (active && (object.m_Active || !ShouldBeActive(object))) return;
    if (object.m_Active != active) {
        object.m_Active = active;
        if (object.m_Box) object.m_Box->SetParentLayoutDirty();
        for (const auto& component : object.m_Components) components.Add(component.get());
    }
    // Even below an inactive object, others may still be active: when an object is moved there, its
    // RectChanged runs before it is deactivated, and that handler may destroy the whole tree.
    for (Object* child : object.m_Children) Mark(*child, active, components);
}

void Lifecycle::Collect(Object& object, ComponentList& components) {
    for (const auto& component : object.m_Components) components.Add(component.get());
    for (Object* child : object.m_Children) Collect(*child, components);
}

void Lifecycle::Refresh(const std::vector<Object*>& roots) {
    ComponentList components;
    for (Object* root : roots) Mark(*root, ShouldBeActive(*root), components);
    // In two passes, so that a parent's Enabled can rely on its children's Created.
    components.Each(Create);
    components.Each(Sync);
}

void Lifecycle::Refresh(Object& root) {
    ComponentList components;
    Mark(root, ShouldBeActive(root), components);
    components.Each(Create);
    components.Each(Sync);
}

void Lifecycle::Begin(Component& component) {
    Create(component);
    Sync(component);
}

void Lifecycle::Create(Component& component) {
    if (component.m_WasCreated || !component.IsAlive() || !component.m_Owner->m_Active) return;
    component.m_WasCreated = true;
    if (component.Class().Has(Hook::Created)) Call(component, &Component::Created);
}

void Lifecycle::Sync(Component& component) {
    const bool enabled = component.m_On && component.m_WasCreated && !component.m_Ending &&
                         component.IsAlive() && component.m_Owner->m_Active;
    if (enabled == component.m_Enabled) return;
    component.m_Enabled = enabled;
    if (enabled) {
        CallbackLists::Enter(component);
        if (component.Class().Has(Hook::Enabled)) Call(component, &Component::Enabled);
    } else {
        CallbackLists::Leave(component);
        if (component.Class().Has(Hook::Disabled)) Call(component, &Component::Disabled);
    }
}

void Lifecycle::End(Object& root) {
    if (!root.IsAlive() || root.m_Ending) return;
    root.m_Ending = true;
    Refresh(root);

    ComponentList components;
    Collect(root, components);
    components.Each([&root](Component& component) {
        // A handler may have moved a part out of the tree to keep it.
        if (component.m_Owner->IsDescendantOf(&root)) CallDestroyed(component);
    });
    if (!root.IsAlive()) return;  // a handler destroyed an enclosing tree
    root.Detach();
    MarkDead(root);
    ThePendingDestruction().trees.push_back(&root);
}

void Lifecycle::End(Component& component) {
    if (!component.IsAlive() || std::exchange(component.m_Ending, true)) return;
    Sync(component);
    CallDestroyed(component);
    if (!component.IsAlive()) return;
    MarkDead(component);
    ThePendingDestruction().ownersOfComponents.push_back(component.m_Owner);
}

void Lifecycle::CallDestroyed(Component& component) {
    if (!std::exchange(component.m_WasCreated, false)) return;
    if (component.Class().Has(Hook::Destroyed)) Call(component, &Component::Destroyed);
}

void Lifecycle::MarkDead(Object& object) {
    // By index: ending a routine destroys its variables, whose destructors may change these lists.
    for (size_t i = 0; i < object.m_Components.size(); ++i) MarkDead(*object.m_Components[i]);
    for (size_t i = 0; i < object.m_Children.size(); ++i) MarkDead(*object.m_Children[i]);
    object.Die();
}

void Lifecycle::MarkDead(Component& component) {
    if (component.m_HasRoutines) component.StopRoutines();
    if (component.m_HasCalls) component.CancelCalls();
    component.Die();
}

void Lifecycle::EndLater(Object& root) {
    ThePendingDestruction().due.push_back({&root, nullptr});
}

void Lifecycle::EndLater(Component& component) {
    ThePendingDestruction().due.push_back({nullptr, &component});
}

void Lifecycle::EndFrame() {
    auto& due = ThePendingDestruction().due;
    for (size_t i = 0; i < due.size(); ++i) {  // handlers may add entries
        const Due next = due[i];
        next.object ? End(*next.object) : End(*next.component);
    }
    due.clear();
    CallbackLists::Clean();
    FreeMemory();
}

void Lifecycle::FreeMemory() {
    PendingDestruction& pending = ThePendingDestruction();
    // Destructors may release templates, whose trees are then destroyed in turn.
    while (!pending.trees.empty() || !pending.ownersOfComponents.empty()) {
        CallbackLists::Clean();
        std::vector<std::unique_ptr<Component>> components;
        for (Object* owner : std::exchange(pending.ownersOfComponents, {})) {
            for (auto& component : owner->m_Components)
                if (!component->IsAlive()) components.push_back(std::move(component));
            std::erase(owner->m_Components, nullptr);
        }
        for (Object* tree : std::exchange(pending.trees, {})) delete tree;
    }
}

}  // namespace engine
