#include "app/ClientRoot.h"

#include <utility>

#include "app/AppMgr.h"
#include "app/GameScenePreloadMgr.h"
#include "app/InputMgr.h"
#include "app/developer/GMCmd.h"
#include "device/Android.h"
#include "device/FpsRecord.h"
#include "display/assets/ResourceMgr.h"
#include "display/lod/LODMgr.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Application.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Callbacks.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "engine_core/Settings.h"
#include "foundation/LogEngine.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "net/BattleAutoTestDebug.h"
#include "net/LogicNetMgr.h"
#include "net/NetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "platform/PlatformMgr.h"
#include "platform/SDKMgr.h"
#include "platform/VersionUpdateMgr.h"
#include "player/AccountDataMgr.h"
#include "player/MatchDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/Requests.h"
#include "session/AppSettings.h"
#include "session/BuildFlags.h"
#include "session/GameSceneCtrl.h"
#include "session/UIBattleContext.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "texts/Connection.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UIMessageBox.h"
#include "ui_framework/graphics/EngineSpriteAtlasManager.h"
#include "ui_framework/texts/TextOf.h"
#include "ui_framework/texts/UILanguageConfig.h"

using engine::Application;
using engine::Clock;

namespace {

/// Seconds in the background after which the client returns to the login screen.
constexpr double AUTO_RETURN_LOGIN_TIME = 300;

using OnSwitch = engine::Callback<void(bool)>;
using OnResize = engine::Callback<void()>;

bool IsLoginShown() {
    return UIManager::Instance()->GetUIWindow("UILoginMain") != nullptr;
}

}  // namespace

// --- the managers ---

/// A manager, and its place in the order of initialisation, update and destruction (0: never).
struct ClientRoot::Slot {
    using Call = void (*)(ClientRoot&);

    const char* field;
    int initOrder, updateOrder, endOrder;
    Call create, init, update, end;

    template <auto Field>
    static Slot Of(const char* field, int initOrder, int updateOrder, int endOrder) {
        return {field,          initOrder,    updateOrder,    endOrder,
                &Create<Field>, &Init<Field>, &Update<Field>, &End<Field>};
    }

  private:
    template <auto Field>
    static void Create(ClientRoot& root) {
        auto& manager = root.*Field;
        using Manager = typename std::remove_reference_t<decltype(manager)>::element_type;
        manager = std::make_unique<Manager>();
        if constexpr (std::is_same_v<Manager, UIManager>)
            manager->OnCreate(root.m_Camera, root.m_CanvasLayer);
        else if constexpr (requires { manager->OnCreate(); })
            manager->OnCreate();
    }
    template <auto Field>
    static void Init(ClientRoot& root) {
        if constexpr (requires { (root.*Field)->OnInit(); }) (root.*Field)->OnInit();
    }
    template <auto Field>
    static void Update(ClientRoot& root) {
        if constexpr (requires { (root.*Field)->OnUpdate(); }) (root.*Field)->OnUpdate();
        if constexpr (requires { (root.*Field)->OnFixedUpdate(); }) (root.*Field)->OnFixedUpdate();
    }
    template <auto Field>
    static void End(ClientRoot& root) {
        if (!(root.*Field)) return;  // destroyed before its first frame
        if constexpr (requires { (root.*Field)->OnDestory(); }) (root.*Field)->OnDestory();
        (root.*Field).reset();
    }
};

/// In order of creation.
const std::vector<ClientRoot::Slot>& ClientRoot::Slots() {
    using Root = ClientRoot;
    static const std::vector<Slot> slots{
        // clang-format off
        //                                                       init  update  end
        Slot::Of<&Root::m_AppMgr>          ("m_AppMgr",             0,      0,  10),
        Slot::Of<&Root::m_FpsRecord>       ("m_FpsRecord",          0,      1,   1),
        Slot::Of<&Root::m_PlatformMgr>     ("m_PlatformMgr",        2,      0,   2),
        Slot::Of<&Root::m_LodMgr>          ("m_LodMgr",             5,      0,   8),
        Slot::Of<&Root::m_ResourceMgr>     ("m_ResourceMgr",        0,      0,   4),
        Slot::Of<&Root::m_UIManager>       ("m_UIManager",          4,      5,   5),
        Slot::Of<&Root::m_NetMgr>          ("m_NetMgr",             3,      2,   6),
        Slot::Of<&Root::m_GameDataMgr>     ("m_GameDataMgr",        1,      0,   9),
        Slot::Of<&Root::m_PlayerDataMgr>   ("m_PlayerDataMgr",      0,      3,   7),
        Slot::Of<&Root::m_VersionUpdateMgr>("m_VersionUpdateMgr",   0,      0,   3),
        Slot::Of<&Root::m_InputMgr>        ("m_InputMgr",           6,      4,  11),
        // clang-format on
    };
    return slots;
}

