/*
 * Takes the program from its start to the scene "entrance". ProcedureLaunch waits for consent,
 * applies the settings and then chooses by resource mode: an updatable build goes to
 * ProcedureCheckVersion, any other to ProcedureInitResources. The latter moves on to
 * ProcedureChangeScene, which loads the scene and hands control to ClientRoot. Each step starts
 * the next by ChangeTo() or a callback, so a step that never reports back holds up the start.
 */
#include "app/LaunchProcedures.h"

#include "app/AssetUtility.h"
#include "app/ClientRoot.h"
#include "app/GameEntry.h"
#include "app/ProcedureCheckVersion.h"
#include "engine/device/Application.h"
#include "engine/device/LoginSdk.h"
#include "engine/framework/EventComponent.h"
#include "engine/framework/LocalizationComponent.h"
#include "engine/framework/ResourceComponent.h"
#include "engine/framework/SettingComponent.h"
#include "engine/framework/SoundComponent.h"
#include "engine/objects/Object.h"
#include "engine_core/Console.h"
#include "engine_core/Settings.h"
#include "session/BuildFlags.h"
#include "ui_framework/dialogs/LoadFailureDialog.h"

using namespace engine;

// --- ProcedureLaunch ---

void ProcedureLaunch::Enter() {
    // Only a stored 1 counts as consent; any other value opens the dialog again.
    BuildFlags::bAgreePrivace = Settings::GetInt("User_PrivaceAgree") == 1;
    if (!BuildFlags::bAgreePrivace) LoginSdk::OpenPrivacyDialog();
}

void ProcedureLaunch::Update() {
    // Checked anew on each call; until the flag is set, no setting is applied and no other
    // procedure starts.
    if (!BuildFlags::bAgreePrivace) return;
    // Has to precede the change of procedure, as it sets the resource variant before the resources
    // are initialised.
    InitLanguageSettings();
    InitSoundSettings();
    const ResourceMode mode = GameEntry::Resource()->Mode();
    Console::Info("{0} resource mode detected.", mode);
    if (mode == ResourceMode::Updatable)
        ChangeTo<ProcedureCheckVersion>();
    else
        ChangeTo<ProcedureInitResources>();
}

/// Sets the language of the texts that ship with the build. Windows have their own setting.
void ProcedureLaunch::InitLanguageSettings() {
    constexpr std::string_view kKey = "Setting.Language";
    const auto texts = GameEntry::Localization();
    const auto settings = GameEntry::Setting();
    // Without a stored language, the one that the component already has is kept. An unknown name
    // selects English, and the stored text is replaced by the name of value 0, so that the next
    // start finds a valid one.
    if (settings->Has(kKey)) {
        const int* found = NamesOf<Language>().Find(settings->GetText(kKey));
        texts->language = found ? static_cast<Language>(*found) : Language::English;
        if (!found) settings->SetText(kKey, NamesOf<Language>().NameOf(0));
    }
    // Indexed by the number of the language, so the order must follow the Language enum: value 1
    // gives "zh-cn". A new language needs an entry here, or the index runs past the end.
    const char* const variants[] = {"en-us", "zh-cn", "zh-tw", "ko-kr"};
    GameEntry::Resource()->variant = variants[static_cast<int>(texts->language)];
    Console::Info("Init language settings complete, current language is '{0}'.", texts->language);
    Console::Info("Init current variant complete.");
}

void ProcedureLaunch::InitSoundSettings() {
    const auto settings = GameEntry::Setting();
    for (const std::string name : {"Music", "Sound", "UISound"}) {
        // The group's present values serve as defaults, so a setting that was never stored changes
        // nothing. For "Music" the keys are "Setting.MusicMuted" and "Setting.MusicVolume".
        SoundGroup& group = GameEntry::Sound()->Group(name);
        group.mute = settings->GetBool("Setting." + name + "Muted", group.mute);
        group.volume = settings->GetFloat("Setting." + name + "Volume", group.volume);
    }
    Console::Info("Init sound settings complete.");
}

// --- ProcedureInitResources ---

void ProcedureInitResources::Enter() {
    // The callback keeps a pointer to this procedure, which must still exist when the
    // initialisation ends.
    GameEntry::Resource()->Initialise([this] {
        Console::Info("Init resources complete.");
        ChangeTo<ProcedureChangeScene>();
    });
}

// --- ProcedureChangeScene ---

using OnSuccess = Callback<void(const SceneLoadSuccess&)>;
using OnFailure = Callback<void(const SceneLoadFailure&)>;

void ProcedureChangeScene::Enter() {
    // Subscribes before loading, so that even an immediate result is received.
    GameEntry::Event()->Subscribe(OnSuccess::Of<&ProcedureChangeScene::OnLoadSceneSuccess>(this));
    GameEntry::Event()->Subscribe(OnFailure::Of<&ProcedureChangeScene::OnLoadSceneFailure>(this));
    LoadEntrance();
}

void ProcedureChangeScene::LoadEntrance() {
    const auto scenes = GameEntry::Scene();
    for (const std::string& loaded : scenes->LoadedScenes()) scenes->UnloadScene(loaded);
    // Passes itself as user data, by which the two handlers recognise their own load.
    scenes->LoadScene(AssetUtility::GetNewSceneAsset("entrance"), this);
}

void ProcedureChangeScene::OnLoadSceneSuccess(const SceneLoadSuccess& event) {
    // The events report every scene load, so those started by others are ignored.
    if (!IsFrom(event.userData, this)) return;
    // No ChangeTo() follows on this path, so the handlers are removed here; later scene loads
    // would otherwise still reach them.
    Leave();
    // The scene only has these so that it can be viewed on its own: the client brings others.
    for (const char* name : {"Camera", "EventSystem"}) DestroyNow(Object::FindActive(name));
    ClientRoot::Instance()->OnEnterGame();
}

void ProcedureChangeScene::OnLoadSceneFailure(const SceneLoadFailure& event) {
    if (!IsFrom(event.userData, this)) return;
    Console::Error("Load scene '{0}' failure, error message '{1}'.", event.path, event.message);
    // A retry calls LoadEntrance() and not Enter(), as the handlers are still subscribed and would
    // be added a second time.
    AskAfterFailedLoad(
        event.path, [this] { LoadEntrance(); }, LoadFallback::Quit, [] { Application::Quit(); });
}

void ProcedureChangeScene::Leave() {
    GameEntry::Event()->Unsubscribe(OnSuccess::Of<&ProcedureChangeScene::OnLoadSceneSuccess>(this));
    GameEntry::Event()->Unsubscribe(OnFailure::Of<&ProcedureChangeScene::OnLoadSceneFailure>(this));
}
