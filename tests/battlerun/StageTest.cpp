/*
 * Plays simulated battles and checks their balance, their timing and that they can be repeated
 * exactly. MakeStageRecord() turns a stage, a seed and a growth text into a record, a BattleRun
 * plays it, and Step() is called until it returns false or a wanted moment is reached. Two
 * subclasses of BattleRun also register themselves as the display of their battle: one gives odd
 * answers to show that these never reach the state hash, the other collects the hits. The battle,
 * its display and the skill templates are reached through static functions, so runs that are
 * compared follow one another and never overlap.
 */
#include <gtest/gtest.h>

#include <pugixml.hpp>
#include <set>
#include <sstream>

#include "LogCapture.h"
#include "TemporaryFolder.h"
#include "TestTables.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/protocol/BattleCreation.h"
#include "battle/skills/flow/FlowTemplate.h"
#include "battle/skills/flow/NodeKinds.h"
#include "battlerun/BattleRun.h"
#include "battlerun/Growth.h"
#include "battlerun/StageRecord.h"
#include "codec/TableFiles.h"
#include "engine_core/Files.h"
#include "engine_core/TextAssets.h"
#include "tables/GameDataMgr.h"
#include "tables/Ids.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleShop.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/Stages.h"

namespace {

/// A display that answers all of the battle's questions with yes, or with unusual positions and
/// numbers.
class OddDisplayRun : public BattleRun, public ActorDispayEventDispatcher {
  public:
    // BattleRun sets up the battle before Register() is called, so questions asked during that
    // set-up do not reach these overrides.
    explicit OddDisplayRun(const BattleCreateParams& record)
        : BattleRun(record, Shopping::Sensible) {
        BattleDisplayUtils::Register(this, this);
    }
    // This body runs before the destructor of BattleRun, so the display is taken back while the
    // object is still whole.
    ~OddDisplayRun() override { BattleDisplayUtils::Register(nullptr, this); }

    int ExecuteBattleDispayFlow(const std::string&, const RuntimeFlowParam&) override {
        return ++m_Last;
    }
    int ExecuteDisplayFlow(const RTFlowDisplayCmdInput&) override { return ++m_Last; }
    bool GetLodEffectVisable(LODEffectType, BattleActorExport*, BattleActorExport*) override {
        return true;
    }
    bool IsMapFOWVisiable(const LogicVector3&) override { return true; }
    int GetSpawnPosZ() override { return -12345; }
    engine::Vec3 GetAnchorPos(BattleActorExport*, const std::string&,
                              const engine::Vec3&) override {
        return {7, 3, -5};
    }
    LogicVector3 GetAnchorLogicPos(BattleActorExport*, const std::string&) override {
        return {70000, 30000, -50000};
    }
    int GetActorAnimationAttackAnimIdx(BattleActorExport*) override { return 3; }

  private:
    // Shared by both kinds of flow, so the numbers handed out are 1, 2, 3 and so on, without a
    // repeat within one run.
    int m_Last = 0;
};

/// Records each hit: who, when and how much.
class HitLogRun : public BattleRun, public ActorDispayEventDispatcher {
  public:
    using Hit = std::array<int, 3>;

    // Plays the battle to its end, so the hits are complete as soon as the object exists. Hits
    // before Register() would not be in the list.
    explicit HitLogRun(const BattleCreateParams& record) : BattleRun(record, Shopping::Sensible) {
        BattleDisplayUtils::Register(this, this);
        while (Step()) {
        }
    }
    ~HitLogRun() override { BattleDisplayUtils::Register(nullptr, this); }
    void BeAttacked(BattleActorExport* actor, BattleActorExport*, int damage, int, bool,
                    SkillDmgType, int, int) override {
        // The order of the list counts as well: two runs are equal only if the same units lose the
        // same amounts at the same times in the same order.
        hits.push_back({GetBattle().GetBattleAccuTime(), actor->GetObjectID(), damage});
    }