/// Runs the managers in order. An exception in one must not keep the others from running.
void ClientRoot::RunInOrder(int Slot::*order, Slot::Call Slot::*call) {
    const std::vector<Slot>& slots = Slots();
    for (size_t now = 1; now <= slots.size(); ++now)
        for (const Slot& slot : slots)
            if (slot.*order == static_cast<int>(now)) engine::Guarded([&] { (slot.*call)(*this); });
}

// --- lifecycle ---

void ClientRoot::Describe(engine::Fields& f) {
    f("m_UIRoot", &ClientRoot::m_UIRoot);
    f("m_CanvasLayer", &ClientRoot::m_CanvasLayer);
    f("m_Camera", &ClientRoot::m_Camera);
    f.Base<LogicCoreBehavior>();
}

ClientRoot::ClientRoot() = default;
ClientRoot::~ClientRoot() = default;

void ClientRoot::Created() {
    instance = this;
    LogEngine::Instance().Init();
    Owner()->KeepAcrossScenes();
    m_UIRoot->KeepAcrossScenes();
    engine::Screen::ClearNow();
    ResetCavasScale();
    engine::Screen::OnChanged().Add(OnResize::Of<&ClientRoot::ResetCavasScale>(this));
    if (engine::Settings::GetInt("Developer.GmMode") == 1) {
        m_GmMode = m_HallGmMode = GmMode::ON;
        BuildFlags::bRelease = false;
        Owner()->GetOrAdd<BattleAutoTestDebug>();
    }
    GMCmd::Install();
    Application::OnFocus().Add(OnSwitch::Of<&ClientRoot::OnFocus>(this));
    Application::OnPause().Add(OnSwitch::Of<&ClientRoot::OnPause>(this));
    SDKMgr::Inst().init();
}

/// Scales the windows by width on phones and tablets. On wider screens they would then be too tall,
/// so these scale by height.
void ClientRoot::ResetCavasScale() {
    constexpr float kMaxTabletRatio = 0.76f;
    const float ratio = static_cast<float>(engine::Screen::Width()) / engine::Screen::Height();
    for (auto* scaler : m_UIRoot->GetAllInChildren<engine::CanvasScaler>(true))
        scaler->match = ratio < kMaxTabletRatio ? 0 : 1;
}

void ClientRoot::FirstFrame() {
    LogUtils::Log("LogicCoreBehavior Start!", true);
    for (const Slot& slot : Slots()) {
        slot.create(*this);
        LogUtils::Log(Format("LogicCoreBehavior {0} OnCreate Finished!", slot.field), true);
    }
    UIBattleContext::OnInit();
    LogUtils::Log("LogicCoreBehavior UIBattleContext OnInit Finished!", true);
    // Table texts and messages need the language long before the windows are initialised.
    m_UIManager->GetLanguageConfig()->OnInit();
    LogUtils::Log("LogicCoreBehavior Finished!", true);
    m_ResourceMgr->OnInit();
    LogUtils::Log("m_ResourceMgr OnInit Finished!", true);
    Owner()->GetOrAdd<EngineSpriteAtlasManager>();
    LogUtils::Log("EngineSpriteAtlasManager OnInit Finished!", true);
}

void ClientRoot::OnEnterGame() {
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOGIN, "login");
}

void ClientRoot::OnInit() {
    GameScenePreloadMgr::GetGameStartPreloadCtrl().PreLoadSceneAssets(
        engine::Callback<void()>::Of<&ClientRoot::InitManagers>(this),
        [](const std::string& path) {
            LogUtils::LogError("GameStartResMgr StartDownLoadRes Fail!+{0}", path);
        },
        [](int maxCnt, int curCnt) {
            LogUtils::Log("GameStartResMgr UpdateCnt:{0} MaxCnt:{1}", curCnt, maxCnt);
        });
}

void ClientRoot::InitManagers() {
    RunInOrder(&Slot::initOrder, &Slot::init);
    isInited = true;
    LogUtils::Log("LogicCoreBehavior OnInit Finished!", true);
}

/// Updates the connections in every fixed step, in addition to the update in each frame. There are
/// no fixed steps while the game is paused.
void ClientRoot::FixedStep() {
    m_NetMgr->OnFixedUpdate();
}

