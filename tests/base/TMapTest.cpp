/*
 * Checks that TMap iterates in the order of insertion, whatever was removed or overwritten, and
 * how it treats missing and duplicate keys.
 */
#include "base/TMap.h"

#include <gtest/gtest.h>

#include <string>

namespace MOBA {
namespace {

std::string Text(const TMap<std::string, int>& map) {
    std::string text;
    for (auto [key, value] : map) text += key + std::to_string(value) + ' ';
    return text;
}

TEST(TMap, IteratesInInsertionOrder) {
    TMap<std::string, int> map;
    // The size is read before each Add, so the values number the keys from 0 to 3.
    for (const char* key : {"wall", "gate", "tower", "mine"}) map.Add(key, map.Size());
    // Overwriting a value keeps the key's place.
    map.Set("wall", 7);
    EXPECT_EQ(Text(map), "wall7 gate1 tower2 mine3 ");

    // The removals hit the middle, the front and the end. Wall then returns behind gate, as it
    // lost its old place.
    EXPECT_TRUE(map.Remove("tower"));
    EXPECT_TRUE(map.Remove("wall"));
    EXPECT_TRUE(map.Remove("mine"));
    EXPECT_FALSE(map.Remove("mine"));
    map.Set("wall", 8);
    EXPECT_EQ(Text(map), "gate1 wall8 ");

    const TMap<std::string, int> moved = std::move(map);
    EXPECT_EQ(Text(moved), "gate1 wall8 ");
    EXPECT_EQ(Text(map), "");
    map.Add("new", 1);
    map.Clear();
    map.Add("newer", 2);
    EXPECT_EQ(Text(map), "newer2 ");
}

TEST(TMap, DetectsMissingAndDuplicateKeys) {
    TMap<int, int> map;
    map.Add(5, 50);
    int value = 1;
    EXPECT_TRUE(map.TryGetValue(5, value));
    EXPECT_EQ(value, 50);
    EXPECT_FALSE(map.TryGetValue(6, value));
    // A failed lookup resets the output to 0 instead of leaving the 50.
    EXPECT_EQ(value, 0);
    EXPECT_TRUE(map.ContainsValue(50));
    EXPECT_FALSE(map.ContainsValue(5));
    EXPECT_THROW(map[6], std::out_of_range);
    EXPECT_THROW(map.Add(5, 51), std::invalid_argument);
    EXPECT_EQ(map[5], 50);
    EXPECT_EQ(map.Size(), 1);
}

}  // namespace
}  // namespace MOBA
