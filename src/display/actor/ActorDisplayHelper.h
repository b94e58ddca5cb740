#pragma once

#include <array>
#include <vector>

#include "display/Fwd.h"
#include "engine/maths/Colour.h"
#include "engine/objects/Component.h"

enum class TeamColorType : int32_t {
    WHITE = 0,
    RED = 1,
    BLUE = 2,
    PURPLE = 3,
    GREEN = 4,
    PINK = 5,
    YELLOW = 6,
    COLOR_MAX = 7
};

/// The blue colours of a figure in one scene.
struct ActorDisplayAvgColor {
    static void Describe(engine::Fields& f);
    int SceneID = 0;
    engine::Colour BlueIdentityColor{75 / 255.f, 139 / 255.f, 185 / 255.f, 1};
    engine::Colour BlueAvgColor{178 / 255.f, 204 / 255.f, 1, 1};
};

/// The team colours of a figure. Only figures that show their team have one.
class ActorDisplayHelper : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    /// Assigns colours to all teams. The player's own team is always blue.
    static void CreateIdentityColorMap();
    static TeamColorType GetIndentityColor(BattleTeamType teamType);
    void CreateAvgIdentifyColor(int SceneID);

    engine::Colour RedIdentityColor{1, 0, 0, 1};
    engine::Colour PurpleIndentityColor{1, 0, 1, 1};
    engine::Colour BlueIdentityColor{75 / 255.f, 139 / 255.f, 185 / 255.f, 1};
    engine::Colour GreenIdentityColor{93 / 255.f, 63 / 255.f, 192 / 255.f, 1};
    engine::Colour YellowIdentityColor{173 / 255.f, 76 / 255.f, 18 / 255.f, 1};
    engine::Colour PinkIdentityColor{173 / 255.f, 91 / 255.f, 151 / 255.f, 1};
    engine::Colour BlueAvgDefaultColor{178 / 255.f, 204 / 255.f, 1, 1};
    std::vector<ActorDisplayAvgColor> avgColors;

  private:
    static inline std::array<TeamColorType, 7> teamTypeColorMap{};  // by BattleTeamType
};
