/*
 * Ties the component classes of this folder to the names under which scenes refer to them.
 * RegisterAppComponents() makes one Add() call for each class, giving the C++ type as template
 * argument and the name as text. The two are independent, so a C++ class can be renamed freely,
 * while its text has to stay as the scenes have it.
 */
#include "app/Components.h"

#include "app/BuiltinDataComponent.h"
#include "app/ClientRoot.h"
#include "app/GameLogBehaviour.h"
#include "app/MemoryCollectComponent.h"
#include "app/SceneChanger.h"
#include "app/battle/DebugDrawHelper.h"
#include "app/battle/GameSceneBattleResult.h"
#include "app/developer/FootBalHistory.h"
#include "app/developer/SceneTools.h"
#include "app/developer/TestGrid.h"
#include "app/developer/UIBattleGM.h"
#include "app/developer/UIBattleInspector.h"
#include "engine/objects/Classes.h"

void RegisterAppComponents(engine::Classes& classes) {
    classes.Add<BuiltinDataComponent>("BuiltinDataComponent");
    classes.Add<CircleEditor>("CircleEditor");
    classes.Add<DebugDrawHelper>("DebugDrawHelper");
    classes.Add<FootBalEntry>("FootBalEntry");
    classes.Add<GameLogBehaviour>("GameLogBehaviour");
    classes.Add<GameSceneBattleResult>("GameSceneBattleResult");
    // The name differs from the class here: a scene that asks for "GameSceneCtrl" gets a
    // SceneChanger.
    classes.Add<SceneChanger>("GameSceneCtrl");
    // Likewise "LogicCoreBehavior" in a scene stands for ClientRoot, not for the class of that
    // name.
    classes.Add<ClientRoot>("LogicCoreBehavior");
    classes.Add<MemoryCollectComponent>("MemoryCollectComponent");
    classes.Add<ModelShaderPassTest>("ModelShaderPassTest");
    classes.Add<ObjectEditor>("ObjectEditor");
    classes.Add<PackStreamMono>("PackStreamMono");
    classes.Add<TestEmailUI>("TestEmailUI");
    classes.Add<TestScene>("TestScene");
    classes.Add<trail_test_v2>("trail_test_v2");
    classes.Add<UIBattleAutoTestLogin>("UIBattleAutoTestLogin");
    classes.Add<UIBattleGM>("UIBattleGM");
    classes.Add<UIBattleInspector>("UIBattleInspector");
    classes.Add<UIBattleProfile>("UIBattleProfile");
    classes.Add<UICameraTransEditor>("UICameraTransEditor");
    classes.Add<UIFightValueChecker>("UIFightValueChecker");
    classes.Add<UISkillUpgradeItem_GM>("UISkillUpgradeItem_GM");
}
