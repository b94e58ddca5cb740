#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "net_messages/RoomFwd.h"
#include "net_messages/Saved.h"
#include "net_messages/StageFwd.h"
#include "player/IPlayerData.h"
#include "player/SavedRecord.h"
#include "session/SceneType.h"
#include "ui_framework/dialogs/UICommonAwardTipsParam.h"

namespace BattleProtocol {
struct CSBattleLoginRsp;
enum class LoginConnectType : int32_t;
}  // namespace BattleProtocol

namespace MobaResDBMeta {
enum class BattleLevelType : int32_t;
}

struct UIBattleSelectTeamInfo;

/// Starts stages and reports their results to the server.
class MatchDataMgr : public IPlayerData {
  public:
    using BattleLevelType = MobaResDBMeta::BattleLevelType;

    void OnCreate() override;
    void OnDestroy() override;
    void OnUpdate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;
    void OnClean() override { m_LobbyDeadline.reset(); }

    /// `levelId`: the stage, or the floor of the abyss; a negative value repeats the last one. From
    /// the login screen, the lobby opens if the stage does not start in time.
    void OnC2sZelvoStartGameReq(int levelId, BattleLevelType type);
    /// Reports the result of the battle once it is decided. The report is saved and sent again
    /// after a reconnect or restart, until the server answers, the next stage starts, or too many
    /// logins have passed.
    void OnC2sZelvoOverGameReq();
    /// On return to the lobby, enters a battle in which other players are waiting, or starts the
    /// next floor if the player has asked for it. After a battle that was broken off, for example
    /// by a crash, tells the player what has become of it.
    void OnChangeSceneEnd(SceneType curType, SceneType toType);
    /// Fills in the skins of the hero and the wall in the current set, and the skins that the
    /// player owns.
    static void SetSkins(UIBattleSelectTeamInfo& player);

    /// Rewards of the last stage, in the server's order.
    const std::vector<UICommonAwardTipsData>& GetLevelAwardDataList() const {
        return awardDataList;
    }
    void OnDoubleStageAward();

    /// Offers to restart the client or to return to the login screen, but not during a battle.
    void ShowErrClientVersionOld(std::string_view reason);

  private:
    // --- battles between players ---
    /// Leaves the current battle first if the player is in a different one.
    template <class Notify>
    void GoToBattle(const Notify& notify, BattleProtocol::LoginConnectType type);
    void OnS2cStartLoadMapNotify(const proto::S2cStartLoadMapNotify& notify);
    /// Rejoins a battle that is already running.
    void OnS2cPvpBattleRestart(const proto::S2cPvpBattleRestart& notify);
    /// Enters the battle, unless this login only restores a lost connection.
    void OnBattleLogin(const BattleProtocol::CSBattleLoginRsp& rsp);
    void OnBattleServerError();
    void OnS2cZelVoStartGameRsp(const proto::S2cZelvoStartGameRsp& rsp);

    /// Sends the result of the last battle if the server has not confirmed it, even over a
    /// connection that is too slow for other requests.
    void SendReport();
    void ClearReport();
    void OnS2cZelVoOverGameRsp(const proto::S2cZelvoGameOverResp& rsp);
    void ShowStageAwards(const proto::S2cZelvoGameOverResp& rsp);
    static void FillBattleContext(const proto::S2cZelvoStartGameRsp& rsp);

    int m_LastReqLevel = 1;
    BattleLevelType m_LastReqLevelType{};
    std::vector<UICommonAwardTipsData> awardDataList;
    SavedRecord<proto::KeptReports> m_SavedState;
    /// When to stop waiting for the stage on the login screen and open the lobby.
    std::optional<double> m_LobbyDeadline;
    /// The type and number of the requested stage, until the server starts it, however late.
    std::optional<std::pair<int32_t, int32_t>> m_RequestedStage;
    /// Needed because GameSceneCtrl still reports the previous scene for a few frames.
    bool m_IsStageLoading = false, m_IsBattleLoading = false;
    std::string m_BattleID;                // of the last battle between players
    std::function<void()> m_RejoinBattle;  // rejoins the battle that the server last called for
    std::function<void()> m_NextBattle;    // called in the lobby, or after the login
};
