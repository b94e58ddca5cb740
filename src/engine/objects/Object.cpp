/*
 * Keeps the tree of objects consistent while objects are created, moved, switched and destroyed.
 * An object is listed either by its parent or, as a root, by its scene; the root of a template is
 * in neither list. Attach() and Detach() maintain these links but leave the active state alone, so
 * operations that can change it call Lifecycle::Refresh() once the links are complete. Destruction
 * is handed to Lifecycle, either at once or for the end of the frame.
 */
#include "engine/objects/Object.h"

#include <algorithm>

#include "engine/canvas/RectTransform.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/Scenes.h"
#include "engine_core/Console.h"

namespace engine {
namespace {

// Depth first, with an object before its children. Everything below an inactive object is skipped.
Object* FindActiveBelow(const std::vector<Object*>& objects, std::string_view name) {
    for (Object* object : objects) {
        if (!object->IsActive()) continue;
        if (object->Name() == name) return object;
        if (Object* found = FindActiveBelow(object->Children(), name)) return found;
    }
    return nullptr;
}

}  // namespace

Object::Object(std::string_view name) : m_Name(name) {}

Object::~Object() {
    // Children do not remove themselves from this list, so the loop is stable. The root of a
    // deleted tree must already be detached, which Lifecycle::End() sees to.
    for (Object* child : m_Children) delete child;
}

Object* Object::Create(std::string_view name, Object* parent) {
    auto* object = new Object(name);
    if (parent) object->m_Layer = parent->m_Layer;
    object->Attach(parent, Scenes::Newest());
    // Must follow Attach(), as the active state depends on the parent and on whether the object
    // has become part of a template.
    Lifecycle::Refresh(*object);
    return object;
}

Object* Object::CreateTemplate(std::string_view name) {
    auto* object = new Object(name);
    object->m_IsTemplate = true;
    return object;
}

Object* Object::FindActive(std::string_view name) {
    if (Object* found = FindActiveBelow(Scenes::StartUpScene()->Roots(), name)) return found;
    for (const Scene* scene : Scenes::Loaded())
        if (Object* found = FindActiveBelow(scene->Roots(), name)) return found;
    return nullptr;
}

void Object::SetLayerRecursively(int layer) {
    m_Layer = layer;
    for (Object* child : m_Children) child->SetLayerRecursively(layer);
}

void Object::SetActive(bool on) {
    if (m_On == on) return;
    m_On = on;
    // Below an inactive parent this calls nothing; the new flag counts once the parent becomes
    // active.
    Lifecycle::Refresh(*this);
}

void Object::KeepAcrossScenes() {
    Object* root = Root();
    if (root->m_IsTemplate || root->m_Scene == Scenes::StartUpScene()) return;
    root->Detach();
    // No Refresh() is needed: the root has no parent before or after the move, so its active state
    // stays the same.
    root->Attach(nullptr, Scenes::StartUpScene());
}

Scene* Object::GetScene() const {
    const Object* root = this;
    while (root->m_Parent) root = root->m_Parent;
    // Only roots store their scene. The result is null inside a template.
    return root->m_Scene;
}

std::vector<Object*>* Object::Siblings() const {
    if (m_Parent) return &m_Parent->m_Children;
    return m_Scene ? &m_Scene->m_Roots : nullptr;
}

// The object must not be in any list yet. Without a parent and a scene it becomes the root of a
// template, as happens when a part of a template is moved out with SetParent(nullptr).
void Object::Attach(Object* parent, Scene* scene) {
    m_Parent = parent;
    m_Scene = parent ? nullptr : scene;
    if (auto* siblings = Siblings()) siblings->push_back(this);
    SetIsTemplate(parent ? parent->m_IsTemplate : !scene);
    PoseChanged();
    if (m_Box) m_Box->ParentRectChanged();
}

// The links are cleared last, because Siblings() needs them to find the list.
void Object::Detach() {
    if (m_Box) m_Box->SetParentLayoutDirty();
    if (auto* siblings = Siblings()) std::erase(*siblings, this);
    m_Parent = nullptr;
    m_Scene = nullptr;
}

void Object::SetIsTemplate(bool isTemplate) {
    // Stopping here relies on a tree having the same flag throughout.
    if (m_IsTemplate == isTemplate) return;
    m_IsTemplate = isTemplate;
    for (Object* child : m_Children) child->SetIsTemplate(isTemplate);
}

void Object::SetParent(Object* parent, bool keepWorldPose) {
    if (parent == m_Parent || !IsAlive()) return;
    // IsDescendantOf() is also true for the object itself, so this refuses both cycles and
    // self-parenting.
    if (parent && (!parent->IsAlive() || parent->IsDescendantOf(this))) {
        Console::Error("\"{0}\" cannot be put below \"{1}\"", m_Name, parent->m_Name);
        return;
    }
    // Pose and scene have to be read before Detach(), which cuts the links they are derived from.
    const Matrix world = LocalToWorld();
    const Rotation rotation = WorldRotation();
    Scene* scene = GetScene();
    Detach();
    Attach(parent, scene);
    if (keepWorldPose) SetWorldPose(world, rotation);
    Lifecycle::Refresh(*this);
}

Object* Object::Root() {
    Object* root = this;
    while (root->m_Parent) root = root->m_Parent;
    return root;
}

bool Object::IsDescendantOf(const Object* ancestor) const {
    const Object* at = this;
    while (at && at != ancestor) at = at->m_Parent;
    return at != nullptr;
}

Object* Object::Child(int index) const {
    return index >= 0 && index < ChildCount() ? m_Children[static_cast<size_t>(index)] : nullptr;
}

Object* Object::Child(std::string_view name) const {
    for (Object* child : m_Children)
        if (child->m_Name == name) return child;
    return nullptr;
}

// Takes one name per call: "a/b" looks for the child "a", then for "b" below it. Only the first
// child with a matching name is followed, even if a later one of the same name has the rest of the
// path.
Object* Object::Find(std::string_view path) const {
    if (path.empty()) return const_cast<Object*>(this);
    const size_t end = path.find('/');
    Object* child = Child(path.substr(0, end));
    return child && end != path.npos ? child->Find(path.substr(end + 1)) : child;
}

int Object::SiblingIndex() const {
    const auto* siblings = Siblings();
    if (!siblings) return 0;
    return static_cast<int>(std::ranges::find(*siblings, this) - siblings->begin());
}

void Object::SetSiblingIndex(int index) {
    auto* siblings = Siblings();
    if (!siblings) return;
    // The index counts without the object itself: in A, B, C, moving A to 1 gives B, A, C. Values
    // out of range are clamped to the ends.
    std::erase(*siblings, this);
    const int last = static_cast<int>(siblings->size());
    siblings->insert(siblings->begin() + std::clamp(index, 0, last), this);
    if (m_Box) m_Box->SetParentLayoutDirty();
}

void Object::SetAsLastSibling() {
    SetSiblingIndex(std::numeric_limits<int>::max());
}

Component* Object::Add(const ClassInfo& type) {
    if (type.needsBox) AddBox();
    m_Components.emplace_back(type.make());
    Component& component = *m_Components.back();
    // Owner and class are set before Begin(), which reads both and may run callbacks. The
    // reference stays valid if these add more components, as only the pointers in the list move.
    component.m_Owner = this;
    component.m_Class = &type;
    Lifecycle::Begin(component);
    return &component;
}

RectTransform* Object::AddBox() {
    if (m_Box) return m_Box.get();
    m_Box = std::make_unique<RectTransform>(*this);
    m_Box->ParentRectChanged();
    return m_Box.get();
}

void Destroy(Object* object) {
    // Asking twice has no further effect, since End() returns early for what is already dead.
    if (object) Lifecycle::EndLater(*object);
}

void Destroy(Component* component) {
    if (component) Lifecycle::EndLater(*component);
}

void DestroyNow(Object* object) {
    if (object) Lifecycle::End(*object);
}

void DestroyNow(Component* component) {
    if (component) Lifecycle::End(*component);
}

}  // namespace engine
