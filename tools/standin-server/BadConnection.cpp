/*
 * Keeps datagrams that are not lost in a map sorted by the time they are due, so a random delay
 * for each is enough to change their order.
 */
#include "standin-server/BadConnection.h"

namespace standin {

void BadConnection::Put(std::span<const uint8_t> datagram, double now) {
    if (isSilent || static_cast<int>(m_Random() % 100) < lossPercent) return;
    const auto spread = static_cast<unsigned>(maxDelay - minDelay + 1);
    const int delay = minDelay + static_cast<int>(m_Random() % spread);
    m_InFlight.emplace(now + delay / 1000.0, Datagram(datagram.begin(), datagram.end()));
}

void BadConnection::Deliver(double now, const std::function<void(const Datagram&)>& arrived) {
    while (!m_InFlight.empty() && m_InFlight.begin()->first <= now) {
        const Datagram datagram = std::move(m_InFlight.begin()->second);
        // Removed before the call, so that `arrived` may itself call Put().
        m_InFlight.erase(m_InFlight.begin());
        arrived(datagram);
    }
}

}  // namespace standin
