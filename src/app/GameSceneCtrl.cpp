/*
 * Gives the phases of a scene change their readable names.
 */
#include "app/GameSceneCtrl.h"

const engine::EnumNames& NamesOf(LoadScenePhase) {
    // Built on the first call and shared afterwards; the numbers must match those of
    // LoadScenePhase.
    static const engine::EnumNames names{{{"Load_None", 0},
                                          {"Load_Begin", 1},
                                          {"Load_LoadingUI", 2},
                                          {"Load_LoadScene", 3},
                                          {"Load_PreLoadRes", 4},
                                          {"Load_Finished", 5}}};
    return names;
}

void GameSceneCtrl::Describe(engine::Fields&) {}
void GameSceneCtrl::ChangeScene(SceneType, std::string_view, bool) {}
