#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/ClipField.h"
#include "engine/animation/Curve.h"
#include "engine/assets/Asset.h"

namespace engine {

class Fields;

/// Curves on the fields of a tree, and methods called on the way. A text file:
///
///     <clip length="0.5" wrap="loop">
///       <curve path="m_Panel" field="scale" keys="0:0.8 0.5:1"/>
///       <curve field="CanvasGroup.alpha" keys="0:0 0.5:1"/>
///       <event time="0.5" method="OnOpened"/>
///     </clip>
///
/// Without a length it ends with its last key or event. An event calls the method, which its class
/// has registered, of every component beside the one that plays the clip: once each time the clip
/// runs past it, and not when code jumps there. Once played, a clip keeps its curves.
class Clip : public Asset {
  public:
    static void Describe(Fields& f);

    struct Track {
        static void Describe(Fields& f);
        std::string path;  // from the object that plays the clip; empty: that object
        ClipField field;
        Curve curve;
    };
    struct Mark {
        static void Describe(Fields& f);
        float time = 0;
        std::string method;
        std::string text;  // for the method, which asks EventText() for it
    };
    std::string name;
    float length = 1;
    Wrap wrap = Wrap::Once;
    std::vector<Track> tracks;
    std::vector<Mark> events;

    /// The time of the last key or event.
    float LastMoment() const;

    /// That of the event which is being called.
    static const std::string& EventText();
    /// None when no clip has this name.
    static std::shared_ptr<Clip> Find(const std::vector<std::shared_ptr<Clip>>& clips,
                                      std::string_view name);

    /// How assets are read from files.
    static AssetPtr Read(const std::string& path, std::string bytes, std::string& error);
};

}  // namespace engine
