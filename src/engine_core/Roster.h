#pragma once

#include <cstddef>
#include <unordered_map>
#include <vector>

namespace engine {

/// A list of objects that are visited every frame, in the order in which they were added. Removal
/// takes constant time, so that thousands can be removed at once.
template <class T>
class Roster {
  public:
    void Add(T* thing) {
        m_Places[thing] = m_Things.size();
        m_Things.push_back(thing);
    }
    void Remove(T* thing) {
        const auto place = m_Places.find(thing);
        if (place == m_Places.end()) return;
        m_Things[place->second] = nullptr;
        m_Places.erase(place);
    }
    /// The result is valid until the next Add(). Do not call Remove() while iterating over it.
    const std::vector<T*>& All() {
        if (m_Places.size() < m_Things.size()) Sweep();
        return m_Things;
    }

  private:
    void Sweep() {
        std::erase(m_Things, nullptr);
        for (size_t i = 0; i < m_Things.size(); ++i) m_Places[m_Things[i]] = i;
    }

    std::vector<T*> m_Things;
    std::unordered_map<const T*, size_t> m_Places;
};

}  // namespace engine
