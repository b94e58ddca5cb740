/*
 * Brings the client up on the engine. StartClient() goes through OpenScene(), which registers the
 * classes and loads the scene, and then begins the launch procedures. ChooseLanguage() needs the
 * components that exist by then, while TryStage() only leaves a routine behind that waits for the
 * login screen.
 */
#include "app/Client.h"

#include "app/Components.h"
#include "app/ExceptionMgr.h"
#include "app/GameEntry.h"
#include "app/LaunchProcedures.h"
#include "display/Components.h"
#include "engine/drawing/Camera.h"
#include "engine/framework/LocalizationComponent.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine/objects/Routine.h"
#include "engine/objects/Scenes.h"
#include "engine_core/Console.h"
#include "platform/Components.h"
#include "session/BattleDebug.h"
#include "session/GameSceneCtrl.h"
#include "tables/RowOf.h"
#include "tables/battle/Stages.h"
#include "ui/battle/Components.h"
#include "ui/lobby/Components.h"
#include "ui_framework/Components.h"
#include "ui_framework/UIDeviceConfig.h"
#include "ui_framework/UIManager.h"

namespace {

// Runs as a routine of the same component that it holds by reference, so that component has to
// outlive the wait.
engine::Routine WaitAndEnter(BattleDebug& debug) {
    co_await engine::Until([] {
        const auto scenes = GameSceneCtrl::Instance();
        return scenes && scenes->GetCurrentScene() == SceneType::LOGIN && !scenes->IsLoadingScene();
    });
    // As after a login: otherwise the windows' camera clears the whole picture.
    UIManager::Instance()->GetCamera()->clearFlags = engine::ClearFlags::Depth;
    if (!RowOf<ResLevelBaseDescExport>(debug.levelId))
        engine::Console::Error("There is no stage {0}", debug.levelId);
    debug.EnterBattle();
}

}  // namespace

// The classes have to be registered before the load, as the scene is built from them.
bool OpenScene(const std::string& path) {
    engine::Classes& classes = engine::Classes::Get();
    RegisterAppComponents(classes);
    RegisterDisplayComponents(classes);
    RegisterFrameworkComponents(classes);
    RegisterLobbyComponents(classes);
    RegisterBattleUIComponents(classes);
    RegisterPlatformComponents(classes);

    std::string error;
    if (engine::Scenes::LoadIntoStartUp(path, error)) return true;
    engine::Console::Error("The client cannot start: {0}", error);
    return false;
}

bool StartClient() {
    engine::Loop::SetExceptionHandler(&ExceptionMgr::ThrowException);
    // A failure returns here, before any procedure has begun.
    if (!OpenScene("Assets/Res/Scene/start.scene")) return false;
    GameEntry::Procedure()->Begin<ProcedureLaunch>();
    return true;
}

void ChooseLanguage(LanguageDefine language) {
    const bool isEnglish = language == LanguageDefine::ENGLISH;
    GameEntry::Localization()->language =
        isEnglish ? engine::Language::English : engine::Language::ChineseSimplified;
    if (!isEnglish) return;  // windows start in Chinese anyway
    // ClientRoot creates the UIManager in FirstFrame(), not while the scene loads, so the next
    // line depends on this step.
    engine::Loop::Step(0);   // creates the managers
    UIManager::Instance()->GetDeviceConfig()->SetLanguage(language);
}

void TryStage(int stage) {
    engine::Object* object = engine::Object::Create("BattleDebug");
    // The wait spans at least the change to the login scene, which would otherwise remove the
    // object together with its routine.
    object->KeepAcrossScenes();
    auto* debug = object->Add<BattleDebug>();
    // Set before the routine starts, since WaitAndEnter() reads the stage from here.
    debug->levelId = stage;
    debug->Start(WaitAndEnter(*debug));
}
