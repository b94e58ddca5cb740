/*
 * Counts the effects applied per kind and mirrors in a bit mask which counts are not 0, and keeps
 * two arrays of flags for AI behaviour. Lookups by kind go through Of, so a kind out of range
 * changes nothing and reads as false. InRef, DeRef and Reset update count and mask together, as
 * the inline queries read only the mask.
 */
#include "battle/skills/buffs/BuffFlags.h"

#include <algorithm>
#include <iterator>

#include "base/StateVisitor.h"
#include "foundation/LogUtils.h"
#include "tables/battle/Buffs.h"

namespace {

/// Returns the entry of a kind, or null for an unknown kind.
template <class Entries, class Kind>
auto* Of(Entries& entries, Kind kind) {
    // A negative kind becomes a huge unsigned index, so one comparison rejects both ends.
    const auto index = static_cast<uint32_t>(kind);
    return index < std::size(entries) ? &entries[index] : nullptr;
}

}  // namespace

void BuffEffectSet::InRef(BuffEffectType type) {
    constexpr auto kKinds = static_cast<size_t>(BuffEffectType::BUFFEFFECTTYPE_MAX);
    static_assert(sizeof(iFlag) == kKinds, "iFlag has one entry for each BuffEffectType");
    static_assert(kKinds <= sizeof(m_Active) * 8);
    if (uint8_t* count = Of(iFlag, type)) m_Active.Set(type, ++*count != 0);
}

void BuffEffectSet::DeRef(BuffEffectType type) {
    uint8_t* count = Of(iFlag, type);
    // Refusing a count of 0 keeps it from wrapping to 255, which would leave the kind active.
    if (!count || *count == 0) return LogUtils::LogError("BuffEffectSet flag error");
    // With two effects applied, the first call leaves 1 and the bit set; the second clears it.
    m_Active.Set(type, --*count != 0);
}

// Drops all references at once, so a later DeRef for one of them finds 0 and logs an error.
void BuffEffectSet::Reset(BuffEffectType type) {
    uint8_t* count = Of(iFlag, type);
    if (!count) return;
    *count = 0;
    m_Active.Set(type, false);
}

bool BuffEffectSet::IsActive(BuffEffectType type) const {
    const uint8_t* count = Of(iFlag, type);
    return count && *count != 0;
}

void BuffEffectMask::State(StateVisitor& visit) const {
    visit("m_Bits", m_Bits);
}

void BuffEffectSet::State(StateVisitor& visit) const {
    visit("m_Active", m_Active);
    visit("iFlag", iFlag);
}

void BuffAIAutoStatusSet::SetAutoFlag(Bev_AIAutoControlType type, bool flag) {
    if (bool* entry = Of(m_bForWard_AutoBevFlag, type)) *entry = flag;
}

bool BuffAIAutoStatusSet::GetAutoFlag(Bev_AIAutoControlType type) const {
    const bool* entry = Of(m_bForWard_AutoBevFlag, type);
    return entry && *entry;
}

void BuffAIAutoStatusSet::SetReverseAutoFlag(Bev_AIAutoControlType type, bool flag) {
    if (bool* entry = Of(m_bReverse_AutoBevFlag, type)) *entry = flag;
}

bool BuffAIAutoStatusSet::GetReverseAutoFlag(Bev_AIAutoControlType type) const {
    const bool* entry = Of(m_bReverse_AutoBevFlag, type);
    return entry && *entry;
}

void BuffAIAutoStatusSet::SetAllReverseAutoFlag(bool flag) {
    std::ranges::fill(m_bReverse_AutoBevFlag, flag);
}

void BuffAIAutoStatusSet::State(StateVisitor& visit) const {
    visit("m_bForWard_AutoBevFlag", m_bForWard_AutoBevFlag);
    visit("m_bReverse_AutoBevFlag", m_bReverse_AutoBevFlag);
}
