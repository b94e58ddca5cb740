#pragma once

#include <string>
#include <unordered_set>
#include <vector>

/// The texts of the screens: content/texts/FEATURE.txt has both languages of a text below its key.
/// docs/words.md describes the format.
namespace texts {

struct Text {
    std::string key;
    std::string name;  // constant in the code; most texts have none
    /// The first text of a list. The code computes the keys of the others from this one.
    bool beginsList = false;
    /// Not used by the client yet.
    bool isUnused = false;
    std::string chinese, english;
    int line = 0;
};

struct Feature {
    std::string name;
    std::string path;
    /// Section of the language file, with words as keys; empty for texts with numbers as keys.
    std::string section;
    struct Range {
        int from, to;
    };
    std::vector<Range> keys;
    std::vector<Text> texts;
};

/// Throws schema::Error.
Feature ReadFeature(const std::string& path);

/// Returns keys and names that occur twice, one error per line.
std::vector<std::string> FindDuplicates(const std::vector<Feature>& features);

/// Returns texts whose names and keys are not among `words`, one per line.
std::vector<std::string> FindUnused(const std::vector<Feature>& features,
                                    const std::unordered_set<std::string>& words);
/// Returns all words and numbers in the sources, templates and rows below a folder.
std::unordered_set<std::string> CollectWords(const std::string& folder);

/// Returns the client's file for one language.
std::string MakeLanguageFile(const std::vector<Feature>& features, std::string Text::*language);
/// Returns a header with names for the keys that the code uses.
std::string MakeHeader(const Feature& feature);

}  // namespace texts
