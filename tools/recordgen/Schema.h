#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "recordgen/Lines.h"

/// The content of `*.records` files: the fields of records in tables and messages. The generator of
/// the C++ records and the builder of table files read them. docs/records.md describes the format.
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
    /// As written in the file: "int32", "text", or a record's name.
    std::string type;
    Kind kind = Kind::Int32;
    const Record* record = nullptr;
    /// Elements of an array, bytes of a text, else 1.
    int32_t count = 1;
    bool isArray = false;
    /// The enumeration of the values; null for plain numbers.
    const Enum* names = nullptr;
    /// Index of the earlier field that counts the elements in use; -1 for none. Only these are
    /// sent, unless `sendsAllElements`.
    int counter = -1;
    bool sendsAllElements = false;
    /// Index of the earlier field that selects the member of this union; -1 for none.
    int selector = -1;
    /// In a union: the value that selects this member.
    int32_t selectedBy = 0;
    /// Offset in a row of a table file, and the size of one element there.
    int32_t offset = 0;
    int32_t elementSize = 0;

    /// Exceptions from the naming rules of the accessor (getter, cached, chooser), and `enum`.
    std::map<std::string, std::string> options;
    std::string comment;
    int line = 0;

    int32_t Size() const { return elementSize * count; }
};

struct Record {
    static constexpr int32_t kNoLoadOrder = INT32_MAX;

    std::string name;
    std::string nameSpace;
    /// A union has one of its fields at a time, and each of them is a record.
    bool isUnion = false;
    std::vector<Field> fields;
    /// Bytes of a row in table-file form; 0 when it holds a union, whose size varies.
    int32_t size = 0;
    /// The size as the file states it, 0 when it doesn't.
    int32_t declaredSize = 0;
    /// The bytes in memory, in a row and in a message are the same, except for padding.
    bool isPlain = true;
    /// The table file with these rows, and the fields that identify a row.
    std::string table;
    std::vector<std::string> keys;
    /// The side that loads the table: "battle", "client" or empty; and the place in its load order,
    /// if one is stated.
    std::string loader;
    int32_t loadOrder = kNoLoadOrder;
    std::string comment;
    int line = 0;

    int IndexOf(const std::string& field) const;
};

struct File {
    /// Path from the source folder, without extension: "tables/battle/Skills".
    std::string name;
    std::string path;
    std::string nameSpace;
    std::vector<const File*> uses;
    std::vector<Enum> enums;
    std::vector<Enum> constants;
    /// Nested records come before those that contain them.
    std::vector<std::unique_ptr<Record>> records;
    /// False while the file is still being read.
    bool isComplete = false;
};

/// Reads files below one source folder on demand, each once.
class Library {
  public:
    explicit Library(std::string sourceFolder) : m_Folder(std::move(sourceFolder)) {}

    /// Reads a file such as "tables/battle/Skills", with all that it uses. Throws Error.
    const File& Read(const std::string& name);
    std::string PathOf(const std::string& name) const { return m_Folder + "/" + name + ".records"; }
    /// The paths of everything read so far.
    std::vector<std::string> Paths() const;

  private:
    std::string m_Folder;
    std::map<std::string, std::unique_ptr<File>> m_Files;
};

}  // namespace schema
