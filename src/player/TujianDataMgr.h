#pragma once

#include <array>
#include <memory>
#include <vector>

#include "net_messages/TasksFwd.h"
#include "player/IPlayerData.h"
#include "tables/lobby/MonsterBook.h"

struct TujianData {
    int ID = 0;           // monster id
    int unlockLevel = 0;  // the stage that unlocks the entry
    bool bGetReward = false;
    MobaResDBMeta::TuJianType tuJianType{};
};

/// The Bestiary: the monsters that the player has met. Each entry gives a reward once.
class TujianDataMgr : public IPlayerData {
  public:
    using TuJianType = MobaResDBMeta::TuJianType;
    using Tujian = std::shared_ptr<TujianData>;
    enum class AwardState : int32_t { LOCK = 0, CAN_AWARD = 1, HAVE_AWARD = 2 };

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;

    /// Claims the reward of an entry. Does nothing while the same request is pending.
    void OnC2sHandbookReq(int monsterID);

    /// Sorted by the stage that unlocks the entry.
    const std::vector<Tujian>& GetTujianDatas(TuJianType type) const;
    /// Null when there is no such entry.
    Tujian GetTujianDatas(int id) const;
    AwardState GetAwardState(TuJianType type, int id) const;
    bool IsVisiableRedPoint(TuJianType type, int id) const;
    bool IsVisiableRedPoint(TuJianType type) const;
    bool IsVisiableRedPoint() const;

    /// Called when the player has played a stage, won or lost.
    void UpdateMaxBattleLevel(int level);

  private:
    void OnS2cGetHandbookAwardRsp(const proto::S2cGetHandbookAwardRsp& rsp);

    std::array<std::vector<Tujian>, 3> m_TujianDatas;  // by TuJianType
    int m_MaxBattleLevel = 0;
};
