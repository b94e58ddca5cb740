/*
 * Passes the four paths from the command line to BuildTables, prints the errors it returns or
 * throws, and exits with 0 only if there were none.
 */
#include <iostream>

#include "tablebuild/Build.h"

int main(int count, char** arguments) {
    if (count != 5) {
        std::cerr
            << "tablebuild SOURCES CONTENT ASSETS OUTPUT: builds the table files of the client\n";
        return 1;
    }
    try {
        const std::vector<std::string> errors =
            BuildTables(arguments[1], arguments[2], arguments[3], arguments[4]);
        for (const std::string& error : errors) std::cerr << error << "\n";
        return errors.empty() ? 0 : 1;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
