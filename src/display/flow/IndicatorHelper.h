#pragma once

#include "engine/objects/Classes.h"
#include "engine/objects/Component.h"

/// Stores the size of a range ring, for scaling it.
class IndicatorHelper : public engine::Component {
  public:
    static void Describe(engine::Fields& f) { f("length", &IndicatorHelper::length); }

    float length = 10;  // the ring's radius at scale 1, in metres
};
