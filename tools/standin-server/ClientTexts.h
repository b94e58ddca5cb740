#pragma once

#include "foundation/IniFileParser.h"

enum class LanguageDefine : int32_t;

namespace standin {

/// The client's texts, in English or, for all other languages, in Chinese.
class ClientTexts : public IniFileParser {
  public:
    explicit ClientTexts(LanguageDefine language);
};

}  // namespace standin
