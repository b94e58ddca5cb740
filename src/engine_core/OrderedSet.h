#pragma once

#include <cstddef>
#include <unordered_map>
#include <vector>

namespace engine {

/// A list of objects that are visited every frame, in the order in which they were added. Removal
/// takes constant time, so that thousands can be removed at once.
template <class T>
class OrderedSet {
  public:
    void Add(T* item) {
        m_Indices[item] = m_Items.size();
        m_Items.push_back(item);
    }
    void Remove(T* item) {
        const auto found = m_Indices.find(item);
        if (found == m_Indices.end()) return;
        m_Items[found->second] = nullptr;
        m_Indices.erase(found);
    }
    /// The result is valid until the next Add(). Do not call Remove() while iterating over it.
    const std::vector<T*>& All() {
        if (m_Indices.size() < m_Items.size()) Sweep();
        return m_Items;
    }

  private:
    void Sweep() {
        std::erase(m_Items, nullptr);
        for (size_t i = 0; i < m_Items.size(); ++i) m_Indices[m_Items[i]] = i;
    }

    std::vector<T*> m_Items;
    std::unordered_map<const T*, size_t> m_Indices;
};

}  // namespace engine
