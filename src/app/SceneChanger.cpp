/*
 * Runs scene changes one at a time, as a routine that waits for windows, scene loading and
 * preloading. ChangeScene puts a request into m_Next, and RunChanges moves it to m_Running and
 * works through it until no request is left. A filled m_Next also tells the running change to skip
 * its remaining optional steps. Scene events only set the phase or a failure flag, which LoadScene
 * polls. Failures lead to a dialog, and AskToRetry leaves the player's answer in m_ShouldRetry for
 * the waiting routine.
 */
#include "app/SceneChanger.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <utility>

#include "app/AssetUtility.h"
#include "app/ClientRoot.h"
#include "app/ExceptionMgr.h"
#include "app/GameEntry.h"
#include "app/GameScenePreloadMgr.h"
#include "app/battle/GameSceneBattleEnter.h"
#include "audio/AudioMgr.h"
#include "audio/AudioPath.h"
#include "battle/protocol/Connection.h"
#include "battle/protocol/MessageIds.h"
#include "display/scene/GameSpeedManager.h"
#include "engine/device/Application.h"
#include "engine/device/Screen.h"
#include "engine/framework/EventComponent.h"
#include "engine/framework/LocalizationComponent.h"
#include "engine/framework/SceneComponent.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "net/LogicNetMgr.h"
#include "net/NetMgr.h"
#include "platform/PlatformMgr.h"
#include "session/UIBattleContext.h"
#include "ui/lobby/UIVersionCheckComponent.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/texts/UILanguageConfig.h"

using engine::Callback;
using engine::Routine;
using engine::Until;

using OnSuccess = Callback<void(const engine::SceneLoadSuccess&)>;
using OnFailure = Callback<void(const engine::SceneLoadFailure&)>;

const engine::EnumNames& NamesOf(LoadScenePhase) {
    static const engine::EnumNames names{{{"Load_None", 0},
                                          {"Load_Begin", 1},
                                          {"Load_LoadingUI", 2},
                                          {"Load_LoadScene", 3},
                                          {"Load_PreLoadRes", 4},
                                          {"Load_Finished", 5}}};
    return names;
}

void SceneChanger::Created() {
    m_instance = this;
    GameEntry::Event()->Subscribe(OnSuccess::Of<&SceneChanger::OnLoadSceneSuccess>(this));
    GameEntry::Event()->Subscribe(OnFailure::Of<&SceneChanger::OnLoadSceneFailure>(this));
}

// The callbacks are bound to this object, so they must be removed with the same method and object
// as in Created. Nothing is left to do when the event component is already null.
void SceneChanger::Destroyed() {
    if (const auto events = GameEntry::Event()) {
        events->Unsubscribe(OnSuccess::Of<&SceneChanger::OnLoadSceneSuccess>(this));
        events->Unsubscribe(OnFailure::Of<&SceneChanger::OnLoadSceneFailure>(this));
    }
}

void SceneChanger::ChangeScene(SceneType toType, std::string_view toSceneName) {
    LogUtils::Log(
        Format("ChangeSceneto:{0},cur:{1}toSceneName:{2}", toType, m_CurrentSceneType, toSceneName),
        true);
    const bool isKnown =
        toType == SceneType::LOGIN || toType == SceneType::LOBBY || IsBattleScene(toType);
    // Rejects the request before any state changes, so a running change is not disturbed.
    if (!isKnown || toSceneName.empty())
        return UICommonTips::Show(GameEntry::Localization()->Text("Scene.Missing"));

    if (toType == SceneType::LOBBY &&
        !NetMgr::Instance()->GetLogicNetMgr()->IsLogiceNetLoginSucc()) {
        // A developer who tries out a stage without a login has no lobby to return to.
        if (m_CurrentSceneType == SceneType::PVCTEST)
            return ClientRoot::Instance()->DoBackToLogin();
        // The old scene runs until the loading window is open. If its battle ends meanwhile, that
        // must not take a player who has logged out to the lobby.
        const auto& latest = m_Next ? m_Next : m_Running;
        if (latest && latest->toType == SceneType::LOGIN) return;
    }

    // There is one waiting slot, so the latest request wins: with A running, requests for B and
    // then C lead from A straight to C. A request equal to the running change empties the slot,
    // which also withdraws a change that was waiting.
    m_Next = SceneChange{toType, std::string(toSceneName)};
    if (m_Next == m_Running) m_Next.reset();
    // While a change is running, the loop in RunChanges picks up m_Next by itself. A second
    // routine would share the same members.
    if (!m_Running) Start(RunChanges());
}

