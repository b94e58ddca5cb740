/*
 * Stores finished tutorial steps as "Step<number>" keys in an INI file per player. OnInit fixes
 * the path from the current player id, so that id must be set first; changes then stay in memory
 * until a save, which also happens on destruction.
 */
#include "session/UIUserConfig.h"

#include "engine_core/Files.h"
#include "foundation/IniFileParser.h"
#include "foundation/LogUtils.h"
#include "session/UIMainContext.h"

namespace {

constexpr const char* kSection = "Guide";

std::string KeyOf(int step) {
    return engine::Format("Step{0}", step);
}

}  // namespace

UIUserConfig::UIUserConfig() = default;
// Defined here because the header only declares IniFileParser, and unique_ptr needs the full type
// to delete it.
UIUserConfig::~UIUserConfig() {
    SaveConfig();
}

void UIUserConfig::OnInit() {
    const std::string folder = engine::Format("{0}/config/{1}", engine::Files::PersistentFolder(),
                                              UIMainContext::playerID);
    LogUtils::Log(engine::Format("UserConfigPath:{0}", folder), true);
    m_IniFilePath = folder + "/UserConfig.ini";
    m_IniFileParser = std::make_unique<IniFileParser>();
    m_IniFileParser->Open(m_IniFilePath);
}

void UIUserConfig::SaveConfig() {
    // Nothing to save before OnInit; the destructor can get here in that state.
    if (!m_IniFileParser) return;
    // Steps are never undone, so those that another client has saved meanwhile are kept.
    IniFileParser saved;
    // Reads the file again to merge its finished steps into memory before overwriting it.
    saved.Open(m_IniFilePath);
    if (const auto* steps = saved.GetSection(kSection))
        for (const auto [key, value] : *steps)
            if (value == "1") m_IniFileParser->SetValue(kSection, key, value);
    m_IniFileParser->SaveAs(m_IniFilePath);
}

void UIUserConfig::SetGuideStep(int step) {
    if (m_IniFileParser) m_IniFileParser->SetValue(kSection, KeyOf(step), 1);
}

int UIUserConfig::GetGuideStep(int step) const {
    return m_IniFileParser ? m_IniFileParser->GetValueInt(kSection, KeyOf(step), 0) : step;
}
