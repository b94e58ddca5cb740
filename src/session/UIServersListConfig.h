#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "session/ServerNode.h"

struct ServerIPPort {
    std::string ServersIP;  // host name or address
    int ServerrsPort = 0;
};

struct ServerNodeInfo {
    int ZoneID = 0;
    int ServersID = 0;
    std::vector<ServerIPPort> IpAddr;  // alternative addresses of the server; may be empty
    int Status = 0;                    // 0: maintenance, 1: smooth, 2: full
    bool bRecommend = false;
    std::string ServersName_SCN, ServersName_EN, ServersName_FCN;
    bool IsGov = false;  // a review server: only these are listed while BuildFlags::bGov is set

    /// The name in the player's language.
    const std::string& ServersName() const;
};

/// The server list that ships with the client.
class UIServersListConfig {
  public:
    static constexpr std::string_view ServerListPath = "Assets/Res/data/UI/serverlist.xml";

    /// Parses "10.0.0.2:6666", with an address or a host name. None without a valid port.
    static std::optional<ServerIPPort> ParseAddress(std::string_view text);
    /// If not empty, replaces the addresses in the list: one entry per server, with the last entry
    /// used for all further servers.
    static inline std::vector<ServerIPPort> AddressOverrides;

    void OnInit() { ReadServersXml(); }
    /// False, with the reason in the log, when the list is missing or damaged.
    bool ReadServersXml();

    const std::vector<ServerNode>& GetServersList() const { return m_ServersList; }
    ServerNode GetGetServersByServersID(int serversID) const;
    ServerNode GetGetServersByIndex(int index) const;

  private:
    std::vector<ServerNode> m_ServersList;
};
