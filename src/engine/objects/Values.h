#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/maths/Colour.h"
#include "engine/maths/Rect.h"
#include "engine/maths/Rotation.h"
#include "engine/objects/Ref.h"
#include "engine_core/EnumNames.h"
#include "engine_core/Vector.h"

namespace pugi {
class xml_node;
}

namespace engine {

class Asset;
class ClassInfo;
class Component;
class Curve;
class Object;

/// The context for reading values from a template, and the one for copying them.
class TemplateReader;
class CopyMap;

/// How fields of one C++ type are read from templates, copied and animated. Lists and records use
/// the value types of their elements.
struct ValueType {
    const char* name;
    /// Parses an attribute's text; null for lists and records. Returns false when the text is not
    /// valid for this type; the load then fails.
    bool (*parse)(void* value, std::string_view text, TemplateReader& reader);
    /// Reads a child element (lists, records); null for types that are written as text.
    void (*read)(void* value, const pugi::xml_node& element, TemplateReader& reader);
    void (*copy)(void* to, const void* from, const CopyMap& map);
    /// The number of floats that a clip can animate (0: not animatable), and access to them.
    int channels;
    float (*get)(const void* value, int channel);
    void (*set)(void* value, int channel, float number);
};

template <class T>
const ValueType& ValueTypeOf();

}  // namespace engine

#include "engine/objects/ValueTypes.h"
