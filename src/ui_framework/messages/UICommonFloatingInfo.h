#pragma once

#include "battle/Fwd.h"
#include "engine_core/Vector.h"

enum class UICommonFloatingType : int32_t {
    BattleGold = 0,
    BattleShopProp = 1,
    BattleShopSkill = 2
};

/// Something that flies from where it dropped to where it is kept.
struct UCommonFloatingInfo {
    engine::Vec3 startPos, endPos;  // world positions on the windows' canvas
    int count = 0;
    UICommonFloatingType itemType = UICommonFloatingType::BattleGold;
    const BattleShopDescExport* shopDescExport = nullptr;
    int idx = 0;
};
