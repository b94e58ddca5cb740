#pragma once

#include <string>
#include <vector>

#include "recordgen/Schema.h"
#include "tablebuild/Names.h"

namespace rows {

struct Row {
    /// In table-file form: the schema tells where each field lies.
    std::string bytes;
    int line = 0;
};

struct Table {
    const schema::Record* record = nullptr;
    /// The file that the rows were read from; empty when the table has none.
    std::string path;
    std::vector<Row> rows;
};

/// Reads the rows of a table, as docs/tables.md tells how they are written. Of each row that is
/// wrong the first fault is added to `errors`.
Table ReadTable(const std::string& path, const schema::Record& record, const Names& names,
                std::vector<std::string>& errors);

/// A number of a row.
int64_t ReadNumber(const char* at, schema::Kind kind);

}  // namespace rows
