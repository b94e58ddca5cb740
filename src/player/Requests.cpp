#include "player/Requests.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine_core/Clock.h"
#include "net/LogicNetMgr.h"
#include "player/BagDataMgr.h"
#include "player/EquipDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "tables/growth/Items.h"
#include "texts/Connection.h"

namespace {

struct Sent {
    int id = 0;
    std::string data;
    std::function<void()> again;
    std::vector<int> owned;  // what the player owned when the request was sent
    double time = 0;
    int link = 0;  // LogicNetMgr::GetLinkNumber() at that time
};
std::vector<Sent> underWay;  // in the order in which they will be answered
std::vector<Sent> interrupted;

/// Tells whether the server has processed a request: money and items in table order, the slots of
/// all gems, and the player's name. Requests that change none of these may be sent twice.
std::vector<int> Possessions() {
    std::vector<int> owned;
    const auto& bag = *PlayerDataMgr::GetDataMgr<BagDataMgr>();
    for (const auto* item : GameDataMgr::Instance()->GetGameDataList<ResSystemItemDescExport>())
        owned.push_back(bag.GetBagItemNum(item->iResID()));
    EquipDataMgr::Gems gems;
    PlayerDataMgr::GetDataMgr<EquipDataMgr>()->GetAllGemDatas(gems);
    std::ranges::sort(gems, {}, [](const auto& gem) { return gem->gemObjId; });
    for (const auto& gem : gems)
        owned.insert(owned.end(), gem->slotIndexArr.begin(), gem->slotIndexArr.end());
    const std::string& name = UIMainContext::NickName;
    owned.insert(owned.end(), name.begin(), name.end());
    return owned;
}

/// A silent connection is closed after 30 seconds, and the reconnect gets as long again. Older
/// requests are not expected to be answered any more.
void ForgetOldOnes() {
    constexpr double kPatience = 60;  // seconds
    const double now = engine::Clock::RealTime();
    for (auto* list : {&underWay, &interrupted})
        std::erase_if(*list, [&](const Sent& sent) { return now - sent.time >= kPatience; });
}

}  // namespace

bool Requests::Begin(int id, std::string data, std::function<void()> again) {
    if (MustWait(FindTime(id, &data))) return false;
    underWay.push_back({id, std::move(data), std::move(again), Possessions(),
                        engine::Clock::RealTime(), LogicNetMgr::GetLinkNumber()});
    return true;
}

std::optional<double> Requests::FindTime(int id, const std::string* data) {
    ForgetOldOnes();
    const auto sent = std::ranges::find_if(underWay, [&](const Sent& other) {
        return other.id == id && (!data || other.data == *data);
    });
    return sent == underWay.end() ? std::nullopt : std::optional(sent->time);
}

bool Requests::MustWait(std::optional<double> timeSent) {
    constexpr double kDoubleTap = 1;  // seconds
    if (timeSent && engine::Clock::RealTime() - *timeSent >= kDoubleTap)
        UICommonTips::Show(Texts::ConnectionIsSlow);
    return timeSent.has_value();
}

void Requests::End(int id) {
    const auto answered = std::ranges::find(underWay, id, &Sent::id);
    if (answered != underWay.end()) underWay.erase(answered);
}

void Requests::Interrupt() {
    // clang 14 cannot compile std::ranges::stable_partition().
    const auto gone = std::stable_partition(underWay.begin(), underWay.end(), [](const Sent& sent) {
        return sent.link == LogicNetMgr::GetLinkNumber();
    });
    interrupted.assign(std::move_iterator(gone), std::move_iterator(underWay.end()));
    underWay.erase(gone, underWay.end());
}

void Requests::Resume() {
    ForgetOldOnes();
    const std::vector<int> owned = Possessions();
    for (const Sent& sent : std::exchange(interrupted, {}))
        if (sent.again && sent.owned == owned) sent.again();
}
