/*
 * Stages small battles in which one lamp casts at Crumbs, and checks that a cast leaves nothing
 * behind however it ends. A test writes its graph and phase first; SetUp() then drops the old
 * battle and the loaded graphs, and PutAll() places the units. Learn() can give the lamp another
 * skill, which Cast() then uses. PutAll() and Learn() both note how many pooled objects are in
 * use, so PoolObjectsInUse() reports only what was taken since the later of them.
 */
#include "CastScene.h"

#include <algorithm>

#include "battle/actors/BattleActor.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/skills/flow/BattleObjectPoolMgr.h"

CastScene::~CastScene() {
    End();
    FlowTemplateMgr::Clean();
}

void CastScene::SetUp() {
    End();
    FlowTemplateMgr::Clean();
    Start();
    StepToStart();
    PutAll();
    // PutAll() is virtual, so an override must also leave a lamp behind; the other methods
    // dereference it unchecked.
    ASSERT_TRUE(lamp);
}

void CastScene::PutAll() {
    lamp = Put(BattleTeamType::BLUE, kSmallLamp, {0, 0, 0});
    crumb = Put(BattleTeamType::RED, kCrumb, {0, 0, 50000});
    neighbour = Put(BattleTeamType::RED, kCrumb, neighbourPos);
    stray = Put(BattleTeamType::RED, kCrumb, strayPos);
    initialPoolObjects = BattleObjectPoolMgr::Inst->CountInUse();
}

void CastScene::WriteGraph(const std::string& name, const std::string& nodes,
                           std::vector<GraphLink> links) {
    // The fixed links go first: start node 1 leads to attack node 2, whose hit output leads to
    // node 3. `nodes` must therefore define a node with the ID 3.
    links.insert(links.begin(), {{1, "mOutput", 2}, {2, "mOutputHit", 3}});
    rows.WriteAsset("Assets/Res/data/Skill/" + name + ".xml",
                    GraphText("<StartNode ID='1'/><AttackNode ID='2'>"
                              "<f name='mHitTime' val='300'/><f name='mFinishTime' val='600'/>"
                              "<f name='mAvatarCustomResTemplates'><skin>"
                              "<f name='mEffectDelay' val='200'/></skin></f>"
                              "</AttackNode>" +
                                  nodes,
                              links));
}

void CastScene::WritePhase(SkillPointAreaType area, int size, int damage, int maxHits) {
    ResSkillPhaseDescExport phase;
    // For Glint this is 21004 * 1000 + 10 = 21004010. Other phases follow the same pattern of
    // group and suffix.
    phase.m_iResID = kGlint * 1000 + 10;
    phase.m_chTargetType = static_cast<int8_t>(SkillTargetType::SKILL_TARGETTYPE_ALLENEMY);
    phase.m_chAreaType = static_cast<int8_t>(area);
    phase.m_chHitNumMax = static_cast<int8_t>(maxHits);
    phase.m_AreaParam[0] = phase.m_AreaParam[1] = size;
    phase.m_SkillEffects[0].m_chEffectType = static_cast<int8_t>(SkillEffectType::SET_HURT);
    phase.m_SkillEffects[0].m_chDamageType = static_cast<int8_t>(SkillDmgType::SKILLDMGTYPE_PHY);
    phase.m_SkillEffects[0].m_iDamageAdd = damage;
    rows.Write<ResSkillPhaseDescExport>({phase});
}

void CastScene::Learn(int group) {
    SkillsOf(*lamp).AddSkillByEvent(group * 100 + 1, SkillType::SKILLTYPE_AUTO);
    // The learned skill holds pooled objects of its own, so the count is taken again. Calling this
    // in the middle of a cast would hide the objects of that cast.
    initialPoolObjects = BattleObjectPoolMgr::Inst->CountInUse();
}

MobaSkill* CastScene::Skill(int group) const {
    return SkillsOf(*lamp).GetSkillByGroupID(group);
}

