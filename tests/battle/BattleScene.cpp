/*
 * Builds a small battle for tests, runs it frame by frame and reports what happened. Start()
 * creates the core, the battle, its legions and its teams; the core then owns the battle, and the
 * scene keeps plain pointers that are valid until End(). Put() and PutHero() add units, and Step()
 * drives the core. Random draws and display events are logged on the way, and CompareRuns() plays
 * two battles and compares their state texts to find the first frame that differs.
 */
#include "BattleScene.h"

#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorSummonedAttr.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/core/BattleUIDGenerate.h"
#include "battle/protocol/ServerStates.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/Ids.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"

namespace {

/// A stage whose random numbers the test can script.
class SceneBattle : public PVCMobaBattle {
  public:
    // The battle keeps a reference to the scene and a pointer to its map, so the scene must
    // outlive it.
    SceneBattle(const BattleScene& scene)
        : PVCMobaBattle(scene.params.stSceneParams.iSceneID, &scene.map), m_Scene(scene) {}

    // Both modes are read from the scene at each call, so a test can change them while the battle
    // exists.
    bool IsNetMode() const override { return m_Scene.isNetMode; }
    bool IsReplaysMode() const override { return m_Scene.isReplaysMode; }
    void OnInit(int iRandSeed) override {
        PVCMobaBattle::OnInit(iRandSeed);
        // This replaces the generator after the base class has initialized, so it needs its own
        // seeding. Start() casts the battle's generator to ScriptedRandom and relies on this type.
        m_RandomMger = std::make_unique<ScriptedRandom>();
        m_RandomMger->OnInit(iRandSeed);
    }

  private:
    const BattleScene& m_Scene;
};

std::vector<std::string> Lines(const std::string& text) {
    std::vector<std::string> lines;
    for (size_t at = 0; at < text.size();) {
        // A last line without a line break ends at the end of the text. A final line break adds no
        // empty line.
        const size_t end = std::min(text.find('\n', at), text.size());
        lines.push_back(text.substr(at, end - at));
        at = end + 1;
    }
    return lines;
}

std::string FirstDifference(const std::string& first, const std::string& second) {
    auto firstLines = Lines(first), secondLines = Lines(second);
    const size_t count = std::max(firstLines.size(), secondLines.size());
    // Padding the shorter text turns a missing line into a difference, such as "m_Gold = 3, then
    // nothing".
    firstLines.resize(count, "nothing");
    secondLines.resize(count, "nothing");
    for (size_t i = 0; i < count; ++i)
        if (firstLines[i] != secondLines[i]) return firstLines[i] + ", then " + secondLines[i];
    return {};
}

}  // namespace

int ScriptedRandom::RandomInt(int iLow, int iHigh) {
    // The battle's own draw is made even when a scripted number replaces it, so later unscripted
    // draws are the same as without a script. The scripted number isn't checked against the range.
    int value = PRDMgr::RandomInt(iLow, iHigh);
    if (!next.empty()) {
        value = next.front();
        next.erase(next.begin());
    }
    drawn +=
        std::to_string(iLow) + ".." + std::to_string(iHigh) + "=" + std::to_string(value) + " ";
    return value;
}

void DisplayLog::AddToLog(const std::string& event) {
    const Battle* battle = BattleCore::CurBattle();
    // Events logged while there is no current battle count as frame 0.
    events.push_back(std::to_string(battle ? battle->GetCurrentFrame() : 0) + ":" + event);
}

int DisplayLog::FrameOf(const std::string& event) const {
    for (const std::string& entry : events)
        if (entry.substr(entry.find(':') + 1) == event) return std::stoi(entry);
    return -1;
}

void DisplayLog::OnBattleResult(BattleRusult result, bool bTimeOver) {
    AddToLog("OnBattleResult " + std::string(NamesOf(result).NameOf(static_cast<int>(result))) +
             (bTimeOver ? " by time" : ""));
}

void DisplayLog::OnBattleGankEvent(BattleActorExport*, BattleActorExport*,
                                   CSBattleGankKillEvent killEvent, int continueKillHeroCnt,
                                   int serieKillHeroCnt) {
    // The two actors are left out, so the entry has only the number of the event and the two
    // counts.
    AddToLog("OnBattleGankEvent " + std::to_string(static_cast<int>(killEvent)) + " " +
             std::to_string(continueKillHeroCnt) + " " + std::to_string(serieKillHeroCnt));
}

