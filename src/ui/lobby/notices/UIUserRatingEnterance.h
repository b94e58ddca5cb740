#pragma once

// Ready for use: nothing in the game needs it yet.

#include <optional>

#include "engine/canvas/Text.h"
#include "engine_core/Event.h"
#include "session/AppSettings.h"
#include "ui_framework/UIIWindow.h"

/// Asks the player to rate the game. The account stores when that was last done.
class UIUserRatingEnterance : public UIIWindow {
  public:
    /// What the player has just enjoyed.
    enum class CheckFlagType : int32_t {
        NONE,
        SEVEN_DAY_LOGIN_CHEST,
        WEEK_MONTH_CARD,
        GET_ACHIEVEMENT,
        GET_PASSCARD,
        MAX
    };
    struct UserRatingConfig {
        int nextTimeCD = 7 * 86400, othersTimeCD = 30 * 86400;  // seconds
    };

    /// Only the latest flag is kept.
    static void SetCheckFlag(CheckFlagType type, bool on);
    static bool GetCheckFlag(CheckFlagType type);
    /// MAX when none is set.
    static CheckFlagType GetCheckTriggerFlagType();
    /// Clears the flag without asking the player: no server offers a page for ratings.
    static void CheckAdviceBoxByCheckFlag();
    static void Clean() { AppSettings::m_UserRating_CheckFlag = 0; }
    /// True when the last question was too recent, or when no server says how often to ask.
    static bool IsUserRatingCD(const std::optional<UserRatingConfig>& config);

    void Bind(UIBinder& ui) override;
    void OnShow() override;

    engine::Callback<void()> m_OnClick_Rating;

  private:
    enum class CloseType : uint16_t { None, NextTime, Answered };
    void OnClickNextTime() { End(CloseType::NextTime); }
    void OnClickFeedback() { End(CloseType::Answered); }
    void OnClickRate();
    void End(CloseType type);

    engine::Ref<engine::Text> m_Content, m_BtnNextTime1Text;
    engine::Ref<engine::Object> m_BtnNextTime1, m_BtnComment1, m_BtnComment2;
    engine::Ref<engine::Object> m_RewardMark;
};
