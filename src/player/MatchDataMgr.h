#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "net_messages/Kept.h"
#include "net_messages/RoomNames.h"
#include "net_messages/StageNames.h"
#include "player/IPlayerData.h"
#include "player/Kept.h"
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

/// The way into a stage and out of it again: the server lets the player in, and hears how it went.
class MatchDataMgr : public IPlayerData {
  public:
    using BattleLevelType = MobaResDBMeta::BattleLevelType;

    void OnCreate() override;
    void OnDestroy() override;
    void OnUpdate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;
    void OnClean() override { m_LobbyTime.reset(); }

    /// `levelId`: the stage or the floor of the abyss; below 0 the last one again. From the login
    /// screen the lobby follows when the stage does not.
    void OnC2sZelvoStartGameReq(int levelId, BattleLevelType type);
    /// How the battle went, once its result is decided. Kept until the server has answered or has
    /// let the player into another stage, and told again after a lost link or a restart, though not
    /// for ever.
    void OnC2sZelvoOverGameReq();
    /// Goes on with the next floor where the player has asked for it. Who comes from a battle that
    /// was broken off, by a crash too, reads what became of it.
    void OnChangeSceneEnd(SceneType curType, SceneType toType);
    /// What the hero and the wall wear in the set that is in use, and what they own.
    static void SetSkins(UIBattleSelectTeamInfo& player);

    /// What the last stage gave, in the order of the server.
    const std::vector<UICommonAwardTipsData>& GetLevelAwardDataList() const {
        return awardDataList;
    }
    void OnDoubleStageAward();

    /// Offers to restart, or to go back to the login screen. Either would end a stage, and a
    /// change of scene the question: whoever is in one of them reads it in the lobby.
    void ShowErrClientVersionOld(std::string_view reason);

  private:
    // --- battles between players ---
    /// Who is in another one leaves it first.
    template <class Notify>
    void GoToBattle(const Notify& notify, BattleProtocol::LoginConnectType type);
    void OnS2cStartLoadMapNotify(const proto::S2cStartLoadMapNotify& notify);
    /// One that runs already.
    void OnS2cPvpBattleRestart(const proto::S2cPvpBattleRestart& notify);
    /// Into the battle, unless the login only mends its link.
    void OnBattleLogin(const BattleProtocol::CSBattleLoginRsp& rsp);
    void OnBattleServerError();
    void OnS2cZelVoStartGameRsp(const proto::S2cZelvoStartGameRsp& rsp);

    /// How the last battle went, unless the server knows. Also over a link that is too slow for
    /// anything else.
    void SendReport();
    void ForgetReport();
    void OnS2cZelVoOverGameRsp(const proto::S2cZelvoGameOverResp& rsp);
    void TellAwards(const proto::S2cZelvoGameOverResp& rsp);
    static void FillBattleContext(const proto::S2cZelvoStartGameRsp& rsp);

    int m_LastReqLevel = 1;
    BattleLevelType m_LastReqLevelType{};
    std::vector<UICommonAwardTipsData> awardDataList;
    Kept<proto::KeptReports> m_Kept;
    /// When to stop waiting for a stage on the login screen.
    std::optional<double> m_LobbyTime;
    std::string m_WhyClientIsOld;        // to be read in the lobby
    std::string m_BattleID;              // of the last battle between players
    std::function<void()> m_NextBattle;  // once the lobby is there
};
