/*
 * Plays battles in a running client and compares what is on the screen with what happens in the
 * battle. The fixture edits the tables, starts the client and waits at the login screen; a test
 * then enters a battle with one chosen skill, and tests that loop over skills leave it before
 * entering the next. Effects are found by the names of active objects, and told apart from frame
 * to frame by their addresses, so a new effect is one whose address was not there in the last
 * frame. Most tests also count what they saw, so that an empty battle cannot pass.
 */
#include <algorithm>
#include <map>
#include <set>

#include "TestTables.h"
#include "app/RunningClient.h"
#include "battle/BattleScene.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/BuffParams.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/lod/LODMgr.h"
#include "display/scene/GameSpeedManager.h"
#include "engine/device/Audio.h"
#include "engine/objects/Scenes.h"
#include "session/BattleDebug.h"
#include "session/GameSceneCtrl.h"
#include "tables/Ids.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/Skills.h"
#include "tables/lobby/LevelOfDetail.h"

namespace {

using engine::Vec3;
using Ids::Skills;

// Leaves out the height, since an effect may hang above the ground point that it belongs to.
float GroundDistance(Vec3 a, Vec3 b) {
    return Vec3(a.x - b.x, 0, a.z - b.z).Length();
}

/// Tests each skill of the keeper on its own, in the first stage.
class SkillLooksTest : public RunningClient {
  protected:
    SkillLooksTest() {
        TestTables tables(TestTables::OfBattles, content);
        // The tables are edited before StartClient, so that the client starts with the changed
        // rows.
        tables.Edit<MonsterBaseAttrDescExport>([](auto& unit) {
            unit.m_iAtkSpeed = 10000;
            if (unit.m_iResID == Ids::Units::Crumb) unit.m_iMaxHP = 1000;
        });
        tables.Edit<ResSkillDescExport>([](auto& skill) {
            const int group = skill.m_iGroupID;
            // The group is compared, so the change reaches all rows of the skill.
            // SmallLampsDoNotOverlap counts on these 8000 ms.
            if (group == Skills::LampCall) skill.m_iEnergyCd = 8000;
            if (group == Skills::FrostLob || group == Skills::TarPool) skill.m_iCooldownCD = 6000;
        });
        StartClient();
        EXPECT_TRUE(WaitUntil(IsAtLogin)) << Log();
    }
    static void EnterWith(int skillGroup) {
        auto* debug = engine::Object::Create("debug")->Add<BattleDebug>();
        // A skill id is the group followed by two digits: group 11011 gives 1101101.
        debug->initSkillId = skillGroup * 100 + 1;
        debug->EnterBattle();
        // The battle can exist while its scene is still loading, so both are awaited.
        EXPECT_TRUE(WaitUntil([] {
            return BattleCore::CurBattle() && !GameSceneCtrl::Instance()->IsLoadingScene();
        }));
    }
    /// Ends at the login screen, as there is no lobby without a login.
    static void Leave() {
        GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
        EXPECT_TRUE(WaitUntil(IsAtLogin));
    }
    // Places a red Crumb on the ground at x and z, in battle units of 10000 to the metre, facing
    // towards negative z.
    static BattleActor* Put(int x, int z) {
        Battle* battle = BattleCore::CurBattle();
        return BattleSpawnUtils::CreateBattleActor(
            battle, Ids::Units::Crumb, {x, 0, z}, {0, 0, -10000}, BattleTeamType::RED,
            battle->GetTeam(BattleTeamType::BLUE)->GetHero(), false, nullptr);
    }
    /// Spreads Crumbs over an area that is 6 m wide and `depth` battle units deep.
    static void PutCrowd(int count, int depth) {
        // The remainders scatter the units without random numbers, so each run has the same crowd.
        // With a depth of 60000, unit 8 gets x = -30000 + 63352 % 60000 = -26648 and z = -20000 +
        // 120104 % 60000 = -19896.
        for (int i = 0; i < count; ++i) Put(-30000 + i * 7919 % 60000, -20000 + i * 15013 % depth);
    }
    static void RenderFrame() {
        // Set again before each step, so that a speed chosen by the game does not last. Thirty
        // calls are then one second of battle.
        GameSpeedManager::Instance().SetSpeed(GameSpeedCtlType::BattleMain, 1);
        engine::Loop::Step(1 / 30.f);
    }

