#pragma once

#include <unordered_map>

namespace engine {

class Referable;

/// Maps the originals of a copied tree to their copies.
class CopyMap {
  public:
    void Add(const Referable* original, Referable* copy) { m_Copies[original] = copy; }
    /// Returns the copy, or the original itself if it is not in the copied tree.
    Referable* Translate(Referable* original) const {
        const auto found = m_Copies.find(original);
        return found == m_Copies.end() ? original : found->second;
    }

  private:
    std::unordered_map<const Referable*, Referable*> m_Copies;
};

}  // namespace engine
