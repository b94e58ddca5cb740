/*
 * Checks that a callback compares equal by function and target, forwards its arguments to what it
 * was bound to, and can be called while empty.
 */
#include "engine_core/Callback.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

struct Counter {
    int total = 0;
    void Add(int amount) { total += amount; }
    void Subtract(int amount) { total -= amount; }
};

int Double(int value) {
    return value * 2;
}

TEST(Callback, IsEqualOnlyForTheSameFunctionOnTheSameTarget) {
    using Change = Callback<void(int)>;
    Counter a, b;
    const auto add = Change::Of<&Counter::Add>(&a);
    EXPECT_EQ(add, Change::Of<&Counter::Add>(&a));
    EXPECT_NE(add, Change::Of<&Counter::Add>(&b));
    EXPECT_NE(add, Change::Of<&Counter::Subtract>(&a));

    const Change lambda = [&a](int amount) { a.total = amount; };
    const Change copy = lambda;
    EXPECT_EQ(lambda, copy);
    // Two lambda expressions have different types even when their text is the same, so this one
    // does not equal the first.
    EXPECT_NE(lambda, Change([&a](int amount) { a.total = amount; }));
}

TEST(Callback, CallsItsTargetAndIsEmptyByDefault) {
    Counter counter;
    Callback<void(int)>::Of<&Counter::Add> (&counter)(5);
    EXPECT_EQ(counter.total, 5);
    EXPECT_EQ(Callback<int(int)>::Of<&Double>()(21), 42);

    const Callback<int(int)> none;
    EXPECT_FALSE(none);
    // An empty callback returns zero, where an empty std::function would throw.
    EXPECT_EQ(none(3), 0);
}

}  // namespace
}  // namespace engine
