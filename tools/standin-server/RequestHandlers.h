#pragma once

#include <vector>

#include "standin-server/RequestHandler.h"

namespace standin {

/// The handlers of all requests that the server answers.
const std::vector<RequestHandler>& RequestHandlers();

}  // namespace standin
