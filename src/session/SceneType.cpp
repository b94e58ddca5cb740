/*
 * Pairs each scene type's name with its number in one table built on first use. The pairs are
 * typed by hand, so a change to the enum has to be repeated here.
 */
#include "session/SceneType.h"

const engine::EnumNames& NamesOf(SceneType) {
    static const engine::EnumNames names{{{"NONE", 0},
                                          {"LOGIN", 1},
                                          {"LOBBY", 2},
                                          {"PVPBATTLE", 3},
                                          {"PVCBATTLE", 4},
                                          {"PVPBATTLE_REPLAYS", 5},
                                          {"PVCTEST", 6},
                                          {"GUIDEPVCBATTLE", 7},
                                          {"GUIDEPVEHALL", 8}}};
    return names;
}
