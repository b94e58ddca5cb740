#pragma once

#include <string_view>

#include "engine/objects/Values.h"

namespace engine {

struct FieldInfo;

/// What a curve moves. "pos", "euler", "scale", "size" and "active" are what they are on a node of
/// a template; everything else is a registered field: "CanvasGroup.alpha". An ending picks one
/// number of several: ".x" to ".w", or ".r" to ".a". Without it the curve drives all of them.
class ClipField {
  public:
    enum class Kind { None, Position, Euler, Scale, Size, Active, Component };

    ClipField() = default;
    /// None, with a word on the console, when there is no such field.
    explicit(false) ClipField(std::string_view text);
    explicit(false) ClipField(const char* text) : ClipField(std::string_view(text)) {}
    static bool Parse(std::string_view text, ClipField& field);

    Kind GetKind() const { return m_Kind; }
    /// Perhaps other numbers of it.
    bool IsSameValue(const ClipField& other) const {
        return m_Kind == other.m_Kind && m_Field == other.m_Field;
    }
    /// The numbers of the value that are moved.
    int First() const { return m_First; }
    int Count() const { return m_Count; }
    /// For a field of a component.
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
