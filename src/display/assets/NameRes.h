#pragma once

#include <string>

#include "engine/objects/Component.h"

/// A component on the root of a copied template, managed by a GameComponentResPool.
class NameRes : public engine::Component {
  public:
    virtual void OnCreate() {}   // once, after copying
    virtual void OnRelease() {}  // when the pool releases it
    virtual void OnUsed() {}     // each time it leaves the pool
    virtual void OnRecycle() {}  // each time it returns to the pool

    /// Its path in the pool. Empty for copies that were made from a copy.
    std::string mResName;
};
