/*
 * Runs a battle scene: it creates the component for the kind of battle, passes the engine's
 * callbacks on to m_BattleCore, and builds the camera, the display and the ground. The callbacks
 * leave the battle alone until m_BattleCore exists, and fixed steps also wait for
 * OnSceneLoadFinished. The display is initialised from the current battle, so the battle must
 * exist before OnLoadAllBattleDisplay. Once the map is loaded, each late frame fits its edges and
 * surf to the screen.
 */
#include "app/battle/GameSceneBattleEnter.h"

#include <algorithm>
#include <utility>

#include "app/battle/GameScenePvcBattleEnter.h"
#include "app/battle/GameScenePvpBattleEnter.h"
#include "app/battle/GameScenePvpBattleReplayEnter.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattlePhases.h"
#include "battle/map/MapConfig.h"
#include "battle/protocol/BattleCreation.h"
#include "display/actor/ActorDisplayHelper.h"
#include "display/assets/ResourceMgr.h"
#include "display/camera/BattleCamera.h"
#include "display/camera/BattleCameraAdapterCfg.h"
#include "display/effects/EffectMgr.h"
#include "display/hud_text/HUDTextMgr.h"
#include "display/scene/BattleSceneDisplay.h"
#include "display/scene/ProfilerBattleHelper.h"
#include "engine/assets/Assets.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"
#include "session/UIBattleContext.h"
#include "tables/battle/Stages.h"
#include "ui_framework/UIManager.h"

using engine::Clock;
using engine::Object;

namespace {

constexpr char kCamera[] = "Assets/Res/UI/Prefab/Battle_Camera_Blue_Rts_1v1.prefab";
constexpr char kHelper[] = "Assets/Res/UI/Prefab/BattleUIHelper.prefab";
constexpr double kMilliseconds = 1000;  // per second

// Moves relative to the current position, so callers pass differences. A null part is skipped,
// which lets a ground lack some of its parts.
void Move(Object* part, engine::Vec3 offset) {
    if (part) part->SetLocalPosition(part->LocalPosition() + offset);
}

}  // namespace

// The object is created before the type is known, so an unsupported type has to destroy it again
// before returning null.
GameSceneBattleEnter* GameSceneBattleEnter::LoadGameSceneBattleEnter(SceneType sceneType) {
    Object* object = Object::Create("GameSceneBattleEnter");
    switch (sceneType) {
        case SceneType::PVPBATTLE:
            if (UIBattleContext::IsGamePlayAudience())
                return object->Add<GameScenePvpBattleAudienceEnter>();
            return object->Add<GameScenePvpBattleEnter>();
        case SceneType::PVCBATTLE:
            return object->Add<GameScenePvcBattleEnter>();
        case SceneType::PVPBATTLE_REPLAYS:
            return object->Add<GameScenePvpBattleReplayEnter>();
        case SceneType::PVCTEST:
            return object->Add<GameScenePvcTestBattleEnter>();
        case SceneType::GUIDEPVCBATTLE:
            return object->Add<GameSceneGuidePvcBattleEnter>();
        default:
            engine::Destroy(object);
            return nullptr;
    }
}

GameSceneBattleEnter::GameSceneBattleEnter() = default;
GameSceneBattleEnter::~GameSceneBattleEnter() = default;

void GameSceneBattleEnter::OnSceneLoadFinished() {
    Owner()->Add<EffectMgr>();
    Owner()->Add<HUDTextMgr>()->PrefabLoad();
    // Set last, because FixedStep starts to advance the battle as soon as it sees the flag, and
    // the effect and text managers should be in place by then.
    m_bLoadFinished = true;
}

Battle* GameSceneBattleEnter::GetBattle() const {
    // CurBattle is static, so the check ties the answer to this scene's own core: after Destroyed
    // has reset it, the result is null.
    return m_BattleCore ? BattleCore::CurBattle() : nullptr;
}

bool GameSceneBattleEnter::IsGameRunning() const {
    const Battle* battle = GetBattle();
    return battle && (battle->GetCurBattlePhase() == BATTLEPHASE::BATTLE_REDAYFINISH ||
                      battle->GetCurBattlePhase() == BATTLEPHASE::BATTLE_RUNNING);
}

// --- engine callbacks ---

void GameSceneBattleEnter::FixedStep() {
    constexpr double kMicroseconds = 1'000'000;
    if (!m_BattleCore || !m_bLoadFinished) return;
    const int64_t frame = m_BattleCore->GetCurrFrame();
    const double start = Clock::RealTime();
    m_BattleCore->OnFixedUpdate({.now = static_cast<int64_t>(Clock::Time() * kMicroseconds)});
    // Not each call advances the logic frame. The duration is stored only when one did, so that an
    // idle call doesn't overwrite the last real measurement. It is cut to whole milliseconds:
    // 0.0167 s gives 16.
    if (m_BattleCore->GetCurrFrame() > frame)
        BattleCore::m_LastLogicElaspedTime =
            static_cast<int>((Clock::RealTime() - start) * kMilliseconds);
}

void GameSceneBattleEnter::Frame() {
    if (!m_BattleCore) return;
    // The time goes through int64_t because converting a double that doesn't fit straight to int
    // is undefined, while the step from int64_t to int wraps. 12.5 s gives 12500.
    if (Battle* battle = GetBattle())
        battle->SetBattleVisualTime(  // wraps around after 24 days
            static_cast<int>(static_cast<int64_t>(Clock::Time() * kMilliseconds)));
    m_BattleCore->OnUpdate(Clock::DeltaTime());
}