void ClientRoot::Frame() {
    RunInOrder(&Slot::updateOrder, &Slot::update);
    OnUpdateBackLogin();
}

void ClientRoot::Destroyed() {
    Application::OnFocus().Remove(OnSwitch::Of<&ClientRoot::OnFocus>(this));
    Application::OnPause().Remove(OnSwitch::Of<&ClientRoot::OnPause>(this));
    engine::Screen::OnChanged().Remove(OnResize::Of<&ClientRoot::ResetCavasScale>(this));
    RunInOrder(&Slot::endOrder, &Slot::end);
    instance = nullptr;
}

// --- scenes ---

void ClientRoot::OnChangeSceneStart(SceneType) {
    m_FpsRecord->Pause();
}

void ClientRoot::OnChangeSceneEnd(SceneType curType, SceneType toType) {
    m_FpsRecord->Resume();
    // Reset the ping before the network delay is checked: answers had to wait while the scene was
    // loading, which looks like a slow network.
    m_NetMgr->GetNetRecvLogicMsgHandler()->ResetLogicPingTime();
    PlayerDataMgr::GetDataMgr<MatchDataMgr>()->OnChangeSceneEnd(curType, toType);
}

void ClientRoot::DoBackToLogin() {
    m_BackLoginTime.reset();  // no automatic login when the player leaves
    UIMainContext::ResetData();
    UIBattleContext::ResetData();
    m_NetMgr->CloseLogicConnect();
    m_NetMgr->CloseBattleServers();  // a late answer would start a battle
    m_PlayerDataMgr->Clean();
    AppSettings::SetDefeaultServerSetting(true);
    // Before the first scene, the launch may still be asking for consent or updating the client.
    // The player must not skip either.
    const auto scenes = GameSceneCtrl::Instance();
    if (scenes->GetCurrentScene() != SceneType::NONE && !IsLoginShown())
        scenes->ChangeScene(SceneType::LOGIN, "login");
    else
        m_UIManager->DisableWindow("UILoginCreateRole");  // may be loading for the last account
}

void ClientRoot::ShowErrClientVersion(std::string message) {
    UIMessageBox::Show({std::move(message), MessageBoxType::MESSAGEBOXTYPE_FULL,
                        [] { Android::ReStartApp(); }, [this] { ReBackSceneToLogin(); },
                        TextOf(Texts::Restart), TextOf(Texts::BackToLogin)});
}

// --- the background ---

void ClientRoot::OnPause(bool isPaused) {
    if (isPaused) m_ApplicationPauseTime = Clock::RealTime();
}

void ClientRoot::OnFocus(bool hasFocus) {
    const double now = Clock::RealTime();
    if (!hasFocus) {
        m_ApplicationPauseTime = now;
        return;
    }
    m_ApplicationLastPauseTime = now - m_ApplicationPauseTime;
    m_ApplicationBackTime = now;
    if (m_ApplicationLastPauseTime > AUTO_RETURN_LOGIN_TIME && !IsLoginShown())
        m_BackLoginTime = now;
}

/// Waits a second, so that the connection and the windows have resumed.
void ClientRoot::OnUpdateBackLogin() {
    if (!m_BackLoginTime) return;
    // The login would end a stage, or replace the name that a new player is typing.
    const auto scenes = GameSceneCtrl::Instance();
    const bool isInStage = scenes->GetCurrentScene() == SceneType::PVCBATTLE;
    const bool isNaming = m_UIManager->IsWindowVisable("UILoginCreateRole");
    // It would also hide what players request at once, such as a purchase, or have just won.
    const bool isReceiving =
        Requests::IsAnyPending() || m_UIManager->IsWindowVisable("UICommonAwardTips");
    if (isInStage || isNaming || isReceiving) return m_BackLoginTime.reset();
    if (Clock::RealTime() - *m_BackLoginTime < 1 || scenes->IsLoadingScene()) return;
    m_BackLoginTime.reset();
    // After a disconnect by the server, a message asks the player what to do: an automatic login
    // could end a game on another device.
    if (IsLoginShown() || m_NetMgr->GetLogicNetMgr()->HasDisconnectMessage()) return;
    // The player did not ask to leave, so the login screen logs in again by itself.
    PlayerDataMgr::GetDataMgr<AccountDataMgr>()->SetAutoLoginInfo(true,
                                                                  UIMainContext::serverNodeInfo);
    DoBackToLogin();
}
