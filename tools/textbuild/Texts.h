#pragma once

#include <string>
#include <unordered_set>
#include <vector>

/// The texts of the screens as people write them: content/texts/FEATURE.txt, with both languages of
/// a text below its key. docs/screens.md tells how.
namespace texts {

struct Text {
    std::string key;
    std::string name;  // in the code; most have none
    /// The code counts on from its key to those that follow.
    bool beginsList = false;
    /// For what this client doesn't show yet.
    bool isSpare = false;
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

/// Those whose names and keys are none of `words`, a line each.
std::vector<std::string> FindUnused(const std::vector<Feature>& features,
                                    const std::unordered_set<std::string>& words);
/// All words and numbers of sources, templates and rows below a folder.
std::unordered_set<std::string> WordsBelow(const std::string& folder);

/// The file of one language, as the client reads it.
std::string LanguageFile(const std::vector<Feature>& features, std::string Text::*language);
/// Names for the keys that the code uses.
std::string Header(const Feature& feature);

}  // namespace texts
