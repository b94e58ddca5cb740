/*
 * Builds a random name from a first, a middle and sometimes an end part, each drawn from its own
 * list. OnInit fills the lists from the table rows in one language, and they stay that way until
 * it is called again. It resets the object before anything else, so without table data the lists
 * are empty.
 */
#include "ui_framework/texts/UIRdPlayerNameConfig.h"

#include "codec/ResourceMgrExport.h"
#include "engine_core/Random.h"
#include "tables/GameDataMgr.h"
#include "tables/lobby/PlayerNames.h"

namespace {

// Indexes in a row of the table.
constexpr int kChinese = 0, kEnglish = 1;

// Leaves out empty cells, so that a draw from a list with entries never yields a blank part.
void Add(const std::string& part, std::vector<std::string>& parts) {
    if (!part.empty()) parts.push_back(part);
}

/// Returns a random part; empty when there are none.
std::string PickRandom(const std::vector<std::string>& parts) {
    if (parts.empty()) return {};
    return parts[engine::Random::Int(0, static_cast<int>(parts.size()))];
}

}  // namespace

void UIRdPlayerNameConfig::OnInit() {
    *this = {};
    if (!GameDataMgr::Instance()) return;
    const bool isEnglish = ResourceMgrExport::Instance().GetLanguage() == LanguageDefine::ENGLISH;
    for (const auto* row :
         GameDataMgr::Instance()->GetGameDataList<ResSystemRandomPlayerNameDescExport>()) {
        const auto* nameParts = row->GetRandomWay(isEnglish ? kEnglish : kChinese);
        Add(nameParts->GetName(), m_NameList);
        Add(nameParts->GetMiddleName(), m_MidNameList);
        Add(nameParts->GetEndName(), m_EndNameList);
    }
}

std::string UIRdPlayerNameConfig::GetRandomPlayerName() const {
    // Without first parts there is no name at all, whereas missing middle or end parts are simply
    // left out.
    if (m_NameList.empty()) return {};
    const std::string name = PickRandom(m_NameList) + PickRandom(m_MidNameList);
    // About three names in ten get an end part.
    const bool hasEnd = engine::Random::Int(0, 9999) < 3000;
    return hasEnd ? name + PickRandom(m_EndNameList) : name;
}
