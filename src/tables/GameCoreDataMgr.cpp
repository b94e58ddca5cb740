#include "tables/GameCoreDataMgr.h"

#include "tables/battle/Attributes.h"
#include "tables/battle/BattleShop.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/MonsterDisplay.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillFields.h"
#include "tables/battle/SkillPhases.h"
#include "tables/battle/Skills.h"
#include "tables/battle/Stages.h"
#include "tables/growth/Collections.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/Gems.h"
#include "tables/growth/HeroSkins.h"
#include "tables/growth/Items.h"
#include "tables/growth/PlayerLevels.h"
#include "tables/growth/Relics.h"
#include "tables/growth/SkillUpgrades.h"
#include "tables/lobby/GlobalParameters.h"

void GameCoreDataMgr::LoadGameTables() {
#define TABLE(Record) LoadSingleDB<Record##Export>();
    BATTLE_TABLES(TABLE)
#undef TABLE
}

void GameCoreDataMgr::OnDestory() {
    UnInitGameTables();
    OnEnd();
}

void GameCoreDataMgr::OnEnd() {
    if (m_sInstance == this) m_sInstance = nullptr;
}
