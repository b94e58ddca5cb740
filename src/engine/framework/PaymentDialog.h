#pragma once

#include "engine/objects/Component.h"

namespace engine {

struct SdkOrder;

/// Asks the player to confirm a payment, as the sales channel would.
class PaymentDialog : public Component {
  public:
    void Created() override;
    void Destroyed() override;

  private:
    void Open(const SdkOrder& order);
};

}  // namespace engine
