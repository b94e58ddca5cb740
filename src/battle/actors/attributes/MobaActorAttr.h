#pragma once

#include "battle/actors/attributes/ActorAttrBase.h"

/// The attributes of a unit in a battle, which is told of each change.
class MobaActorAttr : public ActorAttrBase {
  public:
    explicit MobaActorAttr(BattleActor* owner);

    /// Loads the unit's row and fills its health.
    void OnInit();
    void OnLevelUp() { OnLoadAttrFromDb(); }

    void Clear() override;

    int GetHP();
    int GetHPMax();
    /// Health becomes the maximum, or that share of it in 1/10000.
    void FillHpMpMax();
    void FillHpPrecent(int precent);
    /// Evasion pays less and less.
    int GetEvasionRate();

  protected:
    void ModifiedAttrEnd(int id) override;

  private:
    /// The unit keeps it at hand.
    void TellRadius();
    void OnLoadAttrFromDb();
    void LoadHero();
    void LoadMonster();
    void OnHandleSkinAttr();
    void OnInitPlayerLevelBaseAttrAdd();
    void SetBase(ResAttrType type, int value);
    void AddBase(ResAttrType type, int value);

    BattleActor* m_Owner;
};
