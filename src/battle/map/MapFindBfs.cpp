/*
 * Answers four path queries without searching: each returns true and leaves pathList as it was
 * passed in, whatever the start, the end, the sizes or the legion.
 */
#include "battle/map/MapFindBfs.h"

bool MapFindBfs::FindPosPath(const LogicVector3&, const LogicVector3&, int, int,
                             TList<LogicVector3>&, uint8_t) {
    return true;
}

// There is no search that maxTimeComplexity could limit.
bool MapFindBfs::FindOptimalPosPath(const LogicVector3&, const LogicVector3&, int, int,
                                    TList<LogicVector3>&, uint8_t, int) {
    return true;
}

bool MapFindBfs::FindTargetPath(const LogicVector3&, const LogicVector3&, int, int, int, int,
                                TList<LogicVector3>&, uint8_t) {
    return true;
}

bool MapFindBfs::FindTargetOptimalPath(const LogicVector3&, const LogicVector3&, int, int, int, int,
                                       TList<LogicVector3>&, uint8_t, int) {
    return true;
}
