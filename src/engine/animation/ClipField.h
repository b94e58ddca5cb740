#pragma once

#include <string_view>

#include "engine/objects/Values.h"

namespace engine {

struct FieldInfo;

/// The value that a curve animates. "pos", "euler", "scale", "size" and "active" are the attributes
/// of a template's node; anything else is a registered field: "CanvasGroup.alpha". A suffix selects
/// one number of a vector or colour: ".x" to ".w", or ".r" to ".a". Without it, the curve drives
/// all of them.
class ClipField {
  public:
    enum class Kind { None, Position, Euler, Scale, Size, Active, Component };

    ClipField() = default;
    /// When there is no such field, logs an error and is of Kind::None.
    explicit(false) ClipField(std::string_view text);
    explicit(false) ClipField(const char* text) : ClipField(std::string_view(text)) {}
    static bool Parse(std::string_view text, ClipField& field);

    Kind GetKind() const { return m_Kind; }
    /// True when both are the same field, even if they select different numbers of it.
    bool IsSameValue(const ClipField& other) const {
        return m_Kind == other.m_Kind && m_Field == other.m_Field;
    }
    /// The range of numbers within the value that the curve drives.
    int First() const { return m_First; }
    int Count() const { return m_Count; }
    /// Null unless this is a field of a component.
    const ClassInfo* Class() const { return m_Class; }
    const FieldInfo* Field() const { return m_Field; }

    static const ValueType& FieldType();

  private:
    Kind m_Kind = Kind::None;
    int m_First = 0, m_Count = 0;
    const ClassInfo* m_Class = nullptr;
    const FieldInfo* m_Field = nullptr;
};

}  // namespace engine
