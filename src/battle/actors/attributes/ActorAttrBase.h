#pragma once

#include "battle/actors/AttrBase.h"

class GameCoreDataMgr;

/// The attributes of a unit, indexed by ResAttrType and clamped to the ranges in the tables.
///
/// The base part of EN_ATTR_HP is the unit's current health. It never exceeds the maximum, and
/// keeps its share of it when the maximum changes.
class ActorAttrBase : public AttrBase {
  public:
    ActorAttrBase();

    /// Reads the ranges from the tables, once for all units.
    static void OnInitAttrRange(const GameCoreDataMgr& tables);
    /// Discards the ranges.
    static void ResetRanges();

    void Clear() override;

    using AttrBase::GetAttr;
    int GetAttr(ResAttrType type) { return GetAttr(static_cast<int>(type)); }

  protected:
    int ComputeValue(int id, const ST_ATTR& attr) const override;
    void ModifiedAttrStart(int id) override;
    void ModifiedAttrEnd(int id) override;

  private:
    void SetHealth(int health);

    int m_LastModifVal = 0;      // maximum health before the current change
    int m_LastModifPrecent = 0;  // the share of health before it, in 1/10000
};
