#pragma once

#include <string>

#include "recordgen/Schema.h"

/// Return the C++ of one file of records. Throw schema::Error when two names clash.
std::string EmitHeader(const schema::File& file);
std::string EmitSource(const schema::File& file);

/// ForEachRecord(visit) calls visit.operator()<Record>() for every record of these files.
std::string EmitList(const std::vector<const schema::File*>& files);

/// Returns forward declarations of the enumerations and records of these files.
std::string EmitForwardDeclarations(const std::vector<const schema::File*>& files);

/// Returns lists of the records that have tables, by loader, and of all table files: those of the
/// records and `others`.
std::string EmitTableLists(const std::vector<const schema::File*>& files,
                           const std::vector<std::string>& others);
/// Returns the includes of all headers that describe tables.
std::string EmitTableIncludes(const std::vector<const schema::File*>& files);

/// Returns the record as a protocol-buffer message, for benchmarks that compare with that library.
std::string EmitProto(const schema::Record& record);
