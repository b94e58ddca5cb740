#pragma once

#include <any>
#include <string>
#include <string_view>

#include "engine/assets/Asset.h"
#include "engine_core/Event.h"

namespace engine {

enum class LoadStatus : int32_t { Success, NotExist, Damaged, TypeMismatch };

/// Loads assets by path, relative to `content/` or, for generated files, to `content/` in the build
/// folder. Paths are case-sensitive.
///
/// Each request is answered once, in the order of the requests, at the start of a later frame and
/// never within the call. A success increases the asset's reference count and Unload() decreases
/// it; at zero, the asset leaves the cache.
class Assets {
  public:
    using Success = Callback<void(const std::string& path, AssetPtr asset, float seconds,
                                  const std::any& userData)>;
    using Failure = Callback<void(const std::string& path, LoadStatus status,
                                  const std::string& message, const std::any& userData)>;

    static void Load(std::string_view path, Success success, Failure failure = {},
                     std::any userData = {});
    static void Unload(const AssetPtr& asset);

    /// Loads at once, without counting a reference. For assets that templates use, and for code
    /// that cannot wait. Null when it fails; the reason goes to `error` or, without that, to the
    /// console.
    static AssetPtr LoadNow(std::string_view path, std::string* error = nullptr);
    template <class T>
    static std::shared_ptr<T> LoadNow(std::string_view path, std::string* error = nullptr) {
        const AssetPtr asset = LoadNow(path, error);
        auto typed = AssetAs<T>(asset);
        if (asset && !typed) ReportError("\"" + std::string(path) + "\" is of another type", error);
        return typed;
    }
    static bool Exists(std::string_view path);

    /// Removes assets from the cache that are neither counted nor in use.
    static void UnloadUnreferenced(Callback<void()> done = {});
    /// Empties the cache, so that files that have changed are read again. Assets in use remain as
    /// they are.
    static void ClearCache();
    static int CountOf(std::string_view path);  // references

    /// For tests: sets the number of frames between request and answer, and makes paths fail
    /// although they exist.
    static void SetDelay(int frames);
    static void FailOn(std::string_view path, bool fail = true);
    /// Resets everything except the readers.
    static void Reset();

    /// Turns a file's bytes into an asset; returns null and sets `error` when they are damaged.
    /// Readers are chosen by the path's extension (".png", ".prefab", ...). Files without a reader
    /// become a TextAsset.
    using Reader = AssetPtr (*)(const std::string& path, std::string bytes, std::string& error);
    static void AddReader(std::string_view ending, Reader reader);

  private:
    friend void InstallAssets();
    static void DeliverAnswers();  // at the start of a frame
    /// Returns null when it fails; `status` and `error` say why.
    static AssetPtr Find(const std::string& path, LoadStatus& status, std::string& error);
    static void ReportError(std::string reason, std::string* error);
};

}  // namespace engine