void DisplayLog::OnBatteKillDogfaceEvent(BattleActorExport*, BattleActorExport*,
                                         int continueKillDogfaceCnt) {
    AddToLog("OnBatteKillDogfaceEvent " + std::to_string(continueKillDogfaceCnt));
}

BattleScene::BattleScene() {
    params.iRandSeed = 1;
    params.stSceneParams.iSceneID = 5001;
    BattleDisplayUtils::Register(nullptr, &display);
}

BattleScene::~BattleScene() {
    // The battle ends while the display is still registered, so events from the shutdown can be
    // logged; after that, no pointer to the member may remain.
    End();
    BattleDisplayUtils::Register(nullptr, nullptr);
}

void BattleScene::Start(std::unique_ptr<BattleCore> newCore) {
    End();
    core = std::move(newCore);
    core->OnInit();
    auto created = std::make_unique<SceneBattle>(*this);
    // Ownership moves to the core below, so the plain pointer is taken first.
    battle = created.get();
    battle->OnInit(params.iRandSeed);
    random = static_cast<ScriptedRandom*>(battle->GetRandomMger());
    battle->SetCreateParams(&params);
    // The legions must exist before the teams, because AddTeam() looks up its legion in the
    // battle.
    for (const auto type :
         {LegionType::LEGION_NEUTRAL, LegionType::LEGION_JUSTICE, LegionType::LEGION_EVIL}) {
        auto legion = std::make_unique<BattleLegion>(battle, type);
        legion->OnInit();
        battle->AddLegion(std::move(legion));
    }
    for (const auto& [type, legionType] :
         {std::pair(BattleTeamType::RED, LegionType::LEGION_EVIL),
          std::pair(BattleTeamType::BLUE, LegionType::LEGION_JUSTICE)}) {
        TeamCreateDataParam data;
        data.bPlayer = type == BattleTeamType::BLUE;
        AddTeam(legionType, type, data);
    }
    battle->OnBattleCreateFinished();
    battle->OnReadyLoadBatle();
    core->AddBattle(std::move(created));
    core->OnStart();
}

void BattleScene::End() {
    if (core) core->OnUnInit();
    core.reset();
    // Both pointers refer to objects that went with the core. Without a core this method does
    // nothing more, so it can be called twice or before Start().
    battle = nullptr;
    random = nullptr;
}

