/*
 * Times integer vector maths, sine, random numbers and a list, and registers a standard C++
 * counterpart right after each one. The vector and sine pairs go through ForEach over one shared
 * set of offsets. The double set is converted from the integer set, so both sides compute on the
 * same values. The list pair shares RefillAndWalk in the same way, with lambdas hiding the
 * different method names.
 */
#include <benchmark/benchmark.h>

#include <array>
#include <cmath>
#include <random>
#include <vector>

#include "base/LogicVector3.h"
#include "base/RandomMgr.h"
#include "base/TList.h"

// Frequent operations of a battle, each compared with what C++ itself offers.

namespace MOBA {
namespace {

constexpr int kSamples = 256;

/// Offsets between units: up to 20 metres apart.
const std::array<LogicVector3, kSamples>& Offsets() {
    // Built on the first call and then kept. The fixed seed gives the same offsets in each run, so
    // times from different runs can be compared.
    static const auto offsets = [] {
        RandomMgr random;
        random.OnInit(7);
        std::array<LogicVector3, kSamples> made;
        for (LogicVector3& v : made)
            v = {random.RandomInt(-200000, 200000), 0, random.RandomInt(-200000, 200000)};
        return made;
    }();
    return offsets;
}

struct Doubles {
    double x, y, z;
    double Length() const { return std::sqrt(x * x + y * y + z * z); }
};
const std::array<Doubles, kSamples>& DoubleOffsets() {
    static const auto offsets = [] {
        std::array<Doubles, kSamples> made;
        for (int i = 0; i < kSamples; ++i) {
            const LogicVector3& v = Offsets()[i];
            // The integers count ten-thousandths: 150000 becomes 15.0.
            made[i] = {v.x / 1e4, v.y / 1e4, v.z / 1e4};
        }
        return made;
    }();
    return offsets;
}

// One iteration covers all 256 samples, so the reported time is for 256 calls. The items per
// second give the speed of a single call.
template <class Samples, class Function>
void ForEach(benchmark::State& state, const Samples& samples, Function function) {
    for (auto _ : state)
        for (const auto& sample : samples) benchmark::DoNotOptimize(function(sample));
    state.SetItemsProcessed(state.iterations() * static_cast<int64_t>(samples.size()));
}

/// More than twice as slow as the alternative, as is Normalize: the square root that all clients
/// share takes several divisions, each of which waits for the one before.
void Length(benchmark::State& state) {
    ForEach(state, Offsets(), [](const LogicVector3& v) { return v.magnitudeD4(); });
}
void Length_double(benchmark::State& state) {
    ForEach(state, DoubleOffsets(), [](const Doubles& v) { return v.Length(); });
}
BENCHMARK(Length);
BENCHMARK(Length_double);

void Normalize(benchmark::State& state) {
    // Takes the vector by value, because NormalizeD4 changes it in place and the samples are
    // shared and const.
    ForEach(state, Offsets(), [](LogicVector3 v) {
        v.NormalizeD4();
        return v;
    });
}
void Normalize_double(benchmark::State& state) {
    ForEach(state, DoubleOffsets(), [](const Doubles& v) {
        const double length = v.Length();
        return Doubles{v.x / length, v.y / length, v.z / length};
    });
}
BENCHMARK(Normalize);
BENCHMARK(Normalize_double);

void Sine(benchmark::State& state) {
    // Sine_double gets the same x divided by 10,000, so both take the sine of the same angle.
    ForEach(state, Offsets(), [](const LogicVector3& v) { return MathUtils::SinD4(v.x); });
}
void Sine_double(benchmark::State& state) {
    ForEach(state, DoubleOffsets(), [](const Doubles& v) { return std::sin(v.x); });
}
BENCHMARK(Sine);
BENCHMARK(Sine_double);

void Random(benchmark::State& state) {
    RandomMgr random;
    random.OnInit(7);
    // One number per iteration: unlike with ForEach, the reported time is that of a single call.
    for (auto _ : state) benchmark::DoNotOptimize(random.RandomInt(0, 10000));
}
void Random_minstd(benchmark::State& state) {
    std::minstd_rand random(7);
    std::uniform_int_distribution<int> range(0, 10000);
    for (auto _ : state) benchmark::DoNotOptimize(range(random));
}
BENCHMARK(Random);
BENCHMARK(Random_minstd);

/// Refills a list, as every logic frame does, and reads it by index.
template <class List, class Clear, class Add, class Count>
void RefillAndWalk(benchmark::State& state, List& list, Clear clear, Add add, Count count) {
    for (auto _ : state) {
        clear();
        for (int i = 0; i < kSamples; ++i) add(i);
        // Makes the compiler treat the stored elements as used and possibly changed, so it can't
        // compute the sum below without reading the list.
        benchmark::ClobberMemory();
        int sum = 0;
        // Asks for the count in each pass, so that its cost is part of the walk. The sum is 0 + 1
        // + ... + 255 = 32640.
        for (int i = 0; i < count(); ++i) sum += list[i];
        benchmark::DoNotOptimize(sum);
    }
    state.SetItemsProcessed(state.iterations() * kSamples);
}
void List(benchmark::State& state) {
    TList<int> list;
    RefillAndWalk(
        state, list, [&] { list.Clear(); }, [&](int i) { list.Add(i); },
        [&] { return list.Count(); });
}
void List_vector(benchmark::State& state) {
    // After the first refill push_back no longer allocates, since clear keeps the capacity.
    std::vector<int> list;
    RefillAndWalk(
        state, list, [&] { list.clear(); }, [&](int i) { list.push_back(i); },
        [&] { return static_cast<int>(list.size()); });
}
BENCHMARK(List);
BENCHMARK(List_vector);

}  // namespace
}  // namespace MOBA
