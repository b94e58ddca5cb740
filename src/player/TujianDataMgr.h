#pragma once

#include <array>
#include <memory>
#include <vector>

#include "net_messages/TasksNames.h"
#include "player/IPlayerData.h"
#include "tables/lobby/MonsterBook.h"

struct TujianData {
    int ID = 0;           // the monster
    int unlockLevel = 0;  // the stage that opens it
    bool bGetReward = false;
    MobaResDBMeta::TuJianType tuJianType{};
};

/// The book of the monsters that the player has met. Each entry is worth a reward, once.
class TujianDataMgr : public IPlayerData {
  public:
    using TuJianType = MobaResDBMeta::TuJianType;
    using Tujian = std::shared_ptr<TujianData>;
    enum class AwardState : int32_t { LOCK = 0, CAN_AWARD = 1, HAVE_AWARD = 2 };

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;

    /// A second tap while one is being answered does nothing.
    void OnC2sHandbookReq(int monsterID);

    /// By the stage that opens them.
    const std::vector<Tujian>& GetTujianDatas(TuJianType type) const;
    /// None when there is no such entry.
    Tujian GetTujianDatas(int id) const;
    AwardState GetAwardState(TuJianType type, int id) const;
    bool IsVisiableRedPoint(TuJianType type, int id) const;
    bool IsVisiableRedPoint(TuJianType type) const;
    bool IsVisiableRedPoint() const;

    /// The player has been in that stage, whether he won it or not.
    void UpdateMaxBattleLevel(int level);

  private:
    void OnS2cGetHandbookAwardRsp(const proto::S2cGetHandbookAwardRsp& rsp);

    std::array<std::vector<Tujian>, 3> m_TujianDatas;  // by TuJianType
    int m_MaxBattleLevel = 0;
};
