#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>

namespace standin {

/// The faults to simulate, for all requests or for one kind.
struct SimulatedFaults {
    int32_t onlyRequest = 0;           // the request's id; 0: all
    bool stalls = false;               // never answers
    std::optional<size_t> cutAt = {};  // disconnects after so many bytes of the answer
    bool damages = false;              // appends a byte that the client cannot decode
    bool sendsUnknownMessage = false;  // first sends a message that no client knows
    std::string refusal = {};          // the reason with which requests are refused
};

}  // namespace standin
