/*
 * Opens the list of servers as the login screen does and checks its pages, the marks on the
 * servers and the entry for the last one played. The helpers turn each visible list into texts
 * with a star for a mark, so one comparison covers order, names and marks.
 */
#include "ui/lobby/UISelectServerMain.h"

#include <gmock/gmock.h>

#include "ui/lobby/LoginScreens.h"
#include "ui_framework/UIDeviceConfig.h"

using testing::ElementsAre;

namespace {

class UISelectServerMainTest : public LoginScreens {
  protected:
    static constexpr const char* kScreen = "UISelectServerMain";
    static constexpr const char* kPages = "scL/gr/m_TransRangeItemParent";
    static constexpr const char* kServers = "sc2/m_TransServerItemParent";

    UISelectServerMainTest() {
        UIManager::Instance()->ShowWindow(kScreen, UISelectServerMain::WindowSource::Login);
        EXPECT_TRUE(WaitUntil([] { return IsShown(kScreen); }));
    }
    /// The texts of a list, with a "*" behind each entry whose node `sign` is visible.
    static std::vector<std::string> Entries(const char* list, const char* text, const char* sign) {
        std::vector<std::string> entries;
        // Lets the list be rebuilt after a tap or a new opening before it is read.
        engine::Loop::Run(0.2f);
        const engine::Object* parent = Node(kScreen, list);
        // Child 0 is not an entry, so the entries count from 1.
        for (int i = 1; i < parent->ChildCount(); ++i)
            entries.push_back(parent->Child(i)->Find(text)->Get<engine::Text>()->GetText() +
                              (parent->Child(i)->Find(sign)->IsActive() ? "*" : ""));
        return entries;
    }
    static std::vector<std::string> Pages() {
        return Entries(kPages, "m_TxtServerRange", "m_GoLight");
    }
    static std::vector<std::string> Servers(const char* sign) {
        return Entries(kServers, "m_TxtServerName", sign);
    }
    // Pages count from 1 for the same reason: Open(3) taps the child for servers 21 to 30.
    static void Open(int page) {
        EXPECT_TRUE(
            engine::Pointer::Tap(Node(kScreen, kPages)->Child(page)->Find("m_BtnServerRangeItem")));
    }
};

TEST_F(UISelectServerMainTest, ShowsTenServersPerPageAndLastPlayedFirst) {
    const engine::Object* recent = Node(kScreen, "scL/gr/zuijin/m_BtnLastLogin/m_GoLastLight");
    // The player has not played on any server yet.
    EXPECT_THAT(Pages(), ElementsAre("1-10服", "11-20服", "21-30服"));
    // Without a last server the first one is offered. No page has a star, since the recent entry
    // is the one selected.
    EXPECT_THAT(Servers("m_TxtServerName/m_GoLvFlag"), ElementsAre("1号港*"));
    EXPECT_TRUE(recent->IsActive());
    UIManager& ui = *UIManager::Instance();
    ui.GetDeviceConfig()->SetDevLastLoginServersID(4);
    // Shows the window again, because the stored number is read on opening.
    ui.ShowWindow(kScreen, UISelectServerMain::WindowSource::Login);
    EXPECT_THAT(Servers("m_TxtServerName/m_GoLvFlag"), ElementsAre("4号港*"));

    Open(3);
    EXPECT_THAT(Pages(), ElementsAre("1-10服", "11-20服", "21-30服*"));
    EXPECT_FALSE(recent->IsActive());
    // The label promises 21 to 30, but the page lists just the five servers that exist. The same
    // list is read twice, once for each flag.
    EXPECT_THAT(Servers("m_TxtServerName/m_GoGryFlag"),
                ElementsAre("21号港*", "22号港", "23号港", "24号港*", "25号港"));
    EXPECT_THAT(Servers("m_TxtServerName/m_GoRedFlag"),
                ElementsAre("21号港", "22号港", "23号港*", "24号港", "25号港"));

    EXPECT_TRUE(engine::Pointer::Tap("UISelectServerMain/scL/gr/zuijin/m_BtnLastLogin"));
    // Going back to the recent entry must also remove the light from page 3.
    EXPECT_THAT(Pages(), ElementsAre("1-10服", "11-20服", "21-30服"));
    EXPECT_THAT(Servers("m_TxtServerName/m_GoLvFlag"), ElementsAre("4号港*"));
}

}  // namespace
