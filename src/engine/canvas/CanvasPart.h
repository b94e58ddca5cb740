#pragma once

#include <type_traits>

#include "engine/objects/Component.h"

namespace engine {

class AspectFitter;
class Canvas;
class CanvasGroup;
class CanvasScaler;
class ContentSizeFitter;
class Graphic;
class InputRaycaster;
class LayoutElement;
class LayoutGroup;
class Mask;

/// The enabled components of an object that affect how its canvas is laid out, drawn and hit.
/// Cached here, so that they need not be searched every frame.
struct CanvasParts {
    Canvas* canvas = nullptr;
    CanvasScaler* scaler = nullptr;
    InputRaycaster* raycaster = nullptr;
    CanvasGroup* group = nullptr;
    Mask* mask = nullptr;
    Graphic* graphic = nullptr;  // the first one, see Graphic::NextOnObject()
    LayoutGroup* layout = nullptr;
    LayoutElement* element = nullptr;
    ContentSizeFitter* sizeFitter = nullptr;
    AspectFitter* aspectFitter = nullptr;
    bool awaitsLayout = false;
};

/// Returns the parts of the component's owner.
CanvasParts& PartsOf(const Component& component);

/// Base class of components that are listed in CanvasParts while they are enabled.
template <auto Place, class Base = Component>
class CanvasPart : public Base {
  public:
    using NeedsBox = void;
    void Enabled() override {
        using Part = std::remove_reference_t<decltype(*(CanvasParts{}.*Place))>;
        PartsOf(*this).*Place = static_cast<Part*>(this);
        Base::Enabled();
    }
    void Disabled() override {
        if (PartsOf(*this).*Place == this) PartsOf(*this).*Place = nullptr;
        Base::Disabled();
    }
};

}  // namespace engine
