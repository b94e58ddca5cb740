/*
 * Checks in which order queued pop-ups are shown, which of them are merged or dropped, and that
 * one which cannot open does not hold up the rest. The helpers of the fixture fill a TipsParam for
 * one kind of pop-up and enqueue it. ShowAll then opens and closes windows in the scene, while
 * PopUp, which stands in for the real windows, writes the parameter it received to a static list.
 * The tests compare that list with the expected order.
 */
#include "ui_framework/dialogs/UITipsQueueMgr.h"

#include <gmock/gmock.h>

#include "engine_core/Format.h"
#include "session/UIMainContext.h"
#include "tables/lobby/Systems.h"
#include "ui_framework/UIWindowDependsWidgetCfg.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/WindowScene.h"

using testing::ElementsAre;

namespace {

using enum MobaResDBMeta::ResSystemType;

/// Stands for every pop-up, and records its parameter.
class PopUp : public UIIWindow {
  public:
    // The type of the parameter tells which pop-up was meant. The first award is read without a
    // check, so a pop-up with an empty award list must never get this far.
    void OnShow() override {
        if (const auto* awards = Param<UICommonAwardTipsParam>())
            s_Shown.push_back("award " + std::to_string(awards->awardDataList[0].awardID));
        else if (const auto* unlock = Param<UIUnlockParam>())
            s_Shown.push_back("unlock " + unlock->unLockSystemParam1);
        else if (const auto* level = Param<UILevelUpParam>()) {
            s_Shown.push_back("level " + std::to_string(level->level));
            for (const UICommonAwardTipsData& gift : level->awardDataList)
                s_Shown.back() += engine::Format(", {0} of {1}", gift.awardNum, gift.awardID);
        }
    }
    // Static because the scene creates the windows itself. The fixture therefore clears it before
    // each test.
    static inline std::vector<std::string> s_Shown;
};

struct UITipsQueueMgrTest : testing::Test {
    UITipsQueueMgrTest() {
        engine::Classes::Get().Add<PopUp>("PopUp");
        for (const char* name : {"UICommonAwardTips", "UIUnlock", "UILevelUp"}) {
            scene.AddTemplate(name, "<PopUp/>");
            // A window may depend on widgets with templates of their own. Empty ones are enough
            // here, and a name without an entry needs none.
            const auto& widgets = UIWindowDependsWidgetCfg::GetUIDependPathDic();
            if (const auto found = widgets.find(name); found != widgets.end())
                for (const std::string_view widget : found->second) scene.AddTemplate(widget, "");
        }
        PopUp::s_Shown.clear();
    }
    // An id of 0 leaves the award list empty, which the queue is expected to drop.
    void Award(int id) {
        TipsParam tips{.tipsType = TipsType::TIPS_AWARD, .tipsPath = "UICommonAwardTips"};
        if (id) tips.awardParam.awardDataList.push_back({.awardID = id});
        queue.Enqueue(tips);
    }
    void Unlock(MobaResDBMeta::ResSystemType system, const char* name) {
        TipsParam tips{.tipsType = TipsType::TIPS_UNLOCK, .tipsPath = "UIUnlock"};
        tips.unLockSystemParam.unLockSystemType = system;
        tips.unLockSystemParam.unLockSystemParam1 = name;
        queue.Enqueue(tips);
    }
    void LevelUp(int level, std::vector<UICommonAwardTipsData> gifts = {}) {
        TipsParam tips{.tipsType = TipsType::TIPS_PLAYERUP, .tipsPath = "UILevelUp"};
        tips.levelUpParam = {level, std::move(gifts)};
        queue.Enqueue(tips);
    }
    /// Opens and closes pop-ups until the queue is empty.
    std::vector<std::string> ShowAll() {
        // A round shows at most one pop-up, so ten rounds are plenty for the five that the longest
        // test expects. Closing the window at the end of a round lets the next one go on.
        for (int i = 0; i < 10; ++i) {
            queue.ShowNext();
            queue.ShowNext();  // waits for the pop-up that is open
            scene.Settle();
            for (const std::string& name : scene.ui.GetAllOpenWindow())
                scene.ui.DisableWindow(name);
        }
        // The exchange also empties the list, so a second ShowAll in the same test reports only
        // what is new.
        return std::exchange(PopUp::s_Shown, {});
    }
    WindowScene scene;
    UITipsQueueMgr queue;
};

TEST_F(UITipsQueueMgrTest, ShowsPopUpsInOrderWithoutDuplicates) {
    Award(3);
    Award(0);
    Unlock(SYSTEMTYPE_SHOP, "shop");
    Unlock(SYSTEMTYPE_SHOP, "shop again");
    // Level-ups that wait together become one, at the place of the first. Level 7 replaces 5 along
    // with its gifts, and 6 is dropped because it is lower. The gifts are not added up: the result
    // has 200 of item 1, not 300.
    LevelUp(5, {{.awardID = 1, .awardNum = 100}, {.awardID = 2, .awardNum = 10}});
    LevelUp(7, {{.awardID = 3, .awardNum = 1}, {.awardID = 1, .awardNum = 200}});
    LevelUp(6, {{.awardID = 2, .awardNum = 5}});
    Unlock(SYSTEMTYPE_MAIL, "mail");
    Award(4);
    EXPECT_THAT(ShowAll(), ElementsAre("award 3", "unlock shop", "level 7, 1 of 3, 200 of 1",
                                       "unlock mail", "award 4"));
    // Duplicates are sought only among waiting pop-ups, so a system that was shown before can be
    // announced again.
    Unlock(SYSTEMTYPE_SHOP, "shop");
    EXPECT_THAT(ShowAll(), ElementsAre("unlock shop"));
}

TEST_F(UITipsQueueMgrTest, FailedPopUpDoesNotBlockTheQueue) {
    // Three ways to fail come before the level-up: an unknown component, a root without a window,
    // and a name without a template. The queue must get past each of them by itself, as nothing is
    // closed in this loop.
    scene.AddTemplate("UI1stCharge", "<NoSuchComponent/>");
    queue.Enqueue({.tipsType = TipsType::TIPS_1ST, .tipsPath = "UI1stCharge"});
    scene.AddTemplate("UIMailTips", "");  // no window on its root
    queue.Enqueue({.tipsType = TipsType::TIPS_1ST, .tipsPath = "UIMailTips"});
    queue.Enqueue({.tipsType = TipsType::TIPS_1ST, .tipsPath = std::string_view("UINobody")});
    LevelUp(2);
    for (int i = 0; i < 5; ++i) {
        queue.ShowNext();
        scene.Settle();
    }
    EXPECT_THAT(PopUp::s_Shown, ElementsAre("level 2"));
}

TEST_F(UITipsQueueMgrTest, AnnouncesOneSkillAndClearsQueueOnAccountChange) {
    const auto skill = [this](int group) {
        TipsParam tips{.tipsType = TipsType::TIPS_UNLOCK, .tipsPath = "UIUnlock"};
        tips.unLockSystemParam.unlockType = UnlockType::SKILL;
        tips.unLockSystemParam.skillGroupID = group;
        tips.unLockSystemParam.unLockSystemParam1 = std::to_string(group);
        queue.Enqueue(tips);
    };
    // Of several skills that wait together only the first is announced, although their groups
    // differ.
    for (const int group : {11011, 12011}) skill(group);
    EXPECT_THAT(ShowAll(), ElementsAre("unlock 11011"));

    Award(1);
    // The award queued for the former account must not be shown to the new one.
    UIMainContext::AccountID = "somebody else";
    Award(2);
    EXPECT_THAT(ShowAll(), ElementsAre("award 2"));
    // The account is static and would otherwise carry over into later tests.
    UIMainContext::AccountID.clear();
}

}  // namespace
