/*
 * Times rounds in which two Kcp ends, wired directly to each other, both send a message, advance
 * by the same clock and read what has arrived. Allocations are counted after the warm-up rounds.
 */
#include "net_link/Kcp.h"

#include <vector>

#include "../engine/Allocations.h"

// One message in each direction, without packet loss. Must not allocate once it has warmed up.

namespace {

void MessagesBothWays(benchmark::State& state) {
    const std::vector<uint8_t> message(static_cast<size_t>(state.range(0)), 7);
    std::vector<uint8_t> received(Kcp::kMaxMessageSize);
    // The output callbacks reach the opposite end through this array, since the first end is
    // constructed before the second exists. Both entries must be set before the first exchange.
    Kcp* to[2] = {};
    Kcp one(38183, [&](Kcp::Bytes datagram) { to[1]->Input(datagram); }),
        other(38183, [&](Kcp::Bytes datagram) { to[0]->Input(datagram); });
    to[0] = &one;
    to[1] = &other;
    uint32_t now = 0;
    const auto exchange = [&] {
        for (Kcp* kcp : to) kcp->Send(message);
        now += 10;
        for (Kcp* kcp : to) kcp->Update(now);
        // Reads until Recv() returns a negative number, so messages do not pile up from round to
        // round.
        for (Kcp* kcp : to)
            while (kcp->Recv(received) >= 0) {
            }
    };
    for (int i = 0; i < 1000; ++i) exchange();
    AllocationCounter allocations(state);
    for (auto _ : state) exchange();
}
BENCHMARK(MessagesBothWays)->Arg(40)->Arg(8000);

}  // namespace