Routine SceneChanger::RunChanges() {
    while (m_Next) {
        // Emptying m_Next here lets Run read it as the sign that a newer request has arrived since
        // it started.
        m_Running = std::exchange(m_Next, std::nullopt);
        try {
            co_await Run(*m_Running);
        } catch (const std::exception& exception) {
            ExceptionMgr::ThrowException(exception);
            // The dialog is not awaited, so the loop goes on at once. The retry therefore holds
            // its own copy of the change, as m_Running is reset below.
            AskAfterFailedLoad(
                exception.what(),
                [this, change = *m_Running] { ChangeScene(change.toType, change.toSceneName); },
                LoadFallback::Quit, [] { engine::Application::Quit(); });
        }
        // Must be cleared even after an exception. Otherwise ChangeScene would believe a change is
        // still running and never start the loop again.
        m_Running.reset();
    }
}

/// Skips the rest of this change once a newer one is requested.
Routine SceneChanger::Run(SceneChange change) {
    const SceneType toType = change.toType;
    // Remembered because m_CurrentSceneType is overwritten halfway, while the cleanup and the
    // choice of the first window still need the scene that was left.
    const SceneType curType = m_CurrentSceneType;
    SetLoadScenePhase(LoadScenePhase::Load_Begin);
    GameSpeedManager::Instance().OnInitGameSpeedCfg();
    GameSpeedManager::Instance().ForceResume();
    ClientRoot::Instance()->OnChangeSceneStart(toType);
    LogUtils::Log("ChangeSceneto: LogicCoreBehavior OnChangeSceneStart", true);
    m_LoadingProgress.Clear();
    UIManager::Instance()->DestroyAllWindows();
    engine::Screen::keptFrames = 1;  // the loading window opens in the next frame
    LogUtils::Log("LoadScene DestroyAllWindows finished", true);
    co_await ShowWindow("UICommonLoading", {});
    // The old scene was running until now: a battle may just have opened its result or its shop.
    for (const std::string& opened : UIManager::Instance()->GetAllOpenWindow())
        if (opened != "UICommonLoading") UIManager::Instance()->DisableWindow(opened);
    // Repeated because the old scene kept running while the loading window opened and may have
    // altered the game speed again.
    GameSpeedManager::Instance().ForceResume();
    LogUtils::Log("LoadScene ShowWindow Loading finished", true);

    CleanUpScene(curType);
    // Set before preloading, whose error callback picks its message by the current scene type.
    m_CurrentSceneType = toType;
    SetLoadScenePhase(LoadScenePhase::Load_LoadingUI);
    if (auto* panel = engine::FrameworkComponent::Find<UIVersionCheckComponent>()) panel->OnHide();
    const bool isBattle = IsBattleScene(toType);
    if (toType != SceneType::LOGIN) PlatformMgr::Instance()->ChangeFrameRate(isBattle);
    engine::Screen::antiAliasing = 8;

    SetLoadScenePhase(LoadScenePhase::Load_LoadScene);
    // LoadScene reports no steps, so the progress stays at 0.1 during the load and jumps to 0.2
    // when the next phase begins.
    BeginPhase(toType, 0.1f, 0.2f);
    co_await LoadScene(change);
    BeginPhase(toType, 0.2f, 1);
    // Happens on the first change that finds the client uninitialised. The login assets come
    // before OnInit, and the texts are checked only once isInited is true.
    if (!ClientRoot::Instance()->isInited) {
        co_await PreLoad(GameScenePreloadMgr::GetLoginPreLoadCtrl());
        ClientRoot::Instance()->OnInit();
        co_await Until([] { return ClientRoot::Instance()->isInited; });
        co_await WaitForTexts();
    } else if (toType == SceneType::LOGIN) {
        // A return to the login has nothing to preload, so the progress goes straight to its end.
        m_LoadingProgress.Phase(1, 1);
    }
    if (toType == SceneType::LOBBY && !m_Next)
        co_await PreLoad(GameScenePreloadMgr::GetLobbyPreloadCtrl());
    if (isBattle && !m_Next) co_await PreLoad(GameScenePreloadMgr::GetBattlePreloadCtrl());

    UIManager::Instance()->ShowBackCavas();
    engine::Assets::UnloadUnreferenced();
    if (!m_Next && isBattle) BeginBattle(toType);
    if (!m_Next && !isBattle) co_await ShowFirstWindow(curType, toType);
    SetLoadScenePhase(LoadScenePhase::Load_Finished);
    // When another change follows at once, the player has not arrived in this scene.
    if (!m_Next)
        ClientRoot::Instance()->OnChangeSceneEnd(isBattle ? SceneType::LOBBY : curType, toType);
}

