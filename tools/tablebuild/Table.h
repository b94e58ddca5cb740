#pragma once

#include <string>
#include <vector>

#include "recordgen/Schema.h"
#include "tablebuild/Names.h"

namespace rows {

struct Row {
    /// As in the table file; the schema has the offset of each field.
    std::string bytes;
    int line = 0;
};

struct Table {
    const schema::Record* record = nullptr;
    /// The file that the rows were read from; empty when the table has none.
    std::string path;
    std::vector<Row> rows;
};

/// Reads the rows of a table; docs/tables.md describes their format. Adds the first error of each
/// row to `errors`.
Table ReadTable(const std::string& path, const schema::Record& record, const Names& names,
                std::vector<std::string>& errors);

/// Reads a number within a row.
int64_t ReadNumber(const char* at, schema::Kind kind);

}  // namespace rows
