#pragma once

#include "tables/GameDataMgr.h"

/// The row of the game's tables with these keys; null when there is none.
template <class Row, class... Keys>
const Row* RowOf(Keys... keys) {
    return GameDataMgr::Instance()->GetGameData<Row>(keys...);
}