    /// Visible effects or units, with the position of their image: the first child.
    using Positions = std::map<const engine::Object*, Vec3>;
    // Walks down from the roots of the loaded scenes and the start-up scene. An inactive object
    // hides everything below it, so its children are skipped. Objects with this name must have a
    // child, whose position is the one recorded. An object reached twice is still one entry, as
    // the map is keyed by address.
    static Positions FindVisible(std::string_view name) {
        Positions positions;
        const auto look = [&](auto& self, const engine::Object* object) -> void {
            if (!object->IsActive()) return;
            if (object->Name() == name) positions[object] = object->Child(0)->Position();
            for (const engine::Object* child : object->Children()) self(self, child);
        };
        for (const engine::Scene* scene : engine::Scenes::Loaded())
            for (const engine::Object* root : scene->Roots()) look(look, root);
        for (const engine::Object* root : engine::Scenes::StartUpScene()->Roots()) look(look, root);
        return positions;
    }
    static float Nearest(const Positions& positions, Vec3 to) {
        // Also the result if there are no positions. It is far above the limits used here, so a
        // burst without any shot fails the check.
        float nearest = 99;
        for (const auto& [effect, position] : positions)
            nearest = std::min(nearest, GroundDistance(position, to));
        return nearest;
    }

    // Health of the living red units. A unit that dies drops out of the map, so callers that
    // compare two frames do not see the blow that killed it.
    static std::map<BattleActor*, int> Healths() {
        std::map<BattleActor*, int> healths;
        for (BattleActor* actor :
             BattleCore::CurBattle()->GetTeam(BattleTeamType::RED)->GetActorList())
            if (BattleScene::IsAlive(*actor)) healths[actor] = BattleScene::AttrsOf(*actor).GetHP();
        return healths;
    }

