/*
 * Raises the level of a skill group by one for a price. Each level of a group has its own table
 * row, with the condition and the price for leaving that level. All checks come before the
 * payment, and the level rises after it.
 */
#include "net_messages/Equipment.h"
#include "net_messages/Stage.h"
#include "standin-server/RequestHandler.h"
#include "standin-server/Server.h"
#include "standin-server/TaskEvents.h"
#include "tables/growth/Prices.h"
#include "tables/growth/SkillUpgrades.h"

namespace standin {
namespace {

using namespace proto::client;
using namespace proto::server;
using Row = ResSkillUpgradeDescExport;

// Returns null for an unknown group or a level beyond the last; Upgrade uses the latter to find
// the end.
const Row* RowOf(const Player& player, int32_t group, int32_t level) {
    for (const Row* row : player.server.tables.GetGameDataList<Row>())
        if (row->iSkillGroupID() == group && row->iSkillLevel() == level) return row;
    return nullptr;
}

void Upgrade(Player& player, const C2sZelvoSkillUpReq& request, S2cSkillUpResp& reply) {
    using MobaResDBMeta::SkillUnLockConditionType;
    const int32_t group = request.level_group_id;
    int32_t& level =
        FindOrAdd(player.data.skills_up_info, &SkillUpInfo::skill_group_id, group).level;
    // A group without an entry gets one with level 0, which counts as level 1.
    if (!level) level = 1;
    const Row* row = RowOf(player, group, level);
    if (!row) throw Refusal("ErrNotOpen");
    const bool isWallSkill =
        SkillUnLockConditionType::WALLLEVEL_UNLOCK == row->chUnLockConditionType();
    if ((isWallSkill ? player.data.wall_level : player.data.level) < row->iUnLockConditionParam())
        throw Refusal("ErrLevelTooLow");
    if (!RowOf(player, group, level + 1)) throw Refusal("ErrHighestLevel");
    // Pays by the current row: going from level 3 to 4 costs what row 3 states.
    player.Spend(PricesOf(*row));
    reply.skill_group_id = group;
    reply.level = ++level;
    Count(player, TaskEvent::SYSTEMTASKNEEDACTTYPE_SKILLUP);
}

}  // namespace

std::span<const RequestHandler> SkillHandlers() {
    static const RequestHandler handlers[] = {&Upgrade};
    return handlers;
}

}  // namespace standin
