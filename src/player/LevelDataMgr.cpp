#include "player/LevelDataMgr.h"

#include <algorithm>

#include "foundation/LogUtils.h"
#include "net/messages/Login.h"
#include "player/SystemMgr.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/Stages.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIMsgIDDef.h"

using MobaResDBMeta::BattleLevelType;

void LevelDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    m_levelDataDic.clear();
    for (const auto* stage : GameDataMgr::Instance()->GetGameDataList<ResLevelDataDescExport>())
        m_levelDataDic[stage->iLevelID()];
    for (const proto::all_level_info& stages : rsp.Data->game_level)
        if (stages.stage_type == static_cast<int32_t>(BattleLevelType::LEVEL_MAIN))
            for (const proto::level_info& stage : stages.level_info) UpdateLevelInfo(stage);
}

void LevelDataMgr::UpdateLevelInfo(const proto::level_info& levelInfo) {
    const auto stage = m_levelDataDic.find(levelInfo.cur_level_id);
    if (stage == m_levelDataDic.end()) return;
    stage->second.bUnLock = !levelInfo.locked;
    stage->second.starNum = std::max(stage->second.starNum, levelInfo.starts_num);
}

void LevelDataMgr::lockLevelInfoByGm(int levelID) {
    constexpr int kMostStars = 3;
    const int lastPassed = GetMaxPassLevelID();
    if (const auto opened = m_levelDataDic.find(levelID); opened != m_levelDataDic.end())
        opened->second.bUnLock = true;
    if (const auto passed = m_levelDataDic.find(levelID - 1); passed != m_levelDataDic.end())
        passed->second.starNum = kMostStars;
    UIManager::PostMessage(UIMsgIDDef::ON_BATTLE_LEVEL_CHANGE);
    SystemMgr::Inst().UnlockSystemByBattleLevel(lastPassed, levelID - 1);
}

int LevelDataMgr::GetMaxPassLevelID() const {
    int last = 0;
    for (const auto& [id, stage] : m_levelDataDic)
        if (stage.starNum > 0) last = id;
    return last;
}

int LevelDataMgr::GetMaxUnLockLevelID() const {
    int last = 0;
    for (const auto& [id, stage] : m_levelDataDic)
        if (stage.bUnLock) last = id;
    return last;
}

int LevelDataMgr::GetResumeVigorByLevel(int levelId) {
    if (const auto* stage = GameDataMgr::Instance()->GetGameData<ResLevelDataDescExport>(levelId))
        return stage->iVigourConsume();
    LogUtils::LogError("dataDesc is null !!!");
    return 0;
}
