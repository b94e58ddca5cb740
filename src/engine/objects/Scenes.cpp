/*
 * Loads and unloads scenes through two request queues, each request passing through two stages.
 * DeliverAnswers() opens a requested scene and reports it on its next call; EndFrame() closes a
 * scene and the following DeliverAnswers() reports that. Pending unloads hold back all loads. The
 * start-up scene lives in the same shared state but is never closed, only emptied by Reset().
 */
#include "engine/objects/Scenes.h"

#include <algorithm>

#include "engine/assets/TemplateReader.h"
#include "engine/objects/Callbacks.h"
#include "engine/objects/Lifecycle.h"
#include "engine_core/TextAssets.h"

namespace engine {
namespace {

struct Loading {
    std::string path;
    Callback<void()> loaded;
    Callback<void(const std::string&)> failed;
    bool isCreated = false;
};

struct Unloading {
    std::string path;
    Callback<void()> unloaded;
    bool isUnloaded = false;
};

struct State {
    Scene startUp;
    std::vector<Scene*> loaded;
    std::vector<Loading> loading;
    std::vector<Unloading> unloading;
};

State& TheState() {
    static auto* const state = new State;
    return *state;
}

}  // namespace

void Scenes::Load(std::string_view path, Callback<void()> loaded,
                  Callback<void(const std::string&)> failed) {
    TheState().loading.push_back({std::string(path), std::move(loaded), std::move(failed)});
}

void Scenes::Unload(std::string_view path, Callback<void()> unloaded) {
    TheState().unloading.push_back({std::string(path), std::move(unloaded)});
}

const std::vector<Scene*>& Scenes::Loaded() {
    return TheState().loaded;
}

Scene* Scenes::Newest() {
    return TheState().loaded.empty() ? StartUpScene() : TheState().loaded.back();
}

Scene* Scenes::StartUpScene() {
    return &TheState().startUp;
}

bool Scenes::LoadIntoStartUp(std::string_view path, std::string& error) {
    return LoadInto(*StartUpScene(), path, error);
}

bool Scenes::LoadInto(Scene& scene, std::string_view path, std::string& error) {
    const auto text = TextAssets::Read(path);
    if (!text) {
        error = "there is no scene " + std::string(path);
        return false;
    }
    // An empty error is the only sign of success below, so text left by the caller must not
    // remain.
    error.clear();
    const std::vector<Object*> roots = TemplateReader::Read(std::string(path), *text, error);
    if (!error.empty()) return false;
    for (Object* root : roots) root->Attach(nullptr, &scene);
    Lifecycle::Refresh(roots);
    return true;
}

void Scenes::DeliverAnswers() {
    State& state = TheState();
    // Both lists are emptied before their callbacks run, as these may add requests.
    for (Unloading& request : std::exchange(state.unloading, {})) {
        if (request.isUnloaded)
            Guarded(request.unloaded);
        else
            state.unloading.push_back(std::move(request));
    }
    // An `unloaded` callback that requests another Unload() therefore delays the loads by a
    // further frame.
    if (!state.unloading.empty()) return;  // old scenes are destroyed before new ones are created
    for (Loading& request : std::exchange(state.loading, {})) {
        if (request.isCreated)
            Guarded(request.loaded);
        else if (Open(request.path, request.failed))
            state.loading.push_back({request.path, request.loaded, {}, true});
    }
}

bool Scenes::Open(const std::string& path, const Callback<void(const std::string&)>& failed) {
    auto* scene = new Scene;
    scene->m_Path = path;
    auto& loaded = TheState().loaded;
    loaded.push_back(scene);  // before LoadInto(): objects that its components create belong to it
    std::string error;
    if (LoadInto(*scene, path, error)) return true;
    // Done before `failed` is called, so that the callback does not find the scene in Loaded() or
    // through Newest().
    std::erase(loaded, scene);
    delete scene;
    Guarded([&] { failed(error); });
    return false;
}

void Scenes::EndFrame() {
    State& state = TheState();
    // Handlers that run during Close() may add requests. The index survives a reallocation, and
    // the size is read again, so those are handled in this pass too.
    for (size_t i = 0; i < state.unloading.size(); ++i) {
        // Without this mark, a second scene with the same path would be closed at the next
        // EndFrame(). A request that matches no scene is marked as well, and its callback still
        // runs.
        if (std::exchange(state.unloading[i].isUnloaded, true)) continue;
        const auto scene = std::ranges::find_if(
            state.loaded, [&](Scene* one) { return one->Path() == state.unloading[i].path; });
        if (scene != state.loaded.end()) Close(*scene);
    }
}

void Scenes::Reset() {
    State& state = TheState();
    // Pending requests are dropped without calling their callbacks.
    state.loading.clear();
    state.unloading.clear();
    while (!state.loaded.empty()) Close(state.loaded.back());
    DestroyRoots(state.startUp);
}

void Scenes::Close(Scene* scene) {
    // The scene stays in the list until its objects are gone, so their handlers can still find it.
    DestroyRoots(*scene);
    std::erase(TheState().loaded, scene);
    delete scene;
}

/// Also destroys the root objects that handlers create meanwhile.
void Scenes::DestroyRoots(Scene& scene) {
    while (!scene.m_Roots.empty()) DestroyNow(scene.m_Roots.front());
}

}  // namespace engine
