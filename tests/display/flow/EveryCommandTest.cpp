/*
 * Sends each kind of display command to RuntimeFlowDisplayMgr and checks that its effects stay
 * finite and are given back when it is stopped. The fixture registers one effect template,
 * carrying a PositionChecker and a line, under the path that WithPaths puts into the arguments.
 * ForEach runs a test body once for each argument type: the body sends a command, lets frames
 * pass, and stops the command by the id it got. The checker reports through static counters,
 * because the tests never hold the effect instances themselves. Two further tests measure a
 * bullet's direction and flight times.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <tuple>

#include "battle/skills/display/DisplayCommands.h"
#include "display/ShownBattle.h"
#include "display/effects/EffectMgr.h"
#include "display/effects/EffectPlayer.h"
#include "display/flow/DisplayNodePools.h"
#include "display/flow/RTFlowDisplayNode.h"
#include "display/flow/RuntimeFlowDisplayMgr.h"
#include "engine/drawing/LineRenderer.h"
#include "session/AppSettings.h"

namespace {

using engine::Object;
using engine::Vec3;

const std::string kEffect = "test/effect.prefab";

using AllArgs =
    std::tuple<ActorAnimationArgs, ShakeCameraArgs, EffectOnActorArgs, EffectOnPosArgs,
               ActorAudioArgs, PosAudioArgs, FlyEffectArgs, RetraceFlyEffectArgs, BulletArgs,
               EffectChainOnActorArgs, UIProgressBarArgs, FlyToActorEffectArgs,
               EffectFromPosFlyTargetArgs, EffectFromTargetFlyPosArgs, EffectChainFlyPosArgs,
               SpeedMoveDisplayArgs, SkillRangeEffectArgs, RectRayEffectArgs, ExorcismEffectArgs,
               ReboundBulletArgs, MoveCameraArgs, CurveFlyArgs, MultiSegmentFlyArgs,
               MultiSegmentLaserArgs, BeatBackAutoMoveDisplayArgs, EffectArrowMarkPosArgs,
               ModelFlyPhaseArgs, WolfRiderHookFlyEffectArgs, RandomCurveBulletArgs,
               EffectOnScreenArgs, EffectChainOnActorToPosArgs, LightOnActorArgs, ScoutEventArgs,
               EffectCyclotronArgs, LightingBoltArgs, RockShieldArgs>;
// A command that has no argument type in the list above stops the build here, so it cannot be left
// out of the tests by accident.
static_assert(std::tuple_size_v<AllArgs> == DisplayNodePools::kCommands);

/// Detects effects whose position or scale is not finite, as after a division by zero.
class PositionChecker : public engine::Component {
  public:
    void LateFrame() override {
        const Vec3 pos = Owner()->Position(), scale = Owner()->LocalScale();
        ++checkedCount;
        // The squared length is a sum over the components, so one NaN or infinite component makes
        // it non-finite. The bool adds 0 or 1: an effect counts once per frame even if both its
        // position and its scale are bad.
        invalidCount +=
            !std::isfinite(pos.SquaredLength()) || !std::isfinite(scale.SquaredLength());
        if (endsItself) engine::Destroy(Owner());
    }
    // Shared by all instances, and not reset by the fixture: a test that sets it must clear it
    // again.
    static inline bool endsItself = false;
    static inline int checkedCount = 0, invalidCount = 0;
};

/// Runs all commands, each with an effect that can display it.
class EveryCommandTest : public testing::Test {
  protected:
    EveryCommandTest() {
        AppSettings::gameQuality = GameQualitySettings::HIGHT_QUALITY;
        Object* root = Object::CreateTemplate("effect");
        root->Add<EffectPlayer>();
        root->Add<PositionChecker>();
        Object::Create("line", Object::Create("lines", root))->Add<engine::LineRenderer>();
        // Commands look up their effect by path, so this key must be the one that WithPaths fills
        // in.
        shown.assets.AddCacheObjectDic(kEffect, std::make_shared<engine::Template>(root));
        Object::Create("battle")->Add<EffectMgr>();
        commands.OnInit();
        // The counters are static and would otherwise carry over from the test before.
        PositionChecker::checkedCount = PositionChecker::invalidCount = 0;
    }
    ~EveryCommandTest() override {
        // The commands go first, as they may still hold effects; after that the pool can be
        // emptied.
        commands.OnUnInit();
        EffectMgr::ClearPool();
        AppSettings::Reset();
    }

    // Fills in whichever of these fields Args has; a branch whose requires test fails is discarded
    // at compile time. Other fields keep their defaults, so times and distances that default to
    // zero reach the commands as zero.
    template <class Args>
    static Args WithPaths() {
        constexpr auto always = static_cast<uint8_t>(EffectPlayLodType::AWLAYS);
        Args args;
        if constexpr (requires { args.effectPath; }) args.effectPath = kEffect;
        if constexpr (requires { args.trailerEffectPath; }) args.trailerEffectPath = kEffect;
        if constexpr (requires { args.linkEffectPath; }) args.linkEffectPath = kEffect;
        if constexpr (requires { args.pointEffectPath; }) args.pointEffectPath = kEffect;
        // Only the first name is tested, so a type with my_effectPath must have enemy_effectPath
        // too.
        if constexpr (requires { args.my_effectPath; })
            args.my_effectPath = args.enemy_effectPath = kEffect;
        // Two different points, so that there is a segment to move along: 10000 battle units, or
        // one metre, along x.
        if constexpr (requires { args.movPoints; }) args.movPoints = {{}, {10000, 0, 0}};
        if constexpr (requires { args.effectPlayLodType; }) args.effectPlayLodType = always;
        return args;
    }
    // Sets the sender to `from` and the target to `to` in whichever fields the type has. Call it
    // after WithPaths, on a variable, as it changes the arguments in place.
    template <class Args>
    static void SetUnits(Args& args, BattleActorExport* from, BattleActorExport* to) {
        if constexpr (requires { args.actorExport; }) args.actorExport = from;
        if constexpr (requires { args.startActor; }) args.startActor = from;
        if constexpr (requires { args.endActor; }) args.endActor = to;
        if constexpr (requires { args.attacker; }) args.attacker = from;
        if constexpr (requires { args.traceActorTarget; }) {
            args.traceActorTarget = to;
            args.traceTarget = true;
        }
        if constexpr (requires { args.one_nodeInfo; }) {
            args.one_nodeInfo.actorExport = from;
            args.one_nodeInfo.graphicObjParent = "x";
        }
        if constexpr (requires { args.tow_nodeInfo; }) {
            args.tow_nodeInfo.actorExport = to;
            args.tow_nodeInfo.graphicObjParentTo = "x";
        }
    }

    template <class Args>
    int Send(const Args& args) {
        // The input holds a pointer to the arguments, and a caller may pass a temporary that dies
        // after the call. The empty braces stand for a default sender.
        return commands.ExecuteDisplayFlow({Args::Cmd, {}, &args});
    }
    // Each step is 0.05 s, and the battle display moves before the commands do. A count of 0 does
    // nothing, so a command can be stopped in the frame in which it was sent.
    void Frames(int count) {
        for (int i = 0; i < count; ++i) {
            shown.Show(0.05f);
            commands.OnUpdate(0.05f);
            commands.OnLateUpdate();
        }
    }
    /// Sends every possible message to a node.
    void SendAllMessages(int id, BattleActorExport* from, BattleActorExport* to) {
        using Node = RTFlowDisplayNode;
        const LogicVector3 zero, ahead(0, 0, 20000);
        // The node is of one kind, but gets the messages of the others as well, and must put up
        // with them.
        commands.Notify(id, &Node::SendDisplayFlowParam_RectRayNode, ahead);
        commands.Notify(id, &Node::SendDisplayFlowParam_ExorcismNode, zero, ahead, 0, 0, zero, 0, 0,
                        false);
        commands.Notify(id, &Node::SendDisplayFlowParam_ReboundNode, from, to, 0);
        commands.Notify(id, &Node::SendDisplayFlowParam_EmissionFlueEffectNode, 0, 0, ahead);
        commands.Notify(id, &Node::SendDisplayFlowParam_WolfRiderHookNode, zero, ahead, 0);
        commands.Notify(id, &Node::SendDisplayFlowParam_SpeedMoveNode, zero, ahead);
        commands.Notify(id, &Node::SendDisplayFlowParam_AreaTrapNode, 0);
    }
    void ExpectAllReleased(RTFlowDisplayCmdDefine command, const char* when) {
        const auto cmd = static_cast<int>(command);
        EXPECT_EQ(EffectMgr::GetTotalEffectAliveNum(), 0) << cmd << when;
        for (int kind = 0; kind < 10; ++kind)
            EXPECT_EQ(EffectMgr::GetRefEffect(static_cast<LODEffectType>(kind)), 0) << cmd << when;
        // A node that was not returned makes this number too low, and one created beyond the
        // initial stock makes it too high.
        EXPECT_EQ(commands.GetPools().GetFreeNum(command), DisplayNodePools::kInitialCount)
            << cmd << when;
        // Reading also resets the counter, so that one bad command is not blamed on those after
        // it.
        EXPECT_EQ(std::exchange(PositionChecker::invalidCount, 0), 0) << cmd << when;
    }
    template <class Try>
    static void ForEach(Try run) {
        // The default tuple serves only to name the types. The lambda has no parameter from which
        // Args could be deduced, hence the explicit call of operator(); the comma fold keeps the
        // order of the list.
        std::apply([&](auto... args) { (run.template operator()<decltype(args)>(), ...); },
                   AllArgs());
    }

    // Declared before the commands, so it is built before them and destroyed after them.
    ShownBattle shown;
    RuntimeFlowDisplayMgr commands;
};

TEST_F(EveryCommandTest, HandlesDefaultArgumentsWithoutUnits) {
    ForEach([&]<class Args>() {
        const int id = Send(WithPaths<Args>());
        EXPECT_GT(id, 0);
        Frames(2);
        SendAllMessages(id, nullptr, nullptr);
        Frames(2);
        commands.StopDisplayFlow(id);
        ExpectAllReleased(Args::Cmd, " with zeroes");
    });
    // Without this, a checker that never ran would pass as having found nothing invalid.
    EXPECT_GT(PositionChecker::checkedCount, 0);
}

TEST_F(EveryCommandTest, ReleasesEffectsAndNodesWheneverItIsStopped) {
    BattleActorExport* from = BattleActorExport::Of(shown.PutShown({0, 0, 0}));
    BattleActorExport* to = BattleActorExport::Of(shown.PutShown({0, 0, 30000}));
    ForEach([&]<class Args>() {
        auto args = WithPaths<Args>();
        SetUnits(args, from, to);
        // Stops the command after 0, 2, 4 and 6 frames. The messages are sent halfway, in the last
        // two rounds.
        for (int frames = 0; frames < 4; ++frames) {
            const int id = Send(args);
            Frames(frames);
            if (frames > 1) SendAllMessages(id, from, to);
            Frames(frames);
            commands.StopDisplayFlow(id);
            ExpectAllReleased(Args::Cmd, " on units");
        }
    });
}

TEST_F(EveryCommandTest, SelfDestroyedEffectsAreNotCounted) {
    BattleActorExport* from = BattleActorExport::Of(shown.PutShown({0, 0, 0}));
    BattleActorExport* to = BattleActorExport::Of(shown.PutShown({0, 0, 30000}));
    ForEach([&]<class Args>() {
        auto args = WithPaths<Args>();
        SetUnits(args, from, to);
        const int id = Send(args);
        Frames(2);
        // From here the effects destroy themselves while their command still runs, and stopping it
        // must not leave them in the counts by kind.
        PositionChecker::endsItself = true;
        Frames(2);
        PositionChecker::endsItself = false;
        commands.StopDisplayFlow(id);
        for (int kind = 0; kind < 10; ++kind)
            EXPECT_EQ(EffectMgr::GetRefEffect(static_cast<LODEffectType>(kind)), 0)
                << static_cast<int>(Args::Cmd);
    });
}

TEST_F(EveryCommandTest, BulletFacesItsDirectionWhilePaused) {
    auto shot = WithPaths<BulletArgs>();
    shot.targetPos = {9, 0, 0};
    shot.time = 1;
    Send(shot);
    Frames(1);
    // With a time step of zero the bullet does not move, so its direction cannot come from the
    // distance covered in this frame. A target along x means a turn of 90 degrees from z.
    commands.OnUpdate(0);
    EXPECT_NEAR(Object::FindActive("effect")->Euler().y, 90, 0.01f);
}

/// The battle removes units in the middle of a flight.
TEST_F(EveryCommandTest, HandlesUnitsDestroyedMidCommand) {
    ForEach([&]<class Args>() {
        // New units for each command, because the displays of the previous pair are gone.
        BattleActor* from = shown.PutShown({0, 0, 0});
        BattleActor* to = shown.PutShown({0, 0, 30000});
        auto args = WithPaths<Args>();
        SetUnits(args, BattleActorExport::Of(from), BattleActorExport::Of(to));
        const int id = Send(args);
        Frames(1);
        // Destroys the display objects. The battle units remain, and their exports are still
        // passed to the messages below.
        for (BattleActor* actor : {from, to}) engine::DestroyNow(shown.Of(actor)->Owner());
        Frames(2);
        SendAllMessages(id, BattleActorExport::Of(from), BattleActorExport::Of(to));
        Frames(1);
        commands.StopDisplayFlow(id);
        ExpectAllReleased(Args::Cmd, " without units");
    });
}

TEST_F(EveryCommandTest, SenderSpeedAppliesOnceToFlightsAndTwiceToRebounds) {
    BattleActorExport* from = BattleActorExport::Of(shown.PutShown({0, 0, 0}));
    BattleActorExport* to = BattleActorExport::Of(shown.PutShown({0, 0, 40000}));
    const auto flightSeconds = [&](const RTFlowDisplayCmdInput& input) {
        const int before = EffectMgr::GetTotalEffectAliveNum();
        const int id = commands.ExecuteDisplayFlow(input);
        const auto* effect = Object::FindActive("effect");
        EXPECT_TRUE(effect);
        int frames = 0;
        for (; frames < 100 && effect && effect->IsActive(); ++frames) {
            commands.OnUpdate(0.01f);
            // The target is 4 m away. Arrival in update n leaves `frames` at n - 1, hence the + 1
            // below. If the effect is hidden on arrival instead, the loop ends one count later,
            // which the tolerance of 0.011 s allows.
            if (effect->Position().z > 3.99f) break;
        }
        // Stopped before the next flight, or FindActive could return this effect again.
        commands.StopDisplayFlow(id);
        EXPECT_EQ(EffectMgr::GetTotalEffectAliveNum(), before);
        return static_cast<float>(frames + 1) / 100;
    };
    auto rebound = WithPaths<ReboundBulletArgs>();
    SetUnits(rebound, from, to);
    rebound.flytime = 400;
    auto flight = WithPaths<EffectFromPosFlyTargetArgs>();
    SetUnits(flight, from, to);
    flight.flyTime = 400;
    BaseNodeExport sender;
    sender.speed = 2;
    // The flight takes 400 ms at normal speed. A sender speed of 2 applied twice gives 0.4 / 2 / 2
    // = 0.1 s, and applied once 0.4 / 2 = 0.2 s.
    EXPECT_NEAR(flightSeconds({rebound.Cmd, sender, &rebound}), 0.1f, 0.011f);
    EXPECT_NEAR(flightSeconds({flight.Cmd, sender, &flight}), 0.2f, 0.011f);
}

}  // namespace
