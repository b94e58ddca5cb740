#pragma once

#include "tables/GameDataMgr.h"

/// The row with these keys from GameDataMgr; null when there is none.
template <class Row, class... Keys>
const Row* RowOf(Keys... keys) {
    return GameDataMgr::Instance()->GetGameData<Row>(keys...);
}
