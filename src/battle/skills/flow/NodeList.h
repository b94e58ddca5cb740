#pragma once

#include "battle/skills/flow/BaseNode.h"

/// An intrusive list of nodes, in the order in which they were added. Adding allocates nothing,
/// even for a cast that runs hundreds of nodes. A node can be in one list at a time.
///
/// An iteration also visits nodes that are added while it runs.
class NodeList {
  public:
    BaseNode* First() const { return m_First; }
    bool IsEmpty() const { return !m_First; }
    /// Takes linear time.
    int Count() const {
        int count = 0;
        for (const BaseNode* node = m_First; node; node = node->m_Next) ++count;
        return count;
    }
    /// Returns the node after `node`, or the first one for null.
    BaseNode* After(const BaseNode* node) const { return node ? node->m_Next : m_First; }

    void Add(BaseNode* node) {
        node->m_Next = nullptr;
        (m_Last ? m_Last->m_Next : m_First) = node;
        m_Last = node;
    }
    void RemoveAfter(BaseNode* before) {
        const BaseNode* node = After(before);
        (before ? before->m_Next : m_First) = node->m_Next;
        if (m_Last == node) m_Last = before;
    }
    /// Moves all nodes of `other` to the end of this list.
    void Append(NodeList& other) {
        if (other.IsEmpty()) return;
        (m_Last ? m_Last->m_Next : m_First) = other.m_First;
        m_Last = other.m_Last;
        other = {};
    }

    struct Iterator {
        BaseNode* node;
        BaseNode* operator*() const { return node; }
        Iterator& operator++() { return node = node->m_Next, *this; }
        bool operator==(const Iterator&) const = default;
    };
    Iterator begin() const { return {m_First}; }
    Iterator end() const { return {nullptr}; }

  private:
    BaseNode* m_First = nullptr;
    BaseNode* m_Last = nullptr;
};
