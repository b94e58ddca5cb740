#include "battle/actors/ActorTypes.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/skills/CastScene.h"

namespace {

constexpr int kLowTide = 20008, kLampCall = 17011, kChipCall = 21003;

struct SummonTest : CastScene {
    void CastBy(BattleActor* actor, int group) {
        actor->GetActorSkillMgr()->AddSkillByEvent(group * 100 + 1, SkillType::SKILLTYPE_AUTO);
        SkillTriggerParam aim;
        aim.skillCastPos = actor->GetPosition();
        actor->GetActorSkillMgr()->GetSkillByGroupID(group)->CastSkill(aim,
                                                                       SkillInputCastType::AUTO);
    }
    /// Who was called by this unit, and where they stand: "20009 at -8000,30000; ".
    std::string Called(const BattleActor* caller) const {
        std::string called;
        for (const BattleActor* actor : caller->GetBattleTeam()->GetActorList())
            if (actor->GetCallerActor() == caller && actor->IsALive())
                called += std::to_string(actor->GetResID()) + " at " +
                          std::to_string(actor->GetPosition().x) + "," +
                          std::to_string(actor->GetPosition().z) + "; ";
        return called;
    }
};

TEST_F(SummonTest, LowTideCallsAChipToEachSide) {
    BattleActor* tide = Put(BattleTeamType::RED, kLowTide, {0, 0, 30000});
    CastBy(tide, kChipCall);
    EXPECT_EQ(Called(tide), "20009 at -8000,30000; 20009 at 8000,30000; ");
}

TEST_F(SummonTest, ACalledLampStandsBesideItsCallerAndShoots) {
    lamp->SetFaceDir(LogicVector3::right, BattleActorFaceChangeReason::SPAWN);
    CastBy(lamp, kLampCall);
    EXPECT_EQ(Called(lamp), "20101 at 3000,-9999; ");
    EXPECT_TRUE(Cast(kGlint)) << "its caller is not free again";
    Step(20);
    EXPECT_LT(stray->GetActorAttrMgr()->GetHP() + neighbour->GetActorAttrMgr()->GetHP() +
                  crumb->GetActorAttrMgr()->GetHP(),
              500);
}

}  // namespace
