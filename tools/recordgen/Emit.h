#pragma once

#include <string>

#include "recordgen/Schema.h"

/// The C++ of one file of records. Throws schema::Error where two names would clash.
std::string EmitHeader(const schema::File& file);
std::string EmitSource(const schema::File& file);

/// ForEachRecord(visit) calls visit.operator()<Record>() for every record of these files.
std::string EmitList(const std::vector<const schema::File*>& files);

/// Declares the enumerations and records of these files, for headers that only point at them.
std::string EmitNames(const std::vector<const schema::File*>& files);

/// Which of these records have tables, who loads them, and the files of all tables: those of the
/// records and `others`.
std::string EmitTableLists(const std::vector<const schema::File*>& files,
                           const std::vector<std::string>& others);
/// Includes whatever describes tables.
std::string EmitTableIncludes(const std::vector<const schema::File*>& files);

/// The same fields for the protocol-buffer library, which benchmarks compare with.
std::string EmitProto(const schema::Record& record);
