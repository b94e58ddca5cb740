#include "battle/core/export/BattleActorExport.h"

#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"

void BattleActorExport::OnActorDie() {
    m_BattleActor->GetBattle()->OnActorDie();
}
