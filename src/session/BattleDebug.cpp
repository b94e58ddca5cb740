/*
 * Fills the static battle context from the component's level, base, hero and skill fields, then
 * requests the PVCTEST scene. EnterBattle writes the stage data, SetBattleSelectTeamInfos adds
 * both teams, and the scene change comes last, so that the context is complete when it is
 * requested. A level id without a table row ends the attempt before the context is touched.
 */
#include "session/BattleDebug.h"

#include "engine_core/Random.h"
#include "foundation/LogUtils.h"
#include "session/GameSceneCtrl.h"
#include "session/UIBattleContext.h"
#include "session/UIMainContext.h"
#include "tables/RowOf.h"
#include "tables/battle/Stages.h"

using Context = UIBattleContext;

namespace {

constexpr const char* m_NameList[] = {
    "Anna", "Bosun",   "Cleat",  "Dory", "Eddy", "Fathom", "Gull", "Halyard", "Isle",  "Jetty",
    "Keel", "Lantern", "Marlin", "Net",  "Oar",  "Pike",   "Quay", "Reef",    "Spray", "Tiller"};

// Works on its own copy, so the component's lists stay as they were. Order and duplicates survive:
// {0, 5, -1, 5} becomes {5, 5}.
std::vector<int> FilterValid(std::vector<int> ids) {
    std::erase_if(ids, [](int id) { return id <= 0; });
    return ids;
}

}  // namespace

void BattleDebug::EnterBattle() {
    debugMode = true;
    const auto* level = RowOf<ResLevelBaseDescExport>(levelId);
    if (!level)
        return LogUtils::LogError("BattleDebug.EnterBattle .levelDesc is null!!!  levelId:{0}",
                                  levelId);
    Context::levelType = MobaResDBMeta::BattleLevelType::LEVEL_MAIN;
    Context::levelID = levelId;
    Context::baseID = baseId;
    Context::sceneType = SceneType::PVCTEST;
    Context::sceneID = level->GetMapID();
    Context::sceneLevel = 1;
    Context::freshMonsterCfgGroupID = level->GetFreshMonsterCfgID();
    Context::strSceneName = Context::GetSceneName();
    Context::multi_mode = 1;
    SetBattleSelectTeamInfos();
    GameSceneCtrl::Instance()->ChangeScene(SceneType::PVCTEST, Context::strSceneName);
}

void BattleDebug::SetBattleSelectTeamInfos() const {
    using enum MobaResDBMeta::LegionType;
    constexpr int kPlayer = 1;
    Context::default_skill_id = initSkillId;
    Context::choose_skill_list = FilterValid(chooseSkillIds);
    Context::gemAttr_list = FilterValid(gemAttrIds);
    // These lists are static and outlive a battle, so entries from an earlier one would otherwise
    // carry over.
    for (auto* list :
         {&Context::equipid_List, &Context::halidomid_List, &Context::collectionid_List,
          &Context::collectionLv_List, &Context::collectionStar_List})
        list->clear();

    UIMainContext::playerID = kPlayer;
    const auto name =
        static_cast<size_t>(engine::Random::Int(0, static_cast<int>(std::size(m_NameList))));
    Context::justicePlayerCnt = Context::evilPlayerCnt = 1;
    Context::SetDebugBattleSelectTeamInfo(0, kPlayer, m_NameList[name], LEGION_JUSTICE,
                                          Context::justiceSelectTeamInfo, heroResId);
    // The opposing side is set up with player id 0, no name and hero id 0.
    Context::SetDebugBattleSelectTeamInfo(0, 0, "", LEGION_EVIL, Context::evilSelectTeamInfo, 0);
    // Without a wall, the first death would lose the battle.
    constexpr int kGreyStone = 9011;
    // A reference, so the writes below change the team entry itself. front() needs that entry to
    // exist already.
    UIBattleWallInfo& wall = Context::justiceSelectTeamInfo.front().wallInfo;
    wall.resID = baseId;
    wall.skinID = kGreyStone;
}
