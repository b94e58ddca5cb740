#pragma once

#include <string>

namespace engine {

/// What the payment channel was paid for. A real channel tells the game's server so over a line of
/// their own, until it has heard. The one that stands in for it leaves a file for each order, which
/// outlives whoever is killed meanwhile.
class PaidOrders {
  public:
    /// Client and server name the same folder.
    explicit PaidOrders(const std::string& folder) : m_Folder(folder + "/paid-orders/") {}

    /// False when that cannot be kept: then nothing was paid.
    bool Add(const std::string& order) const;
    bool Has(const std::string& order) const;

  private:
    std::string m_Folder;
};

}  // namespace engine
