#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>
#include <string>
#include <vector>

#include "LogCapture.h"
#include "battle/BattleScene.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/flow/BattleObjectPoolMgr.h"
#include "battle/skills/flow/GraphFiles.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/SkillPhases.h"

/// A display to which everything is visible. Tracks the commands that are still running.
struct EverythingShown : BattleDispayEventDispatcher {
    std::set<int> running;
    int last = 0;

    int ExecuteDisplayFlow(const RTFlowDisplayCmdInput&) override {
        running.insert(++last);
        return last;
    }
    void StopDisplayFlow(int id) override { running.erase(id); }
    bool GetLodEffectVisable(LODEffectType, BattleActorExport*, BattleActorExport*) override {
        return true;
    }
};

/// Reports arbitrary anchor positions: the battle must not depend on where units are drawn.
struct FixedAnchors : ActorDispayEventDispatcher {
    engine::Vec3 GetAnchorPos(BattleActorExport*, const std::string&,
                              const engine::Vec3&) override {
        return {7, 3, -5};
    }
    LogicVector3 GetAnchorLogicPos(BattleActorExport*, const std::string&) override {
        return {70000, 30000, -50000};
    }
};

/// A Small Lamp with Crumbs 5 m in front of it. Casts use graphs written by the test.
struct CastScene : testing::Test, BattleScene {
    static constexpr int kGlint = 21004;  // the lamp's skill

    LogCapture log;
    BattleActor* lamp = nullptr;
    BattleActor* crumb = nullptr;
    BattleActor* neighbour = nullptr;
    BattleActor* stray = nullptr;
    LogicVector3 neighbourPos{10000, 0, 50000};  // 1 m beside the crumb
    LogicVector3 strayPos{90000, 0, 50000};
    int initialPoolObjects = 0;
    int skill = kGlint;       // the skill that the methods below cast repeatedly
    int framesToCleanUp = 2;  // frames after which a stopped cast must have left nothing behind

    ~CastScene() override;
    /// Starts a new battle, with the current graphs. Can be called repeatedly.
    void SetUp() override;
    virtual void PutAll();

    /// Writes a graph whose attack hits after 300 ms and ends after 600 ms. Node 3 follows the hit.
    void WriteGraph(const std::string& name, const std::string& nodes,
                    std::vector<GraphLink> links = {});
    /// Writes Glint's only phase. It takes `damage` (1/10000 of the attack) from enemies; above 0,
    /// `maxHits` limits how many it hits at once.
    void WritePhase(SkillPointAreaType area, int size, int damage = 5000, int maxHits = 0);
    void Learn(int group);
    MobaSkill* Skill(int group) const;
    virtual BattleActor* GetCastTarget(int /*group*/) const { return crumb; }
    /// Casts the skill, if it can be cast now.
    bool Cast(int group) const;
    /// Returns the health of the three Crumbs at each change, after its time in ms:
    /// "300: 130 200 200; ".
    std::string WatchHealth(int frames);
    std::string Healths() const;
    int PoolObjectsInUse() const;

    /// Runs the cast repeatedly. In each of its frames, in turn, stops it, kills the caster (its
    /// shots fly on), or ends the battle. Afterwards all pooled objects must be returned, and
    /// nothing may still be displayed.
    void EndInEachFrame(int frames);
    /// Returns where the lamp's cast differs with and without a display; empty for nowhere.
    std::string CompareWithDisplay(int frames);
    /// Combines EndInEachFrame() and CompareWithDisplay().
    void CheckCleanup(int frames);
};
