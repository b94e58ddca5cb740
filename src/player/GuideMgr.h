#pragma once

#include <array>
#include <cstddef>
#include <cstdint>

#include "foundation/Singleton.h"

/// What the lobby teaches, in this order.
enum class GuideStepType : int32_t {
    SKILL = 0,     // upgrading a skill
    UPEQUUP = 1,   // upgrading equipment
    EQUIPGEM = 2,  // setting a gem
    SHOP = 3,
    OVER = 4  // all done
};

/// Knows what a player was taught already. That stands on the device, in his UIUserConfig.
class GuideMgr : public Singleton<GuideMgr> {
  public:
    /// After each login, once UIUserConfig has opened the player's file.
    void OnInit();

    /// The first one that isn't done.
    GuideStepType GetCurGuideStep() const;
    void Over(GuideStepType step);

  private:
    std::array<bool, static_cast<std::size_t>(GuideStepType::OVER)> m_GuideStepFinStates{};
};
