/*
 * Runs the prize wheel and the gifts sold along with it. Spin takes the tokens and calls SpinOnce
 * per turn, which collects the fields still available, lets Draw choose one and updates the
 * counters that the next turn depends on. Gifts are found by their goods id and have purchase
 * counters of their own. Both kinds of counters are stored in the player's active_wheel.
 */
#include "standin-server/handlers/Wheel.h"

#include <algorithm>
#include <random>
#include <string_view>

#include "net_messages/Tasks.h"
#include "standin-server/ElapsedTime.h"
#include "standin-server/RequestHandler.h"
#include "standin-server/Rewards.h"
#include "standin-server/Server.h"
#include "standin-server/TaskEvents.h"
#include "tables/Ids.h"
#include "tables/growth/Recharge.h"
#include "tables/growth/Turntable.h"
#include "tables/lobby/GlobalParameters.h"

namespace standin {
namespace {

using namespace proto;
using namespace proto::client;
using namespace proto::server;
using Field = ResZhuanpanAwardDescExport;

constexpr int32_t kMultiSpinCount = 10;

ActivityWheel& RecordOf(Player& player, const Field& field) {
    return FindOrAdd(player.data.active_wheel.Mutable().wheel_data, &ActivityWheel::item_id,
                     field.iID());
}

/// Null when all remaining prizes have odds of 0.
const Field* Draw(Player& player, const std::vector<const Field*>& fields) {
    // Guaranteed prizes go before chance. With a guarantee of 10, nine spins without the prize
    // make the tenth give it. If two are due at once, the first in the list wins and the other is
    // still due on the next spin.
    for (const Field* field : fields)
        if (field->iGuaranteeNum() > 0 &&
            RecordOf(player, *field).guaranteed_times + 1 >= field->iGuaranteeNum())
            return field;
    static std::mt19937 source{std::random_device()()};
    int32_t total = 0;
    for (const Field* field : fields) total += std::max(field->iWight(), 0);
    // The distribution below needs a range that is not empty.
    if (total <= 0) return nullptr;
    int32_t left = std::uniform_int_distribution<int32_t>(0, total - 1)(source);
    // Subtracts weights until the number drops below 0. With weights 5, 0 and 3, numbers 0 to 4
    // choose the first field and 5 to 7 the third; a weight of 0 is never chosen here.
    for (const Field* field : fields)
        if ((left -= std::max(field->iWight(), 0)) < 0) return field;
    return nullptr;
}

/// Also counts towards the guaranteed prizes.
const Field& SpinOnce(Player& player) {
    std::vector<const Field*> fields;
    for (const Field* field : player.server.tables.GetGameDataList<Field>())
        if (field->iLiMitNum() < 1 || RecordOf(player, *field).award_times < field->iLiMitNum())
            fields.push_back(field);
    const Field* won = Draw(player, fields);
    if (!won) throw Refusal("ErrNotOpen");
    // All available guarantees advance first and the winner is reset afterwards; in the other
    // order, the winner would start again at 1 instead of 0.
    for (const Field* field : fields)
        if (field->iGuaranteeNum() > 0) ++RecordOf(player, *field).guaranteed_times;
    ActivityWheel& record = RecordOf(player, *won);
    record.guaranteed_times = 0;
    ++record.award_times;
    return *won;
}

/// The client shows the prizes itself, after the wheel has stopped.
void Spin(Player& player, const C2sStartActiveWheelReq& request, S2cStartActiveWheelRsp& reply) {
    using enum MobaResDBMeta::GlobalParameterType;
    if (request.times != 1 && request.times != kMultiSpinCount) throw Refusal("ErrNotOpen");
    player.Spend(Ids::Items::SpinToken,
                 request.times * ParameterOf(player, GLOBALPARAMETERE_RESUMEZHUANPANCOIN_CNT));
    ItemStacks prizes;
    for (int32_t i = 0; i < request.times; ++i) {
        // Turns run one after the other because each changes limits and guarantees for the next.
        const Field& won = SpinOnce(player);
        reply.award_ids.push_back(won.iID());
        prizes.push_back({won.iRewardID(), won.iRewardNum()});
    }
    player.Grant(prizes, true);
    ActivityWheelData& wheel = player.data.active_wheel.Mutable();
    wheel.wheel_times += request.times;
    reply.times = request.times;
    // Copied after the last turn, so the client gets the final counters.
    reply.active_wheel = wheel.wheel_data;
    // Ten spins at once count as ten single ones and also as one multiple spin.
    Count(player, TaskEvent::SYSTEMTASKNEEDACTTYPE_ZHUANPANLOTTERY, request.times);
    if (request.times == kMultiSpinCount)
        Count(player, TaskEvent::SYSTEMTASKNEEDACTTYPE_ZHUANPAN10LIAN);
}

// The stored record is itself the message type, so DeliverGift can send it as it is.
S2cSyncActivityWheelGiftInfo& PurchaseOf(Player& player, const ResZhuanpanGiftDescExport& gift) {
    return FindOrAdd(player.data.active_wheel.Mutable().wheel_gift_data,
                     &S2cSyncActivityWheelGiftInfo::tid, gift.iID());
}

const ResZhuanpanGiftDescExport* GiftOf(const Player& player, const ResRechargeDescExport& goods) {
    // The ids are compared as text, not as pointers. Goods that are no wheel gift give null.
    for (const auto* gift : player.server.tables.GetGameDataList<ResZhuanpanGiftDescExport>())
        if (std::string_view(gift->GetGoodsID()) == goods.GetGoodsID()) return gift;
    return nullptr;
}

}  // namespace

bool IsGiftAvailable(Player& player, const ResRechargeDescExport& goods) {
    const auto* gift = GiftOf(player, goods);
    // A limit below 1 means unlimited. With a limit of 2, the gift is available after one purchase
    // but not after two.
    return gift && (gift->iLimitNum() < 1 || PurchaseOf(player, *gift).count < gift->iLimitNum());
}

// Does not check the purchase limit; that is left to IsGiftAvailable.
bool DeliverGift(Player& player, const ResRechargeDescExport& goods) {
    const auto* gift = GiftOf(player, goods);
    if (!gift) return false;
    player.GrantOrSendLetter(RewardsOf(gift->m_Rewards));
    S2cSyncActivityWheelGiftInfo& bought = PurchaseOf(player, *gift);
    ++bought.count;
    player.Send(bought);
    return true;
}

std::span<const RequestHandler> WheelHandlers() {
    static const RequestHandler handlers[] = {&Spin};
    return handlers;
}

}  // namespace standin
