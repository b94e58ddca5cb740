#pragma once

#include <span>

#include "standin-server/Answer.h"

namespace standin {

/// All that the server knows to answer.
std::span<const Answer> Answers();

}  // namespace standin
