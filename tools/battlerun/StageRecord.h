#pragma once

#include <memory>
#include <string>

#include "battle/Fwd.h"

struct StageParams {
    int stage = 1;
    int seed = 1;
    /// The player's progress, as text (Growth.h); empty for a new player.
    std::string growth = {};
};

/// Makes the record that the client would, with a screen of 1080 x 1920. Null when the stage or the
/// progress is invalid. The tables must be loaded.
std::unique_ptr<BattleCreateParams> MakeStageRecord(const StageParams& stageParams);