void BattleScene::Step(int frames) {
    // The step is a constant and not a measured time, so repeated runs get the same input.
    for (int i = 0; i < frames; ++i) core->OnFixedUpdate({.fixedStep = 100'000});
}

void BattleScene::StepToStart() {
    while (battle->GetCurBattlePhase() < BATTLEPHASE::BATTLE_RUNNING) Step();
}

BattleTeam* BattleScene::AddTeam(LegionType side, BattleTeamType type, TeamCreateDataParam from) {
    // The argument's type wins over the one in the data, which is a copy, so the caller's data
    // stays unchanged.
    from.teamType = type;
    BattleLegion* legion = battle->GetLegion(side);
    auto created = std::make_unique<BattleTeam>(legion);
    BattleTeam* team = created.get();
    team->OnInit(std::make_shared<TeamCreateDataParam>(from));
    // The legion gets a plain pointer, while the battle takes ownership in the next line.
    legion->AddTeam(team);
    battle->AddTeam(std::move(created));
    return team;
}

BattleActor* BattleScene::Put(BattleTeamType team, int resID, const LogicVector3& pos) {
    const auto* row = BattleRowOf<ResMobaMonsterDescExport>(resID);
    // An id without a row in the monster table yields null, before a UID is drawn.
    if (!row) return nullptr;
    const int id = battle->GetBattleUIDGenerate()->GetUIDByType(UIDType::UID_BATTLEACTOR);
    BattleActor* actor = BattleCreateUtils::CreateBattleActor(
        static_cast<BattleActorType>(row->GetActorType()), Team(team), row, pos,
        LogicVector3::forward, id, 1, nullptr);
    if (!actor) return nullptr;
    // The unit joins its team before it spawns. The team must have been added already.
    Team(team)->AddMember(actor);
    actor->OnActorSpawn(true);
    actor->GetAISystem()->EnableAI(false);
    return actor;
}

BattleActor* BattleScene::PutHero(BattleTeamType team, const LogicVector3& pos) {
    BattleActor* hero = BattleSpawnUtils::BuildingSpawnOneBattleHero(
        battle, Ids::Units::Keeper, team, BattleTeamGroupType::TEAMGROUP1, pos,
        LogicVector3::forward);
    // The spawn helper gets the battle and the team itself, so the joining and spawning steps of
    // Put() aren't repeated here.
    if (hero) hero->GetAISystem()->EnableAI(false);
    return hero;
}

BattleActorAttrMgr& BattleScene::AttrsOf(const BattleActor& actor) {
    // These accessors dereference without a check, so the unit must have the part that the test
    // asks for.
    return *actor.GetActorAttrMgr();
}
BattleActorSkillMgr& BattleScene::SkillsOf(const BattleActor& actor) {
    return *actor.GetActorSkillMgr();
}
ActorBuffMgr& BattleScene::BuffsOf(const BattleActor& actor) {
    return *actor.GetBuffMgr();
}
ActorAISystem& BattleScene::AIOf(const BattleActor& actor) {
    return *actor.GetAISystem();
}
ActorBehaviorMgr& BattleScene::StatesOf(const BattleActor& actor) {
    return *actor.GetActorBehaviorMgr();
}
BattleActorResData& BattleScene::RowsOf(BattleActor& actor) {
    return *actor.GetActorResData();
}
BattleActorBlackboard& BattleScene::BlackboardOf(const BattleActor& actor) {
    return *actor.GetActorBlackboard();
}
const LogicVector3& BattleScene::PositionOf(const BattleActor& actor) {
    return actor.GetPosition();
}
const LogicVector3& BattleScene::DirectionOf(const BattleActor& actor) {
    return actor.GetFaceDir();
}
int BattleScene::IdOf(const BattleActor& actor) {
    return actor.GetObjectID();
}
bool BattleScene::IsAlive(const BattleActor& actor) {
    return actor.IsALive();
}

void BattleScene::Enter(BattleActor& actor) {
    actor.OnEnterBattle();
}
void BattleScene::Teleport(BattleActor& actor, const LogicVector3& to) {
    actor.SetPosition(to, BattleActorPosChangeReason::AUTOMOVE);
}
void BattleScene::Turn(BattleActor& actor, const LogicVector3& direction) {
    actor.SetFaceDir(direction, BattleActorFaceChangeReason::SPAWN);
}
void BattleScene::SetLevel(BattleActor& actor, int level) {
    actor.SetLevel(level);
}
void BattleScene::Kill(BattleActor& actor, BattleActor* killer) {
    // Calls the death handler directly, without dealing damage first. The killer may be null.
    actor.OnDie(killer);
}
void BattleScene::MakePermanent(BattleActor& summoned) {
    // Works only for a unit that has summoned attributes.
    summoned.GetActorSummonedAttr()->ChangeLifeTime(-1);
}

std::string BattleScene::State() const {
    MOBA::StateText text;
    battle->State(text);
    return text.Value();
}

std::string BattleScene::CompareRuns(int frames, const std::function<void(int run)>& prepare) {
    std::vector<std::string> first;
    for (int run = 0; run < 2; ++run) {
        // Each run gets a new battle with the same parameters, so `prepare` must add its units
        // again. It can use the run number to vary one thing between the two.
        Start();
        prepare(run);
        // Frame 0 is the state right after `prepare`, so `frames` steps give `frames` + 1
        // comparisons.
        for (int frame = 0; frame <= frames; ++frame) {
            if (frame > 0) Step();
            if (run == 0) {
                // The first run keeps the text of every frame, so that the second can stop at the
                // earliest difference and not just notice one at the end. That battle then stays
                // open for the test to inspect.
                first.push_back(State());
            } else if (const auto difference = FirstDifference(first[frame], State());
                       !difference.empty()) {
                return "frame " + std::to_string(battle->GetCurrentFrame()) + ": " + difference;
            }
        }
    }
    return {};
}
