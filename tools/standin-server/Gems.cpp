/*
 * Keeps a player's gems and the link between gems and equipment, which is stored twice: the piece
 * lists slot and gem for each set, and the gem lists its slot for each set. SetGem() changes both
 * sides, while IsUnused() looks at the gem's side alone. An effect's id combines quality and kind,
 * so DrawEffect() draws a kind and EffectOf() shifts it to the wanted quality.
 */
#include "standin-server/Gems.h"

#include <algorithm>
#include <random>

#include "standin-server/ElapsedTime.h"
#include "standin-server/Server.h"
#include "tables/growth/Gems.h"
#include "tables/growth/Items.h"

namespace standin {
namespace {

using MobaResDBMeta::SystemItemSubType;

/// Per cent, for the kinds of effects in the order of their ids: attributes are common, perks in
/// battle are rare.
constexpr int32_t kChances[] = {17, 17, 17, 17, 17, 5, 5, 5};
constexpr int32_t kFirstEffect = 7001;
constexpr int32_t kQualityStep = 10;  // from an effect's id to that in the next quality

// For example, 7013 gives 12 % 10 = 2, the third entry of kChances. DrawEffect() uses the result
// as an index, so the id must not be below 7001 and must end in 1 to 8.
int32_t KindOf(int32_t effect) {
    return (effect - kFirstEffect) % kQualityStep;
}

std::vector<proto::SlotInfo>& SlotsOf(Player& player, int32_t page, int32_t equipType) {
    proto::EquipInfo& piece =
        FindOrAdd(player.data.equip, &proto::EquipInfo::equip_type, equipType);
    return FindOrAdd(piece.page_info, &proto::EquipPageInfo::page_index, page).slot;
}

}  // namespace

bool IsGem(const Player& player, int32_t item) {
    const auto* row = player.server.tables.GetGameData<ResSystemItemDescExport>(item);
    return row && SystemItemSubType::SYSYTEMITEMSUBTYPE_GEM == row->chSubType();
}

// With 498 gems two more still fit, a third is refused. CreateGem() does not check this itself.
void CheckRoomForGems(const Player& player, int32_t count) {
    if (std::ssize(player.data.gem_bag) + count > kMaxGems) throw Refusal("ErrGemsFull");
}

proto::ItemData& GemOf(Player& player, int32_t objID) {
    auto& gems = player.data.gem_bag;
    const auto gem = std::ranges::find(gems, objID, &proto::ItemData::obj_id);
    if (gem == gems.end()) throw Refusal("ErrNotEnough");
    return *gem;
}

bool IsUnused(const proto::ItemData& gem) {
    return gem.page_info.empty();
}

proto::ItemData& CreateGem(Player& player, int32_t gemID) {
    int32_t& last = player.serverData.lastGem;
    // Numbers continue from the highest ever given, which outlasts the gem itself, so that a
    // removed gem's number is not given again.
    for (const proto::ItemData& gem : player.data.gem_bag) last = std::max(last, gem.obj_id);
    proto::ItemData& gem = player.data.gem_bag.emplace_back();
    gem.tid = gemID;
    gem.num = 1;
    gem.obj_id = ++last;
    gem.sub_type = static_cast<int32_t>(SystemItemSubType::SYSYTEMITEMSUBTYPE_GEM);
    gem.gemstone_attrib_id = DrawEffect(QualityOf(player.server.tables, gemID), {});
    gem.create_time = Now();
    return gem;
}

proto::ItemData RemoveUnusedGem(Player& player, int32_t gemID) {
    auto& gems = player.data.gem_bag;
    const auto found = std::ranges::find_if(gems, [=](const proto::ItemData& gem) {
        return gem.tid == gemID && !gem.lock && IsUnused(gem);
    });
    if (found == gems.end()) throw Refusal("ErrNotEnough");
    // Copied first, because erasing ends the life of the element that the iterator points to.
    const proto::ItemData gem = *found;
    gems.erase(found);
    return gem;
}

void RemoveGem(Player& player, int32_t objID) {
    std::erase_if(player.data.gem_bag, [=](const auto& gem) { return gem.obj_id == objID; });
}

int32_t DrawEffect(int32_t quality, const std::vector<int32_t>& except) {
    static std::mt19937 random{std::random_device()()};
    std::vector<int32_t> weights(std::begin(kChances), std::end(kChances));
    for (const int32_t effect : except) weights[static_cast<size_t>(KindOf(effect))] = 0;
    // All weights are zero once every kind is excluded. The second call excludes nothing, so it
    // cannot recur again.
    if (std::ranges::count(weights, 0) == std::ssize(weights)) return DrawEffect(quality, {});
    std::discrete_distribution<int32_t> draw(weights.begin(), weights.end());
    // The remaining weights need not add up to 100: without kind 0, kind 1 has a chance of 17 in
    // 83. A draw of 2 in quality 2 gives 7003, then 7013.
    return EffectOf(kFirstEffect + draw(random), quality);
}

int32_t EffectOf(int32_t effect, int32_t quality) {
    return kFirstEffect + kQualityStep * (quality - 1) + KindOf(effect);
}

int32_t QualityOf(const Tables& tables, int32_t gemID) {
    const auto* row = tables.GetGameData<ResGemDescExport>(gemID);
    return row ? row->chGemQuality() : 1;
}

int32_t GemIn(Player& player, int32_t page, int32_t equipType, int32_t slot) {
    return FindOrAdd(SlotsOf(player, page, equipType), &proto::SlotInfo::slot, slot).gem_obj_id;
}

void SetGem(Player& player, int32_t page, int32_t equipType, int32_t slot, int32_t objID) {
    auto& slots = SlotsOf(player, page, equipType);
    int32_t& inSlot = FindOrAdd(slots, &proto::SlotInfo::slot, slot).gem_obj_id;
    // The former gem must forget this set while its number is still in the slot; otherwise it
    // would count as used forever.
    if (inSlot)
        std::erase_if(GemOf(player, inSlot).page_info,
                      [=](const auto& info) { return info.page_index == page; });
    inSlot = objID;
    // Empty slots are dropped, also those that a mere look through GemIn() has added. This
    // invalidates inSlot, hence the return.
    if (!objID) {
        std::erase_if(slots, [](const auto& info) { return !info.gem_obj_id; });
        return;
    }
    FindOrAdd(GemOf(player, objID).page_info, &proto::GemPageInfo::page_index, page).slot = slot;
}

}  // namespace standin
