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

/// Animates fields of a tree with curves, and calls methods at given times. A text file:
///
///     <clip length="0.5" wrap="loop">
///       <curve path="m_Panel" field="scale" keys="0:0.8 0.5:1"/>
///       <curve field="CanvasGroup.alpha" keys="0:0 0.5:1"/>
///       <event time="0.5" method="OnOpened"/>
///     </clip>
///
/// Without a length, the clip ends with its last key or event. An event calls the registered method
/// of this name on all components of the object that plays the clip. It is called each time
/// playback passes it, but not when code jumps to it. Do not change the curves of a clip once it
/// has been played.
class Clip : public Asset {
  public:
    static void Describe(Fields& f);

    struct Track {
        static void Describe(Fields& f);
        std::string path;  // relative to the object that plays the clip; empty: itself
        ClipField field;
        Curve curve;
    };
    struct TimedEvent {
        static void Describe(Fields& f);
        float time = 0;
        std::string method;
        std::string text;  // for the method, see EventText()
    };
    std::string name;
    float length = 1;
    Wrap wrap = Wrap::Once;
    std::vector<Track> tracks;
    std::vector<TimedEvent> events;

    /// The time of the last key or event.
    float EndTime() const;

    /// The text of the event that is being called.
    static const std::string& EventText();
    /// Null when no clip has this name.
    static std::shared_ptr<Clip> Find(const std::vector<std::shared_ptr<Clip>>& clips,
                                      std::string_view name);

    /// The asset reader for clip files.
    static AssetPtr Read(const std::string& path, std::string bytes, std::string& error);
};

}  // namespace engine
