#pragma once

#include <string>

namespace engine {

/// The orders that were paid through the payment channel. A real channel notifies the game's server
/// directly and repeats this until the server confirms. The stand-in channel leaves a file for each
/// paid order instead, so that no payment is lost if client or server is killed.
class PaymentReceipts {
  public:
    /// Client and server must use the same folder.
    explicit PaymentReceipts(const std::string& folder) : m_Folder(folder + "/paid-orders/") {}

    /// False when the order cannot be stored; it then counts as unpaid.
    bool Add(const std::string& order) const;
    bool Has(const std::string& order) const;

  private:
    std::string m_Folder;
};

}  // namespace engine
