#include "display/scene/BattleSceneDisplay.h"

#include "display/actor/ActorDisplayMgr.h"
#include "display/scene/BattleSettleParam.h"

BattleSceneDisplay::BattleSceneDisplay() {}
BattleSceneDisplay::~BattleSceneDisplay() {}
void BattleSceneDisplay::OnInit(std::shared_ptr<BattleExport> /*battle*/) {}
void BattleSceneDisplay::OnStart() {}
void BattleSceneDisplay::OnUninit() {}
void BattleSceneDisplay::OnUninitExt() {}
