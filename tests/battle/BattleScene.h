#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "TestTables.h"
#include "base/StateVisitor.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/PRDMgr.h"
#include "battle/core/PVCMobaBattle.h"
#include "battle/core/TeamCreateDataParam.h"
#include "battle/map/MapConfig.h"
#include "battle/protocol/BattleCreation.h"

/// The battle's random numbers, as scripted by the test: `next` comes first, then the battle's own
/// draws. `drawn` logs each one: "0..10000=17 ".
class ScriptedRandom : public MOBA::PRDMgr {
  public:
    std::vector<int> next;
    std::string drawn;

    int RandomInt(int iLow, int iHigh) override;
};

/// Logs the battle's events for the display, in order: "7:OnBattleStart" is from frame 7.
class DisplayLog : public BattleDispayEventDispatcher {
  public:
    std::vector<std::string> events;

    /// Returns the frame in which the event first occurred; -1 for never.
    int FrameOf(const std::string& event) const;

    void OnBattleStart() override { AddToLog("OnBattleStart"); }
    void OnBattleResult(BattleRusult result, bool bTimeOver) override;
    void OnBattleLevelUp(int level) override {
        AddToLog("OnBattleLevelUp " + std::to_string(level));
    }
    void OnBattleFinishReq() override { AddToLog("OnBattleFinishReq"); }
    void OnBattleFinishing() override { AddToLog("OnBattleFinishing"); }
    void OnBattleFinished() override { AddToLog("OnBattleFinished"); }
    void OnBattleGankEvent(BattleActorExport* killer, BattleActorExport* beKiller,
                           CSBattleGankKillEvent killEvent, int continueKillHeroCnt,
                           int serieKillHeroCnt) override;
    void OnBatteKillDogfaceEvent(BattleActorExport* killer, BattleActorExport* beKiller,
                                 int continueKillDogfaceCnt) override;

  private:
    void AddToLog(const std::string& event);
};

/// A stage without units: three legions, the teams RED and BLUE, a flat map, and no screen.
///
///     BattleScene scene;                             // or derive a fixture from it
///     scene.rows.Write<ResBattleSettingDescExport>({row});  // replaces the game's own table
///     scene.Start();
///     BattleActor* crumb = scene.Put(BattleTeamType::RED, kCrumb, {0, 0, 30000});
///     scene.Step(10);
///
/// Rows that the test writes replace the whole table. All other tables are the game's own, with
/// fixed numbers: see TestTables.h.
class BattleScene {
  public:
    static constexpr int kCrumb = 20001,
                         kSmallLamp = 20101;  ///< units of the game

    TestTables rows{TestTables::OfBattles};
    MobaPvpConfig map;
    BattleCreateParams params;  ///< scene 5001, seed 1
    DisplayLog display;
    // What the battle reports: whether a server decides it, and whether it is a recording.
    bool isNetMode = false, isReplaysMode = false;
    /// Set from Start() on.
    std::unique_ptr<BattleCore> core;
    Battle* battle = nullptr;
    ScriptedRandom* random = nullptr;

    BattleScene();
    ~BattleScene();

    /// Uses a stage's core, unless the test passes another.
    void Start(std::unique_ptr<BattleCore> newCore = std::make_unique<LocalBattleCore>());
    /// Ends the battle. Start() can then begin a second one in the same process.
    void End();
    /// Runs logic frames.
    void Step(int frames = 1);
    /// Steps until the battle runs: frame 7.
    void StepToStart();

    BattleTeam* Team(BattleTeamType type) const { return battle->GetTeam(type); }
    /// Adds an ally of RED, on LEGION_EVIL, or of BLUE, on LEGION_JUSTICE.
    BattleTeam* AddTeam(LegionType side, BattleTeamType type, TeamCreateDataParam from = {});
    /// Adds a unit of this row in the monster table, with its AI switched off.
    BattleActor* Put(BattleTeamType team, int resID, const LogicVector3& pos);
    /// Adds the keeper, also with the AI switched off.
    BattleActor* PutHero(BattleTeamType team, const LogicVector3& pos);

    // Access to the parts of a unit. Tests that need no more include those parts and not
    // BattleActor.h, and so are not recompiled for each change there.
    static BattleActorAttrMgr& AttrsOf(const BattleActor& actor);
    static BattleActorSkillMgr& SkillsOf(const BattleActor& actor);
    static ActorBuffMgr& BuffsOf(const BattleActor& actor);
    static ActorAISystem& AIOf(const BattleActor& actor);
    static ActorBehaviorMgr& StatesOf(const BattleActor& actor);
    static BattleActorResData& RowsOf(BattleActor& actor);
    static BattleActorBlackboard& BlackboardOf(const BattleActor& actor);
    static const LogicVector3& PositionOf(const BattleActor& actor);
    static const LogicVector3& DirectionOf(const BattleActor& actor);
    static int IdOf(const BattleActor& actor);
    static bool IsAlive(const BattleActor& actor);

    // Changes to a unit
    /// Puts the unit into the battle, and on the screen if there is one.
    static void Enter(BattleActor& actor);
    static void Teleport(BattleActor& actor, const LogicVector3& to);
    static void Turn(BattleActor& actor, const LogicVector3& direction);
    static void SetLevel(BattleActor& actor, int level);
    static void Kill(BattleActor& actor, BattleActor* killer = nullptr);
    /// Lets the unit live until it is killed, whatever lifetime its row defines.
    static void MakePermanent(BattleActor& summoned);

    /// Returns the state of the battle, a line for each value.
    std::string State() const;
    /// Runs `prepare` and then `frames` frames in two battles. Empty when both end in the same
    /// state, else the first value that differs: "frame 12: m_Gold = 3, then m_Gold = 4".
    std::string CompareRuns(int frames, const std::function<void(int run)>& prepare);
};
