/*
 * Owns the managers of the player's data and passes each stage of their life on to them: creation,
 * updates, login, cleaning and destruction. OnCreate() also registers the listener for login
 * answers. That listener, OnLoginRsp(), calls Clean() first and OnInit() only for a login that
 * succeeded, so the managers drop the old data before they read the new.
 */
#include "player/PlayerDataMgr.h"

#include "foundation/LogUtils.h"
#include "net/NetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Account.h"
#include "net_messages/Login.h"
#include "player/AbyssDataMgr.h"
#include "player/AccountDataMgr.h"
#include "player/ActivityDataMgr.h"
#include "player/BagDataMgr.h"
#include "player/CollectionDataMgr.h"
#include "player/EquipDataMgr.h"
#include "player/FirstRechargeDataMgr.h"
#include "player/HalidomDataMgr.h"
#include "player/LevelDataMgr.h"
#include "player/MailDataMgr.h"
#include "player/MatchDataMgr.h"
#include "player/MonthCardDataMgr.h"
#include "player/PassCardDataMgr.h"
#include "player/PlayerAttrDataMgr.h"
#include "player/RankDataMgr.h"
#include "player/Requests.h"
#include "player/SevenSignDataMgr.h"
#include "player/ShopDataMgr.h"
#include "player/SkillUpgradeDataMgr.h"
#include "player/SkinDataMgr.h"
#include "player/TaskDataMgr.h"
#include "player/TujianDataMgr.h"
#include "player/ZhuanpanDataMgr.h"
#include "ui_framework/UIManager.h"

// GetDataMgr() dereferences what it finds without a check, so a manager that is not registered
// here must not be looked up.
void PlayerDataMgr::OnCreate() {
    m_instance = this;
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&PlayerDataMgr::OnLoginRsp>(this);
    server.AddListener<&PlayerDataMgr::OnS2cKickNotify>(this);
    // The order matters: a login fills the managers in this order, and some read earlier ones.
    Register<PlayerAttrDataMgr>();
    Register<AccountDataMgr>();
    Register<MatchDataMgr>();
    Register<LevelDataMgr>();
    Register<SkillUpgradeDataMgr>();
    Register<HalidomDataMgr>();
    Register<EquipDataMgr>();
    Register<BagDataMgr>();
    Register<ShopDataMgr>();
    Register<ActivityDataMgr>();
    Register<MailDataMgr>();
    Register<PassCardDataMgr>();
    Register<MonthCardDataMgr>();
    Register<SevenSignDataMgr>();
    Register<FirstRechargeDataMgr>();
    Register<SkinDataMgr>();
    Register<TaskDataMgr>();
    Register<AbyssDataMgr>();
    Register<TujianDataMgr>();
    Register<RankDataMgr>();
    Register<ZhuanpanDataMgr>();
    Register<CollectionDataMgr>();
    // Runs after the last Register(), so a manager can already look up any other one in its own
    // OnCreate().
    for (auto [type, manager] : m_allPlayerDataMgr) manager->OnCreate();
}

// The destructor calls this as well. After an explicit call the map is empty, so the second run
// notifies nobody. The instance is reset last because GetDataMgr() throws without it.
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
    const UIManager::MessageBlocker blocker;  // until all managers have their data
    for (auto [type, manager] : m_allPlayerDataMgr) manager->OnInit(rsp);
    m_bKickLogin = false;
    LogUtils::Log("PlayerDataMgr OnInit End", true);
}

void PlayerDataMgr::Clean() {
    // The requests set aside here carry snapshots from when they were sent, so cleaning the
    // managers below does not distort the comparison in Requests::Resume().
    Requests::Interrupt();
    for (auto [type, manager] : m_allPlayerDataMgr) manager->OnClean();
    // OnInit() does not run after a refused login or for a player without a role, so the flag is
    // reset here too.
    m_bKickLogin = false;
}