    /// Returns the effects, and the sound, that did not appear within `seconds`.
    static std::set<std::string> MissingEffects(std::set<std::string> missing,
                                                const std::string& sound, float seconds) {
        // Effects and sound share one set, and the wait ends as soon as it is empty. Being seen in
        // a single frame is enough for a name to be removed.
        missing.insert(sound);
        for (float time = 0; time < seconds && !missing.empty(); time += 1 / 30.f) {
            // Some skills cost the energy that Sparks generate.
            BattleActor* keeper = BattleCore::CurBattle()->GetTeam(BattleTeamType::BLUE)->GetHero();
            BattleScene::BlackboardOf(*keeper).AddSkillEnergy(1);
            engine::Loop::Step(1 / 30.f);
            std::erase_if(missing, [](const std::string& name) {
                return engine::Object::FindActive(name) != nullptr;
            });
            for (const std::string& path : engine::Audio::Playing()) missing.erase(path);
        }
        return missing;
    }
};

TEST_F(SkillLooksTest, EachSkillShowsItsOwnEffectsAndSound) {
    const struct {
        // An empty set of effects means that the sound alone is checked.
        int group;
        std::set<std::string> effects;
        const char* sound;
    } skills[] = {
        {11011, {"lamp_flash", "spark_shot", "spark_hit"}, "spark"},
        {12011, {"lamp_flash", "ember_flame", "ember_hit"}, "ember_fan"},
        {12012, {"lamp_flash", "arc_bolt", "arc_hit"}, "arc"},
        {13011, {"lamp_flash", "beam_ray", "beam_hit"}, "beam"},
        {13012, {"lamp_flash", "frost_ball", "frost_burst"}, "frost_lob"},
        {14011, {"undertow"}, "undertow"},
        {15011, {"rush_rope", "rush_hit"}, "hook_rush"},
        {16011, {"sweep"}, "sweep"},
        {16012, {"tar"}, "tar_pool"},
        {17011, {"lamp_set", "glint_shot"}, "small_lamp"},
        {18011, {}, "ward"},
        {18012, {"mend"}, "mend"},
    };
    for (const auto& [group, effects, sound] : skills) {
        EnterWith(group);
        // The result is compared with an empty set so that a failure prints the names that did not
        // appear.
        EXPECT_EQ(MissingEffects(effects, std::string("event:/Battle/") + sound, 20),
                  std::set<std::string>())
            << group;
        Leave();
    }
}

/// The burst must appear where and when the shot arrives. Flames advance by one metre in each
/// battle frame, and must touch the units that they burn.
TEST_F(SkillLooksTest, HitEffectsAppearWhereShotsArrive) {
    const struct {
        int group;
        const char *shot, *burst;
        // Greatest distance in metres between a new burst and the nearest shot. It is wider for
        // flames because they move in steps of a metre.
        float within;
    } skills[] = {{Skills::Spark, "spark_shot", "spark_hit", 0.4f},
                  {Skills::EmberFan, "ember_flame", "ember_hit", 0.8f},
                  {Skills::FrostLob, "frost_ball", "frost_burst", 0.4f},
                  {Skills::LampCall, "glint_shot", "spark_hit", 0.4f}};
    for (const auto& [group, shot, burst, within] : skills) {
        EnterWith(group);
        PutCrowd(12, 60000);
        int strikes = 0;
        Positions lastShots, lastBursts;
        // Ten seconds of battle.
        for (int frame = 0; frame < 300; ++frame) {
            RenderFrame();
            const Positions shots = FindVisible(shot), bursts = FindVisible(burst);
            for (const auto& [effect, position] : bursts) {
                // A burst stays visible for several frames, but is judged only in its first, while
                // the shot is still near.
                if (lastBursts.contains(effect)) continue;
                ++strikes;
                // The shot may already be gone in the frame that shows its burst, so its place in
                // the frame before counts as well.
                EXPECT_LT(std::min(Nearest(shots, position), Nearest(lastShots, position)), within)
                    << burst << " in frame " << frame;
            }
            lastShots = shots;
            lastBursts = bursts;
        }
        // Without strikes the loop above would have checked nothing.
        EXPECT_GT(strikes, 1) << burst;
        Leave();
    }
}

/// Damaged units must be inside the area, and units inside must be damaged, except that a sweep
/// hits six at most. The template has a radius of 1 m.
TEST_F(SkillLooksTest, AreaEffectsMatchTheirDamageRadius) {
    constexpr float kUnit = 0.5f;  // radius of a unit, and its movement per frame
    const struct {
        int group;
        const char* name;
        // Whether units inside the area that stay unhurt count as an error.
        bool hurtsAll;
    } skills[] = {{Skills::FrostLob, "frost_burst", true},
                  {Skills::TarPool, "tar", true},
                  {Skills::Sweep, "sweep", false}};
    for (const auto& [group, name, hurtsAll] : skills) {
        EnterWith(group);
        PutCrowd(25, 60000);
        int hurt = 0, spared = 0;
        std::map<BattleActor*, int> last;
        for (int frame = 0; frame < 240; ++frame) {
            RenderFrame();
            // `before` gets the healths of the last frame and `last` those of this one. In the
            // first frame `before` is empty, so no unit is judged.
            const auto before = std::exchange(last, Healths());
            const engine::Object* area = engine::Object::FindActive(name);
            std::vector<float> inside, outside;  // damaged and other units: metres beyond the edge
            for (const auto& [actor, health] : last) {
                const ActorDisplay* display =
                    ActorDisplayMgr::GetActorDisplay(BattleActorExport::Of(actor));
                // Newcomers have no earlier health to compare, and at() below would throw for
                // them.
                if (!area || !display || !before.contains(actor)) continue;
                (health < before.at(actor) ? inside : outside)
                    .push_back(GroundDistance(display->GetPosition(), area->Position()) -
                               area->LocalScale().x);
            }
            // The area is visible in frames without damage too, and those say nothing about its
            // edge. This also keeps max_element from being used on an empty list.
            if (inside.empty()) continue;
            hurt += static_cast<int>(inside.size());
            // The scale equals the radius in metres. With a scale of 2, a damaged unit at 2.3 m is
            // 0.3 beyond the edge and passes, while one at 2.6 m fails.
            EXPECT_LT(*std::ranges::max_element(inside), kUnit) << name << " " << frame;
            if (!hurtsAll || outside.empty()) continue;
            spared += static_cast<int>(outside.size());
            // The same margin inwards: with a scale of 2, an unhurt unit at 1.6 m gives -0.4 and
            // passes, while one at 1.4 m gives -0.6 and should have been hurt.
            EXPECT_GT(*std::ranges::min_element(outside), -kUnit) << name << " " << frame;
        }
        EXPECT_GT(hurt, 1) << name;
        // For the sweep, `spared` stays 0 because of the continue above. For the other two it must
        // have grown, or the check of unhurt units never ran.
        EXPECT_EQ(spared > 0, hurtsAll) << name;
        Leave();
    }
}

/// A lamp is ready every eight seconds and lasts ten.
TEST_F(SkillLooksTest, SmallLampsDoNotOverlap) {
    EnterWith(Skills::LampCall);
    size_t maxCount = 0;
    // Thirty seconds, enough for three lamps at eight seconds each. As a lamp lasts ten, two stand
    // together for about two seconds, which is when they could overlap.
    for (int frame = 0; frame < 900; ++frame) {
        RenderFrame();
        const Positions lamps = FindVisible("SmallLamp");
        maxCount = std::max(maxCount, lamps.size());
        for (const auto& [lamp, position] : lamps)
            for (const auto& [other, otherPosition] : lamps)
                EXPECT_TRUE(lamp == other || GroundDistance(position, otherPosition) > 0.7f)
                    << frame;
    }
    // If there were never two lamps at once, no distance would have been compared.
    EXPECT_GT(maxCount, 1u);
}

/// Lamps are placed in the direction that the keeper faces.
TEST_F(SkillLooksTest, KeeperFacesForwardAgainAfterHookRush) {
    EnterWith(Skills::HookRush);
    const BattleActor& keeper = *BattleCore::CurBattle()->GetTeam(BattleTeamType::BLUE)->GetHero();
    // Copies from before the rush, to compare with the live values that the lambdas below read
    // again at each call.
    const LogicVector3 position = BattleScene::PositionOf(keeper),
                       forward = BattleScene::DirectionOf(keeper);
    // The target is added after the position is noted, so the keeper has not moved yet.
    Put(-20000, -31000);
    // The departure must be awaited first: the wait for the return would otherwise succeed at
    // once, with the keeper still in its place.
    EXPECT_TRUE(WaitUntil([&] { return BattleScene::PositionOf(keeper) != position; }));
    EXPECT_NE(BattleScene::DirectionOf(keeper), forward);
    EXPECT_TRUE(WaitUntil([&] { return BattleScene::PositionOf(keeper) == position; }));
    EXPECT_EQ(BattleScene::DirectionOf(keeper), forward);
}

TEST_F(SkillLooksTest, ReusedUnitDisplayHasNoBurnEffect) {
    EnterWith(Skills::Ward);
    BattleActor* crumb = Put(0, 10000);
    BuffInParam burn;
    burn.normalBuffId = Ids::Buffs::Singed;
    burn.giver = BattleCore::CurBattle()->GetTeam(BattleTeamType::BLUE)->GetHero();
    BattleScene::BuffsOf(*crumb).AttachBuff(burn);
    const auto burns = [] { return !FindVisible("singed").empty(); };
    // The burn must have been visible once, or its absence at the end would prove nothing.
    EXPECT_TRUE(WaitUntil(burns));
    const auto displayOf = [](const BattleActor* actor) {
        return ActorDisplayMgr::GetActorDisplay(BattleActorExport::Of(actor));
    };
    // Kept to be compared by address with the displays of later units, and not used otherwise.
    const ActorDisplay* fallen = displayOf(crumb);
    BattleScene::Kill(*crumb);
    bool isReused = false;
    // Units are added one at a time, five frames apart, until one gets the display of the dead
    // unit. After thirty tries the test gives up and fails below.
    for (int i = 0; i < 30 && !isReused; ++i) {
        for (int frame = 0; frame < 5; ++frame) RenderFrame();
        isReused = displayOf(Put(0, 10000)) == fallen;
    }
    EXPECT_TRUE(isReused);
    RenderFrame();
    EXPECT_FALSE(burns());
}

/// The effects of thirty attackers must not use up the limit for the keeper's own.
TEST_F(SkillLooksTest, EverySparkHitIsShownAtLowDetail) {
    EnterWith(Skills::Spark);
    LODMgr::Ins()->SetLOD(LODType::LODTYPE_LOW);
    // A depth of 1000 is a tenth of a metre, so the crowd stands in a row and arrives together.
    PutCrowd(30, 1000);
    // One second that is not counted, in which the fight can begin.
    for (int frame = 0; frame < 30; ++frame) RenderFrame();
    int shots = 0, bursts = 0, blows = 0;
    Positions last[3];
    for (int frame = 0; frame < 120; ++frame) {
        RenderFrame();
        // The counters are held by reference, so the loop below adds to the three variables above.
        const std::pair<const char*, int&> kinds[] = {
            {"spark_shot", shots}, {"spark_hit", bursts}, {"grind", blows}};
        for (int i = 0; i < 3; ++i) {
            const Positions now = FindVisible(kinds[i].first);
            // Counts effects that were not visible in the last frame. In the first round `last` is
            // empty, so those already on the screen count as new.
            for (const auto& [effect, position] : now) kinds[i].second += !last[i].contains(effect);
            last[i] = now;
        }
    }
    EXPECT_GE(shots, 4);
    // The numbers may differ by one, as a shot can be in the air when the counting starts or ends.
    EXPECT_NEAR(bursts, shots, 1);
    EXPECT_GT(blows, 30);
    // Takes the detail level from the settings again, so that the low one does not stay for the
    // tests that follow.
    LODMgr::Ins()->SyncAppSettings();
}

TEST_F(SkillLooksTest, WallCollapsesBeforeTheResultScreenOpens) {
    EnterWith(11011);
    BattleScene::Kill(*BattleCore::CurBattle()->GetTeam(BattleTeamType::BLUE)->GetBase());
    int frames = 0;
    EXPECT_TRUE(WaitUntil([&] {
        // The condition also counts: it adds one each time it is evaluated with the falling wall
        // visible and the result screen not yet open.
        frames += !IsShown("UIBattleResult") && engine::Object::FindActive("wall_falls");
        return IsShown("UIBattleResult");
    }));
    // A wall that appears for a moment, or together with the screen, gives too small a count.
    EXPECT_GT(frames, 10);
}

}  // namespace