/// Waits until the window is open, cannot be opened, or was closed while it was loading.
Routine SceneChanger::ShowWindow(UIWindowName name, std::any param) {
    UIManager& ui = *UIManager::Instance();
    // Shared with the callback because the wait below can end for other reasons, and an answer
    // that comes later must not write to a finished routine.
    const auto isAnswered = std::make_shared<bool>();
    ui.ShowWindow(name, std::move(param), {}, [=](const std::string&) { *isAnswered = true; });
    // The answer is lost if the window is destroyed and opened again while it loads.
    co_await Until(
        [&] { return *isAnswered || ui.GetUIWindow(name) || !ui.IsWindowVisable(name); });
}

// Releases the preloaded assets of the scene being left. Login has no branch here, but the audio
// stops in every case.
void SceneChanger::CleanUpScene(SceneType curType) {
    if (curType == SceneType::LOBBY) GameScenePreloadMgr::GetLobbyPreloadCtrl().UnLoadSceneAssets();
    if (IsBattleScene(curType)) GameScenePreloadMgr::GetBattlePreloadCtrl().UnLoadSceneAssets();
    AudioMgr::Ins()->StopAllAudio();
}

Routine SceneChanger::LoadScene(SceneChange change) {
    const bool isLogin = change.toType == SceneType::LOGIN;
    const std::string path = AssetUtility::GetNewSceneAsset(change.toSceneName);
    const auto scenes = GameEntry::Scene();
    LogUtils::Log("LoadScene UnLoadAllScene Start", true);
    for (const std::string& loaded : scenes->LoadedScenes()) scenes->UnloadScene(loaded);
    LogUtils::Log("LoadScene UnLoadAllScene finished", true);
    do {
        // Each attempt starts without the failure of the one before. The phase is still
        // Load_LoadScene on a retry, since only a success event moves it on.
        m_HasSceneFailed = false;
        // Passes this object as user data, by which the two event handlers recognise their own
        // load and ignore others.
        scenes->LoadScene(path, this);
        // The phase serves as the success signal, so nothing else may set Load_PreLoadRes while
        // this waits.
        co_await Until([this] {
            return m_HasSceneFailed || m_LoadScenePhase == LoadScenePhase::Load_PreLoadRes;
        });
        if (!m_HasSceneFailed) co_return;
        co_await AskToRetry(path, isLogin ? LoadFallback::GoOn : LoadFallback::ToLogin);
    } while (*m_ShouldRetry);
    // Reached when the player declines a retry. A failed login scene is tolerated and Run goes on
    // without it, while other scenes fall back to the login.
    if (!isLogin) ClientRoot::Instance()->DoBackToLogin();
}

void SceneChanger::OnLoadSceneSuccess(const engine::SceneLoadSuccess& event) {
    if (engine::IsFrom(event.userData, this)) SetLoadScenePhase(LoadScenePhase::Load_PreLoadRes);
}

void SceneChanger::OnLoadSceneFailure(const engine::SceneLoadFailure& event) {
    if (!engine::IsFrom(event.userData, this)) return;
    LogUtils::LogError("Load scene '{0}' failure, error message '{1}'.", event.path, event.message);
    // Only raises the flag. The routine waiting in LoadScene asks the player.
    m_HasSceneFailed = true;
}

Routine SceneChanger::PreLoad(BaseScenePreloadCtrl& preload) {
    bool isDone = false;
    // The callbacks refer to the local isDone, which stays alive because the routine does not end
    // before it is true. Failed assets are only logged and do not end the wait. The progress
    // callback receives the total first, whereas Step takes the current count first.
    preload.PreLoadSceneAssets(
        [&] { isDone = true; },
        [this](const std::string& path) {
            LogUtils::LogError(IsBattleScene(m_CurrentSceneType)
                                   ? "加载场景资源失败, 请检查!!! assetName：{0}"
                                   : "预加载资源报错，请检查：{0}",
                               path);
        },
        [this](int maxCnt, int curCnt) { m_LoadingProgress.Step(curCnt, maxCnt); });
    co_await Until([&] { return isDone; });
    // Fills the phase even if the last step was not reported.
    m_LoadingProgress.Step(1, 1);
}

/// Asks the player to retry until the texts are loaded. Without them no window is readable.
Routine SceneChanger::WaitForTexts() {
    UILanguageConfig& texts = *UIManager::Instance()->GetLanguageConfig();
    while (!texts.HasTexts()) {
        co_await AskToRetry(std::string(texts.Path()), LoadFallback::Quit);
        if (!*m_ShouldRetry) co_return engine::Application::Quit();
        // Loads the texts again before the loop tests them, otherwise a retry could not succeed.
        texts.OnInit();
    }
}

