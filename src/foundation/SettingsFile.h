#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/TMap.h"
#include "engine_core/Format.h"

/// Settings as texts, by section and key, in the order in which they were first set. Derived
/// classes define the file format.
class SettingsFile {
  public:
    using Section = MOBA::TMap<std::string, std::string>;

    virtual ~SettingsFile() = default;

    /// Replaces all settings with those of the file. False when the file does not exist, which
    /// changes nothing, or when a line is damaged; the lines before it are then kept.
    bool Open(const std::string& filePath);
    bool OpenBytes(std::string_view buffer);
    /// False on failure, and when there are no settings.
    bool SaveAs(const std::string& fileName) const;

    /// Null when there is no such section.
    const Section* GetSection(const std::string& section) const;

    // Return the default when the setting is missing, or, with an error in the log, when it is not
    // a number.
    std::string GetValueString(const std::string& section, const std::string& key,
                               std::string_view defaultValue) const;
    int GetValueInt(const std::string& section, const std::string& key, int defaultValue) const;
    float GetValueFloat(const std::string& section, const std::string& key,
                        float defaultValue) const;

    template <class T>
    void SetValue(const std::string& section, const std::string& key, const T& theValue) {
        GetOrAddSection(section).Set(key, engine::Format("{0}", theValue));
    }

  protected:
    struct LogTexts {
        std::string_view lineIsDamaged, lineHasNoSection, notSaved;
    };
    explicit SettingsFile(const LogTexts& logTexts) : m_LogTexts(logTexts) {}

    /// Removes the next line from `bytes`, which is not empty, and returns it.
    virtual std::string_view NextLine(std::string_view& bytes) const = 0;
    virtual std::string Write() const = 0;
    const MOBA::TMap<std::string, Section>& Sections() const { return m_SectionDic; }

  private:
    template <class Number>
    Number GetNumber(std::optional<Number> (*parse)(std::string_view), const std::string& section,
                     const std::string& key, Number defaultValue) const;
    const std::string* Find(const std::string& section, const std::string& key) const;
    Section& GetOrAddSection(const std::string& name);

    LogTexts m_LogTexts;
    MOBA::TMap<std::string, Section> m_SectionDic;
};
