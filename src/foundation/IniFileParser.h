#pragma once

#include "foundation/SettingsFile.h"

/// Settings as people write them:
///
///     [Login]
///     Region = cn
///
/// There are no comments.
class IniFileParser : public SettingsFile {
  public:
    IniFileParser();

  protected:
    std::string_view NextLine(std::string_view& bytes) const override;
    std::string Write() const override;
};
