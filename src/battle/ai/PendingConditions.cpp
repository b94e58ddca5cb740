/*
 * Supplies an empty list of common condition classes, so callers iterate nothing.
 */
#include "battle/ai/tree/BevClasses.h"

std::span<const BevConditionClass> BevCommonConditions() {
    return {};
}
