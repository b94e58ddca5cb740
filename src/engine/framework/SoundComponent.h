#pragma once

#include <map>
#include <string>

#include "engine/framework/FrameworkComponent.h"

namespace engine {

struct SoundGroup {
    bool mute = false;
    float volume = 1;
};

/// What the player wants to hear, by group: "Music", "Sound", "UISound". Sound events do not
/// belong to groups.
class SoundComponent : public FrameworkComponent {
  public:
    SoundGroup& Group(const std::string& name) { return m_Groups[name]; }

  private:
    std::map<std::string, SoundGroup> m_Groups;
};

}  // namespace engine
