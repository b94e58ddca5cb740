#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace MobaResDBMeta {
enum class ActivityQuestState : int32_t;
enum class MoneyType : int32_t;
enum class UIInterfaceSkipType : int32_t;
}  // namespace MobaResDBMeta

/// Short texts that several screens show.
class UILanguageUtils {
  public:
    /// By the player's language, for words that are not worth a key.
    static std::string_view Choose(std::string_view chinese, std::string_view english);

    static std::string_view GetActivityQuestState(MobaResDBMeta::ActivityQuestState state);
    /// Where things can be got, and where tasks lead.
    static std::string GetUISkipType(MobaResDBMeta::UIInterfaceSkipType skipType);
    /// The currency's icon and the price, for a rich text.
    static std::string GetMoneyTypePrice(MobaResDBMeta::MoneyType moneyType, int price);
};
