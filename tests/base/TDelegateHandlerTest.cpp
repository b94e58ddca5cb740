/*
 * Checks the order in which a handler list calls its entries, and what happens when an entry
 * changes the list while it is being called.
 */
#include "base/TDelegateHandler.h"

#include <gtest/gtest.h>

#include <string>

namespace MOBA {
namespace {

struct DelegateHandlerTest : testing::Test {
    TDelegateHandler<char> handler;
    std::string calls;

    using Handler = TDelegateHandler<char>::Handler;
    Handler first = [this](char c) { calls += {'1', c, ' '}; };
    Handler second = [this](char c) { calls += {'2', c, ' '}; };

    std::string Do(char c) {
        calls.clear();
        handler.Do(c);
        return calls;
    }
};

TEST_F(DelegateHandlerTest, CallsInOrderAddedAndRemovesFirstMatch) {
    EXPECT_EQ(Do('a'), "");
    handler + first + second + first + Handler();
    EXPECT_EQ(Do('a'), "1a 2a 1a ");
    // Only the first of the two equal entries goes, which leaves second and then first.
    handler - first - Handler();
    EXPECT_EQ(Do('b'), "2b 1b ");
}

TEST_F(DelegateHandlerTest, RemovalDuringCallIsImmediateAndAdditionWaits) {
    // In call 'a', second is removed before its turn and first is added too late to run. Call 'b'
    // adds another first, but runs only the earlier one.
    const Handler change = [this](char) { handler - second + first; };
    handler + change + second;
    EXPECT_EQ(Do('a'), "");
    EXPECT_EQ(Do('b'), "1b ");

    const Handler clear = [this](char) { handler.Clear(); };
    handler.Clear();
    handler + first + clear + second;
    EXPECT_EQ(Do('c'), "1c ");
}

}  // namespace
}  // namespace MOBA
