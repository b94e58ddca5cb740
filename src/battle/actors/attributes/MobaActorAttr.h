#pragma once

#include "battle/actors/attributes/ActorAttrBase.h"

/// The attributes of a unit in a battle. Notifies the unit of each change.
class MobaActorAttr : public ActorAttrBase {
  public:
    explicit MobaActorAttr(BattleActor* owner);

    /// Loads the unit's row and fills its health.
    void OnInit();
    void OnLevelUp() { OnLoadAttrFromDb(); }

    void Clear() override;

    int GetHP();
    int GetHPMax();
    /// Sets health to its maximum, or to a share of it in 1/10000.
    void FillHpMpMax();
    void FillHpPrecent(int precent);
    /// Evasion with diminishing returns.
    int GetEvasionRate();

  protected:
    void ModifiedAttrEnd(int id) override;

  private:
    /// The unit caches the collider radius.
    void UpdateRadius();
    void OnLoadAttrFromDb();
    void LoadHero();
    void LoadMonster();
    void OnHandleSkinAttr();
    void OnInitPlayerLevelBaseAttrAdd();
    void SetBase(ResAttrType type, int value);
    void AddBase(ResAttrType type, int value);

    BattleActor* m_Owner;
};
