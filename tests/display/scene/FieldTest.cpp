/*
 * Tests bodies, dropped items, souls, the limit on drawn units, system sounds and battle reports.
 * Battle positions are whole numbers of which 10000 make one unit in the scene, so {20000, 0,
 * 10000} appears at (2, 0, 1). FieldTest puts templates into the asset cache before a manager
 * allocates displays from them. ReportTest registers its own dispatcher in place of the display's
 * and compares the report IDs it collects.
 */
#include <gmock/gmock.h>

#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleSpawnExport.h"
#include "display/ShownBattle.h"
#include "display/lod/LODMgr.h"
#include "display/scene/BattleDisplayLOD.h"
#include "display/scene/BattleDropItemDisplay.h"
#include "display/scene/BattleReportHelper.h"
#include "display/scene/BattleSceneAudio.h"
#include "display/scene/BattleSoulItemDisplay.h"
#include "display/scene/DeadBodyDisplay.h"
#include "engine/drawing/SpriteRenderer.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/CombatConstants.h"
#include "tables/lobby/LevelOfDetail.h"

namespace {

using engine::Object;
using engine::Vec3;
using testing::ElementsAre, testing::IsEmpty;

/// Tests objects on the battlefield that are not units.
class FieldTest : public testing::Test {
  protected:
    /// Creates a template with a renderer under the given path.
    void AddTemplate(const std::string& path) {
        Object* root = Object::CreateTemplate("thing");
        Object::Create("e_top", root)->Add<engine::SpriteRenderer>();
        shown.assets.AddCacheObjectDic(path, std::make_shared<engine::Template>(root));
    }
    ShownBattle shown;
};

TEST_F(FieldTest, DeadBodiesAreAddedAndRemovedById) {
    AddTemplate("body");
    BattleDeadBodyDisplayMgr bodies;
    // A path without a template gives null, not an empty object.
    EXPECT_FALSE(bodies.AllocItemDisplay("nothing", 1, {}));
    const DeadBodyDisplay* first = bodies.AllocItemDisplay("body", 7, {20000, 0, 10000});
    ASSERT_TRUE(first);
    EXPECT_EQ(first->Owner()->Position(), Vec3(2, 0, 1));
    bodies.OnUpdate();
    bodies.UnitItemDisplay(7);
    // The ID is already gone at the second call, which must do nothing.
    bodies.UnitItemDisplay(7);
    EXPECT_FALSE(bodies.GetBattleDeadBodyDisplay(7));
    EXPECT_FALSE(first->Owner()->IsActive());
    // A removed body is switched off but kept, so the pointer stays valid and the next body with
    // the same path gets the same object.
    EXPECT_EQ(bodies.AllocItemDisplay("body", 8, {}), first) << "it is used again";
}

TEST_F(FieldTest, DroppedItemsFlyToTheCollectorOrStayWhereTheyLand) {
    AddTemplate("coin");
    BattleDropItemDisplayMgr items;
    BattleActor* crumb = shown.PutShown({150000, 0, 0});
    BattleDropItemDisplay* taken = items.AllocItemDisplay("coin", 1, 0, {0, 0, 0});
    BattleDropItemDisplay* thrown = items.AllocItemDisplay("coin", 2, 0, {0, 0, 0});
    items.OnPlayEffect(1, BattleActorExport::Of(crumb));
    thrown->OnPlayEffect(Vec3(0, 0, 15));
    items.OnUpdate(0.25f);
    // The collector stands at x = 15, so the item is half way after 0.25 seconds. The next 0.3
    // seconds take it past the end of its flight, and it is removed, while the thrown item stays
    // where it landed.
    EXPECT_NEAR(taken->Owner()->Position().x, 7.5f, 0.1f);
    items.OnUpdate(0.3f);
    EXPECT_FALSE(items.GetBattleDropItemDisplay(1));
    ASSERT_TRUE(items.GetBattleDropItemDisplay(2));
    EXPECT_EQ(thrown->Owner()->Position(), Vec3(0, 0, 15));
}

TEST_F(FieldTest, SoulsOfOneTypeShareAnObjectThatFollowsTheUnit) {
    // Souls are allocated by type and not by path, so the template has to lie under the path that
    // the manager itself looks up.
    AddTemplate("prefab_new/Character/item/touzi_pre");
    BattleSoulItemDisplayMgr souls;
    BattleActor* crumb = shown.PutShown({0, 0, 0});
    const auto kind = static_cast<SoulCharacterType>(2);
    const auto* soul = souls.AllocItemDisplay(kind, 1, {}, BattleActorExport::Of(crumb));
    // The second soul differs only in its number, so it gets the object of the first.
    EXPECT_EQ(souls.AllocItemDisplay(kind, 2, {}, BattleActorExport::Of(crumb)), soul);
    shown.Of(crumb)->Owner()->SetPosition({3, 0, 0});
    souls.OnUpdate();
    EXPECT_NEAR(soul->Owner()->Position().x, 3, 0.5f);
    // Removal goes by type as well: one call switches the shared object off although two souls
    // were allocated.
    souls.UnitItemDisplay(kind);
    EXPECT_FALSE(soul->Owner()->IsActive());
}

/// Only the enemy units nearest to the camera are drawn, as many as the settings allow.
TEST_F(FieldTest, OnlyTheNearestUnitsWithinTheLimitAreDrawn) {
    // Each of the three levels gets the same limit of 2, so the result does not depend on the
    // level the settings choose.
    std::vector<ResLODSetDescExport> limits(3);
    for (size_t level = 0; level < limits.size(); ++level) {
        limits[level].m_iID = static_cast<int>(level);
        limits[level].m_chMaxCnt = 2;
    }
    shown.rows.Write<ResLODSetDescExport>(limits);
    GameDataMgr tables;
    // The tables have to be loaded before the detail manager is set up, as its limits come from
    // their rows.
    tables.OnInit();
    LODMgr detail;
    detail.OnCreate();
    detail.OnInit();
    std::string error;
    engine::Copy(engine::Assets::LoadNow<engine::Template>(
                     "Assets/Res/UI/Prefab/Battle_Camera_Blue_Rts_1v1.prefab", &error)
                     ->Root());
    BattleDisplayLOD lod;
    lod.OnUpdate();  // stores the position of the camera
    std::vector<const ActorDisplay*> units;
    // The distances are out of order, so drawing the first or the last two units added would not
    // pass.
    for (const int x : {9, 1, 7, 3, 5}) {
        BattleActor* crumb = shown.PutShown({x * 10000, 0, 0});
        units.push_back(shown.Of(crumb));
        lod.OnActorVisiableChanged(BattleActorExport::Of(crumb), true);
    }
    lod.OnUpdate();
    std::vector<bool> culled;
    for (const ActorDisplay* unit : units) culled.push_back(unit->IsLodVisableCull());
    // The units at x = 1 and x = 3 use up the limit of 2, so those at 9, 7 and 5 are culled. The
    // results stand in the order in which the units were added.
    EXPECT_THAT(culled, ElementsAre(true, false, true, false, true));
}

TEST(BattleSceneAudioTest, SystemAudioEventsHaveACooldown) {
    using enum SystemAudioEvent;
    BattleSceneAudio audio;
    EXPECT_TRUE(audio.OnSystemAudioEvent(SYSTEMAUDIOEVENT_SELF_ACTOR_ATTACKED, 0));
    // The refused call does not start the wait anew: 30000 is allowed although 29999 was just
    // refused.
    EXPECT_FALSE(audio.OnSystemAudioEvent(SYSTEMAUDIOEVENT_SELF_ACTOR_ATTACKED, 29999));
    EXPECT_TRUE(audio.OnSystemAudioEvent(SYSTEMAUDIOEVENT_SELF_ACTOR_ATTACKED, 30000));
    // Events have separate cooldowns: this one is allowed 100 after the other. Its own wait is
    // 2000, so 32099 is too early and 32100 is not.
    EXPECT_TRUE(audio.OnSystemAudioEvent(SYSTEMAUDIOEVENT_GOLD_NOT_ENOUGH, 30100));
    EXPECT_FALSE(audio.OnSystemAudioEvent(SYSTEMAUDIOEVENT_GOLD_NOT_ENOUGH, 32099));
    EXPECT_TRUE(audio.OnSystemAudioEvent(SYSTEMAUDIOEVENT_GOLD_NOT_ENOUGH, 32100));
    // The end marker of the enum is not an event and is refused at any time.
    EXPECT_FALSE(audio.OnSystemAudioEvent(SYSTEMAUDIOEVENT_MAX, 99999));
}

/// Records the reports of a local battle.
class ReportTest : public testing::Test {
  protected:
    // Keeps only the IDs, in order of arrival; the team and the other arguments are dropped.
    struct Reports : BattleDispayEventDispatcher {
        std::vector<int> ids;
        void OnLocalBattleReportEvent(BattleTeamType, int reportID, int,
                                      CSBattleEventType) override {
            ids.push_back(reportID);
        }
    };
    ReportTest() {
        BattleDisplayUtils::Register(&shown.units, &reports);
        BattleCore::SetControlBattleTeam(1, BattleTeamType::BLUE, LegionType::LEGION_JUSTICE, false,
                                         false);
    }
    ~ReportTest() override {
        BattleCore::SetControlBattleTeam(0, {}, {}, false, false);
        // Puts the usual display back while the recorder still exists, since members are destroyed
        // only after this body has run.
        BattleDisplayUtils::Register(&shown.units, &shown.display);
        // The helper keeps its settings in static state, so a threshold read by one test would
        // otherwise reach the next.
        BattleReportHelper::Reset();
    }

