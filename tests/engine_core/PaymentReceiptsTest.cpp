/*
 * Checks that two PaymentReceipts objects on the same folder, one adding and one asking, see the
 * same order, and that empty names and names with a path are refused.
 */
#include "engine_core/PaymentReceipts.h"

#include <gtest/gtest.h>

#include "TemporaryFolder.h"

namespace engine {
namespace {

TEST(PaymentReceiptsTest, SharesOrdersThroughFolderAndRejectsInvalidNames) {
    const TemporaryFolder folder;
    const PaymentReceipts client(folder.Path()), server(folder.Path());
    EXPECT_FALSE(server.Has("12"));
    EXPECT_TRUE(client.Add("12"));
    EXPECT_TRUE(server.Has("12"));
    for (const char* order : {"", "..", "../12", "/tmp/12"})
        EXPECT_FALSE(client.Add(order)) << order;
}

}  // namespace
}  // namespace engine
