/*
 * Keeps small fixed tables of what was added to attributes, split by kind of addition. Add() finds
 * the entry for an owner and attribute or claims a free one, and Remove() and Get() work on that
 * same entry. An entry stays claimed even when its parts return to 0, until the whole record is
 * cleared.
 */
#include "battle/skills/buffs/BuffAttrRecord.h"

#include <algorithm>

#include "base/StateVisitor.h"
#include "foundation/LogUtils.h"

namespace {

constexpr int kParts = 5;  // ATTRADD_BASE to ATTRADD_ALLMUL

// The attribute must not be 0, as that would match a free entry.
template <class Records>
auto* Find(Records& records, int owner, int attrID) {
    const auto found = std::ranges::find_if(records, [&](const auto& record) {
        return record.attrID == attrID && record.owner == owner;
    });
    return found == std::end(records) ? nullptr : &*found;
}

// Addition types count from 1, so 1 to 5 map to parts 0 to 4; others give null.
template <class Record>
auto* Part(Record& record, ATTRADDTYPE addType) {
    const int part = static_cast<int>(addType) - 1;
    return part >= 0 && part < kParts ? &record.parts[part] : nullptr;
}

}  // namespace

void BuffAttrRecord::Add(Records& records, int owner, int attrID, int value, ATTRADDTYPE addType) {
    Record* record = Find(records, owner, attrID);
    if (!record) {
        record = std::ranges::find(records, 0, &Record::attrID);
        if (record == std::end(records)) {
            // With four other attributes recorded, the value is logged as an error and not stored.
            LogUtils::LogError("BuffAttrRecord AttrRecordAdd not find!");
            return;
        }
        *record = {.owner = owner, .attrID = attrID};
    }
    // Adding 100 and then 50 to the same part leaves 150.
    if (int* part = Part(*record, addType)) *part += value;
}

void BuffAttrRecord::Remove(Records& records, int owner, int attrID, int value,
                            ATTRADDTYPE addType) {
    Record* record = Find(records, owner, attrID);
    if (!record) {
        LogUtils::LogError("BuffAttrRecord AttrRecordRemove not find!");
    } else if (int* part = Part(*record, addType)) {
        *part -= value;
    }
}

// Returns 0 for a missing entry, with an error logged, and for an unknown addition type, without
// one.
int BuffAttrRecord::Get(const Records& records, int owner, int attrID, ATTRADDTYPE addType) {
    const Record* record = Find(records, owner, attrID);
    if (!record) {
        LogUtils::LogError("BuffAttrRecord GetRecordAttr not find!");
        return 0;
    }
    const int* part = Part(*record, addType);
    return part ? *part : 0;
}

void BuffAttrRecord::State(StateVisitor& visit) const {
    visit("m_Attrs", m_Attrs);
    visit("m_SkillDescAttr", m_SkillDescAttr);
}

void BuffAttrRecord::Record::State(StateVisitor& visit) const {
    visit("owner", owner);
    visit("attrID", attrID);
    visit("parts", parts);
}
