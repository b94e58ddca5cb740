#pragma once

#include <cstdint>
#include <vector>

#include "base/LogicVector3.h"

namespace MOBA {

/// A polygon that a search has reached.
struct NavNode {
    static constexpr uint32_t kOpen = 1;
    static constexpr uint32_t kClosed = 2;

    LogicVector3 pos;    ///< where the path enters it
    int cost = 0;        ///< of the path so far
    int total = 0;       ///< plus the straight line to the end
    uint32_t pidx = 0;   ///< the node before it, counted from 1
    uint32_t state = 0;  ///< the border that it was entered through
    uint32_t flags = 0;
    uint32_t id = 0;

    int Priority() const { return total; }
};

/// The nodes of one search. When all are in use, it reaches no new polygons.
class NavNodePool {
  public:
    explicit NavNodePool(int maxNodes);
    void clear();
    /// Returns the node of a polygon, creating it if needed; null when all are in use.
    NavNode* getNode(uint32_t id, uint8_t state);
    /// Null for 0.
    NavNode* getNodeAtIdx(uint32_t idx) { return idx == 0 ? nullptr : &m_nodes[idx - 1]; }
    uint32_t getNodeIdx(const NavNode* node) const {
        return node ? static_cast<uint32_t>(node - m_nodes.data()) + 1 : 0;
    }

  private:
    uint16_t& FirstInBucket(uint32_t id);

    std::vector<NavNode> m_nodes;
    std::vector<uint16_t> m_first;
    std::vector<uint16_t> m_next;
    size_t m_nodeCount = 0;
};

}  // namespace MOBA
