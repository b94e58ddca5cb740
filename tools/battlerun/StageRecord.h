#pragma once

#include <memory>
#include <string>

#include "battle/Names.h"

/// What somebody decides before he enters a stage.
struct StageChoice {
    int stage = 1;
    int seed = 1;
    /// What he has raised until then, as text (Growth.h); empty for somebody new.
    std::string growth = {};
};

/// The record that the client would make for him, with a screen of 1080 x 1920. None when there is
/// no such stage or growth. The tables must be loaded.
std::unique_ptr<BattleCreateParams> MakeStageRecord(const StageChoice& choice);
