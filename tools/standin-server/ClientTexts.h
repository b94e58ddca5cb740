#pragma once

#include "foundation/IniFileParser.h"

enum class LanguageDefine : int32_t;

namespace standin {

/// What the client tells its players, in English or, for all others, in Chinese.
class ClientTexts : public IniFileParser {
  public:
    explicit ClientTexts(LanguageDefine language);
};

}  // namespace standin
