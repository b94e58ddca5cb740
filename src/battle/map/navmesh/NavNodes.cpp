/*
 * Hands out search nodes from an array of fixed size and finds them again through a hash table of
 * index chains. As the array never grows, node pointers hold until clear(), after which the same
 * nodes are handed out anew.
 */
#include "battle/map/navmesh/NavNodes.h"

namespace MOBA {

namespace {

constexpr uint16_t kNone = 0xffff;

uint32_t NavHashRef(uint32_t a) {
    a += ~(a << 15);
    a ^= a >> 10;
    a += a << 3;
    a ^= a >> 6;
    a += ~(a << 11);
    a ^= a >> 16;
    return a;
}

}  // namespace

// With at most 65535 nodes, the highest index is 65534 and never equals kNone. The power of two
// lets FirstInBucket mask the hash.
NavNodePool::NavNodePool(int maxNodes)
    : m_nodes(static_cast<size_t>(std::clamp<int>(maxNodes, 1, kNone))),
      m_first(std::bit_ceil(m_nodes.size()), kNone),
      m_next(m_nodes.size(), kNone) {}

void NavNodePool::clear() {
    // m_next can keep old links, as getNode() sets a node's link before chaining it.
    std::ranges::fill(m_first, kNone);
    m_nodeCount = 0;
}

uint16_t& NavNodePool::FirstInBucket(uint32_t id) {
    return m_first[NavHashRef(id) & (m_first.size() - 1)];
}

NavNode* NavNodePool::getNode(uint32_t id, uint8_t state) {
    uint16_t& first = FirstInBucket(id);
    for (uint16_t i = first; i != kNone; i = m_next[i])
        if (m_nodes[i].id == id && m_nodes[i].state == state) return &m_nodes[i];
    if (m_nodeCount >= m_nodes.size()) return nullptr;
    NavNode& node = m_nodes[m_nodeCount];
    node = {};
    node.id = id;
    node.state = state;
    m_next[m_nodeCount] = first;
    first = static_cast<uint16_t>(m_nodeCount++);
    return &node;
}

}  // namespace MOBA
