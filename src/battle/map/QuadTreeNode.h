#pragma once

#include <memory>

#include "battle/Fwd.h"
#include "battle/map/GroundTypes.h"

/// A rectangle of the map that is divided into four, down to leaves that hold the objects. A
/// position on a shared edge belongs to the first of upper right, upper left, lower left, lower
/// right, which is also the search order.
template <class T>
class QuadTreeNode {
  public:
    QuadType m_QuadType;
    LogicVector3 m_Center;
    int m_Width;
    int m_Height;
    TList<T*> m_Objects;  ///< in leaves only
    QuadTreeNode* m_Parent;
    std::unique_ptr<QuadTreeNode> m_UpRightNode;
    std::unique_ptr<QuadTreeNode> m_UpLeftNode;
    std::unique_ptr<QuadTreeNode> m_BottomLeftNode;
    std::unique_ptr<QuadTreeNode> m_BottomRightNode;
    uint8_t m_Level;
    uint8_t m_MaxLevel;

    QuadTreeNode(const LogicVector3& center, int width, int height, int level, int maxLevel,
                 QuadType quadType, QuadTreeNode* parent)
        : m_QuadType(quadType),
          m_Center(center),
          m_Width(width),
          m_Height(height),
          m_Parent(parent),
          m_Level(static_cast<uint8_t>(level)),
          m_MaxLevel(static_cast<uint8_t>(maxLevel)) {}

    bool IsLeaf() const { return m_Level == m_MaxLevel; }

    /// Divides this node and all below it, down to the leaves.
    void CreateChildNode() {
        if (IsLeaf()) {
            // Allocates now, and not when a unit enters the leaf during a battle.
            m_Objects.Add(nullptr);
            return m_Objects.Clear();
        }
        const auto child = [this](QuadType type, int x, int z) {
            const LogicVector3 center{m_Center.x + x * (m_Width / 4), m_Center.y,
                                      m_Center.z + z * (m_Height / 4)};
            auto node = std::make_unique<QuadTreeNode>(center, m_Width / 2, m_Height / 2,
                                                       m_Level + 1, m_MaxLevel, type, this);
            node->CreateChildNode();
            return node;
        };
        m_UpRightNode = child(QuadType::UP_RIGHT, 1, 1);
        m_UpLeftNode = child(QuadType::UP_LEFT, -1, 1);
        m_BottomLeftNode = child(QuadType::BOTTOM_LEFT, -1, -1);
        m_BottomRightNode = child(QuadType::BOTTOM_RIGHT, 1, -1);
    }

    /// Returns the leaf that holds the object now, or null outside the root.
    QuadTreeNode* InsertObject(T* obj, const LogicVector3& position) {
        if (!IsPostionInRegion(position)) return nullptr;
        if (IsLeaf()) {
            m_Objects.Add(obj);
            return this;
        }
        QuadTreeNode* leaf = nullptr;
        ForEachChild([&](QuadTreeNode& child) {
            if (!leaf) leaf = child.InsertObject(obj, position);
        });
        return leaf;
    }

    void RemoveObjects(T* obj) {
        if (m_Objects.Remove(obj)) return;
        ForEachChild([&](QuadTreeNode& child) { child.RemoveObjects(obj); });
    }
    /// Empties the leaves that lie entirely inside the rectangle.
    void RemoveObjectsAt(const LogicVector3& center, int width, int height) {
        if (IsLeaf() && IsContain(center, width, height)) m_Objects.Clear();
        ForEachChild([&](QuadTreeNode& child) { child.RemoveObjectsAt(center, width, height); });
    }

    /// Adds the objects in the leaves that the circle touches.
    void GetObjectsAt(const LogicVector3& center, int radius, TList<T*>& res) {
        if (!IsContain(center, radius)) return;
        GetNodeAllObjects(res);
        ForEachChild([&](QuadTreeNode& child) { child.GetObjectsAt(center, radius, res); });
    }
    /// Adds the objects in the leaves that, like all their parents, are inside the rectangle.
    void GetObjectsAt(const LogicVector3& center, int width, int height, TList<T*>& res) {
        if (!IsContain(center, width, height)) return;
        GetNodeAllObjects(res);
        ForEachChild([&](QuadTreeNode& child) { child.GetObjectsAt(center, width, height, res); });
    }

    /// Searches a circle only in this leaf and then in the other children of its parent.
    void GetObjectsAtExt(const LogicVector3& center, int radius, TList<T*>& res) {
        if (!m_Parent) return;
        if (IsLeaf()) GetObjectsAt(center, radius, res);
        m_Parent->ForEachChild([&](QuadTreeNode& other) {
            if (&other != this) other.GetObjectsAt(center, radius, res);
        });
    }

    void GetAllTerminalNode(TList<QuadTreeNode*>& list) {
        if (IsLeaf()) list.Add(this);
        ForEachChild([&](QuadTreeNode& child) { child.GetAllTerminalNode(list); });
    }
    void GetNodeAllObjects(TList<T*>& res) const {
        for (T* object : m_Objects) res.Add(object);
    }

    /// True when the rectangle contains all of this node.
    bool IsContain(const LogicVector3& center, int width, int height) const {
        return m_Center.x - m_Width / 2 >= center.x - width / 2 &&
               m_Center.x + m_Width / 2 <= center.x + width / 2 &&
               m_Center.z - m_Height / 2 >= center.z - height / 2 &&
               m_Center.z + m_Height / 2 <= center.z + height / 2;
    }
    /// True when the circle touches this node.
    bool IsContain(const LogicVector3& center, int radius) const {
        const int64_t x = Outside(center.x - m_Center.x, m_Width / 2);
        const int64_t z = Outside(center.z - m_Center.z, m_Height / 2);
        return int64_t{radius} * radius >= x * x + z * z;
    }
    bool IsPostionInRegion(const LogicVector3& position) const {
        return Outside(position.x - m_Center.x, m_Width / 2) == 0 &&
               Outside(position.z - m_Center.z, m_Height / 2) == 0;
    }
    /// True when the two overlap, edges included.
    bool IsRectInRegion(const LogicVector3& center, int width, int height) const {
        return MathUtils::Abs(center.x - m_Center.x) <= m_Width / 2 + width / 2 &&
               MathUtils::Abs(center.z - m_Center.z) <= m_Height / 2 + height / 2;
    }

  private:
    /// Returns how far a distance is beyond `half` on either side; 0 within.
    static int Outside(int distance, int half) {
        return distance - MathUtils::Clamp(distance, -half, half);
    }
    template <class Visit>
    void ForEachChild(Visit&& visit) {
        for (auto* child : {&m_UpRightNode, &m_UpLeftNode, &m_BottomLeftNode, &m_BottomRightNode})
            if (*child) visit(**child);
    }
};
