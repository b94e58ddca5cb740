#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/objects/Object.h"

/// Shows a template over a button, such as the finger of a lesson. Calling Show() while the
/// template is loading does not load it again; after a failure it does.
class UIOverlay {
  public:
    /// `name`: a template in Assets/Res/UI/Prefab.
    explicit UIOverlay(std::string_view name);
    ~UIOverlay() { Hide(); }
    UIOverlay(const UIOverlay&) = delete;
    UIOverlay& operator=(const UIOverlay&) = delete;

    void Show(engine::Object* parent);
    void Hide();
    /// True while it is shown or loading.
    bool IsRequested() const;

  private:
    struct State;

    const std::string m_Path;
    const std::shared_ptr<State> m_State;  // shared with the load callbacks
};
