#pragma once

#include <iostream>
#include <optional>
#include <string_view>

/// For tools that print their help after it: which part of the command line it was.
inline std::nullopt_t Misunderstood(std::string_view option, std::string_view value = "") {
    if (option != "--help") std::cerr << "Not understood: " << option << " " << value << "\n\n";
    return std::nullopt;
}
