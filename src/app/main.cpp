/*
 * Prints a start message to standard output and reports success.
 */
#include <cstdio>

int main() {
    std::puts("Tidewall has started.");
    return 0;
}
