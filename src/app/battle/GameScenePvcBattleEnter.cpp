/*
 * Builds a battle that runs on a local core from the choices stored in UIBattleContext, as a
 * stage, a developer's test or a scripted battle. Created loads the map, fills the creation
 * parameters, selects the controlled team and starts the core. OnSceneLoadFinished later loads the
 * display or offers a retry, depending on whether m_Missing is empty. The test and the scripted
 * battle reuse this path and override the steps that fill the parameters, load the ground and make
 * the display.
 */
#include "app/battle/GameScenePvcBattleEnter.h"

#include <algorithm>

#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/LocalBattleRecord.h"
#include "battle/map/MapConfig.h"
#include "battle/map/PVPMobaConfigSerializer.h"
#include "battle/protocol/BattleCreation.h"
#include "display/camera/BattleCameraAdapterCfg.h"
#include "display/lod/LODMgr.h"
#include "display/scene/BattlePvcGuideSceneDisplay.h"
#include "display/scene/BattlePvcSceneDisplay.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "platform/UIVersionConfig.h"
#include "platform/VersionUpdateMgr.h"
#include "session/BattleDebug.h"
#include "session/GameSceneCtrl.h"
#include "session/UIBattleContext.h"
#include "session/UIMainContext.h"
#include "tables/RowOf.h"
#include "tables/battle/Stages.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/LoadFailureDialog.h"

using Context = UIBattleContext;

namespace {

std::string GameVersion() {
    return VersionUpdateMgr::Instance()->GetUIVersionConfig()->Get_3Version_1Res();
}

BattleHeroAvatarParam Avatar(int hero, const UIBattleSkinInfo& skin) {
    BattleHeroAvatarParam avatar;
    avatar.iResID = hero;
    avatar.iSkinID = skin.skinID;
    avatar.iSkinLv = skin.skinLv;
    avatar.iSkinStarLv = skin.skinStarLv;
    return avatar;
}

/// Returns the width of the screen, limited to that of a tablet: in a wider field the keeper could
/// not reach enemies at the edges, and would lose every stage.
int FieldWidth() {
    // A tablet or anything wider gives 1000.5 * 100 = 100050 units, a width of 800 gives 80000.
    // The cast comes after the multiplication, so the half pixel is not lost.
    constexpr float kUnitsPerPixel = 100, kTablet = 1000.5f;
    return static_cast<int>(std::min(BattleCameraAdapterCfg::GetCameraWidthAfterAdapt(), kTablet) *
                            kUnitsPerPixel);
}

/// Sets the parameters that stages and tests share.
void SetScene(BattleCreateParams& params) {
    BattleSceneParams& scene = params.stSceneParams;
    LocalBattleRecord::SetScreen(params, FieldWidth());
    scene.iLevelID = Context::levelID;
    scene.iSceneID = Context::sceneID;
    scene.iFreshMonsterCfgGroupID = Context::freshMonsterCfgGroupID;
    scene.iInitSkillID = Context::default_skill_id;
    LocalBattleRecord::CopyIds(Context::choose_skill_list, scene.ChoseSkillIDs);
    LocalBattleRecord::CopyIds(Context::equipid_List, scene.InitEquipIDs);
    LocalBattleRecord::CopyIds(Context::gemAttr_list, scene.InitGemAttrs);
    LocalBattleRecord::CopyIds(Context::halidomid_List, scene.InitHalidomIDs);
    LocalBattleRecord::CopyIds(Context::collectionid_List, scene.InitCollectionIDs);
}

}  // namespace

// --- a stage ---

void GameScenePvcBattleEnter::Created() {
    CreateBattle();
}

// The test also calls this on its own, which gives it a core that holds no battle.
void GameScenePvcBattleEnter::CreateBattleCore() {
    m_BattleCore = std::make_unique<LocalBattleCore>();
    m_BattleCore->OnInit();
}

// Each step that can fail is preceded by an assignment to m_Missing, and only the last line clears
// it. An early return therefore leaves the name of what could not be loaded, which
// OnSceneLoadFinished takes as the sign of failure. A new step that can fail needs the same
// treatment.
void GameScenePvcBattleEnter::CreateBattle() {
    const auto* scene = RowOf<ResMobaSceneDescExport>(Context::sceneID);
    m_Missing = Format("MobaSceneDesc {0}", Context::sceneID);
    if (!scene) return LogUtils::LogError("resMobaSceneDescisnull,id:{0}", Context::sceneID);
    m_Missing = scene->GetSpawnPath();
    m_Map =
        PVPMobaConfigSerializer::GetMobaPvpConfigByID(scene->GetSceneID(), scene->GetSpawnPath());
    if (!m_Map) return;

    m_Missing = Format("Battle {0}", Context::levelID);  // the log says what is missing in it
    m_BattleCreateParams = std::make_unique<BattleCreateParams>();
    LocalBattleRecord::Begin(*m_BattleCreateParams, static_cast<int>(engine::Clock::RealTime()),
                             GameVersion());
    SetBattleParams(*m_BattleCreateParams);
    // Searches the teams that SetBattleParams has just added, so it cannot move further up.
    SetControlBattleTeam();
    CreateBattleCore();
    auto battle = BattleCreateUtils::CreatePVCBattle(m_Map.get(), *m_BattleCreateParams);
    // The core stays behind without a battle, and m_Missing still reads, for level 12, "Battle
    // 12".
    if (!battle) return;
    // Ownership passes to the core here. OnStart follows, so that the core already has its battle
    // when it starts.
    m_BattleCore->AddBattle(std::move(battle));
    m_BattleCore->OnStart();
    m_Missing.clear();
}

