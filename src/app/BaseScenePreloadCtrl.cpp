/*
 * Loads the assets of a scene in stages and reports progress, failures and the final success
 * through callbacks. BeginStage() collects and requests paths; OnLoaded() takes a path out of the
 * waiting set, while OnFailed() leaves it there and also lists it as failed. After each answer
 * CheckResLoadCompeleted() decides whether to wait, begin the next stage, finish or ask the
 * player. Answers carry the number of their preload, so those of an earlier one are recognised.
 */
#include "app/BaseScenePreloadCtrl.h"

#include <algorithm>
#include <utility>

#include "app/GameEntry.h"
#include "audio/AudioPath.h"
#include "codec/RecordInfo.h"
#include "codec/TableFile.h"
#include "display/assets/ResourceMgr.h"
#include "engine/device/Audio.h"
#include "engine/framework/ResourceComponent.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "tables/AllTables.h"
#include "tables/TableLists.h"
#include "ui_framework/UIDependMgr.h"
#include "ui_framework/dialogs/LoadFailureDialog.h"

namespace {

/// Returns false when the table is damaged, or its rows have another size, as in another client
/// version. Such a table would be read as empty or incomplete.
bool IsTable(std::string_view path, std::string_view bytes) {
    // Turns "Assets/Res/data/bin/Name.bytes" into "Name".
    const std::string_view file = path.substr(path.rfind('/') + 1);
    const std::string_view table = file.substr(0, file.rfind('.'));
// Expands to one comparison for each table in the lists; the first match checks the bytes against
// the row size that this client expects.
#define TABLE(Record)                        \
    if (table == Record##Export::Info.table) \
        return codec::TableFile::IsValid(bytes, Record##Export::Info.rowSize);
    BATTLE_TABLES(TABLE)
    CLIENT_TABLES(TABLE)
#undef TABLE
    return true;  // not a table of this client
}

/// Detects damaged sound banks and tables before they are used. Also loads the sound banks.
bool IsUsable(const std::string& path, const engine::AssetPtr& asset) {
    // Assets that are neither banks nor tables pass unchecked. A bank or table that did not arrive
    // as a text asset is unusable.
    const bool isBank = std::ranges::count(AudioPath::Banks, path) > 0;
    const bool isTable = path.starts_with("Assets/Res/data/bin/");
    if (!isBank && !isTable) return true;
    const auto bytes = engine::AssetAs<engine::TextAsset>(asset);
    if (!bytes) return false;
    return isBank ? engine::Audio::LoadBank(bytes->Bytes()) : IsTable(path, bytes->Bytes());
}

}  // namespace

// The paths are kept as a set, so one that several windows share is requested once in a stage.
void BaseScenePreloadCtrl::AddWaitToPreloadAssetPaths(std::span<const std::string_view> paths) {
    m_WaitToPreloadAssetsPaths.insert(paths.begin(), paths.end());
}

void BaseScenePreloadCtrl::AddWindowsWaitToPreloadAssetPaths(
    std::span<const std::string_view> paths) {
    for (const std::string_view path : paths) {
        const std::string_view name = path.substr(path.rfind('/') + 1);
        // A window given as "UI/Name" is requested as "UI/Name.prefab", and the widgets it depends
        // on are looked up under "Name".
        AddWaitToPreloadAssetPaths(std::string(path) +
                                   (path.ends_with(".prefab") ? "" : ".prefab"));
        for (const std::string& widget : UIDependMgr::GetDependNames(name))
            AddWaitToPreloadAssetPaths(widget);
    }
}

void BaseScenePreloadCtrl::PreLoadSceneAssets(Success success, Fail fail, Update update) {
    m_Success = std::move(success);
    m_Fail = std::move(fail);
    m_Update = std::move(update);
    // Makes answers still on their way from an earlier preload stale; OnLoaded() and OnFailed()
    // compare this number.
    ++m_Preload;
    m_FailedPaths.clear();
    m_LoadedAssetInfos.clear();
    // Drops paths that were added before this call. They have to be added while
    // CollectAllAssetRes() runs.
    m_WaitToPreloadAssetsPaths.clear();
    m_Stage = m_CurLoadCnt = m_MaxLoadCnt = 0;
    BeginStage();
}

void BaseScenePreloadCtrl::BeginStage() {
    ++m_Stage;
    CollectAllAssetRes();
    // Adds to the total of the earlier stages, to match the count of loaded assets, which also
    // runs on.
    m_MaxLoadCnt += static_cast<int>(m_WaitToPreloadAssetsPaths.size());
    LogUtils::Log(Format("PreLoadSceneAssets MaxLoadCnt:{0}", m_MaxLoadCnt), true);
    for (const std::string& path : m_WaitToPreloadAssetsPaths) Request(path);
    // A stage without paths gets no answers, so this call is what moves on from it.
    CheckResLoadCompeleted();
}

void BaseScenePreloadCtrl::Request(const std::string& path) {
    const int preload = m_Preload;
    GameEntry::Resource()->LoadAsset(
        path,
        [this, preload](const std::string& loaded, const engine::AssetPtr& asset, float,
                        const std::any&) { OnLoaded(loaded, asset, preload); },
        [this, preload](const std::string& failed, engine::LoadStatus, const std::string& message,
                        const std::any&) {
            LogUtils::LogError(message);
            OnFailed(failed, preload);
        });
}

void BaseScenePreloadCtrl::OnLoaded(const std::string& path, const engine::AssetPtr& asset,
                                    int preload) {
    // The asset belongs to an earlier preload and is not recorded anywhere here, so it is released
    // at once.
    if (preload != m_Preload) return GameEntry::Resource()->UnloadAsset(asset);
    // A damaged asset is released and treated like a failed load, so the player can retry it.
    if (!IsUsable(path, asset)) {
        GameEntry::Resource()->UnloadAsset(asset);
        return OnFailed(path, preload);
    }
    ++m_CurLoadCnt;
    m_LoadedAssetInfos.emplace(path, asset);
    m_WaitToPreloadAssetsPaths.erase(path);
    ResourceMgr::instance()->AddCacheObjectDic(path, asset);
    // Assume that each stage still to come is as large as all stages so far.
    const int stagesLeft = StageCount() - m_Stage + 1;
    // With 3 stages of 10 assets, the first stage reports a total of 10 * 3 = 30 and the second 20
    // * 2 = 40. The last asset of a stage reports nothing, as the set is empty by then.
    if (!m_WaitToPreloadAssetsPaths.empty()) m_Update(m_MaxLoadCnt * stagesLeft, m_CurLoadCnt);
    CheckResLoadCompeleted();
}

void BaseScenePreloadCtrl::OnFailed(const std::string& path, int preload) {
    if (preload != m_Preload) return;
    m_FailedPaths.push_back(path);
    m_Fail(path);
    CheckResLoadCompeleted();
}

void BaseScenePreloadCtrl::CheckResLoadCompeleted() {
    // Failed paths remain in the waiting set, so equal sizes mean that nothing is under way. Of 5
    // paths with 3 loaded and 1 failed, 2 wait and 1 has failed, so this returns; the last answer
    // leads to the question, whether it succeeds or fails.
    if (m_FailedPaths.size() < m_WaitToPreloadAssetsPaths.size()) return;
    if (m_WaitToPreloadAssetsPaths.empty())
        return m_Stage < StageCount() ? BeginStage() : std::exchange(m_Success, {})();
    // Names the first failed path, but either answer applies to all of them.
    AskAfterFailedLoad(
        m_FailedPaths.front(), [this] { Retry(); }, LoadFallback::GoOn, [this] { SkipFailed(); });
}

void BaseScenePreloadCtrl::Retry() {
    // Emptying the list first makes these paths count as under way again; they never left the
    // waiting set.
    for (const std::string& path : std::exchange(m_FailedPaths, {})) Request(path);
}

void BaseScenePreloadCtrl::SkipFailed() {
    // Every path still waiting has failed at this point, so the set becomes empty and the check
    // goes on to the next stage or to success.
    for (const std::string& path : std::exchange(m_FailedPaths, {}))
        m_WaitToPreloadAssetsPaths.erase(path);
    CheckResLoadCompeleted();
}

void BaseScenePreloadCtrl::UnLoadSceneAssets() {
    // Empties the member before releasing, so a second call releases nothing twice.
    for (const auto& [path, asset] : std::exchange(m_LoadedAssetInfos, {})) {
        GameEntry::Resource()->UnloadAsset(asset);
        ResourceMgr::instance()->RemoveCacheObjectDic(path);
    }
}
