/*
 * Builds the record from which a stage's battle can be created without a client. MakeStageRecord
 * looks up the stage, begins the record with the seed, adds both teams, and fills in the scene
 * from the stage's row and the lists of first skills and gear. The player's progress comes last,
 * so that it is applied to a complete new player.
 */
#include "battlerun/StageRecord.h"

#include <map>

#include "battle/core/LocalBattleRecord.h"
#include "battle/protocol/BattleCreation.h"
#include "battlerun/Growth.h"
#include "tables/GameDataMgr.h"
#include "tables/Ids.h"
#include "tables/RowOf.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Stages.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/SkillUpgrades.h"

namespace {

constexpr int kScreenWidth = 75'037;
constexpr int kKeepersCoat = 9001, kGreyStone = 9011;

void AddTeams(BattleCreateParams& record) {
    LocalBattleRecord::AddTeam(record, LegionType::LEGION_EVIL, "Ebb");
    auto& keeper = *LocalBattleRecord::AddTeam(record, LegionType::LEGION_JUSTICE, "Keeper");
    keeper.iPlayerID = 1;
    keeper.iPlayerLevel = 1;
    keeper.stHeroParams.stMainHero.iResID = Ids::Units::Keeper;
    keeper.stHeroParams.stMainHero.iSkinID = kKeepersCoat;
    keeper.stWallParams.iResID = Ids::Units::SeaWall;
    keeper.stWallParams.iSkinID = kGreyStone;
    keeper.stWallParams.iLv = 1;
}

/// The skills of a new player, in the order in which the client shows them.
std::vector<int> FirstSkills() {
    // The map sorts by sort ID, whatever the order of the table. Of two rows with the same sort
    // ID, emplace keeps the first.
    std::map<int, int> skills;
    for (const auto* row : GameDataMgr::Instance()->GetGameDataList<ResSkillUpgradeDescExport>())
        if (row->iSkillType() == SystemSkillType::PLAYER_SKILL && row->iSkillLevel() == 1 &&
            row->iUnLockConditionParam() <= 1)
            skills.emplace(row->iSortID(), row->iSkillID());
    std::vector<int> ids;
    for (const auto& [sortID, id] : skills) ids.push_back(id);
    return ids;
}

std::vector<int> FirstGear() {
    std::vector<int> ids;
    for (const auto* row : GameDataMgr::Instance()->GetGameDataList<ResEquipDescExport>())
        if (row->chEquipLevel() == 1) ids.push_back(row->iEquipID());
    return ids;
}

}  // namespace

std::unique_ptr<BattleCreateParams> MakeStageRecord(const StageParams& stageParams) {
    const auto* stage = RowOf<ResLevelBaseDescExport>(stageParams.stage);
    if (!stage) return nullptr;

    auto record = std::make_unique<BattleCreateParams>();
    LocalBattleRecord::Begin(*record, stageParams.seed, "battlerun");
    LocalBattleRecord::SetScreen(*record, kScreenWidth);
    AddTeams(*record);

    BattleSceneParams& scene = record->stSceneParams;
    scene.iLevelID = stageParams.stage;
    scene.iLevelType = static_cast<int>(BattleLevelType::LEVEL_MAIN);
    scene.iSceneID = stage->iMapID();
    scene.iFreshMonsterCfgGroupID = stage->iFreshMonsterCfgID();
    // The skills keep the order of FirstSkills; the gear below has the order of its table.
    LocalBattleRecord::CopyIds(FirstSkills(), scene.ChoseSkillIDs);
    LocalBattleRecord::CopyIds(FirstGear(), scene.InitEquipIDs);
    // Growth that cannot be applied discards the whole record, so a caller gets no half-filled
    // one.
    return ApplyGrowth(*record, stageParams.growth) ? std::move(record) : nullptr;
}
