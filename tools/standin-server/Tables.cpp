/*
 * Loads the tables for activities, equipment, stages, items, looks, passes and tasks.
 */
#include "standin-server/Tables.h"

#include "tables/battle/Stages.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/HeroSkins.h"
#include "tables/growth/Items.h"
#include "tables/growth/PlayerLevels.h"
#include "tables/lobby/Activities.h"
#include "tables/lobby/GlobalParameters.h"
#include "tables/lobby/PassCards.h"
#include "tables/lobby/PlayerLooks.h"
#include "tables/lobby/Tasks.h"

namespace standin {

// Each call names one record type, and the work is done while the object is constructed, before a
// caller can look up a row. The type given here is the one to pass to GetGameData or
// GetGameDataList later.
Tables::Tables() {
    LoadSingleDB<ResActivityDescExport>();
    LoadSingleDB<ResActivityQuestDescExport>();
    LoadSingleDB<ResEquipDescExport>();
    LoadSingleDB<ResGlobalSystemParametersDescExport>();
    LoadSingleDB<ResLevelDataDescExport>();
    LoadSingleDB<ResPassCardLvRewardExport>();
    LoadSingleDB<ResSystemHeadFrameDescExport>();
    LoadSingleDB<ResSystemHeroSkinDescExport>();
    LoadSingleDB<ResSystemItemDescExport>();
    LoadSingleDB<ResSystemPlayerIconDescExport>();
    LoadSingleDB<ResSystemSummonerLevelDescExport>();
    LoadSingleDB<ResSystemTaskDescExport>();
}

}  // namespace standin
