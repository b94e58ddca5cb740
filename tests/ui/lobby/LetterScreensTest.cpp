/*
 * Plays through the mailbox as a player would, from the welcome gift and expiring letters to a
 * reconnect, and checks both the windows and the mail data behind them. Most tests log in through
 * the client fixture, act by pressing buttons or sending requests, and wait until the server's
 * answer shows in Mails or in the wallet. The last one needs no client and tests the sort order
 * alone.
 */
#include <gmock/gmock.h>

#include "app/PlayingClient.h"
#include "player/MailDataMgr.h"
#include "player/ShopDataMgr.h"
#include "tables/Ids.h"
#include "tables/growth/Economy.h"
#include "ui/lobby/letters/UIMailMain.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

struct LetterScreensTest : PlayingClient {
    // What the tests call pearls is the currency MONEYTYPE_DIAMOND.
    static int Pearls() {
        return UIMainContext::GetMoney(MobaResDBMeta::MoneyType::MONEYTYPE_DIAMOND);
    }
    // Refers to the manager's own list, which changes with the server's answers. Call it again
    // after each wait instead of keeping a reference to a letter.
    static const std::vector<proto::MailData>& Mails() {
        return PlayerDataMgr::GetDataMgr<MailDataMgr>()->GetMailDataList();
    }
};

TEST_F(LetterScreensTest, NewPlayerGetsOneWelcomeGift) {
    EnterLobby();
    const int pearls = Pearls();
    UIManager::Instance()->ShowWindow("UIMailMain");
    ASSERT_TRUE(WaitUntil([] { return engine::Object::FindActive("UIMailMainItem"); }));
    PressCell("m_TransItemConent", 0, "m_BtnGetReward");
    ASSERT_TRUE(WaitUntilShown("UIMailTips"));
    Press("UIMailTips/m_BtnReward");
    EXPECT_TRUE(WaitUntil([&] { return Pearls() == pearls + 20; }));
    EXPECT_TRUE(WaitUntil([] { return Mails()[0].read && Mails()[0].is_taken > 0; }));

    // After a restart the taken mark can only come from saved data. A second login must neither
    // send another welcome letter nor pay the 20 pearls again.
    RestartClientAndServer();
    EnterLobby();
    PlayerDataMgr::GetDataMgr<MailDataMgr>()->OnViewMailReq();
    ASSERT_TRUE(WaitUntil([] { return !Mails().empty(); }));
    EXPECT_EQ(Mails().size(), 1u);
    EXPECT_GT(Mails()[0].is_taken, 0);
    EXPECT_EQ(Pearls(), pearls + 20);
}

TEST_F(LetterScreensTest, OpenMailboxAddsNewLettersAndRemovesExpiredOnes) {
    constexpr int kCard = 1201;
    // Counts the cells on screen, not the letters in the data. It needs an open mailbox, so the
    // wait below asks IsShown first.
    const auto shown = [] {
        return engine::Object::FindActive("m_TransItemConent")
            ->GetAllInChildren<UIMailMainItem>()
            .size();
    };
    EnterLobby();
    PlayerDataMgr::GetDataMgr<ShopDataMgr>()->OnC2sRechargeReq(kCard);
    AdvanceClock(2);
    CloseAnnouncements();
    UIManager::Instance()->ShowWindow("UIMailMain");
    ASSERT_TRUE(WaitUntil([&] { return IsShown("UIMailMain") && shown() == 1; }));
    AdvanceClock(86400);
    EXPECT_GT(Mails().size(), 1u);
    EXPECT_EQ(shown(), Mails().size());
    // Remembers the welcome letter by its id. After 1 + 29 = 30 days, a higher id at the front
    // shows that this letter has expired.
    const int welcome = Mails().front().id;
    AdvanceClock(29 * 86400);
    EXPECT_GT(Mails().front().id, welcome);
    for (const proto::MailData& mail : Mails())
        PlayerDataMgr::GetDataMgr<MailDataMgr>()->OnReadMailReq(mail.id);
    // The marks are set by the server's answers, so they have to be waited for.
    EXPECT_TRUE(WaitUntil([] { return std::ranges::all_of(Mails(), &proto::MailData::read); }));
    Press("UIMailMain/m_BtnOneKeyReceive");
    EXPECT_TRUE(WaitUntilShown("UICommonAwardTips"));
    EXPECT_FALSE(Node("UIMailMain", "m_BtnOneKeyReceive")) << "nothing is left to take";
}

