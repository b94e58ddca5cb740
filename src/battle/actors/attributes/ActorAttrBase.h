#pragma once

#include "battle/actors/AttrBase.h"

class GameCoreDataMgr;

/// The attributes of a unit, by ResAttrType, each held in the range that its table row gives.
///
/// Health is one of them: its base part is what the unit has left. It keeps its share when the
/// maximum changes, and never exceeds it.
class ActorAttrBase : public AttrBase {
  public:
    ActorAttrBase();

    /// The ranges are read once, and hold for all units from then on.
    static void OnInitAttrRange(const GameCoreDataMgr& tables);
    /// Forgets them.
    static void ResetRanges();

    void Clear() override;

    using AttrBase::GetAttr;
    int GetAttr(ResAttrType type) { return GetAttr(static_cast<int>(type)); }

  protected:
    int Result(int id, const ST_ATTR& attr) const override;
    void ModifiedAttrStart(int id) override;
    void ModifiedAttrEnd(int id) override;

  private:
    void SetHealth(int health);

    int m_LastModifVal = 0;      // the maximum before the change that is under way
    int m_LastModifPrecent = 0;  // and the share of health then, in 1/10000
};
