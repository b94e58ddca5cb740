#include "app/PlayingClient.h"
#include "engine/canvas/Text.h"
#include "player/BagDataMgr.h"
#include "player/EquipDataMgr.h"
#include "player/PassCardDataMgr.h"
#include "tables/Ids.h"

namespace {

class TaskScreensTest : public PlayingClient {
  protected:
    static int Has(int item) {
        return PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetBagItemNum(item);
    }
    void Open(const char* window) {
        UIManager::Instance()->ShowWindow(window);
        ASSERT_TRUE(Until([=] { return IsShown(window); }));
    }
    void GetsAwards() {
        ASSERT_TRUE(Until([] { return IsShown("UICommonAwardTips"); }));
        CloseAnnouncements();
    }
};

TEST_F(TaskScreensTest, ClaimATaskAndTheChestThatItOpens) {
    EnterLobby();
    PlayerDataMgr::GetDataMgr<EquipDataMgr>()->OnC2sEquipUpReq();
    Until([] { return false; }, 2.5f);  // until the pop-up about it is gone
    Open("UIDailyTasks");
    PressCell("m_TransTasks", 0, "m_BtnCanReward");  // it has come first
    GetsAwards();
    EXPECT_EQ(Has(Ids::Items::Glass), 2);
    const auto points = [] {
        return UIManager::Instance()
            ->GetInterface("UIDailyTasks")
            ->Find("top/m_TxtActive")
            ->Get<engine::Text>()
            ->GetText();
    };
    EXPECT_TRUE(Until([&] { return points() == "25"; }));
    const int gold = Has(Ids::Items::Gold);
    PressCell("UIDailyTaskRewardItemWidgetArray", 0,
              "m_TransRewardParent/UICommonRewardItem/m_BtnClick");
    EXPECT_TRUE(Until([=] { return Has(Ids::Items::Gold) == gold + 50; }));
}

TEST_F(TaskScreensTest, ClaimTheLevelsOfAPassOneByOneAndTogether) {
    EnterLobby();
    Command("add_item 6 -60");  // of the oil pass
    Open("UIBPMain");
    PressCell("m_Infinity", 0, "m_TransParent/column0/m_BtnClick");
    GetsAwards();
    EXPECT_EQ(Has(Ids::Items::Glass), 6);
    Press("UIBPMain/down/gr/m_BtnOnKey");
    GetsAwards();
    EXPECT_EQ(Has(Ids::Items::Glass), 13);
    Press("UIBPMain/down/m_BtnClose");
    EXPECT_TRUE(Until([] { return IsShown("UIMainEnter") && !IsShown("UIBPMain"); }));
}

}  // namespace
