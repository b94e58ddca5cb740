#include "battlerun/StageRecord.h"

#include "battle/core/LocalBattleRecord.h"
#include "battle/protocol/BattleCreation.h"
#include "tables/GameDataMgr.h"
#include "tables/Ids.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Stages.h"

namespace {

constexpr int kScreenWidth = 75'037;
constexpr int kKeepersCoat = 9001, kGreyStone = 9011;
constexpr int kOilcoat = 8100, kLampHook = 8500;  // and the level

constexpr int FirstLevel(int skillGroup) {
    return skillGroup * 100 + 1;
}

void AddSides(BattleCreateParams& record) {
    LocalBattleRecord::AddTeam(record, LegionType::LEGION_EVIL, "Ebb");
    auto& keeper = *LocalBattleRecord::AddTeam(record, LegionType::LEGION_JUSTICE, "Keeper");
    keeper.iPlayerID = 1;
    keeper.iPlayerLevel = 1;
    keeper.stHeroParams.stMainHero.iResID = Ids::Units::Keeper;
    keeper.stHeroParams.stMainHero.iSkinID = kKeepersCoat;
    keeper.stWallParams.iResID = Ids::Units::SeaWall;
    keeper.stWallParams.iSkinID = kGreyStone;
}

}  // namespace

std::unique_ptr<BattleCreateParams> MakeStageRecord(const StageChoice& choice) {
    const auto* stage = GameDataMgr::Instance()->GetGameData<ResLevelBaseDescExport>(choice.stage);
    if (!stage) return nullptr;

    auto record = std::make_unique<BattleCreateParams>();
    LocalBattleRecord::Begin(*record, choice.seed, "battlerun");
    LocalBattleRecord::SetScreen(*record, kScreenWidth);
    AddSides(*record);

    BattleSceneParams& scene = record->stSceneParams;
    scene.iLevelID = choice.stage;
    scene.iLevelType = static_cast<int>(BattleLevelType::LEVEL_MAIN);
    scene.iSceneID = stage->iMapID();
    scene.iFreshMonsterCfgGroupID = stage->iFreshMonsterCfgID();
    using Skill = Ids::Skills;
    scene.iInitSkillID = FirstLevel(Skill::Spark);
    int place = 0;
    for (const int group :
         {Skill::Spark, Skill::EmberFan, Skill::Arc, Skill::Beam, Skill::FrostLob, Skill::Undertow,
          Skill::HookRush, Skill::Sweep, Skill::TarPool, Skill::LampCall, Skill::Ward, Skill::Mend})
        scene.ChoseSkillIDs[place++] = FirstLevel(group);
    if (choice.gear > 0) {
        scene.InitEquipIDs[0] = kLampHook + choice.gear;
        scene.InitEquipIDs[1] = kOilcoat + choice.gear;
    }
    return record;
}
