/*
 * Checks the byte layout of lobby tables, using rows that are zero except for the bytes written
 * here.
 */
#include "tables/RowWith.h"
#include "tables/lobby/Achievements.h"
#include "tables/lobby/Mails.h"
#include "tables/lobby/Tasks.h"

namespace {

// The two tables differ in order: a task has English (68) before traditional (132), a mail has
// traditional (76) before English (140).
TEST(LobbyRows, ReadLanguageColumnsInTableOrder) {
    const auto task = RowWith<ResSystemTaskDisplayDescExport>(
        1732, {{4, "任务"}, {68, "Task"}, {132, "任務"}, {1220, "Tip"}, {1476, "提示"}});
    EXPECT_EQ(task.GetTaskName_SCN(), "任务");
    EXPECT_EQ(task.GetTaskName_FCN(), "任務");
    EXPECT_EQ(task.GetTaskName_EN(), "Task");
    EXPECT_EQ(task.GetTaskTips_FCN(), "提示");
    EXPECT_EQ(task.GetTaskTips_EN(), "Tip");

    const auto mail = RowWith<ResSystemMailDescExport>(
        1740, {{12, "邮件"}, {76, "郵件"}, {140, "Mail"}, {716, "正文"}, {1228, "Body"}});
    EXPECT_EQ(mail.GetTitle_SCN(), "邮件");
    EXPECT_EQ(mail.GetTitle_FCN(), "郵件");
    EXPECT_EQ(mail.GetTitle_EN(), "Mail");
    EXPECT_EQ(mail.GetBody_FCN(), "正文");
    EXPECT_EQ(mail.GetBody_EN(), "Body");
}

TEST(LobbyRows, ReadRewardsOfEachPhase) {
    // The last reward's number lies at 1158 and its four bytes end the row at 1162. Phase 4 is
    // thus the last one, and asking for phase 5 must give null.
    const auto achievement =
        RowWith<ResAchievementDescExport>(1162, {{1042, "\x64"}, {1154, "\x07"}, {1158, "\x03"}});
    EXPECT_EQ(achievement.GetPhase(0)->GetAchieveValue(), 100);
    EXPECT_EQ(achievement.GetPhase(4)->GetReward(1)->GetItemID(), 7);
    EXPECT_EQ(achievement.GetPhase(4)->GetReward(1)->GetItemNum(), 3);
    EXPECT_EQ(achievement.GetPhase(5), nullptr);
}

}  // namespace
