#pragma once

#include <vector>

#include "standin-server/Answer.h"

namespace standin {

/// The answers to all requests that the server knows.
const std::vector<Answer>& Answers();

}  // namespace standin
