/*
 * Builds a status text for each computer-controlled team of the running battle.
 * GetTeamAIRuntimeInfo walks the battle's team list, HasAI picks the teams and InfoOf formats one
 * text for each, in the order of the list. Nothing is kept between calls.
 */
#include "app/developer/BattleDebugTools.h"

#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "engine_core/Format.h"
#include "tables/battle/BattleTypes.h"

using engine::Format;

namespace {

bool HasAI(const BattleTeamExport& team) {
    // White teams and players' teams are ruled out before the owner is read. A decision ID of 0
    // means that the team has no AI to report.
    return team.GetBattleTeamType() != BattleTeamType::WHITE && !team.IsPlayer() &&
           team.GetOwner()->GetAIDecisionID() != 0;
}

std::string InfoOf(const BattleTeamExport& team) {
    const BattleTeam& owner = *team.GetOwner();
    std::string info = Format("队伍：{0}\t{1}", team.GetBattleTeamType(),
                              team.IsControlPlayerLegion() ? "队友" : "敌人");
    info += Format("\n卡组ID：{0}\t决策ID：{1}", owner.GetAICardsID(), owner.GetAIDecisionID());
    info += Format("\t人口：{0}/{1}\t金币：{2}\n木材：{3}", team.GetFood(), team.GetMaxFood(),
                   team.GetGold(), team.GetWood());
    for (int i = 0; i < BattleTeamExport::kGroups; ++i) {
        const auto group = static_cast<BattleTeamGroupType>(i);
        // Each group starts a new line even when it is empty, so a group keeps its place in the
        // text. The numbers start at 1: index 0 is shown as 编队1.
        info += "\n";
        if (team.GetMember(group).Count() > 0) info += Format("编队{0}\t当前节点：", i + 1);
    }
    return info;
}

}  // namespace

std::vector<std::string> BattleDebugTools::GetTeamAIRuntimeInfo() {
    std::vector<std::string> infos;
    if (const BattleExport* battle = BattleExport::GetInstance())
        for (const BattleTeamExport* team : battle->GetTeamList())
            if (HasAI(*team)) infos.push_back(InfoOf(*team));
    return infos;
}
