#pragma once

#include <memory>

/// See UIServersListConfig.h.
struct ServerNodeInfo;

/// A server from the server list; null when the player has not chosen one.
using ServerNode = std::shared_ptr<const ServerNodeInfo>;
