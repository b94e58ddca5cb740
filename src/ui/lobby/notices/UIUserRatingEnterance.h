#pragma once

#include <optional>

#include "engine/canvas/Text.h"
#include "engine_core/Event.h"
#include "session/AppSettings.h"
#include "ui_framework/UIIWindow.h"

/// Asks the player how he likes the game. When he may be asked is remembered with the account.
class UIUserRatingEnterance : public UIIWindow {
  public:
    /// What has just pleased him.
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

    /// At most one is set: the latest.
    static void SetCheckFlag(CheckFlagType type, bool on);
    static bool GetCheckFlag(CheckFlagType type);
    /// MAX when none is set.
    static CheckFlagType GetCheckTriggerFlagType();
    /// Forgets what has pleased him. Nobody is asked: no server offers a page to rate on.
    static void CheckAdviceBoxByCheckFlag();
    static void Clean() { AppSettings::m_UserRating_CheckFlag = 0; }
    /// Whether he was asked too lately. Always, where no server says how often he may be.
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
