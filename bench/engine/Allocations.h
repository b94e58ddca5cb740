#pragma once

#include <benchmark/benchmark.h>

/// Counts the allocations in each iteration of a benchmark: a steady frame must show 0.
///
///     AllocationCounter allocations(state);   // right before the loop
class AllocationCounter {
  public:
    explicit AllocationCounter(benchmark::State& state) : m_State(state), m_Before(Total()) {}
    ~AllocationCounter() {
        m_State.counters["allocations"] =
            static_cast<double>(Total() - m_Before) / static_cast<double>(m_State.iterations());
    }
    AllocationCounter(const AllocationCounter&) = delete;

    static long Total();

  private:
    benchmark::State& m_State;
    long m_Before;
};
