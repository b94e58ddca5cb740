#include "player/SystemMgr.h"

#include "player/LevelDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "tables/GameDataMgr.h"
#include "tables/lobby/Systems.h"
#include "ui/framework/UICommonTips.h"
#include "ui/framework/UIManager.h"
#include "ui/lobby/UIMainContext.h"

namespace {

// Language keys.
constexpr int kNeedsStage = 10069;
constexpr int kNeedsPlayerLevel = 10070;

bool IsReached(int has, int needed, int tip, bool bShowTips) {
    if (has < needed && bShowTips)
        UICommonTips::Show(UIManager::Instance()->GetLanguageByKey(tip, needed));
    return has >= needed;
}

}  // namespace

bool SystemMgr::IsUnLockSystem(MobaResDBMeta::ResSystemType systemType, bool bShowTips) const {
    const auto* system = GameDataMgr::Instance()->GetGameData<ResGuideUnLockSystemDescExport>(
        static_cast<int>(systemType));
    if (!system) return true;
    const int stage = PlayerDataMgr::GetDataMgr<LevelDataMgr>()->GetMaxPassLevelID();
    return IsReached(UIMainContext::playerLevel, system->chUnLockPlayerLevel(), kNeedsPlayerLevel,
                     bShowTips) &&
           IsReached(stage, system->chUnLockPassLevel(), kNeedsStage, bShowTips);
}
