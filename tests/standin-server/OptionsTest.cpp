/*
 * Turns lists of command-line words into server options and checks the result: one list of valid
 * values for the port, the accounts file and the faults, then several lists that must give no
 * options at all.
 */
#include "standin-server/Options.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

using standin::Options;
using Words = std::vector<const char*>;

TEST(StandinOptions, ParsesServerAndFaultOptions) {
    const auto options = Options::Parse(Words{"--port", "6666", "--accounts", "a.db", "--stall",
                                              "--cut", "0", "--only", "C2sPingReq", "--refuse",
                                              "ErrLoginPunish", "--lose", "20", "--delay", "250"});
    ASSERT_TRUE(options);
    EXPECT_EQ(options->port, 6666);
    EXPECT_EQ(options->accounts, "a.db");
    EXPECT_TRUE(options->faults.stalls);
    EXPECT_EQ(options->faults.cutAt, 0u);
    // The message name after --only is stored as the number of that message.
    EXPECT_EQ(options->faults.onlyRequest, 7);
    EXPECT_EQ(options->faults.refusal, "ErrLoginPunish");
    EXPECT_FALSE(options->faults.damages);
    EXPECT_EQ(options->lossPercent, 20);
    EXPECT_EQ(options->maxDelay, 250);
}

TEST(StandinOptions, RejectsInvalidArguments) {
    // Values just past a limit stand beside malformed ones: 65536 is one more than a 16-bit port
    // can hold.
    for (const Words& words : {Words{"--port", "65536"}, Words{"--port"}, Words{"--cut", "-1"},
                               Words{"--cut", "ten"}, Words{"--only", "C2sPongReq"},
                               Words{"--refuse", ""}, Words{"--lose", "100"}, Words{"stall"}})
        EXPECT_FALSE(Options::Parse(words)) << words.front();
}

}  // namespace
