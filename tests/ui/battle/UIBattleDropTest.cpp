#include "app/PlayingClient.h"
#include "engine/canvas/Text.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/BattleShop.h"

namespace {

struct UIBattleDropTest : PlayingClient {
    static std::string Named() {
        if (!IsShown("UIBattleDrop")) return "";
        return UIManager::Instance()
            ->GetInterface("UIBattleDrop")
            ->Find("Ani/m_TxtItemName")
            ->Get<engine::Text>()
            ->GetText();
    }
    void Wait(float seconds) {
        Until([] { return false; }, seconds);
    }
};

TEST_F(UIBattleDropTest, EachRewardStaysForFiveSeconds) {
    const auto& rows = GameDataMgr::Instance()->GetGameDataList<BattleShopDescExport>();
    const BattleShopDescExport* first = rows[0];
    const BattleShopDescExport* second = rows[1];
    ASSERT_NE(first->GetName(), second->GetName());

    UIManager::Instance()->ShowWindow("UIBattleDrop", first);
    ASSERT_TRUE(Until([&] { return Named() == first->GetName(); }));
    Wait(1);
    UIManager::Instance()->ShowWindow("UIBattleDrop", second);
    Wait(3.8f);
    EXPECT_EQ(Named(), first->GetName());
    Wait(0.4f);
    EXPECT_EQ(Named(), second->GetName());
    Wait(4.6f);
    EXPECT_EQ(Named(), second->GetName());
    Wait(0.4f);
    EXPECT_FALSE(IsShown("UIBattleDrop"));
}

}  // namespace
