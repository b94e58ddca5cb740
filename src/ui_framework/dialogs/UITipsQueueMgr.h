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

/// The parameter of "UIUnlock".
struct UIUnlockParam {
    UnlockType unlockType = UnlockType::SYSTEM;
    int skillGroupID = 0;
    MobaResDBMeta::ResSystemType unLockSystemType{};
    std::string unLockSystemParam1;  // the name of the system
};

/// The parameter of "UILevelUp".
struct UILevelUpParam {
    int level = 0;
    std::vector<UICommonAwardTipsData> awardDataList;
};

/// One pop-up: the name of its window and, depending on its type, one of the parameters.
struct TipsParam {
    TipsType tipsType = TipsType::TIPS_AWARD;
    UIWindowName tipsPath{};
    UICommonAwardTipsParam awardParam{};
    UIUnlockParam unLockSystemParam{};
    UILevelUpParam levelUpParam{};
};

/// Queues pop-ups and shows them one after another in the lobby. They are dropped when the account
/// or the server changes.
class UITipsQueueMgr {
  public:
    /// Ignores empty pop-ups and duplicates. Of several level-ups, only the highest is shown.
    void Enqueue(TipsParam tipsParam);
    /// Call it every frame.
    void Update();
    /// Delays the next pop-up, so that the player first sees what it will cover.
    void Delay(float seconds);
    /// Shows the next pop-up, unless one is open.
    void ShowNext();
    void Clear() { m_TipsParamList.clear(); }

  private:
    bool IsCanEnqueue(const TipsParam& tipsParam);
    TipsParam* FindWaiting(const TipsParam& other);
    void DropPopUpsOfOtherPlayers();

    std::deque<TipsParam> m_TipsParamList;
    std::string m_CurPopTipsName;  // empty when none is open
    std::string m_Owner;           // account and server of the player
    double m_NextTime = 0;         // when the next one may open, in real time
};
