/*
 * Equips relics in equipment sets and raises their levels. Each level of a relic is a table row
 * with its own id, and rows of one relic share a group. The player's data stores the id of the
 * owned level, both in the list of relics and in the sets that use them, so Upgrade has to replace
 * it in both. Equip and Upgrade accept an id only through UnlockedRow.
 */
#include "tables/growth/Relics.h"
#include "net_messages/Equipment.h"
#include "standin-server/EquipmentSets.h"
#include "standin-server/RequestHandler.h"
#include "standin-server/Server.h"
#include "tables/Ids.h"

namespace standin {
namespace {

using namespace proto::client;
using namespace proto::server;
using Row = ResHalidomUpgradeDescExport;

const Row* RowOf(const Player& player, int32_t id) {
    return player.server.tables.GetGameData<Row>(id);
}

/// Returns the row of an unlocked relic at the player's current level of it.
const Row& UnlockedRow(const Player& player, int32_t id) {
    const Row* row = RowOf(player, id);
    if (!row) throw Refusal("ErrNotOpen");
    if (player.data.level < row->iUnLockConditionParam()) throw Refusal("ErrLevelTooLow");
    // A relic that is not in the list counts as level 1, so a relic can be used as soon as the
    // player's level suffices. An owner of level 3 can name neither the row of level 2 nor that of
    // level 4.
    int32_t level = 1;
    for (const int32_t relic : player.data.halidom)
        if (const Row* owned = RowOf(player, relic);
            owned && owned->iHalidomGroupID() == row->iHalidomGroupID())
            level = owned->iHalidomLevel();
    if (level != row->iHalidomLevel()) throw Refusal("ErrNotOpen");
    return *row;
}

void Equip(Player& player, const C2sHalidomEquipReq& request, S2cHalidomEquipResp& reply) {
    reply.halidom_id = UnlockedRow(player, request.halidom_id).iHalidomID();
    reply.equip_page = CheckSet(request.equip_page);
    FindOrAdd(player.data.cur_halidom_id, &Halidom_info::page_index, reply.equip_page).halidom_id =
        reply.halidom_id;
}

/// The price is calculated here, as the rows have no column for it.
void Upgrade(Player& player, const C2sHalidomLevelUpReq& request, S2cHalidomLevelUpResp& reply) {
    constexpr int32_t kGlassPerLevel = 5;
    const Row& row = UnlockedRow(player, request.halidom_id);
    // Relies on the levels of a relic having consecutive ids. After the last level, the next id is
    // missing or belongs to another group.
    const Row* next = RowOf(player, row.iHalidomID() + 1);
    if (!next || next->iHalidomGroupID() != row.iHalidomGroupID()) throw Refusal("ErrHighestLevel");
    // Level 3 to 4 costs 5 * 3 = 15.
    player.Spend(Ids::Items::Glass, kGlassPerLevel * row.iHalidomLevel());
    // Erases nothing when a relic leaves level 1 without ever having been listed.
    std::erase(player.data.halidom, row.iHalidomID());
    player.data.halidom.push_back(next->iHalidomID());
    // Sets that kept the old id would name a level that the player no longer has.
    for (Halidom_info& equipped : player.data.cur_halidom_id)
        if (equipped.halidom_id == row.iHalidomID()) equipped.halidom_id = next->iHalidomID();
    reply.halidom_id = next->iHalidomID();
}

}  // namespace

std::span<const RequestHandler> RelicHandlers() {
    static const RequestHandler handlers[] = {&Equip, &Upgrade};
    return handlers;
}

}  // namespace standin
