#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/objects/Object.h"

/// A template that stands over a button as long as it is wanted there, such as the finger of a
/// lesson. Asking again while it is being loaded changes nothing, and one that could not be loaded
/// is tried again.
class UIOverlay {
  public:
    /// `name` is that of a template of the user interface.
    explicit UIOverlay(std::string_view name);
    ~UIOverlay() { Hide(); }
    UIOverlay(const UIOverlay&) = delete;
    UIOverlay& operator=(const UIOverlay&) = delete;

    void Show(engine::Object* parent);
    void Hide();
    /// It is there or on its way.
    bool IsWanted() const;

  private:
    struct State;

    const std::string m_Path;
    const std::shared_ptr<State> m_State;  // shared with whoever loads the template
};
