#pragma once

#include <unordered_map>

namespace engine {

class Referable;

/// The originals of a copied tree and their copies.
class CopyMap {
  public:
    void Add(const Referable* original, Referable* copy) { m_Copies[original] = copy; }
    /// The copy where the original lies in the tree, else the original itself.
    Referable* Translate(Referable* original) const {
        const auto found = m_Copies.find(original);
        return found == m_Copies.end() ? original : found->second;
    }

  private:
    std::unordered_map<const Referable*, Referable*> m_Copies;
};

}  // namespace engine
