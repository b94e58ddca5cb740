/*
 * Checks message passing between game logic and windows, partly at compile time and partly by
 * running it. The static assertions pin which argument types a message accepts, and the test pins
 * what a broadcast does when its listeners change the list or throw.
 */
#include "ui/framework/UIMessager.h"

#include <gmock/gmock.h>

#include "tables/growth/Economy.h"
#include "ui/framework/UIManager.h"

using MobaResDBMeta::MoneyType;
using testing::ElementsAre;
using UI::UIMessager;

namespace {

constexpr UIMessage<MoneyType, int> kMoneyChanged{1};

// True if the call compiles. The message is a template argument, so its own type decides which
// arguments fit.
template <auto message, class... Args>
concept CanPost = requires(Args... args) {
    UIManager::PostMessage(message, args...);
};

// Servers send plain numbers: one that nobody converted would reach no window.
static_assert(CanPost<kMoneyChanged, MoneyType, int>);
static_assert(!CanPost<kMoneyChanged, int, int>);
static_assert(!CanPost<kMoneyChanged, MoneyType>);

class UIMessagerTest : public testing::Test {
  protected:
    // Listeners outlive a test and capture its locals by reference, so they must be gone before
    // another broadcast.
    ~UIMessagerTest() override { UIMessager::Cleanup(); }
};

TEST_F(UIMessagerTest, ListenersMayLeaveAndFailWhileTheyAreCalled) {
    const auto message = UILogicMsgIDDef::LOGIC_SURRENDER_RESULT;
    std::vector<std::string> heard;
    using Listener = engine::Callback<void(int)>;
    Listener last = [&](int) { heard.push_back("last"); };
    Listener first = [&](int result) {
        heard.push_back("first " + std::to_string(result));
        // Leaves while it is being called, and takes out a listener whose turn has not come yet.
        UIMessager::RemoveListener(message, first);
        UIMessager::RemoveListener(message, last);
        throw std::runtime_error("this one alone");
    };
    UIMessager::AddListener(message, first);
    UIMessager::AddListener(message, last);
    UIMessager::AddListener(message, [&](int) { heard.push_back("other"); });
    UIMessager::Broadcast(message, 3);
    UIMessager::Broadcast(message, 4);
    // In the first broadcast "last" is skipped and the exception does not keep "other" from its
    // call; in the second only "other" remains.
    EXPECT_THAT(heard, ElementsAre("first 3", "other", "other"));
    // Removing a listener that has already left must do no harm.
    UIMessager::RemoveListener(message, first);
}

}  // namespace
