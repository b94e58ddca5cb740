#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "net_messages/PlayerDataFwd.h"
#include "session/ServerNode.h"

namespace MobaResDBMeta {
enum class MoneyType : int32_t;
}

/// The current account, player and balance, as of the login and the server messages since then.
/// Exists for the whole run of the process.
class UIMainContext {
  public:
    // --- the login ---
    static inline std::string AccountID;
    static inline std::string SDKToken;     // secret: never log it
    static inline std::string ServerToken;  // secret: never log it
    static inline std::string ChannelCode;
    // The logic server that developers connect to without choosing one from the list.
    static inline std::string LoginServerIP;
    static inline int32_t LoginServerPort = 6666;
    static inline ServerNode serverNodeInfo;  // null until one is chosen
    /// Not 0 when a battle is still running that the player can return to.
    static inline int32_t bLogin_InRoom = 0;

    // --- the player ---
    static inline int32_t playerID = 0;
    static inline std::string playerUID;
    static inline int32_t playerGender = 0;
    static inline std::string NickName;
    static inline int32_t nationalID = 0;
    static inline int32_t playerLevel = 0;
    static inline std::shared_ptr<proto::Icons> playerIcons;
    static inline std::shared_ptr<proto::IconEdge> playerIconEdge;
    static inline bool bRealName = false;
    static const int32_t heroResId;
    static const int32_t baseResId;  // the wall

    // --- server time, in seconds since 1970 ---
    static inline int32_t loginServerTime = 0;
    static inline double loginTime = 0;  // the same moment in Clock::RealTime()
    static inline int32_t openServerTime = 0;
    static inline int32_t createRoleTime = 0;
    static inline int32_t curVigorNextRestoreTime = 0;

    // --- for the lobby's first pop-ups ---
    static inline bool bLastBattleLose = false;
    static inline bool bFirstLockCharge = false;

    /// Called on the way back to the login screen. Keeps the account for the next login.
    static void ResetData();

    static int32_t GetServerTime();

    static int32_t GetPlayerID() { return playerID; }
    static const std::string& GetPlayerData_Name() { return NickName; }
    static void SetPlayerName(std::string name) { NickName = std::move(name); }
    static const std::shared_ptr<proto::Icons>& GetPlayerIcons() { return playerIcons; }
    static void SetPlayerIcons(std::shared_ptr<proto::Icons> icons) {
        playerIcons = std::move(icons);
    }
    static const std::shared_ptr<proto::IconEdge>& GetPlayerIconEdge() { return playerIconEdge; }
    static void SetPlayerIconEdge(std::shared_ptr<proto::IconEdge> edge) {
        playerIconEdge = std::move(edge);
    }
    static const std::string& GetPlayerUID() { return playerUID; }
    static void SetPlayerUID(std::string uid) { playerUID = std::move(uid); }
    static int32_t GetPlayerLevel() { return playerLevel; }
    static void SetPlayerLevel(int32_t level) { playerLevel = level; }
    static int32_t GetNextVigorStartRestoreTime() { return curVigorNextRestoreTime; }
    static void SetNextVigorStartRestoreTime(int32_t time) { curVigorNextRestoreTime = time; }

    // After changing money, post SyncMoneyNotify to update the windows. Kinds that the client does
    // not know are always 0.
    using MoneyType = MobaResDBMeta::MoneyType;
    static void ResetMoney();
    static void SetMoney(MoneyType kind, int32_t value);
    static void AddMoney(MoneyType kind, int32_t addValue) {
        SetMoney(kind, GetMoney(kind) + addValue);
    }
    static void SubMoney(MoneyType kind, int32_t subValue) {
        SetMoney(kind, GetMoney(kind) - subValue);
    }
    static int32_t GetMoney(MoneyType kind);
    static bool IsEnoughMoney(MoneyType kind, int32_t value) { return GetMoney(kind) >= value; }
};
