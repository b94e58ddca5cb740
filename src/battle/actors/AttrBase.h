#pragma once

#include <memory>
#include <span>

#include "battle/Fwd.h"

/// One attribute, kept in parts, so that buffs, equipment and runes can each take back exactly what
/// they added. Multipliers are in 1/10000.
struct ST_ATTR {
    int iBaseAdd = 0;
    int iUpAdd = 0;
    int iBaseMulti = 0;
    int iUpMulti = 0;
    int iAllMulti = 0;
    int iTeamGroupBaseAdd = 0;

    /// Keeps iTeamGroupBaseAdd.
    void Clear();
    bool IsUntouched() const;
    void State(StateVisitor& visit) const;
};

/// A set of attributes, indexed by id. An unknown id is logged and reads as 0.
class AttrBase {
  public:
    explicit AttrBase(int attributes);
    virtual ~AttrBase() = default;

    virtual void Clear();
    int GetAttr(int id) {
        if (!Has(id)) return 0;
        int& result = m_CachedValues[static_cast<size_t>(id)];
        if (result == kNotCached) result = ComputeValue(id, Slot(id));
        return result;
    }
    int GetBaseAttr(int id) const { return Slot(id).iBaseAdd; }
    int GetUpAttr(int id) { return GetAttr(id) - GetBaseAttr(id); }
    int GetAttr_UpAdd(int id) const { return Slot(id).iUpAdd; }
    int GetAttr_BaseMul(int id) const { return Slot(id).iBaseMulti; }
    int GetAttr_UpMul(int id) const { return Slot(id).iUpMulti; }
    int GetAttr_AllMul(int id) const { return Slot(id).iAllMulti; }
    int GetAttr_TeamBaseAdd(int id) const { return Slot(id).iTeamGroupBaseAdd; }

    void AttrOpeAdd(int id, int value, ATTRADDTYPE addType);
    void AttrOpeMove(int id, int value, ATTRADDTYPE addType) { AttrOpeAdd(id, -value, addType); }
    /// Does nothing when the part already has this value.
    void AttrOpeSet(int id, int value, ATTRADDTYPE addType);

    void State(StateVisitor& visit) const;

  protected:
    /// Called before and after each change of a part.
    virtual void ModifiedAttrStart(int /*id*/) {}
    virtual void ModifiedAttrEnd(int /*id*/) {}

    /// Combines the parts into a value.
    virtual int ComputeValue(int id, const ST_ATTR& attr) const;

    ST_ATTR& Slot(int id);
    const ST_ATTR& Slot(int id) const;
    /// Call after changing a part.
    void InvalidateCache(int id) { m_CachedValues[static_cast<size_t>(id)] = kNotCached; }

  private:
    static constexpr int kNotCached = INT32_MIN;

    bool Has(int id) const {
        if (static_cast<uint32_t>(id) < m_Count) return true;
        LogMissing(id);
        return false;
    }
    static void LogMissing(int id);
    static int* Part(ST_ATTR& attr, ATTRADDTYPE addType);
    std::span<ST_ATTR> All() const { return {m_Attrs.get(), m_Count}; }

    // Cached values are stored apart from the parts: each hit reads a dozen attributes of both
    // sides, and changes one.
    const std::unique_ptr<int[]> m_CachedValues;
    const std::unique_ptr<ST_ATTR[]> m_Attrs;
    const uint32_t m_Count;
};
