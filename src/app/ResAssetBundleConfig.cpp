/*
 * Reads a text manifest into three containers that answer which bundle holds an asset and which
 * assets a bundle holds. OnInit empties them and loads the manifest again, and the lookups then
 * only read them. Without a manifest they stay empty and every lookup reports nothing found.
 */
#include "app/ResAssetBundleConfig.h"

#include <algorithm>

#include "app/AppMgr.h"
#include "engine_core/Files.h"
#include "engine_core/Format.h"
#include "engine_core/Parse.h"
#include "engine_core/TextAssets.h"
#include "foundation/LogUtils.h"

std::string ResAssetBundle::ToString() const {
    return engine::Format("sourceName : {0} , bundleName : {1} , bundlePath : {2}", sourceName,
                          bundleName, bundlePath);
}

void ResAssetBundleConfig::OnInit() {
    OnUnInit();
    LoadFile();
}

void ResAssetBundleConfig::OnUnInit() {
    m_AssetBundleList.clear();
    m_Indices.clear();
    m_AssetBundleFileList.clear();
}

void ResAssetBundleConfig::LoadFile() {
    // A manifest in the external bundle folder wins over the built-in one, which is read when
    // there is no AppMgr or the first read gives nothing.
    const AppMgr* app = AppMgr::Instance();
    auto text = app ? engine::Files::Read(engine::Format("{0}{1}", app->ExtAssetBundlePath(),
                                                         m_AssetBundlesManifest))
                    : std::nullopt;
    if (!text) text = engine::TextAssets::Read(m_AssetBundlesManifest);
    if (!text) {
        const std::string_view name =
            m_AssetBundlesManifest.substr(0, m_AssetBundlesManifest.find('.'));
        LogUtils::LogError("ResAssetBundleConfig::LoadFilelnotfindfile:{0}", name);
        return;
    }
    // Turns each backslash followed by the letter n into a real line break, so "a b c\nd e f"
    // written on one line becomes two rows.
    for (size_t at = 0; (at = text->find("\\n", at)) != text->npos;) text->replace(at, 2, "\n");
    for (const std::string_view line : engine::Split(*text, '\n')) {
        const auto fields = engine::Split(line, ' ');
        // Skips blank and incomplete lines. Fields after the third are ignored.
        if (fields.size() < 3) continue;
        ResAssetBundle row{std::string(fields[0]), std::string(fields[1]), std::string(fields[2])};
        // Done before the duplicate check, so an asset listed under two bundles appears in both
        // file lists, while lookups by asset keep its first row.
        m_AssetBundleFileList[row.bundleName].push_back(row.sourceName);
        // The index is the position the row is about to get. The row is moved only after a
        // successful insert, so the error branch can still read its name.
        if (m_Indices.try_emplace(row.sourceName, m_AssetBundleList.size()).second)
            m_AssetBundleList.push_back(std::move(row));
        else
            LogUtils::LogError("m_AssetBundlesManifesthassamekey:{0}", row.sourceName);
    }
}

const ResAssetBundle* ResAssetBundleConfig::GetAssetBundleByKey(const std::string& key) const {
    const auto found = m_Indices.find(key);
    // Points into the vector, so the result is invalid after the next OnInit or OnUnInit.
    return found == m_Indices.end() ? nullptr : &m_AssetBundleList[found->second];
}

void ResAssetBundleConfig::GetAssetBundleFileList(const std::string& assetBundle,
                                                  std::vector<std::string>& fileList) const {
    const auto found = m_AssetBundleFileList.find(assetBundle);
    if (found == m_AssetBundleFileList.end()) return;
    fileList.insert(fileList.end(), found->second.begin(), found->second.end());
}

std::string ResAssetBundleConfig::GetAssetBundleNameByFile(std::string_view fileName) const {
    const ResAssetBundle* row = GetAssetBundleByKey(engine::Lowered(fileName));
    return row ? row->bundleName : "";
}

std::vector<std::string> ResAssetBundleConfig::GetAssetBundleNames() const {
    std::vector<std::string> names;
    for (const ResAssetBundle& row : m_AssetBundleList)
        if (!row.bundleName.empty() && !std::ranges::count(names, row.bundleName))
            names.push_back(row.bundleName);
    return names;
}
