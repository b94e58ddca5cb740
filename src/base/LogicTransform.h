#pragma once

#include "base/LogicVector3.h"

namespace MOBA {

/// Where a battle unit stands and which way it faces.
struct LogicTransform {
    LogicVector3 position;
    LogicVector3 faceToD4;

    LogicTransform() = default;
    LogicTransform(const LogicVector3& _position, const LogicVector3& _faceToD4)
        : position(_position), faceToD4(_faceToD4) {}
};

}  // namespace MOBA
