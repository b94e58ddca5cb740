#pragma once

#include <cstdint>
#include <new>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Values.h"

namespace engine {

/// The callbacks a class can override, one bit each.
enum class Hook : uint32_t {
    Created = 1 << 0,
    Enabled = 1 << 1,
    FirstFrame = 1 << 2,
    FixedStep = 1 << 3,
    Frame = 1 << 4,
    LateFrame = 1 << 5,
    Disabled = 1 << 6,
    Destroyed = 1 << 7,
    BecameVisible = 1 << 8,
    BecameInvisible = 1 << 9,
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

/// A type-erased pointer to a field or method. Thousands are registered, and this compiles much
/// faster than std::function.
class AnyMember {
  public:
    template <class Member>
    explicit AnyMember(Member member) {
        static_assert(sizeof(Member) <= sizeof(m_Bytes));
        new (m_Bytes) Member(member);
    }
    template <class Member>
    Member As() const {
        return *std::launder(reinterpret_cast<const Member*>(m_Bytes));
    }

  private:
    alignas(void*) unsigned char m_Bytes[2 * sizeof(void*)];
};

/// A field that templates can set, copies keep and clips can animate.
struct FieldInfo {
    std::string name;
    const ValueType* type;
    AnyMember member;
    void* (*find)(const AnyMember& member, void* owner);

    /// Returns the field's address in `owner`, which is a Component* or a record.
    void* AddressIn(void* owner) const { return find(member, owner); }
};

/// A method without arguments that templates and clips can call.
struct MethodInfo {
    std::string name;
    AnyMember member;
    void (*call)(const AnyMember& member, Component& target);

    void operator()(Component& target) const { call(member, target); }
};

/// Facts about a class, determined at compile time. Records only have `describe`.
struct ClassTraits {
    uint32_t hooks = 0;                            // the callbacks it overrides
    Component* (*make)() = nullptr;                // null for abstract classes
    bool (*includes)(const Component&) = nullptr;  // true for this and derived classes
    void (*describe)(Fields&) = nullptr;           // null: no fields, no methods
    bool needsBox = false;                         // its object gets a rectangle
};

/// Describes a component class, or a record used in its fields.
class ClassInfo : public ClassTraits {
  public:
    explicit ClassInfo(const ClassTraits& traits) : ClassTraits(traits) {}

    std::string name;
    /// Components whose class has a smaller order get their per-frame callbacks first; those with
    /// equal orders in the order in which they were enabled.
    int order = 0;
    std::vector<FieldInfo> fields;  // those of the base classes first
    std::vector<MethodInfo> methods;

    bool Has(Hook hook) const { return hooks & static_cast<uint32_t>(hook); }
    const FieldInfo* Field(std::string_view field) const;
    const MethodInfo* Method(std::string_view method) const;
};

/// Registers the fields and methods of a class. Passed to its `static void Describe(Fields& f)`:
///
///     static void Describe(Fields& f) {
///         f.Base<UIIWindow>();
///         f("m_fTime", &UIDemoTips::m_fTime);
///         f.Method("Close", &UIDemoTips::Close);   // callable by name: clip events, buttons
///         f.Order(100);
///     }
class Fields {
  public:
    explicit Fields(ClassInfo& info) : m_Info(info) {}

    template <class T>
    void Base();
    void Order(int order) { m_Info.order = order; }

    template <class Owner, class Value>
    void operator()(std::string_view name, Value Owner::*member) {
        Add(name, ValueTypeOf<Value>(), AnyMember(member),
            [](const AnyMember& field, void* owner) -> void* {
                return &(As<Owner>(owner)->*field.As<Value Owner::*>());
            });
    }
    template <class Owner, class Result>
    void Method(std::string_view name, Result (Owner::*method)()) {
        Add(name, AnyMember(method), [](const AnyMember& stored, Component& target) {
            (static_cast<Owner&>(target).*stored.As<Result (Owner::*)()>())();
        });
    }

  private:
    void Add(std::string_view name, const ValueType& type, AnyMember member,
             void* (*find)(const AnyMember&, void*));
    void Add(std::string_view name, AnyMember member, void (*call)(const AnyMember&, Component&));
    void AddBase(const ClassInfo& base);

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

/// The component classes that templates can use, by name. Each folder registers its own in its
/// Components.cpp, or Install.cpp in the engine; these are called explicitly at start.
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
    static void Add(const ClassInfo& info);
};

// --- details -------------------------------------------------------------------------------

template <class T>
consteval uint32_t HooksOf() {
    uint32_t hooks = 0;
    // `&T::Frame` has the type of a member of Component, unless T or one of its bases overrides it.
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
    ENGINE_HOOK(BecameVisible)
    ENGINE_HOOK(BecameInvisible)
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
constexpr ClassTraits TraitsOf() {
    ClassTraits traits;
    if constexpr (std::is_base_of_v<Component, T>) {
        traits.hooks = HooksOf<T>();
        traits.needsBox = requires {
            typename T::NeedsBox;
        };
        traits.includes = [](const Component& one) {
            return dynamic_cast<const T*>(&one) != nullptr;
        };
        if constexpr (std::is_default_constructible_v<T>)
            traits.make = []() -> Component* { return new T; };
    }
    if constexpr (Described<T>) traits.describe = &T::Describe;
    return traits;
}

ClassInfo& MakeClass(const ClassTraits& traits);

template <class T>
ClassInfo& ClassOf() {
    static ClassInfo& info = MakeClass(TraitsOf<T>());
    return info;
}

template <class T>
void Fields::Base() {
    AddBase(ClassOf<T>());
}

}  // namespace engine
