#include "standin-server/Player.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "net_link/ClientSocket.h"
#include "net_messages/Heroes.h"
#include "net_messages/Items.h"
#include "standin-server/ClientTexts.h"
#include "standin-server/Gems.h"
#include "standin-server/Server.h"
#include "standin-server/TaskEvents.h"
#include "standin-server/answers/Letters.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Items.h"
#include "tables/growth/PlayerLevels.h"

using MobaResDBMeta::MoneyType;

namespace standin {

PlayerState::PlayerState() = default;
PlayerState::PlayerState(const PlayerState&) = default;
PlayerState& PlayerState::operator=(const PlayerState&) = default;
PlayerState::~PlayerState() = default;

Player::Player(Server& server, std::unique_ptr<ClientSocket> link)
    : server(server), link(std::move(link)) {}
Player::~Player() = default;

std::string Player::Translate(const std::string& reason) const {
    return ClientTexts(LanguageDefine{language}).GetValueString("ErrorCode", reason, reason);
}

Things Heaped(const Things& things) {
    Things heaps;
    for (const Thing& thing : things) EntryOf(heaps, &Thing::item, thing.item).count += thing.count;
    return heaps;
}

std::vector<proto::ItemData> Player::Give(const Things& things, bool isQuiet) {
    proto::S2cSyncItemsData notice;
    notice.hide = isQuiet;
    for (const Thing& thing : Heaped(things))
        if (IsGem(*this, thing.item)) {
            CheckRoomForGems(*this, thing.count);
            for (int32_t i = 0; i < thing.count; ++i)
                notice.items.push_back(NewGem(*this, thing.item));
        } else if (thing.count > 0) {
            notice.items.push_back(Change(thing.item, thing.count));
        }
    if (notice.items.empty()) return {};
    Tell(notice);
    for (const proto::ItemData& gain : notice.items)
        if (gain.money_type == MoneyType::MONEYTYPE_EXP) Rise(gain.tid);
    int32_t gems = 0;
    for (const proto::ItemData& gain : notice.items)
        if (gain.money_type)
            Count(*this, TaskEvent::SYSTEMTASKNEEDACTTYPE_ADD_MONEY, gain.num, gain.money_type);
        else if (IsGem(*this, gain.tid))
            ++gems;
    Count(*this, TaskEvent::SYSTEMTASKNEEDACTTYPE_GETGEM, gems);
    return notice.items;
}

void Player::GiveOrSendLetter(Things things, bool isQuiet) {
    constexpr int32_t kLetter = 6;  // row of its text
    // clang 14 cannot compile std::ranges::stable_partition().
    const auto firstGem =
        std::stable_partition(things.begin(), things.end(),
                              [this](const Thing& thing) { return !IsGem(*this, thing.item); });
    int64_t count = 0;
    for (auto gem = firstGem; gem != things.end(); ++gem) count += gem->count;
    if (count && std::ssize(data.gem_bag) + count > kMostGems) {
        SendLetter(*this, kLetter, {firstGem, things.end()});
        things.erase(firstGem, things.end());
    }
    Give(things, isQuiet);
}

void Player::Take(const Prices& prices) {
    proto::S2cCostItems notice;
    for (const Price& price : prices)
        if (price.num < 0)
            throw Refusal("ErrNotOpen");  // negative prices would give money
        else if (IsGem(*this, price.itemID))
            for (int32_t i = 0; i < price.num; ++i)
                notice.items.push_back(TakeGem(*this, price.itemID));
        else
            notice.items.push_back(Change(price.itemID, -int64_t{price.num}));
    if (notice.items.empty()) return;
    Tell(notice);
    for (const proto::ItemData& loss : notice.items)
        if (loss.money_type)
            Count(*this, TaskEvent::SYSTEMTASKNEEDACTTYPE_RESUMECURRENCY, loss.num,
                  loss.money_type);
}

bool Player::Has(const Prices& prices) const {
    return std::ranges::all_of(prices, [this](const Price& price) {
        return const_cast<Player*>(this)->Amount(price.itemID) >= price.num;
    });
}

/// Returns the amount of an item that is not a gem.
int32_t& Player::Amount(int32_t item) {
    const auto* row = server.tables.GetGameData<ResSystemItemDescExport>(item);
    if (!row) throw Refusal("ErrNotOpen");
    const int32_t money = row->iItemRelationID();
    return money ? EntryOf(data.wallet, &proto::MoneyData::money_type, money).num
                 : EntryOf(data.items, &proto::ItemData::tid, item).num;
}

/// Changes the amount of an item. Returns what the client must be told.
proto::ItemData Player::Change(int32_t item, int64_t count) {
    int32_t& owned = Amount(item);
    if (owned + count < 0) throw Refusal("ErrNotEnough");
    owned =
        static_cast<int32_t>(std::min<int64_t>(owned + count, std::numeric_limits<int32_t>::max()));

    const auto& row = *server.tables.GetGameData<ResSystemItemDescExport>(item);
    proto::ItemData change;
    change.tid = item;
    change.num = static_cast<int32_t>(std::abs(count));
    change.sub_type = row.chSubType();
    change.money_type = row.iItemRelationID();
    return change;
}

/// Raises the level as far as the experience allows.
void Player::Rise(int32_t experienceItem) {
    const auto levelRow = [this](int32_t level) {
        return server.tables.GetGameData<ResSystemSummonerLevelDescExport>(level);
    };
    const int32_t& owned = EntryOf(data.wallet, &proto::MoneyData::money_type,
                                   static_cast<int32_t>(MoneyType::MONEYTYPE_EXP))
                               .num;
    while (levelRow(data.level + 1) && owned >= levelRow(data.level)->iEXP()) {
        Take(experienceItem, levelRow(data.level)->iEXP());
        proto::S2cLevelUp rise;
        rise.level = ++data.level;
        Things gifts;
        for (int i = 0; const auto* gift = levelRow(data.level)->GetReward(i); ++i) {
            if (!gift->iItemID() || gift->iItemNum() <= 0) continue;
            gifts.push_back({gift->iItemID(), gift->iItemNum()});
            proto::AwardData& award = rise.awards.emplace_back();
            award.award_id = gift->iItemID();
            award.award_num = gift->iItemNum();
        }
        GiveOrSendLetter(gifts, true);  // the level-up window shows them
        Tell(rise);
    }
}

}  // namespace standin
