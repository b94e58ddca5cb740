/*
 * Raises the level and the star of collections, which are two separate counters with a price table
 * each. Both handlers get the entry from CollectionOf, let Upgrade take the price, and then store
 * the step that it returns. Levels are closed until the collection has a star.
 */
#include "tables/growth/Collections.h"

#include "net_messages/Equipment.h"
#include "standin-server/RequestHandler.h"
#include "standin-server/Server.h"
#include "tables/growth/Prices.h"

namespace standin {
namespace {

using namespace proto::client;
using namespace proto::server;

/// Pays for the next step of a collection and returns it. Its row has the price.
template <class Row>
int32_t Upgrade(Player& player, int32_t id, int32_t step) {
    // The row of the step to be reached has the price: going from level 1 to 2 reads and pays row
    // 2. No such row means that the top is reached.
    const Row* next = player.server.tables.GetGameData<Row>(id, step + 1);
    if (!next) throw Refusal("ErrHighestLevel");
    // Comes before the return, so that the caller keeps the old step if this throws.
    player.Spend(PricesOf(*next));
    return step + 1;
}

CollectionData& CollectionOf(Player& player, int32_t id) {
    // Checked before FindOrAdd, so that an unknown id leaves no entry in the player's data.
    if (!player.server.tables.GetGameData<ResCollectionBaseDescExport>(id))
        throw Refusal("ErrNotOpen");
    CollectionData& item = FindOrAdd(player.data.collection, &CollectionData::collection_id, id);
    // Levels count from 1, so a new entry is lifted from 0. Stars do start at 0, and the first one
    // is bought with row 1.
    if (!item.level) item.level = 1;
    return item;
}

}  // namespace

std::span<const RequestHandler> CollectionHandlers() {
    static const RequestHandler handlers[] = {
        [](Player& player, const C2sCollectionLevelUpReq& request, S2cCollectionLevelUpRsp& reply) {
            CollectionData& item = CollectionOf(player, request.collection_id);
            if (!item.star) throw Refusal("ErrNotOpen");
            item.level =
                Upgrade<ResCollectionUpLevelDescExport>(player, item.collection_id, item.level);
            reply.collection_id = item.collection_id;
            reply.level = item.level;
        },
        [](Player& player, const C2sCollectionStarUpReq& request, S2cCollectionStarUpRsp& reply) {
            CollectionData& item = CollectionOf(player, request.collection_id);
            item.star =
                Upgrade<ResCollectionUpStarDescExport>(player, item.collection_id, item.star);
            reply.collection_id = item.collection_id;
            reply.star = item.star;
        },
    };
    return handlers;
}

}  // namespace standin
