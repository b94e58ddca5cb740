#include "player/Requests.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine_core/Clock.h"
#include "net/LogicNetMgr.h"
#include "player/AccountDataMgr.h"
#include "player/BagDataMgr.h"
#include "player/EquipDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Items.h"
#include "texts/Connection.h"

namespace {

constexpr auto kVigor = MobaResDBMeta::MoneyType::MONEYTYPE_PASSCARD_VIGOR;

/// The player's vigor, which time restores up to a limit.
struct Vigor {
    int amount = UIMainContext::GetMoney(kVigor);
    int nextRestoreTime = UIMainContext::curVigorNextRestoreTime;

    /// Returns how much the player has now, unless some was spent or received meanwhile.
    int GetRestored() const {
        const auto& account = *PlayerDataMgr::GetDataMgr<AccountDataMgr>();
        const int limit = account.GetMaxVigorValue();
        const int elapsed = UIMainContext::GetServerTime() - nextRestoreTime;
        if (nextRestoreTime == 0 || elapsed < 0 || amount >= limit) return amount;
        const int interval = std::max(account.GetVigorRestoreTimeInterval(), 1);
        return std::min(amount + 1 + elapsed / interval, limit);
    }
};

struct SentRequest {
    int id = 0;
    std::string data;
    std::function<void()> resend;
    std::vector<int> snapshot;  // GetPlayerSnapshot() when the request was sent
    Vigor vigor;                // at that time
    double time = 0;
    int link = 0;  // LogicNetMgr::GetLinkNumber() at that time
};
std::vector<SentRequest> pending;  // in the order in which they will be answered
std::vector<SentRequest> interrupted;

/// Returns what most requests change, except vigor: money and items in table order, the slots of
/// all gems, and the player's name. Requests that change none of these may be sent twice.
std::vector<int> GetPlayerSnapshot() {
    std::vector<int> snapshot;
    const auto& bag = *PlayerDataMgr::GetDataMgr<BagDataMgr>();
    for (const auto* item : GameDataMgr::Instance()->GetGameDataList<ResSystemItemDescExport>())
        if (BagDataMgr::GetMoneyType(*item) != kVigor)
            snapshot.push_back(bag.GetBagItemNum(item->iResID()));
    EquipDataMgr::Gems gems;
    PlayerDataMgr::GetDataMgr<EquipDataMgr>()->GetAllGemDatas(gems);
    std::ranges::sort(gems, {}, [](const auto& gem) { return gem->gemObjId; });
    for (const auto& gem : gems)
        snapshot.insert(snapshot.end(), gem->slotIndexArr.begin(), gem->slotIndexArr.end());
    const std::string& name = UIMainContext::NickName;
    snapshot.insert(snapshot.end(), name.begin(), name.end());
    return snapshot;
}

/// A silent connection is closed after 30 seconds, and the reconnect gets as long again. Older
/// requests are not expected to be answered any more.
void RemoveExpired() {
    constexpr double kTimeout = 60;  // seconds
    const double now = engine::Clock::RealTime();
    for (auto* list : {&pending, &interrupted})
        std::erase_if(*list, [&](const SentRequest& sent) { return now - sent.time >= kTimeout; });
}

}  // namespace

bool Requests::Begin(int id, std::string data, std::function<void()> resend) {
    if (MustWait(FindTime(id, &data))) return false;
    pending.push_back({id, std::move(data), std::move(resend), GetPlayerSnapshot(), Vigor(),
                       engine::Clock::RealTime(), LogicNetMgr::GetLinkNumber()});
    return true;
}

bool Requests::IsAnyPending() {
    RemoveExpired();
    return !pending.empty();
}

std::optional<double> Requests::FindTime(int id, const std::string* data) {
    RemoveExpired();
    const auto sent = std::ranges::find_if(pending, [&](const SentRequest& other) {
        return other.id == id && (!data || other.data == *data);
    });
    return sent == pending.end() ? std::nullopt : std::optional(sent->time);
}

bool Requests::MustWait(std::optional<double> timeSent) {
    constexpr double kDoubleTap = 1;  // seconds
    if (timeSent && engine::Clock::RealTime() - *timeSent >= kDoubleTap)
        UICommonTips::Show(Texts::ConnectionIsSlow);
    return timeSent.has_value();
}

bool Requests::End(int id) {
    const auto answered = std::ranges::find(pending, id, &SentRequest::id);
    if (answered == pending.end()) return false;
    pending.erase(answered);
    return true;
}

void Requests::Interrupt() {
    // clang 14 cannot compile std::ranges::stable_partition().
    const auto gone = std::stable_partition(
        pending.begin(), pending.end(),
        [](const SentRequest& sent) { return sent.link == LogicNetMgr::GetLinkNumber(); });
    interrupted.assign(std::move_iterator(gone), std::move_iterator(pending.end()));
    pending.erase(gone, pending.end());
}

void Requests::Resume() {
    RemoveExpired();
    const std::vector<int> snapshot = GetPlayerSnapshot();
    const int vigor = UIMainContext::GetMoney(kVigor);
    for (const SentRequest& sent : std::exchange(interrupted, {}))
        if (sent.resend && sent.snapshot == snapshot && sent.vigor.GetRestored() == vigor)
            sent.resend();
}
