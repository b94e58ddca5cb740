/*
 * Raises the level of a player's equipment and switches between his sets. A piece stores just the
 * id of its row, so a higher level means replacing that id with the one of the next row of the
 * same type. Both upgrades find that row with NextLevelRow, pay the prices in the row they leave,
 * and count the levels gained for tasks.
 */
#include "net_messages/Equipment.h"

#include <algorithm>

#include "standin-server/EquipmentSets.h"
#include "standin-server/RequestHandler.h"
#include "standin-server/Server.h"
#include "standin-server/TaskEvents.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/Prices.h"

namespace standin {
namespace {

using namespace proto::client;
using namespace proto::server;
using Row = ResEquipDescExport;

const Row* RowOf(const Player& player, const EquipInfo& piece) {
    return player.server.tables.GetGameData<Row>(piece.equip_id);
}

const Row* NextLevelRow(const Player& player, const Row& row) {
    // The tables are searched by type and level, as ids need not follow each other. Null means
    // that the piece is at its highest level.
    for (const Row* next : player.server.tables.GetGameDataList<Row>())
        if (next->chEquipType() == row.chEquipType() &&
            next->chEquipLevel() == row.chEquipLevel() + 1)
            return next;
    return nullptr;
}

void Upgrade(Player& player, const C2sEquipUpReq& request, S2cEquipUpResp& reply) {
    EquipInfo& piece = PieceOf(player, request.equip_type);
    const Row* row = RowOf(player, piece);
    const Row* next = row ? NextLevelRow(player, *row) : nullptr;
    if (!next) throw Refusal("ErrHighestLevel");
    // The current row has the price of leaving its level, unlike collections, where the next row
    // has it.
    player.Spend(PricesOf(*row));
    EquipLevelInfo& upgraded = reply.equip_info.Mutable();
    upgraded.equip_type = request.equip_type;
    upgraded.equip_id = piece.equip_id = next->iEquipID();
    Count(player, TaskEvent::SYSTEMTASKNEEDACTTYPE_EQUIPUP);
}

/// Raises the lowest piece again and again, as long as the player can pay for it.
void UpgradeAll(Player& player, const C2sEquipUpOfAllReq&, S2cEquipUpOfAllResp& reply) {
    Prices spent;
    int32_t levels = 0;
    for (;;) {
        EquipInfo* lowest = nullptr;
        const Row *row = nullptr, *next = nullptr;
        for (EquipInfo& piece : player.data.equip) {
            const Row* pieceRow = RowOf(player, piece);
            // Only a strictly lower level replaces the choice, so the first of equal pieces wins.
            // Pieces at the top are passed over below, and do not stop the others.
            if (!pieceRow || (row && pieceRow->chEquipLevel() >= row->chEquipLevel())) continue;
            const Row* nextRow = NextLevelRow(player, *pieceRow);
            if (nextRow) lowest = &piece, row = pieceRow, next = nextRow;
        }
        if (!lowest) break;
        // Nothing is paid until the end, so each step is tested together with all before it. With
        // 100 coins and steps of 40, the sums 40 and 80 pass and 120 ends the loop: two levels for
        // 80.
        Prices sum = spent;
        for (const Price& price : PricesOf(*row))
            FindOrAdd(sum, &Price::itemID, price.itemID).num += price.num;
        if (!player.CanPay(sum)) break;
        spent = std::move(sum);
        lowest->equip_id = next->iEquipID();
        ++levels;
        // A piece raised several times keeps one entry, with its last id.
        FindOrAdd(reply.equip_info, &EquipLevelInfo::equip_type, lowest->equip_type).equip_id =
            lowest->equip_id;
    }
    // Also reached when no piece has a next level.
    if (reply.equip_info.empty()) throw Refusal("ErrNotEnough");
    player.Spend(spent);
    Count(player, TaskEvent::SYSTEMTASKNEEDACTTYPE_EQUIPUP, levels);
}

void ChangeSet(Player& player, const C2sEquipIndexReq& request, S2cEquipIndexResp& reply) {
    // CheckSet runs before the assignments, so the player's set and the reply get the same checked
    // number.
    reply.equip_page = player.data.cur_equip_index = CheckSet(request.equip_page);
}

}  // namespace

std::span<const RequestHandler> EquipmentHandlers() {
    static const RequestHandler handlers[] = {&Upgrade, &UpgradeAll, &ChangeSet};
    return handlers;
}

}  // namespace standin
