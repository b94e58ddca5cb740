#include "app/Components.h"

#include "app/BuiltinDataComponent.h"
#include "app/GameLogBehaviour.h"
#include "app/GameSceneCtrl.h"
#include "app/LogicCoreBehavior.h"
#include "app/MemoryCollectComponent.h"
#include "app/battle/GameSceneBattleResult.h"
#include "engine/objects/Classes.h"

void RegisterAppComponents(engine::Classes& classes) {
    classes.Add<BuiltinDataComponent>("BuiltinDataComponent");
    classes.Add<GameLogBehaviour>("GameLogBehaviour");
    classes.Add<GameSceneBattleResult>("GameSceneBattleResult");
    classes.Add<GameSceneCtrl>("GameSceneCtrl");
    classes.Add<LogicCoreBehavior>("LogicCoreBehavior");
    classes.Add<MemoryCollectComponent>("MemoryCollectComponent");
}
