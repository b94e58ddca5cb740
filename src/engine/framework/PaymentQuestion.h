#pragma once

#include "engine/objects/Component.h"

namespace engine {

struct SdkOrder;

/// The sheet on which a channel lets the player pay, or think better of it.
class PaymentQuestion : public Component {
  public:
    void Created() override;
    void Destroyed() override;

  private:
    void Ask(const SdkOrder& order);
};

}  // namespace engine
