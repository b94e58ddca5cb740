#pragma once

#include <cstdint>

namespace MobaResDBMeta {
enum class MoneyType : int32_t;
}

/// The currencies' icons among the pictures that stand inside texts, the lines of
/// Assets/Res/UI/Atlas/Texts.spriteatlas from 0 on.
class MoneyTypeAtlasIndexCfg {
  public:
    /// 0 for a currency without an icon.
    static int GetMoneyTypeAtlasIndex(MobaResDBMeta::MoneyType moneyType);
};
