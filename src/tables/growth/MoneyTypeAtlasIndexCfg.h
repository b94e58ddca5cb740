#pragma once

#include <cstdint>

namespace MobaResDBMeta {
enum class MoneyType : int32_t;
}

/// The index of each currency's icon among the icons that can be used inside texts: the line in
/// Assets/Res/UI/Atlas/Texts.spriteatlas, from 0.
class MoneyTypeAtlasIndexCfg {
  public:
    /// 0 for a currency without an icon.
    static int GetMoneyTypeAtlasIndex(MobaResDBMeta::MoneyType moneyType);
};
