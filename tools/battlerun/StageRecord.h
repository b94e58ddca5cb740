#pragma once

#include <memory>

#include "battle/Names.h"

/// What somebody decides before he enters a stage.
struct StageChoice {
    int stage = 1;
    int seed = 1;
    /// The level of his Lamp Hook and his Oilcoat; 0 for none.
    int gear = 0;
};

/// The record that the client would make for him, with all twelve skills at their first level and a
/// screen of 1080 x 1920. None when there is no such stage. The tables must be loaded.
std::unique_ptr<BattleCreateParams> MakeStageRecord(const StageChoice& choice);
