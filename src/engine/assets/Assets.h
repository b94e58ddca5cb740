#pragma once

#include <any>
#include <string>
#include <string_view>

#include "engine/assets/Asset.h"
#include "engine_core/Event.h"

namespace engine {

enum class LoadStatus : int32_t { Success, NotExist, Damaged, WrongKind };

/// Loads assets by path, which is the path under `content/` or, for what is generated, under the
/// build folder's `content/`. Paths match exactly.
///
/// Every request gets one answer, in the order of the requests, at the start of a later frame and
/// never inside the call. Each success adds one to the asset's count and each Unload takes one;
/// at zero the cache forgets it.
class Assets {
  public:
    using Success = Callback<void(const std::string& path, AssetPtr asset, float seconds,
                                  const std::any& userData)>;
    using Failure = Callback<void(const std::string& path, LoadStatus status,
                                  const std::string& message, const std::any& userData)>;

    static void Load(std::string_view path, Success success, Failure failure = {},
                     std::any userData = {});
    static void Unload(const AssetPtr& asset);

    /// At once and uncounted: for what a template names, and for tests. None when it fails; the
    /// reason goes to `error` or to the console.
    static AssetPtr LoadNow(std::string_view path, std::string* error = nullptr);
    template <class T>
    static std::shared_ptr<T> LoadNow(std::string_view path, std::string* error = nullptr) {
        const AssetPtr asset = LoadNow(path, error);
        auto wanted = AssetAs<T>(asset);
        if (asset && !wanted) Complain("\"" + std::string(path) + "\" is of another kind", error);
        return wanted;
    }
    static bool Exists(std::string_view path);

    /// Forgets what nobody counts or holds.
    static void UnloadUnreferenced(Callback<void()> done = {});
    /// Reads everything anew from now on: the files behind the assets have changed. Whoever holds
    /// one keeps it as it is.
    static void ForgetLoaded();
    static int CountOf(std::string_view path);

    /// For tests: frames between request and answer, and paths that fail although they exist.
    static void SetDelay(int frames);
    static void FailOn(std::string_view path, bool fail = true);
    /// Forgets everything but the readers.
    static void Reset();

    /// How files become assets, by the ending of the path (".png", ".prefab", ...); whatever has
    /// no reader is a TextAsset. A reader gives none and an error when the bytes are damaged.
    using Reader = AssetPtr (*)(const std::string& path, std::string bytes, std::string& error);
    static void AddReader(std::string_view ending, Reader reader);

  private:
    friend void InstallAssets();
    static void Answer();  // at the start of a frame
    /// When there is none, `status` and `error` say why.
    static AssetPtr Find(const std::string& path, LoadStatus& status, std::string& error);
    static void Complain(std::string reason, std::string* error);
};

}  // namespace engine