    std::vector<Hit> hits;
};

/// The progress of a player who pays nothing, on that day.
std::string GrowthOnDay(int day) {
    // Looks up an entry such as "day 14". The result is dereferenced at once, so the day must be
    // one that the file has.
    return *ReadGrowth("tools/dayrun/free.txt", "day " + std::to_string(day));
}

/// Gives the unit enough health to survive a night.
void AddHealth(BattleActor& actor) {
    constexpr int kHealth = 1'000'000;
    // The maximum is raised first, so that the added health already fits below it.
    for (const ResAttrType attribute : {ResAttrType::EN_ATTR_MAX_HP, ResAttrType::EN_ATTR_HP})
        actor.GetActorAttrMgr()->AttrOpeAdd(attribute, kHealth, ATTRADDTYPE::ATTRADD_BASE);
}

/// A graph without the nodes that only draw, which have no successors.
std::string WithoutDrawingNodes(const std::string& text) {
    std::set<std::string> drawing;
// NODE_KINDS expands this once for each pair of kind and type. The kind becomes text, which is
// compared with the names of the XML elements below, so both must be spelled alike.
#define NOTE(kind, type) \
    if (SkillNodeType::type == SkillNodeType::NODE_GRAPHICS) drawing.insert(#kind);
    NODE_KINDS(NOTE)
#undef NOTE
    pugi::xml_document graph;
    graph.load_string(text.c_str());
    // The IDs of the nodes taken out, filled by the first pass and read by the second. The passes
    // can't be swapped.
    std::set<std::string> removed;
    const auto remove = [](pugi::xml_node parent, auto isRemoved) {
        for (pugi::xml_node child = parent.first_child(); child;) {
            // Fetched before the child may be removed, because a removed node no longer leads to
            // its siblings.
            const pugi::xml_node next = child.next_sibling();
            if (isRemoved(child)) parent.remove_child(child);
            child = next;
        }
    };
    remove(graph.child("flow").child("nodes"), [&](pugi::xml_node node) {
        // The insertion notes the ID as a side effect, and only for nodes that draw. Its result is
        // true for a new ID, so IDs are expected to be unique within a graph.
        return drawing.contains(node.name()) && removed.insert(node.attribute("ID").value()).second;
    });
    // A link that leads to a removed node goes with it. A link that starts at one would mean that
    // the node has a successor, and cutting it out would then change the flow, so that fails the
    // test.
    remove(graph.child("flow").child("links"), [&](pugi::xml_node link) {
        EXPECT_FALSE(removed.contains(link.child("src").attribute("node_id").value()));
        return removed.contains(link.child("dst").attribute("node_id").value());
    });
    std::ostringstream result;
    graph.save(result);
    return result.str();
}

// Each test gets a fixture of its own, and with it freshly loaded tables.
class StageTest : public testing::Test {
  protected:
    StageTest() { m_Tables.OnInit(); }

    // Plays one battle to its end. The outcome is returned by value, as the run is destroyed here.
    static BattleRun::Result Fight(const BattleCreateParams& record, Shopping shopping) {
        BattleRun run(record, shopping);
        while (run.Step()) {
        }
        return run.Outcome();
    }

    // Declared before the tables, so it exists before OnInit() loads them, and complaints about
    // rows can show up in a test that expects an empty log.
    const LogCapture m_Log;
    GameDataMgr m_Tables;
};

/// The balance of the first stage (docs/balance.md): a new player wins it without buying anything.
TEST_F(StageTest, FirstStageCanBeWonWithoutTheShop) {
    constexpr char kTooHard[] = "balance: the first stage is too hard for a new player";
    // What the rows promise: the number of monsters and the gold that they drop. Three monsters
    // that drop 5 each would add 3 and 15.
    int monsters = 0, dropped = 0;
    for (const auto* row : m_Tables.GetGameDataList<MonsterRefreshDescExport>()) {
        // Group 100 is taken to hold the monsters of stage 1. If the stage used another group, the
        // comparison of kills below would fail.
        if (row->iGroupID() != 100) continue;
        monsters += row->iMaxNumLimit();
        dropped += row->iMaxNumLimit() *
                   m_Tables.GetGameData<ResMobaMonsterDescExport>(row->iMonsterId())->iDropGold();
    }
    for (int seed = 1; seed <= 5; ++seed) {
        const auto run = Fight(*MakeStageRecord({.stage = 1, .seed = seed}), Shopping::Close);
        ASSERT_EQ(run.result, BattleRusult::JUSTICE_WIN) << kTooHard;
        EXPECT_GE(run.wallHealth, run.wallHealthMax / 2) << kTooHard;
        // A win requires that none is left over, so the kills must match the rows exactly and not
        // just reach some limit.
        EXPECT_EQ(run.kills, monsters);
        EXPECT_GT(run.gold, dropped) << "waves and interest add to it";
    }
    EXPECT_EQ(m_Log.Text(), "");
}

/// Checks when monsters that have too much health to die appear, are hit and reach the wall.
TEST_F(StageTest, FirstMonstersWalkStraightToTheWallOnSchedule) {
    // The edit has to come before the record and the run are made, so that the battle starts with
    // the changed rows.
    TestTables rows(TestTables::OfBattles);
    rows.Edit<MonsterRefreshDescExport>([](MonsterRefreshDescExport& row) {
        if (row.m_iID != 10001) return;
        // Equal start and end times leave no spread: all three monsters come at 2000 ms. A frame
        // lasts 0.1 s, so that is frame 20, and frame 19 must still be empty.
        row.m_iStartTime = row.m_iEndTime = 2000;
        row.m_iRefreshNum = row.m_iMinNumLimit = row.m_iMaxNumLimit = 3;
    });
    constexpr int kBoots = 1;  // damage that a new player's boots absorb
    const auto record = MakeStageRecord({.stage = 1});
    BattleRun run(*record, Shopping::Close);
    // Has to follow the construction of the run, which makes its battle the current one.
    const Battle& battle = *BattleCore::CurBattle();
    // Stops early if the battle ends, and does nothing if the frame has already been reached.
    const auto stepTo = [&](int frame) {
        while (run.Outcome().frame < frame && run.Step()) {
        }
    };
    stepTo(19);
    EXPECT_EQ(battle.GetTeam(BattleTeamType::RED)->GetMember(BattleActorType::DOGFACE).Count(), 0);
    stepTo(20);
    // Keeps the units in the order of their appearance, so that the checks below can name the
    // first one.
    std::vector<BattleActor*> crumbs;
    for (BattleActor* crumb :
         battle.GetTeam(BattleTeamType::RED)->GetMember(BattleActorType::DOGFACE))
        crumbs.push_back(crumb);
    ASSERT_EQ(crumbs.size(), 3u);
    std::vector<int> columns;
    EXPECT_EQ(crumbs[0]->GetSpawnTransform().position.z, 61700);
    EXPECT_EQ(crumbs[1]->GetSpawnTransform().position.z, 61710);
    for (BattleActor* crumb : crumbs) {
        columns.push_back(crumb->GetPosition().x);
        // Without this the shots would kill them before they reach the wall.
        AddHealth(*crumb);
    }
    EXPECT_NE(columns[0], columns[1]);

    // Compares with the health at the time of the call, so the calls must follow the order of
    // events: first the hit at frame 62, then the blow at 126. If the battle ends without a
    // change, the last frame is returned and the comparison fails.
    const auto frameOfHurt = [&](BattleActor& actor) {
        const int before = actor.GetActorAttrMgr()->GetHP();
        while (run.Step() && actor.GetActorAttrMgr()->GetHP() == before) {
        }
        return run.Outcome().frame;
    };
    ASSERT_EQ(frameOfHurt(*crumbs[0]), 62);  // shot at 6.0 s, once in range; hit 0.2 s later
    BattleActor& wall = *battle.GetTeam(BattleTeamType::BLUE)->GetBase();
    EXPECT_EQ(frameOfHurt(wall), 126);  // all strike at 12.5 s, and a blow lands a frame later
    // The loop stopped at the first change, so this also shows that all three blows landed in one
    // frame. The boots absorb their part of each blow: an attack of 10 would cost the wall 3 * (10
    // - 1) = 27.
    EXPECT_EQ(wall.GetActorAttrMgr()->GetHPMax() - wall.GetActorAttrMgr()->GetHP(),
              3 * (crumbs[0]->GetActorAttrMgr()->GetAttr(ResAttrType::EN_ATTR_ATK) - kBoots));
    for (size_t i = 0; i < crumbs.size(); ++i) EXPECT_EQ(crumbs[i]->GetPosition().x, columns[i]);
}

/// Players who never buy win the first stage only. The later ones also require upgrades between
/// battles, and after two weeks of these none is too hard. The number of wins depends on the rows
/// (docs/balance.md), so the limits leave room.
TEST_F(StageTest, WinRatesMatchTheBalancePlan) {
    constexpr int kRuns = 10, kMaxWinsWithoutUpgrades = 2, kMinWinsAfterTwoWeeks = 4;
    // Counts wins over the seeds 1 to 10. Each setting meets the same seeds, so differences come
    // from growth and shopping and not from other draws.
    const auto wins = [](int stage, const std::string& growth, Shopping shopping) {
        int count = 0;
        for (int seed = 1; seed <= kRuns; ++seed) {
            const auto record = MakeStageRecord({.stage = stage, .seed = seed, .growth = growth});
            count += Fight(*record, shopping).result == BattleRusult::JUSTICE_WIN;
        }
        return count;
    };
    // Stages 2 and 3 take 20 battles each and the other seven take 30, which makes 250 battles. A
    // higher kRuns therefore costs much time, and both limits would have to grow with it.
    for (int stage = 2; stage <= 10; ++stage) {
        SCOPED_TRACE("balance: wins in " + std::to_string(kRuns) + " battles of stage " +
                     std::to_string(stage));
        EXPECT_LE(wins(stage, "", Shopping::Close), kMaxWinsWithoutUpgrades)
            << "too easy without the shop";
        EXPECT_GE(wins(stage, GrowthOnDay(14), Shopping::Sensible), kMinWinsAfterTwoWeeks)
            << "too hard after two weeks";
        // Stages 2 and 3 are left out: a player who shops sensibly may win them without upgrades.
        if (stage > 3) {
            EXPECT_LE(wins(stage, "", Shopping::Sensible), kMaxWinsWithoutUpgrades)
                << "too easy without upgrades";
        }
    }
    EXPECT_EQ(m_Log.Text(), "");
}

/// More gold or lower prices are only of use in a later shop.
TEST_F(StageTest, LastShopOffersNoUpgradesForLaterShops) {
    // Offers are drawn by chance, so a single look could miss a forbidden one.
    constexpr int kDraws = 30;
    for (int stage = 1; stage <= 10; ++stage) {
        SCOPED_TRACE(stage);
        const auto record = MakeStageRecord({.stage = stage, .growth = GrowthOnDay(14)});
        BattleRun run(*record, Shopping::Sensible);
        const BattleSpawnMgr& spawns = *run.GetBattle().GetBattleSpawnMgr();
        const BattleTeam& team = *run.GetBattle().GetTeam(BattleTeamType::BLUE);
        // The wall must hold until the last shop, however the battle goes.
        AddHealth(*team.GetBase());
        // Stops one level before the last, where the shop opens for the final time. The assertion
        // below catches a battle that ended earlier, which would leave the draws without meaning.
        while (spawns.GetLevel() < spawns.GetMaxLevel() - 1 && run.Step()) {
        }
        ASSERT_EQ(spawns.GetLevel(), spawns.GetMaxLevel() - 1);
        auto& shop = *team.GetHero()->GetActorAuxSystem()->GetBattleActorUpgradeConfiguration();
        for (int draw = 0; draw < kDraws; ++draw) {
            shop.ShowLearnSkill(false);
            for (const SkillSlotParam& offer : shop.m_LevelUpSkillSlotParams) {
                // The buff is read from the first parameter of the first effect, so a forbidden
                // buff in a later effect would go unnoticed here.
                const int buff = offer.shopDescExport->GetItemEffects(0)->GetParam1();
                EXPECT_NE(buff, Ids::Buffs::LuckyGlass) << "balance: BattleShopDescDesc_Res";
                EXPECT_NE(buff, Ids::Buffs::GoodTrade) << "balance: BattleShopDescDesc_Res";
            }
        }
    }
}

// Plays the same record twice, first as usual and then with the odd display, and compares the
// state hash frame by frame. A hash that differs means that an answer of the display has leaked
// into the simulation.
TEST_F(StageTest, DisplayAnswersDoNotAffectTheSimulation) {
    for (const StageParams& stageParams :
         {StageParams{.stage = 1}, {.stage = 10, .growth = GrowthOnDay(14)}}) {
        std::vector<uint64_t> hashes;
        const auto record = MakeStageRecord(stageParams);
        {
            // The braces end this run before the second one is created.
            BattleRun run(*record, Shopping::Sensible);
            // The state before the first step is noted too, so n successful steps give n + 1
            // hashes.
            do hashes.push_back(run.Outcome().hash);
            while (run.Step());
        }
        OddDisplayRun rerun(*record);
        for (const uint64_t hash : hashes) {
            // Stops at the first frame that differs, which is the one closest to the cause. Later
            // frames would differ as a consequence.
            ASSERT_EQ(rerun.Outcome().hash, hash) << "frame " << rerun.Outcome().frame;
            rerun.Step();
        }
    }
}

// Plays each stage with the full skill graphs and then with graphs stripped of their drawing
// nodes. Equal hits show that no drawing node delays or alters the damage.
TEST_F(StageTest, VisualSkillNodesDoNotAffectHits) {
    const TemporaryFolder folder;
    const std::string graphs = "Assets/Res/data/Skill";
    // The stripped copies keep their relative path and name, so that they can take the place of
    // the originals.
    for (const std::string& name : engine::Files::List(engine::Files::DataFolder() + "/" + graphs))
        engine::Files::Write(folder / graphs + "/" + name,
                             WithoutDrawingNodes(*engine::TextAssets::Read(graphs + "/" + name)));
    for (int stage = 1; stage <= 10; ++stage) {
        SCOPED_TRACE(stage);
        const auto record = MakeStageRecord({.stage = stage, .growth = GrowthOnDay(stage)});
        std::vector<HitLogRun::Hit> hits[2];
        for (const bool isBare : {false, true}) {
            // Templates outlive a run. Without this the second run would reuse the full graphs
            // that the first one loaded.
            FlowTemplateMgr::Clean();
            engine::TextAssets::SetUpdates(isBare ? folder.Path() : "");
            hits[isBare] = HitLogRun(*record).hits;
        }
        // Two empty lists would be equal as well, so this makes sure that the comparison means
        // something.
        EXPECT_GT(hits[0].size(), 40U);
        EXPECT_EQ(hits[0], hits[1]);
    }
    // Both settings are static and would carry over to other tests. The folder is deleted only
    // when the test ends, after nothing refers to it any more.
    FlowTemplateMgr::Clean();
    engine::TextAssets::SetUpdates("");
    EXPECT_EQ(m_Log.Text(), "");
}

TEST_F(StageTest, RejectsUnknownStageAndInvalidGrowth) {
    EXPECT_EQ(MakeStageRecord({.stage = 999}), nullptr);
    // One text has a word in place of a number, one starts with an unknown word and one has a
    // number too many. The stage keeps its default here, so the growth alone must cause the null.
    for (const char* growth : {"gear 8001 many", "shoes 8201", "level 1 2"})
        EXPECT_EQ(MakeStageRecord({.growth = growth}), nullptr);
}

}  // namespace
