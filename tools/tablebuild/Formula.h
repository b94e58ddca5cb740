#pragma once

#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string>

namespace rows {

/// What is wrong with a value. Its file and line are added where they are known.
struct ValueError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// The value of "8000+50*$L": whole numbers and names with + - * / and brackets, without blanks.
/// Division truncates. Throws ValueError.
int64_t Evaluate(const std::string& formula,
                 const std::function<int64_t(const std::string& name)>& valueOf);

}  // namespace rows
