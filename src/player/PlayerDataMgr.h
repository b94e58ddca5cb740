#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <typeindex>

#include "base/TMap.h"
#include "player/IPlayerData.h"

/// All that the server knows about the player who is logged in, in one manager for each area:
///
///     PlayerDataMgr::GetDataMgr<AccountDataMgr>()->GetMaxVigorValue()
class PlayerDataMgr {
  public:
    ~PlayerDataMgr() { OnDestroy(); }

    /// None before OnCreate() and after OnDestroy().
    static PlayerDataMgr* Instance() { return m_instance; }

    /// Never none. While there is no instance, as in a scene without the game, the callback that
    /// asks ends here.
    template <class T>
    static T* GetDataMgr() {
        if (!m_instance) throw std::runtime_error("there is no player without the game");
        return static_cast<T*>(m_instance->m_allPlayerDataMgr.Find(typeid(T))->get());
    }

    /// The links must be there, because the managers listen to them.
    void OnCreate();
    void OnDestroy();
    void OnUpdate();
    /// After a login.
    void OnInit(const proto::S2cLoginRsp& rsp);
    /// Before the answer to any login is looked at, and on the way back to the login screen.
    void Clean();

    /// The player has logged in elsewhere. True until the next login.
    bool IsPlayerKickLogin() const { return m_bKickLogin; }
    void OnS2cKickLoginNotify() { m_bKickLogin = true; }

    /// What the player reads when the server does not let him in.
    static std::string TextOfRefusal(const proto::S2cLoginRsp& rsp);

  private:
    // PlayerLogin.cpp
    void OnLoginRsp(const std::shared_ptr<proto::S2cLoginRsp>& rsp);
    void OnS2cKickNotify(const proto::S2cKickNotify& notify);

    template <class T>
    void Register() {
        m_allPlayerDataMgr.Add(typeid(T), std::make_unique<T>());
    }

    static inline PlayerDataMgr* m_instance = nullptr;

    MOBA::TMap<std::type_index, std::unique_ptr<IPlayerData>> m_allPlayerDataMgr;
    bool m_bKickLogin = false;
};
