#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <initializer_list>
#include <string_view>
#include <utility>
#include <vector>

/// A table row of `size` zero bytes, with `parts` written at the given offsets.
template <class Row>
Row RowWith(int32_t size, std::initializer_list<std::pair<int, std::string_view>> parts) {
    std::vector<uint8_t> bytes(static_cast<size_t>(size));
    for (const auto& [offset, part] : parts) std::ranges::copy(part, bytes.begin() + offset);
    Row row;
    int32_t used = 0;
    EXPECT_EQ(row.load(bytes, size, used, 0), 0);
    EXPECT_EQ(used, size);
    return row;
}
