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

NavNodePool::NavNodePool(int maxNodes)
    : m_nodes(static_cast<size_t>(std::clamp<int>(maxNodes, 1, kNone))),
      m_first(std::bit_ceil(m_nodes.size()), kNone),
      m_next(m_nodes.size(), kNone) {}

void NavNodePool::clear() {
    std::fill(m_first.begin(), m_first.end(), kNone);
    m_nodeCount = 0;
}

uint16_t& NavNodePool::FirstFor(uint32_t id) {
    return m_first[NavHashRef(id) & (m_first.size() - 1)];
}

NavNode* NavNodePool::getNode(uint32_t id, uint8_t state) {
    uint16_t& first = FirstFor(id);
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

void NavNodeQueue::push(NavNode* node) {
    m_heap.push_back(node);
    bubbleUp(m_heap.size() - 1, node);
}

NavNode* NavNodeQueue::pop() {
    NavNode* const top = m_heap.front();
    NavNode* const last = m_heap.back();
    m_heap.pop_back();
    if (!m_heap.empty()) trickleDown(0, last);
    return top;
}

void NavNodeQueue::modify(NavNode* node) {
    const auto at = std::find(m_heap.begin(), m_heap.end(), node);
    if (at != m_heap.end()) bubbleUp(static_cast<size_t>(at - m_heap.begin()), node);
}

void NavNodeQueue::bubbleUp(size_t i, NavNode* node) {
    for (; i > 0 && node->total < m_heap[(i - 1) / 2]->total; i = (i - 1) / 2)
        m_heap[i] = m_heap[(i - 1) / 2];
    m_heap[i] = node;
}

void NavNodeQueue::trickleDown(size_t i, NavNode* node) {
    for (size_t child = 2 * i + 1; child < m_heap.size(); child = 2 * i + 1) {
        if (child + 1 < m_heap.size() && m_heap[child + 1]->total < m_heap[child]->total) ++child;
        m_heap[i] = m_heap[child];
        i = child;
    }
    bubbleUp(i, node);
}

}  // namespace MOBA
