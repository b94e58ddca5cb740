/*
 * Limits unit attributes to ranges shared by all units and keeps health in step with its maximum.
 * ModifiedAttrStart must run before a change and ModifiedAttrEnd after it, because the second
 * rescales health with the share that the first saved.
 */
#include "battle/actors/attributes/ActorAttrBase.h"

#include <algorithm>
#include <array>
#include <optional>

#include "tables/Enumerations.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"

using enum ResAttrType;

namespace {

constexpr int kAttributes = static_cast<int>(EN_ATTR_MAX);

struct Range {
    int min = INT32_MIN, max = INT32_MAX;
};
std::optional<std::array<Range, kAttributes>> ranges;

}  // namespace

ActorAttrBase::ActorAttrBase() : AttrBase(kAttributes) {}

void ActorAttrBase::OnInitAttrRange(const GameCoreDataMgr& tables) {
    if (ranges) return;
    ranges.emplace();
    // An attribute without a row keeps the full int range.
    for (int id = 0; id < kAttributes; ++id)
        if (const auto* row = tables.GetGameData<ResMobaAttrRangeExport>(id))
            (*ranges)[id] = {row->iMinVal(), row->iMaxVal()};
}

void ActorAttrBase::ResetRanges() {
    ranges.reset();
}

void ActorAttrBase::Clear() {
    AttrBase::Clear();
    m_LastModifVal = m_LastModifPrecent = 0;
}

int ActorAttrBase::ComputeValue(int id, const ST_ATTR& attr) const {
    const Range range = ranges ? (*ranges)[id] : Range{};
    // The minimum is applied last, so it wins if a row has its limits crossed. Before the ranges
    // are loaded, values pass unchanged.
    return std::max(std::min(AttrBase::ComputeValue(id, attr), range.max), range.min);
}

void ActorAttrBase::ModifiedAttrStart(int id) {
    m_LastModifPrecent = 10000;
    if (EN_ATTR_MAX_HP != id) return;
    m_LastModifVal = GetAttr(EN_ATTR_MAX_HP);
    m_LastModifPrecent =
        m_LastModifVal ? static_cast<int>(int64_t{GetAttr(EN_ATTR_HP)} * 10000 / m_LastModifVal)
                       : 0;
}

void ActorAttrBase::ModifiedAttrEnd(int id) {
    const int max = GetAttr(EN_ATTR_MAX_HP);
    if (EN_ATTR_MAX_HP == id) {
        // With 300 of 400 health the saved share is 7500, so a new maximum of 600 gives 450. The
        // product needs 64 bits.
        const int health = static_cast<int>(int64_t{max} * m_LastModifPrecent / 10000);
        SetHealth(max > m_LastModifVal ? health : std::min(max, std::max(0, health)));
    } else if (EN_ATTR_HP == id && GetAttr(EN_ATTR_HP) > max) {
        SetHealth(max);
    }
}

/// Sends no event: displays of health also listen to its maximum.
void ActorAttrBase::SetHealth(int health) {
    constexpr int kHealth = static_cast<int>(EN_ATTR_HP);
    Slot(kHealth).iBaseAdd = health;
    // The slot was written directly, so the cached value must be dropped here.
    InvalidateCache(kHealth);
}
