/*
 * Builds the binary rows of one table from its text. ReadLines supplies a tree of lines; Reader
 * walks it, repeats loop bodies, and turns each row into a list of field lines, whichever form it
 * was written in. AddRow fills a zeroed buffer from that list through Set and Write, adds the
 * common fields, checks languages and keys, and appends the bytes. Formulas are evaluated while
 * the buffer fills, so a value can use fields given before it. An error inside AddRow costs that
 * row; errors elsewhere end the reading of the file.
 */
#include "tablebuild/Table.h"

#include <algorithm>
#include <cstring>

#include "tablebuild/Formula.h"
#include "tablebuild/Lines.h"

namespace rows {
namespace {

using schema::Field;
using schema::Kind;
using schema::Record;

struct Range {
    int64_t min, max;
};

Range RangeOf(Kind kind) {
    switch (kind) {
        case Kind::Int8:
            return {INT8_MIN, INT8_MAX};
        case Kind::UInt8:
            return {0, UINT8_MAX};
        case Kind::Int16:
            return {INT16_MIN, INT16_MAX};
        case Kind::UInt16:
            return {0, UINT16_MAX};
        case Kind::Int32:
            return {INT32_MIN, INT32_MAX};
        case Kind::UInt32:
            return {0, UINT32_MAX};
        // Formulas give an int64_t, so the upper half of the unsigned range cannot be given.
        case Kind::UInt64:
            return {0, INT64_MAX};
        default:
            return {INT64_MIN, INT64_MAX};
    }
}

/// Where the value of one word is stored.
struct ValueSlot {
    const Field* field;
    char* at;
};

/// Adds the slots of an array, from element `first` on, or of a single field. A nested record has
/// one slot for each of its fields.
void AddSlots(const Field& field, char* at, int first, std::vector<ValueSlot>& slots) {
    // The count of a text is its size in bytes, not a number of values, so it has one slot.
    if (field.kind == Kind::Text) return slots.push_back({&field, at});
    // With three elements of a record of two numbers and `first` = 1, this gives four slots,
    // ordered by element and then by field.
    for (int i = first; i < field.count; ++i) {
        char* element = at + i * field.elementSize;
        if (!field.record) slots.push_back({&field, element});
        if (!field.record) continue;
        for (const Field& child : field.record->fields)
            AddSlots(child, element + child.offset, 0, slots);
    }
}

// Holds the state for one table. m_Bytes and m_ElementCounts belong to the current row and are
// reset by AddRow; the variables, common fields and keys outlast it.
class Reader {
  public:
    Reader(Table& table, const Names& names, std::vector<std::string>& errors)
        : m_Table(table), m_Record(*table.record), m_Names(names), m_Errors(errors) {}

    void ReadEntries(const std::vector<Line>& lines) {
        // Entries are handled in order, and ReadLoop calls back here for its body. The fields
        // below `each` therefore apply to the rows after it, until another one replaces them.
        for (const Line& line : lines) {
            const std::string& word = line.words[0];
            if (word == "row")
                ReadKeyedRow(line);
            else if (word == "columns")
                ReadColumns(line);
            else if (word == "each")
                m_Common = &line.nested;
            else if (word == "for")
                ReadLoop(line);
            else
                Fail(line, "'" + word + "' is unknown: expected row, columns, each or for");
        }
    }

  private:
    /// How many elements of each field were given so far.
    using ElementCounts = std::map<const Field*, int>;

    [[noreturn]] void Fail(const Line& line, const std::string& message) const {
        throw schema::Error(m_Table.path, line.number, message);
    }

    void ReadLoop(const Line& line) {
        const std::vector<std::string>& words = line.words;
        if (words.size() != 5 || words[1][0] != '$' || words[3] != "to")
            Fail(line, "expected: for $NAME 1 to 5");
        // Both bounds are included and are evaluated before the variable is set. If the first
        // exceeds the last, the body is skipped.
        const int64_t last = EvaluateNumber(line, words[4]);
        for (int64_t i = EvaluateNumber(line, words[2]); i <= last; ++i) {
            m_Variables[words[1]] = i;
            ReadEntries(line.nested);
        }
        m_Variables.erase(words[1]);
    }

