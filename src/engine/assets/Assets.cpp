/*
 * Keeps loaded assets in a cache by path and answers load requests frame by frame. Load() only
 * queues a request; DeliverAnswers() counts a frame, takes the requests that are due and passes
 * each to Find(), which LoadNow() also uses. Find() looks in the cache first and otherwise reads
 * the file with the reader for its extension. A reader may load further assets through LoadNow(),
 * so Find() can run within itself. The functions share one State without locking.
 */
#include "engine/assets/Assets.h"

#include <algorithm>
#include <deque>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

#include "engine/objects/Callbacks.h"
#include "engine_core/Clock.h"
#include "engine_core/Console.h"
#include "engine_core/Files.h"
#include "engine_core/Format.h"
#include "engine_core/TextAssets.h"

namespace engine {
namespace {

struct Entry {
    AssetPtr asset;  // null when unloaded
    /// Lets a later load return the same asset if it is still in use after it was unloaded.
    std::weak_ptr<Asset> weakAsset;
    // Answered loads that are not yet unloaded. LoadNow() leaves it alone, so it can be 0 while
    // the asset is cached.
    int count = 0;
};

struct Request {
    std::string path;
    Assets::Success success;
    Assets::Failure failure;
    std::any userData;
    double requestedAt;
    int due;  // the frame of the answer
};

struct State {
    std::unordered_map<std::string, Entry> entries;
    std::deque<Request> requests;
    std::vector<Callback<void()>> sweeps;
    std::vector<std::pair<std::string, Assets::Reader>> readers;
    std::vector<std::string> beingRead;
    std::unordered_set<std::string> failing;
    int frame = 0;
    int delay = 0;
};

/// Never destroyed: when the process ends, the objects of its templates would already be gone.
State& TheState() {
    static auto* const state = new State;
    return *state;
}

Entry* EntryOf(std::string_view path) {
    const auto found = TheState().entries.find(std::string(path));
    return found == TheState().entries.end() ? nullptr : &found->second;
}

/// Returns the file of an asset. A picture "x.png" may also be stored as packed pixels or as a
/// vector drawing. Downloaded files take precedence over installed ones.
std::string FileOf(std::string_view path) {
    // Every form is tried among the downloads before the installed files, so a downloaded x.svg
    // wins over an installed x.texture.
    constexpr std::string_view kPicture = ".png";
    if (!path.ends_with(kPicture)) return TextAssets::FileOf(path);
    const std::string name(path.substr(0, path.size() - kPicture.size()));
    for (const auto find : {&TextAssets::DownloadedFileOf, &TextAssets::InstalledFileOf})
        for (const char* form : {".texture", ".png", ".svg"})
            if (std::string file = find(name + form); !file.empty()) return file;
    return {};
}

// Goes by the requested path and not by the file found: x.png stored as x.svg still gets the
// reader for ".png". The first registered match wins.
AssetPtr ReadAsset(const std::string& path, std::string bytes, std::string& error) {
    for (const auto& [ending, reader] : TheState().readers)
        if (path.ends_with(ending)) return reader(path, std::move(bytes), error);
    return std::make_shared<TextAsset>(std::move(bytes));
}

void NotifyRequester(const Request& request, const AssetPtr& asset, LoadStatus status,
                     const std::string& error) {
    if (asset)
        request.success(request.path, asset,
                        static_cast<float>(Clock::RealTime() - request.requestedAt),
                        request.userData);
    else if (request.failure)
        request.failure(request.path, status, error, request.userData);
    else
        Console::Error("{0}", error);
}

/// Removes every asset that only the cache holds. Repeats this, as a removed asset may have been
/// the last user of others.
void Sweep() {
    auto& entries = TheState().entries;
    std::vector<AssetPtr> unloaded;
    // A use count of 1 is the cache's own pointer. The collected assets are released in clear(),
    // outside the loop over the entries, and release what they hold in turn: an atlas goes in one
    // pass and its sprites in the next. A pass that finds nothing ends the loop.
    do {
        unloaded.clear();
        for (auto& [path, entry] : entries)
            if (entry.count == 0 && entry.asset.use_count() == 1)
                unloaded.push_back(std::move(entry.asset));
    } while (!unloaded.empty());
    // An unloaded entry must stay while its asset is in use elsewhere, as Find() can then bring it
    // back.
    std::erase_if(entries, [](const auto& one) {
        return !one.second.asset && one.second.weakAsset.expired();
    });
}

}  // namespace

void Assets::Load(std::string_view path, Success success, Failure failure, std::any userData) {
    State& state = TheState();
    // Without a delay, a request made in frame 5 is due in frame 6, so one made by a callback
    // waits for the next frame.
    state.requests.push_back({std::string(path), std::move(success), std::move(failure),
                              std::move(userData), Clock::RealTime(),
                              state.frame + 1 + state.delay});
}

void Assets::DeliverAnswers() {
    State& state = TheState();
    ++state.frame;
    // Only the front is checked. This keeps the order of the requests: one with a short delay
    // waits behind an earlier one with a longer delay.
    while (!state.requests.empty() && state.requests.front().due <= state.frame) {
        // Taken off the queue before the callback runs, as that may add requests or call Reset().
        const Request request = std::move(state.requests.front());
        state.requests.pop_front();
        std::string error;
        LoadStatus status;
        const AssetPtr asset = Find(request.path, status, error);
        // Find() has made sure that the entry exists. Counting comes before the callback, so that
        // the callback can already call Unload().
        if (asset) ++EntryOf(request.path)->count;
        Guarded([&] { NotifyRequester(request, asset, status, error); });
    }
    // The list is taken out first, so a sweep requested by one of these callbacks runs in the next
    // frame.
    for (const auto& done : std::exchange(state.sweeps, {})) {
        Sweep();
        Guarded(done);
    }
}

AssetPtr Assets::Find(const std::string& path, LoadStatus& status, std::string& error) {
    State& state = TheState();
    status = LoadStatus::NotExist;
    // Comes before the cache lookup, so that the path fails even when its asset is already loaded.
    if (state.failing.contains(path)) {
        error = Format("\"{0}\" is set to fail", path);
        return nullptr;
    }
    if (Entry* entry = EntryOf(path)) {
        if (!entry->asset) entry->asset = entry->weakAsset.lock();
        if (entry->asset) return entry->asset;
    }
    auto bytes = Files::Read(FileOf(path));
    if (!bytes) {
        error = Format("there is no asset \"{0}\"", path);
        return nullptr;
    }
    status = LoadStatus::Damaged;
    // An asset enters the cache only after it was read. If a uses b and b uses a, the second
    // request for a therefore gets this far and is stopped here instead of recursing.
    if (std::ranges::find(state.beingRead, path) != state.beingRead.end()) {
        error = Format("\"{0}\" contains itself", path);
        return nullptr;
    }
    constexpr size_t kMaxNesting = 20;
    if (state.beingRead.size() == kMaxNesting) {
        error = Format("\"{0}\" is nested too deeply", path);
        return nullptr;
    }
    state.beingRead.push_back(path);
    AssetPtr asset;
    // An exception must not skip the pop_back() below, or the path would seem to contain itself
    // from then on.
    try {
        asset = ReadAsset(path, std::move(*bytes), error);
    } catch (const std::exception& exception) {
        error = Format("{0}: {1}", path, exception.what());
    }
    state.beingRead.pop_back();
    if (!asset) return nullptr;
    asset->m_Path = path;
    if (const AssetPtr underlying = asset->Underlying()) underlying->m_Path = path;
    Entry& entry = state.entries[path];
    entry.asset = asset;
    entry.weakAsset = asset;
    return asset;
}

void Assets::Unload(const AssetPtr& asset) {
    Entry* entry = asset ? EntryOf(asset->Path()) : nullptr;
    if (!entry || entry->weakAsset.lock() != asset) return;  // loaded before ClearCache()
    // An asset loaded only by LoadNow() has a count of 0 and stays cached until a sweep. After two
    // loads, the first Unload() returns here and the second goes on.
    if (entry->count == 0 || --entry->count > 0) return;
    const AssetPtr last = std::move(entry->asset);
}

AssetPtr Assets::LoadNow(std::string_view path, std::string* error) {
    LoadStatus status;
    std::string reason;
    AssetPtr asset = Find(std::string(path), status, reason);
    if (!asset) ReportError(std::move(reason), error);
    return asset;
}

void Assets::ReportError(std::string reason, std::string* error) {
    if (error)
        *error = std::move(reason);
    else
        Console::Error("{0}", reason);
}

bool Assets::Exists(std::string_view path) {
    return !FileOf(path).empty() && !TheState().failing.contains(std::string(path));
}

void Assets::UnloadUnreferenced(Callback<void()> done) {
    TheState().sweeps.push_back(std::move(done));
}

void Assets::ClearCache() {
    // The map is already empty when the old entries are destroyed at the end of the function.
    const auto unloaded = std::exchange(TheState().entries, {});
}

int Assets::CountOf(std::string_view path) {
    const Entry* entry = EntryOf(path);
    return entry ? entry->count : 0;
}

void Assets::SetDelay(int frames) {
    TheState().delay = frames;
}

void Assets::FailOn(std::string_view path, bool fail) {
    if (fail)
        TheState().failing.emplace(path);
    else
        TheState().failing.erase(std::string(path));
}

void Assets::Reset() {
    State fresh;
    fresh.readers = TheState().readers;
    std::swap(fresh, TheState());
}

void Assets::AddReader(std::string_view ending, Reader reader) {
    TheState().readers.emplace_back(ending, reader);
}

}  // namespace engine
