#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>
#include <string>
#include <vector>

#include "WrittenLog.h"
#include "battle/BattleScene.h"
#include "battle/actors/BattleActor.h"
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
    static constexpr int kCrumb = 20001, kSmallLamp = 20101;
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

    ~CastScene() override {
        End();
        FlowTemplateMgr::Clean();
    }
    /// Also begins anew, with the graphs as they are written now.
    void SetUp() override {
        End();
        FlowTemplateMgr::Clean();
        Start();
        StepToStart();
        PutAll();
        ASSERT_TRUE(lamp);
    }
    /// Whatever its row says, which changes with the balance of the stages.
    static void Arm(BattleActor& actor) {
        constexpr int kAttack = 70;
        BattleActorAttrMgr& attrs = *actor.GetActorAttrMgr();
        attrs.AttrOpeAdd(ResAttrType::EN_ATTR_ATK,
                         kAttack - attrs.GetAttr(ResAttrType::EN_ATTR_ATK),
                         ATTRADDTYPE::ATTRADD_BASE);
    }
    virtual void PutAll() {
        lamp = Put(BattleTeamType::BLUE, kSmallLamp, {0, 0, 0});
        if (lamp) Arm(*lamp);
        crumb = Put(BattleTeamType::RED, kCrumb, {0, 0, 50000});
        neighbour = Put(BattleTeamType::RED, kCrumb, neighbourPos);
        stray = Put(BattleTeamType::RED, kCrumb, strayPos);
        pooled = BattleObjectPoolMgr::Inst->CountInUse();
    }

    /// The hit is due after 300 ms, the end after 600; node 3 hangs on the hit.
    void Graph(const std::string& name, const std::string& nodes,
               std::vector<GraphLink> links = {}) {
        links.insert(links.begin(), {{1, "mOutput", 2}, {2, "mOutputHit", 3}});
        rows.WriteAsset("Assets/Res/data/Skill/" + name + ".xml",
                        GraphText("<StartNode ID='1'/><AttackNode ID='2'>"
                                  "<f name='mHitTime' val='300'/><f name='mFinishTime' val='600'/>"
                                  "</AttackNode>" +
                                      nodes,
                                  links));
    }
    /// Glint's only phase: it hurts enemies by half of the attack, or another share of it; above 0
    /// `most` says how many at once.
    void WritePhase(SkillPointAreaType area, int size, int damage = 5000, int most = 0) {
        ResSkillPhaseDescExport phase;
        phase.m_iResID = kGlint * 1000 + 10;
        phase.m_chTargetType = static_cast<int8_t>(SkillTargetType::SKILL_TARGETTYPE_ALLENEMY);
        phase.m_chAreaType = static_cast<int8_t>(area);
        phase.m_chHitNumMax = static_cast<int8_t>(most);
        phase.m_AreaParam[0] = phase.m_AreaParam[1] = size;
        phase.m_SkillEffects[0].m_chEffectType = static_cast<int8_t>(SkillEffectType::SET_HURT);
        phase.m_SkillEffects[0].m_chDamageType =
            static_cast<int8_t>(SkillDmgType::SKILLDMGTYPE_PHY);
        phase.m_SkillEffects[0].m_iDamageAdd = damage;
        rows.Write<ResSkillPhaseDescExport>({phase});
    }
    void Learn(int group) {
        lamp->GetActorSkillMgr()->AddSkillByEvent(group * 100 + 1, SkillType::SKILLTYPE_AUTO);
        pooled = BattleObjectPoolMgr::Inst->CountInUse();
    }
    MobaSkill* Skill(int group) const { return lamp->GetActorSkillMgr()->GetSkillByGroupID(group); }
    virtual BattleActor* GetAim(int /*group*/) const { return crumb; }
    /// When the skill may be cast.
    bool Cast(int group) const {
        SkillTriggerParam aim;
        aim.inputTargetType = SkillCastInputMode::EN_SKILLINPUT_ACTOR;
        aim.targetActor = GetAim(group);
        MobaSkill* learned = Skill(group);
        if (learned->GetCurSkillCastStatus(aim) != SkillCastStatus{}) return false;
        learned->CastSkill(aim, SkillInputCastType::AUTO);
        return true;
    }
    /// The health of the three whenever it changes: "300: 130 200 200; ", in ms.
    std::string Watch(int frames) {
        const int start = battle->GetBattleAccuTime();
        std::string changes, last = Healths();
        for (int i = 0; i < frames; ++i) {
            Step();
            if (Healths() == last) continue;
            last = Healths();
            changes += std::to_string(battle->GetBattleAccuTime() - start) + ":" + last + "; ";
        }
        return changes;
    }
    std::string Healths() const {
        std::string healths;
        for (const BattleActor* actor : {crumb, neighbour, stray})
            healths += " " + std::to_string(actor->GetActorAttrMgr()->GetHP());
        return healths;
    }
    int Pooled() const { return BattleObjectPoolMgr::Inst->CountInUse() - pooled; }

    /// Stops the caster's cast in each of its frames, kills him (what he shot flies on), or ends
    /// the battle. In the end nothing that the cast took may be missing, and nothing that it showed
    /// may be left.
    void EndInEachFrame(int frames) {
        enum Way { ByStop, ByDeath, WithTheBattle };
        for (int frame = 0; frame < frames; ++frame)
            for (const Way end : {ByStop, ByDeath, WithTheBattle}) {
                SetUp();
                EverythingShown shown;
                BattleDisplayUtils::Register(nullptr, &shown);
                ASSERT_TRUE(Cast(skill));
                Step(frame);
                // A dead lamp returns its skill as well, a keeper rises again.
                const int returned = end == ByDeath && !lamp->IsHero() ? -1 : 0;
                if (end == ByStop) {
                    Skill(skill)->StopSkill();
                    Step(aftermath);
                } else if (end == ByDeath) {
                    lamp->OnDie(nullptr);
                    for (int i = 0; i < std::max(aftermath, 60); ++i) {
                        Step();
                        lamp->GetAISystem()->EnableAI(false);  // who rises again would cast anew
                    }
                } else {
                    End();
                }
                if (battle) {
                    EXPECT_EQ(Pooled(), returned)
                        << "ended in frame " << frame << " in way " << end;
                }
                EXPECT_THAT(shown.running, testing::IsEmpty())
                    << "ended in frame " << frame << " in way " << end;
                BattleDisplayUtils::Register(nullptr, &display);
            }
    }

    /// Where the lamp's cast comes out differently with somebody watching; empty for nowhere.
    std::string CompareWatched(int frames) {
        EverythingShown shown;
        PlacesElsewhere places;
        const std::string difference = CompareRuns(frames, [&](int run) {
            StepToStart();
            PutAll();
            if (run == 1) BattleDisplayUtils::Register(&places, &shown);
            Cast(skill);
        });
        BattleDisplayUtils::Register(nullptr, &display);
        return difference;
    }
    /// However the cast ends, and whether or not anybody watches.
    void LeavesNothingBehind(int frames) {
        EndInEachFrame(frames);
        EXPECT_EQ(CompareWatched(frames), "");
    }
};
