/*
 * Builds the exception that TList throws for an index outside its capacity, including negative
 * ones.
 */
#include "base/TList.h"

#include <stdexcept>
#include <string>

namespace MOBA {

void ThrowOutsideList(int index, int capacity) {
    throw std::out_of_range("slot " + std::to_string(index) + " of a list with capacity " +
                            std::to_string(capacity));
}

}  // namespace MOBA
