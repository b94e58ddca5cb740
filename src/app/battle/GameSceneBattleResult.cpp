/*
 * Waits m_WaitTime seconds in a routine, then changes to the replay scene under the name in
 * UIBattleContext; for other scene types it does nothing.
 */
#include "app/battle/GameSceneBattleResult.h"

#include "session/GameSceneCtrl.h"
#include "session/UIBattleContext.h"

void GameSceneBattleResult::FirstFrame() {
    if (UIBattleContext::sceneType == SceneType::PVPBATTLE_REPLAYS) Start(ShowReplay());
}

engine::Routine GameSceneBattleResult::ShowReplay() {
    co_await engine::Seconds(m_WaitTime);
    GameSceneCtrl::Instance()->ChangeScene(SceneType::PVPBATTLE_REPLAYS,
                                           UIBattleContext::strSceneName);
}
