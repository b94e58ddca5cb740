/*
 * Joins a battle with the displays of its units, so that tests can change the battle and look at
 * what is shown. The constructor starts the engine, fills the asset cache, starts the battle and
 * then connects the displays to it; the destructor undoes this in reverse. Tests place units with
 * PutShown, advance time with Show and reach a unit's display with Of.
 */
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "battle/BattleScene.h"
#include "battle/core/export/BattleActorExport.h"
#include "display/Components.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/actor/ActorDisplayUnit.h"
#include "display/assets/ResourceMgr.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "tables/battle/BattleTypes.h"

/// A battle that is set up by the test, as in BattleScene, with displays for its units.
///
///     ShownBattle shown;
///     BattleActor* crumb = shown.PutShown({0, 0, 30000});
///     shown.Show(1 / 30.f);
///     shown.Of(crumb)->GetPosition();
class ShownBattle : public BattleScene {
  public:
    ShownBattle() {
        engine::Start({.headless = true});
        engine::Loop::Reset();
        RegisterDisplayComponents(engine::Classes::Get());
        assets.OnCreate();
        Preload("Assets/Res/Model/Crumb.prefab");
        Start();
        units.OnInit(battle->GetBattleExport().get());
        BattleDisplayUtils::Register(&units, &display);
    }
    ~ShownBattle() {
        // Disconnected first, so that ending the battle cannot call into displays that are already
        // shut down.
        BattleDisplayUtils::Register(nullptr, &display);
        units.OnUnInit();
        End();
        engine::Loop::Reset();
        engine::Assets::Reset();
    }

    // A failed load is reported as a test failure here and does not stop the test.
    void Preload(const std::string& path) {
        std::string error;
        assets.AddCacheObjectDic(path, engine::Assets::LoadNow<engine::Template>(path, &error));
        EXPECT_EQ(error, "");
    }

    // Enters the unit by hand if placing it has not created a display. The display may still be
    // null afterwards, for instance if the unit's template is not available.
    BattleActor* PutShown(const LogicVector3& pos, int resID = kCrumb) {
        BattleActor* actor = Put(BattleTeamType::RED, resID, pos);
        if (!Of(actor)) Enter(*actor);
        return actor;
    }
    static ActorDisplay* Of(const BattleActor* actor) {
        return ActorDisplayMgr::GetActorDisplay(BattleActorExport::Of(actor));
    }
    /// Runs one rendered frame.
    void Show(float seconds) {
        engine::Loop::Step(seconds);
        units.OnUpdate(seconds);
    }

    ResourceMgr assets;
    ActorDisplayMgr units;
};
