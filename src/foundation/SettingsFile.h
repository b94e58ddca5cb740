#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/TMap.h"
#include "engine_core/Format.h"

/// Settings by section and key, all of them texts, in the order in which they were first set. A
/// derived class says how they stand in a file.
class SettingsFile {
  public:
    using Section = MOBA::TMap<std::string, std::string>;

    virtual ~SettingsFile() = default;

    /// Takes the file's settings in place of its own. False when a line is damaged: what stands
    /// before it is kept. Where there is no file nothing changes.
    bool Open(const std::string& filePath);
    bool OpenBytes(std::string_view buffer);
    /// False when it fails, and while there are no settings.
    bool SaveAs(const std::string& fileName) const;

    /// None when there is no such section.
    const Section* GetSection(const std::string& section) const;

    // The default stands in for what is missing; for what is no number too, and that is logged.
    std::string GetValueString(const std::string& section, const std::string& key,
                               std::string_view defaultValue) const;
    int GetValueInt(const std::string& section, const std::string& key, int defaultValue) const;
    float GetValueFloat(const std::string& section, const std::string& key,
                        float defaultValue) const;

    template <class T>
    void SetValue(const std::string& section, const std::string& key, const T& theValue) {
        TheSection(section).Set(key, engine::Format("{0}", theValue));
    }

  protected:
    struct LogTexts {
        std::string_view lineIsDamaged, lineHasNoSection, notSaved;
    };
    explicit SettingsFile(const LogTexts& logTexts) : m_LogTexts(logTexts) {}

    /// Takes the next line off the bytes, which are not empty.
    virtual std::string_view NextLine(std::string_view& bytes) const = 0;
    virtual std::string Write() const = 0;
    const MOBA::TMap<std::string, Section>& Sections() const { return m_SectionDic; }

  private:
    template <class Number>
    Number GetNumber(std::optional<Number> (*parse)(std::string_view), const std::string& section,
                     const std::string& key, Number defaultValue) const;
    const std::string* Find(const std::string& section, const std::string& key) const;
    Section& TheSection(const std::string& name);

    LogTexts m_LogTexts;
    MOBA::TMap<std::string, Section> m_SectionDic;
};
