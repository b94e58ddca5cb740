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

/// Something in a scene or in a template: a name, a pose, components and children.
/// Owned by the engine; make one with Create or Copy, end it with Destroy, keep it in a Ref.
class Object final : public Referable, public Transform {
  public:
    /// A new object takes its parent's layer; without a parent it belongs to the newest loaded
    /// scene.
    static Object* Create(std::string_view name, Object* parent = nullptr);
    /// The root of a new template. What is made or put below a template belongs to it.
    static Object* CreateTemplate(std::string_view name);
    /// The first active one of that name in all scenes.
    static Object* FindActive(std::string_view name);

    const std::string& Name() const { return m_Name; }
    void SetName(std::string_view name) { m_Name = name; }
    int Layer() const { return m_Layer; }
    void SetLayer(int layer) { m_Layer = layer; }
    void SetLayerOfAll(int layer);  // children too

    bool IsOn() const { return m_On; }          // its own flag
    bool IsActive() const { return m_Active; }  // its own and those of all above it
    void SetActive(bool on);

    /// Survives the unloading of its scene.
    void KeepForever();
    Scene* GetScene() const;
    /// Templates stand outside scenes: searchable and changeable, never called back.
    bool IsTemplate() const { return m_IsTemplate; }

    // --- the tree ---
    Object* Parent() const { return m_Parent; }
    void SetParent(Object* parent, bool keepWorldPose = true);
    Object* Root();
    bool IsBelow(const Object* ancestor) const;  // or that one itself
    const std::vector<Object*>& Children() const { return m_Children; }
    int ChildCount() const { return static_cast<int>(m_Children.size()); }
    Object* Child(int index) const;              // none when out of range
    Object* Child(std::string_view name) const;  // direct children only
    /// "a/bt (1)/c": exact names, inactive ones included; none when missing.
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
    /// Self first, depth first.
    template <class T>
    T* GetBelow(bool alsoInactive = false) const {
        if (!alsoInactive && !IsActive()) return nullptr;
        if (T* found = Get<T>()) return found;
        for (Object* child : m_Children)
            if (T* found = child->GetBelow<T>(alsoInactive)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> AllBelow(bool alsoInactive = false) const {
        std::vector<T*> found;
        CollectBelow(found, alsoInactive);
        return found;
    }
    /// Self first, then upwards.
    template <class T>
    T* GetAbove() const {
        for (const Object* at = this; at; at = at->m_Parent)
            if (T* found = at->Get<T>()) return found;
        return nullptr;
    }
    /// Destroyed ones stay listed until the frame ends. Handlers may add some: loop by index.
    const std::vector<std::unique_ptr<Component>>& Components() const { return m_Components; }

    /// None outside canvases.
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
    void CollectBelow(std::vector<T*>& found, bool alsoInactive) const {
        if (!alsoInactive && !IsActive()) return;
        for (const auto& component : m_Components)
            if (T* one = dynamic_cast<T*>(component.get()); one && component->IsAlive())
                found.push_back(one);
        for (Object* child : m_Children) child->CollectBelow(found, alsoInactive);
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
    bool m_Ending = false;  // is being destroyed; its handlers run
};

/// A copy of a tree: new components with the current values of registered fields, references
/// into the tree pointing into the copy, assets shared. It keeps the template's name, active
/// flag and local pose.
Object* Copy(const Object* source, Object* parent = nullptr);

/// At the end of the frame; until then the object stays active, listed and referenced.
void Destroy(Object* object);
void Destroy(Component* component);
/// Before the call returns. The memory stays until the frame ends, so a handler may go on
/// after destroying its own object.
void DestroyNow(Object* object);
void DestroyNow(Component* component);

}  // namespace engine
