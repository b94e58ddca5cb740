/*
 * Carries the outcome of a battle to the result windows, with shared ownership of the battle and
 * its statistics until Release() drops them.
 */
#pragma once

#include <memory>

#include "battle/Fwd.h"
#include "net_messages/BattleHistoryFwd.h"

/// The end of a battle, for the result window.
struct BattleSettleParam {
    bool bNetBattle = false;
    BattleRusult battleResult{};
    LegionType myLegionType{};
    BattleTeamType myTeamType{};
    std::shared_ptr<const CSStatisticsBattle> statisticsBattle;
    std::shared_ptr<proto::S2cBattleResultNotify> battleResultNotify;
    bool m_bTimeOver = false;
    bool m_bOnlyShowScore = false;
    bool m_bNewGuide = false;
    bool m_bWeakGuide = false;

    // Only the shared pointers are dropped; the result, teams and flags stay readable.
    void Release() {
        statisticsBattle = nullptr;
        battleResultNotify = nullptr;
    }
};

/// Parameters of a stage's result window.
struct BattleResultParam {
    std::shared_ptr<BattleExport> m_BattleExport;
    std::shared_ptr<BattleSettleParam> m_BattleSettleParam;

    void Release() {
        m_BattleExport = nullptr;
        // Empties the shared object itself, so other holders of it lose the statistics and result
        // too.
        if (m_BattleSettleParam) m_BattleSettleParam->Release();
        m_BattleSettleParam = nullptr;
    }
};
