#pragma once

#include "battle/skills/flow/BaseNode.h"

/// Nodes in the order in which they were added. They are chained to each other, so a cast that runs
/// hundreds of them at a time allocates nothing. A node is in one list at most.
///
/// What is added during a walk is walked, too.
class NodeList {
  public:
    BaseNode* First() const { return m_First; }
    bool IsEmpty() const { return !m_First; }
    /// Walks all of them.
    int Count() const {
        int count = 0;
        for (const BaseNode* node = m_First; node; node = node->m_Next) ++count;
        return count;
    }
    /// The one behind `node`, or the first for null.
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
    /// Takes all that the other one holds.
    void Append(NodeList& other) {
        if (other.IsEmpty()) return;
        (m_Last ? m_Last->m_Next : m_First) = other.m_First;
        m_Last = other.m_Last;
        other = {};
    }

    struct Walk {
        BaseNode* node;
        BaseNode* operator*() const { return node; }
        Walk& operator++() { return node = node->m_Next, *this; }
        bool operator==(const Walk&) const = default;
    };
    Walk begin() const { return {m_First}; }
    Walk end() const { return {nullptr}; }

  private:
    BaseNode* m_First = nullptr;
    BaseNode* m_Last = nullptr;
};
