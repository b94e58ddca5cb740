#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "session/ServerNode.h"

struct ServerIPPort {
    std::string ServersIP;  // a name or an address
    int ServerrsPort = 0;
};

struct ServerNodeInfo {
    int ZoneID = 0;
    int ServersID = 0;
    std::vector<ServerIPPort> IpAddr;  // any of them leads to the server; may be empty
    int Status = 0;                    // 0: being maintained, 1: smooth, 2: full
    bool bRecommend = false;
    std::string ServersName_SCN, ServersName_EN, ServersName_FCN;
    bool IsGov = false;  // shown while the version check asks for such servers only

    /// In the player's language.
    const std::string& ServersName() const;
};

/// The servers among which the player chooses, as the client ships with them.
class UIServersListConfig {
  public:
    static constexpr std::string_view ServerListPath = "Assets/Res/data/UI/serverlist.xml";

    /// "10.0.0.2:6666", also with a name in front; none for anything else.
    static std::optional<ServerIPPort> ParseAddress(std::string_view text);
    /// Instead of those in the list, when there are any: one for each server, the last one for all
    /// that follow.
    static inline std::vector<ServerIPPort> OnlyAddresses;

    void OnInit() { ReadServersXml(); }
    /// False, with the reason in the log, when the list is missing or damaged.
    bool ReadServersXml();

    const std::vector<ServerNode>& GetServersList() const { return m_ServersList; }
    ServerNode GetGetServersByServersID(int serversID) const;
    ServerNode GetGetServersByIndex(int index) const;

  private:
    std::vector<ServerNode> m_ServersList;
};
