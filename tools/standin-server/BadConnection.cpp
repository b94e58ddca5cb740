#include "standin-server/BadConnection.h"

namespace standin {

void BadConnection::Put(std::span<const uint8_t> datagram, double now) {
    if (isSilent || static_cast<int>(m_Chance() % 100) < lossPercent) return;
    const auto spread = static_cast<unsigned>(longestDelay - shortestDelay + 1);
    const int delay = shortestDelay + static_cast<int>(m_Chance() % spread);
    m_UnderWay.emplace(now + delay / 1000.0, Datagram(datagram.begin(), datagram.end()));
}

void BadConnection::Take(double now, const std::function<void(const Datagram&)>& arrived) {
    while (!m_UnderWay.empty() && m_UnderWay.begin()->first <= now) {
        const Datagram datagram = std::move(m_UnderWay.begin()->second);
        m_UnderWay.erase(m_UnderWay.begin());
        arrived(datagram);
    }
}

}  // namespace standin