void GameScenePvcBattleEnter::SetBattleParams(BattleCreateParams& params) const {
    SetScene(params);
    BattleSceneParams& scene = params.stSceneParams;
    // The values from here on are set for stages only: the test fills iSceneLevel instead, and the
    // scripted battle does not call SetScene either.
    scene.iLevelType = static_cast<int>(Context::levelType);
    LocalBattleRecord::CopyIds(Context::collectionLv_List, scene.InitCollectionLvs);
    LocalBattleRecord::CopyIds(Context::collectionStar_List, scene.InitCollectionStars);
    SetTeams(params);
}

void GameScenePvcBattleEnter::SetTeams(BattleCreateParams& params) const {
    SetTeamsOf(params, LegionType::LEGION_EVIL, Context::evilPlayerCnt,
               Context::evilSelectTeamInfo);
    SetTeamsOf(params, LegionType::LEGION_JUSTICE, Context::justicePlayerCnt,
               Context::justiceSelectTeamInfo);
}

void GameScenePvcBattleEnter::SetTeamsOf(BattleCreateParams& params, LegionType legionType,
                                         int playerCnt,
                                         const std::vector<UIBattleSelectTeamInfo>& players) const {
    // The smaller of the count and the list size decides: a count of 3 with two entries adds two
    // teams, and a count of 0 adds none.
    for (int i = 0; i < playerCnt && i < std::ssize(players); ++i) {
        const UIBattleSelectTeamInfo& player = players[static_cast<size_t>(i)];
        auto* team =
            LocalBattleRecord::AddTeam(params, legionType, Context::GetPlayerName(player.playerID));
        // A player for whom AddTeam returns null is left out, and the loop goes on with the next
        // one.
        if (team) SetTeam(*team, player);
    }
}

void GameScenePvcBattleEnter::SetTeam(BattleTeamCreateParams& team,
                                      const UIBattleSelectTeamInfo& player) const {
    team.iPlayerID = player.playerID;
    // The local player's level goes to the teams of both legions. The scripted battle afterwards
    // lowers it for the opponents.
    team.iPlayerLevel = UIMainContext::playerLevel;
    team.stHeroParams.stMainHero = Avatar(player.heroID, player.mainSkinInfo);
    // Moves through the array in step with the skins. Once the array is full, further skins are
    // dropped instead of being written past its end. These entries carry hero ID 0, as only their
    // skin fields are filled from the list.
    auto* unlocked = std::begin(team.stHeroParams.astUnLockHeros);
    for (const UIBattleSkinInfo& skin : player.unLockSkinInfo)
        if (unlocked != std::end(team.stHeroParams.astUnLockHeros)) *unlocked++ = Avatar(0, skin);
    team.stWallParams.iResID = player.wallInfo.resID;
    team.stWallParams.iSkinID = player.wallInfo.skinID;
    team.stWallParams.iLv = player.wallInfo.lv;
    LocalBattleRecord::CopyIds(player.wallInfo.iCarrySkill, team.stWallParams.iCarrySkill);
    team.iInitGold = player.initGold;
}

// Selects the first team that is both active and marked. If there is none, BattleCore is not
// called at all, whereas an online battle then selects player 0.
void GameScenePvcBattleEnter::SetControlBattleTeam() const {
    for (const BattleTeamCreateParams& team : m_BattleCreateParams->astTeamStateParams) {
        if (!team.chBActive || !team.chBControlPlayer) continue;
        return BattleCore::SetControlBattleTeam(
            team.iPlayerID, static_cast<BattleTeamType>(team.chTeamType),
            static_cast<LegionType>(team.chLegionType), false, false);
    }
}

void GameScenePvcBattleEnter::OnSceneLoadFinished() {
    GameSceneBattleEnter::OnSceneLoadFinished();
    // CreateBattle ran in Created, but its failure is handled only now. The display is not loaded
    // in that case, as it would have no battle to show.
    if (!m_Missing.empty()) return AskToRetry();
    OnLoadAllBattleDisplay();
}

void GameScenePvcBattleEnter::OnLoadBattleScene() {
    LoadBattleMap();
    GameSceneBattleEnter::OnLoadBattleScene();
}

std::unique_ptr<BattleSceneDisplay> GameScenePvcBattleEnter::MakeDisplay() const {
    return std::make_unique<BattlePvcSceneDisplay>();
}

