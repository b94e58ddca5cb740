#pragma once

#include <cstdint>

#include "battle/Names.h"

/// How many applied effects of each kind hold a unit. A kind is at work while its count is not 0.
class BuffEffectSet {
  public:
    void InRef(BuffEffectType type);
    void DeRef(BuffEffectType type);
    void Reset(BuffEffectType type);
    void Clear() { *this = {}; }
    /// False for a kind outside the table.
    bool IsActive(BuffEffectType type) const;

    void State(StateVisitor& visit) const;

  private:
    /// Eight bits: the 256th effect of a kind frees the unit. Tables rely on no such number.
    uint8_t iFlag[82] = {};
};

/// What statuses force a unit's mind to do, or keep it from.
class BuffAIAutoStatusSet {
  public:
    void SetAutoFlag(Bev_AIAutoControlType type, bool flag);
    bool GetAutoFlag(Bev_AIAutoControlType type) const;
    void SetReverseAutoFlag(Bev_AIAutoControlType type, bool flag);
    bool GetReverseAutoFlag(Bev_AIAutoControlType type) const;
    void SetAllReverseAutoFlag(bool flag);
    void Clear() { *this = {}; }

    void State(StateVisitor& visit) const;

  private:
    bool m_bForWard_AutoBevFlag[13] = {};
    bool m_bReverse_AutoBevFlag[13] = {};
};
