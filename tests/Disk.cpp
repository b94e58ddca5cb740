#include <unistd.h>

/// Replaces the system's function in all test programs, which would otherwise spend most of their
/// time waiting for the disk. It only matters after a power failure.
int fdatasync(int) {
    return 0;
}
