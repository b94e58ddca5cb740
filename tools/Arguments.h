#pragma once

#include <algorithm>
#include <iostream>
#include <optional>
#include <string_view>

/// Prints the help if --help is among the arguments, and returns whether it is.
inline bool PrintHelpIfAsked(int count, char** arguments, const char* help) {
    const bool isAsked = std::any_of(arguments, arguments + count, [](std::string_view argument) {
        return argument == "--help";
    });
    if (isAsked) std::cout << help;
    return isAsked;
}

/// Reports what was not understood on the command line. The caller then prints its help.
inline std::nullopt_t ReportInvalidArgument(std::string_view option, std::string_view value = "") {
    std::cerr << "Invalid argument: " << option << " " << value << "\n\n";
    return std::nullopt;
}
