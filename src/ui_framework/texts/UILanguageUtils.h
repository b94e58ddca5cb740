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
    /// Picks the text in the player's language, for short texts without a language key.
    static std::string_view Choose(std::string_view chinese, std::string_view english);

    static std::string_view GetActivityQuestState(MobaResDBMeta::ActivityQuestState state);
    /// Names a place where items come from, or where a task leads.
    static std::string GetUISkipType(MobaResDBMeta::UIInterfaceSkipType skipType);
    /// The currency's icon and the price, as rich text.
    static std::string GetMoneyTypePrice(MobaResDBMeta::MoneyType moneyType, int price);
};
