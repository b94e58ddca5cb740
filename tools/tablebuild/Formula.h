#pragma once

#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string>

namespace rows {

/// An error in a value. Callers add the file and line.
struct ValueError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Evaluates a formula such as "8000+50*$L": integers and names with + - * / and brackets, without
/// blanks. Division truncates. Throws ValueError.
int64_t Evaluate(const std::string& formula,
                 const std::function<int64_t(const std::string& name)>& valueOf);

}  // namespace rows
