#pragma once

#include <cstdint>

#include "battle/Fwd.h"

/// A set of effect kinds that are checked together.
class BuffEffectMask {
  public:
    constexpr BuffEffectMask(std::initializer_list<BuffEffectType> types) {
        for (const BuffEffectType type : types) Set(type, true);
    }
    constexpr void Set(BuffEffectType type, bool isOn) {
        const auto index = static_cast<size_t>(type);
        const uint64_t bit = uint64_t{1} << index % 64;
        m_Bits[index / 64] = isOn ? m_Bits[index / 64] | bit : m_Bits[index / 64] & ~bit;
    }
    constexpr bool Intersects(const BuffEffectMask& other) const {
        return (m_Bits[0] & other.m_Bits[0]) != 0 || (m_Bits[1] & other.m_Bits[1]) != 0;
    }

    constexpr bool IsEmpty() const { return (m_Bits[0] | m_Bits[1]) == 0; }

    void State(StateVisitor& visit) const;

  private:
    uint64_t m_Bits[2] = {};
};

/// Counts the applied effects of each kind on a unit. A kind is active while its count is not 0.
class BuffEffectSet {
  public:
    void InRef(BuffEffectType type);
    void DeRef(BuffEffectType type);
    void Reset(BuffEffectType type);
    void Clear() { *this = {}; }
    /// False for an unknown kind.
    bool IsActive(BuffEffectType type) const;
    bool IsAnyActive(const BuffEffectMask& types) const { return m_Active.Intersects(types); }
    bool IsAnyActive() const { return !m_Active.IsEmpty(); }

    void State(StateVisitor& visit) const;

  private:
    /// The kinds whose count is not 0. Kept separately, as it is checked many times per frame.
    BuffEffectMask m_Active{};
    /// 8 bits: a 256th effect of a kind would free the unit, but no table has that many.
    uint8_t iFlag[82] = {};
};

/// Behaviour that statuses force on a unit's AI, or forbid.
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
