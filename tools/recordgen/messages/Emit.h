#pragma once

#include <map>
#include <string>
#include <vector>

#include "recordgen/messages/Schema.h"

namespace messages {

/// Returns the C++ of all messages, by file name: header and source for each schema file, a header
/// of forward declarations beside them, and Ids.h and Ids.cpp with the message ids.
std::map<std::string, std::string> EmitCode(const Library& library);

/// Returns messages as a .proto file: those named and all that they contain, or every one. Tests
/// compare with the code that the protocol-buffer compiler makes of it.
std::string EmitProto(const Library& library, const std::vector<std::string>& names);

}  // namespace messages
