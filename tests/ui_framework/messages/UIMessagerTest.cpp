/*
 * Checks the messages of the user interface in three ways: the compiler must reject wrong
 * arguments, no two messages may share a number, and a broadcast must cope with listeners that
 * unregister or throw while it runs. Listeners are kept in static state, so the fixture cleans up
 * after each test.
 */
#include "ui_framework/messages/UIMessager.h"

#include <gmock/gmock.h>

#include <regex>

#include "engine_core/Files.h"
#include "tables/growth/Economy.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/UIMsgIDDef.h"

using MobaResDBMeta::MoneyType;
using testing::ElementsAre;
using UI::UIMessager;

namespace {

constexpr UIMessage<MoneyType, int> kMoneyChanged{1};

// True if a post with these argument types compiles. This lets a wrong call be tested without
// breaking the build.
template <auto message, class... Args>
concept CanPost = requires(Args... args) {
    UIManager::PostMessage(message, args...);
};

// Servers send plain numbers. A number that was not converted would reach no window.
static_assert(CanPost<kMoneyChanged, MoneyType, int>);
// A plain int does not turn into MoneyType by itself, and the next line lacks the second argument.
static_assert(!CanPost<kMoneyChanged, int, int>);
static_assert(!CanPost<kMoneyChanged, MoneyType>);

/// Handlers are found by the number alone, whatever the arguments.
TEST(UIMsgIDDef, EveryMessageHasUniqueNumber) {
    std::map<int, std::string> names;
    const std::string folder = "src/ui_framework/messages/";
    const std::regex message(R"((\w+)\{\s*(\d+)\};)");
    for (const std::string& file : engine::Files::List(folder)) {
        const std::string text = engine::Files::Read(folder + file).value();
        for (std::sregex_iterator found(text.begin(), text.end(), message), end; found != end;
             ++found) {
            // If the number is taken, emplace keeps the first entry, so "other" names the message
            // that already has it.
            const auto [other, isNew] = names.emplace(std::stoi((*found)[2]), (*found)[1]);
            EXPECT_TRUE(isNew) << file << ": " << (*found)[1] << " has the number of "
                               << other->second;
        }
    }
    // Guards the test itself: if the pattern matched nothing, the loop above would pass without
    // checking anything.
    EXPECT_EQ(names[UIMsgIDDef::BATTLE_ACTOR_DEAD.id], "BATTLE_ACTOR_DEAD");
}

class UIMessagerTest : public testing::Test {
  protected:
    ~UIMessagerTest() override { UIMessager::Cleanup(); }
};

TEST_F(UIMessagerTest, ListenersCanUnregisterOrThrowDuringBroadcast) {
    const auto message = UILogicMsgIDDef::LOGIC_SURRENDER_RESULT;
    std::vector<std::string> calls;
    using Listener = engine::Callback<void(int)>;
    Listener last = [&](int) { calls.push_back("last"); };
    // Captured by reference, since the listener has to pass itself to RemoveListener.
    Listener first = [&](int result) {
        calls.push_back("first " + std::to_string(result));
        UIMessager::RemoveListener(message, first);
        UIMessager::RemoveListener(message, last);
        throw std::runtime_error("this one alone");
    };
    UIMessager::AddListener(message, first);
    UIMessager::AddListener(message, last);
    UIMessager::AddListener(message, [&](int) { calls.push_back("other"); });
    UIMessager::Broadcast(message, 3);
    UIMessager::Broadcast(message, 4);
    // "last" is removed before its turn and is not called even in the running broadcast. The
    // exception does not keep "other" from being called, and the second broadcast reaches "other"
    // alone.
    EXPECT_THAT(calls, ElementsAre("first 3", "other", "other"));
    UIMessager::RemoveListener(message, first);
}

}  // namespace
