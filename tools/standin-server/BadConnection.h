#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <random>
#include <span>
#include <vector>

namespace standin {

/// Simulates a bad connection: loses datagrams, and delivers others late and out of order. Random
/// numbers come from a fixed seed, and the time from the caller.
class BadConnection {
  public:
    int lossPercent = 0;
    int minDelay = 0, maxDelay = 0;  // ms
    bool isSilent = false;

    using Datagram = std::vector<uint8_t>;
    void Put(std::span<const uint8_t> datagram, double now);
    /// Delivers what is due by now.
    void Deliver(double now, const std::function<void(const Datagram&)>& arrived);

  private:
    std::mt19937 m_Random{1};
    std::multimap<double, Datagram> m_InFlight;
};

}  // namespace standin
