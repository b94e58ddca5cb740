#pragma once

#include <array>
#include <cstdint>
#include <span>

using Md5Digest = std::array<uint8_t, 16>;

/// For detecting changes only: MD5 is not secure against forgery.
Md5Digest Md5(std::span<const uint8_t> bytes);
