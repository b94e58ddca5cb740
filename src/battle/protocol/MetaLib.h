#pragma once

#include <string_view>

namespace BattleProtocol {

/// Identifies this version of the battle protocol to the battle server.
struct MetaLib {
    /// Sent with every battle login; tells the server which messages this client was built with.
    static constexpr std::string_view getMd5Sum() { return "04f92be5250669c4258e59fb807f3d07"; }
    static constexpr std::string_view getName() { return "BattleProtocol"; }
    static constexpr int getVersion() { return 1; }
};

}  // namespace BattleProtocol
