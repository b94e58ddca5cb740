#pragma once

#include <vector>

#include "standin-server/Answer.h"

namespace standin {

/// All that the server knows to answer.
const std::vector<Answer>& Answers();

}  // namespace standin
