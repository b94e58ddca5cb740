/*
 * Parses XML server lists and checks which servers and addresses survive, how they are looked up
 * and how their addresses are replaced. The fixture makes a temporary folder the root of the text
 * assets; Read writes a list there and parses it into the same object, which replaces the earlier
 * list. The last test has no fixture and checks the list found without a replaced root.
 */
#include "session/UIServersListConfig.h"

#include <gmock/gmock.h>

#include "LogCapture.h"
#include "engine_core/TextAssets.h"
#include "session/BuildFlags.h"

using testing::HasSubstr;

namespace {

struct UIServersListConfigTest : testing::Test {
    UIServersListConfigTest() { engine::TextAssets::SetRoots({folder.Path()}); }
    ~UIServersListConfigTest() override {
        engine::TextAssets::SetRoots({});
        BuildFlags::bGov = false;
    }
    bool Read(std::string_view xml) {
        engine::Files::Write(folder / std::string(UIServersListConfig::ServerListPath), xml);
        return servers.ReadServersXml();
    }
    // Declared before servers, so it exists before that object is built and outlives it.
    LogCapture log;
    TemporaryFolder folder;
    UIServersListConfig servers;
};

// Of the first server's four addresses two are usable: b.example has no port and c.example has
// port 0, while the line breaks around d.example are trimmed. The second server has no address and
// an ID that is not a number, which is read as 0.
constexpr std::string_view kTwoServers = R"(<SeversList>
    <Servers><ServersID>4</ServersID><ServersIP>a.example:7001</ServersIP>
        <ServersIP>b.example</ServersIP><ServersIP>c.example:0</ServersIP>
        <ServersIP>
            d.example:7002
        </ServersIP><Status>1</Status></Servers>
    <Servers><ServersID>five</ServersID><IsGov>1</IsGov></Servers></SeversList>)";

TEST_F(UIServersListConfigTest, ReadsServersAndSkipsInvalidAddresses) {
    ASSERT_TRUE(Read(kTwoServers));
    ASSERT_EQ(servers.GetServersList().size(), 2u);
    const auto server = servers.GetGetServersByServersID(4);
    ASSERT_EQ(server->IpAddr.size(), 2u);
    EXPECT_EQ(server->IpAddr[1].ServersIP, "d.example");
    EXPECT_EQ(server->IpAddr[1].ServerrsPort, 7002);
    EXPECT_THAT(log.Text(), HasSubstr("ReadServersXmlServersIPerror:b.example"));
    // The 0 is the ID that "five" became, not an index; this server is at index 1 and stays in the
    // list.
    EXPECT_THAT(log.Text(), HasSubstr("server 0 has no address"));
    EXPECT_EQ(servers.GetGetServersByIndex(1)->ServersID, 0);
    EXPECT_EQ(servers.GetGetServersByIndex(-1), nullptr);
    EXPECT_EQ(servers.GetGetServersByIndex(2), nullptr);

    // With this flag just the servers marked IsGov are kept, so the second server moves to index
    // 0.
    BuildFlags::bGov = true;
    ASSERT_TRUE(Read(kTwoServers));
    ASSERT_EQ(servers.GetServersList().size(), 1u);
    EXPECT_TRUE(servers.GetGetServersByIndex(0)->IsGov);
}

TEST_F(UIServersListConfigTest, ListedAddressesCanBeOverridden) {
    // A single override serves both servers, even the one that lists no address. With two
    // overrides, the first server gets port 7 and the second port 8.
    UIServersListConfig::AddressOverrides = {{"127.0.0.1", 7}};
    ASSERT_TRUE(Read(kTwoServers));
    EXPECT_EQ(servers.GetGetServersByIndex(0)->IpAddr.at(0).ServerrsPort, 7);
    EXPECT_EQ(servers.GetGetServersByIndex(1)->IpAddr.at(0).ServerrsPort, 7);
    UIServersListConfig::AddressOverrides.push_back({"127.0.0.1", 8});
    ASSERT_TRUE(Read(kTwoServers));
    EXPECT_EQ(servers.GetGetServersByIndex(0)->IpAddr.at(0).ServerrsPort, 7);
    EXPECT_EQ(servers.GetGetServersByIndex(1)->IpAddr.at(0).ServerrsPort, 8);
    // The overrides are static and the fixture does not reset them.
    UIServersListConfig::AddressOverrides.clear();
}

TEST_F(UIServersListConfigTest, DamagedListIsTreatedAsEmpty) {
    // In turn: no text, a list that is cut off, a wrong root element, and text that is not XML.
    for (const char* xml : {"", "<SeversList><Servers>", "<Servers/>", "servers"}) {
        EXPECT_FALSE(Read(xml)) << xml;
        EXPECT_TRUE(servers.GetServersList().empty()) << xml;
        // 0 is also the ID given to unreadable IDs, so this shows that no half-read entry is left.
        EXPECT_EQ(servers.GetGetServersByServersID(0), nullptr);
    }
}

TEST(ShippedServersTest, EveryServerHasAddressesAndNames) {
    UIServersListConfig servers;
    ASSERT_TRUE(servers.ReadServersXml());
    ASSERT_FALSE(servers.GetServersList().empty());
    for (const auto& server : servers.GetServersList()) {
        EXPECT_FALSE(server->IpAddr.empty());
        EXPECT_FALSE(server->ServersName().empty() || server->ServersName_EN.empty());
    }
}

}  // namespace
