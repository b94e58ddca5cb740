/*
 * Checks which features the client announces when a player's level or passed stages meet the
 * requirements in the unlock table. The fixture writes small tables, loads them and only then
 * delivers a login at level 4, which is below every row's required level. The test then delivers
 * server messages and empties the pop-up queue after them to see what was announced.
 */
#include "player/SystemMgr.h"

#include <gmock/gmock.h>

#include "codec/TableFiles.h"
#include "net/ServedClient.h"
#include "net_messages/Account.h"
#include "net_messages/Heroes.h"
#include "tables/battle/Stages.h"
#include "tables/lobby/Systems.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UITipsQueueMgr.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using enum MobaResDBMeta::ResSystemType;

struct SystemMgrTest : testing::Test, ServedClient {
    SystemMgrTest() {
        files.Write<ResGuideUnLockSystemDescExport>(
            {UnlockRow(SYSTEMTYPE_SHOP, 5, 0), UnlockRow(SYSTEMTYPE_EQUIP, 6, 3),
             UnlockRow(SYSTEMTYPE_SKILL, 7, 0), UnlockRow(SYSTEMTYPE_MAIL, 8, 0),
             UnlockRow(SYSTEMTYPE_RANK, 6, 0)});
        files.Write<ResLevelDataDescExport>({Stage(3), Stage(4)});
        tables.OnInit();
        proto::S2cLoginRsp reply = LoginReply();
        reply.Data.Mutable().level = 4;
        Deliver(reply);
    }
    static ResGuideUnLockSystemDescExport UnlockRow(MobaResDBMeta::ResSystemType system, int level,
                                                    int stage) {
        ResGuideUnLockSystemDescExport row;
        row.m_iUnLockType = static_cast<int>(system);
        row.m_chUnLockPlayerLevel = static_cast<int8_t>(level);
        row.m_chUnLockPassLevel = static_cast<int8_t>(stage);
        row.m_szUnLockName = std::to_string(row.m_iUnLockType);
        if (system != SYSTEMTYPE_SKILL) row.m_szUnLockDisplay = "picture.png";
        return row;
    }
    static ResLevelDataDescExport Stage(int id) {
        ResLevelDataDescExport row;
        row.m_iLevelID = id;
        return row;
    }
    /// The features announced by pop-ups.
    std::vector<std::string> Announced() {
        std::vector<std::string> names;
        // The loop ends only when ShowNext() leaves no unlock window visible, so each window has
        // to be destroyed once its name is read. Otherwise the next check would find the same
        // window again.
        for (;;) {
            scene.ui.GetUITipsQueueMgr()->ShowNext();
            if (!scene.ui.IsWindowVisable("UIUnlock")) return names;
            const std::any param = scene.ui.GetParam("UIUnlock");
            names.push_back(std::any_cast<UIUnlockParam>(param).unLockSystemParam1);
            scene.ui.DestroyWindow("UIUnlock");
        }
    }
    TableFiles files;
};

TEST_F(SystemMgrTest, AnnouncesNewlyUnlockedFeaturesOnce) {
    proto::S2cLevelUp rise;
    rise.level = 7;
    Deliver(rise);
    // "7" is the type number that UnlockRow() stores as the name, not the level. It belongs to
    // SYSTEMTYPE_SHOP: SYSTEMTYPE_EQUIP still needs stage 3, and SYSTEMTYPE_MAIL needs level 8.
    EXPECT_THAT(Announced(), ElementsAre("7"))
        << "not those without a picture or after SYSTEMTYPE_MOPUP";

    proto::S2cHallCommandRsp command;
    command.params = "unlock_game_level 4";
    Deliver(command);  // refused
    EXPECT_FALSE(SystemMgr::Inst().IsUnLockSystem(SYSTEMTYPE_EQUIP, false));
    command.ok = true;
    Deliver(command);
    // Unlocking stage 4 also meets the row's requirement of stage 3.
    EXPECT_TRUE(SystemMgr::Inst().IsUnLockSystem(SYSTEMTYPE_EQUIP, false));
    EXPECT_THAT(Announced(), ElementsAre("8"));
    // Repeating the accepted command unlocks nothing new, so no pop-up may be queued again.
    Deliver(command);
    EXPECT_THAT(Announced(), IsEmpty());
}

}  // namespace
