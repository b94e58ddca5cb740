#include "engine/window/XErrors.h"

#include <SDL.h>

namespace engine {
namespace {

/// Laid out like Xlib's XErrorEvent.
struct XError {
    int type;
    void* display;
    unsigned long resource, serial;
    unsigned char code, request, minorRequest;
};

using Handler = int (*)(void* display, XError* error);

/// Returns the previous handler.
Handler SetHandler(Handler handler) {
    using Set = Handler (*)(Handler);
    static void* const library = SDL_LoadObject("libX11.so.6");
    static const auto set =
        library ? reinterpret_cast<Set>(SDL_LoadFunction(library, "XSetErrorHandler")) : nullptr;
    return set ? set(handler) : nullptr;
}

/// SDL shares the window's pixels with the X server. A server on another machine (`ssh -X`) refuses
/// that with BadRequest, but SDL only expects BadAccess: it passes other errors on to this handler.
int HandleError(void* display, XError* error) {
    constexpr unsigned char kBadRequest = 1, kBadAccess = 10;
    const Handler sdlHandler = SetHandler(&HandleError);
    SetHandler(sdlHandler);
    if (error->code != kBadRequest || sdlHandler == &HandleError) return 0;
    error->code = kBadAccess;
    return sdlHandler(display, error);
}

}  // namespace

void IgnoreXErrors() {
    SetHandler(&HandleError);
}

}  // namespace engine
