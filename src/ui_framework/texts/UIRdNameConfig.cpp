/*
 * Reads a list of names from the file for the current language and draws from it without repeating
 * an entry. OnInit has to come first, since drawing from an empty list fails.
 */
#include "ui_framework/texts/UIRdNameConfig.h"

#include "codec/Language.h"
#include "engine/assets/Assets.h"
#include "engine_core/Random.h"
#include "foundation/LogUtils.h"
#include "ui_framework/texts/TextLines.h"

void UIRdNameConfig::OnInit() {
    static const std::string chinese = "Assets/Res/data/UI/RdName_SimChinese.txt";
    static const std::string english = "Assets/Res/data/UI/RdName_English.txt";
    const std::string& path = codec::InLanguage(chinese, chinese, english);
    std::string reason;
    const auto file = engine::Assets::LoadNow<engine::TextAsset>(path, &reason);
    // Assigned after a successful load only, so a failure keeps the earlier list.
    if (file)
        m_NameList = TextLines(file->Bytes());
    else
        LogUtils::LogError("UIRdNameConfig.LoadConfig:failed!assetnotfoundpath:{0} {1}", path,
                           reason);
}

bool UIRdNameConfig::GetRandomName(int randCnt, std::vector<std::string>& strNameList) const {
    // The draw reorders this copy, not the stored list.
    std::vector<std::string> names = m_NameList;
    if (randCnt < 1 || randCnt >= static_cast<int>(names.size())) return false;
    for (int drawn = 0; drawn < randCnt; ++drawn) {
        // Swaps a random entry from the undrawn rest into place. If the first draw turns A B C D
        // into C B A D, the second chooses among B, A and D.
        std::swap(names[drawn], names[engine::Random::Int(drawn, static_cast<int>(names.size()))]);
        strNameList.push_back(names[drawn]);
    }
    return true;
}
