#pragma once

#include <vector>

/// Returns the node with the lowest Priority() first. The order of ties affects the path found, so
/// nodes move only past strictly larger ones.
template <class T>
class PriorityQueue {
  public:
    explicit PriorityQueue(int n) : m_heap(static_cast<size_t>(n) + 1) {}

    void push(T* node) { bubbleUp(m_size++, node); }
    /// Null when it is empty.
    T* pop() {
        if (m_size == 0) return nullptr;
        T* first = At(0);
        trickleDown(0, At(--m_size));
        return first;
    }
    /// Call it after a node's priority has fallen.
    void modify(T* node) {
        for (int i = 0; i < m_size; ++i)
            if (At(i) == node) return bubbleUp(i, node);
    }
    T* top() const { return m_heap[0]; }
    void clear() { m_size = 0; }
    bool empty() const { return m_size == 0; }
    bool IsFull() const { return m_size >= getCapacity(); }
    int getCapacity() const { return static_cast<int>(m_heap.size()) - 1; }
    int getSize() const { return m_size; }

  private:
    T*& At(int i) { return m_heap[static_cast<size_t>(i)]; }

    void bubbleUp(int i, T* node) {
        for (int parent; i > 0 && node->Priority() < At(parent = (i - 1) / 2)->Priority();
             i = parent)
            At(i) = At(parent);
        At(i) = node;
    }
    void trickleDown(int i, T* node) {
        for (int child; (child = 2 * i + 1) < m_size; i = child) {
            if (child + 1 < m_size && At(child + 1)->Priority() < At(child)->Priority()) ++child;
            At(i) = At(child);
        }
        bubbleUp(i, node);
    }

    std::vector<T*> m_heap;
    int m_size = 0;
};
