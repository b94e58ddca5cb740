/*
 * Supplies an empty span, so callers get no action classes.
 */
#include "battle/ai/tree/BevClasses.h"

std::span<const BevNodeClass> BevActionClasses() {
    return {};
}
