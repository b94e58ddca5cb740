/*
 * Gives error codes their names and descriptions. Both come from one array whose index is the
 * negated code, so its order must match the enum in the header exactly. getErrorString reads a
 * description straight from the array, while NamesOf turns the same entries into a list of names
 * and values for the engine.
 */
#include "codec/VornError.h"

namespace {

// One row of the array: `name` goes into the list built by NamesOf, `text` is what getErrorString
// returns. Both view string literals, so they stay valid for the whole run.
struct Code {
    std::string_view name;
    std::string_view text;
};

/// Indexed by the negated error code.
constexpr Code kCodes[] = {
    {"VORN_NO_ERROR", "no error"},
    {"VORN_ERR_SHORT_BUF_FOR_WRITE", "available free space in buffer is not enough"},
    {"VORN_ERR_SHORT_BUF_FOR_READ", "available data in buffer is not enough"},
    {"VORN_ERR_STR_LEN_TOO_BIG", "string length surpass defined size"},
    {"VORN_ERR_STR_LEN_TOO_SMALL", "string length smaller than min string length"},
    {"VORN_ERR_STR_LEN_CONFLICT", "string sizeinfo inconsistent with real length"},
    {"VORN_ERR_MINUS_REFER_VALUE", "reffer value can not be minus"},
    {"VORN_ERR_REFER_SURPASS_COUNT", "reffer value bigger than count or size"},
    {"VORN_ERR_ARG_IS_NULL", "pointer-type argument is NULL"},
    {"VORN_ERR_CUTVER_TOO_SMALL", "cut-version is smaller than base-version"},
    {"VORN_ERR_CUTVER_CONFILICT", "cut-version not covers entry refered by versionindicator"},
    {"VORN_ERR_PARSE_VORNIP_FAILED", "inet_ntoa failed when parse vorn_ip_t"},
    {"VORN_ERR_INVALID_VORNIP_VALUE", "value variable of vorn_ip_t is invalid"},
    {"VORN_ERR_INVALID_VORNTIME_VALUE", "value variable of vorn_time_t is invalid"},
    {"VORN_ERR_INVALID_VORNDATE_VALUE", "value variable of vorn_date_t is invalid"},
    {"VORN_ERR_INVALID_VORNDATETIME_VALUE", "value variable of vorn_datetime_t is invalid"},
    {"VORN_ERR_FUNC_LOCALTIME_FAILED", "function 'localtime' or 'localtime_r' failed"},
    {"VORN_ERR_INVALID_HEX_STR_LEN", "invalid hex-string length, must be an even number"},
    {"VORN_ERR_INVALID_HEX_STR_FORMAT",
     "invalid hex-string format, each character must be a hex-digit"},
    {"VORN_ERR_INVALID_BUFFER_PARAMETER", "NULL array as parameter"},
    {"VORN_ERR_NET_CUTVER_INVALID", "cutVer from net-msg not in [BASEVERSION, CURRVERSION]"},
    {"VORN_ERR_ACCESS_VILOATION_EXCEPTION",
     "assess voliation exception cause by ptr is null , or bad formation"},
    {"VORN_ERR_ARGUMENT_NULL_EXCEPTION", "argument null exception cause by arguments is null"},
    {"VORN_ERR_USE_HAVE_NOT_INIT_VARIABLE_ARRAY",
     "variable array have not alloc memory,you must alloc memory before use"},
    {"VORN_ERR_INVALID_FORMAT", "invalid string format cause FORMATEXCETPION"},
    {"VORN_ERR_HAVE_NOT_SET_SIZEINFO", "the meta have not set sizeinfo attribute "},
    {"VORN_ERR_VAR_STRING_LENGTH_CONFILICT", "string/wstring length confilict with meta file"},
};

}  // namespace

std::string_view VornError::getErrorString(ErrorType code) {
    // Widened before negating, because the lowest int32_t has no positive counterpart in 32 bits.
    const int64_t index = -static_cast<int64_t>(code);
    // Code -3 gives index 3, "string length surpass defined size". Positive codes give a negative
    // index, and codes below -26 lie past the end; both fall back to entry 0.
    return kCodes[index >= 0 && index < std::ssize(kCodes) ? index : 0].text;
}

const engine::EnumNames& NamesOf(VornError::ErrorType) {
    // Built on the first call and kept until the program ends, so callers may hold on to the
    // reference. The parameter only selects this overload; its value is not used.
    static const engine::EnumNames names = [] {
        engine::EnumNames all;
        // Negating the index restores the code: entry 8 is registered as -8.
        for (int i = 0; i < std::ssize(kCodes); ++i) all.values.emplace_back(kCodes[i].name, -i);
        return all;
    }();
    return names;
}
