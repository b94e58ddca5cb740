#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>

namespace standin {

/// What the server does wrong on purpose: with every request, or with one kind of them.
struct Faults {
    int32_t only = 0;                  // the request's id; 0: all
    bool stalls = false;               // never answers
    std::optional<size_t> cutAt = {};  // hangs up after so many bytes of the answer
    bool damages = false;              // the client cannot decode the answer
    bool babbles = false;              // says something first that no client knows
    std::string refusal = {};          // the reason why nothing is granted
};

}  // namespace standin
