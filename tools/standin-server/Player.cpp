/*
 * Changes what a player owns, and queues the messages that tell the client. Grant() and Spend()
 * pass everything but gems to Change(), gather the results in one notice, and then report them as
 * task events. Gained experience leads on to UpdateLevel(), which spends it and grants gifts in
 * turn. A Refusal can be thrown halfway, with some amounts already changed; whoever runs the
 * request then restores PlayerState and drops the queued messages.
 */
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
#include "standin-server/handlers/Letters.h"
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
// Defined here because the header only declares ClientSocket, and `link` needs the whole class to
// delete it.
Player::~Player() = default;

std::string Player::Translate(const std::string& reason) const {
    return ClientTexts(LanguageDefine{language}).GetValueString("ErrorCode", reason, reason);
}

// The sum is formed in 64 bits: 2147483600 + 100 gives 2147483647 instead of overflowing. Only the
// upper end is held; Change() refuses negative results before it calls this.
int32_t AddClamped(int32_t amount, int64_t change) {
    return static_cast<int32_t>(
        std::min<int64_t>(amount + change, std::numeric_limits<int32_t>::max()));
}

// Keeps the order in which items first appear: {5, 2}, {7, 1}, {5, 3} becomes {5, 5}, {7, 1}.
// `count` refers into `merged`, so it must not outlive its round, as the next item may move the
// list.
ItemStacks MergeStacks(const ItemStacks& items) {
    ItemStacks merged;
    for (const ItemStack& stack : items) {
        int32_t& count = FindOrAdd(merged, &ItemStack::item, stack.item).count;
        count = AddClamped(count, stack.count);
    }
    return merged;
}

std::vector<proto::ItemData> Player::Grant(const ItemStacks& items, bool isQuiet) {
    proto::S2cSyncItemsData notice;
    notice.hide = isQuiet;
    for (const ItemStack& stack : MergeStacks(items))
        if (IsGem(*this, stack.item)) {
            CheckRoomForGems(*this, stack.count);
            for (int32_t i = 0; i < stack.count; ++i)
                notice.items.push_back(CreateGem(*this, stack.item));
        } else if (stack.count > 0) {
            notice.items.push_back(Change(stack.item, stack.count));
        }
    if (notice.items.empty()) return {};
    Send(notice);
    // Comes after the notice is queued, so that the client hears of the experience before the
    // messages of the level-up that it causes.
    for (const proto::ItemData& gain : notice.items)
        if (gain.money_type == MoneyType::MONEYTYPE_EXP) UpdateLevel(gain.tid);
    int32_t gems = 0;
    for (const proto::ItemData& gain : notice.items)
        if (gain.money_type)
            Count(*this, TaskEvent::SYSTEMTASKNEEDACTTYPE_ADD_MONEY, gain.num, gain.money_type);
        else if (IsGem(*this, gain.tid))
            ++gems;
    Count(*this, TaskEvent::SYSTEMTASKNEEDACTTYPE_GETGEM, gems);
    return notice.items;
}

void Player::GrantOrSendLetter(ItemStacks items, bool isQuiet) {
    constexpr int32_t kLetter = 6;  // row of its text
    // clang 14 cannot compile std::ranges::stable_partition().
    const auto firstGem =
        std::stable_partition(items.begin(), items.end(),
                              [this](const ItemStack& stack) { return !IsGem(*this, stack.item); });
    int64_t count = 0;
    for (auto gem = firstGem; gem != items.end(); ++gem) count += gem->count;
    // Gems go together or not at all: with room for two, three gems are all sent by letter.
    // Without the test of `count`, a bag that is already too full would cause a letter with no
    // gems in it.
    if (count && std::ssize(data.gem_bag) + count > kMaxGems) {
        SendLetter(*this, kLetter, {firstGem, items.end()});
        items.erase(firstGem, items.end());
    }
    Grant(items, isQuiet);
}

