#pragma once

#include <vector>

#include "net_messages/PlayerDataFwd.h"
#include "net_messages/Shared.h"
#include "net_messages/StageFwd.h"
#include "player/IPlayerData.h"

/// The state of a floor for this player.
enum class AbyssState : int32_t {
    CHALLENGE = 0,  // the next floor to play
    PASS = 1,
    LOCK = 2,
    MOUUP = 3  // the last floor passed, which can be swept
};

/// The abyss: floors that are climbed one by one. Passed floors earn rewards over time.
class AbyssDataMgr : public IPlayerData {
  public:
    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;

    /// Clamped to the last floor.
    void UpdateCurChallengeFloor(int curChallengeFloor);

    /// In descending order.
    const std::vector<int>& GetAllFloorIDs() const { return m_AllAbyssFloors; }
    int GetMaxAbyssFloorID() const;  // 0 when there are no floors
    int GetChallengeFloorID() const { return m_CurChallengeFloor; }
    int GetMaxPassFloorID() const;  // 0 when no floor is passed
    AbyssState GetAbyssState(int floor) const;

    // --- rewards that passed floors have earned ---
    int GetAbyssHangupTime() const { return m_Abyss_hangup_time; }
    const std::vector<proto::AwardData>& GetHookUpAward() const {
        return m_AbyssHangupShowAwardDatas;
    }
    bool IsVisiableRedPoint() const { return !m_AbyssHangupShowAwardDatas.empty(); }
    void OnC2sGetAbyssHangUpAwardReq();

  private:
    void InitAbyssDatas(const proto::PlayerData& playerData);
    void OnS2cGetAbyssHangUpAwardRsp(const proto::S2cGetAbyssHangupAwardRsp& rsp);
    void OnS2cAbyssHangupAwardNotify(const proto::S2cAbyssHangupAwardNotify& notify);

    std::vector<int> m_AllAbyssFloors;
    int m_CurChallengeFloor = 0;
    int m_Abyss_hangup_time = 0;  // when the earning began, server time in seconds
    std::vector<proto::AwardData> m_AbyssHangupShowAwardDatas;
};
