/*
 * Keeps settings in a map of sections and turns them into bytes and back. OpenBytes() asks the
 * derived class for one line after another through NextLine() and interprets it here; SaveAs()
 * stores what the derived Write() returns. The getters all look values up through Find() and parse
 * numbers on each call, as values are kept as texts.
 */
#include "foundation/SettingsFile.h"

#include "engine_core/Parse.h"
#include "foundation/FileMgr.h"
#include "foundation/LogContext.h"
#include "foundation/LogUtils.h"

using engine::Trim;

namespace {

// Needs a name of at least one character: "[]" is no section and is then reported as a damaged
// line.
bool IsSection(std::string_view line) {
    return line.size() >= 3 && line.front() == '[' && line.back() == ']';
}

/// The position of the "=" between key and value; 0 if the line has none. Both sides need at least
/// one character: an empty value is written as a space.
size_t FindEquals(std::string_view line) {
    // The line must not be empty, or size() - 1 would wrap. "a=b=c" gives 1, so the value is
    // "b=c"; "=b", "a=" and a line without "=" give 0.
    const size_t equals = line.find('=');
    return equals < line.size() - 1 ? equals : 0;
}

}  // namespace

bool SettingsFile::Open(const std::string& filePath) {
    const std::optional<std::string> bytes = FileMgr::Instance().ReadFile(filePath);
    // Must exist while OpenBytes() runs, so that its first error is logged below the file name.
    const LogContext reading(filePath);
    return bytes && OpenBytes(*bytes);
}

bool SettingsFile::OpenBytes(std::string_view buffer) {
    m_SectionDic.Clear();
    // Points into m_SectionDic and is set anew at each section line, so it is not used after
    // another section has been added.
    Section* section = nullptr;
    for (int number = 1; !buffer.empty(); ++number) {
        const std::string_view line = NextLine(buffer);
        // Skipped but still counted, so that `number` matches the position in the file.
        if (line.empty()) continue;
        if (IsSection(line)) {
            // A section that appears twice is continued, not replaced.
            section = &GetOrAddSection(std::string(line.substr(1, line.size() - 2)));
            continue;
        }
        const size_t equals = FindEquals(line);
        if (!equals || !section) {
            // Any "=" with text on both sides makes the line itself valid; then only the section
            // line before it is missing.
            LogUtils::LogError(equals ? m_LogTexts.lineHasNoSection : m_LogTexts.lineIsDamaged,
                               number);
            return false;
        }
        // For "Region = cn" the "=" is at 7; trimming turns "Region " and " cn" into "Region" and
        // "cn".
        section->Set(std::string(Trim(line.substr(0, equals))),
                     std::string(Trim(line.substr(equals + 1))));
    }
    return true;
}

bool SettingsFile::SaveAs(const std::string& fileName) const {
    // Returns before writing, so an existing file is not replaced by an empty one.
    if (m_SectionDic.Size() == 0) return false;
    const bool isSaved = FileMgr::Instance().WriteFile(fileName, Write());
    if (!isSaved) LogUtils::LogError(m_LogTexts.notSaved, fileName);
    return isSaved;
}

const SettingsFile::Section* SettingsFile::GetSection(const std::string& section) const {
    return m_SectionDic.Find(section);
}

std::string SettingsFile::GetValueString(const std::string& section, const std::string& key,
                                         std::string_view defaultValue) const {
    const std::string* value = Find(section, key);
    return value ? *value : std::string(defaultValue);
}

int SettingsFile::GetValueInt(const std::string& section, const std::string& key,
                              int defaultValue) const {
    return GetNumber(&engine::ParseInt, section, key, defaultValue);
}

float SettingsFile::GetValueFloat(const std::string& section, const std::string& key,
                                  float defaultValue) const {
    return GetNumber(&engine::ParseFloat, section, key, defaultValue);
}

// A missing setting gives the default silently; only a text that cannot be parsed is logged. The
// definition can stay in this source because the two callers above are here.
template <class Number>
Number SettingsFile::GetNumber(std::optional<Number> (*parse)(std::string_view),
                               const std::string& section, const std::string& key,
                               Number defaultValue) const {
    const std::string* value = Find(section, key);
    if (!value) return defaultValue;
    const std::optional<Number> number = parse(*value);
    if (!number) LogUtils::LogError("[{0}] {1} is not a number: {2}", section, key, *value);
    return number.value_or(defaultValue);
}

// Null when either the section or the key is missing. Otherwise the pointer leads into the map, so
// use it before settings change.
const std::string* SettingsFile::Find(const std::string& section, const std::string& key) const {
    const Section* found = GetSection(section);
    return found ? found->Find(key) : nullptr;
}

SettingsFile::Section& SettingsFile::GetOrAddSection(const std::string& name) {
    Section* section = m_SectionDic.Find(name);
    // Only a missing name is added, so existing settings and their order are kept.
    return section ? *section : m_SectionDic.Add(name, {});
}
