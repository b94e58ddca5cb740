#pragma once

#include <cstdint>

/// Why a connection ended. All devices use the error codes of Windows Sockets, so that the numbers
/// that players report always mean the same.
namespace SocketErrors {

inline constexpr int32_t None = 0;
inline constexpr int32_t Unknown = -1;
inline constexpr int32_t ConnectionReset = 10054;
inline constexpr int32_t NoBufferSpace = 10055;  // also for invalid packets
inline constexpr int32_t NotConnected = 10057;
inline constexpr int32_t TimedOut = 10060;
inline constexpr int32_t ConnectionRefused = 10061;
inline constexpr int32_t Disconnecting = 10101;  // the peer closed the connection normally
inline constexpr int32_t HostNotFound = 11001;

/// Converts an errno value.
int32_t Of(int error);

}  // namespace SocketErrors
