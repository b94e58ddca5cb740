#pragma once

// Ready for use: nothing in the game needs it yet.

#include "foundation/SettingsFile.h"

/// A settings file with records of fixed size: "[section]" or "key=value", a line feed, and zero
/// bytes as padding. Longer lines are truncated.
class BinFileParser : public SettingsFile {
  public:
    static constexpr int BIN_LINE_SIZE = 32;

    explicit BinFileParser(int lineSize = BIN_LINE_SIZE);
    int GetMaxLineSize() const { return m_MAXLINESIZE; }

  protected:
    std::string_view NextLine(std::string_view& bytes) const override;
    std::string Write() const override;

  private:
    void Append(std::string& bytes, std::string line) const;

    int m_MAXLINESIZE;
};
