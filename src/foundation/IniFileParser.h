#pragma once

#include "foundation/SettingsFile.h"

/// Settings in a text file:
///
///     [Login]
///     Region = cn
///
/// Comments are not supported.
class IniFileParser : public SettingsFile {
  public:
    IniFileParser();

  protected:
    std::string_view NextLine(std::string_view& bytes) const override;
    std::string Write() const override;
};
