#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/assets/Asset.h"

namespace engine {

class Object;

/// Curves on the fields of a tree, and methods called on the way. A text file:
///
///     <clip length="0.5" wrap="Once">
///       <curve path="m_Panel" field="scale.x" keys="0:0.8 0.5:1"/>
///       <curve path="" field="CanvasGroup.alpha" keys="0:0 0.5:1"/>
///       <event time="0.5" method="OnOpened"/>
///     </clip>
///
/// Fields of the object itself: pos, euler, scale (.x .y .z), anchored (.x .y), size (.x .y),
/// active; any registered field as Class.field.
class Clip : public Asset {
  public:
    struct Track {
        std::string path, field;
        Curve curve;
    };
    struct Mark {
        float time;
        std::string method;
    };
    std::string name;
    float length = 1;
    Wrap wrap = Wrap::Once;
    std::vector<Track> tracks;
    std::vector<Mark> events;
};

}  // namespace engine
