#pragma once

#include <iostream>
#include <optional>
#include <string_view>

/// Reports what was not understood on the command line. The caller then prints its help.
inline std::nullopt_t ReportInvalidArgument(std::string_view option, std::string_view value = "") {
    if (option != "--help") std::cerr << "Invalid argument: " << option << " " << value << "\n\n";
    return std::nullopt;
}
