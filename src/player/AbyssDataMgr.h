#pragma once

#include <vector>

#include "net_messages/PlayerDataNames.h"
#include "net_messages/Shared.h"
#include "net_messages/StageNames.h"
#include "player/IPlayerData.h"

/// What a floor is to the player.
enum class AbyssState : int32_t {
    CHALLENGE = 0,  // the next one
    PASS = 1,
    LOCK = 2,
    MOUUP = 3  // the last one that he has passed, which can be swept
};

/// The tower of floors that is climbed one by one. Those that are passed earn while he is away.
class AbyssDataMgr : public IPlayerData {
  public:
    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;

    /// No higher than the last floor.
    void UpdateCurChallengeFloor(int curChallengeFloor);

    /// The highest first.
    const std::vector<int>& GetAllFloorIDs() const { return m_AllAbyssFloors; }
    int GetMaxAbyssFloorID() const;  // 0 when there is none
    int GetChallengeFloorID() const { return m_CurChallengeFloor; }
    int GetMaxPassFloorID() const;  // 0 when none is passed
    AbyssState GetAbyssState(int floor) const;

    // --- what the passed floors have earned ---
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
    int m_Abyss_hangup_time = 0;  // server seconds, since when they earn
    std::vector<proto::AwardData> m_AbyssHangupShowAwardDatas;
};