    ShownBattle shown;
    Reports reports;
};

TEST_F(ReportTest, PartyKillIsReportedAfterTheKill) {
    BattleActorExport* killer = BattleActorExport::Of(shown.PutShown({0, 0, 0}));
    BattleActorExport* victim =
        BattleActorExport::Of(shown.Put(BattleTeamType::BLUE, ShownBattle::kCrumb, {0, 0, 9000}));
    BattleReportHelper::OnKillHero(killer, victim, true);
    const int killerTeam = static_cast<int>(BattleTeamType::RED);
    const int victimTeam = static_cast<int>(BattleTeamType::BLUE) * 10;
    // The last digit of an ID is the killer's team, the tens are the victim's team and the rest is
    // the kind of report. With teams numbered 1 and 2, a kill would read 50021. The party kill
    // that follows names only the killer's team.
    EXPECT_THAT(reports.ids, ElementsAre(killerTeam + victimTeam + 50000, killerTeam + 110000));
    reports.ids.clear();
    BattleReportHelper::OnGoldMineFinished(killer);
    EXPECT_THAT(reports.ids, IsEmpty()) << "it is not a mine";
}

/// The table has the time between two kills here, not a share of health.
TEST_F(ReportTest, KillByAHealthyHeroIsNotAStrikeBack) {
    BattleActorExport* killer =
        BattleActorExport::Of(shown.Put(BattleTeamType::BLUE, ShownBattle::kCrumb, {0, 0, 9000}));
    BattleReportHelper::OnKillHero(killer, BattleActorExport::Of(shown.PutShown({})), false);
    const int killerTeam = static_cast<int>(BattleTeamType::BLUE);
    const int victimTeam = static_cast<int>(BattleTeamType::RED) * 10;
    // There is one report, as the last argument of OnKillHero is false and so no party kill
    // follows.
    EXPECT_THAT(reports.ids, ElementsAre(killerTeam + victimTeam + 50000));
}

TEST_F(ReportTest, KillAtLowHealthIsReportedAsStrikeBack) {
    const auto* row = BattleRowOf<ResBattleSettingDescExport>(
        static_cast<int>(BattleCongfigType::BATTLECONFIGTYPE_KILLHEROEVENTPARAM));
    const_cast<ResBattleSettingDescExport*>(row)->m_Param[0] = 30;  // per cent
    // The helper works with the values from its last reading, so the row has to be changed before
    // this call.
    BattleReportHelper::ReadBattleConfigSetting();
    BattleActor* crumb = shown.Put(BattleTeamType::BLUE, ShownBattle::kCrumb, {0, 0, 9000});
    BattleActorExport* killer = BattleActorExport::Of(crumb);
    BattleActorExport* victim = BattleActorExport::Of(shown.PutShown({}));
    const int maxHealth = killer->GetHPMax();
    std::vector<int> kinds;
    // The threshold is 30 per cent, so one kill happens well above it and one below.
    for (const int percent : {100, 20}) {
        BattleScene::AttrsOf(*crumb).AttrOpeSet(ResAttrType::EN_ATTR_HP, maxHealth * percent / 100,
                                                ATTRADDTYPE::ATTRADD_BASE);
        reports.ids.clear();
        BattleReportHelper::OnKillHero(killer, victim, false);
        // The division drops both team digits and leaves the kind, as in 50021 / 10000 = 5. If no
        // report came, at() throws and the test fails instead of reading past the end.
        kinds.push_back(reports.ids.at(0) / 10000);
    }
    EXPECT_THAT(kinds, ElementsAre(static_cast<int>(ReportSubType::HERO_KILL),
                                   static_cast<int>(ReportSubType::STRIKE_BACK)));
}

}  // namespace
