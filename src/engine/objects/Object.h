#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Classes.h"
#include "engine/objects/Component.h"
#include "engine/objects/Ref.h"
#include "engine/objects/Transform.h"

namespace engine {

class RectTransform;
class Scene;

inline constexpr int kLayerCount = 32;

/// An object in a scene or template: a name, a pose, components and children. Owned by the engine:
/// create it with Create or Copy, end it with Destroy, keep it in a Ref.
class Object final : public Referable, public Transform {
  public:
    /// A new object takes its parent's layer; without a parent, it belongs to Scenes::Newest().
    static Object* Create(std::string_view name, Object* parent = nullptr);
    /// Creates the root of a new template. All objects below it belong to the template.
    static Object* CreateTemplate(std::string_view name);
    /// Returns the first active object with this name in any scene.
    static Object* FindActive(std::string_view name);

    const std::string& Name() const { return m_Name; }
    void SetName(std::string_view name) { m_Name = name; }
    int Layer() const { return m_Layer; }
    void SetLayer(int layer) { m_Layer = layer; }
    void SetLayerRecursively(int layer);

    bool IsOn() const { return m_On; }          // its own flag
    bool IsActive() const { return m_Active; }  // its own flag and those of all parents
    void SetActive(bool on);

    /// Moves the whole tree to the start-up scene, so that it survives when its scene is unloaded.
    void KeepAcrossScenes();
    Scene* GetScene() const;
    /// Templates are outside of all scenes: they can be searched and changed, but get no callbacks.
    bool IsTemplate() const { return m_IsTemplate; }

    // --- the tree ---
    Object* Parent() const { return m_Parent; }
    void SetParent(Object* parent, bool keepWorldPose = true);
    Object* Root();
    bool IsDescendantOf(const Object* ancestor) const;  // also true for `ancestor` itself
    const std::vector<Object*>& Children() const { return m_Children; }
    int ChildCount() const { return static_cast<int>(m_Children.size()); }
    Object* Child(int index) const;              // null when out of range
    Object* Child(std::string_view name) const;  // direct children only
    /// Finds a descendant by path, as in "a/bt (1)/c". Names must match exactly; inactive objects
    /// are found too. Null when missing.
    Object* Find(std::string_view path) const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsLastSibling();

    // --- components; base classes and interfaces count ---
    template <class T>
    T* Add() {
        static_assert(std::is_default_constructible_v<T>);
        return static_cast<T*>(Add(ClassOf<T>()));
    }
    Component* Add(const ClassInfo& type);
    template <class T>
    T* Get() const {
        for (const auto& component : m_Components)
            if (T* found = dynamic_cast<T*>(component.get()); found && component->IsAlive())
                return found;
        return nullptr;
    }
    template <class T>
    T* GetOrAdd() {
        T* found = Get<T>();
        return found ? found : Add<T>();
    }
    /// Searches this object first, then the children, depth first.
    template <class T>
    T* GetInChildren(bool includeInactive = false) const {
        if (!includeInactive && !IsActive()) return nullptr;
        if (T* found = Get<T>()) return found;
        for (Object* child : m_Children)
            if (T* found = child->GetInChildren<T>(includeInactive)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAllInChildren(bool includeInactive = false) const {
        std::vector<T*> found;
        CollectInChildren(found, includeInactive);
        return found;
    }
    /// Searches this object first, then its parents.
    template <class T>
    T* GetInParents() const {
        for (const Object* at = this; at; at = at->m_Parent)
            if (T* found = at->Get<T>()) return found;
        return nullptr;
    }
    /// Includes destroyed components until the frame ends. Loop by index: handlers may add others.
    const std::vector<std::unique_ptr<Component>>& Components() const { return m_Components; }

    /// Null outside canvases.
    RectTransform* Box() const { return m_Box.get(); }
    RectTransform* AddBox();

  private:
    friend class Lifecycle;
    friend class Scenes;
    friend class Transform;
    friend class TreeCopy;
    explicit Object(std::string_view name);
    ~Object() override;

    template <class T>
    void CollectInChildren(std::vector<T*>& found, bool includeInactive) const {
        if (!includeInactive && !IsActive()) return;
        for (const auto& component : m_Components)
            if (T* typed = dynamic_cast<T*>(component.get()); typed && component->IsAlive())
                found.push_back(typed);
        for (Object* child : m_Children) child->CollectInChildren(found, includeInactive);
    }

    std::vector<Object*>* Siblings() const;
    void Attach(Object* parent, Scene* scene);
    void Detach();
    void SetIsTemplate(bool isTemplate);

    std::string m_Name;
    Object* m_Parent = nullptr;
    std::vector<Object*> m_Children;
    std::vector<std::unique_ptr<Component>> m_Components;
    std::unique_ptr<RectTransform> m_Box;
    Scene* m_Scene = nullptr;
    int m_Layer = 0;
    bool m_On = true;
    bool m_Active = false;
    bool m_IsTemplate = false;
    bool m_Ending = false;  // being destroyed, handlers are running
};

/// Copies a tree: new components get the current values of registered fields, references within the
/// tree point into the copy, and assets are shared. Name, active flag and local pose are kept.
Object* Copy(const Object* source, Object* parent = nullptr);

/// Destroys at the end of the frame. Until then the object stays active, listed and referenced.
void Destroy(Object* object);
void Destroy(Component* component);
/// Destroys before the call returns. The memory is kept until the frame ends, so a handler may
/// continue after destroying its own object.
void DestroyNow(Object* object);
void DestroyNow(Component* component);

}  // namespace engine
