#pragma once

#include <memory>

/// See UIServersListConfig.h.
struct ServerNodeInfo;

/// A server that the player can choose; none where he has not.
using ServerNode = std::shared_ptr<const ServerNodeInfo>;
