#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <vector>

#include "ui_framework/UIWindowName.h"
#include "ui_framework/dialogs/UICommonAwardTipsParam.h"

namespace MobaResDBMeta {
enum class ResSystemType : int32_t;
}

enum class TipsType : int32_t { TIPS_AWARD = 0, TIPS_UNLOCK = 1, TIPS_PLAYERUP = 2, TIPS_1ST = 3 };

enum class UnlockType : int32_t { SYSTEM = 0, SKILL = 1 };

/// What "UIUnlock" shows.
struct UIUnlockParam {
    UnlockType unlockType = UnlockType::SYSTEM;
    int skillGroupID = 0;
    MobaResDBMeta::ResSystemType unLockSystemType{};
    std::string unLockSystemParam1;  // the name of the system
};

/// What "UILevelUp" shows.
struct UILevelUpParam {
    int level = 0;
    std::vector<UICommonAwardTipsData> awardDataList;
};

/// One pop-up: the name of its window and, by its kind, what that shows.
struct TipsParam {
    TipsType tipsType = TipsType::TIPS_AWARD;
    UIWindowName tipsPath{};
    UICommonAwardTipsParam awardParam{};
    UIUnlockParam unLockSystemParam{};
    UILevelUpParam levelUpParam{};
};

/// Pop-ups for the lobby, shown one after another. Those that come up elsewhere wait until the
/// player is back, and are dropped when another account or server comes first.
class UITipsQueueMgr {
  public:
    /// Leaves out what would show nothing or the same again. Several level-ups become one, to the
    /// highest level and with all their gifts.
    void Enqueue(TipsParam tipsParam);
    /// Every frame.
    void Update();
    /// Lets the player see for so many seconds what the next one will cover.
    void Delay(float seconds);
    /// Unless one is open.
    void ShowNext();
    void Clear() { m_TipsParamList.clear(); }

  private:
    bool IsCanEnqueue(const TipsParam& tipsParam);
    TipsParam* FindWaiting(const TipsParam& like);
    void DropThoseOfOthers();

    std::deque<TipsParam> m_TipsParamList;
    std::string m_CurPopTipsName;  // empty when none is open
    std::string m_Owner;           // whose they are
    double m_NextTime = 0;         // when the next one may open, in real time
};
