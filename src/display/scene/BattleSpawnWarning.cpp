/*
 * Announces elite and boss monsters shortly before they appear. OnStartBattle() collects their
 * birth times once, and OnUpdate() opens the broadcast window as each comes due and forgets the
 * entry, so no entry warns twice.
 */
#include "display/scene/BattleSpawnWarning.h"

#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleSpawnExport.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

void BattleSpawnWarning::OnStartBattle() {
    spawnWarningInfos.clear();
    const BattleExport* battle = BattleExport::GetInstance();
    // The list is already cleared, so OnUpdate() has nothing to do after this return.
    if (!battle || battle->IsBattleFinished()) return;
    TList<BattleSpawnMonsterExport> upcoming;
    battle->GetBattleSpawnExport()->GetBattleSpawnMonsterExport(upcoming);
    for (const BattleSpawnMonsterExport& monster : upcoming) {
        const auto* row = BattleRowOf<ResMobaMonsterDescExport>(monster.iResID);
        if (!row) continue;
        const auto level = static_cast<MonsterLevel>(row->GetMonsterLevel());
        if (level == MonsterLevel::ELITE || level == MonsterLevel::BOSS)
            spawnWarningInfos.push_back(
                {.monsterResID = monster.iResID, .startBirthTime = monster.startBirthTime});
    }
}

void BattleSpawnWarning::OnUpdate() {
    const BattleExport* battle = spawnWarningInfos.empty() ? nullptr : BattleExport::GetInstance();
    if (!battle) return;
    const int now = battle->GetBattleAccuTime();
    const auto isDue = [now](const SpawnWarningInfo& info) {
        // A birth at 5000 seen at 4000 leaves 1000, which is due if WarningTime is at least 1000.
        return info.startBirthTime - now <= WarningTime;
    };
    // Runs backwards because erasing shifts only later entries, which have been checked already.
    for (size_t i = spawnWarningInfos.size(); i-- > 0;) {
        if (!isDue(spawnWarningInfos[i])) continue;
        spawnWarningInfos.erase(spawnWarningInfos.begin() + static_cast<ptrdiff_t>(i));
        UIManager::Instance()->ShowWindow("UIBattleBroadcast");
    }
}
