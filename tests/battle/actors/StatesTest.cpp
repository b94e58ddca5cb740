#include "battle/actors/ActorTypes.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/map/MapBaseInfo.h"
#include "battle/skills/StrikeScene.h"
#include "tables/Enumerations.h"

namespace {

using enum BuffEffectType;
using Units = Ids::Units;

struct StatesTest : StrikeScene {};

TEST_F(StatesTest, ANetBringsAFlyerDownUntilItIsOver) {
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_NETTRAP)});
    SetUp();
    BattleActor* flake = Put(BattleTeamType::RED, Units::Flake, {0, 0, 20000});
    const int ground = MapBaseInfo::kGroundY;
    Attach(*flake, 1, *lamp);
    Step(2);
    EXPECT_EQ(flake->GetPosition().y, ground);
    flake->GetBuffMgr()->RemoveBuffByBuffID(1);
    Step();
    EXPECT_EQ(flake->GetPosition().y, ground + flake->GetFightY());

    Attach(*flake, 1, *lamp);
    flake->OnDie(lamp);
    EXPECT_EQ(flake->GetPosition().y, ground) << "the dead stay where they lie";
}

TEST_F(StatesTest, AKnockPushesAwayFromWhoeverGaveIt) {
    constexpr int kFixed =
        static_cast<int>(BuffEftBeatBackType::BUFFBEATBACKTYPE_CASTERFIXEDDISTANCE);
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_BEATBACK, {kFixed, 25000})});
    SetUp();
    const int before = crumb->GetPosition().z;
    Attach(*crumb, 1, *lamp);
    Step(3);
    EXPECT_EQ(crumb->GetPosition(), LogicVector3(0, 0, before + 3 * 2500));
    crumb->GetBuffMgr()->RemoveBuffByBuffID(1);
    Step(5);
    EXPECT_EQ(crumb->GetPosition().z, before + 4 * 2500);
}

TEST_F(StatesTest, AKnockFromBehindPushesNobodyThroughTheWall) {
    constexpr int kFixed =
        static_cast<int>(BuffEftBeatBackType::BUFFBEATBACKTYPE_CASTERFIXEDDISTANCE);
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_BEATBACK, {kFixed, 25000})});
    SetUp();
    const int before = crumb->GetPosition().z;
    Put(BattleTeamType::BLUE, Units::SeaWall, {0, 0, -5000});
    lamp->SetPosition({0, 0, before + 20000}, BattleActorPosChangeReason::PASSIVEMOVE);
    Attach(*crumb, 1, *lamp);
    Step(3);
    EXPECT_GT(crumb->GetPosition().z, before);
}

TEST_F(StatesTest, WhoeverIsTauntedLooksAtNobodyElse) {
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_SNEER)});
    SetUp();
    Learn(kGlint);
    BattleActor* other = Put(BattleTeamType::RED, Units::Crumb, {0, 0, 10000});
    ActorAIVision& vision = *lamp->GetAISystem()->GetActorAIVision();
    Attach(*lamp, 1, *crumb);
    vision.LockTarget(other, AILockTargetType::LOCK_NORMAL);
    Step();
    EXPECT_EQ(vision.GetTarget(), crumb);
    lamp->GetBuffMgr()->RemoveBuffByBuffID(1);
    Step();
    vision.LockTarget(other, AILockTargetType::LOCK_NORMAL);
    Step();
    EXPECT_EQ(vision.GetTarget(), other);
}

}  // namespace
