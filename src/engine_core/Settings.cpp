/*
 * Keeps typed settings in a map that is read from an XML file on first use and written back as a
 * whole. Setters go through Set(), which marks the key as unsaved and then saves at once or leaves
 * that to the last open Batch. Save() reads the file anew and lays only the unsaved keys over it,
 * which is how clients running side by side keep each other's changes. The shared state has no
 * lock, so calls must not overlap.
 */
#include "engine_core/Settings.h"

#include <charconv>
#include <map>
#include <optional>
#include <pugixml.hpp>
#include <set>
#include <sstream>
#include <variant>

#include "engine_core/Console.h"
#include "engine_core/Files.h"
#include "engine_core/Parse.h"

namespace engine {
namespace {

using Value = std::variant<int, float, std::string>;
using Values = std::map<std::string, Value, std::less<>>;

/// Writes numbers so that parsing them gives exactly the same value, whatever the locale.
struct ToText {
    std::string operator()(const std::string& text) const { return text; }
    std::string operator()(auto number) const {
        char digits[32];
        return {digits, std::to_chars(digits, std::end(digits), number).ptr};
    }
};

std::string File() {
    return Files::PersistentFolder() + "/settings.xml";
}

Values Load() {
    Values values;
    const auto bytes = Files::Read(File());
    if (!bytes) return values;
    pugi::xml_document document;
    if (!document.load_buffer(bytes->data(), bytes->size()))
        Console::Warning("{0} is damaged: only its first settings are kept.", File());
    for (const pugi::xml_node entry : document.document_element()) {
        const std::string key = entry.attribute("key").value();
        const std::string_view kind = entry.name(), text = entry.attribute("value").value();
        // A number that cannot be parsed becomes 0, not the caller's default, because the key then
        // exists. Elements with other names are skipped.
        if (kind == "int") values[key] = ParseInt(text).value_or(0);
        if (kind == "float") values[key] = ParseFloat(text).value_or(0);
        if (kind == "text") values[key] = std::string(text);
    }
    return values;
}

std::optional<Values> s_Values;
// Keys set by this client since its last successful write; only these may overwrite what the file
// holds.
std::set<std::string> s_UnsavedKeys;
int s_OpenBatches = 0;
// True while a change waits for the last open Batch to end.
bool s_IsChanged = false;

Values& All() {
    if (!s_Values) {
        Files::DeleteTempFiles(File());
        s_Values = Load();
    }
    return *s_Values;
}

/// Keeps what other clients have saved since this one read the file.
void Save() {
    Values values = Load();
    for (const std::string& key : s_UnsavedKeys) values[key] = All()[key];
    // insert() leaves existing keys alone, so a newer value from another client wins over the
    // older copy in memory.
    values.insert(All().begin(), All().end());  // if the file was deleted or damaged meanwhile
    pugi::xml_document document;
    pugi::xml_node root = document.append_child("settings");
    for (const auto& [key, value] : values) {
        // The names follow the order of the types in Value, since index() picks one. A new type
        // needs a name here and a case in Load().
        constexpr const char* kKinds[] = {"int", "float", "text"};
        pugi::xml_node entry = root.append_child(kKinds[value.index()]);
        entry.append_attribute("key") = key.c_str();
        entry.append_attribute("value") = std::visit(ToText(), value).c_str();
    }
    std::ostringstream out;
    document.save(out, "  ");
    static bool s_CouldWrite = true;  // warns once, not with every change
    const bool couldWrite = s_CouldWrite;
    s_CouldWrite = Files::Write(File(), out.str());
    // After a failed write the keys stay marked, so the next save includes them again.
    if (s_CouldWrite) s_UnsavedKeys.clear();
    if (couldWrite && !s_CouldWrite) Console::Warning("{0} cannot be written.", File());
}

void SaveOrDefer() {
    s_IsChanged = s_OpenBatches > 0;
    if (!s_IsChanged) Save();
}

template <class T>
T Get(std::string_view key, T byDefault) {
    const auto found = All().find(key);
    // get_if() gives null when the key holds another type, which leads to the default.
    const T* value = found == All().end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : byDefault;
}

void Set(std::string_view key, Value value) {
    const auto found = All().find(key);
    // Variants of different types are unequal, so replacing the int 1 by the float 1 still counts
    // as a change.
    if (found != All().end() && found->second == value) return;
    All().insert_or_assign(std::string(key), std::move(value));
    s_UnsavedKeys.emplace(key);
    SaveOrDefer();
}

}  // namespace

Settings::Batch::Batch() {
    ++s_OpenBatches;
}

Settings::Batch::~Batch() {
    // Batches can be nested: inner ones only count down, and the last one saves if anything was
    // deferred.
    if (--s_OpenBatches > 0 || !s_IsChanged) return;
    s_IsChanged = false;
    Save();
}

int Settings::GetInt(std::string_view key, int byDefault) {
    return Get(key, byDefault);
}

float Settings::GetFloat(std::string_view key, float byDefault) {
    return Get(key, byDefault);
}

std::string Settings::GetText(std::string_view key, std::string_view byDefault) {
    return Get(key, std::string(byDefault));
}

bool Settings::Has(std::string_view key) {
    return All().contains(key);
}

void Settings::SetInt(std::string_view key, int value) {
    Set(key, value);
}

void Settings::SetFloat(std::string_view key, float value) {
    Set(key, value);
}

void Settings::SetText(std::string_view key, std::string_view value) {
    Set(key, std::string(value));
}

void Settings::Reload() {
    s_Values.reset();
    // Changes still waiting to be written are dropped as well.
    s_UnsavedKeys.clear();
}

}  // namespace engine
