#include "app/PlayingClient.h"

namespace {

using PlayTest = PlayingClient;

TEST_F(PlayTest, ANewPlayerGetsIntoTheLobbyAndBackIntoIt) {
    Press("UILoginMain/account/m_BtnLogin");
    ASSERT_TRUE(Until([] { return IsShown("UILoginCreateRole"); }));
    Press("UILoginCreateRole/m_BtnCreateRole");
    ASSERT_TRUE(Until(IsInLobby)) << Log();
    EXPECT_FALSE(UIMainContext::NickName.empty());
    EXPECT_EQ(UIMainContext::playerLevel, 1);
    EXPECT_EQ(UIMainContext::GetMoney(UIMainContext::MoneyType::MONEYTYPE_GOLD), 200);
    const int32_t player = UIMainContext::playerID;

    Begin();
    Press("UILoginMain/account/m_BtnLogin");
    ASSERT_TRUE(Until(IsInLobby)) << Log();
    EXPECT_EQ(UIMainContext::playerID, player);
}

}  // namespace
