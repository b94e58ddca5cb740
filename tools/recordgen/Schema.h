#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "recordgen/Lines.h"

/// The meaning of `*.records` files: what the records of tables and messages hold, field by field.
/// Read here for everyone who needs it, the generator of the C++ records as well as the builder of
/// table files. docs/records.md tells how the files are written.
namespace schema {

enum class Kind { Int8, UInt8, Int16, UInt16, Int32, UInt32, Int64, UInt64, Text, Record, Union };

struct Constant {
    std::string name;
    int32_t value = 0;
    std::string comment;
    int line = 0;
};

/// An enumeration, or a group of constants.
struct Enum {
    std::string name;
    std::string nameSpace;
    std::vector<Constant> values;
    std::string comment;
    int line = 0;

    const Constant* Find(const std::string& name) const;
};

struct Record;

struct Field {
    std::string name;
    /// As the file says it: "int32", "text", or a record's name.
    std::string type;
    Kind kind = Kind::Int32;
    const Record* record = nullptr;
    /// Elements of an array, bytes of a text, else 1.
    int32_t count = 1;
    bool isArray = false;
    /// Values stand for the constants of this enumeration.
    const Enum* names = nullptr;
    /// The earlier field that says how many elements are in use. Without `travelsWhole` only those
    /// are sent.
    int counter = -1;
    bool travelsWhole = false;
    /// The earlier field that selects the member of the union that stands here.
    int selector = -1;
    /// In a union: the value that selects this member.
    int32_t selectedBy = 0;
    /// Where the field begins in a row of a table file, and what one element takes there.
    int32_t offset = 0;
    int32_t elementSize = 0;

    /// Names in the accessor that depart from the rules: getter, cached, chooser.
    std::map<std::string, std::string> options;
    std::string comment;
    int line = 0;

    int32_t Size() const { return elementSize * count; }
};

struct Record {
    static constexpr int32_t kNoPlace = INT32_MAX;

    std::string name;
    std::string nameSpace;
    /// A union has one of its fields at a time, and each of them is a record.
    bool isUnion = false;
    std::vector<Field> fields;
    /// Bytes of a row in table-file form; 0 when it holds a union, whose size varies.
    int32_t size = 0;
    /// The size as the file states it, 0 when it doesn't.
    int32_t statedSize = 0;
    /// The same bytes in memory, in a row and in a message, but for gaps between fields.
    bool isPlain = true;
    /// The table file that holds such rows, and the fields whose values find one.
    std::string table;
    std::vector<std::string> keys;
    /// Who loads the table: "battle", "client" or nobody; and its place among those that they load,
    /// where that is told.
    std::string loader;
    int32_t place = kNoPlace;
    std::string comment;
    int line = 0;

    int IndexOf(const std::string& field) const;
};

struct File {
    /// From the source folder, without the ending: "tables/battle/Skills".
    std::string name;
    std::string path;
    std::string nameSpace;
    std::vector<const File*> uses;
    std::vector<Enum> enums;
    std::vector<Enum> constants;
    /// Children before the records that hold them.
    std::vector<std::unique_ptr<Record>> records;
    bool isWhole = false;
};

/// All files below one source folder that somebody asked for, each read once.
class Library {
  public:
    explicit Library(std::string sourceFolder) : m_Folder(std::move(sourceFolder)) {}

    /// "tables/battle/Skills", with all that it uses. Throws Error.
    const File& Read(const std::string& name);
    std::string PathOf(const std::string& name) const { return m_Folder + "/" + name + ".records"; }
    /// The paths of everything read so far.
    std::vector<std::string> Paths() const;

  private:
    std::string m_Folder;
    std::map<std::string, std::unique_ptr<File>> m_Files;
};

}  // namespace schema
