/*
 * Passes texts to the engine's parsers and turns a failed parse into 0 or false.
 */
#include "foundation/TypeHelper.h"

#include "engine_core/Parse.h"

int TypeHelper::StrToIntValue(std::string_view str) {
    return engine::ParseInt(str).value_or(0);
}

uint8_t TypeHelper::StrToByteValue(std::string_view str) {
    const int value = StrToIntValue(str);
    // Out of range gives 0 instead of a wrapped value: "256" does not fit.
    return value >= 0 && value <= UINT8_MAX ? static_cast<uint8_t>(value) : 0;
}

bool TypeHelper::StrToBoolValue(std::string_view str) {
    return engine::ParseBool(str).value_or(false);
}
