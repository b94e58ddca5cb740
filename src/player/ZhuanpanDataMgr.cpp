/*
 * Tracks the prize wheel: the player's progress towards each prize, the number of spins, the gifts
 * bought and whether a red dot is due. OnInit lays out the prizes from the table and puts the
 * player's progress on top through Apply, which also handles each spin reply. Quests and gift
 * offers are not kept here but read from ActivityDataMgr and ShopDataMgr on each call, so both
 * must exist by then.
 */
#include "player/ZhuanpanDataMgr.h"

#include <algorithm>

#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Login.h"
#include "net_messages/Tasks.h"
#include "player/PlayerDataMgr.h"
#include "player/Requests.h"
#include "player/ShopDataMgr.h"
#include "tables/Enumerations.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Turntable.h"
#include "tables/lobby/Activities.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Shop.h"

namespace {

const ActivityDataMgr& Activities() {
    return *PlayerDataMgr::GetDataMgr<ActivityDataMgr>();
}

bool HasClaimableReward(const ZhuanpanDataMgr::Quests& quests) {
    using enum MobaResDBMeta::ActivityQuestState;
    return std::ranges::any_of(
        quests, [](const auto& quest) { return quest->quest_state == ACTIVITYQUESTSTATE_FINISH; });
}

bool IsFreeGift(const ShopDataMgr::Offer& gift) {
    using enum MobaResDBMeta::MoneyType;
    // A limitCount of 0 means no limit. With a limit of 1, the gift is sold out once buyCount
    // reaches 1.
    const bool isSoldOut = gift->limitCount >= 1 && gift->buyCount >= gift->limitCount;
    return !isSoldOut && std::ranges::any_of(gift->shopBuyWay, [](const ShopBuyWayData& way) {
        return way.moneyType == MONEYTYPE_FREE || way.moneyType == MONEYTYPE_ADV;
    });
}

}  // namespace

void ZhuanpanDataMgr::OnCreate() {
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&ZhuanpanDataMgr::OnS2cStartActiveWheelRsp>(this);
    server.AddListener<&ZhuanpanDataMgr::OnS2cSyncActivityWheelGiftInfo>(this);
}

void ZhuanpanDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    m_ZhuanpanItemDatas.clear();
    m_GiftBuyInfos.clear();
    m_WheelTimes = 0;
    // The prizes must be in the list before Apply runs, because it skips ids that it can't find.
    for (const auto* row : GameDataMgr::Instance()->GetGameDataList<ResZhuanpanAwardDescExport>())
        m_ZhuanpanItemDatas.push_back({.id = row->iID(),
                                       .limitNum = row->iLiMitNum(),
                                       .guaranteeNum = row->iGuaranteeNum(),
                                       .weight = row->iWight()});
    if (!rsp.Data->active_wheel) return;
    const proto::ActivityWheelData& wheel = *rsp.Data->active_wheel;
    Apply(wheel.wheel_data);
    for (const auto& gift : wheel.wheel_gift_data) m_GiftBuyInfos[gift.tid] = gift.count;
    m_WheelTimes = wheel.wheel_times;
}

void ZhuanpanDataMgr::Apply(const std::vector<proto::ActivityWheel>& wheel) {
    for (const proto::ActivityWheel& field : wheel) {
        const auto item =
            std::ranges::find(m_ZhuanpanItemDatas, field.item_id, &ZhuanpanItemData::id);
        if (item == m_ZhuanpanItemDatas.end()) continue;
        // The server's counts are totals and replace the old ones. A prize that the message leaves
        // out keeps its counts.
        item->missNum = field.guaranteed_times;
        item->awardNum = field.award_times;
    }
}

// --- queries ---

const ZhuanpanItemData* ZhuanpanDataMgr::GetZhuanpanData(int id) const {
    // The result points into the vector. It stays valid until the next OnInit, since Apply changes
    // the elements in place.
    const auto field = std::ranges::find(m_ZhuanpanItemDatas, id, &ZhuanpanItemData::id);
    return field == m_ZhuanpanItemDatas.end() ? nullptr : &*field;
}

int ZhuanpanDataMgr::GetBuyCnt(int tid) const {
    const auto gift = m_GiftBuyInfos.find(tid);
    return gift == m_GiftBuyInfos.end() ? 0 : gift->second;
}

ZhuanpanDataMgr::Quests ZhuanpanDataMgr::GetZhuanpanTaskData() {
    return Activities().GetCfgQuests("ZhuanpanDaily");
}
ZhuanpanDataMgr::Quests ZhuanpanDataMgr::GetZhuanpanProgressData() {
    return Activities().GetCfgQuests("ZhuanpanProgress");
}

bool ZhuanpanDataMgr::IsOpenActivity() const {
    using enum MobaResDBMeta::ActivityDurationType;
    // The activity's id comes from the configuration of the daily quests; without a matching row
    // the wheel counts as closed.
    const auto* row =
        RowOf<ResActivityDescExport>(Activities().GetCfgValue("ZhuanpanDaily", "ActivityID"));
    if (!row) return false;
    const int type = row->chDurationType();
    // A perpetual activity is open without a look at its time; others close when no time is left.
    return ACTIVITYDURATIONTYPE_PERPETUAL == type ||
           ActivityUtils::GetActivityLeftTime(type, row->GetDurationParam(0),
                                              row->GetDurationParam(1)) > 0;
}

bool ZhuanpanDataMgr::IsRedpointByTask() {
    return HasClaimableReward(GetZhuanpanTaskData());
}

bool ZhuanpanDataMgr::IsRedPointByGift() {
    const auto* gifts = PlayerDataMgr::GetDataMgr<ShopDataMgr>()->GetShopDataByShopType(
        MobaResDBMeta::ShopSheet::SHOPSHEET_ZHUANPANGIFT);
    // No gift list means no red dot.
    return gifts && std::ranges::any_of(*gifts, IsFreeGift);
}

bool ZhuanpanDataMgr::IsVisiableRedPoint() {
    // The shop is searched last, and only if no quest has a reward waiting.
    return HasClaimableReward(GetZhuanpanProgressData()) || IsRedpointByTask() ||
           IsRedPointByGift();
}

// --- spinning ---

void ZhuanpanDataMgr::OnC2sStartActiveWheelReq(int timeTimes) {
    if (Requests::MustWait<proto::C2sStartActiveWheelReq>()) return;  // one spin at a time
    proto::C2sStartActiveWheelReq request;
    request.times = timeTimes;
    Requests::Send(request);
}

void ZhuanpanDataMgr::OnS2cStartActiveWheelRsp(const proto::S2cStartActiveWheelRsp& rsp) {
    // The server may repeat its answer, which must not count or show the same spin twice.
    if (!Requests::IsPending<proto::C2sStartActiveWheelReq>()) return;
    if (!Requests::CheckReplyWithReasonText<proto::C2sStartActiveWheelReq>(rsp)) return;
    Apply(rsp.active_wheel);
    // The reply carries only the spins it covers, so they are added: 20 and a reply for 10 give
    // 30. Apply sets totals and could run twice without harm, but this sum could not.
    m_WheelTimes += rsp.times;
    UIManager::PostMessage(UIMsgIDDef::UI_WHEEL_AWARD_RSP, rsp.award_ids, rsp.times);
}

void ZhuanpanDataMgr::OnS2cSyncActivityWheelGiftInfo(
    const proto::S2cSyncActivityWheelGiftInfo& notify) {
    // Replaces the count, adding the gift if it is new.
    m_GiftBuyInfos[notify.tid] = notify.count;
    UIManager::PostMessage(UIMsgIDDef::UI_WHEEL_GIFT_SYNC);
}
