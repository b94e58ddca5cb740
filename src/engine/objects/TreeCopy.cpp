/*
 * Duplicates an object with its components and everything below it. MakeObject() builds the tree
 * from the top down and records each original with its copy in a map, which CopyFields() then uses
 * to translate references. Only when all fields are filled is the copy attached to its parent or
 * the newest scene and passed to Lifecycle::Refresh().
 */
#include "engine/canvas/RectTransform.h"
#include "engine/objects/CopyMap.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/Object.h"
#include "engine/objects/Scenes.h"

namespace engine {

/// Copies in two steps, as a field may refer to anything in the tree: first all objects and
/// components, then the field values.
class TreeCopy {
  public:
    static Object* Make(const Object& source, Object* parent) {
        TreeCopy copy;
        Object* made = copy.MakeObject(source, nullptr);
        for (const auto& [from, to] : copy.m_Components)
            CopyFields(from->Class(), to, from, copy.m_Map);
        made->Attach(parent, Scenes::Newest());
        Lifecycle::Refresh(*made);
        return made;
    }

  private:
    Object* MakeObject(const Object& source, Object* parent) {
        auto* made = new Object(source.m_Name);
        m_Map.Add(&source, made);
        // Set before the box is made, because ParentRectChanged() needs the parent.
        made->m_Parent = parent;
        made->m_Layer = source.m_Layer;
        made->m_On = source.m_On;
        // Written directly, as the world matrix of a new object starts out stale.
        // SetLocalPosition() would also shift the anchored position of a box.
        made->m_LocalPosition = source.m_LocalPosition;
        made->m_LocalRotation = source.m_LocalRotation;
        made->m_LocalScale = source.m_LocalScale;
        if (source.m_Box) MakeBox(*source.m_Box, *made);
        // Components that have died but are still listed are left out, and so are missing from the
        // map.
        for (const auto& component : source.m_Components)
            if (component->IsAlive()) MakeComponent(*component, *made);
        made->m_Children.reserve(source.m_Children.size());
        for (const Object* child : source.m_Children)
            made->m_Children.push_back(MakeObject(*child, made));
        return made;
    }

    void MakeComponent(const Component& source, Object& owner) {
        Component& made = *owner.m_Components.emplace_back(source.Class().make());
        made.m_Owner = &owner;
        made.m_Class = &source.Class();
        made.m_On = source.m_On;
        m_Map.Add(&source, &made);
        // The components are allocated separately, so these pointers stay valid while the vectors
        // grow.
        m_Components.emplace_back(&source, &made);
    }

    static void MakeBox(const RectTransform& source, Object& owner) {
        owner.m_Box = std::make_unique<RectTransform>(owner);
        RectTransform& made = *owner.m_Box;
        made.m_AnchorMin = source.m_AnchorMin;
        made.m_AnchorMax = source.m_AnchorMax;
        made.m_Pivot = source.m_Pivot;
        made.m_SizeDelta = source.m_SizeDelta;
        made.m_AnchoredPosition = source.m_AnchoredPosition;
        made.ParentRectChanged();  // the parent's rectangle is already set
    }

    CopyMap m_Map;
    std::vector<std::pair<const Component*, Component*>> m_Components;
};

Object* Copy(const Object* source, Object* parent) {
    return source ? TreeCopy::Make(*source, parent) : nullptr;
}

}  // namespace engine
