#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <typeindex>

#include "base/TMap.h"
#include "player/IPlayerData.h"

/// Holds all server data about the logged-in player, with one manager for each area:
///
///     PlayerDataMgr::GetDataMgr<AccountDataMgr>()->GetMaxVigorValue()
class PlayerDataMgr {
  public:
    ~PlayerDataMgr() { OnDestroy(); }

    /// Null before OnCreate() and after OnDestroy().
    static PlayerDataMgr* Instance() { return m_instance; }

    /// Never null. Throws when there is no instance, as in a scene without the game, which aborts
    /// the engine callback that is running.
    template <class T>
    static T* GetDataMgr() {
        if (!m_instance) throw std::runtime_error("PlayerDataMgr has not been created");
        return static_cast<T*>(m_instance->m_allPlayerDataMgr.Find(typeid(T))->get());
    }

    /// NetMgr must exist, because the managers register their listeners there.
    void OnCreate();
    void OnDestroy();
    void OnUpdate();
    /// Called after a login.
    void OnInit(const proto::S2cLoginRsp& rsp);
    /// Called before any login answer is processed, and on the way back to the login screen.
    void Clean();

    /// True after the player has logged in elsewhere, until the next login.
    bool IsPlayerKickLogin() const { return m_bKickLogin; }
    void OnS2cKickLoginNotify() { m_bKickLogin = true; }

    /// The text shown to the player when the server refuses the login.
    static std::string TextOfRefusal(const proto::S2cLoginRsp& rsp);

  private:
    // defined in PlayerLogin.cpp
    void OnLoginRsp(const std::shared_ptr<proto::S2cLoginRsp>& rsp);
    void OnS2cKickNotify(const proto::S2cKickNotify& notify);

    template <class T>
    void Register() {
        m_allPlayerDataMgr.Add(typeid(T), std::make_unique<T>());
    }

    static inline PlayerDataMgr* m_instance = nullptr;

    MOBA::TMap<std::type_index, std::unique_ptr<IPlayerData>> m_allPlayerDataMgr;
    bool m_bKickLogin = false;
    int m_LoginLink = 0;  // LogicNetMgr::GetLinkNumber() at the last login
};