    void ReadKeyedRow(const Line& line) {
        const std::vector<std::string>& keys = m_Record.keys;
        if (line.words.size() != keys.size() + 1)
            Fail(line, "a row of this table has " + std::to_string(keys.size()) + " key(s)");
        // Keys become ordinary field lines and come first, so formulas in the fields below can use
        // them.
        std::vector<Line> fields;
        for (size_t i = 0; i < keys.size(); ++i)
            fields.push_back({{keys[i], line.words[i + 1]}, {}, line.number});
        fields.insert(fields.end(), line.nested.begin(), line.nested.end());
        AddRow(line, fields);
    }

    void ReadColumns(const Line& header) {
        const size_t count = header.words.size() - 1;
        for (const Line& line : header.nested) {
            if (line.words.size() < count) Fail(line, "a value is missing");
            std::vector<Line> fields;
            for (size_t i = 0; i < count; ++i) {
                const std::string& name = header.words[i + 1];
                if (name[0] == '$') {
                    // Set before AddRow evaluates the fields, so a column to the left can use the
                    // variable too.
                    m_Variables[name] = EvaluateNumber(line, line.words[i]);
                    continue;
                }
                fields.push_back({{name, line.words[i]}, {}, line.number});
                // The last column takes the remaining words: for "columns iID Params" and the line
                // "7 1 2 3", iID gets 7 and Params gets 1, 2 and 3.
                if (i + 1 == count)
                    fields.back().words.insert(fields.back().words.end(),
                                               line.words.begin() + static_cast<long>(count),
                                               line.words.end());
            }
            fields.insert(fields.end(), line.nested.begin(), line.nested.end());
            AddRow(line, fields);
        }
        for (const std::string& name : header.words) m_Variables.erase(name);
    }

    void AddRow(const Line& line, const std::vector<Line>& fields) try {
        // Fields that are not given stay 0 or empty.
        m_Bytes.assign(static_cast<size_t>(m_Record.size), '\0');
        m_ElementCounts.clear();
        for (const Line& field : fields) Set(m_Record, m_Bytes.data(), field, m_ElementCounts);
        if (m_Common) {
            // The copy tells what the row itself gave. m_ElementCounts grows as common lines are
            // set, so testing it instead would drop the second of two common lines for an array of
            // records.
            const ElementCounts own = m_ElementCounts;
            for (const Line& field : *m_Common)
                if (!own.count(&Find(m_Record, field)))
                    Set(m_Record, m_Bytes.data(), field, m_ElementCounts);
        }
        CheckLanguages(line);
        std::string key;
        for (const std::string& name : m_Record.keys) {
            const Field& field = m_Record.fields[static_cast<size_t>(m_Record.IndexOf(name))];
            if (!m_ElementCounts.count(&field)) Fail(line, "the row has no " + name);
            // The blank keeps keys apart: 1 and 23 give " 1 23", while 12 and 3 give " 12 3".
            key += " " + std::to_string(ReadNumber(m_Bytes.data() + field.offset, field.kind));
        }
        // m_Keys spans the file, so rows repeated by a loop must differ in their keys.
        const auto [first, isNew] = m_Keys.emplace(key, line.number);
        if (!isNew)
            Fail(line, "row" + key + " is already in line " + std::to_string(first->second));
        m_Table.rows.push_back({m_Bytes, line.number});
    } catch (const schema::Error& error) {
        // An error in a repeated row is reported only once.
        if (m_Errors.empty() || m_Errors.back() != error.what()) m_Errors.push_back(error.what());
    }

    /// Reports texts that are missing in one of the languages.
    void CheckLanguages(const Line& line) const {
        const auto isEmpty = [this](const Field& text) {
            return m_Bytes[static_cast<size_t>(text.offset)] == '\0';
        };
        for (const Field& text : m_Record.fields) {
            if (!text.name.ends_with("_SCN")) continue;
            for (const char* language : {"EN", "FCN"}) {
                // Swaps the last three letters: "Name_SCN" gives "Name_EN" and "Name_FCN".
                const std::string name = text.name.substr(0, text.name.size() - 3) + language;
                const int other = m_Record.IndexOf(name);
                if (other < 0) continue;
                if (isEmpty(text) != isEmpty(m_Record.fields[static_cast<size_t>(other)]))
                    Fail(line, text.name + " and " + name + " must both be given");
            }
        }
    }

