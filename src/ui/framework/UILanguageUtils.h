#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace MobaResDBMeta {
enum class ActivityQuestState : int32_t;
enum class MoneyType : int32_t;
enum class UIInterfaceSkipType : int32_t;
}  // namespace MobaResDBMeta

/// Short texts that several lobby screens show.
class UILanguageUtils {
  public:
    static std::string GetActivityQuestState(MobaResDBMeta::ActivityQuestState state);
    static std::string GetUISkipType(MobaResDBMeta::UIInterfaceSkipType skipType);
    /// The currency's icon and the price, for a rich text.
    static std::string GetMoneyTypePrice(MobaResDBMeta::MoneyType moneyType, int price);
};
