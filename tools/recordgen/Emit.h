#pragma once

#include <string>

#include "recordgen/Schema.h"

/// The C++ of one file of records. Throws schema::Error where two names would clash.
std::string EmitHeader(const schema::File& file);
std::string EmitSource(const schema::File& file);
