#pragma once

#include "base/TList.h"
#include "battle/actors/kinds/Buildings.h"

/// Carries heroes and soldiers who were sent to it to another area of the map. They wait inside for
/// a moment, and leave together with the first one.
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
    void Carry(BattleActor& actor);
    void OnTransferDoorCastChat(BattleActor* actor, bool bInChat) const;

    int m_LastUpdateTime = 0;
    const MobaConfigDBMeta::MapAreaTransferConfig* m_MapAreaTransferConfig = nullptr;
    TList<BattleActor*> m_AroundActorList;                 // of the refresh that is under way
    TList<InstHandle<BattleActor>> m_EnterReginActorList;  // who waits, in order of arrival
};
