/*
 * Translates table texts by looking them up whole in a map read from one file. The first call
 * loads the map, and later calls reuse it. If the file cannot be read, the map is empty and texts
 * stay as they are.
 */
#include "codec/Translations.h"

#include <string_view>
#include <unordered_map>

#include "engine_core/TextAssets.h"

namespace {

using Pairs = std::unordered_map<std::string, std::string>;

/// The file contains alternating Chinese and English texts, each ended by a zero byte.
Pairs ReadPairs() {
    const std::string file =
        engine::TextAssets::Read("Assets/Res/data/bin/English.bytes").value_or("");
    Pairs pairs;
    std::string_view rest = file;
    const auto next = [&rest] {
        const size_t end = rest.find('\0');
        const std::string text(rest.substr(0, end));
        rest.remove_prefix(end == rest.npos ? rest.size() : end + 1);
        return text;
    };
    while (!rest.empty()) {
        // Needs its own statement: in an assignment the right side is evaluated first, which would
        // swap the two texts.
        const std::string chinese = next();
        pairs[chinese] = next();
    }
    return pairs;
}

}  // namespace

void codec::TranslateToEnglish(std::string& text) {
    static const Pairs pairs = ReadPairs();
    if (const auto english = pairs.find(text); english != pairs.end()) text = english->second;
}