void GameSceneBattleEnter::LateFrame() {
    FitGround();
    if (m_BattleCore) m_BattleCore->OnLateUpdate();
}

void GameSceneBattleEnter::Destroyed() {
    // The display goes before the core, since OnInit gave it the export of the core's battle.
    if (m_BattleSceneDisplay) m_BattleSceneDisplay->OnUninit();
    m_BattleSceneDisplay.reset();
    if (m_BattleCore) m_BattleCore->OnUnInit();
    m_BattleCore.reset();
    EffectMgr::ClearPool();
    // Saving has to come before ClearData, which follows whether or not profiling is enabled.
    if (ProfilerBattleHelper::enable) ProfilerBattleHelper::SaveDataToFile();
    ProfilerBattleHelper::ClearData();
}

// --- display ---

void GameSceneBattleEnter::OnLoadAllBattleDisplay() {
    LogUtils::Log("> On Load All Battle Display ....");
    OnLoadCamera();
    OnLoadBattleScene();
    // Runs last, when the camera and the display already hold references to the assets they use.
    engine::Assets::UnloadUnreferenced();
}

void GameSceneBattleEnter::OnLoadCamera() {
    const auto camera = ResourceMgr::instance()->GetResAsset<engine::Template>(kCamera);
    if (!camera) return LogUtils::LogError("OnLoadCameranotfind:{0}", kCamera);
    engine::Copy(camera->Root());
}

void GameSceneBattleEnter::OnLoadBattleScene() {
    const auto helper = ResourceMgr::instance()->GetResAsset<engine::Template>(kHelper);
    // A missing helper is logged, but the display is still created.
    if (helper)
        engine::Copy(helper->Root());
    else
        LogUtils::LogError("{0} is missing", kHelper);
    ActorDisplayHelper::CreateIdentityColorMap();
    m_BattleSceneDisplay = MakeDisplay();
    m_BattleSceneDisplay->OnInit(GetBattle()->GetBattleExport());
    m_BattleSceneDisplay->OnStart();
}

void GameSceneBattleEnter::LoadBattleMap() {
    const auto reportMissing = [](std::string_view what) {
        LogUtils::LogError("GameSceneBattleEnter.LoadBattleMap.{0} is null LevelId:{1}", what,
                           UIBattleContext::levelID);
    };
    const auto* row = UIBattleContext::FindGround();
    // Each failed check logs what is missing and returns with m_Ground not yet assigned by this
    // call; FitGround does nothing while it is null.
    if (!row) return reportMissing("levelBase");
    if (row->GetBattleBgPath().empty()) return reportMissing("mapRes");
    const auto ground =
        ResourceMgr::instance()->GetResAsset<engine::Template>(row->GetBattleBgPath());
    if (!ground) return reportMissing("mapObj");

    // Looked up before the ground is copied, because the ground can have a child named "surf" too,
    // which the search by name could find instead.
    m_DeepSurf = Object::FindActive("surf");  // the abyss has its own
    m_Ground = engine::Copy(ground->Root());
    m_Ground->SetLocalPosition({});
    m_Ground->SetLocalEuler({90, 0, 0});
    m_Ground->SetLocalScale({1, 1, 1});
    FitGround();
}

/// Moves the edges and the surf when the screen has changed. Runs every frame, after the camera has
/// adapted to the new size.
void GameSceneBattleEnter::FitGround() {
    if (!m_Ground) return;
    constexpr float kPixelsPerMetre = 100, kBar = 140, kDesignHeight = 1334;
    const BattleCamera* camera = BattleCamera::Ins();
    const float extra = camera ? camera->GetExtraWidth() : 0;
    // The extra width is shared by both edges and converted to metres: an addition of 200 and an
    // extra of 100 pixels move each edge 1.5 m outwards.
    const float outwards =
        (BattleCameraAdapterCfg::GetCameraWidthAddition() + extra) / 2 / kPixelsPerMetre;
    // On tablets the bar above the battlefield is larger and would hide the surf.
    const float growth = kDesignHeight / UIManager::Instance()->GetCurScreenSize().y - 1;
    // At the design height growth is 0 and the surf stays. At half of it, 667, growth is 1 and the
    // surf moves down by 1.4 m. Taller screens would give a negative value, which max cuts to 0.
    const float down = std::max(kBar / kPixelsPerMetre * growth, 0.0f);
    if (outwards == m_EdgesOutwards && down == m_SurfDown) return;

    // exchange stores the new offset and returns the old one, so parts move by the difference:
    // from 1.0 to 1.5 they move 0.5. Moving by the full offset would add up with every change of
    // the screen.
    const float wider = outwards - std::exchange(m_EdgesOutwards, outwards);
    const float lower = down - std::exchange(m_SurfDown, down);
    Move(m_Ground->Child("Left"), {-wider, 0, 0});
    Move(m_Ground->Child("Right"), {wider, 0, 0});
    // Either surf may be null, which Move skips.
    for (Object* surf : {m_DeepSurf.Get(), m_Ground->Child("surf")}) Move(surf, {0, -lower, 0});
}
