/*
 * Pins the behaviour of TList that callers can observe beyond its items: how storage grows, what
 * stays in unused slots, in which order Sort compares, and what a loop sees when the list changes
 * under it. ListOf builds a list through Add, and Items reads it back through iteration, so it
 * shows only the counted items. The index operator reaches further, to the end of the storage, and
 * the tests use it to look at the slots behind the last item.
 */
#include "base/TList.h"

#include <gmock/gmock.h>

#include <stdexcept>
#include <vector>

#include "engine_core/Vector.h"

namespace MOBA {
namespace {

using testing::ElementsAre;

TList<int> ListOf(std::initializer_list<int> items) {
    TList<int> list;
    for (const int item : items) list.Add(item);
    return list;
}

std::vector<int> Items(const TList<int>& list) {
    std::vector<int> items;
    for (const int item : list) items.push_back(item);
    return items;
}

int Ascending(int left, int right) {
    return left - right;
}

TEST(TList, StartsWithoutStorageAndDoublesFrom32) {
    TList<int> list;
    EXPECT_THROW(list[0], std::out_of_range);
    EXPECT_EQ(list.ToArray(), nullptr);
    EXPECT_FALSE(list.Remove(0));
    list.RemoveAt(0);
    EXPECT_THAT(Items(list), ElementsAre());

    for (int i = 0; i < 33; ++i) {
        list.Add(i);
        const int capacity = i < 32 ? 32 : 64;
        // The last slot reads 0 until the item with that index arrives: list[31] becomes 31 at i =
        // 31, and at i = 32 the storage has 64 slots, with list[63] still 0.
        EXPECT_EQ(list[capacity - 1], i == capacity - 1 ? i : 0);
        EXPECT_THROW(list[capacity], std::out_of_range);
    }
    EXPECT_THROW(list[-1], std::out_of_range);
    EXPECT_EQ(list[31], 31);
}

TEST(TList, ClearKeepsOldValuesInStorage) {
    TList<int> list = ListOf({7, 8});
    list.Clear();
    EXPECT_EQ(list.Count(), 0);
    EXPECT_EQ(list[0], 7);
    // The new item overwrites the 7 in slot 0, while slot 1 keeps its 8.
    list.Add(9);
    EXPECT_THAT(Items(list), ElementsAre(9));
    EXPECT_EQ(list[1], 8);
    list.Release();
    EXPECT_THROW(list[0], std::out_of_range);
}

TEST(TList, ToArrayReturnsOwnStorageTrimmedToSize) {
    TList<int> list = ListOf({1, 2, 3, 4, 5});
    int* array = list.ToArray();
    array[4] = 50;
    EXPECT_EQ(list[4], 50);
    // Trimming leaves exactly five slots, so index 5 is now outside the storage; the next Add
    // grows it to 32 again, not to 10.
    EXPECT_THROW(list[5], std::out_of_range);
    list.Add(6);
    EXPECT_EQ(list[31], 0);
    EXPECT_THROW(list[32], std::out_of_range);
    EXPECT_THAT(Items(list), ElementsAre(1, 2, 3, 4, 50, 6));
}

TEST(TList, RemovalPreservesOrder) {
    TList<int> list = ListOf({1, 2, 3, 1});
    EXPECT_TRUE(list.Remove(1));
    EXPECT_THAT(Items(list), ElementsAre(2, 3, 1));
    // The slot freed at the end is reset to 0, unlike after Clear.
    EXPECT_EQ(list[3], 0);
    list.RemoveAt(0);
    // Indices -1 and 2 are outside the two items left, and are ignored.
    list.RemoveAt(-1);
    list.RemoveAt(2);
    EXPECT_THAT(Items(list), ElementsAre(3, 1));
    EXPECT_FALSE(list.Contains(2));

    list = ListOf({5, 1, 4, 2, 3});
    list.Retain([](int item) { return item != 1 && item != 2; });
    EXPECT_THAT(Items(list), ElementsAre(5, 4, 3));
    EXPECT_EQ(list[3], 0);
}

TEST(TList, ComparesVectorsExactly) {
    TList<engine::Vec3> list;
    list.Add({1, 2, 3});
    EXPECT_TRUE(list.Contains({1, 2, 3}));
    EXPECT_FALSE(list.Contains({1, 2, 3.000001f}));
}

TEST(TList, SortIsStableWithFixedComparisonOrder) {
    struct Comparison {
        int left, right;
        bool operator==(const Comparison&) const = default;
    };
    std::vector<Comparison> comparisons;
    const auto ascending = [&comparisons](int left, int right) {
        comparisons.push_back({left, right});
        return left - right;
    };
    TList<int> list = ListOf({1, 2, 3, 5, 4});
    list.Sort(ascending);
    EXPECT_THAT(Items(list), ElementsAre(1, 2, 3, 4, 5));
    // The first pass compares all neighbours and swaps 5 and 4. The second starts at index 1, not
    // 0, and finds nothing to swap, which ends the sort. Comparators with side effects depend on
    // this sequence.
    EXPECT_THAT(comparisons,
                ElementsAre(Comparison{1, 2}, Comparison{2, 3}, Comparison{3, 5}, Comparison{5, 4},
                            Comparison{2, 3}, Comparison{3, 4}, Comparison{4, 5}));

    TList<int> tens = ListOf({32, 11, 31, 12, 21});
    tens.Sort([](int left, int right) { return left / 10 - right / 10; });
    // Items that compare equal keep their order: 32 stays before 31, and 11 before 12.
    EXPECT_THAT(Items(tens), ElementsAre(11, 12, 21, 32, 31));

    int calls = 0;
    TList<int> same = ListOf({3, 1, 2});
    same.Sort([&calls](int, int) { return ++calls, 0; });
    EXPECT_THAT(Items(same), ElementsAre(3, 1, 2));
    // One pass over three items takes two comparisons, and without a swap no other pass follows.
    EXPECT_EQ(calls, 2);

    TList<int> one = ListOf({1});
    one.Sort([](int, int) -> int { throw std::logic_error("nothing to compare"); });
    TList<int> backwards = ListOf({5, 4, 3, 2, 1});
    backwards.Sort(Ascending);
    EXPECT_THAT(Items(backwards), ElementsAre(1, 2, 3, 4, 5));
}

TEST(TList, CanBeModifiedDuringIteration) {
    TList<int> list = ListOf({1, 2, 3});
    std::vector<int> seen;
    for (const int item : list) {
        seen.push_back(item);
        // The removal moves 2 into the slot just visited, so the loop goes on with 3 and skips 2.
        // The added 4 is still visited, because the end isn't fixed when the loop starts.
        if (item == 1) list.Remove(1);
        if (item == 3) list.Add(4);
    }
    EXPECT_THAT(seen, ElementsAre(1, 3, 4));
}

}  // namespace
}  // namespace MOBA
