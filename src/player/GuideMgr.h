#pragma once

#include <array>
#include <cstddef>
#include <cstdint>

#include "foundation/Singleton.h"

/// The lobby's tutorial steps, in order.
enum class GuideStepType : int32_t {
    SKILL = 0,     // upgrading a skill
    UPEQUUP = 1,   // upgrading equipment
    EQUIPGEM = 2,  // setting a gem
    SHOP = 3,
    OVER = 4  // all steps are done
};

/// Tracks which tutorial steps the player has finished. They are stored in UIUserConfig.
class GuideMgr : public Singleton<GuideMgr> {
  public:
    /// Called after each login, once UIUserConfig has opened the player's file.
    void OnInit();

    /// The first unfinished step.
    GuideStepType GetCurGuideStep() const;
    void Over(GuideStepType step);

  private:
    std::array<bool, static_cast<std::size_t>(GuideStepType::OVER)> m_GuideStepFinStates{};
};
