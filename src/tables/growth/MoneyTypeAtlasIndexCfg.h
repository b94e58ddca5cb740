#pragma once

#include <cstdint>

namespace MobaResDBMeta {
enum class MoneyType : int32_t;
}

/// The currencies' icons among the pictures that stand inside texts.
class MoneyTypeAtlasIndexCfg {
  public:
    /// 0 for a currency without an icon.
    static int GetMoneyTypeAtlasIndex(MobaResDBMeta::MoneyType moneyType);
};
