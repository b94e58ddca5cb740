#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>
#include <string>
#include <vector>

#include "WrittenLog.h"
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

/// A display that sees all, and knows which commands still run.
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

/// Nothing of a battle may hang on where figures are drawn.
struct PlacesElsewhere : ActorDispayEventDispatcher {
    engine::Vec3 GetAnchorPos(BattleActorExport*, const std::string&,
                              const engine::Vec3&) override {
        return {7, 3, -5};
    }
    LogicVector3 GetAnchorLogicPos(BattleActorExport*, const std::string&) override {
        return {70000, 30000, -50000};
    }
};

/// A Small Lamp, and Crumbs 5 m before it, that cast with graphs of the test.
struct CastScene : testing::Test, BattleScene {
    static constexpr int kGlint = 21004;  // what the lamp casts

    WrittenLog log;
    BattleActor* lamp = nullptr;
    BattleActor* crumb = nullptr;
    BattleActor* neighbour = nullptr;
    BattleActor* stray = nullptr;
    LogicVector3 neighbourPos{10000, 0, 50000};  // 1 m beside it
    LogicVector3 strayPos{90000, 0, 50000};
    int pooled = 0;
    int skill = kGlint;  // what is cast again and again below, and
    int aftermath = 2;   // frames after which nothing of a stopped cast may be left

    ~CastScene() override;
    /// Also begins anew, with the graphs as they are written now.
    void SetUp() override;
    /// Whatever its row says, which changes with the balance of the stages.
    static void Arm(BattleActor& actor);
    virtual void PutAll();

    /// The hit is due after 300 ms, the end after 600; node 3 hangs on the hit.
    void Graph(const std::string& name, const std::string& nodes,
               std::vector<GraphLink> links = {});
    /// Glint's only phase: it hurts enemies by half of the attack, or another share of it; above 0
    /// `most` says how many at once.
    void WritePhase(SkillPointAreaType area, int size, int damage = 5000, int most = 0);
    void Learn(int group);
    MobaSkill* Skill(int group) const;
    virtual BattleActor* GetAim(int /*group*/) const { return crumb; }
    /// When the skill may be cast.
    bool Cast(int group) const;
    /// The health of the three whenever it changes: "300: 130 200 200; ", in ms.
    std::string Watch(int frames);
    std::string Healths() const;
    int Pooled() const;

    /// Stops the caster's cast in each of its frames, kills him (what he shot flies on), or ends
    /// the battle. In the end nothing that the cast took may be missing, and nothing that it showed
    /// may be left.
    void EndInEachFrame(int frames);
    /// Where the lamp's cast comes out differently with somebody watching; empty for nowhere.
    std::string CompareWatched(int frames);
    /// However the cast ends, and whether or not anybody watches.
    void LeavesNothingBehind(int frames);
};