    const Field& Find(const Record& record, const Line& line) const {
        const int index = record.IndexOf(line.words[0]);
        if (index < 0) Fail(line, record.name + " has no field '" + line.words[0] + "'");
        return record.fields[static_cast<size_t>(index)];
    }

    // Writes one field line into the record at `at`. `given` counts elements per field within this
    // one record, so a field of nested records may be given in several lines, each continuing
    // where the one before stopped; other fields are accepted once.
    void Set(const Record& record, char* at, const Line& line, ElementCounts& given) {
        const Field& field = Find(record, line);
        int& next = given[&field];
        if (next > 0 && (!field.record || next >= field.count))
            Fail(line, field.name + " is given too often");
        std::vector<ValueSlot> slots;
        AddSlots(field, at + field.offset, next, slots);
        const size_t words = line.words.size() - 1;
        if (words > slots.size())
            Fail(line,
                 field.name + " takes no more than " + std::to_string(slots.size()) + " value(s)");
        if (words == 0 && line.nested.empty()) Fail(line, field.name + " has no value");
        // Words may run on into further elements: with two numbers per element, "1 2 3" fills one
        // element and begins the next.
        for (size_t i = 0; i < words; ++i) Write(slots[i], line, line.words[i + 1]);

        if (!line.nested.empty()) {
            if (!field.record) Fail(line, field.name + " has no fields of its own");
            ElementCounts children;
            // `next` has not advanced yet, so nested fields go to the element that the first words
            // went to.
            char* child = at + field.offset + next * field.elementSize;
            for (const Line& nested : line.nested) Set(*field.record, child, nested, children);
        }
        const size_t wordsPerElement =
            field.record ? slots.size() / static_cast<size_t>(field.count - next) : slots.size();
        // Rounds up: three words at two per element use (3+2-1)/2 = 2 elements. A line with nested
        // fields alone has no words and still uses one.
        next += std::max(1, static_cast<int>((words + wordsPerElement - 1) / wordsPerElement));
    }

    void Write(const ValueSlot& slot, const Line& line, const std::string& word) {
        const Field& field = *slot.field;
        if (field.kind == Kind::Text) {
            const std::string text = Text(line, word);
            // One byte is kept for the terminating zero, which the cleared buffer already holds.
            if (text.size() >= static_cast<size_t>(field.count))
                Fail(line, field.name + " takes " + std::to_string(field.count - 1) +
                               " bytes, but this text has " + std::to_string(text.size()));
            std::memcpy(slot.at, text.data(), text.size());
            return;
        }
        const int64_t value = EvaluateNumber(line, word, &field);
        const auto [min, max] = RangeOf(field.kind);
        if (value < min || value > max)
            Fail(line, field.name + " takes " + std::to_string(min) + " to " + std::to_string(max) +
                           ", not " + std::to_string(value));
        // Copies the low bytes, which come first on a little-endian machine: 300 in two bytes is
        // 2C 01. The range check above ensures that nothing is cut off.
        std::memcpy(slot.at, &value, static_cast<size_t>(field.elementSize));
    }

    /// Replaces formulas such as "$(50*$L)" in a text by their values.
    std::string Text(const Line& line, const std::string& word) {
        std::string text;
        size_t at = 0;
        // With $L = 3, "Deals $(50*$L)" becomes "Deals 150".
        for (size_t begin; (begin = word.find("$(", at)) != std::string::npos;) {
            text += word.substr(at, begin - at);
            int open = 0;
            // Counts brackets so that the formula may contain its own. The outer pair stays in the
            // formula, as Evaluate accepts it.
            for (at = begin + 1; at < word.size(); ++at) {
                open += (word[at] == '(') - (word[at] == ')');
                if (open == 0) break;
            }
            if (open > 0) Fail(line, "'" + word.substr(begin) + "' lacks a closing bracket");
            ++at;
            text += std::to_string(EvaluateNumber(line, word.substr(begin + 1, at - begin - 1)));
        }
        return text + word.substr(at);
    }

