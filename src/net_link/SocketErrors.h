#pragma once

#include <cstdint>

/// Why a link has ended, in the numbers of Windows Sockets: players report them, whatever their
/// device.
namespace SocketErrors {

inline constexpr int32_t None = 0;
inline constexpr int32_t Unknown = -1;
inline constexpr int32_t ConnectionReset = 10054;
inline constexpr int32_t NoBufferSpace = 10055;  // or what came was no packet
inline constexpr int32_t NotConnected = 10057;
inline constexpr int32_t TimedOut = 10060;
inline constexpr int32_t ConnectionRefused = 10061;
inline constexpr int32_t Disconnecting = 10101;  // the peer has closed the link in good order
inline constexpr int32_t HostNotFound = 11001;

/// For the number that a system call left in errno.
int32_t Of(int error);

}  // namespace SocketErrors
