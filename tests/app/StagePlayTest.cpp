#include "app/StagePlayer.h"
#include "player/LevelDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "tables/growth/Economy.h"

namespace {

using MobaResDBMeta::MoneyType;

int Money(MoneyType kind) {
    return UIMainContext::GetMoney(kind);
}

class StagePlayTest : public StagePlayer {};

TEST_F(StagePlayTest, ANewPlayerWinsHisFirstStageAndComesHomeRicher) {
    BeginAnew();
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_PASSCARD_VIGOR), 54);
    ASSERT_TRUE(FightOn());
    EXPECT_TRUE(Until([] { return Purse() == 52; })) << Purse();  // the last coins land
    ASSERT_TRUE(FightToTheEnd()) << Log();
    Until([] { return false; }, 1);
    Press("UIBattleResult/Bg/m_GoNormalLevel/m_BtnBackHall");
    ASSERT_TRUE(Until(IsInLobby)) << Log();
    const auto& stages = *PlayerDataMgr::GetDataMgr<LevelDataMgr>();
    EXPECT_EQ(stages.GetMaxUnLockLevelID(), 2);
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_GOLD), 280);
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_EXP), 60);

    for (int system = 0; system < 3; ++system) {  // daily tasks, skills and sweeping
        ASSERT_TRUE(Until([] { return IsShown("UIUnlock"); })) << system;
        Press("UIUnlock/m_BtnClose");
    }
    Press("UIHallSelectLevelNodeWidget/m_GoJumpAward/m_BtnJumpAward");
    Until([] { return false; }, 0.5f);
    Press("UILevelTasklitemWidgetArray/win/m_BtnAwards");
    ASSERT_TRUE(Until([] { return IsShown("UICommonAwardTips"); })) << Log();
    Press("UICommonAwardTips/m_BtnClose");
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_GOLD), 530);  // two boxes: the wall was hit
}

TEST_F(StagePlayTest, WhoGivesUpComesHomeWithoutAReward) {
    BeginAnew();
    Press("UIBattleMain/Top/m_BtnPause");
    ASSERT_TRUE(Until([] { return IsShown("UIBattlePasue"); }));
    const int frame = BattleExport::GetInstance()->GetCurrentFrame();
    Until([] { return false; }, 5);
    EXPECT_EQ(BattleExport::GetInstance()->GetCurrentFrame(), frame) << "time stands still";
    Press("UIBattlePasue/Bg/m_BtnQuit");
    ASSERT_TRUE(Until([] { return IsShown("UIBattleResult"); }, 20)) << Log();
    Press("UIBattleResult/Bg/m_GoNormalLevel/m_BtnBackHall");
    ASSERT_TRUE(Until(IsInLobby));
    EXPECT_EQ(PlayerDataMgr::GetDataMgr<LevelDataMgr>()->GetMaxUnLockLevelID(), 1);
    EXPECT_EQ(Money(MoneyType::MONEYTYPE_GOLD), 200);
}

}  // namespace