// Expects mail and a newly created first offer after the connection was lost.
TEST_F(LetterScreensTest, LettersAndOffersReloadAfterReconnect) {
    ShopDataMgr::Offer before;
    const auto firstOffer = [] {
        const auto* offers = PlayerDataMgr::GetDataMgr<ShopDataMgr>()->GetShopDataByShopType(
            ShopDataMgr::ShopSheet::SHOPSHEET_COIN);
        return offers ? offers->front() : nullptr;
    };
    // At first before is null, so any offer will do. Later it holds the old offer, which also
    // keeps that object alive, so a new one cannot get the same address and be mistaken for it.
    const auto hasAll = [&] { return !Mails().empty() && firstOffer() != before; };
    EnterLobby();
    ASSERT_TRUE(WaitUntil(hasAll));
    before = firstOffer();
    NetMgr::Instance()->ProcessLogicSocketError(1);
    ASSERT_TRUE(WaitUntil([this] { return CountInLog("reconnect:1") == 1; }));
    EXPECT_TRUE(WaitUntil(hasAll));
}

TEST_F(LetterScreensTest, OpenedLetterIsMarkedAsReadAndShowsItsParameterUnchanged) {
    constexpr int kDaysLeft = 2;  // its title contains a placeholder
    proto::PlayerData player;
    player.name = "Mira";
    server.accounts.Add(UIMainContext::AccountID, player);
    // The letter is put into the stored account before the login, so the client receives it like
    // any other mail.
    standin::ServerData serverData = server.accounts.FindServerData(player.uuid);
    standin::Letter& letter = serverData.letters.emplace_back();
    letter.id = serverData.lastLetter = 1;
    letter.text = kDaysLeft;
    // The parameter looks like placeholders itself. If the title were formatted a second time, {0}
    // would be replaced, and the check for the unchanged text would fail.
    letter.params = {"{0} of {1}"};
    server.accounts.Save(player, serverData);

    EnterLobby();
    ASSERT_TRUE(WaitUntil([] { return !Mails().empty(); }));
    UIManager::Instance()->ShowWindow("UIMailMain");
    ASSERT_TRUE(WaitUntilShown("UIMailMain"));
    const char* readMark = "tanchuang/sc/m_TransItemConent/UIMailMainItem/m_GoMask";
    // Checked before the letter is opened, so the mark found at the end must come from opening it.
    EXPECT_FALSE(Node("UIMailMain", readMark));
    PressCell("m_TransItemConent", 0, "m_BtnGetReward");
    ASSERT_TRUE(WaitUntilShown("UIMailTips"));
    EXPECT_THAT(TextAt("UIMailTips", "tanchuang/m_TxtMailTitle"), testing::HasSubstr("{0} of {1}"));
    EXPECT_TRUE(WaitUntil([&] { return Node("UIMailMain", readMark); }));
}

TEST(UIMailMainTest, SortsClaimableMailFirstAndThenNewest) {
    const auto mail = [](int taken, int time) {
        proto::MailData one;
        one.is_taken = taken;
        one.recv_time = time;
        return one;
    };
    // The letter from 300 is the newest but already taken, so it goes last. The two that can still
    // be claimed come first, newest before oldest: 200, 100, 300.
    std::vector<proto::MailData> mails{mail(1, 300), mail(0, 100), mail(0, 200)};
    UIMailMain::Sort(mails);
    EXPECT_EQ(mails[0].recv_time, 200);
    EXPECT_EQ(mails[1].recv_time, 100);
    EXPECT_EQ(mails[2].recv_time, 300);
}

}  // namespace
