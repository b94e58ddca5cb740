/*
 * Handles the requests that put gems into equipment, take them out, lock, combine and refine them.
 * A place is addressed by equipment set, type of piece and slot: GemIn reads it, SetGem changes
 * it, and a gem's own page_info lists the places where it is used. Handlers report a broken rule
 * by throwing a Refusal. Inserting and refining both rely on OtherEffects to keep the effects
 * within a piece apart.
 */
#include "standin-server/Gems.h"

#include <algorithm>
#include <map>

#include "net_messages/Equipment.h"
#include "standin-server/EquipmentSets.h"
#include "standin-server/RequestHandler.h"
#include "standin-server/Server.h"
#include "standin-server/TaskEvents.h"
#include "tables/growth/Gems.h"
#include "tables/growth/Prices.h"

namespace standin {
namespace {

using namespace proto::client;
using namespace proto::server;
using Row = ResGemDescExport;

// Slots of a piece are numbered 0 to 5.
constexpr int32_t kSlots = 6;

// Throws instead of returning null, so callers can use the row without a check of their own.
const Row& RowOf(const Player& player, int32_t gemID) {
    const Row* row = player.server.tables.GetGameData<Row>(gemID);
    if (!row) throw Refusal("ErrNotOpen");
    return *row;
}

// An effect without a row belongs to group 0, so Use treats two such effects as being of the same
// group.
int32_t GroupOf(const Player& player, int32_t effectID) {
    const auto* effect = player.server.tables.GetGameData<ResGemRandomGroupDescExport>(effectID);
    return effect ? effect->iGemGroupID() : 0;
}

/// Returns the effects of the other gems in a piece: each may occur only once.
std::vector<int32_t> OtherEffects(Player& player, int32_t page, int32_t type, int32_t slot) {
    std::vector<int32_t> effects;
    // The given slot is treated as empty, because its gem is about to be replaced or refined and
    // must not count against itself.
    for (int32_t other = 0; other < kSlots; ++other)
        if (const int32_t gem = other == slot ? 0 : GemIn(player, page, type, other))
            effects.push_back(GemOf(player, gem).gemstone_attrib_id);
    return effects;
}

// The type of piece comes from the gem's table row, not from the request, so a gem cannot be put
// into a piece of another type.
void Use(Player& player, const C2sUseGemReq& request, S2cUseGemResp& reply) {
    const ItemData gem = GemOf(player, request.gem_obj_id);
    const int32_t page = CheckSet(request.equip_page), slot = request.equip_slot;
    const int32_t type = RowOf(player, gem.tid).chEquipType();
    if (slot < 0 || slot >= kSlots) throw Refusal("ErrNotOpen");
    const auto* effect =
        player.server.tables.GetGameData<ResGemRandomGroupDescExport>(gem.gemstone_attrib_id);
    if (effect && player.data.level < effect->iUseLevel()) throw Refusal("ErrLevelTooLow");
    // A gem may serve in several sets, but only once in each. To move it to another slot of the
    // same set, it has to be unloaded first.
    if (std::ranges::count(gem.page_info, page, &GemPageInfo::page_index))
        throw Refusal("ErrGemInUse");
    // Groups are compared, not effects: two different effects of one group exclude each other as
    // well.
    for (const int32_t other : OtherEffects(player, page, type, slot))
        if (GroupOf(player, other) == GroupOf(player, gem.gemstone_attrib_id))
            throw Refusal("ErrSameEffect");
    SetGem(player, page, type, slot, gem.obj_id);
    reply.gem_id = gem.tid;
    reply.gem_obj_id = gem.obj_id;
    reply.equip_type = type;
    reply.equip_page = page;
    reply.equip_slot = slot;
}

void Unload(Player& player, const C2sUnloadGemReq& request, S2cUnloadGemResp& reply) {
    PieceOf(player, request.equip_type);
    const int32_t page = CheckSet(request.equip_page);
    // The slot has to be read before SetGem empties it with 0, or the reply could not name the
    // gem.
    const ItemData gem = GemOf(player, GemIn(player, page, request.equip_type, request.equip_slot));
    SetGem(player, page, request.equip_type, request.equip_slot, 0);
    reply.gem_id = gem.tid;
    reply.gem_obj_id = gem.obj_id;
    reply.equip_page = page;
    reply.equip_slot = request.equip_slot;
}

void Lock(Player& player, const C2sLockGemReq& request, S2cLockGemResp& reply) {
    // This must be a reference: the lock is changed in the player's own gem, not in a copy.
    // Combine and Refine refuse locked gems, while Use does not look at the lock.
    ItemData& gem = GemOf(player, request.gem_obj_id);
    reply.gem_id = gem.tid;
    reply.gem_obj_id = gem.obj_id;
    reply.gem_lock_state = gem.lock = request.locked;
}

/// Returns the gem of the next quality for the same piece.
int32_t NextQualityGem(const Player& player, const Row& row) {
    // The quality must be exactly one higher. If the table has several such gems for the piece,
    // the first one is taken.
    for (const Row* better : player.server.tables.GetGameDataList<Row>())
        if (better->chEquipType() == row.chEquipType() &&
            better->chGemQuality() == row.chGemQuality() + 1)
            return better->iGemID();
    throw Refusal("ErrHighestLevel");
}

/// Only the reply announces the new gems. What does not fit into it is left uncombined.
void Combine(Player& player, const C2sGemUpOfAllReq& request, S2cGemUpOfAllResp& reply) {
    constexpr size_t kMaxCombined = 1500;  // a multiple of the gems that make a better one
    std::map<int32_t, int32_t> used;       // how many of each kind
    reply.gem_ids = request.gem_ids;
    // The reply names just the gems that are used up, so the client can tell which ones were left
    // over.
    reply.gem_ids.resize(std::min(reply.gem_ids.size(), kMaxCombined));
    for (const int32_t id : reply.gem_ids) {
        const ItemData gem = GemOf(player, id);
        if (gem.lock || !IsUnused(gem)) throw Refusal("ErrGemInUse");
        ++used[gem.tid];
        RemoveGem(player, id);
    }
    if (used.empty()) throw Refusal("ErrNotEnough");
    // Each kind is combined separately and must come out even. If 3 gems make a better one, 6 of a
    // kind give two, while 7 are refused because 7 % 3 leaves 1.
    for (const auto& [gemID, count] : used) {
        const Row& row = RowOf(player, gemID);
        const int32_t needed = row.iComposeNeedNum();
        // Has to come before the remainder below, which would otherwise divide by zero.
        if (needed <= 0) throw Refusal("ErrHighestLevel");
        if (count % needed) throw Refusal("ErrNotEnough");
        for (int32_t i = 0; i < count / needed; ++i)
            reply.gem_info.push_back(CreateGem(player, NextQualityGem(player, row)));
    }
    const auto made = static_cast<int32_t>(reply.gem_info.size());
    Count(player, TaskEvent::SYSTEMTASKNEEDACTTYPE_COMPOSEGEM, made);
    Count(player, TaskEvent::SYSTEMTASKNEEDACTTYPE_GETGEM, made);
}

/// Replaces the effect of a gem by one that the piece does not have yet.
void Refine(Player& player, const C2sGemWashReq& request, S2cGemWashResp& reply) {
    constexpr int32_t kMinQuality = 4;
    ItemData& gem = GemOf(player, request.gem_obj_id);
    const Row& row = RowOf(player, gem.tid);
    if (gem.lock) throw Refusal("ErrGemInUse");
    if (row.chGemQuality() < kMinQuality) throw Refusal("ErrNotOpen");
    // Paid only after the checks above, so a locked gem or one of low quality costs nothing.
    player.Spend(PricesOf(row));
    // The gem's present effect is listed explicitly, since OtherEffects leaves out its slot. The
    // gem may sit in several sets, so the effects of its neighbours in each of them are added too.
    std::vector<int32_t> except{gem.gemstone_attrib_id};
    for (const GemPageInfo& info : gem.page_info)
        for (const int32_t effect :
             OtherEffects(player, info.page_index, row.chEquipType(), info.slot))
            except.push_back(effect);
    gem.gemstone_attrib_id = DrawEffect(row.chGemQuality(), except);
    reply.gem = gem;
}

}  // namespace

std::span<const RequestHandler> GemHandlers() {
    static const RequestHandler handlers[] = {&Use, &Unload, &Lock, &Combine, &Refine};
    return handlers;
}

}  // namespace standin
