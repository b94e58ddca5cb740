/*
 * Keeps one speed request per source and derives the time scale anew from all of them after each
 * change, so that no source has to know about the others.
 */
#include "display/scene/GameSpeedManager.h"

#include "battle/core/export/BattleExport.h"
#include "engine_core/Clock.h"
#include "tables/GameDataMgr.h"
#include "tables/lobby/GlobalParameters.h"

GameSpeedManager& GameSpeedManager::Instance() {
    static GameSpeedManager instance;
    return instance;
}

void GameSpeedManager::SetSpeed(GameSpeedCtlType id, float speed, bool bResume) {
    m_Items[static_cast<size_t>(id)] = {speed, bResume};
    ExcuteCurSpeed();
}

void GameSpeedManager::ForceResume() {
    // Default entries count as resumed, so the scale returns to 1.
    m_Items.fill({});
    ExcuteCurSpeed();
}

void GameSpeedManager::ExcuteCurSpeed() const {
    float scale = 1;
    for (const GameSpeedItem& item : m_Items) {
        // Later entries overwrite earlier ones: BattleMain at 2 and ChooseSkill at 0.5 give 0.5. A
        // zero ends the search, so UIPause at 0 is not overwritten by ChooseSkill.
        if (item.bResume) continue;
        scale = item.speed;
        if (scale == 0) break;
    }
    const BattleExport* battle = BattleExport::GetInstance();
    engine::Clock::SetTimeScale(battle && battle->IsNetMode() ? 1 : scale);
}

void GameSpeedManager::OnInitGameSpeedCfg() {
    const GameDataMgr* tables = GameDataMgr::Instance();
    const auto* parameters =
        tables ? tables->GetGameData<ResGlobalSystemParametersDescExport>(static_cast<int>(
                     MobaResDBMeta::GlobalParameterType::GLOBALPARAMETERE_GAMESPEED_LEVEL))
               : nullptr;
    // The default speeds of 1.5 and 2 stay in use.
    if (!parameters) return;
    for (int level = 0; level < 2; ++level)
        m_GameSpeedCfgLevel[static_cast<size_t>(level)] =
            static_cast<float>(parameters->GetParameterValue(level)) / 10000;
}

float GameSpeedManager::GetSpeedCfgByLevel(int speedLv) const {
    // Throws for a level other than 0 or 1.
    return m_GameSpeedCfgLevel.at(static_cast<size_t>(speedLv));
}

int GameSpeedManager::GetSpeedLevelBySpeed(float speed) const {
    // With speeds of 1.5 and 2, 1 and 1.5 give level 0 and 1.6 gives level 1.
    return m_GameSpeedCfgLevel[0] >= speed ? 0 : 1;
}
