#include "standin-server/Player.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "net/link/ClientSocket.h"
#include "net/messages/Heroes.h"
#include "net/messages/Items.h"
#include "standin-server/Server.h"
#include "tables/growth/Items.h"
#include "tables/growth/PlayerLevels.h"

using MobaResDBMeta::MoneyType;
using MobaResDBMeta::SystemItemSubType;

namespace standin {

Player::Player(Server& server, std::unique_ptr<ClientSocket> link)
    : server(server), link(std::move(link)) {}
Player::~Player() = default;

std::vector<proto::ItemData> Player::Give(const Things& things, bool isQuiet) {
    proto::S2cSyncItemsData notice;
    notice.hide = isQuiet;
    for (const Thing& thing : things)
        if (thing.count > 0) notice.items.push_back(Change(thing.item, thing.count));
    if (notice.items.empty()) return {};
    Tell(notice);
    for (const proto::ItemData& gain : notice.items)
        if (gain.money_type == MoneyType::MONEYTYPE_EXP) Rise(gain.tid);
    return notice.items;
}

void Player::Take(int32_t item, int32_t count) {
    proto::S2cCostItems notice;
    notice.items.push_back(Change(item, -int64_t{count}));
    Tell(notice);
}

/// What the client has to be told of it.
proto::ItemData Player::Change(int32_t item, int64_t count) {
    const auto* row = server.tables.GetGameData<ResSystemItemDescExport>(item);
    if (!row) throw Refusal("ErrNotOpen");
    const auto kind = static_cast<SystemItemSubType>(row->chSubType());
    if (kind == SystemItemSubType::SYSYTEMITEMSUBTYPE_GEM) throw Refusal("ErrNotOpen");

    const int32_t money = row->iItemRelationID();
    int32_t& owned = money ? EntryOf(data.wallet, &proto::MoneyData::money_type, money).num
                           : EntryOf(data.items, &proto::ItemData::tid, item).num;
    if (owned + count < 0) throw Refusal("ErrNotEnough");
    owned =
        static_cast<int32_t>(std::min<int64_t>(owned + count, std::numeric_limits<int32_t>::max()));

    proto::ItemData change;
    change.tid = item;
    change.num = static_cast<int32_t>(std::abs(count));
    change.sub_type = row->chSubType();
    change.money_type = money;
    return change;
}

/// As many levels as his experience pays for.
void Player::Rise(int32_t experience) {
    const auto levelRow = [this](int32_t level) {
        return server.tables.GetGameData<ResSystemSummonerLevelDescExport>(level);
    };
    const int32_t& owned = EntryOf(data.wallet, &proto::MoneyData::money_type,
                                   static_cast<int32_t>(MoneyType::MONEYTYPE_EXP))
                               .num;
    while (levelRow(data.level + 1) && owned >= levelRow(data.level)->iEXP()) {
        Take(experience, levelRow(data.level)->iEXP());
        proto::S2cLevelUp rise;
        rise.level = ++data.level;
        Tell(rise);
    }
}

}  // namespace standin
