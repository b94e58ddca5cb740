#pragma once

#include <map>
#include <vector>

#include "net_messages/RankFwd.h"
#include "net_messages/Shared.h"
#include "player/IPlayerData.h"

namespace MobaResDBMeta {
enum class RankType : int32_t;
}

/// Rankings of players, and rewards for the progress of all players together. Each list is fetched
/// on request.
class RankDataMgr : public IPlayerData {
  public:
    using RankType = MobaResDBMeta::RankType;
    using Players = std::vector<proto::PlayerBasicInfo>;

    void OnCreate() override;
    void OnClean() override;

    void ReqListRank(RankType rankType);
    void ReqObserveInfo(int id);  // `id`: another player
    void ReqProgressReward();

    const Players& GetRankDataByRankType(RankType rankType) const;
    /// Empty when the player is not ranked yet.
    const proto::PlayerBasicInfo& GetMyLevelPassRankData() const { return m_myPlayerBasicInfo; }
    static bool IsOwnEntry(const proto::PlayerBasicInfo& entry);
    /// From 1; -1 when not ranked.
    int GetMyRankPos() const;
    bool IsVisiableRedPoint() const;

  private:
    void OnS2cFetchRankListRsp(const proto::S2cFetchRankListRsp& rsp);
    void OnS2cGetRankProgressAwardRsp(const proto::S2cGetRankProgressAwardRsp& rsp);
    void OnS2cFetchObserveInfoRsp(const proto::S2cFetchObserveInfoRsp& rsp);

    std::map<RankType, Players> m_DicRank;
    proto::PlayerBasicInfo m_myPlayerBasicInfo;
};
