#pragma once

#include <array>
#include <cstdint>
#include <span>

using Md5Digest = std::array<uint8_t, 16>;

/// Tells whether bytes are the same, not whom they come from.
Md5Digest Md5(std::span<const uint8_t> bytes);
