/*
 * Defines the result codes that the codec's buffers and print functions return. Zero means
 * success, and the failures count down from -1 without gaps, which lets the source file use the
 * negated code as an array index.
 */
#pragma once

#include <cstdint>
#include <string_view>

#include "engine_core/EnumNames.h"

/// The result of a codec operation: 0, or a negative error code. Operations that return it neither
/// throw nor write to the game's log.
class VornError {
  public:
    // A new code goes at the end with the next lower value, together with an entry at the same
    // place in kCodes.
    enum ErrorType : int32_t {
        VORN_NO_ERROR = 0,
        VORN_ERR_SHORT_BUF_FOR_WRITE = -1,
        VORN_ERR_SHORT_BUF_FOR_READ = -2,
        VORN_ERR_STR_LEN_TOO_BIG = -3,
        VORN_ERR_STR_LEN_TOO_SMALL = -4,
        VORN_ERR_STR_LEN_CONFLICT = -5,
        VORN_ERR_MINUS_REFER_VALUE = -6,
        VORN_ERR_REFER_SURPASS_COUNT = -7,
        // VornReadBuf also returns this when the destination is empty or smaller than the
        // requested count.
        VORN_ERR_ARG_IS_NULL = -8,
        VORN_ERR_CUTVER_TOO_SMALL = -9,
        VORN_ERR_CUTVER_CONFILICT = -10,
        VORN_ERR_PARSE_VORNIP_FAILED = -11,
        VORN_ERR_INVALID_VORNIP_VALUE = -12,
        VORN_ERR_INVALID_VORNTIME_VALUE = -13,
        VORN_ERR_INVALID_VORNDATE_VALUE = -14,
        VORN_ERR_INVALID_VORNDATETIME_VALUE = -15,
        VORN_ERR_FUNC_LOCALTIME_FAILED = -16,
        VORN_ERR_INVALID_HEX_STR_LEN = -17,
        VORN_ERR_INVALID_HEX_STR_FORMAT = -18,
        VORN_ERR_INVALID_BUFFER_PARAMETER = -19,
        VORN_ERR_NET_CUTVER_INVALID = -20,
        VORN_ERR_ACCESS_VILOATION_EXCEPTION = -21,
        VORN_ERR_ARGUMENT_NULL_EXCEPTION = -22,
        VORN_ERR_USE_HAVE_NOT_INIT_VARIABLE_ARRAY = -23,
        VORN_ERR_INVALID_FORMAT = -24,
        VORN_ERR_HAVE_NOT_SET_SIZEINFO = -25,
        VORN_ERR_VAR_STRING_LENGTH_CONFILICT = -26,
    };

    /// "no error" for unknown codes.
    static std::string_view getErrorString(ErrorType code);
};

// Called with any value of the enum; only its type matters.
const engine::EnumNames& NamesOf(VornError::ErrorType);