    int64_t EvaluateNumber(const Line& line, const std::string& formula,
                           const Field* field = nullptr) {
        try {
            const int64_t value =
                Evaluate(formula, [&](const std::string& name) { return ValueOf(name, field); });
            // Applies to plain numbers as well as names; 0 is accepted even if the enumeration
            // lacks it.
            if (field && field->names && value != 0 && !HasValue(*field->names, value))
                throw ValueError(field->names->name + " has no value " + std::to_string(value));
            return value;
        } catch (const ValueError& error) {
            Fail(line, (field ? field->name + ": " : "") + error.what());
        }
    }

    static bool HasValue(const schema::Enum& names, int64_t value) {
        return std::ranges::any_of(names.values, [=](const schema::Constant& constant) {
            return constant.value == value;
        });
    }

    // Looks in this order: variables, the enumeration of the field, fields of this row, then the
    // shared names. For a field with an enumeration the last step is left out, so a name from
    // another enumeration is refused.
    int64_t ValueOf(const std::string& name, const Field* field) const {
        if (name[0] == '$') {
            const auto variable = m_Variables.find(name);
            if (variable == m_Variables.end()) throw ValueError("there is no " + name + " here");
            return variable->second;
        }
        if (field && field->names)
            if (const schema::Constant* constant = field->names->Find(name)) return constant->value;
        if (const int index = m_Record.IndexOf(name); index >= 0) {
            const Field& own = m_Record.fields[static_cast<size_t>(index)];
            // Set creates the count before it writes, so a count of 0 marks the field that is
            // being given right now.
            const auto given = m_ElementCounts.find(&own);
            if (own.kind >= Kind::Text || given == m_ElementCounts.end() || given->second == 0)
                throw ValueError(name + " has no value yet");
            // For an array, this is its first element.
            return ReadNumber(m_Bytes.data() + own.offset, own.kind);
        }
        const bool isEnumerator = field && field->names;
        const auto value = isEnumerator ? std::nullopt : m_Names.Find(name);
        if (!value)
            throw ValueError("there is no " + (isEnumerator ? field->names->name + " " : "") + "'" +
                             name + "'");
        return *value;
    }

    Table& m_Table;
    const Record& m_Record;
    const Names& m_Names;
    std::vector<std::string>& m_Errors;

    std::map<std::string, int64_t> m_Variables;
    const std::vector<Line>* m_Common = nullptr;
    // Key values as text, with the line that gave them first.
    std::map<std::string, int> m_Keys;

    std::string m_Bytes;
    ElementCounts m_ElementCounts;
};

}  // namespace

Table ReadTable(const std::string& path, const Record& record, const Names& names,
                std::vector<std::string>& errors) {
    // The path is set even if reading fails; BuildTables tells by it that the table has had its
    // file.
    Table table{&record, path, {}};
    try {
        // Must outlive the Reader, whose m_Common points into these lines.
        const std::vector<Line> lines = ReadLines(path);
        Reader(table, names, errors).ReadEntries(lines);
    } catch (const schema::Error& error) {
        errors.push_back(error.what());
    }
    return table;
}

int64_t ReadNumber(const char* at, Kind kind) {
    const auto read = [at]<class T>(T value) {
        // Uses memcpy because a number in a row need not be aligned. The type decides the sign:
        // the byte FF is -1 as Int8 and 255 as UInt8.
        std::memcpy(&value, at, sizeof value);
        return static_cast<int64_t>(value);
    };
    switch (kind) {
        case Kind::Int8:
            return read(int8_t{});
        case Kind::UInt8:
            return read(uint8_t{});
        case Kind::Int16:
            return read(int16_t{});
        case Kind::UInt16:
            return read(uint16_t{});
        case Kind::Int32:
            return read(int32_t{});
        case Kind::UInt32:
            return read(uint32_t{});
        default:
            return read(int64_t{});
    }
}

}  // namespace rows
