/*
 * Keeps an account's soul records in a capped list whose last entry is the current battle.
 * SetNewSoulData() appends that entry, and SetBattleResult() fills in its outcome afterwards.
 */
#include "player/AccountDataConfig.h"

void AccountData::OnClear() {
    m_PlayerID = -1;
    m_Gold = m_Generation = 0;
    m_Time = 0;
    m_NickName.clear();
    ClearSoulRecordData();
}

SoulRecordData* AccountData::GetCurrentSoulData() const {
    return m_SoulRecordDataLst.empty() ? nullptr : m_SoulRecordDataLst.back().get();
}

void AccountData::SetNewSoulData(const SoulRecordData& soulRecordData) {
    constexpr size_t kMaxRecords = 999;
    // Dropping the oldest before adding keeps the size at 999 or less.
    if (m_SoulRecordDataLst.size() >= kMaxRecords)
        m_SoulRecordDataLst.erase(m_SoulRecordDataLst.begin());
    // The result fields are not copied; they keep their defaults until SetBattleResult().
    auto record = std::make_shared<SoulRecordData>();
    record->m_SoulID = soulRecordData.m_SoulID;
    record->m_CharacterID = soulRecordData.m_CharacterID;
    record->m_SoulValueList = soulRecordData.m_SoulValueList;
    m_SoulRecordDataLst.push_back(std::move(record));
}

void AccountData::SetBattleResult(float endTime, int32_t lastTime, bool bWin) {
    SoulRecordData* record = GetCurrentSoulData();
    if (!record) return;
    record->m_BattleEndTime = endTime;
    record->m_BattleLastTime = lastTime;
    record->m_bWin = bWin;
}
