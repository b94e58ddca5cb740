#pragma once

#include <map>
#include <string>
#include <vector>

#include "recordgen/messages/Schema.h"

namespace messages {

/// The C++ of all messages, as texts by file name: a pair for each schema file, beside it a header
/// that only declares its messages, and Ids.h and .cpp with the ids and what they stand for.
std::map<std::string, std::string> EmitCode(const Library& library);

/// The same messages in the language of the protocol-buffer compiler: those named and all within
/// them, or every one. For tests, which compare with the code that compiler makes.
std::string EmitProto(const Library& library, const std::vector<std::string>& names);

}  // namespace messages
