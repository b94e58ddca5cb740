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

/// Where a template is being read, and how a copy finds what its references mean.
class TemplateReader;
class CopyMap;

/// How one kind of field is read from a template, copied and animated. There is one for each
/// C++ type that occurs in fields; lists and records are built from those of their elements.
struct ValueType {
    const char* name;
    /// From an attribute's text. False when the text does not fit: the load fails there.
    bool (*parse)(void* value, std::string_view text, TemplateReader& reader);
    /// From child elements (lists, records, curves); none for plain values.
    void (*read)(void* value, const pugi::xml_node& element, TemplateReader& reader);
    void (*copy)(void* to, const void* from, const CopyMap& map);
    /// The number of floats a clip may drive (0: not animatable) and access to them.
    int channels;
    float (*get)(const void* value, int channel);
    void (*set)(void* value, int channel, float number);
};

template <class T>
const ValueType& ValueTypeOf();

}  // namespace engine

#include "engine/objects/ValueTypes.h"
