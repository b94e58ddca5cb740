/*
 * Checks that account data keeps a bounded history of soul records and that a notice list can be
 * read from JSON text.
 */
#include "player/AccountDataConfig.h"

#include <gtest/gtest.h>

#include "player/GonggaoInfo.h"

namespace {

TEST(AccountDataConfigTest, KeepsOnlyTheLast999SoulRecords) {
    AccountData account;
    EXPECT_FALSE(account.GetCurrentSoulData());
    account.SetBattleResult(1, 2, true);  // there is no record yet
    SoulRecordData soul;
    // Ids 1 to 1000 go in against a limit of 999, so id 1 drops out and id 2 becomes the front.
    for (soul.m_SoulID = 1; soul.m_SoulID <= 1000; ++soul.m_SoulID) account.SetNewSoulData(soul);
    EXPECT_EQ(account.GetCurAccountAllSoulRecordData().size(), 999u);
    EXPECT_EQ(account.GetCurAccountAllSoulRecordData().front()->m_SoulID, 2);
    // Stored copies share this list through a pointer, so the 7 shows up in the newest record.
    soul.m_SoulValueList->push_back(7);
    account.SetBattleResult(1.5f, 90, true);
    EXPECT_EQ(account.GetCurrentSoulData()->m_SoulValueList->at(0), 7);
    EXPECT_TRUE(account.GetCurrentSoulData()->m_bWin);
    account.OnClear();
    EXPECT_EQ(account.m_PlayerID, -1);
    EXPECT_FALSE(account.GetCurrentSoulData());
}

TEST(NoticeDataTest, ReadsIdsGivenAsNumbersOrStrings) {
    const auto notices = NoticeData::Parse(
        R"({"notice": [{"templateid": "12", "title": "t", "content": "c", "title_en": "e"},
                       {"templateid": 13}]})");
    ASSERT_EQ(notices.size(), 2u);
    EXPECT_EQ(notices[0].id, 12);
    EXPECT_EQ(notices[0].title, "t");
    EXPECT_EQ(notices[1].id, 13);
    // Neither an object without notices nor text that is not JSON is an error.
    EXPECT_TRUE(NoticeData::Parse("{}").empty());
    EXPECT_TRUE(NoticeData::Parse("nothing").empty());
}

}  // namespace
