/*
 * Chooses among three texts by the current language and returns a reference to the caller's own
 * string, which must therefore outlive the result.
 */
#include "codec/Language.h"

#include "codec/ResourceMgrExport.h"

const std::string& codec::InLanguage(const std::string& simplified, const std::string& traditional,
                                     const std::string& english) {
    switch (ResourceMgrExport::Instance().GetLanguage()) {
        case LanguageDefine::ENGLISH:
            return english;
        case LanguageDefine::FON_CHINESE:
            return traditional;
        default:
            return simplified;
    }
}
