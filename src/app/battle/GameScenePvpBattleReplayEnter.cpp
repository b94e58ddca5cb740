/*
 * Loads a recorded battle from a file and plays it back as a scene. Created finds the map, lets
 * the replayer fill the creation parameters, chooses the team to watch and publishes the level in
 * the shared context, and then builds the core and the battle from the same parameters. When one
 * of these steps fails, it returns early without adding a battle, and OnSceneLoadFinished goes to
 * the lobby if it finds none.
 */
#include "app/battle/GameScenePvpBattleReplayEnter.h"

#include <algorithm>

#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/PVPBattleReplayer.h"
#include "battle/map/MapConfig.h"
#include "battle/map/PVPMobaConfigSerializer.h"
#include "battle/protocol/BattleCreation.h"
#include "display/scene/BattleReplaysSceneDisplay.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "session/GameSceneCtrl.h"
#include "session/UIBattleContext.h"
#include "tables/RowOf.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Stages.h"

using Context = UIBattleContext;

void GameScenePvpBattleReplayEnter::Created() {
    const auto* scene = RowOf<ResMobaSceneDescExport>(Context::sceneID);
    if (!scene) return LogUtils::LogError("m_ResMobaSceneDescisnull,id:{0}", Context::sceneID);
    m_Map =
        PVPMobaConfigSerializer::GetMobaPvpConfigByID(scene->GetSceneID(), scene->GetSpawnPath());
    auto replayer = std::make_unique<PVPBattleReplayer>();
    m_BattleCreateParams = std::make_unique<BattleCreateParams>();
    // The map is tested first, so without one the replay file is not read at all. OnInit fills the
    // parameters that everything below depends on.
    if (!m_Map || !replayer->OnInit(Context::replayFilePath, *m_BattleCreateParams)) return;
    SetControlBattleTeam();
    const BattleSceneParams& recorded = m_BattleCreateParams->stSceneParams;
    Context::levelID = recorded.iLevelID;
    Context::levelType = static_cast<BattleLevelType>(recorded.iLevelType);
    // The context gets its own copy, so its holders do not depend on the lifetime of this scene,
    // which goes on using m_BattleCreateParams.
    Context::battleCreateParams = std::make_shared<const BattleCreateParams>(*m_BattleCreateParams);

    // The core takes over the replayer here, so the recording had to be read through it before
    // this point.
    m_BattleCore = std::make_unique<ReplaysBattleCore>(std::move(replayer));
    m_BattleCore->OnInit();
    auto battle =
        BattleCreateUtils::CreatePVPBattle(m_Map.get(), *m_BattleCreateParams, true, false, {});
    if (!battle) return;
    m_BattleCore->AddBattle(std::move(battle));
    m_BattleCore->OnStart();
}

/// Selects the team that the viewer has chosen, or else that of the player who recorded the battle.
void GameScenePvpBattleReplayEnter::SetControlBattleTeam() const {
    const auto& teams = m_BattleCreateParams->astTeamStateParams;
    // The end stands for "not found". Outside replay mode it stays so, and the search for the
    // recording player's team below decides.
    const auto* team = std::end(teams);
    if (Context::isInReplayMode)
        team =
            std::ranges::find(teams, Context::replayPlayerId, &BattleTeamCreateParams::iPlayerID);
    if (team == std::end(teams)) {
        LogUtils::LogError(
            Format("GameScenePvpBattleReplayEnter cannot find replayPlayerId in "
                   "replay.  battleId:{0} replayPlayerId:{1}",
                   m_BattleCreateParams->ullBattleID, Context::replayPlayerId));
        team = std::ranges::find(teams, 1, &BattleTeamCreateParams::chBControlPlayer);
    }
    // When neither search finds a team, player 0 on the blue side is used, so a control team is
    // set in every case.
    if (team == std::end(teams))
        return BattleCore::SetControlBattleTeam(0, BattleTeamType::BLUE, LegionType::LEGION_JUSTICE,
                                                true, false);
    BattleCore::SetControlBattleTeam(team->iPlayerID, static_cast<BattleTeamType>(team->chTeamType),
                                     static_cast<LegionType>(team->chLegionType), true, false);
}

void GameScenePvpBattleReplayEnter::OnSceneLoadFinished() {
    GameSceneBattleEnter::OnSceneLoadFinished();
    if (GetBattle()) return OnLoadAllBattleDisplay();
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
}

void GameScenePvpBattleReplayEnter::OnLoadBattleScene() {
    LoadBattleMap();
    GameSceneBattleEnter::OnLoadBattleScene();
}

std::unique_ptr<BattleSceneDisplay> GameScenePvpBattleReplayEnter::MakeDisplay() const {
    return std::make_unique<BattleReplaysSceneDisplay>();
}
