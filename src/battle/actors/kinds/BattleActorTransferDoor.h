#pragma once

#include "base/TList.h"
#include "battle/actors/kinds/Buildings.h"

/// A door to another area of the map, for heroes and soldiers that were sent through it. Units wait
/// at the door, and leave together when the first has waited long enough.
class BattleActorTransferDoor : public BattleActorBuilding {
  public:
    using BattleActorBuilding::BattleActorBuilding;

    void State(StateVisitor& visit) const override;
    void Clear() override;
    void OnFixedUpdate(int elaspedTime) override;
    void OnEnterBattle() override;
    const MobaConfigDBMeta::MapAreaTransferConfig* MapAreaTransferConfig() const override {
        return m_MapAreaTransferConfig;
    }

  private:
    void UpdateAreaTarget(int now);
    void UpdateTransfer(int now);
    bool IsWaiting(const BattleActor* actor) const;
    void TransferActor(BattleActor& actor);
    void OnTransferDoorCastChat(BattleActor* actor, bool bInChat) const;

    int m_LastUpdateTime = 0;
    const MobaConfigDBMeta::MapAreaTransferConfig* m_MapAreaTransferConfig = nullptr;
    TList<BattleActor*> m_AroundActorList;                 // scratch list of UpdateAreaTarget()
    TList<InstHandle<BattleActor>> m_EnterReginActorList;  // waiting, in order of arrival
};
