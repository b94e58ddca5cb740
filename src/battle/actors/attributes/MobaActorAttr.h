#pragma once

#include "battle/actors/AttrBase.h"

/// The attributes of a unit, by ResAttrType, each held in the range that its table row gives.
///
/// Health is one of them: its base part is what the unit has left. It keeps its share when the
/// maximum changes, and never exceeds it.
class MobaActorAttr : public AttrBase {
  public:
    explicit MobaActorAttr(BattleActor* owner);

    /// Loads the unit's row and fills its health.
    void OnInit();
    void OnLevelUp() { OnLoadAttrFromDb(); }
    void Clear() override;

    int GetAttr(int id) override;
    int GetAttr(ResAttrType type) { return GetAttr(static_cast<int>(type)); }
    int GetHP();
    int GetHPMax();
    /// Health becomes the maximum, or that share of it in 1/10000.
    void FillHpMpMax();
    void FillHpPrecent(int precent);
    /// Evasion pays less and less.
    int GetEvasionRate();

    /// Forgets the ranges. They are read once in a process, from the first battle's rows.
    static void ResetRanges();

  protected:
    void ModifiedAttrStart(int id) override;
    void ModifiedAttrEnd(int id) override;

  private:
    void OnLoadAttrFromDb();
    void LoadHero();
    void LoadMonster();
    void OnHandleSkinAttr();
    void OnInitPlayerLevelBaseAttrAdd();
    void SetBase(ResAttrType type, int value);
    void AddBase(ResAttrType type, int value);
    void SetHealth(int health);

    BattleActor* m_Owner;
    int m_LastModifVal = 0;      // the maximum before the change that is under way
    int m_LastModifPrecent = 0;  // and the share of health then, in 1/10000
};
