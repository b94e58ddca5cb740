#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Values.h"

namespace engine {

/// Which callbacks a class overrides; one bit each.
enum class Hook : uint32_t {
    Created = 1 << 0,
    Enabled = 1 << 1,
    FirstFrame = 1 << 2,
    FixedStep = 1 << 3,
    Frame = 1 << 4,
    LateFrame = 1 << 5,
    Disabled = 1 << 6,
    Destroyed = 1 << 7,
    Seen = 1 << 8,
    Unseen = 1 << 9,
    RectChanged = 1 << 10,
    Paint = 1 << 11,
    PointerEnter = 1 << 12,
    PointerExit = 1 << 13,
    PointerDown = 1 << 14,
    PointerUp = 1 << 15,
    PointerClick = 1 << 16,
    DragBegin = 1 << 17,
    Drag = 1 << 18,
    DragEnd = 1 << 19,
    Drop = 1 << 20,
    Scroll = 1 << 21,
    Select = 1 << 22,
    Deselect = 1 << 23,
    UpdateSelected = 1 << 24,
    Submit = 1 << 25,
};

/// A field that templates may set, copies take over and clips may animate.
struct FieldInfo {
    std::string name;
    const ValueType* type;
    std::function<void*(void* owner)> at;  // a Component*, or the record
};

/// What is known of a component class or of a record used in its fields.
class ClassInfo {
  public:
    std::string name;
    const ClassInfo* base = nullptr;
    std::unique_ptr<Component> (*make)() = nullptr;
    uint32_t hooks = 0;
    /// Classes with a smaller order get Frame and LateFrame earlier; equal ones in order of
    /// appearance.
    int order = 0;
    std::vector<FieldInfo> fields;  // those of the base classes first
    std::vector<std::pair<std::string, std::function<void(Component*)>>> methods;

    bool Has(Hook hook) const { return hooks & static_cast<uint32_t>(hook); }
    const FieldInfo* Field(std::string_view field) const;
    const std::function<void(Component*)>* Method(std::string_view method) const;
};

/// Handed to a class's `static void Describe(Fields& f)`:
///
///     static void Describe(Fields& f) {
///         f.Base<UIIWindow>();
///         f("m_fTime", &UIDemoTips::m_fTime);
///         f.Method("Close", &UIDemoTips::Close);   // callable by name: clip events, tween ends
///         f.Order(100);
///     }
class Fields {
  public:
    explicit Fields(ClassInfo& info) : m_Info(info) {}

    template <class Base>
    void Base();
    void Order(int order) { m_Info.order = order; }

    template <class Owner, class Value>
    void operator()(std::string_view name, Value Owner::*member) {
        m_Info.fields.push_back({std::string(name), &ValueTypeOf<Value>(), [member](void* owner) {
                                     return static_cast<void*>(&(As<Owner>(owner)->*member));
                                 }});
    }
    template <class Owner, class Result>
    void Method(std::string_view name, Result (Owner::*method)()) {
        m_Info.methods.emplace_back(
            name, [method](Component* target) { (static_cast<Owner*>(target)->*method)(); });
    }

  private:
    template <class Owner>
    static Owner* As(void* owner) {
        if constexpr (std::is_base_of_v<Component, Owner>)
            return static_cast<Owner*>(static_cast<Component*>(owner));
        else
            return static_cast<Owner*>(owner);
    }
    ClassInfo& m_Info;
};

template <class T>
concept Described = requires(Fields& f) {
    T::Describe(f);
};

template <class T>
constexpr uint32_t HooksOf();

/// The one description of a class, made when first asked for.
template <class T>
ClassInfo& ClassOf();

/// The classes that templates can name. Each package lists its own in one
/// `void RegisterComponents(Classes&)`, called explicitly at start.
class Classes {
  public:
    static Classes& Get();

    template <class T>
    void Add(std::string_view name) {
        ClassInfo& info = ClassOf<T>();
        info.name = name;
        Add(info);
    }
    const ClassInfo* Find(std::string_view name) const;

  private:
    void Add(const ClassInfo& info);
    std::unordered_map<std::string, const ClassInfo*> m_ByName;
};

// --- details -------------------------------------------------------------------------------

template <class T>
constexpr uint32_t HooksOf() {
    uint32_t hooks = 0;
    // `&T::Frame` has the type of a member of Component exactly when nobody below overrides it.
#define ENGINE_HOOK(name)                                                \
    if (!std::is_same_v<decltype(&T::name), decltype(&Component::name)>) \
        hooks |= static_cast<uint32_t>(Hook::name);
    ENGINE_HOOK(Created)
    ENGINE_HOOK(Enabled)
    ENGINE_HOOK(FirstFrame)
    ENGINE_HOOK(FixedStep)
    ENGINE_HOOK(Frame)
    ENGINE_HOOK(LateFrame)
    ENGINE_HOOK(Disabled)
    ENGINE_HOOK(Destroyed)
    ENGINE_HOOK(Seen)
    ENGINE_HOOK(Unseen)
    ENGINE_HOOK(RectChanged)
    ENGINE_HOOK(Paint)
    ENGINE_HOOK(PointerEnter)
    ENGINE_HOOK(PointerExit)
    ENGINE_HOOK(PointerDown)
    ENGINE_HOOK(PointerUp)
    ENGINE_HOOK(PointerClick)
    ENGINE_HOOK(DragBegin)
    ENGINE_HOOK(Drag)
    ENGINE_HOOK(DragEnd)
    ENGINE_HOOK(Drop)
    ENGINE_HOOK(Scroll)
    ENGINE_HOOK(Select)
    ENGINE_HOOK(Deselect)
    ENGINE_HOOK(UpdateSelected)
    ENGINE_HOOK(Submit)
#undef ENGINE_HOOK
    return hooks;
}

template <class T>
ClassInfo& ClassOf() {
    static ClassInfo* const info = [] {
        auto* made = new ClassInfo;  // lives as long as the process
        if constexpr (std::is_base_of_v<Component, T>) {
            made->hooks = HooksOf<T>();
            if constexpr (std::is_default_constructible_v<T>)
                made->make = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
        }
        if constexpr (Described<T>) {
            Fields fields(*made);
            T::Describe(fields);
        }
        return made;
    }();
    return *info;
}

template <class T>
void Fields::Base() {
    const ClassInfo& base = ClassOf<T>();
    m_Info.base = &base;
    m_Info.fields.insert(m_Info.fields.begin(), base.fields.begin(), base.fields.end());
    m_Info.methods.insert(m_Info.methods.begin(), base.methods.begin(), base.methods.end());
    if (m_Info.order == 0) m_Info.order = base.order;
}

}  // namespace engine
