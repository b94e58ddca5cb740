#pragma once

#include "engine/objects/Classes.h"
#include "engine/objects/Component.h"

/// Stands on rings that show how far something reaches.
class IndicatorHelper : public engine::Component {
  public:
    static void Describe(engine::Fields& f) { f("length", &IndicatorHelper::length); }

    float length = 10;  // the ring's radius at its own size, m
};
