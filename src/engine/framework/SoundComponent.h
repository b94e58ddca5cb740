#pragma once

#include <map>
#include <string>

#include "engine/framework/FrameworkComponent.h"

namespace engine {

struct SoundGroup {
    bool mute = false;
    float volume = 1;
};

/// The player's sound settings by group: "Music", "Sound", "UISound". They are without effect, as
/// sound events have no group.
class SoundComponent : public FrameworkComponent {
  public:
    SoundGroup& Group(const std::string& name) { return m_Groups[name]; }

  private:
    std::map<std::string, SoundGroup> m_Groups;
};

}  // namespace engine
