/*
 * Works through the developer window button by button and compares the results with the client's
 * item counts, its data managers and the account stored on the server. The window is reached from
 * the lobby only after the developer setting is switched on. Later steps build on earlier ones, so
 * their order matters.
 */
#include "app/PlayingClient.h"
#include "engine/controls/InputField.h"
#include "engine_core/Settings.h"
#include "player/AccountDataMgr.h"
#include "player/LevelDataMgr.h"
#include "player/SkillUpgradeDataMgr.h"
#include "tables/Ids.h"
#include "tables/RowOf.h"
#include "tables/growth/Equipment.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

struct UIMainGmTest : PlayingClient {
    static constexpr char kButton[] = "UIMainEnter/m_TransTop/UIHallTopWidget/m_TransGm/m_BtnGm";

    // Finds active fields only, so the page that holds the field must be open.
    void Type(const char* field, const char* text) {
        engine::Object::FindActive(field)->Get<engine::InputField>()->SetText(text);
    }
    // Waits for the answer and then removes award windows and tips, which could otherwise cover
    // the next button or be taken for its result.
    void Do(const char* button) {
        Press(button);
        Wait(0.3f);
        CloseAnnouncements();
        UIManager::Instance()->DestroyWindow("UICommonTips");
    }
    // Reads the server's account rather than the client's copy. The search starts at 100, which is
    // also the result for an account without equipment.
    int LowestPiece() const {
        int lowest = 100;
        const auto saved = server.accounts.Find(UIMainContext::AccountID);
        for (const proto::EquipInfo& piece : saved->equip)
            lowest =
                std::min<int>(lowest, RowOf<ResEquipDescExport>(piece.equip_id)->chEquipLevel());
        return lowest;
    }
};

TEST_F(UIMainGmTest, DeveloperCommandsWorkAndAreHiddenFromPlayers) {
    EnterLobby();
    EXPECT_FALSE(engine::Pointer::Tap(kButton));
    engine::Settings::SetInt("Developer.GmMode", 1);
    // The lobby is entered anew, because the button was hidden in the session that began without
    // the setting.
    Begin();
    EnterLobby();
    Press(kButton);
    ASSERT_TRUE(WaitUntilShown("UIMainGm"));

    const int gold = ItemCount(Ids::Items::Gold);
    Do("m_BtnOneKeyAddGold");
    EXPECT_EQ(ItemCount(Ids::Items::Gold), gold + 100000);
    const size_t gems = server.accounts.Find(UIMainContext::AccountID)->gem_bag.size();
    Do("m_BtnOneKeyAddGem");
    // The bag grows by 6 * (2 + 4) = 36 entries.
    EXPECT_EQ(server.accounts.Find(UIMainContext::AccountID)->gem_bag.size(), gems + 6 * (2 + 4));
    Do("m_BtnOneKeyAddEquipLevel5");
    EXPECT_EQ(LowestPiece(), 6);
    // Asks for a level below the 6 just reached, so the lowest piece has to stay where it is.
    Type("m_InputFieldEquipLevel", "3");  // nothing is lowered
    Do("m_BtnOneKeyAddEquipLevel");
    EXPECT_EQ(LowestPiece(), 6);
    Do("m_BtnOneKeyAddSkillLevel5");
    for (const auto& [id, group] :
         PlayerDataMgr::GetDataMgr<SkillUpgradeDataMgr>()->GetSkillGroupUpgradeDic())
        EXPECT_GE(group->curSkillLevel, std::min(6, group->maxSkillLevel)) << id;
    Do("m_BtnOneKeyExcute");  // the first script
    EXPECT_GE(ItemCount(Ids::Items::Wick), 200);

    // The fields for stages and items are on this page, and Type needs them active.
    Press("UIMainGm/Toggle (1)/m_BtnPage");
    Type("m_InputFieldLockID", "4");
    Do("m_BtnUnLockLevelByID");
    const LevelDataMgr& stages = *PlayerDataMgr::GetDataMgr<LevelDataMgr>();
    EXPECT_EQ(stages.GetMaxUnLockLevelID(), 4);
    Type("m_InputFieldGoodID", "201");
    Do("m_BtnAddGoodByID");  // without an amount
    EXPECT_EQ(ItemCount(Ids::Items::CopperBox), 0);
    Type("m_InputFieldGoodByIDNum", "7");
    Do("m_BtnAddGoodByID");
    EXPECT_EQ(ItemCount(Ids::Items::CopperBox), 7);
    Press("UIMainGm/m_BtnClose");
    EXPECT_TRUE(WaitUntil([] { return !IsShown("UIMainGm") && IsShown("UIMainEnter"); }));

    // Sends the command without the window and raises the limit from 4 to 8. The loop checks that
    // no stage in between was skipped.
    PlayerDataMgr::GetDataMgr<AccountDataMgr>()->OnGMReq("unlock_game_level 8");
    Wait(0.3f);
    for (int stage = 1; stage <= 8; ++stage) EXPECT_TRUE(stages.IsUnLockLevel(stage)) << stage;
}

}  // namespace
