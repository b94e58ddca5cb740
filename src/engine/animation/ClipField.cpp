/*
 * Parses the text that names what a curve drives into a kind, a field and a range of numbers.
 * Parse() takes the first word as an attribute of a node, or otherwise as a class whose field is
 * the second word; what is left must select one number. The constructor and FieldType() both rely
 * on it, but only the constructor logs a failure itself.
 */
#include "engine/animation/ClipField.h"

#include "engine/objects/Classes.h"
#include "engine_core/Console.h"

namespace engine {
namespace {

struct NodeField {
    std::string_view name;
    ClipField::Kind kind;
    int count;
};

constexpr NodeField kNodeFields[] = {
    {"pos", ClipField::Kind::Position, 3},  {"euler", ClipField::Kind::Euler, 3},
    {"scale", ClipField::Kind::Scale, 3},   {"size", ClipField::Kind::Size, 2},
    {"active", ClipField::Kind::Active, 1},
};

/// Returns the text before the first dot, and removes both from `text`.
std::string_view ReadWord(std::string_view& text) {
    const size_t dot = text.find('.');
    const std::string_view word = text.substr(0, dot);
    // Without a dot, the whole text is the word and nothing remains.
    text.remove_prefix(dot == text.npos ? text.size() : dot + 1);
    return word;
}

}  // namespace

ClipField::ClipField(std::string_view text) {
    if (!Parse(text, *this)) Console::Error("no clip can animate \"{0}\"", text);
}

bool ClipField::Parse(std::string_view text, ClipField& field) {
    // Built separately, so that a failure leaves the caller's field as it was.
    ClipField parsed;
    const std::string_view first = ReadWord(text);
    for (const auto& [name, kind, count] : kNodeFields) {
        if (name != first) continue;
        parsed.m_Kind = kind;
        parsed.m_Count = count;
    }
    if (parsed.m_Kind == Kind::None) {
        parsed.m_Class = Classes::Get().Find(first);
        parsed.m_Field = parsed.m_Class ? parsed.m_Class->Field(ReadWord(text)) : nullptr;
        if (!parsed.m_Field) return false;
        parsed.m_Kind = Kind::Component;
        parsed.m_Count = parsed.m_Field->type->channels;
    }
    if (!text.empty()) {
        constexpr std::string_view kCoordinates = "xyzw", kColours = "rgba";
        size_t channel = kCoordinates.find(text);
        if (channel == text.npos) channel = kColours.find(text);
        // The size check refuses "xy", which the search finds too. "pos.y" gives number 1, while
        // "pos.w" fails, as 3 is not below the count of 3.
        if (text.size() != 1 || channel >= static_cast<size_t>(parsed.m_Count)) return false;
        parsed.m_First = static_cast<int>(channel);
        parsed.m_Count = 1;
    }
    // The type of a component's field may have no channels, and then there is nothing to drive.
    if (parsed.m_Count == 0) return false;
    field = parsed;
    return true;
}

const ValueType& ClipField::FieldType() {
    static const ValueType type{"field that clips can animate",
                                [](void* value, std::string_view text, TemplateReader&) {
                                    return Parse(text, *static_cast<ClipField*>(value));
                                },
                                nullptr,
                                &values::CopyValue<ClipField>,
                                0,
                                nullptr,
                                nullptr};
    return type;
}

}  // namespace engine
