#pragma once

#include <fstream>
#include <string>
#include <string_view>

#include "engine/objects/Component.h"
#include "engine/objects/Routine.h"
#include "net_messages/CustomRoomFwd.h"
#include "net_messages/LoginFwd.h"

/// Takes part in networked battles unattended, on a test device. Logs in with its own account, and
/// returns to the lobby after each battle instead of showing a result. Cannot create or join rooms:
/// the server must start the battles. Its steps are logged.
class BattleAutoTestDebug : public engine::Component {
  public:
    enum class BattleAutoTestMode { CustomRoomInvite = 0, CustomRoomComputer = 1, Match = 2 };

    /// Null outside development.
    static BattleAutoTestDebug* Instance() { return instance; }
    static bool IsDebugMode() { return instance && instance->debugMode; }

    /// `bRoomOwner` only changes what is logged, and `teammateID` has no effect.
    void StartTest(const std::string& serversIP, int serverrsPort, const std::string& myTestAccount,
                   bool bRoomOwner, int teammateID);

    void Created() override { instance = this; }
    void Destroyed() override;

  private:
    void OnConnectServerSuc();
    void OnLoginSuc(const proto::S2cLoginRsp& rsp);
    void OnLoginFailed(const proto::S2cLoginRsp& rsp);
    void OnInviteCustomRsp(const proto::S2cInviteCustomRoomRsp& rsp);
    void OnBattleEnd();
    void CreateRoomRequest() const;
    engine::Routine BackToLobby();
    template <class Change>
    void ForListeners(Change change);

    static inline engine::Ref<BattleAutoTestDebug> instance;

    bool debugMode = false;
    BattleAutoTestMode m_BattleAutoTestMode = BattleAutoTestMode::CustomRoomComputer;
    std::string m_MyTestAccount;
    bool m_bRoomOwner = false;
    int m_TeammateID = -1;
};

/// A dated log file in the persistent folder. A new one begins after each automatic test battle and
/// after each battle started by a developer.
class BattleAutoTestInfo {
  public:
    static BattleAutoTestInfo& Instance();

    /// Starts the next file.
    void Init();
    /// Appends a line; does nothing while no file is open.
    void WriteIn(std::string_view name, std::string_view text);
    void Flush();
    void Close() { mFileStream.close(); }

  private:
    std::ofstream mFileStream;
    size_t mWriteCount = 0;  // bytes since the last flush
    double mLastTick = 0;
};
