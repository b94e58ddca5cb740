#pragma once

// Ready for use: nothing in the game needs it yet.

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

/// The result of a battle with one soul.
struct SoulRecordData {
    using Values = std::shared_ptr<std::vector<int32_t>>;

    int32_t m_SoulID = 0;
    int32_t m_CharacterID = 0;
    Values m_SoulValueList = std::make_shared<std::vector<int32_t>>();
    float m_BattleEndTime = 0;
    int32_t m_BattleLastTime = 0;
    bool m_bWin = false;
};

/// An account on this device and its latest records.
class AccountData {
  public:
    using Souls = std::vector<std::shared_ptr<SoulRecordData>>;

    int32_t m_PlayerID = 0;  // -1 for no account
    int32_t m_Gold = 0;
    float m_Time = 0;
    std::string m_NickName;
    int32_t m_Generation = 0;

    /// Clears everything except the chosen souls.
    void OnClear();
    void OnReset() { OnClear(); }

    void ClearSoulRecordData() { m_SoulRecordDataLst.clear(); }
    /// The newest record; null when there are no records.
    SoulRecordData* GetCurrentSoulData() const;
    const Souls& GetCurAccountAllSoulRecordData() const { return m_SoulRecordDataLst; }
    /// Starts a new record, which shares the value list of `soulRecordData`. Keeps the newest 999.
    void SetNewSoulData(const SoulRecordData& soulRecordData);
    /// Sets the result of the newest record, if there is one.
    void SetBattleResult(float endTime, int32_t lastTime, bool bWin);

    const std::shared_ptr<Souls>& GetCurAccountSoulChioceData() const {
        return m_SoulChioceDataLst;
    }
    void ClearSoulChioceData() { m_SoulChioceDataLst->clear(); }
    void SetSoulChioceData(std::shared_ptr<Souls> list) { m_SoulChioceDataLst = std::move(list); }

  private:
    Souls m_SoulRecordDataLst;  // oldest first
    std::shared_ptr<Souls> m_SoulChioceDataLst = std::make_shared<Souls>();
};

struct AccountDataConfig {
    std::array<AccountData, 3> m_AccountList;
};
