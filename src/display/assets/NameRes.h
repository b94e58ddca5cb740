#pragma once

#include <string>

#include "engine/objects/Component.h"

/// What a GameComponentResPool hands out: a component that stands on the root of a copied template.
class NameRes : public engine::Component {
  public:
    virtual void OnCreate() {}   // once, when the copy was made
    virtual void OnRelease() {}  // the pool lets it go
    virtual void OnUsed() {}     // whenever it is handed out
    virtual void OnRecycle() {}  // whenever it comes back

    /// Under which path its pool keeps it. Copies of a copy keep none.
    std::string mResName;
};