bool CastScene::Cast(int group) const {
    SkillTriggerParam aim;
    aim.inputTargetType = SkillCastInputMode::EN_SKILLINPUT_ACTOR;
    aim.targetActor = GetCastTarget(group);
    // The lamp must already have a skill of this group, as the pointer is used unchecked.
    MobaSkill* learned = Skill(group);
    if (learned->GetCurSkillCastStatus(aim) != SkillCastStatus{}) return false;
    learned->CastSkill(aim, SkillInputCastType::AUTO);
    return true;
}

std::string CastScene::WatchHealth(int frames) {
    const int start = battle->GetBattleAccuTime();
    std::string changes, last = Healths();
    for (int i = 0; i < frames; ++i) {
        Step();
        // Health is compared once per frame, so several hits within one frame give a single entry.
        if (Healths() == last) continue;
        last = Healths();
        changes += std::to_string(battle->GetBattleAccuTime() - start) + ":" + last + "; ";
    }
    return changes;
}

std::string CastScene::Healths() const {
    std::string healths;
    // Each value has a leading space, which yields the "300: 130 200 200; " of WatchHealth().
    for (const BattleActor* actor : {crumb, neighbour, stray})
        healths += " " + std::to_string(AttrsOf(*actor).GetHP());
    return healths;
}

int CastScene::PoolObjectsInUse() const {
    // Negative if objects that were counted at the start have been returned since.
    return BattleObjectPoolMgr::Inst->CountInUse() - initialPoolObjects;
}

void CastScene::EndInEachFrame(int frames) {
    enum EndMode { ByStop, ByDeath, WithTheBattle };
    // Indexed by EndMode, so both must keep the same order.
    constexpr const char* kEndings[] = {"by a stop", "by the caster's death", "with the battle"};
    // Each frame needs three new battles, so 10 frames take 30. In frame 0, the cast is ended
    // right after it began.
    for (int frame = 0; frame < frames; ++frame)
        for (const EndMode end : {ByStop, ByDeath, WithTheBattle}) {
            SetUp();
            EverythingShown shown;
            BattleDisplayUtils::Register(nullptr, &shown);
            ASSERT_TRUE(Cast(skill));
            Step(frame);
            // A dead lamp also returns its skill to the pool. A keeper is revived.
            const int returned = end == ByDeath && !lamp->IsHero() ? -1 : 0;
            if (end == ByStop) {
                Skill(skill)->StopSkill();
                Step(framesToCleanUp);
            } else if (end == ByDeath) {
                Kill(*lamp);
                // Shots outlive their caster, so this waits at least 60 frames, or longer if
                // framesToCleanUp asks for it.
                for (int i = 0; i < std::max(framesToCleanUp, 60); ++i) {
                    Step();
                    AIOf(*lamp).EnableAI(false);  // a revived unit would cast again
                }
            } else {
                End();
            }
            // There is nothing to count once the battle itself has ended, but the display must
            // have been told to stop in that case too.
            if (battle) {
                EXPECT_EQ(PoolObjectsInUse(), returned)
                    << "ended in frame " << frame << " " << kEndings[end];
            }
            EXPECT_THAT(shown.running, testing::IsEmpty())
                << "ended in frame " << frame << " " << kEndings[end];
            // `shown` is about to go out of scope, so the fixture's own display takes over again.
            BattleDisplayUtils::Register(nullptr, &display);
        }
}

std::string CastScene::CompareWithDisplay(int frames) {
    EverythingShown shown;
    FixedAnchors anchors;
    const std::string difference = CompareRuns(frames, [&](int run) {
        StepToStart();
        PutAll();
        // Only run 1 gets the display that shows everything. Units and cast are otherwise set up
        // in the same order, so a difference must come from the display.
        if (run == 1) BattleDisplayUtils::Register(&anchors, &shown);
        Cast(skill);
    });
    BattleDisplayUtils::Register(nullptr, &display);
    return difference;
}

void CastScene::CheckCleanup(int frames) {
    // A fatal failure in here only leaves EndInEachFrame(), so the comparison still runs.
    EndInEachFrame(frames);
    EXPECT_EQ(CompareWithDisplay(frames), "");
}
