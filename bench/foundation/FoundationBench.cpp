/*
 * Compares two pairs of costs: nodes from a pool with nodes from new and delete, and the engine's
 * formatting with snprintf. A log call with the same text stands beside the latter pair.
 */
#include <benchmark/benchmark.h>

#include <array>
#include <cstdio>
#include <string>

#include "foundation/IncreasObjPoolNode.h"
#include "foundation/LogUtils.h"

namespace {

/// About the size of a skill node.
struct Node : MOBA::ILogic {
    void OnCreate() override {}
    void OnDestory() override {}
    // 48 ints are 192 bytes where an int has four.
    std::array<int, 48> fields{};
};

/// As many nodes as a busy frame uses at a time.
constexpr int kAlive = 64;

void PoolAllocAndFree(benchmark::State& state) {
    IncreasObjPoolNode<Node> pool;
    // Prepares as many nodes as the loop holds at once, before the time is taken.
    pool.PreInst(kAlive, 20);
    std::array<Node*, kAlive> nodes;
    for (auto _ : state) {
        // Takes all 64 nodes before the first is given back, so the pool cannot serve the loop
        // with one node over and over.
        for (Node*& node : nodes) benchmark::DoNotOptimize(node = pool.Alloc());
        for (Node* node : nodes) pool.Free(node);
    }
    state.SetItemsProcessed(state.iterations() * kAlive);
}
BENCHMARK(PoolAllocAndFree);

void NewAndDelete(benchmark::State& state) {
    std::array<Node*, kAlive> nodes;
    for (auto _ : state) {
        // Without DoNotOptimize the compiler may remove a new together with its delete, and the
        // loop would measure nothing.
        for (Node*& node : nodes) benchmark::DoNotOptimize(node = new Node);
        for (Node* node : nodes) delete node;
    }
    state.SetItemsProcessed(state.iterations() * kAlive);
}
BENCHMARK(NewAndDelete);

// A ready string, so that building it is not part of any measured line.
const std::string kPath = "Assets/Res/data/bin/SkillDesc_Res.bytes";

void LogLineBelowTheLevel(benchmark::State& state) {
    int frame = 0;
    for (auto _ : state) LogUtils::LogWarning("LoadAssetBytesisnull:{0} frame:{1}", kPath, ++frame);
}
BENCHMARK(LogLineBelowTheLevel);

void FormatALine(benchmark::State& state) {
    int frame = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(
            engine::Format("LoadAssetBytesisnull:{0} frame:{1}", kPath, ++frame));
}
BENCHMARK(FormatALine);

void PrintfALine(benchmark::State& state) {
    int frame = 0;
    for (auto _ : state) {
        // The finished line is far shorter than 200 characters, so snprintf does not cut it.
        char line[200];
        std::snprintf(line, sizeof line, "LoadAssetBytesisnull:%s frame:%d", kPath.c_str(),
                      ++frame);
        // Copies the line into a string, so that the cost of the result is included as well.
        benchmark::DoNotOptimize(std::string(line));
    }
}
BENCHMARK(PrintfALine);

}  // namespace
