#pragma once

#include <gtest/gtest.h>

#include <cstdint>
#include <cstdio>
#include <string>
#include <vector>

#include "codec/Record.h"

// Helpers for records in wire form.

using Bytes = std::vector<uint8_t>;

/// Packs a record into no more room than `capacity`, and fails the test when that isn't possible.
template <class Record>
Bytes Packed(const Record& record, int32_t capacity = 16384) {
    Bytes bytes(static_cast<size_t>(capacity));
    int32_t used = 0;
    EXPECT_EQ(record.pack(bytes, capacity, used, 0), VornError::VORN_NO_ERROR);
    bytes.resize(static_cast<size_t>(used));
    return bytes;
}

template <class Record>
VornError::ErrorType PackResult(const Record& record) {
    Bytes bytes(16384);
    int32_t used = 0;
    return record.pack(bytes, 16384, used, 0);
}

template <class Record>
VornError::ErrorType Unpack(Record& record, const Bytes& bytes) {
    int32_t used = 0;
    return record.unpack(bytes, static_cast<int32_t>(bytes.size()), used, 0);
}

inline std::string Hex(const Bytes& bytes) {
    std::string digits;
    for (const uint8_t byte : bytes) {
        char two[3];
        std::snprintf(two, sizeof(two), "%02x", byte);
        digits += two;
    }
    return digits;
}
