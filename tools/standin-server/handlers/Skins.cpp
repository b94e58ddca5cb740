/*
 * Handles requests to upgrade, star and equip skins, for heroes as well as for the wall. Upgrades
 * look up the table row, throw a Refusal when there is no next step, spend the price, and then
 * store the new value and copy it into the reply. Skins of both kinds share one list of records,
 * in which a star count of at least 1 means that the skin is owned.
 */
#include <algorithm>

#include "net_messages/Heroes.h"
#include "net_messages/Stage.h"
#include "standin-server/EquipmentSets.h"
#include "standin-server/RequestHandler.h"
#include "standin-server/Server.h"
#include "tables/growth/HeroSkins.h"
#include "tables/growth/Prices.h"

namespace standin {
namespace {

using namespace proto::client;
using namespace proto::server;
using enum MobaResDBMeta::SkinType;
using Row = ResSystemHeroSkinDescExport;
using LevelRow = ResSystemHeroSkinUpLvDescExport;
using StarRow = ResSystemHeroSkinUpStarLvDescExport;

const Row& RowOf(const Player& player, int32_t skinID) {
    const Row* row = player.server.tables.GetGameData<Row>(skinID);
    if (!row) throw Refusal("ErrNotOpen");
    return *row;
}

SkinData& SkinOf(Player& player, int32_t skinID) {
    return FindOrAdd(player.data.skin_data, &SkinData::skin_id, skinID);
}

/// Returns the row of a skin. Refuses skins that the player does not own.
const Row& OwnedRow(Player& player, int32_t skinID) {
    const Row& row = RowOf(player, skinID);
    // Default skins count as owned without a star, so no record is looked up for them.
    if (!row.chIsDefault() && SkinOf(player, skinID).star < 1) throw Refusal("ErrNotOpen");
    return row;
}

/// Pays for the next level of a coat or wall, and returns it.
int32_t BuyNextLevel(Player& player, MobaResDBMeta::SkinType type, int32_t level) {
    const auto rowOf = [&](int32_t at) {
        return player.server.tables.GetGameData<LevelRow>(static_cast<int>(type), at);
    };
    if (!rowOf(level) || !rowOf(level + 1)) throw Refusal("ErrHighestLevel");
    player.Spend(PricesOf(*rowOf(level)));
    return level + 1;
}

void UpgradeCoat(Player& player, const C2sSkinLevelUpReq& request, S2cSkinLevelUpRsp& reply) {
    const Row& row = OwnedRow(player, request.skin_id);
    // OwnedRow lets default skins pass, so they are excluded here, as are wall skins, which have
    // no level of their own.
    if (row.chIsDefault() || !(SKIN_HERO == row.iSkinType())) throw Refusal("ErrNotOpen");
    SkinData& skin = SkinOf(player, request.skin_id);
    skin.level = BuyNextLevel(player, SKIN_HERO, skin.level);
    reply.skin = skin;
}

/// Adds a star. The first one gives the player the skin at level 1.
void AddStar(Player& player, const C2sSkinStarUpReq& request, S2cSkinStarUpRsp& reply) {
    RowOf(player, request.skin_id);
    SkinData& skin = SkinOf(player, request.skin_id);
    // The price is in the row of the star to be reached: going from 2 to 3 stars reads row 3, and
    // if that is missing, 2 was the maximum.
    const auto* row = player.server.tables.GetGameData<StarRow>(request.skin_id, skin.star + 1);
    if (!row) throw Refusal("ErrHighestLevel");
    player.Spend(PricesOf(*row));
    if (++skin.star == 1) skin.level = 1;
    reply.skin = skin;
}

void Equip(Player& player, const C2sSkinEquipReq& request, S2cSkinEquipRsp& reply) {
    const bool isWall = SKIN_WALL == OwnedRow(player, request.skin_id).iSkinType();
    const int32_t page = CheckSet(request.page_index);
    auto& equipped = isWall ? player.data.page_wall_skin : player.data.page_skin;
    // The list may still be shorter than the number of sets, and the index below must be inside
    // it.
    equipped.resize(kSets);
    equipped[static_cast<size_t>(page)] = reply.skin_id = request.skin_id;
    reply.page_index = page;
}

// The wall has one level per player, whichever wall skin is equipped.
void UpgradeWall(Player& player, const C2sWallLevelUpReq&, S2cWallLevelUpRsp& reply) {
    reply.level = player.data.wall_level = BuyNextLevel(player, SKIN_WALL, player.data.wall_level);
}

/// Puts a skin into a slot; 0 empties it. Refuses a skin that is in another slot.
void EquipWallSkill(Player& player, const C2sWallSkillEquipReq& request,
                    S2cWallSkillEquipRsp& reply) {
    constexpr size_t kSlots = 3;
    const int32_t skin = request.skin_id, page = CheckSet(request.page_index);
    // A negative slot becomes a huge unsigned number, so the one comparison with kSlots refuses it
    // too.
    const auto slot = static_cast<size_t>(request.page_slot);
    auto& slots =
        FindOrAdd(player.data.page_wall_skin_skill, &WallSkinList::page_index, page).skin_list;
    slots.resize(kSlots);
    if (slot >= kSlots) throw Refusal("ErrNotOpen");
    if (skin) {
        const bool isWall = SKIN_WALL == OwnedRow(player, skin).iSkinType();
        // Putting a skin into the slot that already holds it is allowed, which is why that slot is
        // tested before the whole list is searched.
        const bool isInOtherSlot = slots[slot] != skin && std::ranges::count(slots, skin);
        if (!isWall || isInOtherSlot) throw Refusal("ErrNotOpen");
    }
    slots[slot] = reply.skin_id = skin;
    reply.page_index = page;
    reply.page_slot = request.page_slot;
}

}  // namespace

std::span<const RequestHandler> SkinHandlers() {
    static const RequestHandler handlers[] = {&UpgradeCoat, &AddStar, &Equip, &UpgradeWall,
                                              &EquipWallSkill};
    return handlers;
}

}  // namespace standin
