#include "battle/actors/orders/BattleActorEventMgr.h"

#include "battle/actors/BattleActor.h"
#include "battle/skills/StrikeScene.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"

namespace {

constexpr int kSlow = 900, kOther = 901;

/// A lamp that winds up for a second before its slow skill strikes.
struct UnitOrders : StrikeScene {
    SkillCtrCastType howOthersAreCast{};

    void SetUp() override {
        GameDataMgr games;
        games.OnInit();
        std::vector<ResSkillDescExport> skills;
        for (const auto* row : games.GetGameDataList<ResSkillDescExport>())
            for (int i = 0; i < 3 && row->iSkillID() == kGlint * 100 + 1; ++i)
                skills.push_back(*row);
        ASSERT_EQ(skills.size(), 3u);
        for (int i = 1; i < 3; ++i) {
            const int group = i == 1 ? kSlow : kOther;
            skills[i].m_iSkillID = group * 100 + 1;
            skills[i].m_iGroupID = group;
            skills[i].m_chHasAtkRoll = 1;
            skills[i].m_iSkillBeforeRollTime = skills[i].m_iSkillAtkTime = 1000;
        }
        skills[2].m_chSkillCtrCastType = static_cast<int8_t>(howOthersAreCast);
        rows.Write(skills);
        rows.WriteAsset(
            "Assets/Res/data/Skill/Glint.xml",
            GraphText("<StartNode ID='1'/><AttackNode ID='2'>"
                      "<f name='mHitTime' val='1000'/><f name='mFinishTime' val='1000'/>"
                      "</AttackNode>",
                      {{1, "mOutput", 2}}));
        StrikeScene::SetUp();
        for (const int group : {kSlow, kOther}) Learn(group);
    }
    void OrderCast(int group) {
        BattleActorEventArgs_CastSkill order;
        order.skillGroupID = group;
        order.target = crumb;
        lamp->GetActorEventMgr()->AddSyncEventCmd(order);
        Step();
    }
    /// Whether the mind will carry it out once it is free.
    bool IsTaken(int group) {
        OrderCast(group);
        return MindOf(*lamp).GetActorAICmdSystem()->HasDelayFrameCmd(Bev_Command::BEVCMD_CASTSKILL);
    }
};

TEST_F(UnitOrders, OneMoreCastMayWaitForTheEndOfAWindUp) {
    ASSERT_TRUE(Cast(kSlow));
    ASSERT_TRUE(MindOf(*lamp).IsSkillBeforeRoll());
    Step(3);
    EXPECT_FALSE(IsTaken(kOther)) << "too early";
    Step(2);
    EXPECT_FALSE(IsTaken(kSlow)) << "it is the one that winds up";
    EXPECT_TRUE(IsTaken(kOther));
}

TEST_F(UnitOrders, SomeSkillsAreCastAtOnceAndAFewEvenBySilencedUnits) {
    using enum SkillCtrCastType;
    const struct {
        SkillCtrCastType how;
        bool isSilenced, isCast;
    } cases[] = {{SKILLCTRCASTTYPE_AIATKROLLCAST, false, false},
                 {SKILLCTRCASTTYPE_DIRECT, false, true},
                 {SKILLCTRCASTTYPE_DIRECT, true, false},
                 {SKILLCTRCASTTYPE_GOD, true, true}};
    for (const auto& [how, isSilenced, isCast] : cases) {
        howOthersAreCast = how;
        SetUp();
        BuffsOf(*lamp).SetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_SILENT, isSilenced);
        OrderCast(kOther);
        EXPECT_EQ(MindOf(*lamp).IsSkillBeforeRoll(), isCast) << static_cast<int>(how) << isSilenced;
    }
}

}  // namespace
