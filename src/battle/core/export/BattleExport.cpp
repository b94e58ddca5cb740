#include "battle/core/export/BattleExport.h"

#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"

BattleExport* BattleExport::GetInstance() {
    const Battle* battle = BattleCore::CurBattle();
    return battle ? battle->GetBattleExport().get() : nullptr;
}

void BattleExport::OnUnInit() {
    m_Battle = nullptr;
    m_TeamList.Clear();
}