void Player::Spend(const Prices& prices) {
    proto::S2cCostItems notice;
    for (const Price& price : prices)
        if (price.num < 0)
            throw Refusal("ErrNotOpen");  // negative prices would give money
        else if (IsGem(*this, price.itemID))
            for (int32_t i = 0; i < price.num; ++i)
                notice.items.push_back(RemoveUnusedGem(*this, price.itemID));
        else
            notice.items.push_back(Change(price.itemID, -int64_t{price.num}));
    if (notice.items.empty()) return;
    Send(notice);
    for (const proto::ItemData& loss : notice.items)
        if (loss.money_type)
            Count(*this, TaskEvent::SYSTEMTASKNEEDACTTYPE_RESUMECURRENCY, loss.num,
                  loss.money_type);
}

// Amount() is not const because it adds an entry of 0 for an item that the player has never had;
// no amount changes by that. An item without a row in the tables throws a Refusal instead of
// returning false.
bool Player::CanPay(const Prices& prices) const {
    return std::ranges::all_of(prices, [this](const Price& price) {
        return const_cast<Player*>(this)->Amount(price.itemID) >= price.num;
    });
}

/// Returns the amount of an item that is not a gem.
int32_t& Player::Amount(int32_t item) {
    const auto* row = server.tables.GetGameData<ResSystemItemDescExport>(item);
    if (!row) throw Refusal("ErrNotOpen");
    // Money is kept by its type, not by the id of the item. The returned reference holds only
    // until the list gets another entry.
    const int32_t money = row->iItemRelationID();
    return money ? FindOrAdd(data.wallet, &proto::MoneyData::money_type, money).num
                 : FindOrAdd(data.items, &proto::ItemData::tid, item).num;
}

/// Changes the amount of an item. Returns what the client must be told.
proto::ItemData Player::Change(int32_t item, int64_t count) {
    int32_t& owned = Amount(item);
    if (owned + count < 0) throw Refusal("ErrNotEnough");
    const int32_t before = owned;
    owned = AddClamped(owned, count);

    // Needs no test for null, as Amount() has already refused items without a row.
    const auto& row = *server.tables.GetGameData<ResSystemItemDescExport>(item);
    proto::ItemData change;
    change.tid = item;
    change.num = std::abs(owned - before);  // less than `count` when the limit is reached
    change.sub_type = row.chSubType();
    change.money_type = row.iItemRelationID();
    return change;
}

/// Raises the level as far as the experience allows.
void Player::UpdateLevel(int32_t experienceItem) {
    const auto levelRow = [this](int32_t level) {
        return server.tables.GetGameData<ResSystemSummonerLevelDescExport>(level);
    };
    const int32_t& owned = FindOrAdd(data.wallet, &proto::MoneyData::money_type,
                                     static_cast<int32_t>(MoneyType::MONEYTYPE_EXP))
                               .num;
    // The current level's row holds the price of the next level. If level 1 asks for 100 and level
    // 2 for 150, 270 experience leads to level 3 with 20 left. At the last level there is no next
    // row, and experience just adds up.
    while (levelRow(data.level + 1) && owned >= levelRow(data.level)->iEXP()) {
        Spend(experienceItem, levelRow(data.level)->iEXP());
        proto::S2cLevelUp levelUp;
        levelUp.level = ++data.level;
        ItemStacks gifts;
        for (int i = 0; const auto* gift = levelRow(data.level)->GetReward(i); ++i) {
            if (!gift->iItemID() || gift->iItemNum() <= 0) continue;
            gifts.push_back({gift->iItemID(), gift->iItemNum()});
            proto::AwardData& award = levelUp.awards.emplace_back();
            award.award_id = gift->iItemID();
            award.award_num = gift->iItemNum();
        }
        // Not Grant(), as a full gem bag would then refuse the very request that earned the
        // experience.
        GrantOrSendLetter(gifts, true);  // the level-up window shows them
        Send(levelUp);
    }
}

}  // namespace standin
