/*
 * Fills the inherited parser with one of two text files, chosen by language.
 */
#include "standin-server/ClientTexts.h"

#include "codec/ResourceMgrExport.h"
#include "engine_core/TextAssets.h"

namespace standin {

ClientTexts::ClientTexts(LanguageDefine language) {
    const char* file = language == LanguageDefine::ENGLISH
                           ? "Assets/Res/data/UI/LanguageKey_English.txt"
                           : "Assets/Res/data/UI/LanguageKey_SimChinese.txt";
    // When the read yields nothing, an empty text is passed on.
    OpenBytes(engine::TextAssets::Read(file).value_or(""));
}

}  // namespace standin
