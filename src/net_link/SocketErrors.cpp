/*
 * Translates errno values, whose numbers differ between systems, by a fixed table. A value without
 * an entry becomes Unknown, so the result is never None, not even for an errno of 0.
 */
#include "net_link/SocketErrors.h"

#include <cerrno>

int32_t SocketErrors::Of(int error) {
    switch (error) {
        case EACCES:
            return 10013;
        case ENETUNREACH:
            return 10051;
        case ECONNABORTED:
            return 10053;
        case ECONNRESET:
        case EPIPE:
            return ConnectionReset;
        case ENOBUFS:
            return NoBufferSpace;
        case ENOTCONN:
            return NotConnected;
        case ETIMEDOUT:
            return TimedOut;
        case ECONNREFUSED:
            return ConnectionRefused;
        case EHOSTUNREACH:
            return 10065;
        default:
            return Unknown;
    }
}
