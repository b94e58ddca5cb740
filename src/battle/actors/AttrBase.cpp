/*
 * Keeps each attribute as separate parts and computes its value only when GetAttr() asks, then
 * caches the result. AttrOpeAdd() and AttrOpeSet() pick a part, change it between two hooks and
 * drop the cached value, so that the next read runs ComputeValue() again. Derived classes can
 * override the hooks and the formula.
 */
#include "battle/actors/AttrBase.h"

#include <algorithm>

#include "base/MathUtils.h"
#include "base/StateVisitor.h"
#include "foundation/LogUtils.h"
#include "tables/battle/Attributes.h"

void ST_ATTR::Clear() {
    const int teamGroup = iTeamGroupBaseAdd;
    *this = {};
    iTeamGroupBaseAdd = teamGroup;
}

bool ST_ATTR::IsUntouched() const {
    // OR instead of a sum, so that parts of opposite sign, such as 5 and -5, do not pass for
    // untouched.
    return !(iBaseAdd | iUpAdd | iBaseMulti | iUpMulti | iAllMulti | iTeamGroupBaseAdd);
}

void ST_ATTR::State(StateVisitor& visit) const {
    visit("iBaseAdd", iBaseAdd);
    visit("iUpAdd", iUpAdd);
    visit("iBaseMulti", iBaseMulti);
    visit("iUpMulti", iUpMulti);
    visit("iAllMulti", iAllMulti);
    visit("iTeamGroupBaseAdd", iTeamGroupBaseAdd);
}

AttrBase::AttrBase(int attributes)
    : m_CachedValues(std::make_unique<int[]>(static_cast<size_t>(attributes))),
      m_Attrs(std::make_unique<ST_ATTR[]>(static_cast<size_t>(attributes))),
      m_Count(static_cast<uint32_t>(attributes)) {
    // The new array holds zeros, which GetAttr() would take for cached values.
    std::fill_n(m_CachedValues.get(), m_Count, kNotCached);
}

void AttrBase::Clear() {
    for (ST_ATTR& attr : All()) attr.Clear();
    std::fill_n(m_CachedValues.get(), m_Count, kNotCached);
}

void AttrBase::AttrOpeAdd(int id, int value, ATTRADDTYPE addType) {
    if (!Has(id)) return;
    ModifiedAttrStart(id);
    if (int* part = Part(Slot(id), addType)) *part += value;
    // Must come before the end hook, so that an override reading the attribute there gets the new
    // value.
    InvalidateCache(id);
    ModifiedAttrEnd(id);
}

void AttrBase::AttrOpeSet(int id, int value, ATTRADDTYPE addType) {
    if (!Has(id)) return;
    int* part = Part(Slot(id), addType);
    if (!part || *part == value) return;
    ModifiedAttrStart(id);
    *part = value;
    InvalidateCache(id);
    ModifiedAttrEnd(id);
}

/// Reports only attributes that were changed. Most are not, above all the many that skills have.
void AttrBase::State(StateVisitor& visit) const {
    int id = 0;
    for (const ST_ATTR& attr : All()) {
        if (!attr.IsUntouched()) {
            visit.Begin("m_Attrs", id);
            attr.State(visit);
            visit.End();
        }
        // Counts skipped attributes too, since the id is the array index.
        ++id;
    }
}

void AttrBase::LogMissing(int id) {
    LogUtils::LogError("AttrBase no attribute {0}", id);
}

ST_ATTR& AttrBase::Slot(int id) {
    return const_cast<ST_ATTR&>(std::as_const(*this).Slot(id));
}

const ST_ATTR& AttrBase::Slot(int id) const {
    static const ST_ATTR none;
    return Has(id) ? m_Attrs[id] : none;
}

int AttrBase::ComputeValue(int, const ST_ATTR& attr) const {
    const int64_t base = int64_t{attr.iBaseAdd} + attr.iTeamGroupBaseAdd, up = attr.iUpAdd;
    // The bonuses add up and do not compound. Example: base 1000 + 200 from the team group, up
    // 300, iUpMulti 2000, iAllMulti 1000, iBaseMulti 500 give 1200 + 300 + 60 + 150 + 60 = 1770.
    // Each division truncates on its own.
    const int64_t result = base + up + up * attr.iUpMulti / 10000 +
                           attr.iAllMulti * (base + up) / 10000 + base * attr.iBaseMulti / 10000;
    // A result of INT32_MIN equals kNotCached, and is just computed again at each read.
    return MathUtils::Clamp(result, INT32_MIN, INT32_MAX);
}

int* AttrBase::Part(ST_ATTR& attr, ATTRADDTYPE addType) {
    switch (addType) {
        case ATTRADDTYPE::ATTRADD_BASE:
            return &attr.iBaseAdd;
        case ATTRADDTYPE::ATTRADD_UPADD:
            return &attr.iUpAdd;
        case ATTRADDTYPE::ATTRADD_BASEMUL:
            return &attr.iBaseMulti;
        case ATTRADDTYPE::ATTRADD_UPADDMUL:
            return &attr.iUpMulti;
        case ATTRADDTYPE::ATTRADD_ALLMUL:
            return &attr.iAllMulti;
        case ATTRADDTYPE::ATTRADD_TEAMGROUPBASEADD:
            return &attr.iTeamGroupBaseAdd;
    }
    return nullptr;
}
