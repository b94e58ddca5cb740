#include <exception>
#include <iostream>

#include "recordgen/Text.h"
#include "textbuild/Texts.h"

/// textbuild SOURCES CONTENT HEADERS FILE...: writes the client's language files to CONTENT and one
/// header per FILE to HEADERS, and lists the texts that nothing in SOURCES uses.
int main(int count, char** arguments) {
    if (count < 5) {
        std::cerr << "textbuild SOURCES CONTENT HEADERS FILE...\n";
        return 1;
    }
    std::vector<texts::Feature> features;
    std::vector<std::string> errors;
    for (int i = 4; i < count; ++i) {
        try {
            features.push_back(texts::ReadFeature(arguments[i]));
        } catch (const std::exception& error) {
            errors.push_back(error.what());
        }
    }
    if (errors.empty()) errors = texts::FindDuplicates(features);
    for (const std::string& error : errors) std::cerr << error << "\n";
    if (!errors.empty()) return 1;

    const std::string file = std::string(arguments[2]) + "/LanguageKey_";
    WriteChanged(file + "SimChinese.txt", MakeLanguageFile(features, &texts::Text::chinese));
    WriteChanged(file + "English.txt", MakeLanguageFile(features, &texts::Text::english));
    for (const texts::Feature& feature : features)
        WriteChanged(std::string(arguments[3]) + "/" + feature.name + ".h", MakeHeader(feature));

    auto words = texts::CollectWords(std::string(arguments[1]) + "/src");
    words.merge(texts::CollectWords(std::string(arguments[1]) + "/content"));
    for (const std::string& unused : texts::FindUnused(features, words))
        std::cout << unused << "\n";
}
