/*
 * Keeps one entry for each card type found in the tables and answers questions about it. The login
 * fills the map from the table rows and then lays the server's list of cards over it; later
 * notifications replace that list through the same Apply() and tell the UI.
 */
#include "player/MonthCardDataMgr.h"

#include <algorithm>

#include "foundation/LogUtils.h"
#include "net/NetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Cards.h"
#include "net_messages/Login.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Shop.h"

void MonthCardDataMgr::OnCreate() {
    NetMgr::Instance()
        ->GetNetRecvLogicMsgHandler()
        ->AddListener<&MonthCardDataMgr::OnS2cMonthcardNotify>(this);
}

void MonthCardDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    m_MonthCardServerDataDic.clear();
    // Types the player does not own get an entry too, inactive and with its table row. If two rows
    // share a type, try_emplace keeps the first.
    for (const auto* row : GameDataMgr::Instance()->GetGameDataList<ResMonthCardDescExport>())
        m_MonthCardServerDataDic.try_emplace(
            MonthCardType{row->iType()},
            MonthCardServerData{.id = row->iID(), .resMonthCardDesc = row});
    if (rsp.Data->month_card) Apply(rsp.Data->month_card->card_infos);
}

void MonthCardDataMgr::Apply(const std::vector<proto::MonthCardInfo>& cards) {
    // The list is complete, not a set of changes: a card missing from it becomes inactive.
    for (auto& [type, card] : m_MonthCardServerDataDic) {
        card.active = false;
        card.buyTime = 0;
    }
    for (const proto::MonthCardInfo& info : cards) {
        const auto* row = RowOf<ResMonthCardDescExport>(info.id);
        // The braces fill MonthCardServerData by position, so they must follow the order of its
        // fields. An unknown id is logged and skipped, and the remaining cards still apply.
        if (row)
            m_MonthCardServerDataDic[MonthCardType{row->iType()}] = {info.id, true, info.buy_ts,
                                                                     info.day, row};
        else
            LogUtils::LogError("OnS2cMonthcardNotify.monthCardDesc is null");
    }
}

void MonthCardDataMgr::OnS2cMonthcardNotify(const proto::S2cSyncMonthcardNotify& notify) {
    Apply(notify.card_infos);
    UIManager::PostMessage(UIMsgIDDef::ON_MONTHCARD_ACTIVE);
}

const MonthCardServerData* MonthCardDataMgr::GetMonthCardData(MonthCardType type) const {
    const auto card = m_MonthCardServerDataDic.find(type);
    return card == m_MonthCardServerDataDic.end() ? nullptr : &card->second;
}

int MonthCardDataMgr::GetMonCardLeftDay(MonthCardType type) const {
    const MonthCardServerData* card = GetMonthCardData(type);
    return card ? card->leftDay : 0;
}

bool MonthCardDataMgr::IsHasMonthAuthority(Authority authorityType) const {
    return std::ranges::any_of(m_MonthCardServerDataDic, [&](const auto& entry) {
        const MonthCardServerData& card = entry.second;
        if (!card.active || !card.resMonthCardDesc) return false;
        // The list of privileges has no length here; the first null ends it.
        for (int i = 0; const auto* authority = card.resMonthCardDesc->GetAuthority(i); ++i)
            if (authority->iType() == authorityType) return true;
        return false;
    });
}
