#pragma once

#include <map>
#include <string>
#include <vector>

/// The texts of the screens as people write them: content/texts/FEATURE.txt, with both languages of
/// a text below its key. docs/screens.md tells how.
namespace texts {

struct Text {
    std::string key;
    std::string name;  // in the code; most have none
    std::string chinese, english;
    int line = 0;
};

struct Feature {
    std::string name;
    std::string path;
    /// A section of its own, whose keys are words; empty where they are numbers.
    std::string section;
    struct Range {
        int from, to;
    };
    std::vector<Range> keys;
    std::vector<Text> texts;
};

/// Throws schema::Error.
Feature ReadFeature(const std::string& path);

/// What is wrong between them, a line each: keys and names that stand twice.
std::vector<std::string> Compare(const std::vector<Feature>& features);

/// The file of one language, as the client reads it.
std::string LanguageFile(const std::vector<Feature>& features, std::string Text::*language);
/// Names for the keys that the code uses.
std::string Header(const Feature& feature);

}  // namespace texts
