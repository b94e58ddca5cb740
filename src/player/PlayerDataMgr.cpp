#include "player/PlayerDataMgr.h"

#include "foundation/LogUtils.h"
#include "player/AbyssDataMgr.h"
#include "player/AccountDataMgr.h"
#include "player/BagDataMgr.h"
#include "player/LevelDataMgr.h"
#include "player/MatchDataMgr.h"
#include "player/MonthCardDataMgr.h"

void PlayerDataMgr::OnCreate() {
    m_instance = this;
    // A login fills them in this order, and some look at those that are filled already: see
    // docs/player-data.md.
    Register<AccountDataMgr>();
    Register<MatchDataMgr>();
    Register<LevelDataMgr>();
    Register<BagDataMgr>();
    Register<MonthCardDataMgr>();
    Register<AbyssDataMgr>();
    for (auto [type, manager] : m_allPlayerDataMgr) manager->OnCreate();
}

void PlayerDataMgr::OnDestroy() {
    for (auto [type, manager] : m_allPlayerDataMgr) manager->OnDestroy();
    m_allPlayerDataMgr.Clear();
    m_instance = nullptr;
}

void PlayerDataMgr::OnUpdate() {
    for (auto [type, manager] : m_allPlayerDataMgr) manager->OnUpdate();
}

void PlayerDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    LogUtils::Log("PlayerDataMgr OnInit Start", true);
    for (auto [type, manager] : m_allPlayerDataMgr) manager->OnInit(rsp);
    m_bKickLogin = false;
    LogUtils::Log("PlayerDataMgr OnInit End", true);
}

void PlayerDataMgr::Clean() {
    for (auto [type, manager] : m_allPlayerDataMgr) manager->OnClean();
    m_bKickLogin = false;
}
