/*
 * Puts the shared description of a battle back to its starting values. ResetData covers the
 * general fields and then calls the replay, audience and guide resets, which can also run alone
 * because each touches only its own fields.
 */
#include "app/UIBattleContext.h"

#include "battle/protocol/Connection.h"

const std::vector<int> UIBattleContext::variant_skill_list = {1201201, 1301101, 1112201, 1111301,
                                                              6058101, 6066101, 6067101, 6071101,
                                                              6072101, 6073101, 6074101, 6075101};

// Gives both sides three default team entries, where ResetData leaves one. It also empties the
// three collection lists, which ResetData does not touch.
void UIBattleContext::OnInit() {
    justiceSelectTeamInfo.assign(3, {});
    evilSelectTeamInfo.assign(3, {});
    for (auto* list : {&choose_skill_list, &gemAttr_list, &equipid_List, &halidomid_List,
                       &collectionid_List, &collectionLv_List, &collectionStar_List})
        list->clear();
}

void UIBattleContext::ResetData() {
    sceneType = SceneType::PVCBATTLE;
    vs_mode = 0;
    multi_mode = 0;
    // Not every default is zero: this mode and m_GroupNum start at 1, and iSurrenderCDTime at
    // 3000.
    gamePlay_mode = 1;
    justicePlayerCnt = 0;
    // Replaces all old entries with a single default one, so index 0 stays valid after a reset.
    justiceSelectTeamInfo.assign(1, {});
    evilPlayerCnt = 0;
    evilSelectTeamInfo.assign(1, {});
    battleID = 0;
    sceneID = 0;
    sceneLevel = 0;
    strSceneName.clear();
    roomID = 0;
    for (auto* list : {&choose_skill_list, &gemAttr_list, &equipid_List, &halidomid_List})
        list->clear();
    battleCreateParams = nullptr;
    strBattleServerIP.clear();
    iBattleServerPort = 0;
    iSurrenderCDTime = 3000;
    bHasReStartBattle = false;
    bHasHoldBackTillEnd = false;
    bLoadingBattleFinished = false;
    battleSettleParam = nullptr;
    addCreditScore = 0;
    bShowTrainTips = false;
    isMsgArrived = false;
    m_GroupNum = 1;
    ResetReplayData();
    ResetAudienceData();
    ResetGuideSetting();
}

void UIBattleContext::ResetReplayData() {
    isInReplayMode = false;
    replayFilePath.clear();
    replayPlayerId = 0;
}

void UIBattleContext::ResetAudienceData() {
    audiencelist.clear();
    watchPlayerID = 0;
    audienceCnt = 0;
    battleWatchType = BattleProtocol::LoginWatchType::EN_LOGINREWATCHTYPE_NONE;
    bNeedReconnectQuit = false;
}

void UIBattleContext::ResetGuideSetting() {
    // Pointers let one loop clear all these flags, so a new flag that starts as false only needs
    // adding here. The voice flag below starts as true and stays outside.
    for (bool* hides :
         {&isHideReadyGo, &isEatPlayerControl, &isHideDogfaceHP, &isHideHeroHP, &isHideBuildingHP,
          &isShowCommonDeadBody, &isHideBattleReport, &isHideDogfaceKillReport,
          &isHideScreenHitEffect, &isHideDmgText, &isRespawnNodeStop})
        *hides = false;
    isBattleVoiceRepaireChangeOn = true;
}