Routine SceneChanger::ShowFirstWindow(SceneType curType, SceneType toType) {
    const bool isLogin = toType == SceneType::LOGIN;
    // After an abyss level the player returns to the abyss window instead of the main one:
    // PVCBATTLE with LEVEL_ABYSS leads to UIAbyssMain, unless the target is the login.
    const bool isAbyss = curType == SceneType::PVCBATTLE &&
                         UIBattleContext::levelType == MobaResDBMeta::BattleLevelType::LEVEL_ABYSS;
    const UIWindowName name = isLogin   ? UIWindowName("UILoginMain")
                              : isAbyss ? UIWindowName("UIAbyssMain")
                                        : UIWindowName("UIMainEnter");
    UIBattleContext::sceneType = toType;
    AudioMgr::Ins()->PlayAudio(AudioPath::HallMusic, AudioMgr::AudioType::AUDIO_MUSIC);

    UIManager& ui = *UIManager::Instance();
    do {
        // The login window is told which scene the player came from.
        co_await ShowWindow(name, isLogin ? std::any(curType) : std::any());
        // ShowWindow also returns when opening failed, so the window itself is looked up. The
        // loading window closes only when there is something to replace it.
        if (ui.GetUIWindow(name)) co_return ui.DisableWindow("UICommonLoading");
        co_await AskToRetry(std::string(name),
                            isLogin ? LoadFallback::Quit : LoadFallback::ToLogin);
    } while (*m_ShouldRetry);
    // Without a login window there is nowhere to fall back to, so the game quits. From any other
    // window the player goes to the login.
    if (isLogin)
        engine::Application::Quit();
    else
        ClientRoot::Instance()->DoBackToLogin();
}

/// The battle's display opens the battle windows and then closes the loading window.
void SceneChanger::BeginBattle(SceneType toType) {
    AudioMgr::Ins()->PlayAudio(AudioPath::BattleMusic, AudioMgr::AudioType::AUDIO_MUSIC);
    auto* battle = GameSceneBattleEnter::LoadGameSceneBattleEnter(toType);
    if (!battle) return LogUtils::LogError("Load GameSceneBattleEnter is invalid");
    battle->OnSceneLoadFinished();
}

Routine SceneChanger::AskToRetry(std::string what, LoadFallback fallback) {
    // Clears the previous answer, which would otherwise end the wait at once. The three states are
    // no answer, retry and decline.
    m_ShouldRetry.reset();
    AskAfterFailedLoad(
        what, [this] { m_ShouldRetry = true; }, fallback, [this] { m_ShouldRetry = false; });
    co_await Until([this] { return m_ShouldRetry.has_value(); });
}

void SceneChanger::SetLoadScenePhase(LoadScenePhase phase) {
    m_LoadScenePhase = phase;
    LogUtils::Log(Format("m_LoadScenePhase:{0}", phase), true);
}

/// Also sends this player's progress to the others in the battle.
void SceneChanger::BeginPhase(SceneType toType, float start, float end) {
    m_LoadingProgress.Phase(start, end);
    // Spectators and scenes other than PVPBATTLE only update the local progress.
    if (toType != SceneType::PVPBATTLE || UIBattleContext::IsGamePlayAudience()) return;
    BattleProtocol::CSMapLoadProgressReq progress;
    // Sent as a whole percentage: a start of 0.2 gives 20. Rounding keeps a float slightly below
    // the whole number from losing one, and values up to 100 fit into int8_t.
    progress.chProgress = static_cast<int8_t>(std::lround(start * 100));
    NetMgr::PacketAndSendBattle(NetMgr::BattleMsgID::CS_SUB_MSGID_MAPLOAD_PROGRESS_REQ, progress);
}

void SceneChanger::LoadingProgress::Phase(float start, float end) {
    _progress = _start = start;
    _end = end;
}

// Maps the step onto the current phase and rounds to two decimals. In the phase from 0.2 to 1,
// step 1 of 3 gives 0.2 + 0.333 * 0.8 = 0.467, stored as 0.47. A total of 0 counts as finished,
// and a count above the total stops at the end of the phase.
void SceneChanger::LoadingProgress::Step(int current, int total) {
    const float fraction = total > 0 ? std::min(static_cast<float>(current) / total, 1.0f) : 1;
    _progress = std::round((_start + fraction * (_end - _start)) * 100) / 100;
}