void GameScenePvcBattleEnter::Destroyed() {
    LogUtils::Log("GameScenePvcBattleEnter  OnDestroy start");
    GameSceneBattleEnter::Destroyed();
    LogUtils::Log("GameScenePvcBattleEnter  OnDestroy end");
}

void GameScenePvcBattleEnter::AskToRetry() const {
    // The scene type is copied because the player answers after this method has returned. The
    // callbacks hold copies and do not refer to this component, so they do not depend on its
    // lifetime. The scene name for a retry is read when the player chooses it.
    const SceneType type = GameSceneCtrl::Instance()->GetCurrentScene();
    const auto go = [type](SceneType next, std::string_view name) {
        const auto scenes = GameSceneCtrl::Instance();
        // The player may have been sent back to the login screen in the meantime.
        if (scenes->GetCurrentScene() == type) scenes->ChangeScene(next, name);
    };
    AskAfterFailedLoad(
        m_Missing, [=] { go(type, Context::strSceneName); }, LoadFallback::ToLobby,
        [=] { go(SceneType::LOBBY, "lobby"); });
}

// --- a developer's test ---

void GameScenePvcTestBattleEnter::Created() {
    // Comes before the early returns, so that the chosen detail also applies to tests without a
    // battle or a core.
    LODMgr::Ins()->SetLOD(BattleDebug::lodLevel);
    // In this case and the next, m_Missing was never set, so OnSceneLoadFinished goes on to the
    // display instead of asking for a retry.
    if (BattleDebug::bNoBattleCore) return;
    if (BattleDebug::bNoBattle) return CreateBattleCore();
    CreateBattle();
}

void GameScenePvcTestBattleEnter::SetBattleParams(BattleCreateParams& params) const {
    SetScene(params);
    params.stSceneParams.iSceneLevel = Context::sceneLevel;
    SetTeams(params);
}

void GameScenePvcTestBattleEnter::OnLoadBattleScene() {
    // Without a battle the ground is still loaded, but the base class's step is left out, so the
    // loading window has to be closed here.
    if (GetBattle()) return GameScenePvcBattleEnter::OnLoadBattleScene();
    LoadBattleMap();
    UIManager::Instance()->DisableWindow("UICommonLoading");  // normally done by the display
}

std::unique_ptr<BattleSceneDisplay> GameScenePvcTestBattleEnter::MakeDisplay() const {
    return std::make_unique<BattlePvcTestSceneDisplay>();
}

// --- a scripted battle ---

void GameSceneGuidePvcBattleEnter::Created() {
    CreateBattle();
    guideEffect = engine::Object::Create("GuideEffect");
}

// Leaves out SetScene, so the level, skills and equipment chosen in the lobby are not copied. The
// scene ID is the only scene value set here.
void GameSceneGuidePvcBattleEnter::SetBattleParams(BattleCreateParams& params) const {
    params.stSceneParams.iSceneID = Context::sceneID;
    SetTeams(params);
}

void GameSceneGuidePvcBattleEnter::SetTeam(BattleTeamCreateParams& team,
                                           const UIBattleSelectTeamInfo& player) const {
    // Must come first, as the lines below overwrite some of what it fills in: the wall, the gold
    // and, for opponents, the level. With a player at level 30, a justice team keeps 30 and an
    // evil team gets 1.
    GameScenePvcBattleEnter::SetTeam(team, player);
    team.stWallParams = {};
    team.iInitGold = 0;
    team.chHeadIcon = static_cast<int8_t>(player.icon);
    const bool isJustice = team.chLegionType == static_cast<int>(LegionType::LEGION_JUSTICE);
    // Marks each justice team; SetControlBattleTeam later takes the first active one.
    team.chBControlPlayer = isJustice;
    if (!isJustice) team.iPlayerLevel = 1;
}

void GameSceneGuidePvcBattleEnter::OnLoadBattleScene() {
    // Bypasses the direct parent's version on purpose: that one would also call LoadBattleMap.
    GameSceneBattleEnter::OnLoadBattleScene();
}

std::unique_ptr<BattleSceneDisplay> GameSceneGuidePvcBattleEnter::MakeDisplay() const {
    return std::make_unique<BattlePvcGuideSceneDisplay>();
}

void GameSceneGuidePvcBattleEnter::LateFrame() {
    GameSceneBattleEnter::LateFrame();
    const Battle* battle = GetBattle();
    // Until the battle reaches its running phase this is tried again every frame; afterwards the
    // flag ends it, so the window opens at most once.
    if (m_bLoadingUIClosed || !battle) return;
    if (battle->GetCurBattlePhase() != BATTLEPHASE::BATTLE_RUNNING) return;
    m_bLoadingUIClosed = true;
    // Reads and resets the request in one step. If it was true, the window is skipped for this
    // battle but not for the next, unless it is set again.
    if (!std::exchange(Context::isHideReadyGo, false))
        UIManager::Instance()->ShowWindow("UIBattleReadyGo");
}
